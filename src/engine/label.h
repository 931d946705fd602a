#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/graphic.h"

namespace engine {

struct TextStyle;
class ShapedText;

// A text in any of the game's languages, shaped and ordered as its script asks.
class Label : public Graphic {
 public:
  enum class Align { kLeft, kCentre, kRight };

  Label();
  ~Label() override;

  // Shown as it stands. Everything that a player typed goes through here.
  void SetText(std::string_view text);
  // Knows <b>, <i>, <color=#RRGGBB> and <size=N>; broken markup is shown as it stands.
  void SetRichText(std::string_view text);
  const std::string& GetText() const { return text_; }
  void SetStyle(const TextStyle& style);
  const TextStyle& Style() const { return *style_; }
  void SetFontSize(float size);
  float FontSize() const;
  void SetAlign(Align align);
  Align GetAlign() const { return align_; }
  void SetRightToLeft(bool rightToLeft);
  // Makes the letters smaller until the text fits its rectangle.
  void SetShrinkToFit(bool shrink);
  // The width that the text takes on one line.
  float PreferredWidth();
  // The height that it takes at the object's width.
  float PreferredHeight();

  Vec2 PreferredSize() override;
  void Draw(Painter& painter) override;

 private:
  void Changed();

  std::string text_;
  bool rich_ = false;
  const TextStyle* style_ = nullptr;
  float fontSize_ = 0;  // 0 is the style's
  Align align_ = Align::kCentre;
  bool alignSet_ = false;
  bool rightToLeft_ = false;
  bool shrink_ = true;
  std::unique_ptr<ShapedText> shaped_;
};

}  // namespace engine
