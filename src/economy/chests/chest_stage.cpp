/*
 * Moves all that surrounds the chest: light, floor, cards and posters. Reveal creates a card below
 * cardPlace, lets it fly in way_ and keeps it in lastCard_ until PutAside shrinks it into the row
 * above or, for an advertisement, destroys it. LayOutCards finally hands the cards over from
 * cardPlace to allCardCollected and returns the time this takes, so that the caller can wait.
 * Begin clears both places for the next chest.
 */
#include "economy/chests/chest_stage.h"

#include <algorithm>
#include <utility>

#include "account/config_manager.h"
#include "economy/chests/chest.h"
#include "economy/chests/reward_card.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/number_formatter.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<ChestStage> components;

}  // namespace

// --- The way of a card ---

// Out of the chest face down, and over.
Tween ChestStage::FlyOut(Object& card, bool isDice, bool isFast) {
  RewardCard& face = *card.Get<RewardCard>();
  float rise = isFast ? 0.24f : 0.42f, turn = isFast ? 0.07f : 0.11f;
  // From 0 the first card leans to 3, the next to -3, and so on; each starts turned 8 times as far
  // the other way.
  lean_ = lean_ > 0 ? -3 : 3;
  face.ShowBack(true);
  card.SetScale(0.2f);
  card.SetRotation(-8 * lean_);
  Sequence way;
  way.Append(MoveLocal(card, {0, 0}, rise).SetEase(Ease::kOutBack));
  way.Join(ScaleTo(card, 1.5f, rise).SetEase(Ease::kOutCubic));
  way.Join(RotateTo(card, lean_, rise));
  // Dice are what everybody hopes for.
  if (isDice && !isFast) way.Append(PunchRotation(card, 5, 0.4f, 8));
  // The turning over is made of scale alone: the card narrows to nothing, changes from back to
  // face while it can't be seen, and widens again.
  way.Append(ScaleTo(card, {0, 1.62f}, turn).SetEase(Ease::kInSine));
  way.Call([this, &face] {
    face.ShowBack(false);
    PlaySound("card_found");
    cardLight->SetActive(true);
    cardLight->SetScale(0.3f);
    ScaleTo(*cardLight, 1, 0.4f).SetEase(Ease::kOutBack);
    cardStars->Play();
  });
  way.Append(ScaleTo(card, 1.6f, 2.5f * turn).SetEase(Ease::kOutBack));
  return way;
}

void ChestStage::PutAside() {
  constexpr float kHeight = 338, kWidth = 740, kStep = 88, kSeconds = 0.3f;
  if (!lastCard_) return;
  // Emptying lastCard_ makes a second call harmless, as when a poster and then the final layout
  // both put the card aside.
  Object& card = *std::exchange(lastCard_, {});
  cardLight->SetActive(false);
  if (isAd_) return card.Destroy();
  // Up to 8 cards keep the full step of 88; 10 of them get 74, so that the row stays within its
  // width.
  float step = std::min(kStep, kWidth / float(all_));
  // This card is already counted among the children. Of 5 cards the first gets (1 - 3) * 88 = -176
  // and the last 176.
  float x = (float(cardPlace->ChildCount()) - float(all_ + 1) / 2) * step;
  MoveLocal(card, {x, kHeight}, kSeconds);
  ScaleTo(card, 0.3f, kSeconds);
  RotateTo(card, 0, kSeconds);
}

float ChestStage::LayOutCards() {
  constexpr float kStep = 0.06f, kSeconds = 0.4f;
  // Must come before the children are counted, because it takes care of the card still in the
  // middle.
  PutAside();
  PlaySound("arrange_cards");
  poster->SetActive(false);
  for (auto& shown : {floor, youGot, allCardCollected}) shown->SetActive(true);
  ScaleTo(*floor, 0.8f, kSeconds);
  MoveLocalY(*floor, -80, kSeconds);
  youGot->SetScale(0);
  ScaleTo(*youGot, 1, kSeconds).SetEase(Ease::kOutBack);
  CardLayout layout = CardLayout::For(int(cardPlace->ChildCount()));
  float delay = 0;
  for (Vec2 place : layout.places) {
    // Taking the first child each time works because SetParent moves it out of cardPlace. Keeping
    // its place in the world lets it fly from where it is seen.
    Object& card = cardPlace->Child(0);
    card.SetParent(allCardCollected.get(), Object::Keep::kWorld);
    MoveLocal(card, place, kSeconds).SetEase(Ease::kOutBack).SetDelay(delay);
    ScaleTo(card, layout.scale, kSeconds).SetEase(Ease::kOutBack).SetDelay(delay);
    RotateTo(card, 0, kSeconds);
    delay += kStep;
  }
  // One step more than the last card needs: 5 cards are in place after 0.64 seconds, and this
  // returns 0.7.
  return kSeconds + delay;
}

CardLayout CardLayout::For(int count) {
  bool isCrowded = count >= 9;
  Vec2 step = isCrowded ? Vec2{158, 215} : Vec2{195, 265};
  // Rounds up, so an odd card goes to the first row: 7 cards lie as 4 and 3.
  int rows = count < 5 ? 1 : 2, first = (count + rows - 1) / rows;
  // After a film there can be more than a row has room for.
  float fit = std::min(1.0f, kDesignSize.x / (float(first) * step.x));
  CardLayout layout{.scale = (isCrowded ? 0.65f : 0.8f) * fit};
  for (int i = 0; i < count; ++i) {
    int row = i / first, length = row == 0 ? first : count - first;
    // Both rows are centred on the middle. Of 7 cards the fifth is first in the second row, at
    // (-1, -0.5) steps, which is (-195, -132.5) before the fit.
    Vec2 place{float(i % first) - float(length - 1) / 2, float(rows - 1) / 2 - float(row)};
    layout.places.push_back(place * step * fit);
  }
  return layout;
}

// --- The stage ---

void ChestStage::Begin() {
  Clear();
  for (auto& later : {cheer, cardLight, youGot, allCardCollected, poster}) later->SetActive(false);
  for (auto& now : {floor, cardPlace}) now->SetActive(true);
  floor->SetScale(1);
  floor->SetLocalPosition({0, 0});
  shade->SetAlpha(0.75f);
  Fade(*shade, 0.2f, 0.6f).SetDelay(0.35f);
  lean_ = 0;
}

void ChestStage::Clear() {
  // The flight holds on to its card, so it has to end before the cards are destroyed.
  way_.Kill();
  cardPlace->DestroyChildren();
  allCardCollected->DestroyChildren();
}

void ChestStage::LeanForward(float seconds) {
  Fade(*shade, 0.66f, seconds);
  ZoomTo(1.25f, seconds, Ease::kInOutSine);
}

void ChestStage::Reveal(const wire::ChestRewardData& reward, size_t all, const Chest& chest,
                        std::function<void()> shown) {
  Fade(*shade, 0, 0.3f);
  ZoomTo(1, 0.4f, Ease::kOutBack);
  RotateTo(*rays, rays->Rotation() + 16, 1, true).SetEase(Ease::kOutCubic);
  Object& card = Instantiate(chestCardPrefab, cardPlace.get());
  card.Get<RewardCard>()->Show(reward);
  card.SetPosition(chest.Owner().Position());
  lastCard_ = card;
  isAd_ = reward.type == wire::GameCurrencyType::ChestAd;
  // Passed anew with each card, since an advertisement can add some on the way.
  all_ = all;
  way_ = FlyOut(card, reward.type == wire::GameCurrencyType::ItemDice, chest.IsFast());
  way_.OnComplete(std::move(shown));
}

// The floor stays where it stands.
void ChestStage::ZoomTo(float size, float seconds, Ease ease) {
  constexpr float kHeight = -300;
  ScaleTo(*floor, size, seconds).SetEase(ease);
  // Scaling moves the line at -300 to -375 for a size of 1.25; the shift of 75 brings it back to
  // -300.
  MoveLocalY(*floor, kHeight * (1 - size), seconds).SetEase(ease);
}

void ChestStage::ShowDice(const std::string& id, bool isComplete, bool hasClubPoints) {
  const wire::NewDice& dice = The<ConfigManager>().GetDiceCollectionInfo(id);
  PutAside();
  for (auto& hidden : {floor, cardPlace}) hidden->SetActive(false);
  poster->SetActive(true);
  // Without a picture for this dice the icon keeps the one it has.
  if (Sprite face = DiceFace(id)) posterIcon->SetSprite(face);
  posterTitle->SetTag(isComplete ? "DICE_COMPLETE" : "DICE_UNLOCKED");
  posterName->SetTag(dice.diceName);
  // The amounts below are filled in either way, but an unlocked dice hides them here.
  posterRewards->SetActive(isComplete);
  goldCount->SetText(NumberFormatter::ToSimpleK(dice.coins));
  gemCount->SetText(NumberFormatter::ToSimpleK(dice.gems));
  cpCount->SetText(NumberFormatter::ToSimpleK(hasClubPoints ? dice.clubPoints : 0));
  posterIcon->Owner().SetScale(0.2f);
  ScaleTo(posterIcon->Owner(), 1, 0.5f).SetEase(Ease::kOutBack);
  PlaySound("new_level");
}

void ChestStage::Cheer() {
  // Nobody cheers for a chest that gave no cards.
  if (allCardCollected->ChildCount() == 0) return;
  cheer->SetActive(true);
  confetti->Play();
  for (size_t i = 0; i < cheer->ChildCount(); ++i) {
    Object& pawn = cheer->Child(i);
    pawn.SetScale({1, 0});
    // They rise one after another, the first at once and each next one 0.1 seconds later.
    ScaleTo(pawn, 1, 0.4f).SetEase(Ease::kOutBack).SetDelay(0.1f * float(i));
  }
}

}  // namespace game
