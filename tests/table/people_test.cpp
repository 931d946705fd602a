// People among people: each plays the whole game in a process of its own, at the real server. One
// of them is disturbed, or leaves; all have to see the same game to its end.
#include <gmock/gmock.h>

#include <cstdlib>

#include "tests/table/people.h"

namespace tests {
namespace {

using rules::GameConfiguration;
using wire::GameMode;
using wire::GameState;
using wire::GameType;
using wire::RoomType;
using wire::TournamentState;

struct Kind {
  const char* name;
  GameType type;
  RoomType room;
  GameMode mode;
  size_t people;
};
constexpr Kind kKinds[] = {
    {"LudoClassic", GameType::Ludo, RoomType::Classic, GameMode::OneVsOne, 2},
    {"LudoQuick", GameType::Ludo, RoomType::Quick, GameMode::FourPlayer, 4},
    {"LudoMaster", GameType::Ludo, RoomType::Master, GameMode::OneVsOne, 2},
    {"LudoArrow", GameType::Ludo, RoomType::Arrow, GameMode::OneVsOne, 2},
    {"LudoQuickArrow", GameType::Ludo, RoomType::QuickArrow, GameMode::FourPlayer, 4},
    {"LudoTeams", GameType::Ludo, RoomType::Quick, GameMode::Teamup, 4},
    {"LudoFriends", GameType::Ludo, RoomType::Quick, GameMode::Private, 3},
    {"Vesko", GameType::Vesko, RoomType::Quick, GameMode::FourPlayer, 4},
    {"VeskoLong", GameType::Vesko, RoomType::VeskoLong, GameMode::OneVsOne, 2},
    {"Snakes", GameType::SnakeAndLadder, RoomType::Classic, GameMode::OneVsOne, 2},
    {"SnakesFriends", GameType::SnakeAndLadder, RoomType::Classic, GameMode::Private, 2},
};

// The order must match kEvents, since the test casts a number to Event and uses it as an index
// there.
enum class Event { None, Leaves, LosesLine, IsKilled, Rests };
constexpr const char* kEvents[] = {"stays", "leaves", "loses the line", "is killed", "rests"};

// SEEDS=100 build/table_test --gtest_filter='*People*' looks for rare faults, from seed FROM on.
int Setting(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

// The parameter is an index into kKinds. A round seats people at a new server, disturbs one of
// them, waits until nobody online is still playing, and compares what the processes told. The
// helpers wait on the clock of People, so their seconds are game time and not real time.
class PeopleAtATable : public testing::TestWithParam<size_t> {
 protected:
  void Sit(const Kind& kind) {
    for (const char* name : {"Amina", "Bram", "Chen", "Dewi"}) {
      if (people->all.size() < kind.people) people->Add(name);
    }
    // gold is 0 until the process has its user, so this waits for every login.
    ASSERT_TRUE(people->Wait([&] { return All([](Person& p) { return p.now.gold > 0; }); }, 20));
    people->Pass(1);
    GameConfiguration game{.gameMode = kind.mode,
                           .gameType = kind.type,
                           .roomType = kind.room,
                           .roomCost = 500,
                           .isRemoteGame = true};
    bool isByCode = kind.mode == GameMode::Private || kind.mode == GameMode::Teamup;
    // They join one at a time, a second apart, so that the room of the first has arrived when the
    // next one needs it. With Teamup, person 0 joins without a code, person 1 with theirs, person
    // 2 again without, and person 3 with that of person 2.
    for (size_t i = 0; i < people->all.size(); ++i) {
      // Each team has a code of its own.
      if (kind.mode == GameMode::Teamup && i == 2) game.roomId = "";
      people->all[i]->Join(game);
      people->Pass(1);
      if (isByCode && game.roomId.empty()) game.roomId = people->all[i]->now.room;
    }
    if (kind.mode == GameMode::Private) people->all[0]->Start();
    ASSERT_TRUE(people->Wait(
        [&] { return All([](Person& p) { return p.now.gameState == int(GameState::Active); }); },
        60));
  }
  template <class Test>
  bool All(Test test) {
    return std::ranges::all_of(people->all, [&](auto& person) { return test(*person); });
  }

  // At any moment, for any time.
  void Disturb(Event event, Person& person) {
    WaitForEnd(chance.Float(5, 150));
    if (event == Event::None || IsOver()) return;
    float pause = chance.Float(0.5f, 40);
    switch (event) {
      case Event::Leaves:
        return person.Leave();
      case Event::LosesLine:
        // When this goes unnoticed, the old session stays with the server next to the new one that
        // FindLine opens.
        person.LoseLine(chance.Int(0, 2) == 0);
        WaitForEnd(pause);
        return person.FindLine();
      case Event::IsKilled:
        person.Kill();
        WaitForEnd(pause);
        return person.Restart();
      default:
        person.Rest();
        WaitForEnd(pause);
        return person.ComeBack();
    }
  }

  // A result stays once told, while somebody who left in the middle has none and is known by the
  // inactive game.
  static bool HasEnded(const Person& person) {
    return !person.result.empty() || person.now.gameState == int(GameState::InActive);
  }
  // Whoever is offline is left out, so a pause in Disturb is cut short when all the others have
  // finished.
  bool IsOver() {
    return All([](Person& person) { return !person.IsOnline() || HasEnded(person); });
  }
  // Nobody waits longer than a turn can last.
  Person* WhoStandsStill() {
    // Counted from the last turn told. FindLine sets lastTurn too, so somebody who comes back gets
    // the full time again.
    constexpr double kLongest = 100;
    for (auto& person : people->all) {
      if (!person->IsOnline() || HasEnded(*person)) continue;
      if (people->clock.Now() > person->lastTurn + kLongest) return person.get();
    }
    return nullptr;
  }
  // Returns just as well when somebody stands still or the time runs out, without failing;
  // ExpectSameGame looks again and reports it.
  void WaitForEnd(double atMost) {
    people->Wait([&] { return IsOver() || WhoStandsStill(); }, atMost);
  }

  // Empty when both saw the same turns, otherwise the first place where they part. With A B C
  // against A B, mismatch stops at C and at the end of the other: after 2 turns one saw C and the
  // other saw no more.
  static std::string Difference(const Person& one, const Person& other) {
    auto [a, b] = std::ranges::mismatch(one.turns, other.turns);
    auto tell = [](const Person& person, auto turn) {
      return "\n  " + person.name + (turn == person.turns.end() ? " saw no more" : " saw " + *turn);
    };
    if (a == one.turns.end() && b == other.turns.end()) return "";
    return "after " + std::to_string(a - one.turns.begin()) + " turns" + tell(one, a) +
           tell(other, b);
  }

  // The others hear of it at different moments of their turns.
  void ForgetSeatOf(const Person& leaver, int seat) {
    // Turns of the leaver's own seat go entirely, from everybody's list; from the other turns only
    // the leaver's pawns are cut out.
    for (auto& person : people->all) {
      std::erase_if(person->turns, [&](const std::string& turn) {
        return turn.starts_with("seat " + std::to_string(seat));
      });
      for (std::string& turn : person->turns) {
        // Players are set apart by two spaces, their pawns by one. In "seat 1  Amina 1 2 3 4  Bram
        // 5 6 7 8" Amina starts at 6 and Bram at 21, so 15 characters go. The last player is cut
        // to the end of the line, and a turn without the name stays as it is.
        size_t from = turn.find("  " + leaver.name), end = turn.find("  ", from + 2);
        if (from != turn.npos) turn.erase(from, end == turn.npos ? end : end - from);
      }
    }
  }

  // seat is the one held before the event, since the view may have lost it by now. Everyone
  // undisturbed must match the first such person turn by turn; the disturbed one need only have
  // seen some of those turns, in the same order.
  void ExpectSameGame(Event event, const Person& disturbed, int seat) {
    if (event == Event::Leaves) ForgetSeatOf(disturbed, seat);
    if (Person* person = WhoStandsStill()) {
      FAIL() << person->name << " stands still after " << person->turns.size() << " turns, "
             << person->turns.back();
    }
    const Person* witness = nullptr;
    for (auto& person : people->all) {
      bool hasLeft = person.get() == &disturbed && event == Event::Leaves;
      EXPECT_EQ(person->now.gold, person->Account().coins) << person->name;
      EXPECT_EQ(person->now.gems, person->Account().gems) << person->name;
      if (hasLeft) continue;
      // The lobby has nothing to go back to when the game has ended.
      bool mayMissIt = person.get() == &disturbed && event == Event::IsKilled;
      EXPECT_TRUE(mayMissIt || !person->result.empty()) << person->name << " saw no result";
      if (person.get() == &disturbed) continue;
      if (!witness) witness = person.get();
      EXPECT_EQ(person->result, witness->result);
      EXPECT_EQ(Difference(*person, *witness), "");
    }
    // Somebody who was away has missed some turns, and saw no others.
    auto next = witness->turns.begin();
    for (const std::string& turn : disturbed.turns) {
      // The others may not have come so far when somebody leaves.
      if (event == Event::Leaves && &turn == &disturbed.turns.back()) break;
      // The search goes on from the last match, so the order counts. With A B C D at the witness,
      // A D passes but A D B fails: there is no B from D on, and the message says after 3 turns.
      auto seen = std::find(next, witness->turns.end(), turn);
      if (seen == witness->turns.end()) {
        ADD_FAILURE() << disturbed.name << " saw " << turn << "\n  after "
                      << next - witness->turns.begin() << " turns";
        break;
      }
      next = seen;
    }
  }

  std::unique_ptr<People> people;
  // Drawn from for the disturbance, apart from the server's own chance, so its draws do not shift
  // those of the server.
  engine::Random chance;
};

// In five seeds everything happens once, in twenty to each of four people.
TEST_P(PeopleAtATable, SeeTheSameGame) {
  int from = Setting("FROM", 1), seeds = Setting("SEEDS", 1);
  for (int seed = from; seed < from + seeds; ++seed) {
    // Seed 7 with kind 1, LudoQuick, gives 8 % 5 = 3, is killed; below, 7 / 5 = 1 picks Bram.
    auto event = Event((size_t(seed) + GetParam()) % std::size(kEvents));
    // Without this the next People would be built while the last still has its processes and its
    // server.
    people.reset();
    people = std::make_unique<People>(seed);
    chance.Seed(seed);
    ASSERT_NO_FATAL_FAILURE(Sit(kKinds[GetParam()]));
    Person& disturbed = *people->all[size_t(seed) / std::size(kEvents) % people->all.size()];
    SCOPED_TRACE(testing::Message()
                 << "seed " << seed << ", " << disturbed.name << " " << kEvents[int(event)]);
    int seat = disturbed.now.self;
    Disturb(event, disturbed);
    WaitForEnd(7200);
    // Gives the last messages time to reach every view before the comparison.
    people->Pass(3);
    ExpectSameGame(event, disturbed, seat);
  }
}

// The name of the kind becomes part of the test's name, where googletest allows only letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(All, PeopleAtATable, testing::Range(size_t{0}, std::size(kKinds)),
                         [](const auto& info) { return kKinds[info.param].name; });

// Four people and four bots. Two of the people come into the final, and the others watch it.
class PeopleInATournament : public testing::Test {
 protected:
  void PlayToTheFinal(uint32_t seed) {
    // Both lists point into the old People, so they are emptied before it goes.
    finalists.clear();
    watchers.clear();
    people.reset();
    people = std::make_unique<People>(seed);
    for (const char* name : {"Amina", "Bram", "Chen", "Dewi"}) people->Add(name);
    ASSERT_TRUE(people->Wait([&] { return All([](Person& p) { return p.now.gold > 0; }); }, 20));
    people->Pass(1);
    for (auto& person : people->all) {
      person->Join({.gameMode = GameMode::OneVsOne,
                    .gameType = GameType::Ludo,
                    .roomType = RoomType::Classic,
                    .matchType = wire::MatchType::Tournament,
                    .roomCost = 500,
                    .isRemoteGame = true});
      people->Pass(0.5);
    }
    ASSERT_TRUE(people->Wait([&] {
      return All([](Person& p) { return p.now.tournamentState == int(TournamentState::Finals); });
    }));
    people->Pass(2);
    // Whoever has an active game by now plays the final; the others are to watch it.
    for (auto& person : people->all) {
      (person->now.gameState == int(GameState::Active) ? finalists : watchers)
          .push_back(person.get());
    }
    ASSERT_EQ(finalists.size(), 2u);
    for (Person* watcher : watchers) {
      for (int i = 0; i < 15 && !watcher->now.isWatching; ++i) {
        watcher->Watch();
        people->Pass(1);
      }
      EXPECT_TRUE(watcher->now.isWatching) << watcher->name;
    }
  }
  template <class Test>
  bool All(Test test) {
    return std::ranges::all_of(people->all, [&](auto& person) { return test(*person); });
  }

  std::unique_ptr<People> people;
  std::vector<Person*> finalists, watchers;
};

TEST_F(PeopleInATournament, WatchTheFinalToItsEnd) {
  auto isOver = [](Person& person) {
    return person.now.tournamentState != int(TournamentState::Finals);
  };
  int from = Setting("FROM", 1), seeds = Setting("SEEDS", 1);
  for (int seed = from; seed < from + seeds; ++seed) {
    SCOPED_TRACE(testing::Message() << "seed " << seed);
    ASSERT_NO_FATAL_FAILURE(PlayToTheFinal(seed));
    // One gives up, or loses the line.
    people->Pass(30);
    // Seed 1, the default, gives up; with even seeds the line is gone for 20 seconds, and the
    // server learns of it at once.
    if (seed % 2 == 1) {
      finalists[1]->Leave();
    } else {
      finalists[1]->LoseLine(true);
      people->Pass(20);
      finalists[1]->FindLine();
    }
    people->Pass(5);
    for (Person* watcher : watchers) EXPECT_TRUE(watcher->now.isWatching) << watcher->name;

    // The other one leaves when all their pawns are home.
    Person& first = *finalists[0];
    int64_t before = first.Account().coins;
    people->Wait([&] { return first.now.rank > 0 || isOver(first); });
    // Read before leaving, after which the rank may be 0 for want of game data.
    int place = first.now.rank;
    if (!isOver(first)) {
      first.Leave();
      people->Pass(5);
      // Both sides are yes or no: places 1 to 3 must bring coins, and a lower place must not.
      EXPECT_EQ(first.Account().coins > before, place <= 3) << "the prize of place " << place;
    }
    EXPECT_TRUE(people->Wait([&] { return All(isOver); })) << "it stands still";
    people->Pass(5);
    for (auto& person : people->all) {
      EXPECT_EQ(person->now.gold, person->Account().coins) << person->name;
      EXPECT_EQ(person->now.gems, person->Account().gems) << person->name;
    }
    // Stricter than isOver, which accepts any state but Finals: the watchers must have come to
    // Over itself.
    for (Person* watcher : watchers)
      EXPECT_EQ(watcher->now.tournamentState, int(TournamentState::Over)) << watcher->name;
  }
}

}  // namespace
}  // namespace tests
