#include "engine/shaped_text.h"

#include <hb-ot.h>
#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/text_markup.h"

#ifdef __SANITIZE_ADDRESS__
// The font library keeps what it knows until the end.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }
#endif

namespace engine {
namespace {

// Letters that the style's own font lacks come from these, in this order.
constexpr char kOtherFonts[] = ",Noto Sans,Noto Sans Arabic,Noto Sans Bengali,Noto Sans Devanagari";
// The height of a capital, as a part of the font's size. Lines are centred by it.
constexpr float kCapital = 0.7f;

struct Unref {
  void operator()(void* object) const { g_object_unref(object); }
};
template <class T>
using GPointer = std::unique_ptr<T, Unref>;

int ToPango(float units) { return int(std::lround(units * PANGO_SCALE)); }
float ToUnits(int pango) { return float(pango) / PANGO_SCALE; }

// Letters keep their true shapes and distances, so that a text is as wide at every size.
PangoContext* NewContext() {
  PangoContext* context = pango_font_map_create_context(pango_cairo_font_map_get_default());
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
  pango_cairo_context_set_font_options(context, options);
  cairo_font_options_destroy(options);
  pango_context_set_round_glyph_positions(context, FALSE);
  return context;
}

uint32_t Bits(const Color& color) {
  auto channel = [](float value) {
    return uint32_t(std::lround(std::clamp(value, 0.f, 1.f) * 255));
  };
  return channel(color.r) << 16 | channel(color.g) << 8 | channel(color.b);
}

bool HasColors(PangoFont* font) {
  hb_face_t* face = hb_font_get_face(pango_font_get_hb_font(font));
  return hb_ot_color_has_png(face) || hb_ot_color_has_layers(face) || hb_ot_color_has_svg(face);
}

const PangoColor* OwnColor(const PangoItem* item) {
  for (GSList* at = item->analysis.extra_attrs; at; at = at->next) {
    auto* attribute = static_cast<PangoAttribute*>(at->data);
    if (attribute->klass->type == PANGO_ATTR_FOREGROUND) {
      return &reinterpret_cast<PangoAttrColor*>(attribute)->color;
    }
  }
  return nullptr;
}

}  // namespace

// The text as Pango holds it.
struct ShapedText::Layout {
  const TextStyle style;
  Source source;
  MarkedText marked;
  GPointer<PangoContext> context{NewContext()};
  GPointer<PangoLayout> pango{pango_layout_new(context.get())};
  float shrunk = 0;

  struct Line {
    PangoLayoutLine* line;
    float x, baseline;
  };

  Layout(const Source& given, TextStyle givenStyle) : style(std::move(givenStyle)), source(given) {
    auto read = source.rich ? ReadMarkup(source.text) : std::nullopt;
    marked = read ? *std::move(read) : MarkedText{std::string(source.text), {}};
    source.text = {};
    char* valid = g_utf8_make_valid(marked.text.data(), gssize(marked.text.size()));
    pango_layout_set_text(pango.get(), valid, -1);
    g_free(valid);
    if (source.rightToLeft) {
      pango_context_set_base_dir(context.get(), PANGO_DIRECTION_RTL);
      pango_layout_set_auto_dir(pango.get(), FALSE);
    }
    SetScale(1);
  }

  std::string Families() const {
    // Medium letters are a family of their own in some fonts.
    std::string medium = style.weight == 500 ? style.font + " Medium," : std::string();
    return medium + style.font + kOtherFonts;
  }

  // Letters of this part of their full size.
  void SetScale(float scale) {
    if (shrunk == scale) return;
    shrunk = scale;
    PangoFontDescription* font = pango_font_description_new();
    pango_font_description_set_family(font, Families().c_str());
    pango_font_description_set_weight(font, static_cast<PangoWeight>(style.weight));
    pango_font_description_set_absolute_size(font, ToPango(source.size * scale));
    pango_layout_set_font_description(pango.get(), font);
    pango_font_description_free(font);
    if (marked.spans.empty()) return;
    PangoAttrList* attributes = pango_attr_list_new();
    for (const TextSpan& span : marked.spans) {
      PangoAttribute* attribute = NewAttribute(span);
      attribute->start_index = guint(span.begin);
      attribute->end_index = guint(span.end);
      pango_attr_list_change(attributes, attribute);
    }
    pango_layout_set_attributes(pango.get(), attributes);
    pango_attr_list_unref(attributes);
  }

  PangoAttribute* NewAttribute(const TextSpan& span) const {
    auto channel = [](float value) { return guint16(std::clamp(value, 0.f, 1.f) * 65535); };
    switch (span.kind) {
      case TextSpan::kBold:
        return pango_attr_weight_new(PANGO_WEIGHT_BOLD);
      case TextSpan::kItalic:
        return pango_attr_style_new(PANGO_STYLE_ITALIC);
      case TextSpan::kSize:
        return pango_attr_size_new_absolute(ToPango(span.size * shrunk));
      default:
        return pango_attr_foreground_new(channel(span.color.r), channel(span.color.g),
                                         channel(span.color.b));
    }
  }

  // From here on the text is as it is without a box.
  void Free(float width) {
    SetScale(1);
    pango_layout_set_height(pango.get(), -1);
    pango_layout_set_ellipsize(pango.get(), PANGO_ELLIPSIZE_NONE);
    pango_layout_set_wrap(pango.get(), source.shrink ? PANGO_WRAP_WORD : PANGO_WRAP_WORD_CHAR);
    pango_layout_set_width(pango.get(), width > 0 ? ToPango(width) : -1);
  }

  Vec2 Size() {
    PangoRectangle logical;
    pango_layout_get_extents(pango.get(), nullptr, &logical);
    return {ToUnits(logical.width), ToUnits(logical.height)};
  }

  bool Fits(Vec2 box) {
    PangoLayoutIter* at = pango_layout_get_iter(pango.get());
    int first = pango_layout_iter_get_baseline(at);
    while (pango_layout_iter_next_line(at)) {
    }
    int last = pango_layout_iter_get_baseline(at);
    pango_layout_iter_free(at);
    // The air above the first line and below the last may leave the box.
    float height = ToUnits(last - first) + source.size * shrunk;
    return Size().x <= box.x + 1 && height <= box.y + 1;
  }

  // Where the lines stand in the box, from its upper left corner.
  std::vector<Line> Lines(Vec2 box) {
    std::vector<Line> lines;
    PangoLayoutIter* at = pango_layout_get_iter(pango.get());
    do {
      PangoLayoutLine* line = pango_layout_iter_get_line_readonly(at);
      PangoRectangle logical;
      pango_layout_line_get_extents(line, nullptr, &logical);
      float room = box.x - ToUnits(logical.width);
      float part = source.align == Align::kLeft ? 0 : source.align == Align::kCentre ? 0.5f : 1;
      lines.push_back({line, room * part, ToUnits(pango_layout_iter_get_baseline(at))});
    } while (pango_layout_iter_next_line(at));
    pango_layout_iter_free(at);
    float top = lines.front().baseline - Capital(), bottom = lines.back().baseline;
    // In the middle, the capitals are centred; at an edge, whole lines touch it.
    float down =
        source.stand == 0.5f ? (box.y - top - bottom) / 2 : (box.y - Size().y) * source.stand;
    for (Line& line : lines) line.baseline += down;
    return lines;
  }

  float Capital() const { return kCapital * source.size * shrunk; }
};

namespace {

// Draws the lines of a text, layer by layer.
class LinePainter {
 public:
  LinePainter(cairo_t* cairo, const TextStyle& style, float capital)
      : cairo_(cairo),
        style_(style),
        capital_(capital),
        thicker_(capital * float(std::max(0, style.weight - 700)) * 0.0004f) {
    cairo_set_line_join(cairo_, CAIRO_LINE_JOIN_ROUND);
  }

  // Shadow and outline, which lie below the letters of all lines.
  void Below(PangoLayoutLine* line, float x, float y) {
    bool hasOutline = style_.outline > 0 && style_.outlineColor.a > 0;
    if (style_.shadowColor.a > 0 && !(style_.shadow == Vec2())) {
      Trace(line, x + style_.shadow.x, y - style_.shadow.y);
      // One area, so that outline and letters don't darken each other.
      cairo_push_group(cairo_);
      SetColor(style_.shadowColor.WithAlpha(1));
      if (hasOutline || thicker_ > 0) Stroke(style_.outline * 2 + thicker_);
      cairo_fill(cairo_);
      cairo_pop_group_to_source(cairo_);
      cairo_paint_with_alpha(cairo_, style_.shadowColor.a);
    }
    if (hasOutline) {
      Trace(line, x, y);
      SetColor(style_.outlineColor);
      Stroke(style_.outline * 2 + thicker_);
      cairo_new_path(cairo_);
    }
  }

  void Letters(PangoLayoutLine* line, float x, float y, const Color& color, const Color& lower) {
    cairo_pattern_t* gradient = cairo_pattern_create_linear(0, y - capital_, 0, y);
    cairo_pattern_add_color_stop_rgb(gradient, 0, color.r, color.g, color.b);
    cairo_pattern_add_color_stop_rgb(gradient, 1, lower.r, lower.g, lower.b);
    ForEachRun(line, x, [&](PangoGlyphItem* run, float at) {
      if (const PangoColor* own = OwnColor(run->item)) {
        cairo_set_source_rgb(cairo_, own->red / 65535.0, own->green / 65535.0, own->blue / 65535.0);
      } else if (color == lower) {
        cairo_set_source_rgb(cairo_, color.r, color.g, color.b);
      } else {
        cairo_set_source(cairo_, gradient);
      }
      cairo_move_to(cairo_, at, y);
      PangoFont* font = run->item->analysis.font;
      if (HasColors(font)) {
        pango_cairo_show_glyph_string(cairo_, font, run->glyphs);
      } else {
        pango_cairo_glyph_string_path(cairo_, font, run->glyphs);
        if (thicker_ > 0) Stroke(thicker_);
        cairo_fill(cairo_);
      }
      cairo_new_path(cairo_);
    });
    cairo_pattern_destroy(gradient);
  }

 private:
  template <class Step>
  void ForEachRun(PangoLayoutLine* line, float x, Step step) {
    for (GSList* at = line->runs; at; at = at->next) {
      auto* run = static_cast<PangoGlyphItem*>(at->data);
      if (run->item->analysis.font) step(run, x);
      x += ToUnits(pango_glyph_string_get_width(run->glyphs));
    }
  }

  // Pictures such as emoji have neither shadow nor outline.
  void Trace(PangoLayoutLine* line, float x, float y) {
    cairo_new_path(cairo_);
    ForEachRun(line, x, [&](PangoGlyphItem* run, float at) {
      if (HasColors(run->item->analysis.font)) return;
      cairo_move_to(cairo_, at, y);
      pango_cairo_glyph_string_path(cairo_, run->item->analysis.font, run->glyphs);
    });
  }

  void Stroke(float width) {
    cairo_set_line_width(cairo_, width);
    cairo_stroke_preserve(cairo_);
  }

  void SetColor(const Color& color) {
    cairo_set_source_rgba(cairo_, color.r, color.g, color.b, color.a);
  }

  cairo_t* cairo_;
  const TextStyle& style_;
  float capital_;
  float thicker_;  // fonts end at bold; heavier letters get a rim
};

}  // namespace

ShapedText::ShapedText(const Source& source, TextStyle style)
    : layout_(std::make_unique<Layout>(source, std::move(style))) {}

ShapedText::~ShapedText() = default;

float ShapedText::Width() {
  if (freeWidth_ < 0) {
    box_ = {-1, -1};
    layout_->Free(0);
    freeWidth_ = layout_->Size().x;
  }
  return freeWidth_;
}

float ShapedText::Height(float width) {
  if (height_ < 0 || heightWidth_ != width) {
    box_ = {-1, -1};
    layout_->Free(width);
    heightWidth_ = width;
    height_ = layout_->Size().y;
  }
  return height_;
}

int ShapedText::MissingLetters() {
  return pango_layout_get_unknown_glyphs_count(layout_->pango.get());
}

void ShapedText::Fit(Vec2 box) {
  if (box_ == box) return;
  box_ = box;
  drawn_ = {};
  layout_->Free(box.x);
  if (!layout_->source.shrink || box.x <= 0 || box.y <= 0 || layout_->Fits(box)) return;
  float small = std::min(1.0f, layout_->style.smallest / layout_->source.size), large = 1;
  while (large - small > 0.01f) {
    float middle = (small + large) / 2;
    layout_->SetScale(middle);
    (layout_->Fits(box) ? small : large) = middle;
  }
  layout_->SetScale(small);
  if (layout_->Fits(box)) return;
  // Too long at any size: break words, and leave the end out.
  PangoLayout* pango = layout_->pango.get();
  pango_layout_set_wrap(pango, PANGO_WRAP_WORD_CHAR);
  pango_layout_set_ellipsize(pango, PANGO_ELLIPSIZE_END);
  pango_layout_set_height(pango, ToPango(box.y));
}

const ShapedText::Drawn& ShapedText::Draw(Vec2 box, float pixelsPerUnit, const Color& color,
                                          const Color& lower) {
  Fit(box);
  uint64_t bits = uint64_t(Bits(color)) << 32 | Bits(lower);
  if (drawn_.bitmap && scale_ == pixelsPerUnit && colors_ == bits) return drawn_;
  scale_ = pixelsPerUnit;
  colors_ = bits;
  auto lines = layout_->Lines(box);
  const TextStyle& style = layout_->style;

  // The ink of all lines, with what surrounds the letters.
  Vec2 low{1e6f, 1e6f}, high{-1e6f, -1e6f};
  for (auto& line : lines) {
    line.baseline = std::round(line.baseline * scale_) / scale_;
    PangoRectangle ink;
    pango_layout_line_get_extents(line.line, &ink, nullptr);
    if (ink.width <= 0) continue;
    Vec2 corner{line.x + ToUnits(ink.x), line.baseline + ToUnits(ink.y)};
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x + ToUnits(ink.width)),
            std::max(high.y, corner.y + ToUnits(ink.height))};
  }
  float around = style.outline + std::max(std::abs(style.shadow.x), std::abs(style.shadow.y)) + 1;
  drawn_.left = int(std::floor((low.x - around) * scale_));
  drawn_.top = int(std::floor((low.y - around) * scale_));
  int width = int(std::ceil((high.x + around) * scale_)) - drawn_.left;
  int height = int(std::ceil((high.y + around) * scale_)) - drawn_.top;
  constexpr int kLargest = 8192;
  if (low.x > high.x || width > kLargest || height > kLargest) width = height = 1;

  auto bitmap = std::make_shared<Bitmap>(width, height);
  cairo_surface_t* surface =
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(bitmap->Row(0)),
                                          CAIRO_FORMAT_ARGB32, width, height, width * 4);
  cairo_t* cairo = cairo_create(surface);
  cairo_translate(cairo, -drawn_.left, -drawn_.top);
  cairo_scale(cairo, scale_, scale_);
  LinePainter painter(cairo, style, layout_->Capital());
  for (auto& line : lines) painter.Below(line.line, line.x, line.baseline);
  for (auto& line : lines) painter.Letters(line.line, line.x, line.baseline, color, lower);
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
  drawn_.bitmap = std::move(bitmap);
  return drawn_;
}

}  // namespace engine
