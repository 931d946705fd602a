#pragma once

#include <optional>
#include <string>

#include "engine/graphic.h"
#include "engine/sprite.h"

namespace engine {

// Shows a sprite, or a plain rectangle of its colour when it has none.
class Image : public Graphic {
 public:
  enum class Fill { kNone, kLeft, kRight, kBottom, kTop, kRadial };

  const Sprite& GetSprite() const { return sprite_; }
  void SetSprite(Sprite sprite);
  void SetSprite(std::string_view path) { SetSprite(FindSprite(path)); }
  // Shown in place of the sprite while it is set.
  void SetOverrideSprite(Sprite sprite);
  float FillAmount() const { return fillAmount_; }
  void SetFillAmount(float amount);
  void SetFill(Fill direction);
  // The picture's colour at the top and at the bottom, in place of a single one.
  void SetColors(const Color& upper, const Color& lower);
  bool IsGrey() const { return grey_; }
  void SetGrey(bool grey);
  // Shifts the picture inside the rectangle by fractions of its size; it repeats.
  Vec2 TextureOffset() const { return textureOffset_; }
  void SetTextureOffset(Vec2 offset);
  void SetKeepAspect(bool keep);
  // Fills the rectangle without stretching the picture, which is cut instead.
  void SetCover(bool cover);
  // Rather than hold up a frame, a picture that has yet to be made appears some frames later. For
  // long lists of pictures that the player has not seen.
  void SetCanWait(bool canWait) { canWait_ = canWait; }

  Vec2 PreferredSize() override;
  void Draw(Painter& painter) override;

 private:
  Sprite sprite_, overrideSprite_;
  Fill fill_ = Fill::kNone;
  float fillAmount_ = 1;
  bool grey_ = false;
  std::optional<Color> lowerColor_;
  bool keepAspect_ = false;
  bool cover_ = false;
  bool canWait_ = false;
  Vec2 textureOffset_;
};

}  // namespace engine
