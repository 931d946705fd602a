#pragma once

#include "engine/binding.h"
#include "engine/label.h"
#include "foundation/widgets/count_handler.h"

namespace game {

using namespace engine;

// The magic chest of the lobby: open to the player once a day, with the time left until then.
class MagicChestBtn : public Component {
 public:
  void OnClicked();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void UpdateView();

  Ref<Object> collectView, waitView;
  Ref<CountHandler> chestCount;
  Ref<Label> time;

 public:
  static constexpr auto scene =
      Scene(Needs<&MagicChestBtn::collectView>, Needs<&MagicChestBtn::waitView>,
            Needs<&MagicChestBtn::chestCount>, Needs<&MagicChestBtn::time>,
            Tap<&MagicChestBtn::OnClicked>);
};

}  // namespace game
