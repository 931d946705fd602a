#pragma once

#include "economy/chests/belongings.h"
#include "economy/chests/reward_card.h"
#include "foundation/base_modal.h"
#include "foundation/widgets/count_handler.h"

namespace game {

struct EventChestData;

// Reminds of the full kill chests that gather until their time is over. Then they must be opened.
class KillChestInfoModal : public BaseModal {
 public:
  void Initialize(bool final);
  void CollectAllKillChests();

  void OnUpdate() override;

 private:
  Ref<Object> close, timer;
  Ref<Label> timeText, pageText1, pageText3;
  Ref<CountHandler> chestCount;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&KillChestInfoModal::close>,
            Needs<&KillChestInfoModal::timer>, Needs<&KillChestInfoModal::timeText>,
            Needs<&KillChestInfoModal::pageText1>, Needs<&KillChestInfoModal::pageText3>,
            Needs<&KillChestInfoModal::chestCount>, Tap<&KillChestInfoModal::CollectAllKillChests>);
};

// Opens all full kill chests at once and lists what was in them.
class KillChestRewardsModal : public BaseModal {
 public:
  virtual void Initialize();

  void OnCreated() override;
  void Hide() override;
  void BeginAnew() override;

 protected:
  void AskForRewards();
  virtual void OnFailed() { CloseModal(false); }

  Ref<Object> spinner;

 private:
  void OnOpenChest(const EventChestData& answer);
  void ShowRewards(const wire::List<wire::ChestRewardData>& won);

  Template reward;  // holds a RewardCard
  Ref<Object> rewards;
  Belongings before_;  // when the server was asked

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&KillChestRewardsModal::spinner>,
            Needs<&KillChestRewardsModal::reward>, Needs<&KillChestRewardsModal::rewards>);
};

// The same for a time that ended while the game was not running. It lays out cards, and stays open
// when that fails.
class KillChestRewardsAfterTimer : public KillChestRewardsModal {
 public:
  void Initialize() override;
  void OnClickLobbyBtn();
  void OnClickDiceCollectionBtn();

 private:
  void OnFailed() override {}

 public:
  static constexpr auto scene =
      Scene(Extends<KillChestRewardsModal>, Tap<&KillChestRewardsAfterTimer::OnClickLobbyBtn>,
            Tap<&KillChestRewardsAfterTimer::OnClickDiceCollectionBtn>);
};

}  // namespace game
