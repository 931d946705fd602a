#pragma once

#include "engine/binding.h"
#include "engine/label.h"
#include "foundation/widgets/count_handler.h"

namespace game {

using namespace engine;

// Shows when the player may pick a card again, and how many cards wait.
class PickCardsBtn : public Component {
 public:
  void OnCreated() override;
  void OnEnabled() override { Show(); }

 private:
  void Show();

  Ref<Object> cardActive, cardIdle;
  Ref<CountHandler> counter;
  Ref<Label> time;

 public:
  static constexpr auto scene =
      Scene(Needs<&PickCardsBtn::cardActive>, Needs<&PickCardsBtn::cardIdle>,
            Needs<&PickCardsBtn::counter>, Needs<&PickCardsBtn::time>);
};

}  // namespace game
