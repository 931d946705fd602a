/*
 * Edits a text at a caret and shows it in a child label. Typed text and keys come from Input to
 * the field that has its focus; Insert filters and shortens what was typed, and insertions and
 * deletions end in Replace, which changes the text, shows it and reports onChange. caret_ is a
 * byte offset into text_, so it moves through characters::Previous and Next to stay between whole
 * characters.
 */
#include "engine/input_field.h"

#include <algorithm>

#include "engine/characters.h"
#include "engine/label.h"
#include "engine/object.h"
#include "engine/world.h"

namespace engine {
namespace {

bool IsLetterOrDigit(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

bool IsAllowed(InputField::Content content, char c) {
  switch (content) {
    case InputField::Content::kNumber:
      return c >= '0' && c <= '9';
    case InputField::Content::kLettersAndDigits:
      return IsLetterOrDigit(c);
    case InputField::Content::kMail:
      return IsLetterOrDigit(c) ||
             std::string_view("@.!#$%&'*+-/=?^_`{|}~").find(c) != std::string_view::npos;
    default:
      // One line, without control characters. Bytes of other scripts are negative.
      return static_cast<unsigned char>(c) >= ' ' && c != 0x7F;
  }
}

}  // namespace

void InputField::SetText(std::string_view text) {
  text_ = characters::Sound(text);
  if (limit > 0) text_ = characters::First(text_, limit);
  // onChange stays silent here; only Replace reports it.
  caret_ = text_.size();
  Show();
}

bool InputField::IsFocused() const { return World::Current()->input->Focus() == this; }

void InputField::Focus() {
  if (IsFocused() || !IsRunning()) return;
  Input& input = *World::Current()->input;
  if (input.Focus()) input.Focus()->Unfocus();
  // Unfocusing the other field ran its onEndEdit, which may have stopped this one.
  if (!IsRunning()) return;
  input.focus_ = this;
  caret_ = text_.size();
  Show();
}

void InputField::Unfocus() {
  if (!IsFocused()) return;
  // Cleared before Show and Tell: Show then leaves out the caret bar, and an onEndEdit that calls
  // Unfocus again returns at once.
  World::Current()->input->focus_ = nullptr;
  Show();
  Tell(onEndEdit);
}

void InputField::Insert(std::string_view utf8) {
  std::string typed = characters::Sound(utf8);
  // Number pads have the digits of the phone's language.
  if (content == Content::kNumber) typed = characters::PlainDigits(typed);
  std::erase_if(typed, [this](char c) { return !IsAllowed(content, c); });
  if (limit > 0) {
    // Cuts a long paste first, since the loop below recounts the whole text for every character it
    // drops.
    typed = characters::First(typed, limit);
    // A sign that joins the letter before it costs nothing.
    auto fits = [&] {
      return characters::Count(text_.substr(0, caret_) + typed + text_.substr(caret_)) <=
             static_cast<size_t>(limit);
    };
    while (!typed.empty() && !fits()) typed.resize(characters::Previous(typed, typed.size()));
  }
  if (!typed.empty()) Replace(caret_, caret_, typed);
}

void InputField::Edit(Input::EditKey key) {
  switch (key) {
    case Input::EditKey::kBackspace:
      return Replace(characters::Previous(text_, caret_), caret_, {});
    case Input::EditKey::kDelete:
      return Replace(caret_, characters::Next(text_, caret_), {});
    case Input::EditKey::kEnter: {
      // onSubmit may destroy this field; the Ref is then empty and Unfocus is skipped.
      Ref<InputField> self = this;
      Tell(onSubmit);
      if (self) Unfocus();
      return;
    }
    case Input::EditKey::kLeft:
      caret_ = characters::Previous(text_, caret_);
      break;
    case Input::EditKey::kRight:
      caret_ = characters::Next(text_, caret_);
      break;
    case Input::EditKey::kHome:
      caret_ = 0;
      break;
    case Input::EditKey::kEnd:
      caret_ = text_.size();
      break;
  }
  Show();
}

void InputField::Replace(size_t from, size_t to, std::string_view with) {
  if (from == to && with.empty()) return;
  text_.replace(from, to - from, with);
  caret_ = from + with.size();
  Show();
  Tell(onChange);
}

// Keys come outside of the frame's steps, where nobody else catches a failure.
void InputField::Tell(std::function<void(const std::string&)> notice) const {
  if (!notice) return;
  // Both notice and the text are copies, so a handler may replace the callback or the text while
  // it runs.
  World::Current()->Guard("InputField", [&] { notice(std::string(text_)); });
}

bool InputField::OnTap(const Touch&) {
  Focus();
  return true;
}

void InputField::Show() {
  Object* place = Owner().Find("text");
  if (auto* label = place ? place->Get<Label>() : nullptr) {
    std::string shown = text_;
    size_t caret = caret_;
    if (content == Content::kPassword) {
      constexpr std::string_view kDot = "•";
      // Every character becomes one dot, three bytes in UTF-8: a caret behind two characters goes
      // to byte 6 of shown.
      caret = characters::Count(text_.substr(0, caret_)) * kDot.size();
      shown.clear();
      for (size_t i = characters::Count(text_); i > 0; --i) shown += kDot;
    }
    // shown is a copy, so the bar never gets into text_.
    if (IsFocused()) shown.insert(caret, "|");
    label->SetText(shown);
  }
  if (Object* placeholder = Owner().Find("placeholder")) {
    placeholder->SetActive(text_.empty() && !IsFocused());
  }
}

}  // namespace engine
