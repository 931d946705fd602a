#include "server/clubs.h"

#include <algorithm>
#include <ctime>

#include "engine/characters.h"
#include "server/club_chat.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/competitions/club_league.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"

// Clubs. Each is kept with the player who founded it; who is in it stands with the members.
namespace server {
namespace {

using wire::ClubMemDesignation;

constexpr size_t kLongestName = 20;
constexpr float kWeek = 7 * 24 * 60 * 60;

// --- Who is where ---

wire::MemberData MemberOf(const Player& player) {
  const wire::UserClubData& membership = *player.user.userClubData;
  return {.userID = player.user.userId,
          .gameCode = player.user.gameCode,
          .name = player.user.name,
          .Designation = membership.designation,
          .ClubPoints = static_cast<int32_t>(membership.clubPoints),
          .Donations = membership.donations,
          .AvatarID = player.user.avatarId};
}

// The club with all that follows from its members.
wire::ClubData Describe(Server& server, const Player& leader) {
  wire::ClubData club = *leader.club;
  club.memberData = wire::List<wire::Box<wire::MemberData>>::Empty();
  for (const auto& player : server.players.All()) {
    if (player->Club() != club.clubCode) continue;
    club.memberData.push_back(MemberOf(*player));
    club.weeklyClubPoints += club.memberData.back()->ClubPoints;
    club.donation += club.memberData.back()->Donations;
  }
  club.size = static_cast<int32_t>(club.memberData.size());
  return club;
}

void Enter(Player& player, const wire::ClubData& club, ClubMemDesignation role) {
  player.user.userClubData = wire::UserClubData{.clubCode = club.clubCode,
                                                .designation = role,
                                                .ClubName = club.name,
                                                .BadgeID = club.badgeID,
                                                .LeagueTimeLeft = kWeek,
                                                .clubLeague = wire::ClubLeague::Bronze,
                                                .LBRefreshTime = 60};
}

// --- Creating, editing and reading ---

void Create(Session& session, const wire::ClubGet& form) {
  Player& me = session.Me();
  wire::UserPayload& user = me.user;
  size_t length = engine::characters::Count(form.name);
  bool isGood = length > 0 && length <= kLongestName && user.gems >= user.ClubCreationCost;
  if (!isGood || user.userClubData) {
    return session.Send("us", "CGA", wire::ClubGetAck{.errorCode = 1});
  }
  user.gems -= user.ClubCreationCost;
  me.club = wire::ClubData{.name = form.name,
                           .clubCode = "CLUB" + user.userId,
                           .type = form.type,
                           .badgeID = form.BadgeID,
                           .languageCode = form.LanguageCode,
                           .countryCode = form.CountryCode,
                           .minimumLevel = form.MinimumLevel,
                           .switchAskGems = true,
                           .switchAskCoins = true,
                           .switchAskDices = true,
                           .ClubMaxCoinReq = 1000,
                           .ClubMaxDiceReq = 1,
                           .ClubMaxGemReq = 10};
  Enter(me, *me.club, ClubMemDesignation::LEADER);
  session.Send("us", "CGA", wire::ClubGetAck{.ucd = user.userClubData});
}

void Edit(Session& session, const wire::ClubGet& form) {
  Player& me = session.Me();
  if (!me.club) return;
  wire::ClubData& club = *me.club;
  if (!form.name.empty()) club.name = form.name;
  if (!form.description.empty()) club.description = form.description;
  club.badgeID = form.BadgeID;
  club.type = form.type;
  club.minimumLevel = form.MinimumLevel;
  for (const auto& player : session.server.players.All()) {
    if (player->Club() != club.clubCode) continue;
    player->user.userClubData->ClubName = club.name;
    player->user.userClubData->BadgeID = club.badgeID;
    if (Session* online = session.server.Find(player->user.userId)) online->Send("us", "CEA", club);
  }
}

void Show(Session& session, const wire::Text& code) {
  Player* leader = LeaderOf(session.server, code);
  if (leader) session.Send("us", "CDA", Describe(session.server, *leader));
}

void SendClubs(Session& session, std::string_view answer, const std::string& search) {
  auto clubs = wire::List<wire::Box<wire::ClubData>>::Empty();
  for (const auto& player : session.server.players.All()) {
    if (!player->club) continue;
    std::string name = engine::characters::Upper(player->club->name);
    if (name.find(search) != name.npos) clubs.push_back(Describe(session.server, *player));
  }
  session.Send("us", answer, clubs);
}

// All fit on the first page.
void List(Session& session, const wire::ClubDataList& page) {
  if (page.index == 0) return SendClubs(session, "CLA", "");
  session.Send("us", "CLA", wire::List<wire::Box<wire::ClubData>>::Empty());
}

void Search(Session& session, const wire::Text& words) {
  SendClubs(session, "CSEA", engine::characters::Upper(words));
}

void ShowMembers(Session& session, const wire::Text& code) {
  Player* leader = LeaderOf(session.server, code);
  if (leader) session.Send("us", "CMLA", Describe(session.server, *leader).memberData);
}

void ShowMember(Session& session, const wire::MemberData& wanted) {
  Player* player = session.server.players.FindById(wanted.userID);
  if (player && player->user.userClubData) session.Send("us", "MD", MemberOf(*player));
}

void ShowPoints(Session& session) {
  auto points = wire::OrderedMap<wire::Text, int32_t>::Empty();
  for (const auto& player : session.server.players.All()) {
    if (player->Club().empty() || player->Club() != session.Me().Club()) continue;
    points[player->user.gameCode] = MemberOf(*player).ClubPoints;
  }
  session.Send("us", "MCP", points);
}

void ShowMembership(Session& session) {
  const auto& membership = session.Me().user.userClubData;
  session.Send("us", "UCD", membership ? *membership : wire::UserClubData());
}

// --- Joining ---

void Refuse(Session& session, const char* error, const wire::Text& code) {
  session.Send("us", "CJRA",
               wire::ClubJoinRequestAck{.usercClubData = wire::UserClubData{.clubCode = code},
                                        .Error = error});
}

void AskToJoin(Session& session, Player& leader) {
  const wire::UserPayload& user = session.Me().user;
  auto isMine = [&](const auto& request) { return request->UserID == user.userId; };
  std::erase_if(leader.clubRequests, isMine);
  leader.clubRequests.push_back(wire::ClubJoinRequests{.UserID = user.userId,
                                                       .GameCode = user.gameCode,
                                                       .PersonName = user.name,
                                                       .Country = user.countrCode,
                                                       .AvatarID = user.avatarId});
  session.Send("us", "CR",
               wire::ClubRequestAck{.JoinResponse = "2", .ClubCode = leader.club->clubCode});
  Session* online = session.server.Find(leader.user.userId);
  if (online) online->Send("us", "CLJR", leader.clubRequests);
}

void Join(Session& session, const wire::ClubInviteAccept& wanted) {
  Player& me = session.Me();
  Player* leader = LeaderOf(session.server, wanted.clubCode);
  if (!leader) return Refuse(session, "1", wanted.clubCode);
  if (me.club) return Refuse(session, "3", wanted.clubCode);
  wire::ClubData club = Describe(session.server, *leader);
  if (club.size >= me.user.ClubMaxMembers) return Refuse(session, "4", wanted.clubCode);
  if (club.type == wire::ClubType::CLOSE && !wanted.throughInvite) {
    return AskToJoin(session, *leader);
  }
  Enter(me, club, ClubMemDesignation::MEMBER);
  TellClub(session.server, club.clubCode, me, "JO");
  session.Send("us", "CJRA", wire::ClubJoinRequestAck{.usercClubData = me.user.userClubData});
}

void ShowRequests(Session& session) { session.Send("us", "CLJR", session.Me().clubRequests); }

// False when nobody waits under this code any more.
bool TakeRequest(Player& leader, const wire::Text& gameCode) {
  return std::erase_if(leader.clubRequests,
                       [&](const auto& request) { return request->GameCode == gameCode; }) > 0;
}

void Accept(Session& session, const wire::ClubAcceptRejectRequest& decision) {
  Player& me = session.Me();
  Player* applicant = session.server.players.FindByGameCode(decision.userGameCode);
  bool isGood = me.club && TakeRequest(me, decision.userGameCode) && applicant &&
                !applicant->user.userClubData;
  if (isGood) {
    Enter(*applicant, *me.club, ClubMemDesignation::MEMBER);
    TellClub(session.server, me.club->clubCode, *applicant, "JO:" + me.user.name);
    if (Session* online = session.server.Find(applicant->user.userId)) {
      online->Send(
          "us", "CJRA",
          wire::ClubJoinRequestAck{.usercClubData = applicant->user.userClubData, .Error = "5"});
      online->Send("us", "RA", wire::ClubRequestAccept{.clubName = me.club->name});
    }
  }
  session.Send("us", "CRS",
               wire::ClubRequestStatus{.userGameCode = decision.userGameCode,
                                       .requestStatus = isGood ? 1 : 3});
}

void Reject(Session& session, const wire::ClubAcceptRejectRequest& decision) {
  bool isGood = TakeRequest(session.Me(), decision.userGameCode);
  session.Send("us", "CRS",
               wire::ClubRequestStatus{.userGameCode = decision.userGameCode,
                                       .requestStatus = isGood ? 2 : 4});
}

void Invite(Session& session, const wire::Text& fbid) {
  const Player& me = session.Me();
  Player* guest = fbid.empty() ? nullptr : session.server.players.Find(fbid, "");
  if (!guest || !me.user.userClubData) {
    return session.Send("us", "CIA", wire::ClubInviteError{.errorCode = "4"});
  }
  if (guest->Club() == me.Club()) {
    return session.Send("us", "CIA", wire::ClubInviteError{.errorCode = "6"});
  }
  static int64_t invites = std::time(nullptr);
  if (Session* online = session.server.Find(guest->user.userId)) {
    online->Send("civ", "",
                 wire::ClubInvite{.id = ++invites,
                                  .name = me.user.name,
                                  .senderID = me.user.userId,
                                  .avatarId = me.user.avatarId,
                                  .userId = me.user.userId,
                                  .clubCode = me.Club(),
                                  .badgeId = me.user.userClubData->BadgeID});
  }
  session.Send("us", "CIA", wire::ClubInviteError());
}

// --- Leaving and roles ---

// The club goes on with somebody else.
void PassOn(Server& server, Player& leader) {
  for (const auto& player : server.players.All()) {
    if (player.get() == &leader || player->Club() != leader.club->clubCode) continue;
    player->user.userClubData->designation = ClubMemDesignation::LEADER;
    player->club = leader.club;
    player->clubRequests = leader.clubRequests;
    player->clubLines = leader.clubLines;
    break;
  }
  leader.club = nullptr;
  leader.clubRequests.clear();
  leader.clubLines.clear();
}

void Leave(Session& session, const wire::ClubLeaveRequest& wanted) {
  Player& me = session.Me();
  Player* leaver = session.server.players.FindById(wanted.userID);
  bool isOwn = leaver == &me;
  if (!leaver || leaver->Club().empty() || leaver->Club() != me.Club() || (!isOwn && !me.club)) {
    return;
  }
  wire::Text club = me.Club();
  leaver->user.userClubData = nullptr;
  if (isOwn && me.club) PassOn(session.server, me);
  TellClub(session.server, club, *leaver, isOwn ? "LF" : "KD");
  wire::ClubLeaveRequestAck ack{.userID = wanted.userID};
  if (!isOwn) ack.clubPoints = Describe(session.server, me).weeklyClubPoints;
  session.Send("us", "CLRA", ack);
  Session* removed = isOwn ? nullptr : session.server.Find(wanted.userID);
  if (removed) removed->Send("us", "CLRA", ack);
}

void ChangeRole(Session& session, const wire::ClubPromoteDemote& wanted) {
  Player* member = session.server.players.FindById(wanted.userID);
  if (!session.Me().club || !member || member == session.player ||
      member->Club() != session.Me().club->clubCode) {
    return;
  }
  auto& role = member->user.userClubData->designation;
  auto former = role;
  role = wanted.isPromoted ? ClubMemDesignation::COLEADER : ClubMemDesignation::MEMBER;
  if (role == former) return;
  TellClub(session.server, member->Club(), *member, wanted.isPromoted ? "PM" : "DM");
  if (Session* online = session.server.Find(wanted.userID)) online->Send("us", "CPDRA", role);
}

// --- The club league: all clubs of this server ---

void ShowLeague(Session& session) {
  std::vector<wire::ClubLeagueData> rows;
  for (const auto& player : session.server.players.All()) {
    if (!player->club) continue;
    wire::ClubData club = Describe(session.server, *player);
    rows.push_back({.clubCode = club.clubCode,
                    .clubName = club.name,
                    .badgeID = club.badgeID,
                    .clubPoints = club.weeklyClubPoints});
  }
  std::ranges::stable_sort(rows, std::greater(), &wire::ClubLeagueData::clubPoints);
  wire::ClubLeagueMember league{.currentLeague = wire::ClubLeague::Bronze,
                                .ClubLeagueTimeLeft = kWeek,
                                .gems = -1,
                                .coins = -1,
                                .groupCount = static_cast<int32_t>(rows.size())};
  for (auto& row : rows) league.members.push_back(row);
  session.Send("us", "CLM", league);
}

const Handlers clubs = {
    {"us", "CG", Decoded<Create>},
    {"us", "CE", Decoded<Edit>},
    {"us", "CD", Decoded<Show>},
    {"us", "CL", Decoded<List>},
    {"us", "CSE", Decoded<Search>},
    {"us", "CML", Decoded<ShowMembers>},
    {"us", "MD", Decoded<ShowMember>},
    {"us", "MCP", Decoded<ShowPoints>},
    {"us", "UCD", Decoded<ShowMembership>},
    {"us", "CJR", Decoded<Join>},
    {"us", "CUJR", Decoded<ShowRequests>},
    {"us", "CJRAC", Decoded<Accept>},
    {"us", "CJRR", Decoded<Reject>},
    {"us", "CI", Decoded<Invite>},
    {"us", "CLR", Decoded<Leave>},
    {"us", "CPDR", Decoded<ChangeRole>},
    {"us", "CLM", Decoded<ShowLeague>},
};

}  // namespace

Player* LeaderOf(Server& server, std::string_view code) {
  for (const auto& player : server.players.All()) {
    if (player->club && player->club->clubCode == code) return player.get();
  }
  return nullptr;
}

}  // namespace server
