/*
 * Runs the emoji and quick-chat menu at the table together with the button for the player's own
 * microphone. Enabling it sets the first look from the game's mode and the microphone permission,
 * then listens for voice events until it is disabled. The voice manager's spinner events and the
 * local login watchdog both end in ShowConnection, which picks one of three looks. A tap on the
 * button mutes, or logs in again after the connection was lost.
 */
#include "table/views/emoji_wrapper.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/permissions.h"
#include "engine/tween.h"
#include "engine/world.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_player_prefs.h"
#include "services/mobile_services_manager.h"
#include "services/voice_chat_manager.h"
#include "table/table.h"
#include "table/views/chat_ui.h"

namespace game {
namespace {

const Components<EmojiWrapper> components;

constexpr std::string_view kWiggles = "voiceChatBtnAnimCount";

bool MayRecord() {
  return World::Current()->phone->permissions->IsGranted(Permission::kMicrophone);
}

bool IsLoggedIn() {
  auto* voice = VoiceChatManager::Instance();
  return voice && voice->IsLoggedIn();
}

void LogEvent(const char* name) {
  if (auto* services = MobileServicesManager::Instance()) services->LogEvent(name);
}

}  // namespace

// Looked up among the parents at each call, so this object has to sit below a ChatUI.
ChatUI& EmojiWrapper::Chat() const { return *Owner().GetInParents<ChatUI>(); }

bool EmojiWrapper::IsVoiceGame() const {
  // These are the two modes for which the voice manager can name a channel. Without a
  // configuration the answer is no.
  const auto& game = TableOf(*this).gameConfiguration;
  return game &&
         (game->gameMode == wire::GameMode::Private || game->gameMode == wire::GameMode::Teamup);
}

void EmojiWrapper::OnEnabled() {
  auto* users = UserManager::Instance();
  bool voice = IsVoiceGame();
  voiceButton->SetActive(users && users->GetUser() && users->GetUser()->isVoiceChatOn);
  voiceBar->SetActive(voice);
  voiceFastChats->SetActive(voice);
  muted->SetActive(false);
  ShowConnection(false, false);
  int wiggles = YRPlayerPrefs::GetInt(kWiggles);
  if (voice && MayRecord()) {
    // With permission given, a login may be under way, so its progress is shown instead of the
    // hint.
    WatchLogin();
  } else if (voice && wiggles <= 2) {
    // The hint is for players who have not allowed the microphone. Counts 0, 1 and 2 pass, so it
    // shows on three openings, twice each, and is then over for good.
    Wiggle();
    After(2, [this] { Wiggle(); });
    YRPlayerPrefs::SetInt(kWiggles, wiggles + 1);
    YRPlayerPrefs::Flush();
  }
  Listen("voice-chat-self-signal", this, &EmojiWrapper::OnSelfSignal);
  Listen("voice-chat-spinner", this, &EmojiWrapper::OnSpinner);
  Listen("login-attempt", this, &EmojiWrapper::OnLoginAttempt);
}

void EmojiWrapper::OnDisabled() {
  StopListening("voice-chat-self-signal", this, &EmojiWrapper::OnSelfSignal);
  StopListening("voice-chat-spinner", this, &EmojiWrapper::OnSpinner);
  StopListening("login-attempt", this, &EmojiWrapper::OnLoginAttempt);
}

void EmojiWrapper::Wiggle() {
  Object& button = *voiceButton;
  Sequence show;
  show.SetOwner(*this);
  show.Append(ScaleTo(button, 1.1f, 0.3f));
  for (float turn : {-8.f, 8.f, -4.f, 0.f}) {
    // The turns to -8 and 8 take 0.3 each, those to -4 and 0 take 0.2. With both scalings that
    // makes 1.6 in all, so the repeat after 2 does not overlap.
    show.Append(RotateTo(button, turn, std::abs(turn) > 4 ? 0.3f : 0.2f));
  }
  show.Append(ScaleTo(button, 1, 0.3f));
}

// --- Saying something ---

void EmojiWrapper::EmojiSelected(int id) {
  Chat().SendEmoji(id);
  Chat().CloseEmojiMenu();
}

void EmojiWrapper::FastChatSelected(std::string tag) {
  Chat().SendPhrase(tag);
  Chat().CloseEmojiMenu();
}

// --- The own microphone ---

void EmojiWrapper::ShowConnection(bool connecting, bool lost) {
  spinner->SetActive(connecting);
  disconnected->SetActive(lost);
  // Callers never set both flags; with neither set, the microphone counts as connected.
  speaking->SetActive(!connecting && !lost);
}

void EmojiWrapper::WatchLogin() {
  constexpr float kPatience = 30;
  if (IsLoggedIn()) return ShowConnection(false, false);
  ShowConnection(true, false);
  // An older watchdog would otherwise report a timeout before the new wait of 30 seconds is over.
  CancelAfter(watchdog_);
  watchdog_ = After(kPatience, [this] {
    if (IsLoggedIn()) return;
    ShowConnection(false, true);
    LogEvent("voice_chat_login_timeout");
  });
}

void EmojiWrapper::OnClickMute() {
  auto* modals = ModalManager::Instance();
  if (!modals) return;
  if (!IsVoiceGame()) return modals->OpenFloatMessage("VOICE_CHAT_INFO_6");
  // While connected, a tap only asks for the mute to be switched. The lost sign is what turns the
  // same tap into a new login.
  if (!disconnected->IsActiveSelf()) return Raise("toggle-self-mute");
  // This also hides the lost sign, so a second tap does not start another login.
  ShowConnection(true, false);
  auto* users = UserManager::Instance();
  auto* voice = VoiceChatManager::Instance();
  if (voice && users && users->GetUser()) voice->Login(users->GetUser()->gameCode);
  modals->OpenFloatMessage("RECONNECTING_VOICE");
  LogEvent("voice_chat_login_attempt");
}

void EmojiWrapper::OnSelfSignal(const EventData* data) {
  const auto* level = PayloadOf<EventDataInt>(data);
  if (!level) return;
  // A negative level means muted. Others fill the bar up to 80: 40 fills half of it, 120 all of
  // it.
  muted->SetActive(level->value < 0);
  speaking->SetActive(level->value >= 0);
  constexpr float kLoudest = 80;
  if (level->value >= 0) {
    FillTo(*audioVolumeBar, std::min(float(level->value) / kLoudest, 1.f), 0.2f);
  }
}

void EmojiWrapper::OnSpinner(const EventData* data) {
  const auto* state = PayloadOf<EventDataStr>(data);
  // "1" is connecting and "2" is lost; other values, such as the "0" sent after a login, show the
  // connected look.
  if (state) ShowConnection(state->value == "1", state->value == "2");
}

}  // namespace game
