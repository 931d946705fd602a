/*
 * Shows one card and moves it; the rules of the game lie with its owner. home_ is where the scene
 * put the card, and place_ is where it belongs now: Deal resets it and ComeForward swaps it with
 * another card's. A round runs from Deal through ComeForward to Turn, and StepBack dims an open
 * card when another may be picked.
 */
#include "economy/games/pick_card.h"

#include <utility>

#include "engine/characters.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

using wire::GameCurrencyType;

const Components<PickCard> components;

constexpr float kTurnSeconds = 0.2f;
constexpr float kPickedSize = 1.3f;
constexpr float kOtherSize = 0.94f;

}  // namespace

void PickCard::SetCardInfo(int quantity, GameCurrencyType type) {
  type_ = type;
  bool isGems = type == GameCurrencyType::Gem, isHours = type == GameCurrencyType::Boost,
       isGold = type == GameCurrencyType::Gold;
  // For another type the picture is hidden and the tag is empty, so the coin pile chosen below as
  // the last case is not seen.
  picture->Owner().SetActive(isGems || isHours || isGold);
  picture->SetSprite(isGems    ? "Sprites/currency/gem_pile"
                     : isHours ? "Sprites/currency/boost"
                               : "Sprites/currency/coin_pile");
  rewardType->SetTag(isGems ? "GEMS" : isHours ? "BOOSTER" : isGold ? "GOLD" : "");
  const char* hours = quantity == 1 ? "HR_NUM" : "HRS_NUM";
  amount->SetText(isHours ? characters::Upper(Localized(hours, "NUM", std::to_string(quantity)))
                          : "x" + NumberFormatter::ToSimpleK(quantity));
}

void PickCard::Deal(float delay, bool isPaid) {
  isOpen_ = false;
  // Undoes the swaps of the round before.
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

void PickCard::ComeForward(PickCard& middle) {
  Owner().SetSiblingIndex(INT32_MAX);
  ScaleTo(Owner(), 1.12f, kTurnSeconds);
  // The middle card already lies where it should, so it only grows.
  if (this == &middle) return;
  std::swap(place_, middle.place_);
  for (PickCard* card : {this, &middle}) {
    MoveLocal(card->Owner(), card->place_.position, kTurnSeconds);
    RotateTo(card->Owner(), card->place_.turn, kTurnSeconds);
  }
}

void PickCard::Turn(bool isPicked) {
  // Later calls do nothing. So the owner can turn all cards at once, and the picked one keeps its
  // glow and size.
  if (std::exchange(isOpen_, true)) return;
  glow->SetActive(isPicked);
  float size = isPicked ? kPickedSize : kOtherSize;
  // Narrows the card to no width, changes sides while nothing of it can be seen, then widens it
  // again: twice 0.2 seconds.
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

}  // namespace game
