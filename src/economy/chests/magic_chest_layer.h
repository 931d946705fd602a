/*
 * Declares the dialog that opens magic chests and sells more of them on a shelf. Its state decides
 * what may be tapped and whether an answer still belongs to the chest on show.
 */
#pragma once

#include "economy/chests/chest.h"
#include "economy/chests/reward_card.h"
#include "economy/store/buy_option.h"
#include "foundation/base_modal.h"
#include "foundation/claim.h"
#include "foundation/widgets/count_handler.h"

namespace game {

// Opens magic chests, one after another: a free one each day, and those that were bought here.
class MagicChestLayer : public BaseModal {
 public:
  void Initialize();
  void OpenMagicChest();
  void Collect();

  void Show() override;
  void Hide() override;
  void OnCreated() override;
  // The claim's functions capture `this`, so none may stay open once the dialog is disabled.
  void OnDisabled() override { claim_.End(); }

 private:
  // Runs from left to right and back to None: shut, opening without an answer yet, answer there
  // but card still inside, card out.
  enum class ChestState { None, OpenAnim, Waiting, Reveal };

  void UpdateView();
  void AskForReward();
  void OnDbResponse(int bonus);
  void ShowReward();

  Ref<Chest> chest;
  Ref<RewardCard> chestCard;
  Ref<Object> nextChestBox, openButton, collectButton;
  Ref<Label> nextChestTime;
  Ref<CountHandler> chestCount;
  Ref<Object> chestStore;
  Ref<StoreShelf> shelf;
  Ref<Particles> coinsCollect;

  ChestState chestState_ = ChestState::None;
  // Gold from the last answer, kept from OnDbResponse until ShowReward puts it on the card.
  int bonus_ = 0;
  Claim claim_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&MagicChestLayer::chest>, Needs<&MagicChestLayer::chestCard>,
            Needs<&MagicChestLayer::nextChestBox>, Needs<&MagicChestLayer::openButton>,
            Needs<&MagicChestLayer::collectButton>, Needs<&MagicChestLayer::nextChestTime>,
            Needs<&MagicChestLayer::chestCount>, Needs<&MagicChestLayer::chestStore>,
            Needs<&MagicChestLayer::shelf>, Needs<&MagicChestLayer::coinsCollect>,
            Tap<&MagicChestLayer::OpenMagicChest>, Tap<&MagicChestLayer::Collect>);
};

}  // namespace game
