/*
 * Drives the buttons beside the chat: it passes emoji and phrases on to the ChatUI above it and
 * shows the state of the player's microphone. That state comes in through events for level,
 * connection and login, and is spread over the icons for muted, speaking, connecting and lost.
 * Taps on the voice button go out as an event or as a new login.
 */
#include "play/board/emoji_wrapper.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/permissions.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_player_prefs.h"
#include "play/board/chat_ui.h"
#include "services/social_events.h"
#include "table/table.h"
#include "table/voice_chat_manager.h"

namespace game {
namespace {

const Components<EmojiWrapper> components;

constexpr std::string_view kWiggles = "voiceChatBtnAnimCount";

bool MayRecord() { return ThePhone().permissions->IsGranted(Permission::kMicrophone); }

}  // namespace

ChatUI& EmojiWrapper::Chat() const { return *Owner().GetInParents<ChatUI>(); }

bool EmojiWrapper::IsVoiceGame() const { return HasVoice(TableOf(*this).gameConfiguration.get()); }

void EmojiWrapper::OnCreated() {
  ListenWhileShown("voice-chat-self-signal", this, &EmojiWrapper::OnSelfSignal);
  ListenWhileShown("voice-chat-spinner", this, &EmojiWrapper::OnSpinner);
  ListenWhileShown("login-attempt", this, &EmojiWrapper::WatchLogin);
}

void EmojiWrapper::OnEnabled() {
  bool wanted = CurrentUser().isVoiceChatOn, voice = wanted && IsVoiceGame();
  voiceFastChats->SetActive(voice);
  // In other games it tells where they can talk.
  voiceButton->SetActive(wanted);
  voiceBar->SetActive(wanted);
  // Has to be set before ShowConnection, which reads it to decide whether the speaking icon may
  // show.
  muted->SetActive(!voice || The<VoiceChatManager>().isOnMute);
  ShowConnection(false, false);
  int wiggles = YRPlayerPrefs::GetInt(kWiggles);
  if (voice && MayRecord()) {
    WatchLogin();
  } else if (voice && wiggles <= 2) {
    Wiggle();
    // One wiggle takes 1.6 seconds in all, so the second starts after the first has ended.
    After(2, [this] { Wiggle(); });
    YRPlayerPrefs::SetInt(kWiggles, wiggles + 1);
  }
}

void EmojiWrapper::Wiggle() {
  Object& button = *voiceButton;
  Sequence show;
  show.SetOwner(*this);
  show.Append(ScaleTo(button, 1.1f, 0.3f));
  for (float turn : {-8.f, 8.f, -4.f, 0.f}) {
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

// --- The player's microphone ---

void EmojiWrapper::ShowConnection(bool connecting, bool lost) {
  spinner->SetActive(connecting);
  disconnected->SetActive(lost);
  // The speaking icon gives way to each of the other three states.
  speaking->SetActive(!connecting && !lost && !muted->IsActiveSelf());
}

void EmojiWrapper::WatchLogin() {
  constexpr float kPatience = 30;
  if (The<VoiceChatManager>().IsLoggedIn()) return ShowConnection(false, false);
  ShowConnection(true, false);
  // A new attempt gets its full 30 seconds; an older timer would otherwise report a loss too
  // early.
  CancelAfter(watchdog_);
  watchdog_ = After(kPatience, [this] {
    // The login may have succeeded in the meantime, as nothing stops the timer then.
    if (The<VoiceChatManager>().IsLoggedIn()) return;
    ShowConnection(false, true);
    LogSocialEvent("voice_chat_login_timeout");
  });
}

void EmojiWrapper::OnClickMute() {
  if (!IsVoiceGame()) return FloatMessage("VOICE_CHAT_INFO_6");
  // While connected, a tap only asks for the switch; the icons follow in OnSelfSignal. Once the
  // connection is lost, the same button logs in again.
  if (!disconnected->IsActiveSelf()) return Raise("toggle-self-mute");
  ShowConnection(true, false);
  The<VoiceChatManager>().Login(CurrentUser().gameCode);
  FloatMessage("RECONNECTING_VOICE");
  LogSocialEvent("voice_chat_login_attempt");
}

void EmojiWrapper::OnSelfSignal(int level) {
  // A negative level stands for muted. From 0 up it fills the bar: 40 gives half, and 80 or more
  // fills it whole.
  muted->SetActive(level < 0);
  speaking->SetActive(level >= 0);
  constexpr float kLoudest = 80;
  if (level >= 0) {
    FillTo(*audioVolumeBar, std::min(float(level) / kLoudest, 1.f), 0.2f);
  }
}

void EmojiWrapper::OnSpinner(const std::string& state) {
  // Any state other than 1 or 2 clears both icons.
  ShowConnection(state == "1", state == "2");
}

}  // namespace game
