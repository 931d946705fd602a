#pragma once

#include <string>
#include <string_view>

#include "server/clock.h"
#include "server/record_file.h"
#include "server/shop.h"
#include "wire/account/user_payload.h"
#include "wire/competitions/card_bonus.h"
#include "wire/competitions/club_league.h"
#include "wire/competitions/lb_event_play.h"
#include "wire/competitions/league.h"
#include "wire/economy/dice_collection.h"
#include "wire/social/club_donation.h"
#include "wire/social/lobby_chat.h"

namespace server {

// How a player does in the league.
struct LeagueRecord {
  int64_t season = 0;
  int64_t score = 0;  // the coins won in it; stakes don't count
  // The season before.
  int64_t lastSeason = 0;
  wire::LeagueLastResult last;

  static constexpr auto wire = wire::Fields(wire::Field<&LeagueRecord::season>("season"),
                                            wire::Field<&LeagueRecord::score>("score"),
                                            wire::Field<&LeagueRecord::lastSeason>("lastSeason"),
                                            wire::Field<&LeagueRecord::last>("last"));
};

// Somebody who has an account. Add here what the server must remember beyond what the client is
// told at login; it is kept in the file under the key given below.
struct Player {
  wire::Text device;                              // of a guest
  wire::UserPayload user;                         // what the client is told at login
  int64_t bonusTime = 0;                          // Unix time of the next free chest
  wire::List<wire::LobbyChatMessage> lobbyChats;  // not delivered yet, with Unix times
  wire::List<wire::LobbyChatMessage> lastLines;   // that they wrote, with Unix times
  wire::List<wire::Text> islands;                 // bought gem islands, by name
  int64_t minedUntil = 0;                         // Unix time their tub is counted to
  wire::List<wire::Text> clubInvites;             // codes of clubs that want them
  int64_t clubRequestTime = 0;                    // Unix time of the next request
  wire::List<wire::DonationsReceived> donations;  // that they have not seen
  wire::List<wire::DiceReceived> faces;           // from friends, given at the next login
  wire::List<wire::Text> purchases;               // the tokens of what they paid
  int64_t adsUntil = 0;                           // Unix time when their films begin anew
  int64_t questsUntil = 0;                        // Unix time when they get new quests
  int64_t longQuestUntil = 0;                     // the same for the harder one
  wire::Box<wire::CardBonus> dealt;               // the three cards on their table
  int64_t eventEnd = 0;                           // Unix time, of the joined leaderboard event
  int32_t eventPoints = 0;                        // in it
  wire::Text lastEvent;                           // the one that they finished last
  wire::Box<wire::LbEventHistoryAck> lastStandings;
  LeagueRecord league;
  int32_t stake = 0;        // paid for the running game
  int32_t recovery = 0;     // coins that an advertisement wins back from the last game
  int32_t turnedCard = -1;  // of the three; the others may be turned once more
  int32_t chestAds = 0;     // films that chests have offered and that are not paid yet
  int64_t giftTime = 0;     // Unix time of the next daily gifts
  // Unix times of the last gifts to friends, by kind and social id.
  wire::OrderedMap<wire::Text, int64_t> giftsSent = wire::OrderedMap<wire::Text, int64_t>::Empty();
  ShopRecord shop;
  int64_t boostUntil = 0;  // Unix time when their experience counts as usual again
  bool isHidden = false;   // from friends who look who is online

  // Of the club league: how their club did last week, and points that they take along to their next
  // club, with the week in which those count.
  wire::Box<wire::ClubLeagueLastResult> lastClubLeague;
  int32_t takenPoints = 0;
  int64_t takenWeek = 0;

  // More time for the experience booster.
  void Boost(const Clock& clock, int64_t seconds);
  // What one point of experience counts now.
  int XpMultiplier(const Clock& clock) const;
  float EventSecondsLeft(const Clock& clock) const;
  float EventLength() const;
  // The code of their club; empty without one.
  const wire::Text& Club() const;

  static constexpr auto wire = wire::Fields(
      wire::Field<&Player::device>("device"), wire::Field<&Player::user>("user"),
      wire::Field<&Player::bonusTime>("bonusTime"), wire::Field<&Player::lobbyChats>("lobbyChats"),
      wire::Field<&Player::lastLines>("lastLines"), wire::Field<&Player::islands>("islands"),
      wire::Field<&Player::minedUntil>("minedUntil"),
      wire::Field<&Player::clubInvites>("clubInvites"),
      wire::Field<&Player::clubRequestTime>("clubRequestTime"),
      wire::Field<&Player::donations>("donations"), wire::Field<&Player::faces>("faces"),
      wire::Field<&Player::purchases>("purchases"), wire::Field<&Player::adsUntil>("adsUntil"),
      wire::Field<&Player::questsUntil>("questsUntil"),
      wire::Field<&Player::longQuestUntil>("longQuestUntil"), wire::Field<&Player::dealt>("dealt"),
      wire::Field<&Player::eventEnd>("eventEnd"), wire::Field<&Player::eventPoints>("eventPoints"),
      wire::Field<&Player::lastEvent>("lastEvent"),
      wire::Field<&Player::lastStandings>("lastStandings"), wire::Field<&Player::league>("league"),
      wire::Field<&Player::stake>("stake"), wire::Field<&Player::recovery>("recovery"),
      wire::Field<&Player::boostUntil>("boostUntil"), wire::Field<&Player::isHidden>("isHidden"),
      wire::Field<&Player::turnedCard>("turnedCard"), wire::Field<&Player::chestAds>("chestAds"),
      wire::Field<&Player::giftTime>("giftTime"), wire::Field<&Player::giftsSent>("giftsSent"),
      wire::Field<&Player::shop>("shop"), wire::Field<&Player::lastClubLeague>("lastClubLeague"),
      wire::Field<&Player::takenPoints>("takenPoints"),
      wire::Field<&Player::takenWeek>("takenWeek"));
};

// All players, in one file.
class Players {
 public:
  explicit Players(std::string file);

  // By the id of the social network, or a guest by the device. None when there is no such player.
  Player* Find(std::string_view fbid, std::string_view device);
  // Guests have ids, too, but everybody sees those: who says to be a guest is known by the device.
  static bool IsGuest(std::string_view fbid);
  Player* FindById(std::string_view userId);
  Player* FindByGameCode(std::string_view gameCode);
  const wire::List<wire::Box<Player>>& All() const { return players_; }
  // With something of everything.
  Player& Add(std::string_view fbid, std::string_view device);

  // Writes the file when anything changed.
  void Save();

 private:
  template <class Test>
  Player* FindIf(Test test);

  RecordFile file_;
  wire::List<wire::Box<Player>> players_;
};

}  // namespace server
