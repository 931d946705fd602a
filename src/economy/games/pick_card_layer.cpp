/*
 * Runs a pick from three cards, where the server decides the prize. state_ goes from kDealing to
 * kReady, kPicked and kOpen; an advertisement leads on to kReadyAgain and once more through
 * kPicked to kOpen. The prizes lie in the user's cardBonus, without the tenfold of a magic pick,
 * and PutPrize rearranges them to fit the answer. Answers may come late or after a new start, so
 * their handlers check state_ and what is still awaited before they touch the cards.
 */
#include "economy/games/pick_card_layer.h"

#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/belongings.h"
#include "economy/store/store_prices.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "net/network.h"
#include "wire/economy/card_bonus.h"

namespace game {
namespace {

using wire::GameCurrencyType;

const Components<PickCardLayer> components;

constexpr size_t kCards = 3;
// A pick whose answer got lost can be left after this time.
constexpr float kAnswerSeconds = 8;

// A missing set, one with error 1 and one with fewer than three entries in either list all count
// as none. Where this holds, indexes below kCards are valid.
bool IsWhole(const wire::Box<wire::CardBonus>& set) {
  return set && set->error != 1 && set->quantity.size() >= kCards && set->type.size() >= kCards;
}

}  // namespace

// --- A pick ---

void PickCardLayer::OnCard(size_t card) {
  bool isSecond = state_ == State::kReadyAgain;
  // Taps count only in the two ready states, and an open card can't be picked twice.
  if (cards[card]->IsOpen() || (state_ != State::kReady && !isSecond)) return;
  if (modals::CanShowNetworkError(true)) return;
  Click();
  // The second card was paid for by the advertisement, so it needs no magic pick.
  if (!isSecond && MustBuy()) return FloatMessage("PUCHASE_ANOTHER_MAGICPICK");
  state_ = State::kPicked;
  // Hiding closeBtn also blocks the back key, since OnBackBtn looks at it.
  for (Object* hidden : {&pick->Owner(), &hint->Owner(), timesTen.get(), closeBtn.get()}) {
    hidden->SetActive(false);
  }
  shade->SetSiblingIndex(INT32_MAX);  // on the others, once it falls
  // Must follow the shade, so that the picked card ends up above it. The exchange stores the new
  // middle and hands over the old one: with middle_ 1 and a tap on card 0, card 0 trades places
  // with card 1 and middle_ becomes 0.
  cards[card]->ComeForward(*cards[std::exchange(middle_, card)]);
  if (isSecond) return Reveal(second_.quantity, GameCurrencyType(second_.type), false);
  answer_.Begin();
  AskForCard(!isFree_);
  LetLeaveLater();
}

void AskForCard(bool isMagicPick) {
  // The card is noted on the user and not in the window, so the note outlives the window.
  CurrentUser().cardsOnTheirWay.emplace_back(isMagicPick).answer.Begin();
  Network::Send("us", "CBS", wire::CardSelect{.multiplier = isMagicPick ? 10 : 1});
}

void PickCardLayer::GetSelectedCard(const wire::CardSelectResponse& won) {
  // It may have been opened anew since it asked.
  if (state_ != State::kPicked || !answer_) return;
  answer_.End();
  if (won.error == 1) {
    The<ModalManager>().OpenCommonModal({.redBtnAction = CloseMessage,
                                         .redBtnName = "CLOSE",
                                         .stubborn = true,
                                         .heading = "OOPS",
                                         .message = "SOMETHING_WRONG"});
    return BeginAnew();
  }
  // The stored set belonged to the free card just used. The next free card must ask for a new one.
  if (isFree_) newCardSetAssigned_ = false;
  // The answer includes the multiplier and ShowPrizes applies it again, so it is taken out here: a
  // magic pick that won 50 is stored as 5 and shown as 50.
  Reveal(won.quantity / Multiplier(), won.type, isFree_ && won.pickAgainGems > 0);
}

void PickCardLayer::Reveal(int quantity, GameCurrencyType type, bool mayPickAgain) {
  // Before the turn, so that the face already carries the right prize when it comes into view.
  PutPrize(quantity, type);
  state_ = State::kOpen;
  nextCardTime->SetActive(false);
  buyBtn->Owner().SetActive(false);
  shade->SetActive(true);
  pick->Owner().SetActive(true);
  pick->SetTag("UR_DAY");
  cards[middle_]->Turn(true);
  // While a second pick is possible the other two stay face down, or their prizes would be known.
  if (!mayPickAgain) {
    Later(0.8f, [this] {
      for (auto& card : cards) card->Turn(false);
    });
  }
  Later(1.3f, [this, mayPickAgain] {
    collectButton->SetActive(true);
    pickAgainBtn->SetActive(mayPickAgain);
  });
}

// The server decides what lies on the picked card. The card that had this prize takes over the
// picked one's. When none had it, one of the three prizes is lost.
void PickCardLayer::PutPrize(int quantity, GameCurrencyType type) {
  if (!IsWhole(CurrentUser().cardBonus)) return;
  wire::CardBonus& set = *CurrentUser().cardBonus;
  // Where the prize goes when no closed card has it: to card 0, or straight to the picked card if
  // card 0 is already open. An open card has shown its prize and must not change.
  size_t from = cards[0]->IsOpen() ? middle_ : 0;
  // Example: the set is 5 gold, 1 gem, 2 hours, card 1 is picked and the server says 2 hours. Card
  // 2 matches, so the two trade, and the set becomes 5 gold, 2 hours, 1 gem.
  for (size_t i = kCards; i-- > 0;) {
    if (!cards[i]->IsOpen() && set.quantity[i] == quantity && set.type[i] == type) from = i;
  }
  set.quantity[from] = quantity;
  set.type[from] = type;
  std::swap(set.quantity[from], set.quantity[middle_]);
  std::swap(set.type[from], set.type[middle_]);
  ShowPrizes();
}

void PickCardLayer::ShowPrizes() {
  const wire::CardBonus& set = *CurrentUser().cardBonus;
  for (size_t i = 0; i < kCards; ++i) {
    cards[i]->SetCardInfo(set.quantity[i] * Multiplier(), set.type[i]);
  }
}

void PickCardLayer::OnCollect() {
  if (state_ != State::kOpen) return;
  // Leaving kOpen first keeps a second tap from collecting twice during the two seconds of the
  // effect.
  state_ = State::kPicked;
  collectButton->SetActive(false);
  pickAgainBtn->SetActive(false);
  pick->Owner().SetActive(false);
  GameCurrencyType won = cards[middle_]->Type();
  bool isCoins = won == GameCurrencyType::Gold;
  PlaySound(isCoins ? "coin_added" : "gem_collect_sound");
  effect->sprite = FindSprite(isCoins                        ? "Sprites/currency/coin"
                              : won == GameCurrencyType::Gem ? "Sprites/currency/gem"
                                                             : "Sprites/currency/boost");
  effect->Play();
  Raise("hud-update");
  Later(2, [this] { BeginAnew(); });
}

// --- The deal ---

void PickCardLayer::OnCreated() {
  The<UserManager>().OnGetCardSet.Set(this, &PickCardLayer::GetCardSet);
  The<UserManager>().OnGetSelectedCard.Set(this, &PickCardLayer::GetSelectedCard);
  // Also when the cards were left before the answer: later they would ask for it again.
  Listen("card-select-again", this, &PickCardLayer::CardSelectAgainAck);
  ListenWhileShown("user-get", this, &PickCardLayer::OnUserFetched);
}

void PickCardLayer::Initialize() {
  UserData& user = CurrentUser();
  // Fixed for the whole round, because Multiplier() and the prompts depend on it. OnUpdate starts
  // anew when it no longer fits.
  isFree_ = user.CanCollectBonus();
  state_ = State::kDealing;
  // Lets go of what the round before still awaited. GetSelectedCard then ignores a late answer, as
  // answer_ no longer runs.
  ad_.Forget();
  claim_.End();
  answer_.End();
  for (Object* hidden :
       {shade.get(), timesTen.get(), collectButton.get(), pickAgainBtn.get(), spinner.get(),
        nextCardTime.get(), &buyBtn->Owner(), &pick->Owner(), &hint->Owner()}) {
    hidden->SetActive(false);
  }
  closeBtn->SetActive(true);
  const auto& options = The<ConfigManager>().GetStoreConfig("card_store").options;
  if (!options.empty()) {
    buyBtn->SetPackageId(options.back().pkgId);
    buyBtn->SetCost(prices::TextOf(options.back()));
    pickCount->SetText("x" + options.back().giveaway);
  }
  middle_ = 1;
  cards[middle_]->Owner().SetSiblingIndex(INT32_MAX);
  // A magic pick may use whatever whole set is stored; a free card needs one that was dealt for
  // it.
  bool hasSet = IsWhole(user.cardBonus) && (!isFree_ || newCardSetAssigned_);
  if (hasSet) return Deal();
  // Puts the cards face down while the set is on its way. GetCardSet deals them again with their
  // prizes.
  for (auto& card : cards) card->Deal(0, !isFree_);
  spinner->SetActive(true);
  answer_.Begin();
  Network::Send("us", "CB");
}

void PickCardLayer::GetCardSet() {
  // Noted before the state is checked, so that an answer which comes too late for this round still
  // counts for the next.
  newCardSetAssigned_ = CurrentUser().CanCollectBonus();
  // It may have been opened anew since it asked, and so asked twice.
  if (state_ != State::kDealing) return;
  answer_.End();
  spinner->SetActive(false);
  if (IsRunning()) Deal();
}

void PickCardLayer::Deal() {
  // state_ stays kDealing here, so the cards can't be tapped.
  if (!IsWhole(CurrentUser().cardBonus)) {
    return The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                                .greenBtnName = "OKAY",
                                                .heading = "ERROR",
                                                .message = "ERROR"});
  }
  ShowPrizes();
  for (size_t i = 0; i < kCards; ++i) cards[i]->Deal(0.12f * float(i), !isFree_);
  // The last card starts after 0.24 seconds and flies for 0.45, so it lies still at 0.69. Taps are
  // accepted just after that.
  Later(0.7f, [this] {
    if (state_ != State::kDealing) return;
    state_ = State::kReady;
    ShowPrompt();
  });
}

bool PickCardLayer::MustBuy() const { return !isFree_ && CurrentUser().cardsCount <= 0; }

void PickCardLayer::ShowPrompt() {
  bool canPick = !MustBuy();
  pick->Owner().SetActive(true);
  pick->SetTag(canPick ? "PICK_CARD" : "10X_BETTER_REWARDS");
  hint->Owner().SetActive(canPick);
  nextCardTime->SetActive(!isFree_);
  timesTen->SetActive(!isFree_);
  buyBtn->Owner().SetActive(!canPick);
}

// Magic picks may come and go, and so may the free card, while the cards lie there: also by a pick
// that was left before the answer.
void PickCardLayer::OnUpdate() {
  const UserData& user = CurrentUser();
  // Once the free card is there the countdown hides itself, and this block rests.
  if (nextCardTime->IsActive()) {
    nextCardTime->SetActive(!user.CanCollectBonus());
    nextCardTimeVal->SetText(YRTime::FormatTime(int32_t(user.dailyBonusTime), 3, false));
  }
  if (state_ != State::kReady) return;
  bool mustBuy = MustBuy();
  // Whoever is about to use a magic pick keeps its cards: the free one comes after it.
  bool isOver = isFree_ ? !user.CanCollectBonus() : mustBuy && user.CanCollectBonus();
  if (isOver) return BeginAnew();
  // Whether the buy button is shown tells which prompt is up, so the prompt is rebuilt only when
  // that changes.
  if (buyBtn->Owner().IsActive() == mustBuy) return;
  if (!mustBuy) PlaySound("card_found");
  ShowPrompt();
}

// Not while a card is being turned.
void PickCardLayer::OnBackBtn(const EventData*) {
  // closeBtn doubles as the permission to leave.
  if (closeBtn->IsActive() && The<ModalManager>().IsTopModal(*this)) CloseModal(false);
}

// --- A second card for an advertisement ---

void PickCardLayer::OnClickPickAgain() {
  if (modals::CanShowNetworkError(true)) return;
  spinner->SetActive(true);
  // Either the first prize or another card.
  collectButton->SetActive(false);
  ad_.Ask([this](AdEnd end) {
    bool goesOn = end == AdEnd::kEarned;
    // With no advertisement to be had the offer goes away. After another end without a reward the
    // button stays for a new try.
    if (goesOn || end == AdEnd::kNone) pickAgainBtn->SetActive(false);
    spinner->SetActive(goesOn);
    collectButton->SetActive(!goesOn);
    if (!goesOn) return;
    // The outer function sends the request and takes stock of the user's belongings. The inner one
    // compares later: anything gained since means that the prize came, and a new round begins.
    claim_.Begin([this] {
      Network::Send("us", "CBSA", Multiplier());
      return [this, before = Belongings::Of(CurrentUser())] {
        bool isPaid = !Belongings::Of(CurrentUser()).Since(before).empty();
        if (isPaid) DealOthers();
        return isPaid;
      };
    });
    LetLeaveLater();
  });
}

void PickCardLayer::CardSelectAgainAck(const EventDataCSAAck& answer) {
  // Before the check for a hidden window, because the claim is settled in either case.
  claim_.End();
  if (!IsRunning()) return;
  spinner->SetActive(false);
  if (answer.errorCode != 0) {
    FloatMessage("ERROR_OCCURED");
    return BeginAnew();
  }
  // After a new start there is no open card left that this answer could belong to.
  if (state_ != State::kOpen) return;
  // Kept until the second tap, which reveals it without asking the server.
  second_ = answer;
  collectButton->SetActive(false);
  pickAgainBtn->SetActive(false);
  pick->Owner().SetActive(true);
  pick->SetTag("PICK_AGAIN");
  shade->SetActive(false);
  cards[middle_]->StepBack();
  state_ = State::kReadyAgain;
}

// --- A lost answer ---

void PickCardLayer::LetLeaveLater() {
  Later(kAnswerSeconds, [this] {
    // The timer does not know which request it was set for, so it looks whether anything is still
    // awaited or lost. If not, the button stays as it is.
    if (answer_ || answer_.IsLost() || claim_.IsWaiting()) closeBtn->SetActive(true);
  });
}

void PickCardLayer::OnUserFetched() {
  if (answer_.IsLost()) DealOthers();
}

// After a pick whose answer got lost: its prize is in stock, and the server deals other cards.
void PickCardLayer::DealOthers() {
  // Without a set Initialize has to ask for a new one. This holds even if the window is closed now
  // and opened later.
  CurrentUser().cardBonus = nullptr;
  if (IsRunning()) BeginAnew();
}

}  // namespace game
