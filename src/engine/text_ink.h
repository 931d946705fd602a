#pragma once

#include <cairo.h>
#include <pango/pangocairo.h>

#include <memory>
#include <optional>
#include <vector>

#include "engine/bitmap.h"
#include "engine/geometry.h"
#include "engine/theme.h"

namespace engine {

// The shapes of a text's letters, taken from the library that chose them. Any thread can paint
// them, unless some are pictures.
class TextInk {
 public:
  TextInk(TextStyle style, const Color& color, const Color& lower, float capital);

  // A line that begins at this point; `unit` is the length of one of its own units.
  void Add(PangoLayoutLine* line, Vec2 start, float unit);
  // Emoji stay with their font, which belongs to the main thread.
  bool HasPictures() const { return hasPictures_; }
  // `corner` is the bitmap's in pixels from the text's.
  void Paint(Bitmap& bitmap, Vec2 corner, float pixelsPerUnit) const;

 private:
  struct FreePath {
    void operator()(cairo_path_t* path) const { cairo_path_destroy(path); }
  };
  struct Run {
    Vec2 start;
    float unit = 1;
    std::unique_ptr<cairo_path_t, FreePath> letters;  // none for pictures
    PangoGlyphItem* pictures = nullptr;               // belongs to the line
    std::optional<Color> color;                       // in place of the text's
  };

  void Trace(cairo_t* cairo, const Run& run) const;
  void PaintBelow(cairo_t* cairo, float pixelsPerUnit) const;
  void PaintLetters(cairo_t* cairo, const Run& run) const;
  void Stroke(cairo_t* cairo, float width) const;

  TextStyle style_;
  Color color_, lower_;
  float capital_;
  float thicker_;  // fonts end at bold; heavier letters get a rim
  bool hasPictures_ = false;
  std::vector<Run> runs_;
};

}  // namespace engine
