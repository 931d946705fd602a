/*
 * Tells clients what their friends are doing and which clubs players belong to, and pays for
 * invitation codes. Requests arrive through the handler table; those about status end in Tell,
 * which asks StatusOf for a short text on each id. ShowPresence works the other way and pushes one
 * player's status to the buddies who are online. Players are changed in memory here, and saving is
 * left to others.
 */
#include "server/presence.h"

#include <algorithm>
#include <sstream>

#include "engine/characters.h"
#include "server/handlers.h"
#include "server/levels.h"
#include "server/server.h"
#include "wire/social/presence.h"
#include "wire/social/referral.h"

// Who is online, in which club, and who has invited whom.
namespace server {
namespace {

constexpr int kReferralGems = 50;
constexpr int kMostInvited = 50;

int CountOnline(Server& server, const Player& player) {
  const Club* club = ClubOf(server, player);
  return club ? CountThere(server, *club) : 0;
}

// Whether somebody is there, and what they play.
wire::Text StatusOf(Server& server, Player* player) {
  // No player means no session, so the next line reaches hiddenOn only with a player.
  const Session* session = player ? server.Find(player->user.userId) : nullptr;
  // Hiding on this phone looks just like being offline.
  if (!session || std::ranges::count(player->hiddenOn, session->join.deviceId) > 0) return "0:0:0";
  const auto& room = server.tables.GuestOf(*player).room;
  if (!room || room->State() == wire::GameState::Over) return "1:0:0";
  // Online, game mode and match type: a running game of mode 2 and type 1 gives "1:2:1". Without a
  // game both are 0.
  return "1:" + std::to_string(static_cast<int>(room->Kind().gameMode)) + ":" +
         std::to_string(static_cast<int>(room->Kind().matchType));
}

void Tell(Session& session, const wire::List<wire::Text>& fbids, bool areAll) {
  using Statuses = wire::OrderedMap<wire::Text, wire::Text>;
  std::vector<Statuses::Entry> found;
  for (const wire::Text& fbid : fbids) {
    // An empty id must not reach Find, which would take it for a guest and look for an empty
    // device.
    Player* player = fbid.empty() ? nullptr : session.server.players.Find(fbid, "");
    // Ids that nobody has get an entry as well, as offline.
    found.emplace_back(fbid, StatusOf(session.server, player));
  }
  session.Send("st", "SU",
               wire::StatusUpdate{.refresh = areAll,
                                  .list = Statuses(std::move(found)),
                                  .clubActiveCount = CountOnline(session.server, session.Me())});
}

// Friends are only known from clients that name them.
void TellStatus(Session& session, const wire::StatusGet& wanted) {
  wire::List<wire::Text> fbids;
  std::istringstream friends(wanted.friends);
  for (std::string fbid; std::getline(friends, fbid, '|');) fbids.push_back(fbid);
  for (const auto& [fbid, buddy] : session.Me().user.gameBuddy) fbids.push_back(fbid);
  Tell(session, fbids, true);
}

void SetStatus(Session& session, const wire::StatusSet& status) {
  constexpr size_t kMostPhones = 20;
  auto& hiddenOn = session.Me().hiddenOn;
  // Removed first, so that a phone is listed once at most and moves to the end when it hides
  // again. The first in the list is therefore the one that hid longest ago, and it goes when there
  // are more than 20.
  std::erase(hiddenOn, session.join.deviceId);
  if (status.status) hiddenOn.push_back(session.join.deviceId);
  if (hiddenOn.size() > kMostPhones) hiddenOn.erase(hiddenOn.begin());
  // Whoever shows themselves to the club sees who else is there.
  if (!status.clubid.empty()) Tell(session, {}, false);
  // Comes after the list has changed, since StatusOf reads it for the buddies.
  ShowPresence(session.server, session.Me());
}

// Of all who can be friends; guests are so only as buddies. With their levels, which those without
// a club have too.
void TellClubs(Session& session) {
  using Clubs = wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>>;
  std::vector<Clubs::Entry> clubs;
  for (const auto& player : session.server.players.All()) {
    const wire::Text& fbid = player->user.fbid;
    if (Players::IsGuest(fbid) && !session.Me().user.gameBuddy.contains(fbid)) continue;
    wire::ClubStatus status{.userLevel = LevelAt(player->user.xp)};
    if (const auto& membership = player->user.userClubData) {
      status.badgeID = membership->BadgeID;
      status.designation = membership->designation;
      status.clubName = membership->ClubName;
      status.clubCode = membership->clubCode;
    }
    clubs.emplace_back(fbid, std::move(status));
  }
  session.Send("us", "CSA", Clubs(std::move(clubs)));
}

// Older clients ask for their clubs once a day only.
void TellNewBuddies(Session& session, const wire::List<wire::Text>& fbids) {
  TellClubs(session);
  Tell(session, fbids, false);
}

void RewardReferral(Session& session, const wire::ReferralCode& code) {
  // Game codes are stored in capitals, so small letters are accepted too.
  std::string typed = engine::characters::Upper(code.referralCode);
  Player* inviter = session.server.players.FindByGameCode(typed);
  // Used only when the reward is refused, and then RewardInvitation has changed nothing. Players
  // who type their own code get the second reason.
  const char* reason =
      session.Me().user.installClaimed ? "ALREADY_USED_INVITE" : "INVALID_INVITE_CODE";
  if (!RewardInvitation(inviter, session.Me())) {
    return session.Send("us", "RC", wire::ReferralReward{.errorCode = 1, .errorMessage = reason});
  }
  session.Send("us", "RC", wire::ReferralReward{.referralBonus = kReferralGems});
}

const Handlers presence = {
    {"st", "SG", Decoded<TellStatus>},     {"st", "SGF", Decoded<TellNewBuddies>},
    {"st", "SS", Decoded<SetStatus>},      {"us", "CS", Decoded<TellClubs>},
    {"us", "RC", Decoded<RewardReferral>},
};

}  // namespace

bool RewardInvitation(Player* inviter, Player& newcomer) {
  if (newcomer.user.installClaimed || !inviter || inviter == &newcomer) return false;
  // Marks the newcomer before anything is paid, so a second code gets refused.
  newcomer.user.installClaimed = true;
  newcomer.user.gems += kReferralGems;
  // New accounts cost nothing.
  if (++inviter->invited > kMostInvited) return true;
  // Kept apart from the balance until the inviter's phone is told.
  inviter->inviteGems += kReferralGems;
  ++inviter->user.referralCount;
  return true;
}

void ShowPresence(Server& server, Player& player) {
  for (const auto& [fbid, buddy] : player.user.gameBuddy) {
    // Buddies are looked up by social id alone, which works for guests too, as they have ids of
    // their own.
    const Player* other = server.players.Find(fbid, "");
    Session* online = other ? server.Find(other->user.userId) : nullptr;
    if (online) Tell(*online, {player.user.fbid}, false);
  }
}

}  // namespace server
