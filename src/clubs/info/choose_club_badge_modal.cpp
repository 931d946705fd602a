/*
 * Builds a button for each usable badge in the config and keeps track of the one chosen. A tap
 * raises "badge-tap" with the badge's id; SelectBadge hears it while the modal is shown, draws the
 * choice and moves the border. Nothing leaves the modal until OnSave raises "update-selfbadge" and
 * stores the id.
 */
#include "clubs/info/choose_club_badge_modal.h"

#include <cstdlib>

#include "account/config_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "wire/social/club_config.h"

namespace game {
namespace {

const Components<BadgeButton, ChooseClubBadgeModal> components;

constexpr int kFirstBadge = 1;

}  // namespace

void BadgeButton::Initialise(const wire::Badge& shown) {
  ToggleSelection(false);
  badge->SetBadgeIcon(shown);
  badgeId_ = shown.badgeID;
  if (badgeId_ == kFirstBadge) OnSelected();
}

void BadgeButton::OnSelected() { Raise("badge-tap", badgeId_); }

void ChooseClubBadgeModal::OnCreated() {
  ListenWhileShown("badge-tap", this, &ChooseClubBadgeModal::SelectBadge);
}

void ChooseClubBadgeModal::OnEnabled() {
  // An empty or unreadable setting becomes 0 through atoi, and 0 stands for no choice, so the
  // first badge is taken.
  int last = std::atoi(YRPlayerPrefs::GetString(Prefs::ClubBadge).c_str());
  SelectBadge(last == 0 ? kFirstBadge : last);
}

void ChooseClubBadgeModal::OnStart() {
  const auto& config = The<ConfigManager>().GetClubBadgeConfig();
  // Flags come before icons, since the buttons are created in this order.
  for (const auto* badges : {&config.flagBadges, &config.iconBadges}) {
    for (const auto& badge : *badges) {
      if (!badge || badge->badgeID == 0) continue;
      buttons_.push_back(Instantiate(badgePrefab, badgeHolder.get()).Get<BadgeButton>());
      buttons_.back()->Initialise(*badge);
    }
  }
}

void ChooseClubBadgeModal::SelectBadge(int id) {
  badgeId_ = id;
  chosen->SetBadgeIconByID(id);
  // Every button is told, not just the tapped one, so the former choice loses its border.
  for (auto& button : buttons_) button->ToggleSelection(button->GetBadgeId() == id);
}

void ChooseClubBadgeModal::OnSave() {
  Click();
  Raise("update-selfbadge", badgeId_);
  // Stored as text, which OnEnabled turns back into a number.
  YRPlayerPrefs::SetString(Prefs::ClubBadge, std::to_string(badgeId_));
  CloseModal(false);
}

}  // namespace game
