/*
 * Runs the form for founding a club. Enabling the page resets the fields, and the country,
 * language and badge pickers report back through events that update both the stored value and its
 * display. A tap on create checks the name and the gems, sends the request and locks the button.
 * The lock lasts until "club-refused" arrives or the page is enabled again.
 */
#include "clubs/page/create_club_sub_page.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "clubs/info/club_texts.h"
#include "clubs/modals.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/country_flag.h"
#include "social/modals.h"
#include "wire/social/club_directory.h"

namespace game {
namespace {

const Components<CreateClubSubPage> components;

}  // namespace

void CreateClubSubPage::OnCreated() {
  ListenWhileShown("country-updated", this, &CreateClubSubPage::CountryUpdate);
  ListenWhileShown("clublang-updated", this, &CreateClubSubPage::LanguageUpdate);
  ListenWhileShown("update-selfbadge", this, &CreateClubSubPage::BadgeUpdate);
  ListenWhileShown("club-refused", this, &CreateClubSubPage::AllowCreating);
}

void CreateClubSubPage::AllowCreating() {
  hasCreated = false;
  createBtn->SetInteractable(true);
  spinner->SetActive(false);
}

// A new form, but for the level, which stays.
void CreateClubSubPage::OnEnabled() {
  // CurrentUser is used below, so nothing is filled in before there is a user.
  if (!The<UserManager>().GetUser()) return;
  AllowCreating();
  rules->Show(wire::ClubType::OPEN, rules->MinimumLevel());
  CountryUpdate(CurrentUser().countryCode);
  LanguageUpdate(characters::Upper(The<LocaleManager>().GetCurrLangStr()));
  BadgeUpdate(1);
  // Must follow the updates above, which set the language and country stored here.
  YRPlayerPrefs::SetString(Prefs::ClubLang, language);
  YRPlayerPrefs::SetString(Prefs::ClubCountry, country);
  YRPlayerPrefs::SetString(Prefs::ClubBadge, "");
  nameField->SetText("");
  costText->SetText(std::to_string(CurrentUser().clubCreationCost));
}

void CreateClubSubPage::CountryUpdate(const std::string& code) {
  country = code;
  flag->SetSprite(CountryFlag(code));
  countryText->SetText(The<ConfigManager>().GetCountryNameByCode(code));
}

void CreateClubSubPage::LanguageUpdate(const std::string& code) {
  language = code;
  languageText->SetText(LanguageName(code));
}

void CreateClubSubPage::BadgeUpdate(int id) {
  badgeID = id;
  badge->SetBadgeIconByID(id);
}

void CreateClubSubPage::OpenChooseCountryModal() {
  Click();
  modals::OpenCountryChangeModal(true);
}

void CreateClubSubPage::OpenChooseClubBadgeModal() {
  Click();
  modals::OpenChooseClubBadgeModal();
}

void CreateClubSubPage::OpenChooseClubLangModal() {
  Click();
  modals::OpenChooseLanguageModal();
}

// Returns the text key of the first fault, or null when the club can be created. The name is
// judged before the gems.
const char* CreateClubSubPage::FindFault() const {
  if (const char* fault = FindNameFault(nameField->GetText())) return fault;
  // Emojis are left out of a name.
  if (WithoutPairs(nameField->GetText()).empty()) return "NAME_EMPTY";
  const UserData& user = CurrentUser();
  // Gems equal to the cost are enough: at a cost of 100, 100 passes and 99 does not.
  return user.gems < user.clubCreationCost ? "NOT_ENOUGH_GEMS" : nullptr;
}

void CreateClubSubPage::OnClickCreateClub() {
  // Stands before the click sound, so a second tap while the request is under way does nothing at
  // all.
  if (hasCreated) return;
  Click();
  if (const char* fault = FindFault()) return FloatMessage(fault);
  // Checked after the form's own faults, so those are reported even without a connection.
  if (modals::CanShowNetworkError(true)) return;
  spinner->SetActive(true);
  // The name goes out as FindFault judged it, without emojis, and in capitals.
  Network::Send("us", "CG",
                wire::ClubGet{.name = characters::Upper(WithoutPairs(nameField->GetText())),
                              .type = rules->Type(),
                              .BadgeID = badgeID,
                              .LanguageCode = characters::Upper(language),
                              .CountryCode = characters::Upper(country),
                              .MinimumLevel = rules->MinimumLevel()});
  // Set only once the request is sent; a tap turned back by a fault above leaves the form ready
  // for another try.
  hasCreated = true;
  createBtn->SetInteractable(false);
}

}  // namespace game
