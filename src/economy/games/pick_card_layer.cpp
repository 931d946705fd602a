#include "economy/games/pick_card_layer.h"

#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/belongings.h"
#include "economy/store/store_prices.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "net/network.h"
#include "wire/economy/card_bonus.h"

namespace game {
namespace {

using wire::GameCurrencyType;

const Components<PickCardLayer, PickCard> components;

constexpr size_t kCards = 3;
constexpr int kInFront = 100;  // of whatever lies on the table
constexpr float kTurnSeconds = 0.2f;
constexpr float kPickedSize = 1.3f;
constexpr float kOtherSize = 0.94f;
// A pick whose answer got lost can be left after this time.
constexpr float kAnswerSeconds = 8;

bool IsWhole(const wire::CardBonus& set) {
  return set.error != 1 && set.quantity.size() >= kCards && set.type.size() >= kCards;
}

}  // namespace

// --- A card ---

void PickCard::OnCreated() { home_ = {Owner().LocalPosition(), Owner().Rotation()}; }

void PickCard::SetCardInfo(int quantity, GameCurrencyType type) {
  type_ = type;
  bool isHours = type == GameCurrencyType::Boost;
  picture->Owner().SetActive(true);
  switch (type) {
    case GameCurrencyType::Gold:
      picture->SetSprite("Sprites/currency/coin_pile");
      break;
    case GameCurrencyType::Gem:
      picture->SetSprite("Sprites/currency/gem_pile");
      break;
    case GameCurrencyType::Boost:
      picture->SetSprite("Sprites/currency/boost");
      break;
    default:
      picture->Owner().SetActive(false);
  }
  rewardType->SetTag(isHours ? "BOOSTER" : type == GameCurrencyType::Gem ? "GEMS" : "COINS");
  amount->SetText(!isHours        ? "x" + NumberFormatter::ToSimpleK(quantity)
                  : quantity == 1 ? "1 HR"
                                  : std::to_string(quantity) + " HRS");
}

void PickCard::Deal(float delay, bool isPaid) {
  isOpen_ = false;
  place_ = home_;
  backPicture->SetSprite(isPaid ? "Sprites/chance/card_back_gold" : "Sprites/look/card_back");
  face->SetActive(false);
  back->SetActive(true);
  glow->SetActive(false);
  Owner().SetScale(1);
  Owner().SetRotation(home_.turn);
  Owner().SetLocalPosition(home_.position + Vec2{0, 900});
  MoveLocal(Owner(), home_.position, 0.45f).SetEase(Ease::kOutBack).SetDelay(delay);
}

void PickCard::Turn(bool isPicked) {
  if (std::exchange(isOpen_, true)) return;
  glow->SetActive(isPicked);
  float size = isPicked ? kPickedSize : kOtherSize;
  ScaleTo(Owner(), {0, size}, kTurnSeconds).OnComplete([this, size] {
    back->SetActive(false);
    face->SetActive(true);
    ScaleTo(Owner(), size, kTurnSeconds);
  });
}

void PickCard::StepBack() {
  glow->SetActive(false);
  ScaleTo(Owner(), kOtherSize, kTurnSeconds);
}

void PickCard::ChangePlaces(PickCard& other) {
  std::swap(place_, other.place_);
  for (PickCard* card : {this, &other}) {
    MoveLocal(card->Owner(), card->place_.position, kTurnSeconds);
    RotateTo(card->Owner(), card->place_.turn, kTurnSeconds);
  }
}

void PickCard::OnClick() { Owner().GetInParents<PickCardLayer>()->OnCard(*this); }

// --- The deal ---

void PickCardLayer::OnCreated() {
  The<UserManager>().OnGetCardSet.Set(this, &PickCardLayer::GetCardSet);
  The<UserManager>().OnGetSelectedCard.Set(this, &PickCardLayer::GetSelectedCard);
  // Also when the cards were left before the answer: later they would ask for it again.
  Listen("card-select-again", this, &PickCardLayer::CardSelectAgainAck);
  ListenWhileShown("user-get", this, &PickCardLayer::OnUserFetched);
}

void PickCardLayer::OnUserFetched() {
  if (answer_.IsLost()) DealOthers();
}

// After a pick whose answer got lost: its prize is in stock, and the server deals other cards.
void PickCardLayer::DealOthers() {
  CurrentUser().cardBonus = nullptr;
  if (IsRunning()) BeginAnew();
}

void PickCardLayer::Initialize() {
  UserData& user = CurrentUser();
  isFree_ = user.CanCollectBonus();
  state_ = State::kDealing;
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
    buyBtn->SetPackageId(options[0].pkgId);
    buyBtn->SetCost(prices::TextOf(options[0]));
    pickCount->SetText("x" + options[0].giveaway);
  }
  middle_ = 1;
  cards[middle_]->Owner().SetSiblingIndex(kInFront);
  bool hasSet = user.cardBonus && (!isFree_ || newCardSetAssigned_);
  if (hasSet) return Deal();
  for (auto& card : cards) card->Deal(0, !isFree_);
  spinner->SetActive(true);
  answer_.Begin();
  Network::Send("us", "CB");
}

void PickCardLayer::GetCardSet() {
  answer_.End();
  spinner->SetActive(false);
  newCardSetAssigned_ = CurrentUser().CanCollectBonus();
  if (IsRunning() && state_ == State::kDealing) Deal();
}

void PickCardLayer::Deal() {
  const wire::CardBonus& set = *CurrentUser().cardBonus;
  if (!IsWhole(set)) {
    return The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                                .greenBtnName = "OKAY",
                                                .heading = "ERROR",
                                                .message = "ERROR"});
  }
  for (size_t i = 0; i < kCards; ++i) {
    cards[i]->SetCardInfo(set.quantity[i] * Multiplier(), set.type[i]);
    cards[i]->Deal(0.12f * float(i), !isFree_);
  }
  Later(0.7f, [this] {
    if (state_ != State::kDealing) return;
    state_ = State::kReady;
    ShowPrompt();
  });
}

void PickCardLayer::ShowPrompt() {
  bool canPick = isFree_ || CurrentUser().cardsCount > 0;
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
  if (nextCardTime->IsActive()) {
    nextCardTime->SetActive(!user.CanCollectBonus());
    nextCardTimeVal->SetText(YRTime::FormatTime(int32_t(user.dailyBonusTime), 3, true));
  }
  if (state_ != State::kReady) return;
  bool mustBuy = !isFree_ && user.cardsCount <= 0;
  // Whoever is about to use a magic pick keeps its cards: the free one comes after it.
  bool isOver = isFree_ ? !user.CanCollectBonus() : mustBuy && user.CanCollectBonus();
  if (isOver) return BeginAnew();
  if (buyBtn->Owner().IsActive() == mustBuy) return;
  if (!mustBuy) PlaySound("card_found");
  ShowPrompt();
}

// --- A pick ---

void PickCardLayer::OnCard(const PickCard& card) {
  size_t index = 0;
  while (index < kCards && cards[index].get() != &card) ++index;
  bool isAgain = state_ == State::kReadyAgain;
  if (index == kCards || card.IsOpen() || (state_ != State::kReady && !isAgain)) return;
  if (modals::CanShowNetworkError(true)) return;
  Click();
  if (!isAgain && !isFree_ && CurrentUser().cardsCount <= 0) {
    return FloatMessage("PUCHASE_ANOTHER_MAGICPICK");
  }
  pick->Owner().SetActive(false);
  hint->Owner().SetActive(false);
  timesTen->SetActive(false);
  closeBtn->SetActive(false);
  state_ = State::kPicked;
  selectedCardIndex_ = index;
  BringForward(index);
  if (!isAgain) {
    answer_.Begin();
    Network::Send("us", "CBS", wire::CardSelect{.multiplier = Multiplier()});
    return LetLeaveLater();
  }
  PutPrize(index, againQuantity_, againType_);
  Reveal(false);
}

void PickCardLayer::LetLeaveLater() {
  Later(kAnswerSeconds, [this] {
    if (answer_ || answer_.IsLost() || claim_.IsWaiting()) closeBtn->SetActive(true);
  });
}

void PickCardLayer::BringForward(size_t card) {
  if (card != middle_) cards[card]->ChangePlaces(*cards[std::exchange(middle_, card)]);
  shade->SetSiblingIndex(kInFront);
  cards[card]->Owner().SetSiblingIndex(kInFront);
  ScaleTo(cards[card]->Owner(), 1.12f, kTurnSeconds);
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
  PutPrize(selectedCardIndex_, won.quantity / Multiplier(), won.type);
  if (isFree_) newCardSetAssigned_ = false;
  Reveal(isFree_ && won.pickAgainGems > 0);
}

void PickCardLayer::PutPrize(size_t card, int quantity, GameCurrencyType type) {
  auto& bonus = CurrentUser().cardBonus;
  if (!bonus || !IsWhole(*bonus)) return;
  wire::CardBonus& set = *bonus;
  auto shows = [&](size_t i) { return set.quantity[i] == quantity && set.type[i] == type; };
  // A prize that none of them shows drives out the first card's.
  size_t other = shows(card) || cards[0]->IsOpen() ? card : 0;
  for (size_t i = kCards; i-- > 0;) {
    if (i != card && !cards[i]->IsOpen() && shows(i)) other = i;
  }
  if (other != card) {
    std::swap(set.quantity[other], set.quantity[card]);
    std::swap(set.type[other], set.type[card]);
    cards[other]->SetCardInfo(set.quantity[other] * Multiplier(), set.type[other]);
  }
  set.quantity[card] = quantity;
  set.type[card] = type;
  cards[card]->SetCardInfo(quantity * Multiplier(), type);
}

void PickCardLayer::Reveal(bool mayPickAgain) {
  state_ = State::kOpen;
  nextCardTime->SetActive(false);
  buyBtn->Owner().SetActive(false);
  shade->SetActive(true);
  pick->Owner().SetActive(true);
  pick->SetTag("UR_DAY");
  cards[selectedCardIndex_]->Turn(true);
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

void PickCardLayer::OnCollect() {
  if (state_ != State::kOpen) return;
  state_ = State::kPicked;
  collectButton->SetActive(false);
  pickAgainBtn->SetActive(false);
  pick->Owner().SetActive(false);
  GameCurrencyType won = cards[selectedCardIndex_]->Type();
  bool isCoins = won == GameCurrencyType::Gold;
  PlaySound(isCoins ? "coin_added" : "gem_collect_sound");
  effect->sprite = FindSprite(isCoins                        ? "Sprites/currency/coin"
                              : won == GameCurrencyType::Gem ? "Sprites/currency/gem"
                                                             : "Sprites/currency/boost");
  effect->Play();
  Raise("hud-update");
  Later(1.5f, [this] { BeginAnew(); });
}

// Not while a card is being turned.
void PickCardLayer::OnBackBtn(const EventData*) {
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
    if (goesOn || end == AdEnd::kNone) pickAgainBtn->SetActive(false);
    spinner->SetActive(goesOn);
    collectButton->SetActive(!goesOn);
    if (!goesOn) return;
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
  claim_.End();
  if (!IsRunning()) return;
  spinner->SetActive(false);
  if (answer.errorCode != 0) {
    FloatMessage("ERROR_OCCURED");
    return BeginAnew();
  }
  if (state_ != State::kOpen) return;
  againQuantity_ = answer.quantity;
  againType_ = GameCurrencyType(answer.type);
  collectButton->SetActive(false);
  pickAgainBtn->SetActive(false);
  pick->Owner().SetActive(true);
  pick->SetTag("PICK_AGAIN");
  shade->SetActive(false);
  cards[middle_]->StepBack();
  state_ = State::kReadyAgain;
}

}  // namespace game
