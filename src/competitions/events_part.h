#pragma once

#include "engine/component.h"

namespace game {

using namespace engine;

// One kind of competition on the events page.
class EventsPart : public Component {
 public:
  // Runs each time the page is opened; with `forceFetch` the server is asked anew.
  virtual void Initialize(bool forceFetch) = 0;
  // Whether the back key closed something here. Otherwise it leads home.
  virtual bool OnBackBtn() { return false; }
};

}  // namespace game
