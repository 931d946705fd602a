#include "tests/robot/robot.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>

#include "server/buddies.h"
#include "server/clubs.h"
#include "server/server.h"
#include "tests/server/hand_clock.h"

namespace tests {
namespace {

double Setting(const char* name, double usual) {
  const char* wanted = std::getenv(name);
  return wanted ? std::atof(wanted) : usual;
}

unsigned Seed() { return static_cast<unsigned>(Setting("SEED", 1)); }

// SEED=7 MINUTES=600 build/robot_test plays that long, in time of the game.
double Seconds() { return 60 * Setting("MINUTES", 1); }

void TellSeen(const Robot& robot) {
  if (!std::getenv("MINUTES")) return;
  for (const std::string& thing : robot.Seen()) std::printf("%s\n", thing.c_str());
}

TEST(Robot, FindsNothingBroken) {
  GameServer server(Robot::kSpeed);
  Robot robot(Seed(), server);
  robot.Play(Seconds());
  TellSeen(robot);
}

// All who have an account become friends and members of one club.
void MakeFriends(GameServer& server) {
  server.Kill();
  {
    HandClock clock;
    server::Server records(clock, GameServer::Folder());
    server::Club& club = *records.clubs.All().front();
    for (const auto& one : records.players.All()) {
      for (const auto& other : records.players.All()) {
        if (one.get() < other.get()) server::Befriend(one->user, other->user);
      }
      if (!one->user.userClubData) server::Enter(records, club, *one, "JO");
    }
    records.players.Save();
    records.clubs.Save();
  }
  server.Start();
}

// The friend plays in a process of its own, since each has just one game.
TEST(Robot, FindsNothingBrokenWithAFriend) {
  GameServer server(Robot::kSpeed);
  pid_t other = fork();
  if (other == 0) {
    std::string phone = TemporaryData::Folder() + "/friend";
    setenv("PAWNHALL_DATA", phone.c_str(), 1);
    Robot robot(Seed() + 1000, server, false);
    robot.Enter();
    robot.Play(Seconds());
    std::fflush(stdout);
    _exit(testing::Test::HasFailure());
  }
  Robot robot(Seed(), server);
  robot.Enter();
  robot.Play(3);
  MakeFriends(server);
  robot.Play(Seconds());
  TellSeen(robot);
  int status = 0;
  waitpid(other, &status, 0);
  EXPECT_EQ(status, 0) << "the friend found something";
}

}  // namespace
}  // namespace tests
