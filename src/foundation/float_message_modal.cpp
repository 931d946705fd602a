/*
 * Plays a short message: OnCreated builds the two animations once and leaves them paused, and each
 * Initialize starts them again, so it must come after OnCreated.
 */
#include "foundation/float_message_modal.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<FloatMessageModal> components;

constexpr Vec2 kStartPos{0, -40};
constexpr Vec2 kStartScale{0.5f, 0.55f};

}  // namespace

void FloatMessageModal::OnCreated() {
  // Rises for 2 seconds and stays for 1.5 before it closes itself.
  move_.Append(MoveLocalY(Panel(), 150, 2).SetEase(Ease::kOutQuart))
      .Wait(1.5f)
      .Call([this] { CloseModal(false); })
      .SetOwner(*this)
      .Pause();
  scaling_ = ScaleTo(Panel(), 1, 0.15f);
  scaling_.Pause();
}

void FloatMessageModal::Initialize(const std::string& text) {
  message->SetTag(text);
  // The last run left the panel risen and at full size, so both are set back before the restart.
  Panel().SetLocalPosition(kStartPos);
  Panel().SetScale(kStartScale);
  move_.Restart();
  scaling_.Restart();
}

void FloatMessageModal::Show() { Owner().SetActive(true); }

void FloatMessageModal::Hide() { HideDone(); }

void FloatMessageModal::HideDone() { PutAway(); }

}  // namespace game
