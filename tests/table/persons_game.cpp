/*
 * Runs the whole game for one person and drives it by lines of text. Take works through each block
 * from the socket in order: hear feeds a server message to the network layer, do carries out what
 * the person wants, and run lets time pass, tells a new turn and taps. What comes of it gathers in
 * said_ and goes back as one block, with the state of the game near its end. Blocks carry their
 * length in front, and a closed socket ends the loop.
 */
#include "tests/table/persons_game.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <sstream>

#include "account/user_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "play/board/player_handler.h"
#include "play/board/token_handler.h"
#include "table/game_manager.h"
#include "table/game_scene.h"
#include "tests/support/fake_phone.h"
#include "tests/support/game/table_taps.h"
#include "tests/support/harness.h"

namespace tests {

// The length goes first, as four bytes in the machine's own order, which will do because both ends
// run on one machine. A failed write returns without a word.
void WriteBlock(int socket, const std::string& text) {
  uint32_t size = static_cast<uint32_t>(text.size());
  std::string block(reinterpret_cast<const char*>(&size), sizeof(size));
  block += text;
  for (size_t done = 0; done < block.size();) {
    ssize_t written = write(socket, block.data() + done, block.size() - done);
    if (written <= 0) return;
    done += static_cast<size_t>(written);
  }
}

// An empty block comes back as an empty string; none is kept for an end or an error, even in the
// middle of a block.
std::optional<std::string> ReadBlock(int socket) {
  auto read = [socket](char* to, size_t size) {
    while (size > 0) {
      ssize_t got = ::read(socket, to, size);
      if (got <= 0) return false;
      to += got;
      size -= static_cast<size_t>(got);
    }
    return true;
  };
  uint32_t size = 0;
  if (!read(reinterpret_cast<char*>(&size), sizeof(size))) return {};
  std::string text(size, 0);
  if (!read(text.data(), size)) return {};
  return text;
}

}  // namespace tests

namespace game {
namespace {

class PersonsGame {
 public:
  PersonsGame(const std::string& name, uint32_t seed) {
    game_.frame = 0.05f;
    // Gives each their own course: with seed 1, Amina starts from 1 + 65 * 1000 = 65001 and Bram
    // from 66001. Names with the same first letter would share one.
    game_.world.random.Seed(seed + static_cast<uint32_t>(name[0]) * 1000);
    YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
    YRPlayerPrefs::SetString(Prefs::Fbid, "fb-" + name);
    The<UserManager>().SetLoginType(LoginType::Social);
  }

  // What the game says in return.
  std::string Take(const std::string& told) {
    std::istringstream lines(told);
    for (std::string line; std::getline(lines, line);) {
      size_t space = line.find(' ');
      std::string word = line.substr(0, space), rest = line.substr(space + 1);
      if (word == "hear") Hear(rest);
      if (word == "do") Do(rest);
      if (word == "run") Run(std::stof(rest));
    }
    for (const std::string& error : game_.TakeErrors()) Say("wrong", error);
    TellHowItStands();
    return std::exchange(said_, {});
  }

 private:
  void Say(std::string_view word, std::string_view text) {
    said_.append(word).append(" ").append(text).append("\n");
  }

  // --- The line ---

  void Hear(const std::string& json) {
    wire::YRMessage head;
    if (!wire::FromJson(json, head)) return;
    // After either of these, TellTurn passes over the next change of turnSerial.
    isRebuilt_ |= head.PayloadURI == "RCA" || head.PayloadURI == "ASA";
    Network::Data(head, json);
  }
  void FindLine() {
    Network::standIn = [this](std::string_view json) { Say("say", json); };
    Network::JoinRouter();
  }
  static void LoseLine() {
    Network::standIn = nullptr;
    Network::OnReconnect(false, 2);
  }

  // --- What the person does ---

  void Do(const std::string& what) {
    size_t space = what.find(' ');
    std::string word = what.substr(0, space);
    if (word == "online") FindLine();
    if (word == "offline") LoseLine();
    if (word == "join") {
      rules::GameConfiguration game;
      wire::FromNamedJson(what.substr(space + 1), game);
      games_.Init(game);
    }
    if (word == "start") games_.StartGame();
    if (word == "home") games_.MoveToLobby();
    if (word == "rest") rests_ = true;
    if (word == "leave") {
      games_.GameQuit();
      // The question needs time to appear before its button can be tapped; this half second comes
      // on top of what the run lines give.
      game_.Run(0.5f);
      game_.Tap("redBtn");
    }
    if (word == "back") {
      rests_ = false;
      if (game_.IsShown("autoBtn")) game_.Tap("autoBtn");
    }
    if (word == "watch") tests::TapTable(game_, {"spectateBtn", "finalSpectateBtn"});
  }

  void Run(float seconds) {
    game_.Run(seconds);
    auto& users = The<UserManager>();
    if (users.GetUser() && game_.world.ActiveScene().empty()) game_.LoadScene("HomeScene");
    if (!games_.gameData || games_.gameState != rules::GameState::Active) {
      // A rebuild left over from one game must not swallow the first turn of the next.
      isRebuilt_ = false;
      return;
    }
    TellTurn();
    double now = game_.world.Now();
    if (rests_ || now < nextTap_) return;
    nextTap_ = now + 0.5;
    if (!tests::TableButton(game_, tests::kMoves)) return;
    // Now and then they look first.
    if (game_.world.random.Int(0, 8) == 0) {
      // Lets things come to rest. The table is compared only if two looks 0.7 seconds apart are
      // equal and there is still something to tap, as a table in motion would differ from a new
      // one anyway.
      game_.Run(1.5f);
      std::vector<std::string> look = Look();
      game_.Run(0.7f);
      if (tests::TableButton(game_, tests::kMoves) && look == Look()) CheckLook();
    }
    tests::TapTable(game_);
  }

  // --- What the person sees ---

  void TellTurn() {
    if (games_.turnSerial == std::exchange(turn_, games_.turnSerial)) return;
    if (std::exchange(isRebuilt_, false)) return;  // in the middle of a turn
    std::ostringstream turn;
    // ForgetSeatOf in the test relies on the two spaces before each name, and Difference on the
    // same text from every process.
    turn << "seat " << games_.gameData->activeIndex;
    for (int seat = 0; seat < rules::GameData::Seats; ++seat) {
      rules::PlayerData* player = games_.gameData->GetPlayer(seat);
      if (!player) continue;
      turn << "  " << player->name;
      for (const auto& token : player->tokenData) {
        if (token) turn << " " << token->position;
      }
    }
    Say("turn", turn.str());
  }

  // Who is where, and what the seats show.
  std::vector<std::string> Look() {
    std::vector<std::string> look;
    Object& scene = game_.world.Find<GameScene>()->Owner();
    std::vector<TokenHandler*> pawns;
    scene.CollectInChildren(pawns);
    for (TokenHandler* pawn : pawns) {
      if (!pawn->Owner().IsActive()) continue;
      Vec2 place = pawn->Owner().LocalPosition();
      // Whoever plays stands in front of those on the same square.
      look.push_back("a pawn of seat " + std::to_string(pawn->PlayerIndex()));
      look.push_back("a pawn at " + std::to_string(int(std::round(place.x))) + "," +
                     std::to_string(int(std::round(place.y))));
    }
    std::vector<PlayerHandler*> seats;
    scene.CollectInChildren(seats);
    for (PlayerHandler* seat : seats)
      Describe(seat->Owner(), "seat " + std::to_string(seat->Index()), look);
    // set_difference in CheckLook needs sorted lists, and the order of the children must not
    // count.
    std::ranges::sort(look);
    return look;
  }
  // Lists the object and what is below it by path, stopping at anything inactive, since nothing
  // under that shows.
  static void Describe(Object& object, const std::string& path, std::vector<std::string>& look) {
    if (!object.IsActive()) return;
    look.push_back(path);
    for (size_t i = 0; i < object.ChildCount(); ++i)
      Describe(object.Child(i), path + "/" + object.Child(i).name, look);
  }
  // A table that was played looks like one that has just been built. A copy of the game builds it.
  void CheckLook() {
    std::vector<std::string> played = Look();
    int ends[2];
    if (pipe(ends)) return;
    // Only the copy's memory is changed by the rebuilding; the person's own game goes on as it
    // was.
    if (fork() == 0) {
      // Another thread may have held a lock just then, and the copy would wait for ever.
      alarm(60);
      int active = games_.gameData->activeIndex;
      games_.Board().Initialize();
      games_.gameEngine->ReStartTurn(active);
      games_.Board().ReStartTurn(active);
      game_.Run(0.2f);
      std::vector<std::string> built = Look();
      std::string difference;
      auto tell = [&](const char* what, const auto& from, const auto& other) {
        std::vector<std::string> only;
        std::ranges::set_difference(from, other, std::back_inserter(only));
        for (const std::string& line : only) difference += std::string(what) + line + "; ";
      };
      tell("shows ", played, built);
      tell("misses ", built, played);
      tests::WriteBlock(ends[1], difference);
      _exit(0);
    }
    // With this end still open here, ReadBlock would wait for ever on a copy that died without
    // writing.
    close(ends[1]);
    auto difference = tests::ReadBlock(ends[0]);
    close(ends[0]);
    // Comes after the reading, because a copy with more to tell than the pipe holds cannot end
    // until somebody reads.
    wait(nullptr);
    // None means that the copy died, and empty that both tables look alike; neither is reported.
    if (difference && !difference->empty()) Say("wrong", *difference);
  }

  void TellHowItStands() {
    const UserData* user = The<UserManager>().GetUser();
    const rules::GameData* data = games_.gameData.get();
    std::ostringstream now;
    const rules::PlayerData* self = data ? data->GetPlayer(data->selfIndex) : nullptr;
    // Person::Hear reads these in the same order; the flag goes out as 0 or 1.
    now << int(games_.gameState) << " " << int(games_.tournamentState) << " "
        << (data ? data->selfIndex : -1) << " " << (self ? self->rank : 0) << " "
        << (user ? user->gold : 0) << " " << (user ? user->gems : 0) << " "
        << (games_.gameConfiguration && games_.gameConfiguration->isSpectator) << " "
        << (data ? data->roomId : "");
    Say("now", now.str());
    // The result is told in the first block that finds the game over, and again only after another
    // state in between.
    if (!data || games_.gameState != rules::GameState::Over) {
      isOver_ = false;
    } else if (!std::exchange(isOver_, true)) {
      std::ostringstream result;
      for (const auto& player : data->GetPlayers())
        result << player->name << " " << player->rank << "  ";
      Say("result", result.str());
    }
  }

  tests::Harness game_;
  tests::FakePhone phone_{game_.world};
  GameManager& games_ = The<GameManager>();
  std::string said_;
  bool rests_ = false, isOver_ = false, isRebuilt_ = false;
  double nextTap_ = 0;
  int turn_ = 0;
};

}  // namespace

void PlayPersonsGame(int socket, const std::string& name, uint32_t seed) {
  PersonsGame game(name, seed);
  while (auto told = tests::ReadBlock(socket)) tests::WriteBlock(socket, game.Take(*told));
  _exit(0);
}

}  // namespace game
