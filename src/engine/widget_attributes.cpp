/*
 * Ties the names that layouts use to the settings and events of the engine's widgets. Two constant
 * tables hold a name, a test for the class and a function, and a lookup gives the first row whose
 * name and test both match. The row's function may then be called with that same widget, because
 * it casts without testing again. Settings are read from text by Read, which knows some
 * enumerations by name and leaves the rest to ReadValue; events go the other way and are written
 * as text for the layout's operation.
 */
#include "engine/widget_attributes.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "engine/animator.h"
#include "engine/audio_source.h"
#include "engine/button.h"
#include "engine/component_type.h"
#include "engine/image.h"
#include "engine/input_field.h"
#include "engine/label.h"
#include "engine/layout.h"
#include "engine/layout_element.h"
#include "engine/layout_groups.h"
#include "engine/page_scroller.h"
#include "engine/particles.h"
#include "engine/scroll_view.h"
#include "engine/slider.h"
#include "engine/theme.h"
#include "engine/toggle.h"
#include "engine/values.h"

namespace engine {
namespace {

// The place in the list becomes the value, so a list has to follow its enumeration from 0 without
// gaps: "right" stands third for Label::Align and gives 2. Upper and lower case count. An unknown
// name leaves the value alone.
template <class Enum, size_t kCount>
bool ReadName(std::string_view text, Enum& value,
              const std::array<std::string_view, kCount>& names) {
  auto found = std::find(names.begin(), names.end(), text);
  if (found == names.end()) return false;
  value = static_cast<Enum>(found - names.begin());
  return true;
}

// Enumerations by their names, in the order of their values.
bool Read(std::string_view text, Image::Fill& value) {
  return ReadName(
      text, value,
      std::to_array<std::string_view>({"none", "left", "right", "bottom", "top", "radial"}));
}
bool Read(std::string_view text, Label::Align& value) {
  return ReadName(text, value, std::to_array<std::string_view>({"left", "centre", "right"}));
}
bool Read(std::string_view text, Label::Stand& value) {
  return ReadName(text, value, std::to_array<std::string_view>({"top", "centre", "bottom"}));
}
bool Read(std::string_view text, LayoutGroup::Align& value) {
  return ReadName(text, value, std::to_array<std::string_view>({"start", "centre", "end"}));
}
bool Read(std::string_view text, InputField::Content& value) {
  return ReadName(
      text, value,
      std::to_array<std::string_view>({"any", "number", "letters", "password", "mail"}));
}
// A plain function wins over a template, so the enumerations above use their names. One without a
// list lands here and is read as a number.
template <class T>
bool Read(std::string_view text, T& value) {
  return ReadValue(text, value);
}

// Takes a pointer to a member apart into its class and the type of its value. It has no general
// definition, so a pointer of an unsuitable kind does not compile.
template <class T>
struct Member;
// This form would match operations too, but the ones below are more special and win for them.
template <class C, class F>
struct Member<F C::*> {
  using Class = C;
  using Value = F;
};
// An argument such as const Color& becomes Color, so that a local of that type can be filled
// first.
template <class C, class A>
struct Member<void (C::*)(A)> {
  using Class = C;
  using Value = std::remove_cvref_t<A>;
};
// The text is held in a string, as ReadValue has no form for views. The view that the operation
// gets lasts just for the call.
template <class C>
struct Member<void (C::*)(std::string_view)> {
  using Class = C;
  using Value = std::string;
};

// Classes derived from C fit as well.
template <class C>
bool Is(const Component& widget) {
  return dynamic_cast<const C*>(&widget) != nullptr;
}

// A public field, or an operation with one argument.
template <auto kMember>
constexpr WidgetAttribute Attribute(std::string_view name) {
  using Traits = Member<decltype(kMember)>;
  // The class is the one that declares the member, so a member inherited from a base makes the row
  // fit everything derived from that base. The lambda captures nothing, which lets it become a
  // plain function pointer in a constant table.
  return {name, &Is<typename Traits::Class>, [](Component& widget, std::string_view text) {
            auto& self = static_cast<typename Traits::Class&>(widget);
            // Read into a local first, so text that does not fit leaves the widget as it was.
            typename Traits::Value value{};
            if (!Read(text, value)) return false;
            if constexpr (std::is_member_function_pointer_v<decltype(kMember)>) {
              (self.*kMember)(value);
            } else {
              self.*kMember = value;
            }
            return true;
          }};
}

// Accepts any text; whether there is such a picture is not tested here.
bool SetSprite(Component& widget, std::string_view text) {
  static_cast<Image&>(widget).SetSprite("Sprites/" + std::string(text));
  return true;
}

// "#FF0000 #800000", from the top to the bottom.
bool SetColors(Component& widget, std::string_view text) {
  // Split at the first space, so just the lower colour can be a theme colour with an alpha: "night
  // day 0.5" gives "night" and "day 0.5". A single colour is refused.
  size_t space = text.find(' ');
  Color upper, lower;
  if (space == text.npos || !ReadValue(text.substr(0, space), upper) ||
      !ReadValue(text.substr(space + 1), lower)) {
    return false;
  }
  static_cast<Image&>(widget).SetColors(upper, lower);
  return true;
}

bool SetLabelTag(Component& widget, std::string_view text) {
  static_cast<Label&>(widget).SetTag(text);
  return true;
}

bool SetLabelStyle(Component& widget, std::string_view text) {
  // Tested before the style is fetched, so an unknown name leaves the label unchanged.
  if (!theme::HasText(text)) return false;
  static_cast<Label&>(widget).SetStyle(theme::Text(text));
  return true;
}

// "left top right bottom", or one number for all.
bool SetPadding(Component& widget, std::string_view text) {
  auto& group = static_cast<LayoutGroup&>(widget);
  // "8" sets all four sides. "1 2 3 4" is refused as a number because of what follows the 1, and
  // `left` stays as it was for the loop below.
  if (ReadValue(text, group.left)) {
    group.top = group.right = group.bottom = group.left;
    return true;
  }
  for (float* side : {&group.left, &group.top, &group.right, &group.bottom}) {
    size_t space = text.find(' ');
    if (!ReadValue(text.substr(0, space), *side)) return false;
    text.remove_prefix(space == text.npos ? text.size() : space + 1);
  }
  // Text left over means more than four numbers. With fewer than four, an empty piece has already
  // failed in the loop.
  return text.empty();
}

// A name may stand in several rows for different classes, as "grey" does for Image and Label. If a
// widget fits two rows of the same name, the earlier one is used.
constexpr WidgetAttribute kAttributes[] = {
    Attribute<&Graphic::SetColor>("color"),
    Attribute<&Graphic::SetAlpha>("alpha"),
    Attribute<&Graphic::takesTouches>("takesTouches"),
    {"sprite", &Is<Image>, &SetSprite},
    {"colors", &Is<Image>, &SetColors},
    Attribute<&Image::SetFill>("fillFrom"),
    Attribute<&Image::SetFillAmount>("fillAmount"),
    Attribute<&Image::SetGrey>("grey"),
    Attribute<&Image::SetKeepAspect>("keepAspect"),
    Attribute<&Image::SetCanWait>("canWait"),
    Attribute<&Image::SetCover>("cover"),
    Attribute<&Image::SetTextureOffset>("textureOffset"),
    {"text", &Is<Label>, &SetLabelTag},
    Attribute<&Label::SetAllCaps>("allCaps"),
    {"style", &Is<Label>, &SetLabelStyle},
    Attribute<&Label::SetRichText>("rich"),
    Attribute<&Label::SetFontSize>("font"),
    Attribute<&Label::SetAlign>("align"),
    Attribute<&Label::SetStand>("stand"),
    Attribute<&Label::SetGrey>("grey"),
    Attribute<&Label::SetSmallest>("smallest"),
    Attribute<&Label::SetShrinkToFit>("shrink"),
    Attribute<&Label::SetOneLine>("oneLine"),
    Attribute<&Group::SetAlpha>("alpha"),
    Attribute<&Group::interactable>("interactable"),
    Attribute<&Group::takesTouches>("takesTouches"),
    Attribute<&Button::SetInteractable>("interactable"),
    Attribute<&Button::greys>("greys"),
    Attribute<&Button::costs>("costs"),
    Attribute<&Toggle::SetWithoutNotice>("on"),
    Attribute<&Toggle::interactable>("interactable"),
    Attribute<&Slider::low>("low"),
    Attribute<&Slider::high>("high"),
    Attribute<&Slider::SetWithoutNotice>("value"),
    Attribute<&Slider::interactable>("interactable"),
    Attribute<&InputField::content>("content"),
    Attribute<&InputField::limit>("limit"),
    Attribute<&ScrollView::horizontal>("horizontal"),
    Attribute<&ScrollView::vertical>("vertical"),
    Attribute<&ScrollView::inertia>("inertia"),
    Attribute<&ScrollView::handleSize>("handleSize"),
    Attribute<&LayoutGroup::gap>("gap"),
    {"padding", &Is<LayoutGroup>, &SetPadding},
    Attribute<&LayoutGroup::align>("align"),
    Attribute<&LayoutGroup::crossAlign>("crossAlign"),
    Attribute<&LayoutGroup::stretch>("stretch"),
    Attribute<&Grid::cell>("cell"),
    Attribute<&Grid::columns>("columns"),
    Attribute<&FitContent::width>("width"),
    Attribute<&FitContent::height>("height"),
};

using OperationPointer = std::shared_ptr<const LayoutOperation>;

// Gives the shortest text that reads back as the same number, whatever the locale: 0.5 gives
// "0.5". There is no closing zero, so the returned pointer marks the end. 32 characters are enough
// for any float.
std::string Write(float value) {
  char text[32];
  return std::string(text, std::to_chars(text, text + sizeof text, value).ptr);
}

// Calls the operation with what the widget tells, as text.
template <class C, auto kSlot, auto kWrite>
void Connect(Component& widget, OperationPointer operation) {
  // The widget is captured by reference, which suits a function kept in the widget's own slot. The
  // shared pointer keeps the operation alive for as long as that function exists. One generic
  // lambda serves slots that pass bools, numbers or strings.
  auto& self = static_cast<C&>(widget);
  self.*kSlot = [&self, operation = std::move(operation)](const auto& value) {
    operation->Call(self, kWrite(value));
  };
}

// A tap has no value to tell, so the operation gets an empty one.
void ConnectTap(Component& widget, OperationPointer operation) {
  auto& button = static_cast<Button&>(widget);
  button.onTap = [&button, operation = std::move(operation)] { operation->Call(button, {}); };
}

// Written in the same words that ReadValue takes for a bool. These are constexpr objects so that
// they can be template arguments of Connect.
constexpr auto kWriteBool = [](bool on) { return on ? "true" : "false"; };
constexpr auto kWriteText = [](const std::string& text) { return text; };
constexpr auto kWriteInt = [](int number) { return std::to_string(number); };

// The last column shows the form of the text that the operation will get; it has to agree with the
// writer in the same row.
constexpr WidgetOperation kOperations[] = {
    {"tap", &Is<Button>, &ConnectTap, {}},
    {"change", &Is<Toggle>, &Connect<Toggle, &Toggle::onChange, kWriteBool>, "true"},
    {"change", &Is<Slider>, &Connect<Slider, &Slider::onChange, &Write>, "0.5"},
    {"change", &Is<InputField>, &Connect<InputField, &InputField::onChange, kWriteText>, "text"},
    {"submit", &Is<InputField>, &Connect<InputField, &InputField::onSubmit, kWriteText>, "text"},
    {"done", &Is<InputField>, &Connect<InputField, &InputField::onEndEdit, kWriteText>, "text"},
    {"change", &Is<PageScroller>, &Connect<PageScroller, &PageScroller::onPage, kWriteInt>, "1"},
};

// The name is compared first, so the class test runs just for rows that bear it. The result points
// into a constant table and stays valid, or is null when no row matches.
template <class Table>
auto* Find(const Table& table, const Component& widget, std::string_view name) {
  auto row = std::find_if(std::begin(table), std::end(table), [&](const auto& candidate) {
    return candidate.name == name && candidate.fits(widget);
  });
  return row == std::end(table) ? nullptr : &*row;
}

}  // namespace

const WidgetAttribute* FindWidgetAttribute(const Component& widget, std::string_view name) {
  return Find(kAttributes, widget, name);
}

const WidgetOperation* FindWidgetOperation(const Component& widget, std::string_view name) {
  return Find(kOperations, widget, name);
}

void RegisterWidgets() {
  // Being static, the registration is made on the first call, and later calls change nothing.
  static const Components<Image, Label, Button, Toggle, Slider, InputField, ScrollView,
                          PageScroller, Row, Column, Grid, Floating, SafeArea, FitContent, Mask,
                          Group, TouchArea, Animator, Particles, AudioSource>
      widgets;
}

}  // namespace engine
