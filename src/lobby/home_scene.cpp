/*
 * Fills the lobby's header with the player's name, avatar, level and money, and wakes the managers
 * that held something back until the lobby was there. Hud and language events lead to the same
 * full refresh, which reads the user and the configuration anew. Managers are fetched through
 * Instance and tested, so a missing one only drops its own part.
 */
#include "lobby/home_scene.h"

#include "account/config_manager.h"
#include "account/device_manager.h"
#include "account/user_manager.h"
#include "account/waitlist_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/toast_manager.h"
#include "services/deep_link_manager.h"
#include "services/mobile_services_manager.h"

namespace game {
namespace {

const Components<HomeScene> components;

constexpr int kFps = 60;

// The share of the current level that is done. With a level from 1000 to 1500, 1200 points give
// 0.4. A level without length, where the division would fail, counts as full.
float LevelProgress(ConfigManager& configs, int level, int64_t xp) {
  int64_t start = configs.GetMinXpForLevel(level);
  int64_t length = configs.GetMaxXpForLevel(level) - start;
  return length > 0 ? static_cast<float>(xp - start) / static_cast<float>(length) : 1;
}

}  // namespace

void HomeScene::OnEnabled() {
  Listen("hud-update", this, &HomeScene::OnHudUpdate);
  Listen("locale-change", this, &HomeScene::OnHudUpdate);
  Listen("back-btn-pressed-lobby", this, &HomeScene::OnBackBtn);
  // The listeners were off while the scene was disabled, so the view is filled once without
  // waiting for an event.
  OnHudUpdate(nullptr);
  World::Current()->SetTargetFps(kFps);
  if (auto* device = DeviceManager::Instance()) device->SetTargetFPS(kFps);
  if (auto* waiting = WaitlistManager::Instance()) waiting->Resume();
}

void HomeScene::OnStart() {
  if (auto* device = DeviceManager::Instance()) device->SetGameType(wire::GameType::Ludo);
  // Invites that came before there was a player to receive them.
  if (auto* services = MobileServicesManager::Instance()) services->ProcessPendingMessageReceived();
  if (auto* links = DeepLinkManager::Instance()) links->ProcessPendingMessage();
  if (auto* toasts = ToastManager::Instance()) toasts->Resume();
}

void HomeScene::OnDisabled() {
  // Undoes the calls in OnEnabled one by one. An event added there needs its line here as well,
  // with the same name and method.
  StopListening("hud-update", this, &HomeScene::OnHudUpdate);
  StopListening("locale-change", this, &HomeScene::OnHudUpdate);
  StopListening("back-btn-pressed-lobby", this, &HomeScene::OnBackBtn);
}

void HomeScene::OnHudUpdate(const EventData*) {
  auto* users = UserManager::Instance();
  auto* configs = ConfigManager::Instance();
  const UserData* player = users ? users->GetUser() : nullptr;
  // Without a player or configuration the labels keep what they showed before; the next event
  // tries again.
  if (!player || !configs) return;
  // The level is worked out from the experience points, and title, number and bar all use this one
  // result, so they cannot disagree.
  int reached = configs->GetLevelForXp(player->xp);
  avatar->SetAvatarId(player->GetAvatarId());
  playerName->SetText(player->name);
  title->SetText(configs->GetSignForLevel(reached));
  level->SetText(std::to_string(reached));
  levelBar->SetFillAmount(LevelProgress(*configs, reached, player->xp));
  coins->SetText(NumberFormatter::ToSimpleK(static_cast<double>(player->gold)));
  gems->SetText(NumberFormatter::ToSimpleK(static_cast<double>(player->gems)));
}

void HomeScene::OnBackBtn(const EventData*) {
  if (auto* modals = ModalManager::Instance()) modals->OpenGameQuit();
}

void HomeScene::OnSettings() {
  if (auto* audio = AudioManager::Instance()) audio->PlayEffect("click", 1);
  if (auto* modals = ModalManager::Instance()) modals->OpenSettingsModal();
}

}  // namespace game
