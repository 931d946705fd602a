/*
 * Collects the runs of shaped lines and paints them into a bitmap, first shadow and outline, then
 * the letters. Add copies ordinary letters as paths in their font's units, so that painting them
 * needs nothing more from Pango. Runs in fonts with coloured glyphs keep pointing at Pango's own
 * data and are drawn by it, and hasPictures_ records that there are some. All calls to Add must
 * come before Paint.
 */
#include "engine/text_ink.h"

#include <hb-ot.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// This asks about the whole font, not the glyphs used: plain letters in such a font are drawn by
// Pango too.
bool HasColors(PangoFont* font) {
  hb_face_t* face = hb_font_get_face(pango_font_get_hb_font(font));
  return hb_ot_color_has_png(face) || hb_ot_color_has_layers(face) || hb_ot_color_has_svg(face);
}

// The colour that the markup gave this run, if any. Pango counts channels up to 65535, so 32768
// becomes about 0.5.
std::optional<Color> OwnColor(const PangoItem* item) {
  for (GSList* at = item->analysis.extra_attrs; at; at = at->next) {
    auto* attribute = static_cast<PangoAttribute*>(at->data);
    if (attribute->klass->type != PANGO_ATTR_FOREGROUND) continue;
    const PangoColor& own = reinterpret_cast<PangoAttrColor*>(attribute)->color;
    return Color{float(own.red) / 65535, float(own.green) / 65535, float(own.blue) / 65535, 1};
  }
  return std::nullopt;
}

// Letters are traced here, in the units of their font. It has no edges: Cairo leaves out what lies
// far outside.
cairo_t* TracingPaper() {
  static cairo_t* paper = [] {
    cairo_surface_t* surface = cairo_recording_surface_create(CAIRO_CONTENT_ALPHA, nullptr);
    cairo_t* made = cairo_create(surface);
    cairo_surface_destroy(surface);
    return made;
  }();
  // The paper is shared by all calls, so the path of the run before must go first. Pango starts
  // the letters at the current point, hence the move to the origin. Two threads must not trace at
  // once.
  cairo_new_path(paper);
  cairo_move_to(paper, 0, 0);
  return paper;
}

void SetColor(cairo_t* cairo, const Color& color) {
  cairo_set_source_rgba(cairo, color.r, color.g, color.b, color.a);
}

}  // namespace

// Weights above 700 are thickened by a stroke: at weight 900, capitals 20 high get 20 * 200 *
// 0.0004 = 1.6.
TextInk::TextInk(TextStyle style, const Color& color, const Color& lower, float capital)
    : style_(std::move(style)),
      color_(color.WithAlpha(1)),
      lower_(lower.WithAlpha(1)),
      capital_(capital),
      thicker_(capital * float(std::max(0, style_.weight - 700)) * 0.0004f) {}

void TextInk::Add(PangoLayoutLine* line, Vec2 start, float unit) {
  for (GSList* at = line->runs; at; at = at->next) {
    auto* item = static_cast<PangoGlyphItem*>(at->data);
    PangoFont* font = item->item->analysis.font;
    if (font) {
      Run run{.start = start, .unit = unit, .color = OwnColor(item->item)};
      if (HasColors(font)) {
        hasPictures_ = true;
        // Only a pointer: the line's layout must live, unchanged, until Paint is done.
        // ShapedText::Begin therefore paints at once when there are pictures.
        run.pictures = item;
      } else {
        cairo_t* paper = TracingPaper();
        pango_cairo_glyph_string_path(paper, font, item->glyphs);
        run.letters.reset(cairo_copy_path(paper));
      }
      runs_.push_back(std::move(run));
    }
    // A run without a font is not drawn but still takes its width, so that those after it keep
    // their places.
    start.x += float(pango_glyph_string_get_width(item->glyphs)) / PANGO_SCALE * unit;
  }
}

void TextInk::Paint(Bitmap& bitmap, Vec2 corner, float pixelsPerUnit) const {
  // Cairo writes straight into the bitmap's memory, whose rows must follow each other without
  // gaps, 4 bytes a pixel.
  cairo_surface_t* surface = cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(bitmap.Row(0)), CAIRO_FORMAT_ARGB32, bitmap.Width(),
      bitmap.Height(), bitmap.Width() * 4);
  cairo_t* cairo = cairo_create(surface);
  cairo_surface_destroy(surface);
  // The corner is in pixels, so it is taken off outside the scale. With corner.x = -3 and 2 pixels
  // to a unit, x = 1 lands on pixel 2 + 3 = 5.
  cairo_translate(cairo, -corner.x, -corner.y);
  cairo_scale(cairo, pixelsPerUnit, pixelsPerUnit);
  cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
  // A fifth of a pixel is not seen, and takes half the time.
  cairo_set_tolerance(cairo, 0.2);
  // These lie below the letters of all lines.
  PaintBelow(cairo, pixelsPerUnit);
  for (const Run& run : runs_) PaintLetters(cairo, run);
  cairo_destroy(cairo);
}

void TextInk::Trace(cairo_t* cairo, const Run& run) const {
  if (!run.letters) return;
  cairo_save(cairo);
  cairo_translate(cairo, run.start.x, run.start.y);
  cairo_scale(cairo, run.unit, run.unit);
  cairo_append_path(cairo, run.letters.get());
  // The points added keep their places, while the scale is undone: a stroke made afterwards has
  // its width in the caller's units, not the font's.
  cairo_restore(cairo);
}

// The letters with their outline, as one shape: once as the shadow and once as the outline itself.
void TextInk::PaintBelow(cairo_t* cairo, float pixelsPerUnit) const {
  bool hasShadow = style_.shadowColor.a > 0 && !(style_.shadow == Vec2());
  bool hasOutline = style_.outline > 0 && style_.outlineColor.a > 0;
  if (!hasShadow && !hasOutline) return;
  // Only coverage is gathered here and coloured later in one go, so a half-transparent colour
  // doesn't darken where letters overlap. Runs with pictures have no path and add nothing.
  cairo_push_group_with_content(cairo, CAIRO_CONTENT_ALPHA);
  for (const Run& run : runs_) Trace(cairo, run);
  // A stroke lies half inside the edge, so an outline of 3 needs a width of 6.
  float width = thicker_ + (hasOutline ? style_.outline * 2 : 0);
  if (width > 0) Stroke(cairo, width);
  cairo_fill(cairo);
  cairo_pattern_t* shape = cairo_pop_group(cairo);
  if (hasShadow) {
    // Whole pixels keep it sharp.
    auto whole = [&](float shift) { return std::round(shift * pixelsPerUnit) / pixelsPerUnit; };
    cairo_save(cairo);
    // The style's y grows upwards and Cairo's downwards, hence the minus. With 2 pixels to a unit,
    // a shift of 0.7 becomes 0.5.
    cairo_translate(cairo, whole(style_.shadow.x), whole(-style_.shadow.y));
    SetColor(cairo, style_.shadowColor);
    cairo_mask(cairo, shape);
    cairo_restore(cairo);
  }
  if (hasOutline) {
    SetColor(cairo, style_.outlineColor);
    cairo_mask(cairo, shape);
  }
  cairo_pattern_destroy(shape);
}

void TextInk::PaintLetters(cairo_t* cairo, const Run& run) const {
  // The colours run from the top of the capitals to the baseline; what reaches beyond keeps the
  // colour of the nearer end.
  cairo_pattern_t* gradient =
      cairo_pattern_create_linear(0, run.start.y - capital_, 0, run.start.y);
  cairo_pattern_add_color_stop_rgb(gradient, 0, color_.r, color_.g, color_.b);
  cairo_pattern_add_color_stop_rgb(gradient, 1, lower_.r, lower_.g, lower_.b);
  if (run.color) {
    SetColor(cairo, *run.color);
  } else if (color_ == lower_) {
    SetColor(cairo, color_);
  } else {
    cairo_set_source(cairo, gradient);
  }
  // Cairo holds its own reference when the gradient was set as the source.
  cairo_pattern_destroy(gradient);
  if (run.pictures) {
    cairo_save(cairo);
    cairo_translate(cairo, run.start.x, run.start.y);
    cairo_scale(cairo, run.unit, run.unit);
    cairo_move_to(cairo, 0, 0);
    pango_cairo_show_glyph_string(cairo, run.pictures->item->analysis.font, run.pictures->glyphs);
    cairo_restore(cairo);
  } else {
    Trace(cairo, run);
    if (thicker_ > 0) Stroke(cairo, thicker_);
    cairo_fill(cairo);
  }
  // Drawing pictures leaves a current point behind, which must not get into the next run's path.
  cairo_new_path(cairo);
}

void TextInk::Stroke(cairo_t* cairo, float width) const {
  cairo_set_line_width(cairo, width);
  // The path is kept because the caller still fills it.
  cairo_stroke_preserve(cairo);
}

}  // namespace engine
