#pragma once

#include <map>
#include <string>
#include <vector>

#include "dice/levels/dice_card.h"
#include "foundation/base_modal.h"
#include "foundation/follows_player.h"

namespace game {

// All dice that have levels; those that the player has come first.
class CollectionModal : public BaseModal, public FollowsPlayer {
 public:
  void Initialize();
  void OpenQuests();

  // It is there at once, and gone at once.
  void Show() override {
    Owner().SetActive(true);
    HearBackKey(true);
  }
  void Hide() override { HideDone(); }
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
      Scene(Extends<BaseModal>, Needs<&CollectionModal::diceCardHolder>,
            Needs<&CollectionModal::diceCardPrefab>, Needs<&CollectionModal::collectionCount>,
            Tap<&CollectionModal::OpenQuests>);
};

}  // namespace game
