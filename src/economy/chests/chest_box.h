#pragma once

#include <string>
#include <vector>

#include "economy/chests/chest.h"
#include "economy/chests/reward_card.h"
#include "engine/button.h"
#include "foundation/base_modal.h"
#include "foundation/claim.h"
#include "foundation/event_payloads.h"
#include "foundation/widgets/count_handler.h"
#include "services/ad_request.h"
#include "wire/economy/chest.h"

namespace game {

// Opens a chest: it falls, bursts open, and each tap brings the next card. An advertisement may add
// more. Then all cards are laid out, after the dice that they completed.
//
// Most openers know what is inside; for the chests of kills and goals the box asks the server at
// the first tap.
class ChestBox : public BaseModal {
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
  void OnClickAdReject();

  void Show() override;
  void Hide() override;
  void OnBackBtn(const EventData* data) override;
  void OnCreated() override;
  void OnDisabled() override;

 private:
  // --- Opening ---
  void Advance(bool byTap);
  void StartOpening(bool isFast);
  void ZoomTo(float size, float seconds);
  void AskForRewards();
  void OnOpenChest(const EventChestData& answer);
  void TakeRewards(Rewards rewards);
  void RevealCard();
  void OnCardShown(bool isAd);
  void PutAside();
  // --- An advertisement for more cards ---
  bool TakeMore(const Rewards& rewards);
  void OnChestAdReward(const EventChestData& answer);
  void GoOnWithoutAd();
  // --- The end ---
  void FinishCards();
  void OnCompletedDice() { hasCompletedDice_ = true; }
  void OnDiceComplete(const EventDataDiceComplete& dices);
  void ShowNextPoster();
  void LayOutCards();
  void ShowExits();
  void Cheer();
  void ClearCards();

  Ref<Chest> chest;
  Ref<Button> chestBtn;
  Ref<Object> stage, rays, cardPlace, allCardCollected;
  Ref<Image> shade;
  Ref<Object> cardLight, cheer;
  Ref<Particles> cardStars, confetti;
  Template chestCardPrefab;
  Ref<Object> tapToOpen, youGot, adRewardContainer, spinner;
  Ref<CountHandler> cardCount;
  Ref<Label> tapText;
  Ref<Object> lobbyBtn, openNextBtn, diceCollectionBtn;
  Ref<Label> lobbyText;
  // The poster of a dice that is complete now, or has become available.
  Ref<Object> poster, posterRewards;
  Ref<Image> posterIcon;
  Ref<Label> posterTitle, posterName, goldCount, gemCount, cpCount;

  enum class Phase { kShut, kAsking, kCards, kWaitingForDices, kLaidOut, kDone };
  Phase phase_ = Phase::kShut;
  wire::ChestType chestType_ = wire::ChestType::None;
  Rewards given_;
  Rewards pending_;
  size_t revealed_ = 0;
  Claim claim_;                         // of the cards, and of those that a film adds
  Tween turn_;                          // of the last card
  std::vector<Ref<RewardCard>> cards_;  // without the one of an advertisement
  Ref<RewardCard> lastCard_;
  AdRequest ad_;
  bool hasCompletedDice_ = false;  // the server is about to tell which
  struct Poster {
    std::string diceId;
    bool isCompleted;
  };
  std::vector<Poster> posters_;
  int clubPoints_ = 0;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&ChestBox::chest>, Needs<&ChestBox::chestBtn>,
      Needs<&ChestBox::stage>, Needs<&ChestBox::rays>, Needs<&ChestBox::shade>,
      Needs<&ChestBox::cardLight>, Needs<&ChestBox::cheer>, Needs<&ChestBox::cardStars>,
      Needs<&ChestBox::confetti>, Needs<&ChestBox::cardPlace>, Needs<&ChestBox::allCardCollected>,
      Needs<&ChestBox::chestCardPrefab>, Needs<&ChestBox::tapToOpen>, Needs<&ChestBox::youGot>,
      Needs<&ChestBox::adRewardContainer>, Needs<&ChestBox::spinner>, Needs<&ChestBox::cardCount>,
      Needs<&ChestBox::tapText>, Needs<&ChestBox::lobbyBtn>, Needs<&ChestBox::openNextBtn>,
      Needs<&ChestBox::diceCollectionBtn>, Needs<&ChestBox::lobbyText>, Needs<&ChestBox::poster>,
      Needs<&ChestBox::posterRewards>, Needs<&ChestBox::posterIcon>, Needs<&ChestBox::posterTitle>,
      Needs<&ChestBox::posterName>, Needs<&ChestBox::goldCount>, Needs<&ChestBox::gemCount>,
      Needs<&ChestBox::cpCount>, Tap<&ChestBox::OnChestOpen>, Tap<&ChestBox::OnClickLobbyBtn>,
      Tap<&ChestBox::OnClickDiceCollectionBtn>, Tap<&ChestBox::OnClickOpenNextBtn>,
      Tap<&ChestBox::OnClickAdAccept>, Tap<&ChestBox::OnClickAdReject>);
};

// Coins first, then gems, then all else, and an advertisement last.
void SortRewards(ChestBox::Rewards& rewards);

// Where the cards lie in the end: in one row, or in two from five on.
struct CardLayout {
  float scale;
  std::vector<Vec2> places;
  static CardLayout For(int count);
};

}  // namespace game
