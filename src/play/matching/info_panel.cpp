/*
 * Slides a notice to its resting height and, after the given seconds, back up until it is switched
 * off. A new Show replaces both the running slide and the pending hide.
 */
#include "play/matching/info_panel.h"

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<InfoPanel> components;

constexpr float kAway = 420;
constexpr float kSlide = 0.4f;

}  // namespace

void InfoPanel::OnCreated() { rest_ = Owner().AnchoredPosition().y; }

void InfoPanel::Show(std::string_view headerTag, const std::string& body, float seconds) {
  bool wasShown = Owner().IsActive();
  Owner().SetActive(true);
  header->SetTag(headerTag);
  text->SetTag(body);
  if (!wasShown) Owner().SetAnchoredPosition({Owner().AnchoredPosition().x, rest_ + kAway});
  // The end of a slide out switches the panel off, so it must not outlive a new Show.
  slide_.Kill();
  slide_ = MoveAnchoredY(Owner(), rest_, kSlide).SetEase(Ease::kOutBack);
  CancelAfter(hiding_);
  hiding_ = After(seconds, [this] { Hide(); });
}

void InfoPanel::Hide() {
  if (!Owner().IsActive()) return;
  slide_.Kill();
  slide_ = MoveAnchoredY(Owner(), rest_ + kAway, kSlide).SetEase(Ease::kInBack).OnComplete([this] {
    Owner().SetActive(false);
  });
}

}  // namespace game
