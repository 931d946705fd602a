/*
 * Declares two dialogs that show texts of a special event: a teaser with a countdown and two
 * buttons, and rules that are text only. Both get their texts in Initialize and name the labels
 * they need in `scene`.
 */
#pragma once

#include "competitions/special/special_event.h"
#include "engine/label.h"

namespace game {

// Announces an event that has not started.
class KTMTeaserModal : public SpecialEventModal {
 public:
  // Closes the teaser and goes on to another screen of the same event.
  void OnClickActionBtn();
  void OnClickInfoBtn();

  void OnUpdate() override;

 protected:
  // Sets the texts that stay; the countdown belongs to OnUpdate.
  void Initialize(const std::any& extra) override;

 private:
  Ref<Label> heading, subheading, timer;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&KTMTeaserModal::heading>, Needs<&KTMTeaserModal::subheading>,
            Needs<&KTMTeaserModal::timer>, Tap<&KTMTeaserModal::OnClickActionBtn>,
            Tap<&KTMTeaserModal::OnClickInfoBtn>);
};

// How the event is played.
class KTMRulesModal : public SpecialEventModal {
 protected:
  void Initialize(const std::any& extra) override;

 private:
  Ref<Label> heading, primaryAmmoText, secondaryAmmoText, htpText, targetText;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&KTMRulesModal::heading>,
            Needs<&KTMRulesModal::primaryAmmoText>, Needs<&KTMRulesModal::secondaryAmmoText>,
            Needs<&KTMRulesModal::htpText>, Needs<&KTMRulesModal::targetText>);
};

}  // namespace game
