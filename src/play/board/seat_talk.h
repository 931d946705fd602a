#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/phone/voice.h"

namespace game {

using namespace engine;

// What the player hears and reads of one seat: buttons that mute its voice and its chat, and a sign
// that somebody speaks. Voice belongs to private and team-up tables.
class SeatTalk : public Component {
 public:
  // For the player on this seat; `shown` is whether the viewer may mute anybody here.
  void SetSeat(int index, bool shown);
  Object& Chat() const { return *chatContainer; }
  Object& Voice() const { return *voiceContainer; }

  // At a table where people talk, and not muted.
  bool IsTalking() const;

  void ToggleMuteOther();
  void ToggleMuteTextChat();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool IsOwnSeat() const;
  // Players with an older application can't talk.
  bool IsTooOld() const;
  VoiceParticipant* Participant() const;
  // Without the permission it asks for it, and there is nothing to mute.
  bool MayTalk() const;
  void SetMute(bool mute);
  void ShowVoice();
  void ShowChat();
  void ToggleMuteSelf();
  // Somebody on that seat has joined the talk.
  void InitVoiceChat(int seat);
  void OnSpeech(const std::string& username, bool detected);

  Ref<Object> chatContainer, voiceContainer;
  Ref<Object> chatActiveImage, chatInActiveImage, muteImage, speakingImage, updateAppImage;
  int index_ = 0;
  std::string gameCode_;
  bool isMuted_ = false;
  bool isSpeaking_ = false;
  bool asked_ = false;  // the player was told to update the application
  bool logged_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&SeatTalk::chatContainer>, Needs<&SeatTalk::voiceContainer>,
            Needs<&SeatTalk::chatActiveImage>, Needs<&SeatTalk::chatInActiveImage>,
            Needs<&SeatTalk::muteImage>, Needs<&SeatTalk::speakingImage>,
            Needs<&SeatTalk::updateAppImage>, Tap<&SeatTalk::ToggleMuteOther>,
            Tap<&SeatTalk::ToggleMuteTextChat>);
};

}  // namespace game
