#pragma once

#include "clubs/info/club_entry_rules.h"
#include "engine/input_field.h"
#include "foundation/base_modal.h"
#include "social/set_badge.h"

namespace game {

// Lets the leader change what the club says of itself.
class ClubEditModal : public BaseModal {
 public:
  void OnClickSave();
  void OnClickChangeBadge();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void BadgeUpdate(int badgeId);
  // The tag of a message, or none.
  const char* FindFault() const;

  Ref<SetBadge> badge;
  Ref<InputField> nameField, descriptionField;
  Ref<ClubEntryRules> rules;
  int badgeID = 0;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubEditModal::badge>, Needs<&ClubEditModal::nameField>,
            Needs<&ClubEditModal::descriptionField>, Needs<&ClubEditModal::rules>,
            Tap<&ClubEditModal::OnClickSave>, Tap<&ClubEditModal::OnClickChangeBadge>);
};

}  // namespace game
