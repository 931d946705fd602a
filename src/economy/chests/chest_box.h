#pragma once

#include <string>
#include <utility>
#include <vector>

#include "economy/chests/chest.h"
#include "economy/chests/chest_stage.h"
#include "foundation/claim.h"
#include "foundation/event_payloads.h"
#include "foundation/instant_modal.h"
#include "foundation/widgets/count_handler.h"
#include "services/ad_request.h"
#include "wire/economy/chest.h"

namespace game {

// Opens a chest: it falls, bursts open, and each tap brings the next card. An advertisement may add
// more. Then all cards are laid out, after the dice that they completed.
//
// Most openers know what is inside; for the chests of kills and goals the box asks the server when
// it opens, by a tap or soon by itself.
class ChestBox : public InstantModal {
 public:
  using Rewards = wire::List<wire::ChestRewardData>;

  // Without rewards they are asked for. `roomCost` is the number of the chest's picture; without
  // one it looks like others of its type.
  void Initialize(wire::ChestType chestType, const Rewards& chestRewards, int roomCost);
  void OnChestOpen();
  void OnClickLobbyBtn();
  void OnClickDiceCollectionBtn();
  void OnClickOpenNextBtn();
  void OnClickAdAccept();
  void OnClickAdReject() { GoOnAfterAd({}); }

  void Hide() override;
  void OnBackBtn(const EventData* data) override;
  void OnCreated() override;
  void OnDisabled() override;

 private:
  void Advance(bool byTap);
  void ShowAtFoot(const Ref<Object>& shown);
  // --- The chest ---
  void StartOpening(bool isFast);
  void AskForRewards();
  void OnOpenChest(const EventChestData& answer);
  void TakeRewards(Rewards rewards);
  // --- Its cards ---
  void ShowNextCard();
  void RevealCard();
  void OnChestAdReward(const EventChestData& answer);
  void GoOnAfterAd(const Rewards& won);
  // --- The end ---
  void FinishCards();
  void OnCompletedDice() { hasCompletedDice_ = true; }
  void OnDiceComplete(const EventDataDiceComplete& dices);
  void ShowNextPoster();
  void LayOutCards();
  void ShowExits();

  Ref<Chest> chest;
  Ref<ChestStage> stage;
  Ref<Object> tapArea, tapToOpen, adRewardContainer, spinner;
  Ref<Object> lobbyBtn, openNextBtn, diceCollectionBtn;
  Ref<CountHandler> cardCount;
  Ref<Label> tapText, lobbyText;

  enum class Phase { kShut, kAsking, kCards, kAd, kWaitingForDices, kPosters, kLaidOut, kDone };
  Phase phase_ = Phase::kShut;
  wire::ChestType chestType_ = wire::ChestType::None;
  Rewards given_;        // by whoever opens the box
  Rewards cards_;        // as they come out
  size_t revealed_ = 0;  // of the cards
  Claim claim_;          // of the cards, and of those that a film adds
  AdRequest ad_;
  bool hasCompletedDice_ = false;                      // the server is about to tell which
  std::vector<std::pair<std::string, bool>> posters_;  // of which dices, and whether complete
  int clubPoints_ = 0;

 public:
  static constexpr auto scene = Scene(
      Extends<InstantModal>, Needs<&ChestBox::chest>, Needs<&ChestBox::stage>,
      Needs<&ChestBox::tapArea>, Needs<&ChestBox::tapToOpen>, Needs<&ChestBox::adRewardContainer>,
      Needs<&ChestBox::spinner>, Needs<&ChestBox::lobbyBtn>, Needs<&ChestBox::openNextBtn>,
      Needs<&ChestBox::diceCollectionBtn>, Needs<&ChestBox::cardCount>, Needs<&ChestBox::tapText>,
      Needs<&ChestBox::lobbyText>, Tap<&ChestBox::OnChestOpen>, Tap<&ChestBox::OnClickLobbyBtn>,
      Tap<&ChestBox::OnClickDiceCollectionBtn>, Tap<&ChestBox::OnClickOpenNextBtn>,
      Tap<&ChestBox::OnClickAdAccept>, Tap<&ChestBox::OnClickAdReject>);
};

// Coins first, then gems, then all else, and an advertisement last.
void SortRewards(ChestBox::Rewards& rewards);

}  // namespace game
