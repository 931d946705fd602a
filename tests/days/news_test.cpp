#include <gtest/gtest.h>

#include <algorithm>

#include "foundation/modal_manager.h"
#include "net/network.h"
#include "server/levels.h"
#include "tests/days/busy_life.h"

// The server tells news again when it never heard that they arrived. The player then sees and owns
// just what they would without that, whether or not they had looked at them in between.
namespace game {
namespace {

struct News {
  const char* name;
  void (*happen)(server::Player& me);
  // What asks for them while the game is open; a login otherwise.
  const char* question = nullptr;
};

void EndEvent(server::Player& me) {
  me.user.lbEventId = "wins_1";
  me.eventPoints = 1'000;
  me.eventEnd = 1;
}
void EndLeague(server::Player& me) {
  me.user.leagueEnabled = true;
  me.user.league = wire::League::Gold;
  me.league.score = 5'000'000;
  --me.league.season;
}
void EndClubLeague(server::Player& me) {
  me.user.clubLeagueResult = wire::ClubLeagueResult{.gems = 1, .coins = 100};
}
void EndQuest(server::Player& me) {
  me.user.questData->quest1 = wire::QuestItem{.id = "win_3", .progress = 3};
}
void GetDonation(server::Player& me) {
  me.user.coins += 5;
  me.donations.push_back({.type = 6, .coins = 5});
}

constexpr News kNews[] = {
    {"an event", EndEvent},
    {"an event, awake", EndEvent, "LR"},
    {"a league", EndLeague},
    {"a league, awake", EndLeague, "LM"},
    {"a club's league", EndClubLeague},
    {"a club's league, awake", EndClubLeague, "CLM"},
    {"a quest", EndQuest},
    {"a quest, awake", EndQuest, "PR"},
    {"a level",
     [](server::Player& me) { me.user.xp = server::LevelStart(server::LevelAt(me.user.xp) + 1); }},
    {"a face",
     [](server::Player& me) {
       me.user.gameBuddy["fb-2"] = "2:Bram:1";
       me.faces.push_back({.senderFbId = "fb-2", .DiceId = "5", .FaceId = 6});
     }},
    {"a donation", GetDonation, "PR"},
};

enum class Told { kOnce, kTwiceUnseen, kTwiceSeen };

struct Outcome {
  std::vector<std::string> dialogs;
  std::string belongings;
};

Outcome Hear(const News& news, Told told) {
  BusyLife life;
  life.Begin();
  // So that no chest completes the first dice, which waits for the player once its news are lost.
  life.Account().user.diceData.clear();
  life.Sleep(1);
  life.Pass(3);
  life.GoHome();

  Outcome outcome;
  auto look = [&] {
    for (int i = 0; i < 3; ++i) {
      // That one has no ear for the back key.
      Object* top = life.TopDialog();
      if (top && top->name == "DiceReceiveModal(Clone)") {
        outcome.dialogs.push_back(top->name);
        The<ModalManager>().CloseTopModal();
      }
      std::ranges::copy(life.CloseDialogs(), std::back_inserter(outcome.dialogs));
      life.Pass(3);
    }
  };
  server::Player& me = life.Account();
  news.happen(me);
  life.diesAtNews = told != Told::kOnce;
  news.question ? Network::Send("us", news.question, me.user.lbEventId) : life.Sleep(1);
  life.Pass(3);
  EXPECT_FALSE(life.diesAtNews) << "there were no news";
  if (told != Told::kTwiceUnseen) look();
  life.Sleep(1);
  life.Pass(3);
  look();
  EXPECT_EQ(life.WrongBelongings(), "");
  outcome.belongings = wire::ToJson(wire::UserPayload{
      .coins = me.user.coins, .gems = me.user.gems, .diceData = me.user.diceData});
  return outcome;
}

TEST(News, ThatComeTwiceCountOnce) {
  for (const News& news : kNews) {
    SCOPED_TRACE(news.name);
    Outcome once = Hear(news, Told::kOnce);
    EXPECT_FALSE(once.dialogs.empty());
    for (Told told : {Told::kTwiceUnseen, Told::kTwiceSeen}) {
      SCOPED_TRACE(told == Told::kTwiceSeen ? "seen in between" : "still unseen");
      Outcome twice = Hear(news, told);
      EXPECT_EQ(twice.dialogs, once.dialogs);
      EXPECT_EQ(twice.belongings, once.belongings);
    }
  }
}

}  // namespace
}  // namespace game
