/*
 * Keeps the accounts in memory and in one record file. The constructor reads them and fills in
 * missing social ids, on which Find and IsGuest rely. Lookups walk the list and return the first
 * match or null. Changes to players happen in memory and are written by Save.
 */
#include "server/players.h"

#include <algorithm>

#include "server/new_player.h"
#include "wire/formatter.h"

template struct wire::Formatters<
    wire::Records<server::LeagueRecord, server::ShopRecord, server::Player>>;

namespace server {

// There is no social network here, so guests get an id of this server's own: buddies and chats need
// one.
const std::string kGuestId = "guest-";

Players::Players(std::string file)
    : file_(std::move(file), "players"), players_(file_.Read<Player>()) {
  for (auto& player : players_) {
    if (player->user.fbid.empty()) player->user.fbid = kGuestId + player->user.userId;
  }
}

void Player::Boost(const Clock& clock, int64_t seconds) {
  // A running boost is prolonged, an expired one starts from now. At time 1000, 300 more seconds
  // turn 1600 into 1900, but 400 into 1300.
  boostUntil = std::max(boostUntil, clock.UnixSeconds()) + seconds;
}

int Player::XpMultiplier(const Clock& clock) const {
  constexpr int kBoosted = 4;
  return clock.SecondsUntil(boostUntil) > 0 ? kBoosted : 1;
}

float Player::EventSecondsLeft(const Clock& clock) const {
  return static_cast<float>(clock.SecondsUntil(eventEnd));
}

float Player::EventLength() const {
  return user.lbEventInfo && user.lbEventInfo->time ? user.lbEventInfo->time->maxDuration : 0;
}

const wire::Text& Player::Club() const {
  // Static, because a reference to it is returned.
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
    // Without an id only guests match, so an account with a social id isn't found by its device
    // alone. A guest's own id, when given, is compared like any other.
    return fbid.empty() ? player.user.fbid.starts_with(kGuestId) && player.device == device
                        : player.user.fbid == fbid;
  });
}

bool Players::IsGuest(std::string_view fbid) { return fbid.empty() || fbid.starts_with(kGuestId); }

Player* Players::FindById(std::string_view userId) {
  return FindIf([&](const Player& player) { return player.user.userId == userId; });
}

Player* Players::FindByGameCode(std::string_view gameCode) {
  return FindIf([&](const Player& player) { return player.user.gameCode == gameCode; });
}

Player& Players::Add(std::string_view fbid, std::string_view device) {
  if (std::max(fbid.size(), device.size()) > kLongestId) throw std::runtime_error("a long id");
  // Starts behind the present count, 4 when there are three players, and the loop passes over ids
  // that are taken.
  int number = static_cast<int>(players_.size()) + 1;
  while (FindById(std::to_string(number))) ++number;
  Player player{.device = device, .user = NewPlayer(number)};
  // Derived from the user id, so it is as unique as that.
  player.user.fbid = fbid.empty() ? kGuestId + player.user.userId : fbid;
  return *players_.emplace_back(std::move(player));
}

bool Players::Save() { return file_.Write(players_); }

}  // namespace server
