/*
 * Plays the roll of a die and reports its value once it lies still. RollDice starts the roll,
 * OnUpdate moves it along, and Land shows the face, after which a die with an animated object
 * waits in Animating before onResult is called. The value sits in rollEndNum_ and may arrive at
 * any point; 0 means it is not known yet, and then the report is left to SetDice. The player's own
 * faces load in the background, and the usual sprites stand in until they come.
 */
#include "play/board/dice.h"

#include <cmath>
#include <numbers>

#include "account/config_manager.h"
#include "engine/bundle.h"
#include "engine/resources.h"
#include "engine/tween.h"
#include "engine/world.h"
#include "foundation/asset_manager.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<Dice> components;

constexpr int kFrames = 6;
// The six frames run through four times in a roll, about 0.029 seconds each.
constexpr float kFrameTime = Dice::ROLL_DUR / (4 * kFrames);
constexpr Color kUsed{0.6f, 0.54f, 0.73f, 1};

// Thrown up, down with a thud, one short bounce, and at rest: from 0 on the table to 1.
float HeightAt(float progress) {
  constexpr float kLanding = 0.68f, kRest = 0.92f;
  auto arc = [](float part) { return std::sin(std::numbers::pi_v<float> * part); };
  if (progress < kLanding) return arc(progress / kLanding);
  if (progress < kRest) return 0.2f * arc((progress - kLanding) / (kRest - kLanding));
  return 0;
}

}  // namespace

void Dice::OnCreated() {
  firstFrame_ = World::Current()->random.Int(0, kFrames);
  boost->Owner().SetActive(false);
  // A value may have been set before this call, and its face must stay.
  if (!HasValidEndNum()) SetBlankDice();
}

// A hidden animation forgets what it showed.
void Dice::OnEnabled() { ShowAnimation(false); }

float Dice::RollDice(int showNum) {
  if (animator_) AnimateReady();
  // A value that came while the roll was taken back belongs to this one.
  if (state_ != DiceState::Undoing) rollEndNum_ = showNum;
  state_ = DiceState::Rolling;
  stateTime_ = 0;
  boost->Owner().SetActive(true);
  // Shows the first frame at once instead of leaving the old face until the next update.
  OnUpdate();
  return ROLL_DUR;
}

void Dice::OnUpdate() {
  if (state_ == DiceState::Animating) {
    constexpr float kSix = 0.8f, kOther = 0.1f;
    stateTime_ += World::Current()->Delta();
    // A six gets more time for its animation before the result is told.
    if (stateTime_ < (rollEndNum_ == 6 ? kSix : kOther)) return;
    Stop();
    return Tell();
  }
  if (state_ != DiceState::Rolling) return;
  float progress = stateTime_ / ROLL_DUR;
  if (progress >= 1) return Land();
  // Starting at frame 4, after 0.1 seconds three frames have passed: (4 + 3) % 6 + 1 = 2.
  int frame = (firstFrame_ + int(stateTime_ / kFrameTime)) % kFrames + 1;
  Sprite special = rollFrames_.empty() ? Sprite() : rollFrames_[size_t(frame) - 1];
  Show(special ? special : FindSprite("Sprites/dice/roll_" + std::to_string(frame)));
  float height = HeightAt(progress);
  // With height_ at 0.4 the top of the throw gives scale 1.4, a lift of 24 and a shadow faded from
  // 0.35 to 0.14.
  face->Owner().SetScale(1 + height_ * height);
  face->Owner().SetLocalPosition({0, 60 * height_ * height});
  if (shadow) shadow->SetAlpha(0.35f * (1 - 0.6f * height));
  stateTime_ += World::Current()->Delta();
}

void Dice::Land() {
  // Must come first: it resets the state and the time, and Animating, set below, counts from 0. If
  // no value has come, the blank face shows and nothing is told.
  Stop();
  Show(Face(rollEndNum_));
  PunchScale(face->Owner(), {0.14f, -0.14f}, 0.22f, 2);
  if (!animator_ || !rollEndNum_) return Tell();
  AnimateRoll();
  state_ = DiceState::Animating;
}

void Dice::Tell() {
  if (rollEndNum_ && onResult) onResult();
}

void Dice::Stop() {
  state_ = DiceState::None;
  stateTime_ = 0;
  face->Owner().SetScale(1);
  face->Owner().SetLocalPosition({});
  boost->Owner().SetActive(false);
}

void Dice::SetDice(int num) {
  rollEndNum_ = num;
  // During a roll the number is only stored, and Land shows and tells it. At rest it is shown and
  // told here.
  if (state_ != DiceState::None) return;
  Show(Face(num));
  if (num && onResult) onResult();
}

void Dice::SetLastDice(int num) {
  rollEndNum_ = num;
  Show(Face(num));
  face->Owner().SetScale(1);
  height_ = 0.1f * float(World::Current()->random.Int(2, 4));
}

// Changes only the picture; the stored value stays, so HasValidEndNum does not change.
void Dice::SetBlankDice() { Show(Face(0)); }

void Dice::GrayOut() {
  grey_ = true;
  Colour();
}

void Dice::WhiteOut() {
  grey_ = false;
  Colour();
}

void Dice::Colour() {
  face->SetColor(grey_ ? kUsed : Color());
  // The animated object covers for the hidden face and has to take the new colour as well, but not
  // in the middle of a roll.
  if (animator_ && state_ == DiceState::None && rollEndNum_) AnimateNumber();
}

Sprite Dice::Face(int num) const {
  Sprite special = size_t(num) < faces_.size() ? faces_[size_t(num)] : Sprite();
  return special ? special : FindSprite("Sprites/dice/face_" + std::to_string(num));
}

void Dice::LoadDice(const std::string& diceId) {
  if (diceId == diceId_) return;
  // Set before the request, so that the answer can be checked against the die wanted by then.
  diceId_ = diceId;
  faces_.clear();
  rollFrames_.clear();
  DropAnimation();
  SetBlankDice();
  // The id came from another player.
  if (diceId.empty() || diceId == "0" || !resources::IsSafeName(diceId)) return;
  The<AssetManager>().GetDice(
      diceId, {*this, [this, diceId](const AssetManager::BundlePointer& bundle) {
                 // If the player changes from die 7 to die 9 while 7 loads, the bundle of 7 is
                 // dropped here.
                 if (!bundle || diceId != diceId_) return;
                 std::string prefix = "dice" + diceId + "_";
                 for (int i = 0; i <= 6; ++i)
                   faces_.push_back(bundle->FindSprite(prefix + std::to_string(i)));
                 for (int i = 1; i <= kFrames; ++i) {
                   rollFrames_.push_back(bundle->FindSprite(prefix + "roll" + std::to_string(i)));
                 }
                 // A rolling die takes up the new frames by itself at its next update.
                 if (state_ != DiceState::Rolling) Show(Face(rollEndNum_));
                 LoadDiceAnimation(*bundle);
                 if (onLook) onLook();
               }});
}

// --- The animated object. The names are those that all such objects know. ---

void Dice::LoadDiceAnimation(const Bundle& bundle) {
  const auto* info = The<ConfigManager>().GetDiceCollectionConfig().specialDices.Get(diceId_);
  bool isAnimated = info && *info && (*info)->animationEnabled == 1;
  if (!isAnimated || !diceAnimatorObject || !Owner().IsActive()) return;
  Template source = bundle.FindTemplate("dice" + diceId_ + "_anim");
  if (source) animator_ = Instantiate(source, diceAnimatorObject.get()).Get<Animator>();
}

void Dice::DropAnimation() {
  if (!animator_) return;
  animator_->Owner().Destroy();
  animator_ = nullptr;
  // The face was switched off while the object showed, and would stay invisible without this.
  ShowAnimation(false);
}

void Dice::AnimateReady() {
  ShowAnimation(false);
  animator_->ResetTrigger("rollagain");
  animator_->SetBool("rollactive", false);
  // From any other state the object has to be sent back before a new roll can start.
  if (animator_->StateName() != "ready") animator_->SetTrigger("rollagain");
}

void Dice::AnimateRoll() {
  AnimateReady();
  constexpr float kSpeed = 1.33f;
  animator_->SetFloat(rollEndNum_ == 6 ? "specialrollspeed" : "normalrollspeed", kSpeed);
  for (const char* used : {"rollinactive", "roll6inactive"}) animator_->SetBool(used, false);
  animator_->SetTrigger("roll" + std::to_string(rollEndNum_));
  ShowAnimation(true);
}

void Dice::AnimateNumber() {
  animator_->ResetTrigger("rollagain");
  const std::string& shown = animator_->StateName();
  if (shown == "init") animator_->SetTrigger("rollagain");
  // Here the object shows no number yet and is sent straight to one, for example with
  // roll5grayout. Otherwise the number is already there and only the flags for used or unused
  // change.
  if (shown == "init" || shown == "ready") {
    animator_->SetTrigger("initagain");
    animator_->SetTrigger("roll" + std::to_string(rollEndNum_) + (grey_ ? "grayout" : "whiteout"));
  } else {
    animator_->SetBool("rollactive", !grey_);
    animator_->SetBool("roll6inactive", grey_ && rollEndNum_ == 6);
    animator_->SetBool("rollinactive", grey_ && rollEndNum_ != 6);
  }
  ShowAnimation(true);
}

}  // namespace game
