#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

class ChatUI;

// The menu of emoji and ready-made phrases, and the player's microphone.
class EmojiWrapper : public Component {
 public:
  void EmojiSelected(int id);
  void FastChatSelected(std::string tag);
  void OnClickMute();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  ChatUI& Chat() const;
  bool IsVoiceGame() const;
  void Wiggle();
  void WatchLogin();
  // Shows one of the states of the connection, or none.
  void ShowConnection(bool connecting, bool lost);
  // How loud the player is, or -1 for a muted microphone.
  void OnSelfSignal(int level);
  // "1" connecting, "2" disconnected.
  void OnSpinner(const std::string& state);

  Ref<Object> voiceBar, voiceButton, muted, speaking, voiceFastChats, spinner, disconnected;
  Ref<Image> audioVolumeBar;
  int watchdog_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&EmojiWrapper::voiceBar>, Needs<&EmojiWrapper::voiceButton>,
            Needs<&EmojiWrapper::muted>, Needs<&EmojiWrapper::speaking>,
            Needs<&EmojiWrapper::voiceFastChats>, Needs<&EmojiWrapper::spinner>,
            Needs<&EmojiWrapper::disconnected>, Needs<&EmojiWrapper::audioVolumeBar>,
            Tap<&EmojiWrapper::EmojiSelected>, Tap<&EmojiWrapper::FastChatSelected>,
            Tap<&EmojiWrapper::OnClickMute>);
};

}  // namespace game
