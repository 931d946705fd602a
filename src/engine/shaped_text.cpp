#include "engine/shaped_text.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/text_ink.h"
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
// All texts are shaped at this size of letters and scaled after that: choosing fonts is slow, and
// each size counts as another one.
constexpr float kShapedSize = 64;
// The height of a capital, as a part of the font's size. Lines are centred by it.
constexpr float kCapital = 0.7f;
// What no box has room for is left out: with some letters, shaping takes the square of their
// number.
constexpr size_t kMostBytes = 4096;
// From one line to the next at most, as a part of the letters' size: some fonts leave room for
// signs that no text has.
constexpr float kLargestStep = 1.45f;

struct Unref {
  void operator()(void* object) const { g_object_unref(object); }
};
template <class T>
using GPointer = std::unique_ptr<T, Unref>;

int ToPango(float length) { return int(std::lround(std::clamp(length, 0.f, 1e6f) * PANGO_SCALE)); }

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

}  // namespace

// The text as Pango holds it.
struct ShapedText::Layout {
  const TextStyle style;
  Source source;
  MarkedText marked;
  GPointer<PangoContext> context{NewContext()};
  GPointer<PangoLayout> pango{pango_layout_new(context.get())};
  float shrunk = 1;  // letters of this part of their full size

  struct Line {
    PangoLayoutLine* line;
    float x, baseline;
  };

  Layout(const Source& given, TextStyle givenStyle) : style(std::move(givenStyle)), source(given) {
    source.text = source.text.substr(0, kMostBytes);
    auto read = source.rich ? ReadMarkup(source.text) : std::nullopt;
    marked = read ? *std::move(read) : MarkedText{std::string(source.text), {}};
    source.text = {};
    char* valid = g_utf8_make_valid(marked.text.data(), gssize(marked.text.size()));
    pango_layout_set_text(pango.get(), valid, -1);
    g_free(valid);
    SetFont();
    SetSpans();
  }

  std::string Families() const {
    // Medium letters are a family of their own in some fonts.
    std::string medium = style.weight == 500 ? style.font + " Medium," : std::string();
    return medium + style.font + kOtherFonts;
  }

  void SetFont() {
    PangoFontDescription* font = pango_font_description_new();
    pango_font_description_set_family(font, Families().c_str());
    pango_font_description_set_weight(font, static_cast<PangoWeight>(style.weight));
    pango_font_description_set_absolute_size(font, ToPango(kShapedSize));
    pango_layout_set_font_description(pango.get(), font);
    pango_font_description_free(font);
  }

  void SetSpans() {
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

  // The length of one of the layout's units.
  float Unit() const { return source.size * shrunk / kShapedSize; }
  float ToUnits(int length) const { return float(length) / PANGO_SCALE * Unit(); }
  int FromUnits(float length) const { return ToPango(length / Unit()); }

  PangoAttribute* NewAttribute(const TextSpan& span) const {
    auto channel = [](float value) { return guint16(std::clamp(value, 0.f, 1.f) * 65535); };
    switch (span.kind) {
      case TextSpan::kBold:
        return pango_attr_weight_new(PANGO_WEIGHT_BOLD);
      case TextSpan::kItalic:
        return pango_attr_style_new(PANGO_STYLE_ITALIC);
      case TextSpan::kSize:
        return pango_attr_size_new_absolute(ToPango(span.size / source.size * kShapedSize));
      default:
        return pango_attr_foreground_new(channel(span.color.r), channel(span.color.g),
                                         channel(span.color.b));
    }
  }

  // From here on the text is as it is without a box.
  void Free(float width) {
    shrunk = 1;
    pango_layout_set_height(pango.get(), -1);
    pango_layout_set_ellipsize(pango.get(), PANGO_ELLIPSIZE_NONE);
    pango_layout_set_wrap(pango.get(), source.shrink ? PANGO_WRAP_WORD : PANGO_WRAP_WORD_CHAR);
    SetWidth(width);
  }

  void SetWidth(float width) {
    pango_layout_set_width(pango.get(), width > 0 && !source.oneLine ? FromUnits(width) : -1);
  }

  Vec2 Size() {
    PangoRectangle logical;
    pango_layout_get_extents(pango.get(), nullptr, &logical);
    return {ToUnits(logical.width), ToUnits(logical.height)};
  }

  // How far a line lies below the one before, of which the font says this.
  float Step(float wanted) const {
    // Letters of other sizes need what they ask for.
    return marked.spans.empty() ? std::min(wanted, kLargestStep * source.size * shrunk) : wanted;
  }

  bool Fits(Vec2 box) {
    PangoLayoutIter* at = pango_layout_get_iter(pango.get());
    // The air above the first line and below the last may leave the box.
    float height = source.size * shrunk;
    int before = pango_layout_iter_get_baseline(at);
    while (pango_layout_iter_next_line(at)) {
      int baseline = pango_layout_iter_get_baseline(at);
      height += Step(ToUnits(baseline - std::exchange(before, baseline)));
    }
    pango_layout_iter_free(at);
    return Size().x <= box.x + 1 && height <= box.y + 1;
  }

  // Makes the letters as small as the box needs; false when that isn't enough.
  bool Shrink(Vec2 box) {
    float small = std::min(1.0f, style.smallest / source.size), large = 1;
    while (large - small > 0.01f) {
      shrunk = (small + large) / 2;
      SetWidth(box.x);
      (Fits(box) ? small : large) = shrunk;
    }
    shrunk = small;
    SetWidth(box.x);
    return Fits(box);
  }

  // Fills the few lines of a centred text evenly: no word is left alone on the last one.
  void Balance(float width) {
    constexpr int kMostLines = 4;
    int lines = pango_layout_get_line_count(pango.get());
    if (source.align != Align::kCentre || lines < 2 || lines > kMostLines) return;
    float wide = width, narrow = width * float(lines - 1) / float(lines);
    while (wide - narrow > source.size * shrunk / 2) {
      float middle = (narrow + wide) / 2;
      SetWidth(middle);
      bool isEnough = pango_layout_get_line_count(pango.get()) == lines && Size().x <= middle;
      (isEnough ? wide : narrow) = middle;
    }
    SetWidth(wide);
  }

  // Leaves out the end of what is too long for the box at any size.
  void Cut(Vec2 box) {
    pango_layout_set_wrap(pango.get(), PANGO_WRAP_WORD_CHAR);
    pango_layout_set_width(pango.get(), FromUnits(box.x));
    // No more can fit, however many there are.
    int most = 2 + int(2 * box.y / (source.size * shrunk));
    int lines = source.oneLine ? 1 : std::min(pango_layout_get_line_count(pango.get()), most);
    pango_layout_set_ellipsize(pango.get(), PANGO_ELLIPSIZE_END);
    // Below 0 it is a number of lines.
    do pango_layout_set_height(pango.get(), -lines);
    while (--lines > 0 && !Fits(box));
  }

  // Where the lines stand in the box, from its upper left corner.
  std::vector<Line> Lines(Vec2 box) {
    std::vector<Line> lines;
    PangoLayoutIter* at = pango_layout_get_iter(pango.get());
    int before = pango_layout_iter_get_baseline(at);
    float baseline = ToUnits(before);
    do {
      PangoLayoutLine* line = pango_layout_iter_get_line_readonly(at);
      PangoRectangle logical;
      pango_layout_line_get_extents(line, nullptr, &logical);
      float room = box.x - ToUnits(logical.width);
      float part = source.align == Align::kLeft ? 0 : source.align == Align::kCentre ? 0.5f : 1;
      int given = pango_layout_iter_get_baseline(at);
      baseline += Step(ToUnits(given - std::exchange(before, given)));
      lines.push_back({line, room * part, baseline});
    } while (pango_layout_iter_next_line(at));
    pango_layout_iter_free(at);
    float top = lines.front().baseline - Capital(), bottom = lines.back().baseline;
    // In the middle, the capitals are centred; at an edge, whole lines touch it.
    float down =
        source.stand == 0.5f ? (box.y - top - bottom) / 2 : (box.y - Size().y) * source.stand;
    down += Correction(lines, down, box.y);
    for (Line& line : lines) line.baseline += down;
    return lines;
  }

  // Some scripts reach far below the line. Where they would leave the box on one side and have room
  // on the other, they move.
  float Correction(const std::vector<Line>& lines, float down, float height) const {
    float slack = 0.1f * source.size * shrunk;
    float above = down + lines.front().baseline + InkOf(lines.front().line).min.y + slack;
    float below = height - down - lines.back().baseline - InkOf(lines.back().line).Max().y + slack;
    if (above < 0 && below > 0) return std::min(-above, below);
    if (below < 0 && above > 0) return -std::min(-below, above);
    return 0;
  }

  // What the letters cover, from the beginning of their line.
  Rect InkOf(PangoLayoutLine* line) const {
    PangoRectangle ink;
    pango_layout_line_get_extents(line, &ink, nullptr);
    return {{ToUnits(ink.x), ToUnits(ink.y)}, {ToUnits(ink.width), ToUnits(ink.height)}};
  }

  // Signs can be stacked on a letter without end. Of the lines' height, this is as far as they may
  // reach above and below.
  float Highest() const { return marked.spans.empty() ? 1.2f * source.size * shrunk : 1e6f; }
  float Deepest() const { return Highest() * 0.6f; }
  float Capital() const { return kCapital * source.size * shrunk; }
};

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
  if (!layout_->source.shrink || box.x <= 0 || box.y <= 0) return;
  if (layout_->Fits(box) || layout_->Shrink(box)) return layout_->Balance(box.x);
  layout_->Cut(box);
}

const ShapedText::Drawn& ShapedText::Draw(Vec2 box, float pixelsPerUnit, const Color& color,
                                          const Color& lower) {
  if (auto work = Begin(box, pixelsPerUnit, color, lower)) work();
  return drawn_;
}

std::function<void()> ShapedText::Begin(Vec2 box, float pixelsPerUnit, const Color& color,
                                        const Color& lower) {
  Fit(box);
  uint64_t bits = uint64_t(Bits(color)) << 32 | Bits(lower);
  if (drawn_.bitmap && scale_ == pixelsPerUnit && colors_ == bits) return {};
  scale_ = pixelsPerUnit;
  colors_ = bits;
  const TextStyle& style = layout_->style;
  auto ink = std::make_shared<TextInk>(style, color, lower, layout_->Capital());

  // All lines, with what surrounds the letters.
  Vec2 low{1e6f, 1e6f}, high{-1e6f, -1e6f};
  for (auto& line : layout_->Lines(box)) {
    line.baseline = std::round(line.baseline * scale_) / scale_;
    Vec2 start{line.x, line.baseline};
    ink->Add(line.line, start, layout_->Unit());
    Rect covered = layout_->InkOf(line.line);
    if (covered.size.x <= 0) continue;
    Vec2 corner = start + covered.min, end = start + covered.Max();
    corner.y = std::max(corner.y, start.y - layout_->Highest());
    end.y = std::min(end.y, start.y + layout_->Deepest());
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, end.x), std::max(high.y, end.y)};
  }
  float around = style.outline + std::max(std::abs(style.shadow.x), std::abs(style.shadow.y)) + 1;
  drawn_.left = int(std::floor((low.x - around) * scale_));
  drawn_.top = int(std::floor((low.y - around) * scale_));
  int width = int(std::ceil((high.x + around) * scale_)) - drawn_.left;
  int height = int(std::ceil((high.y + around) * scale_)) - drawn_.top;
  constexpr int kLargest = 8192;
  if (low.x > high.x || width > kLargest || height > kLargest) width = height = 1;

  auto bitmap = std::make_shared<Bitmap>(width, height);
  drawn_.bitmap = bitmap;
  Vec2 corner{float(drawn_.left), float(drawn_.top)};
  auto work = [=, scale = scale_] { ink->Paint(*bitmap, corner, scale); };
  if (!ink->HasPictures()) return work;
  work();
  return {};
}

}  // namespace engine
