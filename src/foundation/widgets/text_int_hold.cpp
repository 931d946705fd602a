/*
 * Keeps a running number and rewrites its object's label after each change.
 */
#include "foundation/widgets/text_int_hold.h"

#include "engine/component_type.h"
#include "engine/object.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<TextIntHold> components;

}  // namespace

void TextIntHold::Initialise() {
  text = Owner().Get<Label>();
  intNum = 0;
}

void TextIntHold::SetNum(int value) {
  if (!text) Initialise();
  intNum = value;
  UpdateText();
}

void TextIntHold::UpdateNum(int delta) {
  // The label is fetched on first use, so this also works without a prior Initialise and then
  // counts from 0.
  if (!text) Initialise();
  intNum += delta;
  UpdateText();
}

void TextIntHold::UpdateText() {
  if (text) text->SetText(NumberFormatter::ToSimpleK(intNum));
}

}  // namespace game
