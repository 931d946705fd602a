/*
 * Holds the state and scene wiring of the form for founding a club. The name lives in its input
 * field, while the badge, country and language are kept here as an id and two codes, apart from
 * the widgets that show them. Coming back to the form runs just AllowCreating, so whatever was
 * filled in is still there.
 */
#pragma once

#include <string>

#include "clubs/info/club_entry_rules.h"
#include "engine/button.h"
#include "engine/image.h"
#include "engine/input_field.h"
#include "foundation/screen.h"
#include "social/set_badge.h"

namespace game {

using namespace engine;

// The form for a club of one's own.
class CreateClubSubPage : public Component, public Screen {
 public:
  void OnClickCreateClub();
  void OpenChooseCountryModal();
  void OpenChooseClubBadgeModal();
  void OpenChooseClubLangModal();

  void OnCreated() override;
  void OnEnabled() override;
  // The form stays as it was filled in.
  void BeginAnew() override { AllowCreating(); }

 private:
  void AllowCreating();
  void CountryUpdate(const std::string& code);
  void LanguageUpdate(const std::string& code);
  void BadgeUpdate(int id);
  // The tag of a message, or none.
  const char* FindFault() const;

  Ref<InputField> nameField;
  Ref<SetBadge> badge;
  Ref<ClubEntryRules> rules;
  Ref<Image> flag;
  Ref<Label> countryText, languageText, costText;
  Ref<Button> createBtn;
  Ref<Object> spinner;

  // A number from the start, so the form has a badge id even if the player never picks one.
  int badgeID = 1;
  std::string country, language;  // codes
  bool hasCreated = false;

 public:
  // Stands after the private members because the initializer of a static member can name only what
  // is already declared above it. A Ref or tap handler that is renamed has to be renamed here too.
  static constexpr auto scene =
      Scene(Needs<&CreateClubSubPage::nameField>, Needs<&CreateClubSubPage::badge>,
            Needs<&CreateClubSubPage::rules>, Needs<&CreateClubSubPage::flag>,
            Needs<&CreateClubSubPage::countryText>, Needs<&CreateClubSubPage::languageText>,
            Needs<&CreateClubSubPage::costText>, Needs<&CreateClubSubPage::createBtn>,
            Needs<&CreateClubSubPage::spinner>, Tap<&CreateClubSubPage::OnClickCreateClub>,
            Tap<&CreateClubSubPage::OpenChooseCountryModal>,
            Tap<&CreateClubSubPage::OpenChooseClubBadgeModal>,
            Tap<&CreateClubSubPage::OpenChooseClubLangModal>);
};

}  // namespace game
