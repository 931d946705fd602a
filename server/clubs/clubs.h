#pragma once

#include <string>
#include <string_view>

#include "server/players.h"
#include "server/record_file.h"
#include "wire/social/club.h"
#include "wire/social/club_chat.h"
#include "wire/social/club_join.h"

namespace server {

class Server;
struct Season;

// A club and what belongs to it. Players who are in it name it in their membership; besides them it
// has rivals.
struct Club {
  wire::ClubData data;  // as its leaders set it; Describe adds what follows from the members
  wire::List<wire::Box<wire::MemberData>> rivals;
  wire::List<wire::Box<wire::ClubJoinRequests>> requests;
  wire::List<wire::ClubChatMessage> lines;  // its feed, the oldest one first
  wire::ClubLeague league = wire::ClubLeague::Bronze;
  int64_t week = 0;  // of the club league; its points belong to that

  template <class T>
  static constexpr auto wire = wire::Fields(wire::Field<&T::data>("data"),
                                            wire::Field<&T::rivals>("rivals"),
                                            wire::Field<&T::requests>("requests"),
                                            wire::Field<&T::lines>("lines"),
                                            wire::Field<&T::league>("league"),
                                            wire::Field<&T::week>("week"));
};

// All clubs, in one file. The first ones belong to rivals alone.
class Clubs {
 public:
  explicit Clubs(std::string file);

  // None when there is no such club.
  Club* Find(std::string_view code);
  const wire::List<wire::Box<Club>>& All() const { return clubs_; }
  // Gives it a code of its own.
  Club& Add(wire::ClubData data);
  void Remove(std::string_view code);
  size_t Size() const { return file_.Size(); }  // of the file
  // Writes the file when anything changed.
  void Save();

 private:
  RecordFile file_;
  wire::List<wire::Box<Club>> clubs_;
};

// The player's club; none without one.
Club* ClubOf(Server& server, const Player& player);
// The player as others in the club see them. They must be in one.
wire::MemberData MemberOf(const Player& player);
// With all members, and their points and donations.
wire::ClubData Describe(Server& server, const Club& club);
wire::ClubData Describe(Server& server, const Club& club, const Season& week);
// How many members are online.
int CountThere(Server& server, const Club& club);
// Tells them all.
void ShowThere(Server& server, const Club& club);

// Somebody joins: a player, or who has no account. `how` tells the others about it: "JO", or
// "JO:" and who took them in.
void Enter(Server& server, Club& club, Player& player, const std::string& how);
void Enter(Server& server, Club& club, wire::MemberData rival, const std::string& how);
// A leader has accepted who asked to join. False when they are in a club by now.
bool TakeIn(Server& server, Club& club, const wire::Text& gameCode, const std::string& leader);
// Whoever wants to join waits for a leader.
void Queue(Server& server, Club& club, const wire::ClubJoinRequests& request);

}  // namespace server
