/*
 * Keeps the turning of a prize wheel apart from the window around it. WheelMotion holds nothing
 * but numbers and a state, so its owner has to advance it frame by frame and put Angle() on the
 * picture itself. MiniGame owns one such motion, the result and a Claim, and ties them to the
 * buttons and the labels for spins and reward. The scene constants list the members that are bound
 * from the scene and the methods that taps reach.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/audio_source.h"
#include "engine/image.h"
#include "engine/particles.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "foundation/claim.h"
#include "foundation/event_payloads.h"
#include "social/avatar_picture.h"

namespace game {

// One prize on the wheel.
class WheelPrize : public Component {
 public:
  Ref<Label> count;
  Ref<Image> icon;

  static constexpr auto scene = Scene(Needs<&WheelPrize::count>, Needs<&WheelPrize::icon>);
};

// How the wheel turns: faster and faster, then evenly until the prize is known, then slower until
// it stands there. In degrees and seconds.
class WheelMotion {
 public:
  void Start(float angle);
  void StopAt(int segment);
  // Drops only the state. The angle stays, so Angle() still tells where the wheel was when it was
  // halted.
  void Halt() { state_ = State::None; }
  // One frame; true when the wheel has just come to its end.
  bool Advance(float seconds);

  bool IsTurning() const { return state_ != State::None; }
  // Narrower than IsTurning(): false while the wheel speeds up and again once it slows down.
  bool IsEven() const { return state_ == State::ConstSpin; }
  float Angle() const { return currAbsAngle_; }

 private:
  // None is rest. The other three all count as turning.
  enum class State { None, Accelerate, ConstSpin, Decelerate };
  void Brake();

  State state_ = State::None;
  float angularA_ = 0;
  float angularV_ = 0;
  float currAbsAngle_ = 0;
  float finalAngle_ = 0;
  int segment_ = -1;
};

// The spin wheel. Friends give the spins.
class MiniGame : public BaseModal {
 public:
  void Initialize();
  void OnSpinClicked();
  void OnGetSpinClicked();
  void OnBackClicked();

  void OnCreated() override;
  void OnUpdate() override;
  // Hangs on the disabling itself, so no single way of closing has to think of the claim.
  void OnDisabled() override { claim_.End(); }

 private:
  void ShowPrizes();
  void Halt();
  void UpdateSpinInfoPanel();
  void OnSpinsChanged();
  void StartSpin();
  void AskForResult();
  bool ShowPaid(int spinsBefore, int64_t goldBefore, int64_t gemsBefore);
  void OnResult(const EventDataSpin& result);
  void ResultShown();
  void OnFriend(const std::string& fbid);
  // The segment that brought this; -1 for none.
  static int SegmentOf(int64_t gold, int64_t gems);

  Ref<Object> rotatingPart;
  std::vector<Ref<WheelPrize>> prizes;
  Ref<Object> spinInfo, noSpinWrapper, readySpinWrapper, congratsWrapper, topMenu;
  Ref<Object> spinBtn;
  Ref<Label> spinCountValue, rewardInfo;
  Ref<Image> countFiller, rewardIcon;
  Ref<AvatarPicture> spinSenderAvatar;
  Ref<AnyLangSupport> spinSenderName;
  Ref<Particles> starEffect, snowEffect;
  Ref<AudioSource> turning;

  WheelMotion motion_;
  // -1 means no segment, as in SegmentOf, because 0 is a real one.
  int result_ = -1;
  Claim claim_;

 public:
  // Stands below the fields because the initializer of a static member sees only names declared
  // above it.
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&MiniGame::rotatingPart>, Needs<&MiniGame::prizes>,
            Needs<&MiniGame::spinInfo>, Needs<&MiniGame::noSpinWrapper>,
            Needs<&MiniGame::readySpinWrapper>, Needs<&MiniGame::congratsWrapper>,
            Needs<&MiniGame::topMenu>, Needs<&MiniGame::spinBtn>, Needs<&MiniGame::spinCountValue>,
            Needs<&MiniGame::rewardInfo>, Needs<&MiniGame::countFiller>,
            Needs<&MiniGame::rewardIcon>, Needs<&MiniGame::spinSenderAvatar>,
            Needs<&MiniGame::spinSenderName>, Needs<&MiniGame::starEffect>,
            Needs<&MiniGame::snowEffect>, Needs<&MiniGame::turning>, Tap<&MiniGame::OnSpinClicked>,
            Tap<&MiniGame::OnGetSpinClicked>, Tap<&MiniGame::OnBackClicked>);
};

}  // namespace game
