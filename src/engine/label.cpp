#include "engine/label.h"

#include "engine/characters.h"
#include "engine/object.h"
#include "engine/painter.h"
#include "engine/shaped_text.h"
#include "engine/theme.h"

namespace engine {

std::string (*Label::translate)(std::string_view tag) = nullptr;

Label::Label() : style_(&theme::Text("")) {}
Label::~Label() = default;

void Label::Changed() {
  shaped_.reset();
  Owner().RequestLayout();
  if (Object* parent = Owner().Parent()) parent->RequestLayout();
  Owner().RequestDraw();
}

void Label::SetTag(std::string_view tag) {
  std::string shown(tag);
  SetText(translate && !shown.empty() ? translate(shown) : shown);
  tag_ = std::move(shown);
}

void Label::SetText(std::string_view text) {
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
  style_ = &style;
  SetColor(style.color);
  if (!alignSet_) {
    align_ = style.align == "left"    ? Align::kLeft
             : style.align == "right" ? Align::kRight
                                      : Align::kCentre;
  }
  Changed();
}

void Label::SetFontSize(float size) {
  if (fontSize_ == size) return;
  fontSize_ = size;
  Changed();
}

float Label::FontSize() const { return fontSize_ > 0 ? fontSize_ : style_->size; }

void Label::SetAlign(Align align) {
  alignSet_ = true;
  if (align_ == align) return;
  align_ = align;
  Changed();
}

void Label::SetRightToLeft(bool rightToLeft) {
  if (rightToLeft_ == rightToLeft) return;
  rightToLeft_ = rightToLeft;
  Changed();
}

void Label::SetShrinkToFit(bool shrink) {
  if (shrink_ == shrink) return;
  shrink_ = shrink;
  Changed();
}

ShapedText& Label::Shaped() {
  if (!shaped_) {
    std::string capitals = allCaps_ && !rich_ ? characters::Upper(text_) : std::string();
    ShapedText::Source source{.text = capitals.empty() ? text_ : capitals,
                              .rich = rich_,
                              .size = FontSize(),
                              .align = static_cast<ShapedText::Align>(align_),
                              .rightToLeft = rightToLeft_,
                              .shrink = shrink_};
    shaped_ = std::make_unique<ShapedText>(source, *style_);
  }
  return *shaped_;
}

float Label::PreferredWidth() { return text_.empty() ? 0 : Shaped().Width(); }

float Label::PreferredHeight() { return Shaped().Height(Owner().Size().x); }

Vec2 Label::PreferredSize() { return {PreferredWidth(), PreferredHeight()}; }

void Label::Draw(Painter& painter) {
  if (!text_.empty()) painter.DrawText(Shaped(), Owner().LocalRect(), ShadedColor());
}

}  // namespace engine
