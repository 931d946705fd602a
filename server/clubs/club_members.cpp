/*
 * Handles what clients send about club membership: lists, joining, inviting, deciding requests,
 * leaving and changing roles. Describe gives a picture of players and rivals together, which
 * serves for lookups, while changes go to where the member is kept: a player's place is in their
 * own user data, a rival's in the list of the club. Walking out runs TakeOut and then PassOn,
 * which finds a new leader or removes the empty club. Requests end in Decide or, in clubs led by a
 * rival, in ClubLife.
 */
#include "server/built_in.h"
#include "server/chat_line.h"
#include "server/clubs/club_chat.h"
#include "server/clubs/clubs.h"
#include "server/handlers.h"
#include "server/levels.h"
#include "server/server.h"
#include "wire/social/club_config.h"
#include "wire/social/club_rights.h"
#include "wire/social/club_roles.h"
#include "wire/social/presence.h"

// The members of a club: who joins, who leaves, and what they may do to each other.
namespace server {
namespace {

using enum wire::ClubMemDesignation;
using wire::ClubMemDesignation;

// The client names the club, so this also works for one that the player is not in. An unknown code
// gives an empty list.
void ShowMembers(Session& session, const wire::Text& code) {
  const Club* club = session.server.clubs.Find(code);
  auto members = wire::List<wire::Box<wire::MemberData>>::Empty();
  if (club) members = Describe(session.server, *club).memberData;
  session.Send("us", "CMLA", members);
}

// Nothing is sent when the player has no club or the wanted member is not in it.
void ShowMember(Session& session, const wire::MemberData& wanted) {
  const Club* club = ClubOf(session.server, session.Me());
  if (!club) return;
  for (const auto& member : Describe(session.server, *club).memberData) {
    if (member->userID != wanted.userID) continue;
    session.Send("us", "MD", *member);
    // The client counts them among those who are there, and may have heard the sum before.
    return session.Send("st", "SU",
                        wire::StatusUpdate{.clubActiveCount = CountThere(session.server, *club)});
  }
}

void ShowPoints(Session& session) {
  auto points = wire::OrderedMap<wire::Text, int32_t>::Empty();
  if (const Club* club = ClubOf(session.server, session.Me())) {
    for (const auto& member : Describe(session.server, *club).memberData) {
      points[member->gameCode] = member->ClubPoints;
    }
  }
  session.Send("us", "MCP", points);
}

// A player without a club gets an empty membership, so the client hears that as well.
void ShowMembership(Session& session) {
  const auto& membership = session.Me().user.userClubData;
  session.Send("us", "UCD", membership ? *membership : wire::UserClubData());
}

// --- Joining ---

void AskToJoin(Session& session, Club& club) {
  const wire::UserPayload& user = session.Me().user;
  // This comes before Consider, whose timer later looks for the request and does nothing without
  // it.
  Queue(session.server, club,
        {.UserID = user.userId,
         .GameCode = user.gameCode,
         .PersonName = user.name,
         .MinimumLevel = LevelAt(user.xp),
         .Country = user.countrCode,
         .AvatarID = user.avatarId});
  session.server.clubLife.Consider(club, user.gameCode);
  session.Send("us", "CR",
               wire::ClubRequestAck{.JoinResponse = "2", .ClubCode = club.data.clubCode});
}

// By the player's own wish. The others go on without them.
void WalkOut(Session& session, Club& club);

// Whether the player gives up their club for this one. Whoever accepts an invitation does.
bool ChangesClub(Session& session, const Club& club, const wire::ClubInviteAccept& wanted) {
  // A leader with others in the club may not leave this way, and ReasonToStayOut answers "3". One
  // who is alone may, and WalkOut then removes the club.
  const Player& me = session.Me();
  const Club* own = ClubOf(session.server, me);
  if (!wanted.throughInvite || !own || own == &club) return false;
  return me.user.userClubData->designation != LEADER ||
         Describe(session.server, *own).memberData.size() == 1;
}

// The code of what is in the way of joining; none when nothing is.
const char* ReasonToStayOut(Session& session, const Club* club, bool changes) {
  // The first hit decides. A missing club is ruled out before its data is read, and a membership
  // is in the way unless it is being given up. An invited plain member of another club thus passes
  // on to size and level. The limit on size comes from the data of the player who joins.
  const wire::UserPayload& user = session.Me().user;
  if (!club) return "1";
  if (user.userClubData && !changes) return user.userClubData->designation == LEADER ? "3" : "2";
  if (Describe(session.server, *club).size >= user.ClubMaxMembers) return "4";
  if (LevelAt(user.xp) < club->data.minimumLevel) return "6";
  return nullptr;
}

void Join(Session& session, const wire::ClubInviteAccept& wanted) {
  Player& me = session.Me();
  Club* club = session.server.clubs.Find(wanted.clubCode);
  // Whoever says that they were invited must have been.
  bool isOpen = club && (club->data.type != wire::ClubType::CLOSE ||
                         std::ranges::count(me.clubInvites, wanted.clubCode) > 0);
  // Without a way straight in, the player's present club is kept. Asking to join is therefore left
  // to players without a club, as the others stop below with "2" or "3".
  bool changes = isOpen && ChangesClub(session, *club, wanted);
  if (const char* error = ReasonToStayOut(session, club, changes)) {
    return session.Send(
        "us", "CJRA",
        wire::ClubJoinRequestAck{.usercClubData = wire::UserClubData{.clubCode = wanted.clubCode},
                                 .Error = error});
  }
  // The invitation is used up here and not on an error above, so the player can try it again
  // later.
  std::erase(me.clubInvites, wanted.clubCode);
  if (!isOpen) return AskToJoin(session, *club);
  // This must come before Enter: TakeOut clears the membership of the player and would wipe out
  // the new one.
  if (changes) WalkOut(session, *ClubOf(session.server, me));
  Enter(session.server, *club, me, "JO");
  session.Send("us", "CJRA", wire::ClubJoinRequestAck{.usercClubData = me.user.userClubData});
}

// The club whose requests the player decides; none for others.
Club* LedBy(Session& session) {
  const auto& membership = session.Me().user.userClubData;
  bool isLeading = membership && wire::IsLeading(membership->designation);
  return isLeading ? ClubOf(session.server, session.Me()) : nullptr;
}

void ShowRequests(Session& session) {
  const Club* club = LedBy(session);
  session.Send("us", "CLJR", club ? club->requests : decltype(club->requests)::Empty());
}

// The request goes whatever the outcome. The status is 1 for accepted, 2 for rejected, and 3 or 4
// when accepting or rejecting did not work. If another member has already dealt with the request,
// accepting it gives 3.
void Decide(Session& session, const wire::Text& gameCode, bool isAccepted) {
  Club* club = LedBy(session);
  auto asks = [&](const auto& request) { return request->GameCode == gameCode; };
  bool isGood = club && std::ranges::any_of(club->requests, asks);
  if (isGood && isAccepted) {
    isGood = TakeIn(session.server, *club, gameCode, session.Me().user.name);
  }
  if (club) std::erase_if(club->requests, asks);
  session.Send(
      "us", "CRS",
      wire::ClubRequestStatus{.userGameCode = gameCode,
                              .requestStatus = isAccepted ? (isGood ? 1 : 3) : (isGood ? 2 : 4)});
}

// Both commands carry the same message, so the name of the command alone tells accepting from
// rejecting.
void Accept(Session& session, const wire::ClubAcceptRejectRequest& decision) {
  Decide(session, decision.userGameCode, true);
}
void Reject(Session& session, const wire::ClubAcceptRejectRequest& decision) {
  Decide(session, decision.userGameCode, false);
}

// The entry in clubInvites is what Join checks later, so it is stored even for a guest who is
// offline, and once per club. A guest who is online is told again at each invitation.
void Invite(Session& session, const wire::Text& fbid) {
  const Player& me = session.Me();
  Player* guest = fbid.empty() ? nullptr : session.server.players.Find(fbid, "");
  const Club* club = LedBy(session);
  if (!guest || !club) return session.Send("us", "CIA", wire::ClubInviteError{.errorCode = "4"});
  if (guest->Club() == me.Club()) {
    return session.Send("us", "CIA", wire::ClubInviteError{.errorCode = "6"});
  }
  if (std::ranges::count(guest->clubInvites, me.Club()) == 0) {
    guest->clubInvites.push_back(me.Club());
  }
  // Set once, at the first invitation after the start, and shared by the sessions. Beginning at
  // the clock keeps ids above those of an earlier run, as long as that one sent less than one
  // invitation a second on average.
  static int64_t invites = session.server.clock.UnixSeconds();
  if (Session* online = session.server.Find(guest->user.userId)) {
    online->Send("civ", "",
                 wire::ClubInvite{.id = ++invites,
                                  .name = me.user.name,
                                  .senderID = me.user.userId,
                                  .avatarId = me.user.avatarId,
                                  .userId = me.user.userId,
                                  .clubCode = me.Club(),
                                  .badgeId = club->data.badgeID});
  }
  session.Send("us", "CIA", wire::ClubInviteError());
}

// --- Leaving and roles ---

// Where the role of a member is kept; none for whoever is in another club.
ClubMemDesignation* RoleIn(Server& server, Club& club, std::string_view userId) {
  // The pointer leads into the live data, for writing, and is good until the member leaves.
  // Finding the player is not enough, as they may belong to another club.
  Player* player = server.players.FindById(userId);
  if (player && player->Club() == club.data.clubCode) {
    return &player->user.userClubData->designation;
  }
  for (auto& rival : club.rivals) {
    if (rival->userID == userId) return &rival->Designation;
  }
  return nullptr;
}

// A club without a leader gets the next one in rank; one without members is no more.
void PassOn(Server& server, Club& club) {
  // A lower number is a higher rank, so the smallest designation comes next, and among equals the
  // first one listed. This is a copy: the new role has to be written through RoleIn, and Remove
  // gets a code that outlives the club.
  wire::ClubData now = Describe(server, club);
  if (now.memberData.empty()) return server.clubs.Remove(now.clubCode);
  auto next = std::ranges::min_element(now.memberData, {},
                                       [](const auto& member) { return int(member->Designation); });
  if ((*next)->Designation == LEADER) return;
  *RoleIn(server, club, (*next)->userID) = LEADER;
  if (Session* online = server.Find((*next)->userID)) online->Send("us", "CPDRA", LEADER);
}

bool HasEarnedTheirPlace(const Club& club, const wire::MemberData& member,
                         wire::ClubLeague league) {
  // The rule holds for clubs with a kickLogic of 1. The table is keyed by the league's number as
  // text, and a league without an entry protects nobody. With a minimum of 100, a member with
  // exactly 100 points has earned their place.
  if (club.data.kickLogic != 1) return false;
  auto config = BuiltIn<wire::ClubLeagueConfig>("Config/club_league");
  const int32_t* enough = config.minClubPoints.Get(std::to_string(int(league)));
  return enough && member.ClubPoints >= *enough;
}

// Works for both kinds of members: a player loses their membership, a rival their entry in the
// list. The member is still read after that, so it must not be a reference into club.rivals;
// callers pass a description of their own.
void TakeOut(Server& server, Club& club, const wire::MemberData& member, const char* how) {
  server.clubLeague.Release(club, member);
  Player* player = server.players.FindById(member.userID);
  if (player) player->user.userClubData = nullptr;
  std::erase_if(club.rivals, [&](const auto& rival) { return rival->userID == member.userID; });
  // Clients take their requests off the feed as well.
  std::erase_if(club.lines, [&](const wire::ClubChatMessage& line) {
    return IsRequest(line) && line.gameCode == member.gameCode;
  });
  TellClub(server, club, member, how);
  ShowThere(server, club);
}

// PassOn may remove the club, so callers must not touch it afterwards.
void WalkOut(Session& session, Club& club) {
  session.clubLines = Session::kNoFeed;  // that of the next club begins with its first page
  TakeOut(session.server, club, MemberOf(session.Me()), "LF");
  PassOn(session.server, club);
}

void Leave(Session& session, const wire::ClubLeaveRequest& wanted) {
  enum { kHasEarnedTheirPlace = 1, kMayNot = 2 };
  Player& me = session.Me();
  Club* club = ClubOf(session.server, me);
  // Whoever is in no club has left it already, and hears so again.
  if (!club) return session.Send("us", "CLRA", wire::ClubLeaveRequestAck{.userID = me.user.userId});
  wire::ClubLeaveRequestAck ack{.userID = wanted.userID};
  auto members = Describe(session.server, *club).memberData;
  auto found = std::ranges::find_if(
      members, [&](const auto& member) { return member->userID == wanted.userID; });
  // The client's list is out of date, so it gets a new one along with the answer.
  if (found == members.end()) {
    ack.clubPoints = Describe(session.server, *club).weeklyClubPoints;
    session.Send("us", "CMLA", members);
    return session.Send("us", "CLRA", ack);
  }
  const wire::MemberData& leaver = **found;
  // Going oneself needs no right. This returns at once, because the club may be gone and the
  // membership is cleared; the reference to it below would be null.
  if (wanted.userID == me.user.userId) {
    WalkOut(session, *club);
    return session.Send("us", "CLRA", ack);
  }
  const wire::UserClubData& membership = *me.user.userClubData;
  if (RightTo(wire::ClubAct::Remove, membership.designation, leaver.Designation) !=
      wire::ClubRight::Yes) {
    ack.errorCode = kMayNot;
    session.Send("us", "CMLA", members);
    return session.Send("us", "CLRA", ack);
  }
  // Asked after the right to remove, so whoever lacks that hears kMayNot even if the member has
  // earned their place.
  if (HasEarnedTheirPlace(*club, leaver, membership.clubLeague)) {
    ack.errorCode = kHasEarnedTheirPlace;
    return session.Send("us", "CLRA", ack);
  }
  Session* removed = session.server.Find(wanted.userID);
  TakeOut(session.server, *club, leaver, "KD");
  ack.clubPoints = Describe(session.server, *club).weeklyClubPoints;
  session.Send("us", "CLRA", ack);
  if (removed) removed->Send("us", "CLRA", ack);
}

// The member must be in the club, as RoleIn gives null for others, and must still show the old
// role: the comparison tells a promotion from a demotion by it, the lower number being the higher
// rank.
void SetRole(Server& server, Club& club, const wire::MemberData& member, ClubMemDesignation role) {
  *RoleIn(server, club, member.userID) = role;
  TellClub(server, club, member, role < member.Designation ? "PM" : "DM");
  if (Session* online = server.Find(member.userID)) online->Send("us", "CPDRA", role);
}

void ChangeRole(Session& session, const wire::ClubPromoteDemote& wanted) {
  Player& me = session.Me();
  Club* club = ClubOf(session.server, me);
  if (!club) return ShowMembership(session);
  auto members = Describe(session.server, *club).memberData;
  auto found = std::ranges::find_if(
      members, [&](const auto& member) { return member->userID == wanted.userID; });
  if (found == members.end()) return session.Send("us", "CMLA", members);
  const wire::MemberData& member = **found;
  ClubMemDesignation own = me.user.userClubData->designation;
  auto act = wanted.isPromoted ? wire::ClubAct::Promote : wire::ClubAct::Demote;
  int coLeaders = int(std::ranges::count_if(
      members, [](const auto& each) { return each->Designation == COLEADER; }));
  // Counts just where a MEMBER moves up. When a co-leader takes over the lead, the old leader
  // fills their place, and the number of co-leaders stays the same.
  bool isCrowded =
      wanted.isPromoted && member.Designation == MEMBER && coLeaders >= wire::kMostCoLeaders;
  // The client sees who is what, and stops waiting.
  if (RightTo(act, own, member.Designation) != wire::ClubRight::Yes || isCrowded) {
    return session.Send("us", "CMLA", members);
  }
  int step = wanted.isPromoted ? -1 : 1;
  auto role = ClubMemDesignation(int(member.Designation) + step);
  SetRole(session.server, *club, member, role);
  // There is one leader.
  if (role == LEADER) SetRole(session.server, *club, MemberOf(me), COLEADER);
}

const Handlers clubMembers = {
    {"us", "CML", Decoded<ShowMembers>}, {"us", "MD", Decoded<ShowMember>},
    {"us", "MCP", Decoded<ShowPoints>},  {"us", "UCD", Decoded<ShowMembership>},
    {"us", "CJR", Decoded<Join>},        {"us", "CUJR", Decoded<ShowRequests>},
    {"us", "CJRAC", Decoded<Accept>},    {"us", "CJRR", Decoded<Reject>},
    {"us", "CI", Talk<Decoded<Invite>>}, {"us", "CLR", Decoded<Leave>},
    {"us", "CPDR", Decoded<ChangeRole>},
};

}  // namespace
}  // namespace server
