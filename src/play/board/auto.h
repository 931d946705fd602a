#pragma once

#include "engine/binding.h"
#include "engine/button.h"
#include "foundation/event_manager.h"

namespace game {

using namespace engine;

// Shows on a seat that the server plays for its player, who can take the seat back.
class Auto : public Component {
 public:
  void EnabledMode() {
    Raise("auto-enabled");
    Show(false);
  }
  // The server was asked.
  void WaitMode() { Show(true); }
  void Hide() { Owner().SetActive(false); }

 private:
  void Show(bool waiting) {
    Owner().SetActive(true);
    autoBtn->SetInteractable(!waiting);
    text->SetActive(!waiting);
    spinner->SetActive(waiting);
  }

  Ref<Button> autoBtn;
  Ref<Object> text, spinner;

 public:
  static constexpr auto scene =
      Scene(Needs<&Auto::autoBtn>, Needs<&Auto::text>, Needs<&Auto::spinner>);
};

}  // namespace game
