#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/bitmap.h"
#include "engine/geometry.h"
#include "engine/theme.h"

namespace engine {

// A text whose letters are chosen, ordered and broken into lines: once for each box that it has to
// fit, and drawn once for each size that it is shown at.
class ShapedText {
 public:
  enum class Align { kLeft, kCentre, kRight };
  struct Source {
    std::string_view text;
    bool rich = false;
    float size = 28;
    Align align = Align::kCentre;
    float stand = 0.5f;  // 0 at the top of the box, 1 at its bottom
    bool shrink = true;
    bool oneLine = false;
  };
  ShapedText(const Source& source, TextStyle style);
  ~ShapedText();

  // The width on one line.
  float Width();
  // The height at this width.
  float Height(float width);
  // Letters that no font has.
  int MissingLetters();

  // The text in a box of this size. `left` and `top` tell where the bitmap begins, in pixels right
  // of and below the box's upper left corner.
  struct Drawn {
    std::shared_ptr<const Bitmap> bitmap;
    int left = 0;
    int top = 0;
  };
  // From the upper colour of the letters to the lower one.
  const Drawn& Draw(Vec2 box, float pixelsPerUnit, const Color& color, const Color& lower);
  // The same, but for the work of drawing, if there is any: it may run on any thread, and must run
  // before the bitmap is used.
  std::function<void()> Begin(Vec2 box, float pixelsPerUnit, const Color& color,
                              const Color& lower);
  const Drawn& Result() const { return drawn_; }

 private:
  struct Layout;
  void Fit(Vec2 box);

  std::unique_ptr<Layout> layout_;
  // What was measured; below 0 is nothing.
  float freeWidth_ = -1;
  float heightWidth_ = -1, height_ = -1;
  Vec2 box_{-1, -1};
  float scale_ = 0;
  uint64_t colors_ = 0;
  Drawn drawn_;
};

}  // namespace engine
