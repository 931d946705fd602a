/*
 * Drives the window in which a country is picked, for the player or for a club, and checks the
 * flags that codes give. The tests tap countries by name, then look at the save button and at what
 * was sent or stored. The player's choice goes out as a "CC" message, while a club's is kept in a
 * preference and raised as an event.
 */
#include "engine/button.h"
#include "engine/label.h"
#include "engine/scroll_view.h"
#include "foundation/event_data.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "social/country_flag.h"
#include "social/modals.h"
#include "tests/support/game/player.h"
#include "wire/account/profile.h"

namespace game {
namespace {

class CountryTest : public LoggedIn {
 protected:
  void Open(bool calledFromClubPage) {
    modals::OpenCountryChangeModal(calledFromClubPage);
    game.Run(1);
    // Drops what was sent so far, so that a check of `sent` covers only what the test itself
    // causes.
    sent.clear();
  }
  bool CanSave() { return game.Get<Button>("saveBtn").IsEnabled(); }
};

TEST_F(CountryTest, AnotherOneIsSaved) {
  Open(false);
  EXPECT_EQ(game.Find("row").Find("Button/countryName")->Get<Label>()->GetText(), "Netherlands");
  EXPECT_FALSE(CanSave());
  game.Tap("Albania");
  EXPECT_TRUE(CanSave());
  game.Tap("Netherlands");
  EXPECT_FALSE(CanSave()) << "nothing would change";
  game.Tap("Algeria");
  game.Tap("saveBtn");
  EXPECT_EQ(Sent<wire::CountryChange>("CC").countryCode, "DZ");
  EXPECT_EQ(Me().countryCode, "DZ");
}

TEST_F(CountryTest, ThatOfAClubIsNotThePlayers) {
  YRPlayerPrefs::SetString(Prefs::ClubCountry, "BR");
  std::string chosen;
  Listen("country-updated",
         [&](const EventData* data) { chosen = data->As<EventDataStr>()->value; });
  Open(true);
  game.Tap("Albania");
  game.Tap("saveBtn");
  EXPECT_EQ(chosen, "AL");
  EXPECT_EQ(Me().countryCode, "NL");
  EXPECT_TRUE(sent.empty());
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::ClubCountry), "AL");
}

TEST_F(CountryTest, EveryPlayerHasAFlag) {
  EXPECT_FALSE(CountryFlag("NL") == CountryFlag(""));
  // Codes that stand for no country must still give a flag, whatever their form.
  for (const char* nowhere : {"", "??", "zz"}) EXPECT_TRUE(CountryFlag(nowhere)) << nowhere;
}

// The list has a few rows for all countries.
TEST_F(CountryTest, TheLastCountryCanBeReached) {
  Open(false);
  game.Get<ScrollView>("list").SetNormalisedPosition({});
  game.Run();
  game.Tap("Zimbabwe");
  EXPECT_TRUE(CanSave());
}

}  // namespace
}  // namespace game
