/*
 * A tap only raises an event. The marks don't move until SetVariationSelected is called, so a
 * refused choice needs no undoing.
 */
#include "foundation/variation_set.h"

#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<VariationSet> components;

}  // namespace

void VariationSet::OnVariationSelected(int index) {
  Click();
  Raise("variation-selected", index);
}

void VariationSet::SetVariationSelected(int index) {
  std::string chosen = "tab" + std::to_string(index);
  // Compares names, not positions; an index without a tab clears the marks.
  for (size_t i = 0; i < tabs->ChildCount(); ++i) {
    Object& tab = tabs->Child(i);
    if (Object* mark = tab.Find("selected")) mark->SetActive(tab.name == chosen);
  }
}

}  // namespace game
