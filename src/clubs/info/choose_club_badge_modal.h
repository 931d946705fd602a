/*
 * Declares a badge button and the modal that owns a set of them. The button doesn't know the
 * modal: it reports a tap as an event, and the modal answers by calling ToggleSelection on its
 * buttons.
 */
#pragma once

#include <vector>

#include "foundation/base_modal.h"
#include "social/set_badge.h"

namespace game {

// A badge to choose from.
class BadgeButton : public Component {
 public:
  void Initialise(const wire::Badge& badge);
  void OnSelected();
  // Only draws the border; the choice itself lives in the modal's badgeId_.
  void ToggleSelection(bool selected) { border->SetActive(selected); }
  int GetBadgeId() const { return badgeId_; }

 private:
  Ref<SetBadge> badge;
  Ref<Object> border;
  int badgeId_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&BadgeButton::badge>, Needs<&BadgeButton::border>, Tap<&BadgeButton::OnSelected>);
};

// Lets the player choose a badge for a club. It raises "update-selfbadge" with the badge.
class ChooseClubBadgeModal : public BaseModal {
 public:
  void OnSave();

  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;

 private:
  void SelectBadge(int id);

  Ref<SetBadge> chosen;
  Ref<Object> badgeHolder;
  // Copied once for each badge, with badgeHolder as the parent.
  Template badgePrefab;
  std::vector<Ref<BadgeButton>> buttons_;
  // The choice so far, which OnSave sends; it starts at the same id as kFirstBadge.
  int badgeId_ = 1;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ChooseClubBadgeModal::chosen>,
            Needs<&ChooseClubBadgeModal::badgeHolder>, Needs<&ChooseClubBadgeModal::badgePrefab>,
            Tap<&ChooseClubBadgeModal::OnSave>);
};

}  // namespace game
