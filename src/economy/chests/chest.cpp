#include "economy/chests/chest.h"

#include "engine/component_type.h"
#include "foundation/audio_manager.h"

namespace game {
namespace {

const Components<Chest> components;

constexpr float kFallHeight = 900;

}  // namespace

void Chest::StartFall(const std::string& picture) {
  chestClose->SetSprite("Sprites/" + picture);
  chestOpen->SetSprite("Sprites/" + picture + "_open");
  chestClose->Owner().SetActive(true);
  chestOpen->Owner().SetActive(false);
  beam->SetActive(false);
  spinner->SetActive(false);
  currState_ = State::kFalling;
  rewardReady_ = isFast_ = false;
  isRested_ = true;
  pauseTenths_ = 12;
  motion_.Kill();
  body->SetRotation(0);
  body->SetScale(1);
  body->SetLocalPosition({0, kFallHeight});
  motion_ = MoveLocalY(*body, 0, 0.7f).SetEase(Ease::kOutBounce).OnComplete([this] {
    if (currState_ == State::kFalling) currState_ = State::kReady;
  });
}

void Chest::StartPreReveal(bool isFast) {
  currState_ = State::kPreReveal;
  motion_.Kill();
  body->SetLocalPosition({0, 0});
  Sequence shake;
  for (int i = 0; i < (isFast ? 2 : 8); ++i) {
    float strength = 2 + float(i);
    shake.Append(RotateTo(*body, i % 2 ? strength : -strength, 0.09f).SetEase(Ease::kInOutSine));
    shake.Join(ScaleTo(*body, {1 + 0.01f * float(i), 1 - 0.008f * float(i)}, 0.09f));
  }
  shake.Append(RotateTo(*body, 0, 0.05f));
  shake.Join(ScaleTo(*body, {1.12f, 0.82f}, 0.1f));
  shake.OnComplete([this] { OnShaken(); });
  motion_ = shake;
}

void Chest::OnShaken() {
  if (rewardReady_) return Reveal();
  currState_ = State::kWaiting;
  body->SetScale(1);
  spinner->SetActive(true);
}

void Chest::SetRewardReady() {
  rewardReady_ = true;
  if (currState_ == State::kWaiting) Reveal();
}

void Chest::Reveal() {
  bool isFirst = !chestOpen->Owner().IsActive();
  currState_ = State::kShowing;
  spinner->SetActive(false);
  chestClose->Owner().SetActive(false);
  chestOpen->Owner().SetActive(true);
  beam->SetActive(true);
  if (isFirst) {
    burst->Play();
    The<AudioManager>().PlayEffect("open_box");
  }
  body->SetScale({1.14f, 0.84f});
  Sequence pop;
  pop.Append(ScaleTo(*body, {0.94f, 1.1f}, isFast_ ? 0.08f : 0.16f));
  pop.Call([this] {
    The<AudioManager>().PlayEffect("card_pop");
    if (cardOut) cardOut();
  });
  pop.Append(ScaleTo(*body, 1, 0.3f).SetEase(Ease::kOutBack));
  pop.OnComplete([this] {
    if (currState_ == State::kShowing) currState_ = State::kNextReady;
  });
  motion_ = pop;
}

void Chest::PlayRevealAgain() {
  motion_.Kill();
  Reveal();
}

void Chest::CloseChest() {
  beam->SetActive(false);
  After(0.5f, [this] { currState_ = State::kClose; });
}

bool Chest::IsTapable() {
  if (!isRested_) return false;
  isFast_ |= currState_ != State::kReady && currState_ != State::kNextReady;
  isRested_ = false;
  After(float(pauseTenths_) / 10, [this] {
    isRested_ = true;
    if (pauseTenths_ > 6) pauseTenths_ -= 3;
  });
  return true;
}

}  // namespace game
