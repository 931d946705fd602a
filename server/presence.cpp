#include <sstream>

#include "server/handlers.h"
#include "server/server.h"
#include "wire/social/presence.h"
#include "wire/social/referral.h"

// Who is online, in which club, and who has invited whom.
namespace server {
namespace {

constexpr int kReferralGems = 50;

const wire::Text& ClubOf(const Player& player) {
  static const wire::Text none = "";
  return player.user.userClubData ? player.user.userClubData->clubCode : none;
}

int CountOnline(Server& server, const wire::Text& club) {
  int count = 0;
  for (const auto& player : server.players.All()) {
    if (!club.empty() && ClubOf(*player) == club && server.Find(player->user.userId)) ++count;
  }
  return count;
}

void Tell(Session& session, const wire::List<wire::Text>& fbids, const wire::Text& club) {
  wire::StatusUpdate update{.refresh = true,
                            .list = wire::OrderedMap<wire::Text, wire::Text>::Empty(),
                            .clubActiveCount = CountOnline(session.server, club)};
  for (const wire::Text& fbid : fbids) {
    Player* player = fbid.empty() ? nullptr : session.server.players.Find(fbid, "");
    bool online = player && session.server.Find(player->user.userId);
    update.list[fbid] = online ? "1:0:0" : "0:0:0";
  }
  session.Send("st", "SU", update);
}

// Friends are only known from clients that name them.
void TellStatus(Session& session, const wire::StatusGet& wanted) {
  wire::List<wire::Text> fbids;
  std::istringstream friends(wanted.friends);
  for (std::string fbid; std::getline(friends, fbid, '|');) fbids.push_back(fbid);
  for (const auto& [fbid, buddy] : session.Me().user.gameBuddy) fbids.push_back(fbid);
  Tell(session, fbids, wanted.clubid);
}

void TellClubs(Session& session) {
  auto clubs = wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>>::Empty();
  for (const auto& player : session.server.players.All()) {
    const auto& membership = player->user.userClubData;
    if (player->user.fbid.empty() || !membership) continue;
    clubs[player->user.fbid] = wire::ClubStatus{.badgeID = membership->BadgeID,
                                                .designation = membership->designation,
                                                .clubName = membership->ClubName,
                                                .clubCode = membership->clubCode};
  }
  session.Send("us", "CSA", clubs);
}

void RewardReferral(Session& session, const wire::ReferralCode& code) {
  wire::UserPayload& user = session.Me().user;
  Player* inviter = session.server.players.FindByGameCode(code.referralCode);
  if (user.installClaimed || !inviter || inviter == session.player) {
    return session.Send("us", "RC", wire::ReferralReward{.errorCode = 1});
  }
  user.installClaimed = true;
  user.gems += kReferralGems;
  inviter->user.gems += kReferralGems;
  ++inviter->user.referralCount;
  session.Send("us", "RC", wire::ReferralReward{.referralBonus = kReferralGems});
}

const Handlers presence = {
    {"st", "SG", Decoded<TellStatus>},
    {"st", "SS", [](Session&, std::string_view) {}},
    {"us", "CS", Decoded<TellClubs>},
    {"us", "RC", Decoded<RewardReferral>},
};

}  // namespace
}  // namespace server
