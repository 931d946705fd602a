/*
 * Lists the countries and lets one of them be ticked. A tapped row raises "country-toggle" with
 * its code, and CountryToggled passes the choice on to the flag, the save button and the rows in
 * the list. Rows filled later read it from the shared CountryScrollData::activeCountry.
 * SaveCountryChange stores the choice and raises "country-updated"; the player's own country
 * changes only when the modal wasn't opened from the club page.
 */
#include "social/profile/choose_country_modal.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "social/country_flag.h"
#include "social/profile_manager.h"
#include "wire/account/documents.h"
#include "wire/account/profile.h"

namespace game {
namespace {

const Components<CountryScrollItem, ChooseCountryModal> components;

using Country = std::shared_ptr<CountryScrollData>;

Country Entry(const std::string& code) {
  auto entry = std::make_shared<CountryScrollData>();
  entry->countryCode = code;
  entry->countryName = The<ConfigManager>().GetCountryNameByCode(code);
  return entry;
}

// In the order of their names in the player's language.
std::vector<Country> OtherCountries(const std::string& selected) {
  std::vector<Country> others;
  for (const wire::Country& country : The<ConfigManager>().GetCountryConfig().countries) {
    // The selected one is left out because Initialize puts it on top; it would be listed twice.
    if (country.code != selected) others.push_back(Entry(country.code));
  }
  std::ranges::sort(others, [](const Country& one, const Country& other) {
    return characters::Compare(one->countryName, other->countryName) < 0;
  });
  return others;
}

}  // namespace

void CountryScrollItem::SetInfo(const ScrollEntry& data) {
  // The cast relies on the list holding nothing but what Entry makes.
  const auto& country = static_cast<const CountryScrollData&>(*data);
  countryCode_ = country.countryCode;
  countryName->SetText(country.countryName);
  flag->SetSprite(CountryFlag(countryCode_));
  // Compares with countryCode_, which therefore has to be set by now.
  UpdateToggle(CountryScrollData::activeCountry);
}

void CountryScrollItem::UpdateToggle(const std::string& newCountrySelected) {
  tick->SetActive(countryCode_ == newCountrySelected);
}

void CountryScrollItem::OnPressed() { Raise("country-toggle", countryCode_); }

void ChooseCountryModal::OnCreated() {
  ListenWhileShown("country-toggle", this, &ChooseCountryModal::CountryToggled);
}

// The current one comes first.
void ChooseCountryModal::Initialize(bool calledFromClubPage) {
  calledFromClubPage_ = calledFromClubPage;
  selectedCountry_ = calledFromClubPage ? YRPlayerPrefs::GetString(Prefs::ClubCountry)
                                        : std::string(CurrentUser().countryCode);
  auto entries = ScrollEntries::Empty();
  entries.push_back(Entry(selectedCountry_));
  for (auto& country : OtherCountries(selectedCountry_)) entries.push_back(std::move(country));
  tempCountry_.clear();
  // Has to come before SetData: the new rows take their tick from activeCountry, which is set
  // here.
  CountryToggled(selectedCountry_);
  list->SetData(std::move(entries));
}

void ChooseCountryModal::CountryToggled(const std::string& code) {
  // One copy is for saving; the shared one is for rows that get their data later, as on scrolling.
  tempCountry_ = CountryScrollData::activeCountry = code;
  flag->SetSprite(CountryFlag(code));
  saveBtn->Toggle(code != selectedCountry_);
  for (const auto& row : list->GetScrollItems()) {
    static_cast<CountryScrollItem&>(*row).UpdateToggle(code);
  }
}

void ChooseCountryModal::SaveCountryChange() {
  Click();
  // Stored in both cases, so the club page will next start from a newly chosen country of the
  // player too.
  YRPlayerPrefs::SetString(Prefs::ClubCountry, tempCountry_);
  if (!calledFromClubPage_) {
    auto tell = [](const std::string& code) {
      Network::Send("us", "CC", wire::CountryChange{.countryCode = code});
    };
    The<ProfileManager>().ChangeOwn(&UserData::countryCode, tempCountry_, tell);
  }
  Raise("country-updated", tempCountry_);
  CloseModal(false);
}

}  // namespace game
