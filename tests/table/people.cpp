/*
 * Keeps each person's game in a forked process and ties it to the one server that runs in the
 * test. A step moves the clock, writes one block of lines to every living process, then reads one
 * back from each. What a process says goes to the server, and what the server sends waits in told_
 * for the next step. Each Write needs its Read, since a process answers every block once.
 */
#include "tests/table/people.h"

#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <sstream>

#include "engine/crypto.h"
#include "server/chance.h"
#include "tests/table/persons_game.h"

namespace tests {

namespace {

// Messages take up to this long in each direction.
constexpr double kStep = 0.1;

}  // namespace

// --- Their phone ---

// A connection. The server can go on talking to one that is dead.
struct Person::Line final : server::Session {
  Line(server::Server& server, Person& person) : Session(server), person(person) {
    server.Add(*this);
  }
  ~Line() override { server.Remove(*this); }
  void SendText(std::string_view json) override {
    // The server may still hold older lines after a loss it did not notice; only the newest one,
    // while online, passes anything on.
    if (!person.isOnline_ || person.lines_.back().get() != this) return;
    wire::YRMessage head;
    wire::FromJson(json, head);
    if (head.RouterHeader == "hb") return OnBeatAnswered();
    person.told_ += "hear " + std::string(json) + "\n";
  }
  void Close() override {}

  Person& person;
};

Person::Person(People& people, std::string name, server::Player& account)
    : name(std::move(name)),
      people_(people),
      account_(account),
      folder_(TemporaryData::Folder() + "/" + this->name) {
  std::filesystem::create_directories(folder_);
  Launch();
}

Person::~Person() { Kill(); }

void Person::Launch() {
  int sockets[2];
  if (socketpair(AF_UNIX, SOCK_STREAM, 0, sockets)) throw std::runtime_error("no socket pair");
  process_ = fork();
  if (process_ == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    close(sockets[0]);
    // The next process after Restart gets the same folder, so whatever the game keeps there
    // survives Kill.
    setenv("PAWNHALL_DATA", folder_.c_str(), 1);
    game::PlayPersonsGame(sockets[1], name, people_.seed);
    _exit(0);
  }
  close(sockets[1]);
  socket_ = sockets[0];
  FindLine();
}

void Person::LoseLine(bool isNoticed) {
  isOnline_ = false;
  // Replaces the queue instead of adding to it: lines not yet written are lost with the
  // connection.
  told_ = "do offline\n";
  if (isNoticed) lines_.clear();
}

void Person::FindLine() {
  isOnline_ = true;
  lastTurn = people_.clock.Now();
  lines_.push_back(std::make_unique<Line>(people_.server, *this));
  Do("online");
}

void Person::Kill() {
  LoseLine(true);
  if (process_ == 0) return;
  close(socket_);
  kill(process_, SIGKILL);
  waitpid(process_, nullptr, 0);
  process_ = 0;
  told_.clear();
}

void Person::Restart() { Launch(); }

void Person::Join(const rules::GameConfiguration& game) { Do("join " + wire::ToNamedJson(game)); }

// --- Steps ---

void Person::Write() {
  if (process_ == 0) return;
  told_ += "run " + std::to_string(kStep) + "\n";
  WriteBlock(socket_, std::exchange(told_, {}));
}

void Person::Read() {
  if (process_ == 0) return;
  auto told = ReadBlock(socket_);
  if (!told) {
    ADD_FAILURE() << name << "'s game has ended by itself";
    return Kill();
  }
  std::istringstream lines(*told);
  for (std::string line; std::getline(lines, line);) Hear(line);
}

void Person::Hear(const std::string& line) {
  size_t space = line.find(' ');
  std::string word = line.substr(0, space), rest = line.substr(space + 1);
  if (word == "say") {
    if (isOnline_) people_.server.Receive(*lines_.back(), engine::crypto::ToBase64(rest));
  } else if (word == "turn") {
    turns.push_back(rest);
    lastTurn = people_.clock.Now();
  } else if (word == "result") {
    result = rest;
  } else if (word == "wrong") {
    ADD_FAILURE() << name << ": " << rest;
  } else if (word == "now") {
    // The order is that of TellHowItStands; the room comes last because it can be empty.
    std::istringstream(rest) >> now.gameState >> now.tournamentState >> now.self >> now.rank >>
        now.gold >> now.gems >> now.isWatching >> now.room;
  }
}

People::People(uint32_t seed) : server(clock, TemporaryData::Folder()), seed(seed) {
  server::Chance().Seed(seed);
}

People::~People() { all.clear(); }

Person& People::Add(const std::string& name) {
  // PersonsGame stores the same fb- key as its Fbid, so both must change together.
  server::Player& account = server.players.Add("fb-" + name, "");
  account.user.name = name;
  account.user.coins = account.user.gems = 100'000;
  all.push_back(std::unique_ptr<Person>(new Person(*this, name, account)));
  return *all.back();
}

void People::Step() {
  clock.Pass(kStep);
  // All are written to before any is read, so the processes work side by side, while the fixed
  // order of reading gives the server their messages in the same sequence each time.
  for (auto& person : all) person->Write();
  for (auto& person : all) person->Read();
}

void People::Pass(double seconds) {
  // Half a step less absorbs rounding: Pass(1) goes on at 0.9, below 0.95, and stops at about 1.0
  // after ten steps.
  for (double end = clock.Now() + seconds - kStep / 2; clock.Now() < end;) Step();
}

}  // namespace tests
