#pragma once

#include <functional>
#include <utility>

#include "engine/animator.h"
#include "engine/binding.h"
#include "engine/image.h"
#include "engine/tween.h"
#include "foundation/rewarded_ads_listener.h"
#include "foundation/screen.h"

namespace game {

using namespace engine;

// The base of everything that opens over a scene: it slides in over a dimmed background, and the
// back key closes it while it is on top and not stubborn. ModalManager opens and stacks modals.
//
// A modal whose layout has an animator is moved by that instead: "Enter" brings it in and
// "ExitReady" takes it out, and its clips call ShowDone and HideDone.
class BaseModal : public RewardedAdsListener, public Screen {
 public:
  virtual bool IsStubborn() const { return stubborn; }
  virtual float GetMaxScale() const { return 1; }
  // Called by ModalManager.
  virtual void Show();
  virtual void Hide();
  virtual void HideDone();
  virtual void ShowDone() {}
  virtual void OnBackBtn(const EventData* data);

  // Fills it, now and whenever it begins anew.
  void FillWith(std::function<void()> fill) {
    fill_ = std::move(fill);
    Fill();
  }
  void BeginAnew() override;
  // What passes under a finger as it comes in or leaves was not meant, above all by a second tap.
  bool CanBeTouched() const override { return !slide_.IsActive(); }

  void CloseModal() { CloseModal(true); }
  void CloseModal(bool playSound);

 protected:
  // Anew with each opening: the back key closes one screen, and those below must hear it first.
  void HearBackKey(bool hears);
  // Takes it off the screen until it is opened again.
  void PutAway();
  // Like After, but the step does nothing once the modal is left or filled anew.
  void Later(float seconds, std::function<void()> step);
  Object& Panel() const { return container ? *container : Owner(); }

  Ref<Animator> animator;
  // The panel that slides. At rest it stands in the middle of the modal.
  Ref<Object> container;
  bool stubborn = false;
  // Dims the scene behind.
  Ref<Image> darkBackground;

 private:
  void Fill();
  void SlideTo(float y, float seconds, Ease ease, void (BaseModal::*done)());

  Tween slide_;
  Tween fade_;
  bool leaving_ = false;
  int opening_ = 0;  // changes whenever it is filled or put away
  std::function<void()> fill_;

 public:
  static constexpr auto scene =
      Scene(Optional<&BaseModal::container>, Optional<&BaseModal::darkBackground>,
            Setting<&BaseModal::stubborn>,
            Tap<static_cast<void (BaseModal::*)()>(&BaseModal::CloseModal)>,
            Tap<&BaseModal::ShowDone>, Tap<&BaseModal::HideDone>);
};

}  // namespace game
