/*
 * Draws the row of buttons for a tab position that may lie between two of them. GlideTo moves that
 * position over time, and Place derives the highlight, picture sizes, heights and text styles from
 * it alone.
 */
#include "lobby/dock.h"

#include <algorithm>
#include <cmath>

#include "engine/component_type.h"
#include "engine/label.h"
#include "engine/theme.h"

namespace game {
namespace {

const Components<Dock> components;

constexpr float kGlideSeconds = 0.3f;
// How much the picture grows on the tab, and how far it and the name rise.
constexpr float kIconGrowth = 0.58f, kIconRise = 38, kTextRise = 6;

void MoveTo(Object& part, float y) { part.SetAnchoredPosition({part.AnchoredPosition().x, y}); }

}  // namespace

void Dock::OnCreated() {
  for (const auto& button : buttons) {
    rest_.push_back(
        {button->Find("icon")->AnchoredPosition().y, button->Find("text")->AnchoredPosition().y});
  }
  // Only after the loop: Place moves the pictures and names, and needs their resting heights to do
  // so.
  Place(float(first));
}

void Dock::GlideTo(int button) {
  // Starts from the current position, so a new target in the middle of a glide causes no jump.
  glide_ = Change(
               *this, [this] { return at_; }, [this](float at) { Place(at); }, float(button),
               kGlideSeconds)
               .SetEase(Ease::kOutCubic);
}

void Dock::Place(float at) {
  at_ = at;
  float width = 1 / float(buttons.size());
  // With four buttons and a position of 1.5, the highlight spans 0.375 to 0.625 of the width.
  highlight->SetAnchors({at * width, 0}, {(at + 1) * width, 1});
  for (size_t i = 0; i < buttons.size(); ++i) {
    // At position 1.25 button 1 is raised by 0.75 and button 2 by 0.25; buttons a full place or
    // more away get 0.
    float raised = std::max(0.0f, 1 - std::abs(float(i) - at));
    Object& icon = *buttons[i]->Find("icon");
    icon.SetScale(1 + kIconGrowth * raised);
    MoveTo(icon, rest_[i].icon + kIconRise * raised);
    Object& text = *buttons[i]->Find("text");
    text.Get<Label>()->SetStyle(theme::Text(raised > 0.5f ? "dockOn" : "dockText"));
    MoveTo(text, rest_[i].text + kTextRise * raised);
  }
}

}  // namespace game
