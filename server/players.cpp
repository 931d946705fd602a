#include "server/players.h"

#include <algorithm>
#include <ctime>
#include <stdexcept>
#include <vector>

#include "engine/files.h"
#include "server/new_player.h"
#include "wire/formatter.h"

namespace server {
namespace {

struct PlayerFile {
  wire::List<wire::Box<Player>> players;

  static constexpr auto wire = wire::Fields(wire::Field<&PlayerFile::players>("players"));
};

}  // namespace
}  // namespace server

template struct wire::Formatters<wire::Records<server::Player, server::PlayerFile>>;

namespace server {

namespace {

// The text of each player in the file. A file grows beyond what is read as one text.
std::vector<std::string_view> Split(std::string_view text) {
  constexpr int kInList = 2;
  std::vector<std::string_view> players;
  int depth = 0;
  size_t start = 0;
  bool isQuoted = false;
  for (size_t at = 0; at < text.size(); ++at) {
    char sign = text[at];
    if (isQuoted && sign == '\\') {
      ++at;
    } else if (sign == '"') {
      isQuoted = !isQuoted;
    } else if (isQuoted) {
      continue;
    } else if (sign == '{' || sign == '[') {
      if (depth++ == kInList) start = at;
    } else if (sign == '}' || sign == ']') {
      if (--depth == kInList) players.push_back(text.substr(start, at + 1 - start));
    }
  }
  if (depth != 0 || isQuoted || text.empty()) throw std::runtime_error("its end is missing");
  return players;
}

}  // namespace

Players::Players(std::string file) : file_(std::move(file)) {
  auto text = engine::files::Read(file_);
  if (!text) return;
  // Starting without them would write over them.
  try {
    for (std::string_view each : Split(*text)) {
      std::string error;
      Player player;
      if (!wire::FromJson(each, player, &error)) throw std::runtime_error(error);
      players_.emplace_back(std::move(player));
    }
  } catch (const std::exception& error) {
    throw std::runtime_error(file_ + ": " + error.what());
  }
  saved_ = std::move(*text);
}

float Player::EventSecondsLeft() const {
  return static_cast<float>(std::max<int64_t>(eventEnd - std::time(nullptr), 0));
}

const wire::Text& Player::Club() const {
  static const wire::Text none = "";
  return user.userClubData ? user.userClubData->clubCode : none;
}

template <class Test>
Player* Players::FindIf(Test test) {
  for (auto& player : players_) {
    if (player && test(*player)) return player.get();
  }
  return nullptr;
}

Player* Players::Find(std::string_view fbid, std::string_view device) {
  return FindIf([&](const Player& player) {
    return fbid.empty() ? player.user.fbid.empty() && player.device == device
                        : player.user.fbid == fbid;
  });
}

Player* Players::FindById(std::string_view userId) {
  return FindIf([&](const Player& player) { return player.user.userId == userId; });
}

Player* Players::FindByGameCode(std::string_view gameCode) {
  return FindIf([&](const Player& player) { return player.user.gameCode == gameCode; });
}

Player& Players::Add(std::string_view fbid, std::string_view device) {
  Player player{.device = device, .user = NewPlayer(static_cast<int>(players_.size()) + 1)};
  player.user.fbid = fbid;
  return *players_.emplace_back(std::move(player));
}

void Players::Save() {
  PlayerFile stored;
  stored.players = std::move(players_);
  std::string text = wire::ToJson(stored);
  players_ = std::move(stored.players);
  if (text != saved_ && engine::files::Write(file_, text)) saved_ = std::move(text);
}

}  // namespace server
