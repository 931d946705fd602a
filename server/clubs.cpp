/*
 * Founds, lists and edits clubs, and moves people in and out of them. A club stores its rivals
 * itself, while the membership of a player sits in the player's own record; Describe joins both
 * into one view with fresh sums, and most decisions here are made on that view. Players come in
 * through Enter and go through TakeOut, which both tell the league, the feed and the members who
 * are online. After a member has left on their own, PassOn has to follow, to find a new leader or
 * remove the club.
 */
#include "server/clubs.h"

#include <algorithm>

#include "engine/characters.h"
#include "server/built_in.h"
#include "server/chance.h"
#include "server/chat_line.h"
#include "server/club_chat.h"
#include "server/handlers.h"
#include "server/levels.h"
#include "server/rival_clubs.h"
#include "server/server.h"
#include "wire/formatter.h"
#include "wire/social/club_config.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_rights.h"
#include "wire/social/club_roles.h"
#include "wire/social/presence.h"

template struct wire::Formatters<wire::Records<server::Club>>;

// Clubs: who is in them, and what their members may do to each other.
namespace server {
namespace {

using enum wire::ClubMemDesignation;
using wire::ClubMemDesignation;

constexpr size_t kLongestName = 20;
constexpr size_t kLongestDescription = 200;
constexpr size_t kLongestCode = 8;
constexpr int kPage = 20;
// What the best member wins for the club in a week.
constexpr int64_t kBestPoints = 1'500;

// --- Who is where ---

// Where the role of a member is kept; none for who is in another club.
ClubMemDesignation* RoleIn(Server& server, Club& club, std::string_view userId) {
  // The pointer leads into the stored record, so writing through it changes the role. PassOn and
  // SetRole use it without a check, and therefore pass ids that come from Describe of the same
  // club.
  Player* player = server.players.FindById(userId);
  if (player && player->Club() == club.data.clubCode) {
    return &player->user.userClubData->designation;
  }
  for (auto& rival : club.rivals) {
    if (rival->userID == userId) return &rival->Designation;
  }
  return nullptr;
}

bool IsLeading(const Player& player) {
  return player.user.userClubData && wire::IsLeading(player.user.userClubData->designation);
}

// Visits players with a session; rivals have none and are left out.
template <class Step>
void ForEachOnline(Server& server, const Club& club, Step step) {
  for (const auto& player : server.players.All()) {
    if (player->Club() != club.data.clubCode) continue;
    if (Session* online = server.Find(player->user.userId)) step(*online, *player);
  }
}

// --- Creating, editing and reading ---

// What both forms set. Their lowest level means everybody as long as the leader has not reached it
// either: neither have the friends whom they bring.
void FillIn(wire::ClubData& club, const wire::ClubGet& form, const wire::UserPayload& leader) {
  constexpr int kLowestChoice = 5;
  // Whatever is not CLOSE becomes OPEN, so no other value from a form is stored.
  club.type = form.type == wire::ClubType::CLOSE ? form.type : wire::ClubType::OPEN;
  club.badgeID = form.BadgeID;
  // With a leader on level 3, a choice of 5 is stored as 1. Once the leader is on level 5, the
  // same choice stays 5.
  bool isForAll = form.MinimumLevel <= kLowestChoice && LevelAt(leader.xp) < kLowestChoice;
  club.minimumLevel = isForAll ? 1 : form.MinimumLevel;
  // An empty description keeps the old one, so an edit can replace the text but not clear it.
  if (!form.description.empty())
    club.description = engine::characters::First(form.description, kLongestDescription);
}

// Create refuses a name that fails here, while Edit keeps the old one and still takes over the
// rest of the form.
bool IsName(const wire::Text& name) {
  return !name.empty() && engine::characters::Count(name) <= kLongestName;
}

void Create(Session& session, const wire::ClubGet& form) {
  Player& me = session.Me();
  wire::UserPayload& user = me.user;
  // Everything that can fail is checked before the gems are taken.
  if (!IsName(form.name) || user.gems < user.ClubCreationCost || user.userClubData) {
    return session.Send("us", "CGA", wire::ClubGetAck{.errorCode = 1});
  }
  user.gems -= user.ClubCreationCost;
  wire::ClubData data{.name = form.name,
                      .languageCode = engine::characters::First(form.LanguageCode, kLongestCode),
                      .countryCode = engine::characters::First(form.CountryCode, kLongestCode)};
  FillIn(data, form, user);
  Club& club = session.server.clubs.Add(std::move(data));
  // Enter writes a new membership with the role MEMBER, so the leader's role has to be set after
  // it. The empty mark keeps the founding out of the feed.
  Enter(session.server, club, me, "");
  user.userClubData->designation = LEADER;
  session.Send("us", "CGA", wire::ClubGetAck{.ucd = user.userClubData});
}

void Edit(Session& session, const wire::ClubGet& form) {
  Player& me = session.Me();
  Club* club = ClubOf(session.server, me);
  if (!club || me.user.userClubData->designation != LEADER) return;
  wire::ClubData& data = club->data;
  if (IsName(form.name)) data.name = form.name;
  FillIn(data, form, me.user);
  // Members carry copies of the name and the badge in their own records. Those who are offline
  // need the new ones as well, so this goes through all players and not through the sessions.
  for (const auto& player : session.server.players.All()) {
    if (player->Club() != data.clubCode) continue;
    player->user.userClubData->ClubName = data.name;
    player->user.userClubData->BadgeID = data.badgeID;
  }
  ForEachOnline(session.server, *club,
                [&](Session& member, const Player&) { member.Send("us", "CEA", data); });
}

void Show(Session& session, const wire::Text& code) {
  // An unknown code is answered, too, with data that holds nothing but that code.
  const Club* club = session.server.clubs.Find(code);
  session.Send("us", "CDA",
               club ? Describe(session.server, *club) : wire::ClubData{.clubCode = code});
}

// --- The directory ---

using Clubs = std::vector<const Club*>;

// Describe goes through all players for each club, so the callers cut their choice down to a page
// or a limit first.
void SendClubs(Session& session, std::string_view answer, const Clubs& clubs) {
  auto list = wire::List<wire::Box<wire::ClubData>>::Empty();
  for (const Club* club : clubs) list.push_back(Describe(session.server, *club));
  session.Send("us", answer, list);
}

// Clubs where the player is understood come first.
void List(Session& session, const wire::ClubDataList& page) {
  Clubs clubs;
  for (const auto& club : session.server.clubs.All()) clubs.push_back(club.get());
  // The same country counts 2 and the same language 1, so the country alone beats the language
  // alone, and both together make 3. The sort is stable: equal clubs keep their stored order, and
  // pages fit together from one request to the next.
  std::ranges::stable_sort(clubs, std::greater(), [&](const Club* club) {
    return 2 * (club->data.countryCode == page.countryCode) +
           (club->data.languageCode == page.languageCode);
  });
  // The index comes from the client and is clamped before it is multiplied. With 45 clubs it ends
  // at 3, which makes first 60 and last 45, and the answer is an empty list.
  int first = std::clamp<int>(page.index, 0, int(clubs.size()) / kPage + 1) * kPage;
  int last = std::min<int>(first + kPage, std::ssize(clubs));
  if (first >= last) return SendClubs(session, "CLA", {});
  SendClubs(session, "CLA", {clubs.begin() + first, clubs.begin() + last});
}

void Search(Session& session, const wire::Text& words) {
  constexpr size_t kMost = 50;  // who wants another one goes on typing
  // Codes consist of digits and capitals, so this finds them in small letters as well.
  std::string wanted = engine::characters::Upper(words);
  Clubs found;
  for (const auto& club : session.server.clubs.All()) {
    // An empty search is found in every name and gives the first 50 clubs.
    bool isFound = engine::characters::Upper(club->data.name).find(wanted) != std::string::npos ||
                   club->data.clubCode == wanted;
    if (isFound && found.size() < kMost) found.push_back(club.get());
  }
  SendClubs(session, "CSEA", found);
}

// --- Members ---

void ShowMembers(Session& session, const wire::Text& code) {
  const Club* club = session.server.clubs.Find(code);
  auto members = wire::List<wire::Box<wire::MemberData>>::Empty();
  if (club) members = Describe(session.server, *club).memberData;
  session.Send("us", "CMLA", members);
}

void ShowMember(Session& session, const wire::MemberData& wanted) {
  const Club* club = ClubOf(session.server, session.Me());
  if (!club) return;
  // Only the own club is searched; for somebody who isn't in it there is no answer.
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

void ShowMembership(Session& session) {
  // Who is in no club gets an empty membership, so that an answer comes in either case.
  const auto& membership = session.Me().user.userClubData;
  session.Send("us", "UCD", membership ? *membership : wire::UserClubData());
}

// --- Joining ---

void AskToJoin(Session& session, Club& club) {
  const wire::UserPayload& user = session.Me().user;
  // Queued first, so that the request is in the club by the time clubLife considers it.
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

// The code of what is in the way of joining; none when nothing is.
const char* ReasonToStayOut(Session& session, const Club* club) {
  // The order decides which code is sent when several things are in the way. Being in a club, even
  // in this one, comes before its size and its level.
  const wire::UserPayload& user = session.Me().user;
  if (!club) return "1";
  if (user.userClubData) return user.userClubData->designation == LEADER ? "3" : "2";
  // The size counts rivals and players together, while the limit comes from the record of who
  // wants to join.
  if (Describe(session.server, *club).size >= user.ClubMaxMembers) return "4";
  if (LevelAt(user.xp) < club->data.minimumLevel) return "6";
  return nullptr;
}

void Join(Session& session, const wire::ClubInviteAccept& wanted) {
  Player& me = session.Me();
  Club* club = session.server.clubs.Find(wanted.clubCode);
  if (const char* error = ReasonToStayOut(session, club)) {
    return session.Send(
        "us", "CJRA",
        wire::ClubJoinRequestAck{.usercClubData = wire::UserClubData{.clubCode = wanted.clubCode},
                                 .Error = error});
  }
  // Who says that they were invited must have been.
  bool isInvited = std::erase(me.clubInvites, wanted.clubCode) > 0;
  // The invitation is used up by now, even if the club is open to everybody; one that was refused
  // above is still there. Without one, a closed club puts the player in its queue.
  if (club->data.type == wire::ClubType::CLOSE && !isInvited) return AskToJoin(session, *club);
  Enter(session.server, *club, me, "JO");
  session.Send("us", "CJRA", wire::ClubJoinRequestAck{.usercClubData = me.user.userClubData});
}

// The club whose requests the player decides; none for others.
Club* LedBy(Session& session) {
  return IsLeading(session.Me()) ? ClubOf(session.server, session.Me()) : nullptr;
}

void ShowRequests(Session& session) {
  const Club* club = LedBy(session);
  session.Send("us", "CLJR", club ? club->requests : decltype(club->requests)::Empty());
}

void Decide(Session& session, const wire::Text& gameCode, bool isAccepted) {
  Club* club = LedBy(session);
  auto asks = [&](const auto& request) { return request->GameCode == gameCode; };
  // Somebody who isn't leading has no club here, and a game code that isn't in the queue is no
  // good either. So nobody can be taken in who didn't ask.
  bool isGood = club && std::ranges::any_of(club->requests, asks);
  if (isGood && isAccepted) {
    // This still fails when the player has joined another club since they asked.
    isGood = TakeIn(session.server, *club, gameCode, session.Me().user.name);
  }
  // The request goes whatever came of it, but after TakeIn, so that the check above could still
  // find it.
  if (club) std::erase_if(club->requests, asks);
  // Accepting gives 1, or 3 when it failed; rejecting gives 2, or 4 when there was no such
  // request.
  session.Send(
      "us", "CRS",
      wire::ClubRequestStatus{.userGameCode = gameCode,
                              .requestStatus = isAccepted ? (isGood ? 1 : 3) : (isGood ? 2 : 4)});
}

void Accept(Session& session, const wire::ClubAcceptRejectRequest& decision) {
  Decide(session, decision.userGameCode, true);
}
void Reject(Session& session, const wire::ClubAcceptRejectRequest& decision) {
  Decide(session, decision.userGameCode, false);
}

void Invite(Session& session, const wire::Text& fbid) {
  const Player& me = session.Me();
  Player* guest = fbid.empty() ? nullptr : session.server.players.Find(fbid, "");
  const Club* club = LedBy(session);
  // The same code covers a guest who isn't found and a player who may not invite.
  if (!guest || !club) return session.Send("us", "CIA", wire::ClubInviteError{.errorCode = "4"});
  if (guest->Club() == me.Club()) {
    return session.Send("us", "CIA", wire::ClubInviteError{.errorCode = "6"});
  }
  // Noted once, however often somebody invites, and for guests who are offline, too. Join looks
  // here to see whether an invitation is real.
  if (std::ranges::count(guest->clubInvites, me.Club()) == 0) {
    guest->clubInvites.push_back(me.Club());
  }
  // Set at the first invitation and counted up from there. After a restart the ids begin above the
  // earlier ones, as long as fewer than one a second were given out.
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

// A club without a leader gets the next one in rank; one without members is no more.
void PassOn(Server& server, Club& club) {
  wire::ClubData now = Describe(server, club);
  // Rivals count as members, so a club that its last player leaves lives on with them. The code
  // comes from the copy, since the one in the club goes away while Remove still compares.
  if (now.memberData.empty()) return server.clubs.Remove(now.clubCode);
  // A lower number is a higher rank. Among equals the first one wins, and Describe puts rivals
  // before players.
  auto next = std::ranges::min_element(now.memberData, {},
                                       [](const auto& member) { return int(member->Designation); });
  if ((*next)->Designation == LEADER) return;
  *RoleIn(server, club, (*next)->userID) = LEADER;
  if (Session* online = server.Find((*next)->userID)) online->Send("us", "CPDRA", LEADER);
}

bool HasEarnedTheirPlace(const Club& club, const wire::MemberData& member,
                         wire::ClubLeague league) {
  // Clubs with another kickLogic protect nobody.
  if (club.data.kickLogic != 1) return false;
  auto config = BuiltIn<wire::ClubLeagueConfig>("Config/club_league");
  // The limits are kept by the number of the league as text. A league without one protects nobody;
  // elsewhere reaching the limit exactly is enough.
  const int32_t* enough = config.minClubPoints.Get(std::to_string(int(league)));
  return enough && member.ClubPoints >= *enough;
}

void TakeOut(Server& server, Club& club, const wire::MemberData& member, const char* how) {
  // The league comes first, while the membership with its points still exists. The member must not
  // be a reference into the club's own rivals, because those are erased below while its id is
  // still needed.
  server.clubLeague.Release(club, member);
  Player* player = server.players.FindById(member.userID);
  // A player's place is in their record and a rival's in the club, so for either kind one of these
  // two steps finds nothing to do.
  if (player) player->user.userClubData = nullptr;
  std::erase_if(club.rivals, [&](const auto& rival) { return rival->userID == member.userID; });
  TellClub(server, club, member, how);
  ShowThere(server, club);
}

void Leave(Session& session, const wire::ClubLeaveRequest& wanted) {
  enum { kHasEarnedTheirPlace = 1, kMayNot = 2 };
  Player& me = session.Me();
  Club* club = ClubOf(session.server, me);
  // Who is in no club has left it already, and hears so again.
  if (!club) return session.Send("us", "CLRA", wire::ClubLeaveRequestAck{.userID = me.user.userId});
  wire::ClubLeaveRequestAck ack{.userID = wanted.userID};
  // The leaver below is a reference into this list, so it has to live until TakeOut is through.
  auto members = Describe(session.server, *club).memberData;
  auto found = std::ranges::find_if(
      members, [&](const auto& member) { return member->userID == wanted.userID; });
  // Somebody else was quicker, or the client's list is old: it gets the current members along with
  // the answer.
  if (found == members.end()) {
    ack.clubPoints = Describe(session.server, *club).weeklyClubPoints;
    session.Send("us", "CMLA", members);
    return session.Send("us", "CLRA", ack);
  }
  const wire::MemberData& leaver = **found;
  // Leaving on one's own needs no right and isn't held up by points earned.
  if (wanted.userID == me.user.userId) {
    TakeOut(session.server, *club, leaver, "LF");
    // This may remove the club, so nothing after it may use the pointer.
    PassOn(session.server, *club);
    return session.Send("us", "CLRA", ack);
  }
  const wire::UserClubData& membership = *me.user.userClubData;
  if (RightTo(wire::ClubAct::Remove, membership.designation, leaver.Designation) !=
      wire::ClubRight::Yes) {
    ack.errorCode = kMayNot;
    session.Send("us", "CMLA", members);
    return session.Send("us", "CLRA", ack);
  }
  // The league is that of the player who removes, not one kept for the leaver.
  if (HasEarnedTheirPlace(*club, leaver, membership.clubLeague)) {
    ack.errorCode = kHasEarnedTheirPlace;
    return session.Send("us", "CLRA", ack);
  }
  Session* removed = session.server.Find(wanted.userID);
  TakeOut(session.server, *club, leaver, "KD");
  // Added up again after the removal, so the points of the one who left are no longer in it.
  ack.clubPoints = Describe(session.server, *club).weeklyClubPoints;
  session.Send("us", "CLRA", ack);
  if (removed) removed->Send("us", "CLRA", ack);
}

void SetRole(Server& server, Club& club, const wire::MemberData& member, ClubMemDesignation role) {
  *RoleIn(server, club, member.userID) = role;
  // The member is a copy from before the change and still has the old role. Comparing it with the
  // new one tells a promotion from a demotion, as lower numbers rank higher.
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
  // The list goes back, so that the client sees that this member is gone.
  if (found == members.end()) return session.Send("us", "CMLA", members);
  const wire::MemberData& member = **found;
  ClubMemDesignation own = me.user.userClubData->designation;
  auto act = wanted.isPromoted ? wire::ClubAct::Promote : wire::ClubAct::Demote;
  int coLeaders = int(std::ranges::count_if(
      members, [](const auto& each) { return each->Designation == COLEADER; }));
  // The limit holds for plain members who rise. A co-leader who becomes the leader trades places
  // with the old one, and the number of co-leaders stays the same.
  bool isCrowded =
      wanted.isPromoted && member.Designation == MEMBER && coLeaders >= wire::kMostCoLeaders;
  // The client sees who is what, and stops waiting.
  if (RightTo(act, own, member.Designation) != wire::ClubRight::Yes || isCrowded) {
    return session.Send("us", "CMLA", members);
  }
  int step = wanted.isPromoted ? -1 : 1;
  // Nothing here keeps the number within the ranks, so the right has to be checked before.
  auto role = ClubMemDesignation(int(member.Designation) + step);
  // Handing over the lead takes two calls: first the other one rises, then the player who gave it
  // becomes a co-leader. Both changes are told to the club.
  SetRole(session.server, *club, member, role);
  // There is one leader.
  if (role == LEADER) SetRole(session.server, *club, MemberOf(me), COLEADER);
}

const Handlers clubHandlers = {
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
    {"us", "CI", Talk<Decoded<Invite>>},
    {"us", "CLR", Decoded<Leave>},
    {"us", "CPDR", Decoded<ChangeRole>},
};

}  // namespace

// --- All clubs ---

server::Clubs::Clubs(std::string file)
    : file_(std::move(file), "clubs"), clubs_(file_.Read<Club>()) {
  // With nothing stored, as at the first start, the rival clubs are founded. By now both fields
  // are ready for Add; the list is read through file_, which therefore has to be declared before
  // it.
  if (clubs_.empty()) FoundRivalClubs(*this);
}

// The name is written with server:: because the directory above has a Clubs of its own, and the
// plain name would be ambiguous here.
Club* server::Clubs::Find(std::string_view code) {
  for (auto& club : clubs_) {
    if (club->data.clubCode == code) return club.get();
  }
  return nullptr;
}

Club& server::Clubs::Add(wire::ClubData data) {
  constexpr std::string_view kSigns = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
  constexpr int kLength = 5;
  // Rolls again until no club has the code, and replaces whatever code the data came with.
  do {
    data.clubCode = "";
    for (int i = 0; i < kLength; ++i) {
      data.clubCode += kSigns[size_t(Chance().Int(0, int(kSigns.size())))];
    }
  } while (Find(data.clubCode));
  // These rules are the same for each new club; the form has no say in them.
  data.LeaveLogic = 1;
  data.switchAskGems = data.switchAskCoins = data.switchAskDices = true;
  data.ClubMaxCoinReq = 500;
  data.ClubMaxGemReq = 5;
  data.ClubMaxDiceReq = 5;
  return *clubs_.emplace_back(Club{.data = std::move(data)});
}

// Leaves the records of players alone, so nobody may still be a member. PassOn makes sure of that
// by calling it for empty clubs. References to the club must not be used afterwards.
void server::Clubs::Remove(std::string_view code) {
  std::erase_if(clubs_, [&](const auto& club) { return club->data.clubCode == code; });
}

void server::Clubs::Save() { file_.Write(clubs_); }

// --- Members ---

Club* ClubOf(Server& server, const Player& player) {
  // Also null when the player's record names a club that no longer exists.
  return player.Club().empty() ? nullptr : server.clubs.Find(player.Club());
}

wire::MemberData MemberOf(const Player& player) {
  // The player has to be in a club: the membership is read without a check.
  const wire::UserClubData& membership = *player.user.userClubData;
  return {.userID = player.user.userId,
          .gameCode = player.user.gameCode,
          .name = player.user.name,
          .Designation = membership.designation,
          .ClubPoints = static_cast<int32_t>(membership.clubPoints),
          .Donations = membership.donations,
          .AvatarID = player.user.avatarId};
}

wire::ClubData Describe(Server& server, const Club& club) {
  // The other form takes the week from its caller, who then needn't ask the league for it here.
  return Describe(server, club, server.clubLeague.Week());
}

wire::ClubData Describe(Server& server, const Club& club, const Season& week) {
  // A copy: members and sums are worked out anew for each call and not written back to the club's
  // data.
  wire::ClubData shown = club.data;
  shown.memberData = club.rivals;
  if (shown.memberData.IsNull())
    shown.memberData = wire::List<wire::Box<wire::MemberData>>::Empty();
  for (auto& member : shown.memberData) {
    // What a rival has won follows from the week that is passed in. One that FindRival doesn't
    // know keeps the stored points.
    auto rival = FindRival(member->userID);
    if (rival) member->ClubPoints = static_cast<int32_t>(rival->Score(week, kBestPoints));
  }
  // Players come after the rivals. PassOn depends on this order when ranks are equal.
  for (const auto& player : server.players.All()) {
    if (player->Club() == club.data.clubCode) shown.memberData.push_back(MemberOf(*player));
  }
  // The sums are added to what the club's data holds, so these two fields have to stay 0 in the
  // stored club.
  for (const auto& member : shown.memberData) {
    shown.weeklyClubPoints += member->ClubPoints;
    shown.donation += member->Donations;
  }
  shown.size = static_cast<int32_t>(shown.memberData.size());
  return shown;
}

int CountThere(Server& server, const Club& club) {
  int there = 0;
  ForEachOnline(server, club, [&](Session&, const Player&) { ++there; });
  // A third of the others, and other ones after a while.
  constexpr int kWhile = 15 * 60;
  // Unix time in steps of 900 seconds: 1800 to 2699 give 2, and 2700 gives 3. Within a step the
  // same rivals are there, so the number doesn't jump between two requests.
  auto now = static_cast<uint64_t>(server.clock.UnixTime()) / kWhile;
  for (const auto& rival : club.rivals) {
    there += (std::hash<std::string_view>()(rival->userID) ^ now * 0x9E3779B97F4A7C15u) % 3 == 0;
  }
  return there;
}

void ShowThere(Server& server, const Club& club) {
  // Counted once, so that everybody who is online gets the same number.
  wire::StatusUpdate news{.clubActiveCount = CountThere(server, club)};
  ForEachOnline(server, club,
                [&](Session& member, const Player&) { member.Send("st", "SU", news); });
}

void Enter(Server& server, Club& club, Player& player, const std::string& how) {
  // Ends the week before, in which they had no part.
  server.clubLeague.Week();
  // Replaces the whole membership, so points and donations start anew in each club. It has to come
  // before Admit, which gets the player as a member.
  player.user.userClubData = wire::UserClubData{.clubCode = club.data.clubCode,
                                                .designation = MEMBER,
                                                .ClubName = club.data.name,
                                                .BadgeID = club.data.badgeID};
  server.clubLeague.Admit(club, player);
  if (!how.empty()) TellClub(server, club, MemberOf(player), how);
  ShowThere(server, club);
}

void Enter(Server& server, Club& club, wire::MemberData rival, const std::string& how) {
  // Whatever role the data came with, a rival starts at the bottom like a player. The league isn't
  // told, since Describe works out a rival's points by itself.
  rival.Designation = MEMBER;
  club.rivals.push_back(rival);
  TellClub(server, club, rival, how);
  ShowThere(server, club);
}

bool TakeIn(Server& server, Club& club, const wire::Text& gameCode, const std::string& leader) {
  // Rivals are tried first, as they have no record among the players. The name after the mark says
  // who let them in.
  if (auto rival = FindRival(gameCode)) {
    Enter(server, club, MemberOf(*rival), "JO:" + leader);
    return true;
  }
  Player* player = server.players.FindByGameCode(gameCode);
  // The player may have found another club while the request was waiting.
  if (!player || player->user.userClubData) return false;
  Enter(server, club, *player, "JO:" + leader);
  Session* online = server.Find(player->user.userId);
  // Who is offline is a member all the same; the messages below are just news.
  if (!online) return true;
  // The "5" comes with a membership, so unlike the codes from ReasonToStayOut it is no refusal.
  online->Send("us", "CJRA",
               wire::ClubJoinRequestAck{.usercClubData = player->user.userClubData, .Error = "5"});
  online->Send("us", "RA", wire::ClubRequestAccept{.clubName = club.data.name});
  return true;
}

void Queue(Server& server, Club& club, const wire::ClubJoinRequests& request) {
  // Asking again replaces the earlier request and moves it to the end, so nobody is in the queue
  // twice. The request passed in must not be one from this list, as it would be erased before it
  // is added.
  std::erase_if(club.requests,
                [&](const auto& other) { return other->GameCode == request.GameCode; });
  club.requests.push_back(request);
  // Who is never answered asks again some day.
  constexpr size_t kMost = 50;
  // One comes in at a time, so dropping the oldest is enough: the 51st pushes out the first.
  if (club.requests.size() > kMost) club.requests.erase(club.requests.begin());
  // Leading members who are online get the whole list, not just the new request.
  ForEachOnline(server, club, [&](Session& member, const Player& player) {
    if (IsLeading(player)) member.Send("us", "CLJR", club.requests);
  });
}

}  // namespace server
