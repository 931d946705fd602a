#include "server/players.h"

#include <stdexcept>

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

template struct wire::Formatters<wire::Records<server::PlayerFile>>;

namespace server {

Players::Players(std::string file) : file_(std::move(file)) {
  auto text = engine::files::Read(file_);
  if (!text) return;
  PlayerFile stored;
  std::string error;
  // Starting without them would write over them.
  if (!wire::FromJson(*text, stored, &error)) throw std::runtime_error(file_ + ": " + error);
  players_ = std::move(stored.players);
  saved_ = std::move(*text);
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
