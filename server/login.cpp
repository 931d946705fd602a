#include <algorithm>
#include <ctime>

#include "server/chests.h"
#include "server/competitions.h"
#include "server/configuration.h"
#include "server/gem_islands.h"
#include "server/handlers.h"
#include "server/quests.h"
#include "server/server.h"
#include "server/special_events.h"
#include "wire/account/user_payload.h"

// From the first message of a client to a player who is logged in.
//
// Whoever names a social network's id is believed: this server listens to its own machine only, and
// has no social network to ask.
namespace server {
namespace {

// A player who returns on a new connection is logged in already.
void Join(Session& session, const wire::RouterJoin& join) {
  session.join = join;
  session.joined = true;
  Player* player = session.server.players.Find(join.fbid, join.deviceId);
  if (player && player->user.userId == join.userId) session.server.LogIn(session, *player);
  session.Send("ja", "", wire::RouterJoinAck{.allowHybridEncryption = true});
}

void FetchUser(Session& session, const wire::UserGet& wanted) {
  Players& players = session.server.players;
  // A login that leaves out the social network has no token, and names nobody but in the join.
  const wire::Text& fbid = wanted.fbDeviceLogin ? session.join.fbid : wanted.fbid;
  // Who is fetched anew stays who they are, unless they name somebody else.
  Player* player =
      fbid.empty() && session.player ? session.player : players.Find(fbid, session.join.deviceId);
  if (!player) player = &players.Add(fbid, session.join.deviceId);
  if (!wanted.name.empty() && !player->user.nameUpdated) player->user.name = wanted.name;
  session.server.LogIn(session, *player);
  player->user.versions = DocumentVersions();
  player->user.bypassFBAuth = true;  // there is no social network to ask for friends
  player->user.bigBetConfig = BigBets();
  player->user.dbTimeLeft =
      static_cast<int32_t>(std::max<int64_t>(player->bonusTime - std::time(nullptr), 0));
  MineGems(*player);
  RenewAds(*player);
  RenewQuests(*player);
  JoinSpecialEvent(session.server.clock, player->user);
  player->user.requestTimer =
      static_cast<float>(std::max<int64_t>(player->clubRequestTime - std::time(nullptr), 0));
  session.server.clubLeague.Refresh(*player);
  session.Send("us", "UG", player->user);
  ClubLeague::PayOut(*player);
  RewardQuests(session);
  // The lesson for beginners is offered once.
  player->user.experimentData["FTUE"] = 0;
}

const Handlers login = {
    {"jo", "", Decoded<Join>},
    {"us", "UG", Decoded<FetchUser>},
    {"ha", "", [](Session&, std::string_view) {}},
};

}  // namespace
}  // namespace server
