#pragma once

#include <set>
#include <string>
#include <string_view>

#include "server/clock.h"
#include "server/clubs/club_league.h"
#include "server/clubs/club_life.h"
#include "server/clubs/clubs.h"
#include "server/players.h"
#include "server/server_key.h"
#include "server/session.h"
#include "server/table/tables.h"

namespace server {

// A game server: the peer of every client. It speaks the real protocol, and knows the messages that
// have a handler; see "server/handlers.h". How messages come and go is up to its sessions.
class Server {
 public:
  Server(Clock& clock, const std::string& folder);

  // Where the players and the key are kept.
  const std::string folder;
  Clock& clock;
  ServerKey key;
  Players players;
  Clubs clubs;
  Tables tables;
  ClubLife clubLife;
  ClubLeague clubLeague;
  // Accounts cost nothing, and each of them is kept and counted among the others for ever.
  Pace newcomers{10, 1'000};
  // Whether it has offers for a time: for new players, and sales.
  bool hasOffers = false;

  // A client came or went.
  void Add(Session& session);
  void Remove(Session& session);
  // A frame that the client sent.
  void Receive(Session& session, std::string_view frame);
  // Before clients hear what has happened, it is kept: they may rely on it though the server is
  // killed. When there is much of it that takes too long, and happens some seconds later. All that
  // is told is numbered, so that what many are told at once is kept once.
  int64_t Tell() { return ++told_; }
  void Keep(int64_t told);
  // Shows all clients that the server is there.
  void Beat();

  // The session now belongs to this player. Any other one of theirs is told so, and ends. But when
  // their device has opened the other one later, this one was given up, and its login comes late:
  // then it ends itself.
  void LogIn(Session& session, Player& player);
  // None when the player is not connected.
  Session* Find(std::string_view userId) const;

 private:
  void LogOut(Session& session);
  void Save();
  void SaveSoon();

  Timers timers_;
  std::set<Session*> sessions_;
  bool savingSoon_ = false;
  int64_t told_ = 0, kept_ = 0;
  int64_t opened_ = 0;
};

}  // namespace server
