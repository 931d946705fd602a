/*
 * Moves a modal in and out, by its animator or else by a tween of its panel, and ties the back key
 * and the contents to that. Show and Hide start the movement; at its end the tween calls ShowDone
 * or HideDone and then restores the frame rate. HideDone puts the modal away, detached and
 * inactive, until the next Show.
 */
#include "foundation/base_modal.h"

#include "engine/component_type.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

const Components<BaseModal> components;

constexpr int kSlideFps = 60;
constexpr float kDimmed = 0.5f;

void RestoreFrameRate() { World::Current()->SetTargetFps(The<DeviceManager>().targetFPS); }

}  // namespace

void BaseModal::Show() {
  animator = Owner().Get<Animator>();
  World::Current()->SetTargetFps(kSlideFps);
  // It may still be on its way out.
  slide_.Kill();
  fade_.Kill();
  // That way its animator begins anew.
  if (animator && leaving_) Owner().SetActive(false);
  leaving_ = false;
  Owner().SetActive(true);
  if (animator) {
    animator->SetBool("Enter", true);
    animator->SetBool("ExitReady", false);
  } else {
    if (darkBackground) darkBackground->SetAlpha(kDimmed);
    int height = int(World::Current()->ScreenPixels().y);
    // On a screen 1280 pixels high the panel starts at 640 and slides to 0. Hide takes it on in
    // the same direction, to -1920.
    Panel().SetLocalPosition({0, float(height / 2)});
    SlideTo(0, 0.45f, Ease::kOutBack, &BaseModal::ShowDone);
  }
  HearBackKey(true);
}

void BaseModal::HearBackKey(bool hears) {
  StopListening("back-btn-pressed", this, &BaseModal::OnBackBtn);
  if (hears) Listen("back-btn-pressed", this, &BaseModal::OnBackBtn);
}

void BaseModal::Fill() {
  ++opening_;
  auto fill = fill_;  // it may open the modal with something else
  if (fill) fill();
}

void BaseModal::BeginAnew() {
  // A modal on its way out keeps its old contents, so they don't change while it can still be
  // seen.
  if (!leaving_) Fill();
}

void BaseModal::Hide() {
  leaving_ = true;
  World::Current()->SetTargetFps(kSlideFps);
  if (animator) {
    animator->SetBool("ExitReady", true);
  } else {
    SlideTo(-1.5f * World::Current()->ScreenPixels().y, 0.3f, Ease::kLinear, &BaseModal::HideDone);
    // The delay and the fade add up to the 0.3 seconds of the slide, so the scene stays dimmed
    // until the panel is nearly gone.
    if (darkBackground) fade_ = Fade(*darkBackground, 0, 0.05f).SetDelay(0.25f);
  }
  HearBackKey(false);
}

void BaseModal::SlideTo(float y, float seconds, Ease ease, void (BaseModal::*done)()) {
  slide_.Kill();
  slide_ = MoveLocalY(Panel(), y, seconds).SetEase(ease).OnComplete([this, done] {
    (this->*done)();
    RestoreFrameRate();
  });
}

void BaseModal::HideDone() {
  if (animator) animator->SetBool("Enter", false);
  PutAway();
}

void BaseModal::PutAway() {
  // Since leaving_ is cleared below, it no longer holds back steps that are still pending; the new
  // number does.
  ++opening_;
  leaving_ = false;
  World::Current()->input->Outdate(Owner());
  Owner().SetParent(nullptr);
  Owner().SurviveSceneLoads();
  Owner().SetActive(false);
}

void BaseModal::Later(float seconds, std::function<void()> step) {
  // The step keeps the number of the opening it was set in. One set in opening 3 does nothing once
  // Fill or PutAway has made it 4.
  After(seconds, [this, opening = opening_, step = std::move(step)] {
    if (opening == opening_ && !leaving_) step();
  });
}

void BaseModal::OnBackBtn(const EventData*) {
  if (The<ModalManager>().IsTopModal(*this) && !stubborn) CloseModal(false);
}

void BaseModal::CloseModal(bool playSound) {
  if (playSound) PlaySound("click", 1);
  The<ModalManager>().CloseModal(*this);
}

}  // namespace game
