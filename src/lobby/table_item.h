#pragma once

#include "engine/animator.h"
#include "engine/binding.h"
#include "foundation/screen.h"

namespace game {

using namespace engine;

// The base of the lobby's pages, which TableManager opens.
class TableItem : public Component, public Screen {
 public:
  // What the opener wants beyond the page itself, set before the page is shown: the store's
  // section, the club's league page (1), or an events list fetched anew (1).
  int option = 0;

  void OnCreated() override;
  // Runs each time the page was opened, when it is already shown.
  virtual void Initialize() {}
  // Brings the page in: its animator does, or else it slides up from below.
  virtual void Show();
  void BeginAnew() override;
  // The back key while the page is shown and no modal is open.
  virtual void OnBackBtn();

 protected:
  Ref<Animator> animator;
  Ref<Object> container;  // what slides; the whole page unless a layout names a part of it

 private:
  float restY_ = 0;

 public:
  static constexpr auto scene = Scene(Optional<&TableItem::container>);
};

}  // namespace game
