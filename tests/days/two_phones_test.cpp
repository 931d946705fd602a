#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <set>
#include <sstream>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/collection/dice_order.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "social/friends_manager.h"
#include "tests/days/busy_life.h"
#include "wire/economy/dice_cards.h"

// One player with two phones. Whatever they did on the other one, each shows what the server has
// written down, and what a phone shows that has never seen the account before.
namespace game {
namespace {

// "3 d 12 h", "Ends in 59 minutes", "2 horas".
bool TellsTime(const std::string& text) {
  static const std::set<std::string> units{
      "d",       "h",       "m",   "s",    "day",  "days",  "hour",   "hours",   "minute",
      "minutes", "seconds", "día", "días", "hora", "horas", "minuto", "minutos", "segundos"};
  std::istringstream words(text);
  for (std::string number, word; words >> word; number = word) {
    bool isNumber = !number.empty() && std::isdigit(static_cast<unsigned char>(number.back()));
    if (isNumber && units.contains(word)) return true;
  }
  return false;
}

class TwoPhones : public testing::Test, public BusyLife {
 protected:
  TwoPhones() {
    fbid = "fb-1";
    UsePhone("first");
    Begin();
    Enrich();
  }

  void DoMuch() {
    PlayGame(GameFor(wire::GameMode::OneVsOne), false);
    Leave();
    for (int i = 0; i < 8; ++i) {
      const Screen& screen = screens[Any(screens.size())];
      told += ", " + std::string(screen.name);
      screen.open();
      Pass(1);
      for (int taps = 0; taps < 3 && IsInLobby(); ++taps) TapAny();
      if (IsInLobby()) AskAny();
      Leave();
    }
    Pass(3);
    Leave();
  }
  // What each phone keeps for itself: its settings, and what it has shown.
  void BeLikeNew() {
    The<LocaleManager>().UpdateCurrLang(language_);
    for (auto setting : {Prefs::Vibration, Prefs::Sound, Prefs::ChatOption, Prefs::Notification,
                         Prefs::HideOnlineStatus}) {
      YRPlayerPrefs::DeleteKey(setting);
    }
    const auto& known = The<ConfigManager>().GetDiceCollectionConfig();
    for (const auto& [dice, info] : known.basicDices) SetNewDice(dice, false);
    for (const auto& [dice, info] : known.craftDices) SetNewDice(dice, false);
    for (auto shown : {Prefs::BigBetGame, Prefs::KTMRewardAnimShown, Prefs::KillChestTutorialShown})
      YRPlayerPrefs::SetBool(shown, true);
    YRPlayerPrefs::Flush();
  }
  void Take(const std::string& name) {
    told += "; " + name + " phone";
    CloseGame();
    UsePhone(name);
    OpenGame();
    BeLikeNew();
    // Its first lessons would cover everything.
    CloseGame();
    OpenGame();
    Pass(5);
    Leave();
  }

  // The texts on all screens, but for times, and for clubs, whose members live on.
  std::multiset<std::string> Look() {
    // Their file is read meanwhile, and a busy disk is slower than this clock.
    auto areFriendsKnown = [] { return usleep(1000) == 0 && The<FriendsManager>().IsLoaded(); };
    PassUntil(areFriendsKnown, 600);
    BeLikeNew();
    phone->frame = 0.1f;
    std::multiset<std::string> seen;
    for (const Screen& screen : screens) {
      if (std::string_view(screen.name).starts_with("club")) continue;
      screen.open();
      Pass(2);
      // What a club member gives is told once, on the phone that is open.
      PassUntil([&] { return !phone->IsShown("donationInfos"); });
      for (const std::string& text : phone->Texts()) {
        if (!TellsTime(text)) seen.insert(std::string(screen.name) + ": " + text);
      }
      Leave();
    }
    phone->frame = 0.05f;
    return seen;
  }
  // The phone in use must look like a new one.
  void Check() {
    SCOPED_TRACE(told);
    EXPECT_EQ(WrongBelongings(), "");
    double now = clock.UnixTime();
    auto here = Look();
    EXPECT_EQ(WrongBelongings(), "");
    Take("new " + std::to_string(++phones_));
    // Others must not have won more games meanwhile.
    auto turnBack = [&] {
      clock.start -= clock.UnixTime() - now;
      SetPhoneClock();
    };
    turnBack();
    Sleep(1);
    Pass(5);
    Leave();
    turnBack();
    auto there = Look();
    std::vector<std::string> onlyHere, onlyThere;
    std::ranges::set_difference(here, there, std::back_inserter(onlyHere));
    std::ranges::set_difference(there, here, std::back_inserter(onlyThere));
    EXPECT_EQ(onlyHere, onlyThere);
  }

  const char* language_ = "en";

 private:
  int phones_ = 0;
};

TEST_F(TwoPhones, ShowTheSameAfterAStart) {
  DoMuch();
  Take("second");
  Enrich();
  DoMuch();
  Take("first");
  Check();
}

TEST_F(TwoPhones, ShowTheSameAfterASleep) {
  // Nothing of what the screens have shown may stay.
  Look();
  PlayElsewhere([this] {
    for (int i = 0; i < 30; ++i) AskAny();
  });
  Pass(5);
  Leave();
  Check();
}

TEST_F(TwoPhones, ShowTheSameInAnotherLanguage) {
  Look();
  language_ = "es";
  Check();
}

}  // namespace
}  // namespace game
