#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// The strip of room variations: tabs named tab1, tab2 ..., each with a mark "selected". The screen
// that hears "variation-selected" decides and answers with SetVariationSelected.
class VariationSet : public Component {
 public:
  void OnVariationSelected(int index);
  void SetVariationSelected(int index);

 private:
  Ref<Object> tabs;

 public:
  static constexpr auto scene =
      Scene(Needs<&VariationSet::tabs>, Tap<&VariationSet::OnVariationSelected>);
};

}  // namespace game
