/*
 * Makes modals from templates by name, caches them, and stacks the open ones in a map whose
 * largest key is the top. Opening runs from OpenTemplate through GetModal, which takes the cached
 * object or makes one, to ShowModal, which puts it on top. Closing hides a modal and drops its
 * key, but leaves the cache alone. A change of the active scene destroys the cached objects and
 * empties both maps.
 */
#include "foundation/modal_manager.h"

#include "engine/resources.h"
#include "foundation/common_modal.h"
#include "foundation/float_message_modal.h"
#include "foundation/loader_modal.h"
#include "foundation/singleton_steps.h"
#include "foundation/waitlist_manager.h"

namespace game {

template class Singleton<ModalManager>;

void CloseMessage(Button*) { The<ModalManager>().CloseCommonModal(); }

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
  return &Make(name, source);
}

Object& ModalManager::Make(const std::string& key, const Template& source) {
  Object& made = Instantiate(source);
  cachedModals_[key] = made;
  return made;
}

// Showing an open modal again gives it a new key: with 1, 2 and 3 open, showing 1 leaves 2, 3 and
// 4. Without a BaseModal or a layer it returns before anything has changed.
bool ModalManager::ShowModal(Object& object) {
  auto* modal = object.Get<BaseModal>();
  Object* layer = World::Current()->FindByTag("ModalLayer");
  if (!modal || !layer) return false;
  if (object.Parent()) {
    // A modal that has a parent but is not open gives -1 here; keys start at 1, so that erases
    // nothing.
    activeModals_.erase(GetModalIndex(*modal));
  } else {
    object.SetParent(layer);
  }
  The<WaitlistManager>().areUnaskedHeld = true;
  activeModals_[++modalZOrder_] = modal;
  object.SetSiblingIndex(modalZOrder_);
  modal->Show();
  return true;
}

Object* ModalManager::OpenTemplate(const std::string& name) {
  Object* modal = GetModal(name);
  // A modal that could not be shown stays cached, so the next try does not make it again.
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
  // Compares the object's name, not the cache key. OpenNotice gives its object the same ending, so
  // that this search finds it too.
  std::string instance = std::string(name) + "(Clone)";
  for (const auto& [key, modal] : activeModals_) {
    if (modal && modal->Owner().name == instance) return key;
  }
  return -1;
}

// The -1 of a failed search is no key, so closing what is not open does nothing.
void ModalManager::CloseModal(int32_t key) {
  auto found = activeModals_.find(key);
  if (found == activeModals_.end()) return;
  Ref<BaseModal> modal = found->second;
  if (modal) modal->Hide();
  // Erased by key, because the iterator is no longer valid if Hide has led to this modal being
  // closed already.
  activeModals_.erase(key);
}

// modalZOrder_ keeps counting, so a key from before cannot close a modal that is opened
// afterwards.
void ModalManager::Reload() {
  activeModals_.clear();
  // The cache is emptied first, so that nothing a Destroy sets off can change the map under this
  // loop.
  auto cached = std::exchange(cachedModals_, {});
  for (auto& [key, modal] : cached) {
    if (modal) modal->Destroy();
  }
}

// --- For all features ---

void ModalManager::OpenCommonModal(const CommonModalParams& options) {
  Open<CommonModal>("CommonModal", options);
}

void ModalManager::OpenNotice(const std::string& name, const CommonModalParams& options) {
  // This has to come before Open, which would otherwise look for a template called `name`. Later
  // calls find the object in the cache and fill it anew.
  if (!Cached(name)) {
    Template source = resources::FindTemplate(std::string(PREFAB_PATH) + "CommonModal");
    Make(name, source).name = name + "(Clone)";
  }
  Open<CommonModal>(name, options);
}

void ModalManager::OpenFloatMessage(const std::string& message) {
  Open<FloatMessageModal>("FloatMessage", message);
}

void ModalManager::OpenLoaderModal(const std::string& message) {
  Open<LoaderModal>("LoaderModal", message);
}

void ModalManager::OpenGameQuit() {
  OpenCommonModal({.greenBtnAction = CloseMessage,
                   .redBtnAction = [](Button*) { World::Current()->Quit(); },
                   .redBtnName = "YES",
                   .greenBtnName = "NO",
                   .heading = "QUIT_QUES",
                   .message = "QUIT_MSG"});
}

}  // namespace game
