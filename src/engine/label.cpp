/*
 * Holds a text with its look, and shapes it only when something asks for its size or draws it.
 * Setters that alter the shape end in Changed, which drops the shaped text and asks for layout and
 * drawing; Shaped then builds it anew from the fields. A tag goes through SetText like plain text,
 * while a text set directly ends the tag.
 */
#include "engine/label.h"

#include <algorithm>

#include "engine/characters.h"
#include "engine/filled_text.h"
#include "engine/object.h"
#include "engine/painter.h"
#include "engine/shaped_text.h"

namespace engine {
namespace {

Color Grey(const Color& color) {
  float light = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f;
  return {light, light, light, color.a};
}

}  // namespace

std::string (*Label::translate)(std::string_view tag) = nullptr;

// Whoever taps a text means what it stands on.
Label::Label() : style_(theme::Text("")) { takesTouches = false; }
Label::~Label() = default;

// The parent is asked as well, because a group or a fitted parent may depend on this label's
// preferred size.
void Label::Changed() {
  shaped_.reset();
  Owner().RequestLayout();
  if (Object* parent = Owner().Parent()) parent->RequestLayout();
  Owner().RequestDraw();
}

void Label::SetTag(std::string_view tag, std::vector<Replacement> replacements) {
  // A copy, because Translate passes tag_ itself and SetText clears that before the end.
  std::string kept(tag);
  std::string shown = translate && !kept.empty() ? translate(kept) : kept;
  for (const Replacement& replacement : replacements) {
    shown = FillIn(shown, replacement.search, replacement.with);
  }
  SetText(shown);
  // Only after SetText, which would clear it again.
  tag_ = std::move(kept);
  replacements_ = std::move(replacements);
}

void Label::Translate() {
  if (!tag_.empty()) SetTag(tag_, std::move(replacements_));
}

void Label::SetText(std::string_view text) {
  // Before the early return: even an equal text, once set directly, must stop following the
  // language.
  tag_.clear();
  if (text_ == text && !rich_) return;
  text_ = text;
  rich_ = false;
  Changed();
}

void Label::SetRichText(std::string_view text) {
  tag_.clear();
  if (text_ == text && rich_) return;
  text_ = text;
  rich_ = true;
  Changed();
}

void Label::SetAllCaps(bool allCaps) {
  if (allCaps_ == allCaps) return;
  allCaps_ = allCaps;
  Changed();
}

void Label::SetStyle(const TextStyle& style) {
  // This also replaces what SetSmallest stored, so SetSmallest has to come after SetStyle.
  style_ = style;
  SetColor(style.color);
  if (!alignSet_) {
    align_ = style.align == "left"    ? Align::kLeft
             : style.align == "right" ? Align::kRight
                                      : Align::kCentre;
  }
  Changed();
}

void Label::SetGrey(bool grey) {
  if (grey_ == grey) return;
  grey_ = grey;
  Changed();
}

void Label::SetFontSize(float size) {
  // 0 goes back to the style's size, and so does anything negative.
  size = std::clamp(size, 0.f, 1000.f);
  if (fontSize_ == size) return;
  fontSize_ = size;
  Changed();
}

float Label::FontSize() const { return fontSize_ > 0 ? fontSize_ : style_.size; }

void Label::SetAlign(Align align) {
  // Set even when the alignment stays the same, so that a later SetStyle can't change it.
  alignSet_ = true;
  if (align_ == align) return;
  align_ = align;
  Changed();
}

void Label::SetStand(Stand stand) {
  if (stand_ == stand) return;
  stand_ = stand;
  Changed();
}

void Label::SetShrinkToFit(bool shrink) {
  if (shrink_ == shrink) return;
  shrink_ = shrink;
  Changed();
}

void Label::SetSmallest(float size) {
  if (style_.smallest == size) return;
  style_.smallest = size;
  Changed();
}

void Label::SetOneLine(bool oneLine) {
  if (oneLine_ == oneLine) return;
  oneLine_ = oneLine;
  Changed();
}

// Capitals are made for plain text only, since they would alter the markup of rich text. The cast
// of the alignment needs both enums in the same order, and the stand becomes 0, 0.5 or 1 from top
// to bottom. Outline and shadow turn grey here because Draw passes only the two fill colours.
ShapedText& Label::Shaped() {
  if (!shaped_) {
    std::string capitals = allCaps_ && !rich_ ? characters::Upper(text_) : std::string();
    ShapedText::Source source{.text = capitals.empty() ? text_ : capitals,
                              .rich = rich_,
                              .size = FontSize(),
                              .align = static_cast<ShapedText::Align>(align_),
                              .stand = static_cast<float>(stand_) / 2,
                              .shrink = shrink_,
                              .oneLine = oneLine_};
    TextStyle style = style_;
    if (grey_) {
      style.outlineColor = Grey(style.outlineColor);
      style.shadowColor = Grey(style.shadowColor);
    }
    shaped_ = std::make_unique<ShapedText>(source, std::move(style));
  }
  return *shaped_;
}

float Label::PreferredWidth() { return text_.empty() ? 0 : Shaped().Width(); }

float Label::PreferredHeight() { return Shaped().Height(Owner().Size().x); }

Vec2 Label::PreferredSize() { return {PreferredWidth(), PreferredHeight()}; }

void Label::Draw(Painter& painter) {
  if (text_.empty()) return;
  // A colour that the game sets replaces the style's two.
  Color lower =
      GetColor().WithAlpha(1) == style_.color.WithAlpha(1) ? style_.lowerColor : GetColor();
  // The comparison above leaves out alpha, so a label that is merely faded keeps the style's lower
  // colour. Grey comes last, over whichever colours were chosen.
  Color colors[] = {Shaded(GetColor()), Shaded(lower)};
  if (grey_) std::ranges::transform(colors, colors, &Grey);
  painter.DrawText(Shaped(), Owner().LocalRect(), colors[0], colors[1]);
}

}  // namespace engine
