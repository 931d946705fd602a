#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// The emoji to choose from, for the club's feed and for the chat with a friend.
class ClubEmojiLayer : public Component {
 public:
  void ShowLayer();
  void OnClick_Emoji(int id);
  void CloseLayer() { Owner().SetActive(false); }

 private:
  Ref<Object> emojiContainer;
  bool isLobbyChat = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubEmojiLayer::emojiContainer>, Setting<&ClubEmojiLayer::isLobbyChat>,
            Tap<&ClubEmojiLayer::OnClick_Emoji>, Tap<&ClubEmojiLayer::CloseLayer>);
};

}  // namespace game
