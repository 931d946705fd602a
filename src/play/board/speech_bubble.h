#pragma once

#include <string_view>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/tween.h"

namespace game {

using namespace engine;

// What a player says, beside the player's picture: an emoji or a line of chat. It goes away by
// itself.
class SpeechBubble : public Component {
 public:
  void ShowEmoji(int id);
  void ShowMessage(std::string_view message);
  void Hide() { Owner().SetActive(false); }
  // Where the player's picture is, and towards which sides there is room.
  void PointAt(Vec2 photo, bool leftwards, bool downwards);

 private:
  void AnimateIn(Vec2 size);

  Ref<Image> background, emoji;
  Ref<Label> message;
  Sequence show_;
  Vec2 photo_;
  Vec2 side_{1, 1};

 public:
  static constexpr auto scene = Scene(Needs<&SpeechBubble::background>, Needs<&SpeechBubble::emoji>,
                                      Needs<&SpeechBubble::message>);
};

}  // namespace game
