/*
 * Appends a stored text to a label one character at a time, in a routine that pauses after each.
 */
#include "foundation/widgets/text_type_effect.h"

#include "engine/characters.h"
#include "engine/component_type.h"

namespace game {
namespace {

const Components<TextTypeEffect> components;

}  // namespace

void TextTypeEffect::TypeTheText() { Run(Write(_infoText)); }

Routine TextTypeEffect::Write(std::string text) {
  for (size_t at = 0; at < text.size();) {
    // Steps by whole characters, since a cut inside a multi-byte one would show broken text.
    size_t next = characters::Next(text, at);
    _bubbleText->SetText(_bubbleText->GetText() + text.substr(at, next - at));
    at = next;
    co_await Seconds(TypingDelay);
  }
}

void TextTypeEffect::NullTheText() { _bubbleText->SetText(""); }

}  // namespace game
