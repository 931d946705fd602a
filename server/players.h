#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "server/clock.h"
#include "server/record_file.h"
#include "server/shop.h"
#include "wire/account/user_payload.h"
#include "wire/competitions/club_league.h"
#include "wire/competitions/lb_event_play.h"
#include "wire/competitions/league.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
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

  template <class T>
  static constexpr auto wire = wire::Fields(wire::Field<&T::season>("season"),
                                            wire::Field<&T::score>("score"),
                                            wire::Field<&T::lastSeason>("lastSeason"),
                                            wire::Field<&T::last>("last"));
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
  int32_t invited = 0;      // newcomers whom they were paid for
  int32_t inviteGems = 0;   // brought by those; theirs once their phone hears of it
  int32_t turnedCard = -1;  // of the three; the others may be turned once more
  int32_t chestAds = 0;     // films that chests have offered and that are not paid yet
  int64_t giftTime = 0;     // Unix time of the next daily gifts
  // Unix times of the last gifts to friends, by kind and social id.
  wire::OrderedMap<wire::Text, int64_t> giftsSent = wire::OrderedMap<wire::Text, int64_t>::Empty();
  ShopRecord shop;
  int64_t boostUntil = 0;  // Unix time when their experience counts as usual again
  // Their phones on which they hide from friends who look who is online. Those say nothing at all.
  wire::List<wire::Text> hiddenOn;

  // Of the club league: how their club did last week, and points that they take along to their next
  // club, with the week in which those count.
  wire::Box<wire::ClubLeagueLastResult> lastClubLeague;
  int32_t takenPoints = 0;
  int64_t takenWeek = 0;

  // Not kept in the file.
  Pace questions{0.02, 200};     // all that they ask of the server
  Pace talk{0.5, 200};           // what others hear
  Pace guesses{10, 10};          // codes of tables
  Pace recoveries{60 * 60, 10};  // advertisements for lost games
  // Of quests' chests that must be sent again; the next one is last.
  std::vector<wire::ChestRewardData> lostFaces;

  // More time for the experience booster.
  void Boost(const Clock& clock, int64_t seconds);
  // What one point of experience counts now.
  int XpMultiplier(const Clock& clock) const;
  float EventSecondsLeft(const Clock& clock) const;
  float EventLength() const;
  // The code of their club; empty without one.
  const wire::Text& Club() const;

  template <class T>
  static constexpr auto wire = wire::Fields(
      wire::Field<&T::device>("device"), wire::Field<&T::user>("user"),
      wire::Field<&T::bonusTime>("bonusTime"), wire::Field<&T::lobbyChats>("lobbyChats"),
      wire::Field<&T::lastLines>("lastLines"), wire::Field<&T::islands>("islands"),
      wire::Field<&T::minedUntil>("minedUntil"), wire::Field<&T::clubInvites>("clubInvites"),
      wire::Field<&T::clubRequestTime>("clubRequestTime"), wire::Field<&T::donations>("donations"),
      wire::Field<&T::faces>("faces"), wire::Field<&T::purchases>("purchases"),
      wire::Field<&T::adsUntil>("adsUntil"), wire::Field<&T::questsUntil>("questsUntil"),
      wire::Field<&T::longQuestUntil>("longQuestUntil"), wire::Field<&T::dealt>("dealt"),
      wire::Field<&T::eventEnd>("eventEnd"), wire::Field<&T::eventPoints>("eventPoints"),
      wire::Field<&T::lastEvent>("lastEvent"), wire::Field<&T::lastStandings>("lastStandings"),
      wire::Field<&T::league>("league"), wire::Field<&T::stake>("stake"),
      wire::Field<&T::recovery>("recovery"), wire::Field<&T::invited>("invited"),
      wire::Field<&T::inviteGems>("inviteGems"), wire::Field<&T::boostUntil>("boostUntil"),
      wire::Field<&T::hiddenOn>("hiddenOn"), wire::Field<&T::turnedCard>("turnedCard"),
      wire::Field<&T::chestAds>("chestAds"), wire::Field<&T::giftTime>("giftTime"),
      wire::Field<&T::giftsSent>("giftsSent"), wire::Field<&T::shop>("shop"),
      wire::Field<&T::lastClubLeague>("lastClubLeague"),
      wire::Field<&T::takenPoints>("takenPoints"), wire::Field<&T::takenWeek>("takenWeek"));
};

// All players, in one file.
class Players {
 public:
  explicit Players(std::string file);

  // Of a device or a social network, in bytes.
  static constexpr size_t kLongestId = 200;
  // By the id of the social network, or a guest by the device. None when there is no such player.
  Player* Find(std::string_view fbid, std::string_view device);
  // Guests have ids, too, but everybody sees those: who says to be a guest is known by the device.
  static bool IsGuest(std::string_view fbid);
  Player* FindById(std::string_view userId);
  Player* FindByGameCode(std::string_view gameCode);
  const wire::List<wire::Box<Player>>& All() const { return players_; }
  // With something of everything.
  Player& Add(std::string_view fbid, std::string_view device);

  size_t Size() const { return file_.Size(); }  // of the file
  // Writes the file when anything changed. False when that is impossible.
  bool Save();

 private:
  template <class Test>
  Player* FindIf(Test test);

  RecordFile file_;
  wire::List<wire::Box<Player>> players_;
};

}  // namespace server
