#include "server/login.h"

#include <utility>

#include "engine/characters.h"
#include "server/buddies.h"
#include "server/chests.h"
#include "server/clubs/club_gifts.h"
#include "server/competitions.h"
#include "server/configuration.h"
#include "server/games_of_chance.h"
#include "server/gem_islands.h"
#include "server/handlers.h"
#include "server/lb_events.h"
#include "server/leagues.h"
#include "server/presence.h"
#include "server/quests.h"
#include "server/server.h"
#include "server/special_events.h"
#include "wire/account/configuration.h"
#include "wire/account/user_payload.h"

// From the first message of a client to a player who is logged in.
//
// Whoever names a social network's id is believed: this server listens to its own machine only, and
// has no social network to ask.
namespace server {
namespace {

constexpr size_t kLongestName = 20;

// A player who returns on a new connection is logged in already.
void Join(Session& session, const wire::RouterJoin& join) {
  session.joined = join.deviceId.size() <= Players::kLongestId;
  if (!session.joined) throw std::runtime_error("a long id");
  session.join = join;
  if (Players::IsGuest(join.fbid)) session.join.fbid = "";
  Player* player = session.server.players.Find(session.join.fbid, join.deviceId);
  if (player && player->user.userId == join.userId) session.server.LogIn(session, *player);
  session.Send("ja", "", wire::RouterJoinAck{.allowHybridEncryption = true});
}

// With the ends of competitions that the player missed. What the league brought is in the balances;
// the client adds the prize of an event by itself.
void SendAccount(Session& session, Player& player) {
  wire::UserPayload& user = player.user;
  EndLeagueSeason(session.server, player);
  ShowLeague(session.server, player);
  EndLbEvent(session.server, player);
  if (user.lbEventInfo)
    user.lbEventInfo->time.Make().playDuration = player.EventSecondsLeft(session.server.clock);
  user.xpMul = player.XpMultiplier(session.server.clock);
  user.xpMulExp = static_cast<float>(session.server.clock.SecondsUntil(player.boostUntil));
  session.server.clubLeague.Refresh(player);
  user.gems += std::exchange(player.inviteGems, 0);
  session.Send("us", "UG", user);
  ClubLeague::PayOut(session);
  PayLbEvent(session);
  session.Forget(user.leagueResult);
  session.Forget(user.referralInstall);
  session.Forget(user.referralCount);
  // The lesson for beginners is offered once.
  if (std::exchange(user.experimentData["FTUE"], 0) != 0) {
    session.IfLost([&user] { user.experimentData["FTUE"] = 1; });
  }
}

void FetchUser(Session& session, const wire::UserGet& wanted) {
  Players& players = session.server.players;
  // A login that leaves out the social network has no token, and names nobody but in the join.
  wire::Text fbid = wanted.fbDeviceLogin ? session.join.fbid : wanted.fbid;
  if (Players::IsGuest(fbid)) fbid = "";
  // Whoever is fetched anew stays who they are, unless they name somebody else.
  Player* player =
      fbid.empty() && session.player ? session.player : players.Find(fbid, session.join.deviceId);
  if (!player) {
    bool isAllowed = session.server.newcomers.Allows(session.server.clock.Now());
    if (!isAllowed) throw std::runtime_error("too many newcomers");
    player = &players.Add(fbid, session.join.deviceId);
  }
  if (!wanted.name.empty() && !player->user.nameUpdated) {
    player->user.name = engine::characters::First(wanted.name, kLongestName);
  }
  // The link of a friend brought them here.
  if (!wanted.referrer.empty() && RewardInvitation(players.FindById(wanted.referrer), *player)) {
    player->user.referralInstall = true;
  }
  session.server.LogIn(session, *player);
  ShowAccount(session);
}

const Handlers login = {
    {"jo", "", Decoded<Join>},
    {"us", "UG", Decoded<FetchUser>},
    {"ha", "", [](Session& session, std::string_view) { session.OnBeatAnswered(); }},
};

}  // namespace

void ShowAccount(Session& session) {
  const Clock& clock = session.server.clock;
  Player& player = session.Me();
  wire::UserPayload& user = player.user;
  user.versions = DocumentVersions();
  user.versions[static_cast<int32_t>(wire::ConfigType::SpecialEventConfig)] =
      SpecialEventVersion(clock);
  user.bypassFBAuth = true;  // there is no social network to ask for friends
  user.bigBetConfig = BigBets();
  // Four players, Snakes and Ladders, teams, one phone.
  user.lobbyBtnsOrder = {0, 5, 1, 3};
  // Whoever has got by so long without taking a roll back needs no more lessons in it.
  constexpr int kTaught = 5;
  if (user.gameStat && user.gameStat->gamesPlayed >= kTaught) user.undoNotUsed = false;
  user.dbTimeLeft = static_cast<int32_t>(clock.SecondsUntil(player.bonusTime));
  user.requestTimer = static_cast<float>(clock.SecondsUntil(player.clubRequestTime));
  MineGems(clock, player);
  RenewAds(clock, player);
  RenewQuests(clock, player);
  RenewShop(session.server, player);
  BringDailyGifts(clock, player);
  RenewBuddies(session);
  JoinSpecialEvent(clock, player);
  SetTimes(clock, user.bigBetConfig);
  SetTournamentTimes(clock, user);
  SendAccount(session, player);
  GiveFacesFromFriends(session);
  ShowGifts(session);
  RewardQuests(session);
}

}  // namespace server
