/*
 * Leads a chest through its phases: shut, asking for rewards, cards, perhaps an advertisement,
 * posters of dices, all cards laid out, and the way out. Taps and timers go through Advance or the
 * method of the phase, which tells the chest to pop; the chest then calls back through cardOut,
 * and RevealCard hands the next of cards_ to the stage. Server answers and timers can come late,
 * so many of them compare phase_ before they act. Initialize starts it all over, also for the next
 * chest in the same box.
 */
#include "economy/chests/chest_box.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/belongings.h"
#include "economy/chests/token_chest.h"
#include "economy/chests/way_out.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "net/network.h"

namespace game {
namespace {

const Components<ChestBox> components;

using wire::ChestType;

constexpr float kOpensByItself = 1.5f, kAnswerSeconds = 4, kNewsSeconds = 2.5f;

}  // namespace

void ChestBox::OnChestOpen() {
  // Asked before anything else, so that a refused tap neither clicks nor changes the phase.
  if (!chest->IsTapable()) return;
  Click();
  Advance(true);
}

// The next step, by a tap or by what replaces one. The other phases wait for something else.
void ChestBox::Advance(bool byTap) {
  if (phase_ == Phase::kShut) return StartOpening(byTap);
  if (phase_ == Phase::kCards) return ShowNextCard();
  if (phase_ == Phase::kPosters) return ShowNextPoster();
}

// Hides whatever else can stand below the chest. Buttons there take the place of taps on the chest.
void ChestBox::ShowAtFoot(const Ref<Object>& shown) {
  // An empty `shown` hides all of these and, like tapToOpen, leaves the tap area on; any other one
  // turns it off.
  for (auto& each :
       {tapToOpen, adRewardContainer, spinner, lobbyBtn, openNextBtn, diceCollectionBtn}) {
    each->SetActive(each == shown);
  }
  tapArea->SetActive(!shown || shown == tapToOpen);
}

// --- The chest ---

void ChestBox::OnCreated() {
  ListenWhileShown("open-chest", this, &ChestBox::OnOpenChest);
  ListenWhileShown("chest-ad-reward", this, &ChestBox::OnChestAdReward);
  ListenWhileShown("completed-dice-available", this, &ChestBox::OnCompletedDice);
  ListenWhileShown("complete-dice-ack", this, &ChestBox::OnDiceComplete);
  chest->cardOut = [this] { RevealCard(); };
}

void ChestBox::Initialize(ChestType chestType, const Rewards& chestRewards, int roomCost) {
  chestType_ = chestType;
  given_ = chestRewards;
  posters_ = {};
  phase_ = Phase::kShut;
  hasCompletedDice_ = false;
  ad_.Forget();
  claim_.End();

  ShowAtFoot({});
  lobbyText->SetTag(chestType == ChestType::VaultChest ? "BACK" : "LOBBY");
  stage->Begin();
  chest->StartFall(ChestPicture(chestType, roomCost));
  PlaySound("mystery");
  Later(kOpensByItself, [this] {
    // A tap in the meantime has already changed the phase. Without a tap the chest takes the long
    // way of swelling.
    if (phase_ == Phase::kShut && chest->IsTapable()) Advance(false);
  });
}

void ChestBox::StartOpening(bool isFast) {
  bool isKnown = !given_.empty();
  // Rewards that came with the box need no network; only an opening that has to ask is given up
  // here.
  if (!isKnown && modals::CanShowNetworkError(true)) return OnClickLobbyBtn();
  phase_ = Phase::kAsking;
  chest->StartPreReveal(isFast);
  stage->LeanForward(isFast ? 0.3f : 1.1f);
  // Known rewards arrive at once, but the chest keeps them waiting until it has swollen.
  isKnown ? TakeRewards(given_) : AskForRewards();
}

void ChestBox::AskForRewards() {
  claim_.Begin([this] {
    const UserData& user = CurrentUser();
    // The chest of goals has a message of its own without any data; the others name chest, type
    // and level.
    if (chestType_ == ChestType::GoalChest) {
      Network::Send("us", "OGC", wire::Text());
    } else {
      wire::OpenChest request;
      request.chestId = user.chestData.ChestID;
      request.type = chestType_;
      request.level = The<ConfigManager>().GetLevelForXp(user.xp);
      Network::Send("us", "OC", request);
    }
    // Two ways lead to the cards: the answer in OnOpenChest, or this check, which sees that the
    // number of full chests has changed and takes what the player has gained: 500 coins before and
    // 800 now give 300. Both values are captured right after sending, since they must be older
    // than the change.
    return [this, full = FullChests(chestType_), before = Belongings::Of(user)] {
      bool isOpened = FullChests(chestType_) != full;
      if (isOpened) TakeRewards(Belongings::Of(CurrentUser()).Since(before));
      return isOpened;
    };
  });
  // This only offers a way out. The phase stays kAsking, so a late answer still opens the chest,
  // and TakeRewards hides the button again.
  Later(kAnswerSeconds, [this] {
    if (phase_ == Phase::kAsking) ShowAtFoot(lobbyBtn);
  });
}

void ChestBox::OnOpenChest(const EventChestData& answer) {
  // Once the rewards are taken, by an earlier answer or by the claim's check, another answer must
  // not start the cards again.
  if (phase_ != Phase::kAsking) return;
  if (answer.errorCode == 0 && answer.chestRewards) return TakeRewards(*answer.chestRewards);
  FloatMessage("ERROR_GENERIC");
  ShowAtFoot(lobbyBtn);
}

void ChestBox::TakeRewards(Rewards rewards) {
  claim_.End();
  ShowAtFoot({});
  SortRewards(rewards);
  cards_ = std::move(rewards);
  revealed_ = 0;
  phase_ = Phase::kCards;
  // Without cards there is nothing to burst open for, so the chest goes straight to its end.
  if (cards_.empty()) return LayOutCards();
  chest->SetRewardReady();
}

void SortRewards(ChestBox::Rewards& rewards) {
  using enum wire::GameCurrencyType;
  // Equal ranks keep their order: dice A, advertisement, coins, dice B becomes coins, dice A, dice
  // B, advertisement. With the advertisement last, the cards it wins, which are added at the end,
  // follow right after it.
  std::ranges::stable_sort(rewards, {}, [](const wire::ChestRewardData& reward) {
    return reward.type == Gold ? 0 : reward.type == Gem ? 1 : reward.type == ChestAd ? 3 : 2;
  });
}

// --- Its cards ---

void ChestBox::ShowNextCard() {
  // The phase is kCards as soon as the rewards are known, while the chest may still be swelling.
  if (!chest->IsOpen()) return;
  // Finishing the card's flight also runs what RevealCard gave it to do at its end. That can set
  // kAd, so the phase has to be looked at again.
  stage->Hurry();
  if (phase_ == Phase::kAd) return;  // that was the card of an advertisement
  if (revealed_ == cards_.size()) return FinishCards();
  ShowAtFoot({});
  stage->PutAside();
  chest->PlayRevealAgain();
}

// The chest throws it out.
void ChestBox::RevealCard() {
  if (revealed_ >= cards_.size()) return;
  const wire::ChestRewardData& reward = cards_[revealed_++];
  bool isAd = reward.type == wire::GameCurrencyType::ChestAd;
  // The foot changes only when the card lies there face up. With 5 cards and 2 of them out, the
  // count shows 3.
  stage->Reveal(reward, cards_.size(), *chest, [this, isAd] {
    int left = int(cards_.size() - revealed_);
    if (isAd) phase_ = Phase::kAd;
    ShowAtFoot(isAd ? adRewardContainer : tapToOpen);
    tapText->SetTag(left > 0 ? "TAP_NEXT_CARD" : "TAP_TO_GO_ON");
    cardCount->UpdateCount(left);
  });
}

void ChestBox::OnClickAdAccept() {
  ShowAtFoot(spinner);
  ad_.Ask([this](AdEnd end) {
    if (end != AdEnd::kEarned) return GoOnAfterAd({});
    claim_.Begin([this] {
      Network::Send("us", "CAR", chestType_);
      return [this, before = Belongings::Of(CurrentUser())] {
        // No gain means that the reward isn't there yet, so this goes on only with something in
        // hand.
        Rewards won = Belongings::Of(CurrentUser()).Since(before);
        if (!won.empty()) GoOnAfterAd(won);
        return !won.empty();
      };
    });
  });
}

void ChestBox::OnChestAdReward(const EventChestData& answer) {
  claim_.End();
  if (answer.errorCode != 0) FloatMessage("ERROR_OCCURED");
  bool isPaid = answer.errorCode == 0 && answer.chestRewards;
  GoOnAfterAd(isPaid ? *answer.chestRewards : Rewards());
}

void ChestBox::GoOnAfterAd(const Rewards& won) {
  cards_.insert(cards_.end(), won.begin(), won.end());
  // Advance does nothing in kAd, so the phase must change first. If 5 of 5 cards are out and 2 are
  // won, 5 of 7 are out and the next one follows; with none won, the cards are finished.
  if (phase_ == Phase::kAd) phase_ = Phase::kCards;
  Advance(false);
}

// --- The end ---

void ChestBox::FinishCards() {
  // Waits only if dices are announced and their list hasn't come. After the timeout it goes on
  // without them.
  if (!hasCompletedDice_ || !posters_.empty()) return ShowNextPoster();
  phase_ = Phase::kWaitingForDices;
  ShowAtFoot(spinner);
  Later(kAnswerSeconds, [this] {
    if (phase_ == Phase::kWaitingForDices) ShowNextPoster();
  });
}

void ChestBox::OnDiceComplete(const EventDataDiceComplete& dices) {
  for (const auto& id : dices.completedDiceIds) posters_.emplace_back(id, true);
  for (const auto& id : dices.unlockedDiceIds) posters_.emplace_back(id, false);
  clubPoints_ = dices.clubPoints;
  if (phase_ == Phase::kWaitingForDices) ShowNextPoster();
}

void ChestBox::ShowNextPoster() {
  ShowAtFoot({});
  if (posters_.empty()) return LayOutCards();
  phase_ = Phase::kPosters;
  // A copy, because the names must outlive the erase below.
  auto [diceId, isCompleted] = posters_.front();
  // The number left also marks this poster for the timer below: with 3 it is 2, and after a tap 1,
  // so the old timer leaves the next poster alone.
  posters_.erase(posters_.begin());
  stage->ShowDice(diceId, isCompleted, clubPoints_ != 0);
  if (isCompleted) return;
  // Nothing was won with it: it goes by itself.
  Later(kNewsSeconds, [this, left = posters_.size()] {
    if (phase_ == Phase::kPosters && posters_.size() == left) ShowNextPoster();
  });
}

void ChestBox::LayOutCards() {
  phase_ = Phase::kLaidOut;
  float seconds = stage->LayOutCards();
  chest->CloseChest();
  Later(seconds, [this] { ShowExits(); });
}

void ChestBox::ShowExits() {
  stage->Cheer();
  // While another chest of kills is offered the phase stays kLaidOut, so OnBackBtn, which wants
  // kDone, does nothing.
  if (chestType_ == ChestType::KillChest && CurrentUser().kcFixEnabled &&
      FullChests(chestType_) > 0 && !YRPlayerPrefs::GetBool(Prefs::KCTimeActive)) {
    return ShowAtFoot(openNextBtn);
  }
  phase_ = Phase::kDone;
  ShowAtFoot(lobbyBtn);
  // Goes by the order of the enum, so a type put between these two loses the button as well. It
  // has to be set after ShowAtFoot, which hides it.
  bool isPlain = chestType_ >= ChestType::GoalChest && chestType_ <= ChestType::NewbiePurpleChest;
  diceCollectionBtn->SetActive(!isPlain);
}

void ChestBox::OnClickOpenNextBtn() {
  FillWith([this] { Initialize(ChestType::KillChest, {}, 0); });
}

void ChestBox::OnClickLobbyBtn() {
  Raise("chest-open-done");
  Raise("close-kill-chest");
  if (CloseInLobby(*this)) Raise("back-from-chest-box");
}

void ChestBox::OnClickDiceCollectionBtn() {
  Raise("close-kill-chest");
  if (CloseInLobby(*this)) {
    for (const char* under : {"RewardedAdScreen", "KTMRewardModal", "KTMGameModal"}) {
      The<ModalManager>().CloseModalByName(under);
    }
  }
  OpenDicesInLobby();
  // The dices may have been open below, and show what is new.
  Raise("back-from-chest-box");
}

void ChestBox::OnBackBtn(const EventData*) {
  if (phase_ == Phase::kDone && The<ModalManager>().IsTopModal(*this)) OnClickLobbyBtn();
}

void ChestBox::Hide() {
  stage->Clear();
  InstantModal::Hide();
}

void ChestBox::OnDisabled() {
  ad_.Forget();
  claim_.End();
}

}  // namespace game
