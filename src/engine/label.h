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

  // Shows the text that belongs to a tag, and follows the language until another text is set. The
  // text="TAG" of a layout comes here.
  void SetTag(std::string_view tag);
  const std::string& Tag() const { return tag_; }
  // Gives the text of a tag; the tag itself is shown while this is not set.
  static std::string (*translate)(std::string_view tag);
  // Shown as it stands. Everything that a player typed goes through here.
  void SetText(std::string_view text);
  // Knows <b>, <i>, <color=#RRGGBB> and <size=N>; broken markup is shown as it stands.
  void SetRichText(std::string_view text);
  const std::string& GetText() const { return text_; }
  // Capital letters, in scripts that have them.
  void SetAllCaps(bool allCaps);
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
  ShapedText& Shaped();

  std::string tag_;
  std::string text_;
  bool allCaps_ = false;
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
