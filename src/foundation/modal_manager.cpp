#include "foundation/modal_manager.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/bundle.h"
#include "engine/phone.h"
#include "engine/phone/reachability.h"
#include "engine/resources.h"
#include "foundation/asset_manager.h"
#include "foundation/common_modal.h"
#include "foundation/float_message_modal.h"
#include "foundation/game_toast.h"
#include "foundation/levelup_modal.h"
#include "foundation/loader_modal.h"
#include "foundation/locale_manager.h"
#include "foundation/payment_modal.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "wire/account/special_event.h"

namespace game {
namespace {

constexpr int kForEver = 3;

void CloseCommon(Button*) {
  if (auto* modals = ModalManager::Instance()) modals->CloseCommonModal();
}

}  // namespace

void ModalManager::OnCreated() {
  Singleton::OnCreated();
  World::Current()->activeSceneChanged.Listen(*this, [this] { Reload(); });
}

// --- The stack ---

Object* ModalManager::Cached(const std::string& key) const {
  auto found = cachedModals_.find(key);
  return found == cachedModals_.end() ? nullptr : found->second.get();
}

Object* ModalManager::GetModal(const std::string& name) {
  if (Object* cached = Cached(name)) return cached;
  Template source = resources::FindTemplate(std::string(PREFAB_PATH) + name);
  if (!source) {
    if (missing_.insert(name).second) {
      World::Current()->ReportError("ModalManager", "there is no modal " + name);
    }
    return nullptr;
  }
  Object& made = Instantiate(source);
  cachedModals_[name] = made;
  return &made;
}

bool ModalManager::ShowModal(Object& object) {
  auto* modal = object.Get<BaseModal>();
  Object* layer = World::Current()->FindByTag("ModalLayer");
  if (!modal || !layer) return false;
  if (object.Parent()) {
    activeModals_.erase(GetModalIndex(*modal));
  } else {
    object.SetParent(layer);
  }
  activeModals_[++modalZOrder_] = modal;
  object.SetSiblingIndex(modalZOrder_);
  modal->Show();
  return true;
}

Object* ModalManager::OpenTemplate(const std::string& name) {
  Object* modal = GetModal(name);
  return modal && ShowModal(*modal) ? modal : nullptr;
}

int32_t ModalManager::GetModalIndex(const BaseModal& modal) const {
  for (const auto& [key, open] : activeModals_) {
    if (open == &modal) return key;
  }
  return -1;
}

int32_t ModalManager::GetTopModalIndex() const {
  return activeModals_.empty() ? -1 : activeModals_.rbegin()->first;
}

bool ModalManager::IsTopModal(const BaseModal& modal) const {
  return !activeModals_.empty() && activeModals_.rbegin()->second == &modal;
}

bool ModalManager::IsTopModalStubborn() const {
  if (activeModals_.empty()) return false;
  auto& top = activeModals_.rbegin()->second;
  return top && top->IsStubborn();
}

int32_t ModalManager::FindByName(std::string_view name) const {
  std::string instance = std::string(name) + "(Clone)";
  for (const auto& [key, modal] : activeModals_) {
    if (modal && modal->Owner().name == instance) return key;
  }
  return -1;
}

void ModalManager::CloseModal(int32_t key) {
  auto found = activeModals_.find(key);
  if (found == activeModals_.end()) return;
  Ref<BaseModal> modal = found->second;
  if (modal) modal->Hide();
  activeModals_.erase(key);
}

void ModalManager::Reload() {
  activeModals_.clear();
  gameToast_ = nullptr;
  auto cached = std::exchange(cachedModals_, {});
  for (auto& [key, modal] : cached) {
    if (modal) modal->Destroy();
  }
}

// --- For all features ---

void ModalManager::OpenCommonModal(const CommonModalParams& options) {
  Open<CommonModal>("CommonModal", options);
}

void ModalManager::OpenFloatMessage(const std::string& message) {
  Open<FloatMessageModal>("FloatMessage", message);
}

void ModalManager::OpenLoaderModal(const std::string& message) {
  Open<LoaderModal>("LoaderModal", message);
}

void ModalManager::OpenLevelupModal(int levelReached) {
  Open<LevelupModal>("LevelupModal", levelReached);
}

void ModalManager::OpenPaymentModal(const std::string& itemStr, wire::GameCurrencyType type,
                                    int64_t count, ButtonAction action) {
  Open<PaymentModal>("PaymentModal", itemStr, type, count, std::move(action));
}

void ModalManager::OpenGameInvite(const GameToastParams& data) {
  Object* toast = GetModal("GameToast");
  if (!toast) return;
  gameToast_ = toast->Get<GameToast>();
  Open<GameToast>("GameToast", data);
}

bool ModalManager::IsGameToastOpen() const { return gameToast_ && gameToast_->Owner().Parent(); }

bool ModalManager::CanShowNetworkError(bool checkRouter) {
  bool reachable = World::Current()->phone->reachability->IsReachable();
  if (reachable && (!checkRouter || Network::IsConnected())) return false;
  OpenCommonModal({.greenBtnAction = CloseCommon,
                   .greenBtnName = "OKAY",
                   .heading = "NO_INTERNET",
                   .message = "NO_INTERNET_CHECK"});
  return true;
}

void ModalManager::ShowChatBan(int banLevel, const wire::DateTime& banTimeLeft) {
  auto* locale = LocaleManager::Instance();
  if (!locale) return;
  std::string message = locale->GetLocaleString("CHAT_BAN_3");
  if (banLevel != kForEver) {
    double left = YRTime::SecondsUntil(banTimeLeft);
    if (left < 0) {
      auto* users = UserManager::Instance();
      if (users && users->userData) users->userData->banLevel = 0;
      return;
    }
    if (banLevel == 1 || banLevel == 2) {
      message = locale->GetLocaleString(banLevel == 1 ? "CHAT_BAN_1" : "CHAT_BAN_2", "TIME_LEFT",
                                        YRTime::FormatTime(static_cast<int32_t>(left), 3, false));
    }
  }
  OpenCommonModal({.greenBtnAction = CloseCommon,
                   .greenBtnName = "Close",
                   .stubborn = true,
                   .heading = "BANNED",
                   .message = message});
}

void ModalManager::OpenGameQuit() {
  OpenCommonModal({.greenBtnAction = CloseCommon,
                   .redBtnAction = [](Button*) { World::Current()->Quit(); },
                   .redBtnName = "YES",
                   .greenBtnName = "NO",
                   .heading = "QUIT_QUES",
                   .message = "QUIT_MSG"});
}

void ModalManager::OpenSpecialEventModal(const std::string& eventID, SpecialEventPrefabType type,
                                         std::any extra) {
  std::string name(NameOf(type));
  std::string key = name + "_" + eventID;
  if (Object* cached = Cached(key)) return PresentSpecialEvent(type, *cached, eventID, extra);

  auto* configs = ConfigManager::Instance();
  auto* assets = AssetManager::Instance();
  const wire::SpecialEventConfig* config = configs ? configs->GetSpecialEventConfig() : nullptr;
  auto* event = config ? config->events.Get(eventID) : nullptr;
  if (!assets || !event || !*event) return;
  assets->GetSpecialEventPrefabs(
      (*event)->bundleID,
      {*this, [this, name, key, type, eventID, extra](const AssetManager::BundlePointer& bundle) {
         // The modal may have been made meanwhile, for an earlier request.
         Template source = bundle && !Cached(key) ? bundle->FindTemplate(name) : Template();
         if (!source) return;
         Object& made = Instantiate(source);
         cachedModals_[key] = made;
         PresentSpecialEvent(type, made, eventID, extra);
       }});
}

}  // namespace game
