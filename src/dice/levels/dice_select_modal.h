#pragma once

#include <string>
#include <vector>

#include "dice/levels/dice_card.h"
#include "foundation/base_modal.h"
#include "foundation/follows_player.h"
#include "wire/table/game_enums.h"
#include "wire/types.h"

namespace game {

// A kind of game, and the dice that rolls in it.
class DiceUseSlot : public Component {
 public:
  void Initialize(int slotIndex);
  // An empty id empties the slot.
  void SetCurrDice(const std::string& diceId);
  void OnSlotSelected();
  void OnCardRemoved();

  wire::GameMode GetGameMode() const;
  wire::RoomType GetRoomType() const;

 private:
  Ref<Label> typeStr, diceName;
  Ref<Image> dicePoster;
  Ref<Object> cardFill, cardEmpty, removeBtn;
  int slotIndex_ = 0;

 public:
  static constexpr auto scene = Scene(
      Needs<&DiceUseSlot::typeStr>, Needs<&DiceUseSlot::diceName>, Needs<&DiceUseSlot::dicePoster>,
      Needs<&DiceUseSlot::cardFill>, Needs<&DiceUseSlot::cardEmpty>, Needs<&DiceUseSlot::removeBtn>,
      Tap<&DiceUseSlot::OnSlotSelected>, Tap<&DiceUseSlot::OnCardRemoved>);
};

// Chooses the games in which a dice rolls. Nothing changes before it is saved.
class DiceSelectModal : public BaseModal, public FollowsPlayer {
 public:
  void Initialize(const std::string& diceId);
  void OnSlotActivity(DiceUseSlot& slot, bool addition);
  void OnSave();

  void OnCreated() override;
  // The choice can be saved again.
  void BeginAnew() override;

 private:
  void ShowSave();
  void OnDiceSettingUpdated();

  Ref<DiceCard> diceCard;
  std::vector<Ref<DiceUseSlot>> diceUseSlots;
  Ref<Object> spinner;
  Ref<Button> saveBtn;
  // What will be asked of the server: the dice of a slot, or "0" to empty it.
  wire::OrderedMap<wire::Text, wire::Text> diceSettings_;
  std::string selectedDiceId_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&DiceSelectModal::diceCard>,
            Needs<&DiceSelectModal::diceUseSlots>, Needs<&DiceSelectModal::spinner>,
            Needs<&DiceSelectModal::saveBtn>, Tap<&DiceSelectModal::OnSave>);
};

}  // namespace game
