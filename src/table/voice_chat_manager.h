#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/phone/voice.h"
#include "foundation/singleton.h"
#include "rules/game_configuration.h"

namespace game {

// Only players who know each other talk. Without a game there is nobody to talk to.
inline bool HasVoice(const rules::GameConfiguration* game) {
  return game &&
         (game->gameMode == wire::GameMode::Private || game->gameMode == wire::GameMode::Teamup);
}

// Talking to each other at private and team-up tables.
//
// A table logs in with the tokens of its configuration, joins its channel when OnUserLoggedInEvent
// says so, and leaves both when it is left. A login that fails is tried again every 10 seconds.
class VoiceChatManager : public Singleton<VoiceChatManager> {
 public:
  enum class ChatCapability : int32_t { TextOnly = 0, AudioOnly = 1, TextAndAudio = 2 };

  // Players are known by their game code here.
  Signal<const std::string&, const VoiceChannelId&, bool> OnSpeechDetectedEvent;
  Signal<const std::string&, const VoiceChannelId&, VoiceParticipant&> OnParticipantAddedEvent;
  Signal<const std::string&, const VoiceChannelId&, VoiceParticipant&> OnParticipantRemovedEvent;
  // Sender and text.
  Signal<const std::string&, const std::string&> OnTextMessageLogReceivedEvent;
  Signal<const std::string&, const std::string&> OnSessionArchiveMessageReceivedEvent;
  Signal<> OnUserLoggedInEvent;
  Signal<> OnUserLoggedOutEvent;  // just before

  bool onCall = false;    // a phone call silences the table
  bool isOnMute = false;  // the player's own microphone

  // Does nothing where the player, the phone or the table has no voice chat.
  void Login(const std::string& displayName);
  // Also gives up a login that is under way.
  void Logout();
  bool IsLoggedIn() const { return loginState_ == VoiceState::kLoggedIn; }
  // The table's state came anew from the server: logs in where that is still missing.
  void CheckLoginAfterRCA();

  void JoinChannel(VoiceChannelKind channelType, ChatCapability chatCapability);
  void DisconnectAllChannels();
  // Who talks from this seat; none when nobody does.
  VoiceParticipant* GetParticipant(int index) const;

  // None while the application quits.
  VoiceDevices* AudioInputDevices() const;
  bool IsHeadSetOn() const;

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void MakeClient();
  void AudioUpdate();
  void ReconnectHandler(bool hbMissed, int attempt);

  void OnLoginAnswered(const std::string& displayName, const std::string& error);
  void OnLoginState(VoiceState state);
  void ForgetSession();

  // Empty where the table has none.
  std::string ChannelName() const;
  void Watch(VoiceChannel& channel);
  void OnJoinFailed(const VoiceChannelId& channel, const std::string& error);
  void OnParticipantAdded(VoiceParticipant& participant);
  void OnParticipantRemoved(VoiceParticipant& participant);
  void DeleteChannel(VoiceChannelId channel);

  std::unique_ptr<VoiceClient> client_;
  Ref<VoiceLogin> session_;
  VoiceState loginState_ = VoiceState::kLoggedOut;
  // The number of the login that waits for its answer; 0 is none.
  int pendingLogin_ = 0;
  int lastLogin_ = 0;
  int retry_ = 0;
  std::map<int, Ref<VoiceParticipant>> participants_;  // by seat
  bool isPaused_ = false;
};

}  // namespace game
