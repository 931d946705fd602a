#pragma once

#include <string>
#include <string_view>

#include "wire/account/user_payload.h"
#include "wire/social/lobby_chat.h"

namespace server {

// Somebody who has an account. Add here what the server must remember beyond what the client is
// told at login; it is kept in the file under the key given below.
struct Player {
  wire::Text device;                              // of a guest
  wire::UserPayload user;                         // what the client is told at login
  int64_t bonusTime = 0;                          // Unix time of the next free chest
  wire::List<wire::LobbyChatMessage> lobbyChats;  // not delivered yet, with Unix times

  static constexpr auto wire = wire::Fields(
      wire::Field<&Player::device>("device"), wire::Field<&Player::user>("user"),
      wire::Field<&Player::bonusTime>("bonusTime"), wire::Field<&Player::lobbyChats>("lobbyChats"));
};

// All players, in one file.
class Players {
 public:
  explicit Players(std::string file);

  // By the id of the social network, or a guest by the device. None when there is no such player.
  Player* Find(std::string_view fbid, std::string_view device);
  Player* FindById(std::string_view userId);
  Player* FindByGameCode(std::string_view gameCode);
  // With something of everything.
  Player& Add(std::string_view fbid, std::string_view device);

  // Writes the file when anything changed.
  void Save();

 private:
  template <class Test>
  Player* FindIf(Test test);

  const std::string file_;
  wire::List<wire::Box<Player>> players_;
  std::string saved_;
};

}  // namespace server
