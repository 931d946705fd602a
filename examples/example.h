#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "account/user_data.h"
#include "economy/modals.h"
#include "engine/world.h"

// Screens as the game opens them, with believable data: `picture` draws them so, and their tests
// start from them. Each subject has a file here:
//
//   const Examples economy = {
//       {"PaymentModal", [] { modals::OpenPaymentModal(...); }},
//   };
namespace examples {

struct Example {
  std::string_view name;  // of the layout that it shows, or its own
  void (*open)();
};

// Registers examples for as long as the program runs.
class Examples {
 public:
  Examples(std::initializer_list<Example> examples);

  static const std::vector<Example>& All();
  // None for a screen without one.
  static const Example* Find(std::string_view name);
};

// Brings the world to where screens open: a player of some weeks is logged in, and a scene with
// nothing but the hall and room for modals is shown.
game::UserData& SetStage(engine::World& world);

}  // namespace examples
