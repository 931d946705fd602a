/*
 * Shows an emoji or a line of chat in a bubble that flies out of a player's picture and later
 * hides itself. ShowEmoji and ShowMessage fill it and choose a size, and AnimateIn places and
 * moves it. PointAt should come before them, since AnimateIn reads the place and the sides that it
 * stores.
 */
#include "play/board/speech_bubble.h"

#include <algorithm>

#include "foundation/audio_manager.h"
#include "foundation/yr_lang_helper.h"
#include "social/chat/chat_text.h"

namespace game {
namespace {

const Components<SpeechBubble> components;

constexpr float kBeak = 40;  // below the text
constexpr float kWidest = 430;

}  // namespace

void SpeechBubble::PointAt(Vec2 photo, bool leftwards, bool downwards) {
  photo_ = photo;
  side_ = {leftwards ? -1.f : 1.f, downwards ? -1.f : 1.f};
}

void SpeechBubble::ShowEmoji(int id) {
  Sprite picture = FindSprite("Sprites/Emoji/e_" + std::to_string(id));
  if (!picture) return;
  emoji->SetSprite(picture);
  emoji->Owner().SetActive(true);
  message->Owner().SetActive(false);
  AnimateIn({128, 112});
}

void SpeechBubble::ShowMessage(std::string_view text) {
  // A phrase comes as its tag.
  if (YrLangHelper::IsFastChat(text)) {
    message->SetTag(text);
  } else {
    message->SetText(ShownLine(text));
  }
  emoji->Owner().SetActive(false);
  message->Owner().SetActive(true);
  float line = message->PreferredWidth() + 52;
  float width = std::clamp(line, 130.f, kWidest);
  // The width is set before the height is asked for, because the height of wrapped text depends on
  // it. A line of 500 would need 552 and is held to 430, so it has to wrap.
  Owner().SetSize({width, 84});
  AnimateIn({width, std::max(84.f, message->PreferredHeight() + 44)});
}

void SpeechBubble::AnimateIn(Vec2 size) {
  constexpr float kFlight = 0.35f, kStay = 2.5f;
  Object& self = Owner();
  self.SetActive(true);
  self.SetSize(size);
  // The beak points down at the left; for other sides the picture is mirrored, not the text.
  background->Owner().SetSize({size.x, size.y + kBeak});
  background->Owner().SetScale(side_);
  // The background is taller than the bubble by the beak, so its middle moves 20 towards the beak
  // and its body stays behind the text.
  background->Owner().SetLocalPosition({0, -side_.y * kBeak / 2});
  // For an emoji of 128 by 112 with room to the right and above, this is 34 to the right of the
  // photo and 130 above it.
  Vec2 end = photo_ + side_ * Vec2{size.x / 2 - 30, size.y / 2 + kBeak + 34};
  // The Hide of an earlier show would otherwise close the new bubble too soon.
  show_.Kill();
  self.SetLocalPosition(photo_);
  self.SetScale(0.5f);
  show_ = Sequence();
  show_.SetOwner(*this);
  show_.Append(MoveLocal(self, end, kFlight).SetEase(Ease::kOutBack));
  show_.Join(ScaleTo(self, 1, 0.3f).SetEase(Ease::kOutBack));
  show_.Wait(kStay).Call([this] { Hide(); });
  PlaySound("swoosh");
}

}  // namespace game
