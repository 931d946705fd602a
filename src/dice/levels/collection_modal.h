#pragma once

#include <map>
#include <string>
#include <vector>

#include "dice/levels/dice_card.h"
#include "foundation/follows_player.h"
#include "foundation/instant_modal.h"

namespace game {

// All dice that have levels; those that the player has come first.
class CollectionModal : public InstantModal, public FollowsPlayer {
 public:
  void Initialize();
  void OpenQuests();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  DiceCard& CardOf(const std::string& diceId);
  void ShowCard(const std::string& diceId);

  Ref<Object> diceCardHolder;
  Template diceCardPrefab;
  Ref<Label> collectionCount;
  std::map<std::string, Ref<DiceCard>, std::less<>> diceCards_;
  std::vector<std::string> order_;
  size_t shown_ = 0;  // a few more in each frame

 public:
  static constexpr auto scene =
      Scene(Extends<InstantModal>, Needs<&CollectionModal::diceCardHolder>,
            Needs<&CollectionModal::diceCardPrefab>, Needs<&CollectionModal::collectionCount>,
            Tap<&CollectionModal::OpenQuests>);
};

}  // namespace game
