#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphic.h"
#include "engine/theme.h"

namespace engine {

class ShapedText;

// A text in any of the game's languages, shaped and ordered as its script asks.
class Label : public Graphic {
 public:
  enum class Align { kLeft, kCentre, kRight };
  enum class Stand { kTop, kCentre, kBottom };
  // What stands in the text of a tag, and what is shown in its place.
  struct Replacement {
    std::string search, with;
  };

  Label();
  ~Label() override;

  // Shows the text that belongs to a tag, and follows the language until another text is set. The
  // text="TAG" of a layout comes here.
  void SetTag(std::string_view tag, std::vector<Replacement> replacements = {});
  const std::string& Tag() const { return tag_; }
  // Reads the text of its tag anew, if it has one.
  void Translate();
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
  const TextStyle& Style() const { return style_; }
  // Without colours, as what can't be had.
  void SetGrey(bool grey);
  void SetFontSize(float size);
  float FontSize() const;
  void SetAlign(Align align);
  // Where the lines stand in a rectangle that is higher than they are.
  void SetStand(Stand stand);
  // Makes the letters smaller until the text fits its rectangle.
  void SetShrinkToFit(bool shrink);
  // But not smaller than this: then the end of the text is left out.
  void SetSmallest(float size);
  // Never breaks it into lines.
  void SetOneLine(bool oneLine);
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
  std::vector<Replacement> replacements_;
  std::string text_;
  bool allCaps_ = false;
  bool rich_ = false;
  bool grey_ = false;
  TextStyle style_;
  float fontSize_ = 0;  // 0 is the style's
  Align align_ = Align::kCentre;
  bool alignSet_ = false;
  Stand stand_ = Stand::kCentre;
  bool shrink_ = true;
  bool oneLine_ = false;
  std::unique_ptr<ShapedText> shaped_;
};

}  // namespace engine
