/*
 * Handles the mute buttons of one seat for text chat and voice, and shows when somebody there
 * speaks. SetSeat comes first, because the other methods work on the seat index and game code it
 * stores. Chat blocks live in the phone's preferences under the game code, and ShowChat reads them
 * back from there. Voice mutes go through SetMute, which needs a participant in the talk, updates
 * the voice manager, stores the choice and ends in ShowVoice.
 */
#include "play/board/seat_talk.h"

#include "account/user_manager.h"
#include "engine/audio.h"
#include "engine/phone.h"
#include "engine/phone/permissions.h"
#include "engine/preferences.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "services/social_events.h"
#include "social/modals.h"
#include "table/table.h"
#include "table/voice_chat_manager.h"

namespace game {
namespace {

const Components<SeatTalk> components;

// Inclusive: version 16 still counts as too old, 17 does not.
constexpr int kLastVersionWithoutVoice = 16;
constexpr float kBesideVoices = 0.2f;  // volume of the game while people talk

// The key holds the seat, not the player: seat 2 gives "mute_2".
std::string MuteKey(int seat) { return "mute_" + std::to_string(seat); }

Preferences& Blocks() { return *ThePhone().preferences; }

}  // namespace

void SeatTalk::OnCreated() {
  ListenWhileShown("toggle-self-mute", this, &SeatTalk::ToggleMuteSelf);
  ListenWhileShown("init-voice-chat", this, &SeatTalk::InitVoiceChat);
  ListenWhileShown("mute-chat", this, &SeatTalk::ShowChat);
}

void SeatTalk::OnEnabled() {
  The<VoiceChatManager>().OnSpeechDetectedEvent.Listen(
      *this, [this](const std::string& username, const VoiceChannelId&, bool detected) {
        OnSpeech(username, detected);
      });
}

void SeatTalk::OnDisabled() { The<VoiceChatManager>().OnSpeechDetectedEvent.Ignore(*this); }

void SeatTalk::SetSeat(int index, bool shown) {
  index_ = index;
  const Table& table = TableOf(*this);
  const rules::GameConfiguration& game = *table.gameConfiguration;
  // An empty seat has no player, so its game code stays empty and ShowChat takes it as not
  // blocked.
  const rules::PlayerData* player = table.gameData->GetPlayer(index);
  gameCode_ = player ? player->gameCode : "";
  // The own seat has no buttons here, whatever the caller passes.
  shown &= !IsOwnSeat();
  chatContainer->SetActive(shown);
  ShowChat();

  const UserData* user = The<UserManager>().GetUser();
  bool wanted = user && user->isVoiceChatOn;
  // In teams only partners hear each other.
  bool hears =
      game.gameMode == wire::GameMode::Private ||
      (game.gameMode == wire::GameMode::Teamup && index % 2 == table.gameData->GetSelfIndex() % 2);
  // Partners are the seats with the same remainder: for a viewer on 1 that is 3, as both give 1. A
  // self index of -1 matches no seat, since -1 % 2 is -1 in C++.
  voiceContainer->SetActive(shown && wanted && hears);
  // Being too old matters only where there is a channel to join and a player with a game code. The
  // update sign then takes the place of the mute sign.
  bool tooOld = IsTooOld() && !game.voiceChannelId.empty() && !gameCode_.empty();
  updateAppImage->SetActive(tooOld);
  muteImage->SetActive(!tooOld);
  speakingImage->SetActive(false);
}

bool SeatTalk::IsOwnSeat() const { return index_ == TableOf(*this).gameData->GetSelfIndex(); }

bool SeatTalk::IsTooOld() const {
  const rules::PlayerData* player = TableOf(*this).gameData->GetPlayer(index_);
  return player && player->clientVersion <= kLastVersionWithoutVoice;
}

// --- Chat ---

void SeatTalk::ShowChat() {
  // Any value but 0 blocks. Unblocking deletes the key instead of writing 0.
  bool blocked = !gameCode_.empty() && Blocks().GetInt(Prefs::ChatBlock + gameCode_) != 0;
  chatActiveImage->SetActive(!blocked);
  chatInActiveImage->SetActive(blocked);
}

void SeatTalk::ToggleMuteTextChat() {
  // The picture holds the state: if the active one is on, the chat is heard now and this tap mutes
  // it.
  bool mute = chatActiveImage->IsActiveSelf();
  if (gameCode_.empty()) {
    // A bot says nothing that could be blocked.
    chatActiveImage->SetActive(!mute);
    chatInActiveImage->SetActive(mute);
  } else {
    std::string key = Prefs::ChatBlock + gameCode_;
    if (mute) {
      Blocks().SetInt(key, 1);
    } else {
      Blocks().Delete(key);
    }
    ShowChat();
  }
  FloatMessage(mute ? "CHAT_MUTED" : "CHAT_UNMUTED");
}

// --- Voice ---

bool SeatTalk::IsTalking() const {
  const UserData* user = The<UserManager>().GetUser();
  return HasVoice(TableOf(*this).gameConfiguration.get()) && user && user->isVoiceChatOn &&
         !isMuted_;
}

VoiceParticipant* SeatTalk::Participant() const {
  return The<VoiceChatManager>().GetParticipant(index_);
}

// Opens the dialog as a side effect, so callers should ask only once they know the tap concerns
// them.
bool SeatTalk::MayTalk() const {
  if (ThePhone().permissions->IsGranted(Permission::kMicrophone)) return true;
  modals::OpenVoiceChatModal();
  return false;
}

void SeatTalk::InitVoiceChat(int seat) {
  // The event names a seat, and a component that stands for another one ignores it.
  if (seat != index_) return;
  SetMute(YRPlayerPrefs::GetBool(MuteKey(index_)));
  if (!IsOwnSeat()) return voiceContainer->SetActive(true);
  LogSocialEvent("voice_chat_user_join_channel");
}

// Without a participant nothing changes, neither the stored choice nor isMuted_.
void SeatTalk::SetMute(bool mute) {
  VoiceParticipant* participant = Participant();
  if (!participant) return;
  VoiceChatManager& voice = The<VoiceChatManager>();
  participant->SetMutedHere(mute);
  if (participant->IsSelf()) {
    // Muting oneself must also silence the microphone, which may be absent.
    if (VoiceDevices* microphone = voice.AudioInputDevices()) microphone->SetMuted(mute);
    voice.isOnMute = mute;
  }
  isMuted_ = mute;
  ThePhone().audio->SetMasterVolume(IsOwnSeat() && mute ? 1 : kBesideVoices);
  YRPlayerPrefs::SetBool(MuteKey(index_), mute);
  ShowVoice();
}

void SeatTalk::ShowVoice() {
  constexpr int kSpeaking = 80;
  muteImage->SetActive(isMuted_);
  speakingImage->SetActive(!isMuted_);
  // The signal is -1 when muted, 0 when silent and 80 while speaking.
  if (IsOwnSeat()) Raise("voice-chat-self-signal", isMuted_ ? -1 : isSpeaking_ ? kSpeaking : 0);
  if (!isMuted_ && isSpeaking_) PunchScale(*speakingImage, {0.3f, 0.3f}, 0.3f, 2);
}

void SeatTalk::OnSpeech(const std::string& username, bool detected) {
  const auto& seats = TableOf(*this).gameData->gameCodeIndexMap;
  // The voice service's user names are looked up as game codes, which lead to the seat.
  auto speaker = seats.find(username);
  // Somebody who has left the table, or only watches.
  if (speaker == seats.end() || speaker->second != index_ || !Participant()) return;
  isSpeaking_ = detected;
  // Logged once in the life of this component, however often somebody speaks.
  if (!logged_) {
    logged_ = true;
    LogSocialEvent("voice_chat_user_speech_detected");
    LogSocialEvent(The<VoiceChatManager>().IsHeadSetOn() ? "voice_chat_user_headset_on"
                                                         : "voice_chat_user_headset_off");
  }
  ShowVoice();
}

void SeatTalk::ToggleMuteSelf() {
  // The seat is checked first, so that other seats hearing the same event don't open the
  // permission dialog.
  if (!IsOwnSeat() || !MayTalk() || !Participant()) return;
  SetMute(!isMuted_);
  // SetMute has already flipped isMuted_, so the message and the log name the new state.
  FloatMessage(isMuted_ ? "MIC_OFF" : "MIC_ON");
  LogSocialEvent(isMuted_ ? "self_mute" : "self_unmute");
}

void SeatTalk::ToggleMuteOther() {
  if (!MayTalk() || TableOf(*this).gameConfiguration->voiceChannelId.empty()) return;
  // This comes before the check for a participant, which would end the tap without a word. The
  // request to update is raised once; later taps do nothing.
  if (IsTooOld()) {
    if (!asked_) Raise("send-update-notif-opp", index_);
    asked_ = true;
    return;
  }
  if (!Participant()) return;
  SetMute(!isMuted_);
  FloatMessage(isMuted_ ? "VOICE_MUTED" : "VOICE_UNMUTED");
  LogSocialEvent(isMuted_ ? "opp_mute" : "opp_unmute");
}

}  // namespace game
