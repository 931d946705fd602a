#include "tests/robot/robot.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>
#include <string>

#include "server/buddies.h"
#include "server/chance.h"
#include "server/clubs/clubs.h"
#include "server/dices.h"
#include "server/levels.h"
#include "server/server.h"
#include "tests/server/hand_clock.h"

namespace tests {
namespace {

double Setting(const char* name, double usual) {
  const char* wanted = std::getenv(name);
  return wanted ? std::atof(wanted) : usual;
}

unsigned Seed() { return static_cast<unsigned>(Setting("SEED", 1)); }

// SEED=7 MINUTES=600 build/robot_test plays that long, in time of the game, and says how much
// memory the game takes and which dialogs it has never met.
double Seconds() { return 60 * Setting("MINUTES", 1); }

// In MiB, as the system counts it: "VmRSS:" is now, "VmHWM:" the most so far.
int Memory(const std::string& name) {
  std::ifstream status("/proc/self/status");
  for (std::string word; status >> word;) {
    if (int kibibytes; word == name && status >> kibibytes) return kibibytes / 1024;
  }
  return 0;
}

void TellUnseen(const Robot& robot) {
  if (!std::getenv("MINUTES")) return;
  std::string unseen;
  for (const std::string& file : LayoutFiles("Modals")) {
    std::string name = std::filesystem::path(file).stem();
    if (!robot.Seen().contains(name)) unseen += " " + name;
  }
  std::printf("%d MiB, at most %d MiB; never seen:%s\n", Memory("VmRSS:"), Memory("VmHWM:"),
              unseen.c_str());
  std::fflush(stdout);
}

// What the server has written down becomes something else.
template <class Change>
void Rewrite(GameServer& server, Change change) {
  server.Kill();
  {
    HandClock clock(server.UnixTime());
    server::Server records(clock, GameServer::Folder());
    change(records);
    records.players.Save();
    records.clubs.Save();
  }
  server.Start();
}

// Everything is open to them, and they can pay for it.
void MakeOldHands(server::Server& records) {
  for (const auto& player : records.players.All()) {
    player->user.coins = 5'000'000;
    player->user.gems = 50'000;
    player->user.xp = 20'000;
    player->user.gameStat.Make().gamesPlayed = 100;
  }
}

// Somebody else, who is about to reach the next level, and for whom the server has turned on other
// things.
void MakeStranger(server::Server& records, std::mt19937& random) {
  auto any = [&](int among) { return static_cast<int>(random() % static_cast<unsigned>(among)); };
  server::Chance().Seed(static_cast<uint32_t>(random()));
  for (const auto& player : records.players.All()) {
    wire::UserPayload& user = player->user;
    user.coins = any(2) * 1'000'000 + any(1000);
    user.gems = any(2) * 10'000 + any(100);
    user.xp = server::LevelStart(2 + any(30)) - 1;
    user.isVoiceChatOn = any(2);
    user.appReview = wire::AppReview{.type = 1, .frequency = 1};
    user.kcFixEnabled = any(2);
    user.killChestAutoTimeLeft = static_cast<float>(any(600));
    bool leads =
        user.userClubData && user.userClubData->designation == wire::ClubMemDesignation::LEADER;
    if (!leads && any(3) != 0) user.userClubData = nullptr;
    for (int i = 0; i < 3; ++i) {
      wire::Text dice = server::AnyDiceFace(user).diceId;
      int copies = any(20);
      for (int face = 1; face <= 6; ++face) server::GiveFaces(user, dice, face, copies + any(2));
    }
  }
}

// Every ten minutes somebody else takes over, on another day.
void Play(Robot& robot, GameServer& server) {
  constexpr double kPart = 600;
  std::mt19937 random(Seed());
  for (double played = 0; played < Seconds() && !testing::Test::HasFailure(); played += kPart) {
    if (played > 0) {
      int days = 1 + static_cast<int>(random() % 30);
      robot.StayAway(days, [&] {
        server.Skip(days * 86'400);
        Rewrite(server, [&](server::Server& records) { MakeStranger(records, random); });
      });
    }
    robot.Play(std::min(kPart, Seconds() - played));
    TellUnseen(robot);
  }
}

// All who have an account become friends and members of one club.
void MakeFriends(server::Server& records) {
  server::Club& club = *records.clubs.All().front();
  for (const auto& one : records.players.All()) {
    for (const auto& other : records.players.All()) {
      if (one.get() < other.get()) server::Befriend(one->user, other->user);
    }
    if (!one->user.userClubData) server::Enter(records, club, *one, "JO");
  }
}

TEST(Robot, FindsNothingBroken) {
  GameServer server(true, true);
  Robot robot(Seed(), server);
  // Half of them have played for long.
  if (Seed() % 2 == 0) {
    robot.Enter();
    Rewrite(server, MakeOldHands);
  }
  Play(robot, server);
}

// The friend plays in a process of its own, since each has just one game.
TEST(Robot, FindsNothingBrokenWithAFriend) {
  GameServer server(true);
  pid_t other = fork();
  if (other == 0) {
    std::string phone = TemporaryData::Folder() + "/friend";
    setenv("PAWNHALL_DATA", phone.c_str(), 1);
    server.JoinAsOther();
    Robot robot(Seed() + 1000, server, false);
    robot.Enter();
    robot.Play(Seconds());
    server.LeaveAsOther();
    std::fflush(stdout);
    _exit(testing::Test::HasFailure());
  }
  Robot robot(Seed(), server);
  robot.Enter();
  robot.Play(3);
  Rewrite(server, MakeFriends);
  robot.Play(Seconds());
  TellUnseen(robot);
  int status = 0;
  // The friend may have more to play.
  while (waitpid(other, &status, WNOHANG) == 0) server.Pass(0.1);
  EXPECT_EQ(status, 0) << "the friend found something";
}

}  // namespace
}  // namespace tests
