#pragma once

#include <map>
#include <string>
#include <vector>

#include "dice/levels/dice_card.h"
#include "dice/levels/undo_skill.h"
#include "foundation/awaited.h"
#include "foundation/base_modal.h"
#include "foundation/follows_player.h"

namespace game {

// All about a dice that has levels: what each does for undo, and the way to the next.
class DiceInfoModal : public BaseModal, public FollowsPlayer {
 public:
  void Initialize(const std::string& diceId);
  void UpgradeDice();
  // Chooses the games in which it rolls.
  void UseDice();

  void OnCreated() override;

 private:
  void ShowWords(const wire::DiceInfo& info, int level);
  void ShowSkills(const wire::DiceInfo& info, int level, bool isReady);
  void ShowButtons(int level, bool isReady);
  void OnUpgraded(const std::string& diceId);

  Ref<DiceCard> diceCard;
  std::vector<Ref<UndoSkill>> undoSkills;
  Ref<Label> diceName, diceExplain, skill, upgradeCost;
  Ref<Object> spinner, btnsContainer, priceTag;
  Ref<Button> upgradeBtn;
  std::string diceId_;
  int level_ = 0;
  // What the server was asked for, by dice, also when the dialog was left since.
  std::map<std::string, AwaitedLast> upgrades_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&DiceInfoModal::diceCard>, Needs<&DiceInfoModal::undoSkills>,
            Needs<&DiceInfoModal::diceName>, Needs<&DiceInfoModal::diceExplain>,
            Needs<&DiceInfoModal::skill>, Needs<&DiceInfoModal::upgradeCost>,
            Needs<&DiceInfoModal::spinner>, Needs<&DiceInfoModal::btnsContainer>,
            Needs<&DiceInfoModal::priceTag>, Needs<&DiceInfoModal::upgradeBtn>,
            Tap<&DiceInfoModal::UpgradeDice>, Tap<&DiceInfoModal::UseDice>);
};

}  // namespace game
