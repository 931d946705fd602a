/*
 * Turns the server's answers about clubs into local state and events. The table at the end ties
 * each payload code to a handler; the handler updates the player's membership and the club, league
 * and chat managers, and then raises events for the screens. The membership in
 * CurrentUser().clubData is shared by most of these steps and may be empty, so it is checked
 * before it is written through. State is changed before the events go out, since listeners may
 * read it at once.
 */
#include <algorithm>
#include <initializer_list>
#include <utility>

#include "account/answer_dispatch.h"
#include "account/user_manager.h"
#include "clubs/club_league_manager.h"
#include "clubs/modals.h"
#include "engine/characters.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "wire/competitions/club_league.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"

// Clubs and who is in them. What members give each other is in answers_gifts.cpp.
namespace game {
namespace {

using Clubs = wire::List<wire::Box<wire::ClubData>>;
using Members = wire::List<wire::Box<wire::MemberData>>;

constexpr size_t kLongestReason = 300;

// The first of the pairs that has this key, or the last pair, which stands for all other keys.
template <class Key>
std::string_view MessageFor(Key key,
                            std::initializer_list<std::pair<Key, std::string_view>> messages) {
  // Needs at least one pair, because the fallback steps back from the end. With the pairs of
  // OnRequestDecided, 3 gives "REQUEST_ACCEPT_FAILED", while 9 matches none and gives the last
  // one, "SOMETHING_WENT_WRONG".
  auto found = std::ranges::find(messages, key, &std::pair<Key, std::string_view>::first);
  return found == messages.end() ? std::prev(found)->second : found->second;
}

void Appear(const wire::Text& clubCode) {
  The<FriendsManager>().FetchStatus();
  The<FriendsManager>().Announce(clubCode);
}

// Does nothing outside the lobby, where InScene gives null.
void OpenClubTab() {
  if (auto* lobby = TableManager::InScene()) lobby->OpenClub(false);
}

// An empty club code means no club, so a record alone doesn't prove a membership.
bool IsMembership(const wire::Box<wire::UserClubData>& sent) {
  return sent && !sent->clubCode.empty();
}

// --- Creating, editing and reading ---

// The form can be sent again.
void OnClubRefused(std::string_view reason) {
  FloatMessage(reason);
  Raise("club-refused");
}

// Three refusals are ruled out before anything changes: an error code, an error text, which is
// shown cut to kLongestReason, and an answer without a membership. Only then is the price taken
// from the local gems, so a refused club costs nothing here.
void OnClubCreated(const wire::ClubGetAck& ack) {
  if (ack.errorCode != 0) return OnClubRefused("CREATE_ERROR");
  if (!ack.ErrorMsg.empty()) return OnClubRefused(characters::First(ack.ErrorMsg, kLongestReason));
  if (!IsMembership(ack.ucd)) return OnClubRefused("SOMETHING_WENT_WRONG");
  UserData& player = CurrentUser();
  Appear(ack.ucd->clubCode);
  player.clubData = ack.ucd;
  The<ClubLeagueManager>().FetchAnew();
  player.gems -= player.clubCreationCost;
  Raise("hud-update");
  Raise("send-clubupdate");
  // At a table only the modal is left out; the membership and the gems have changed all the same.
  if (TableManager::InScene()) modals::OpenClubCreateSuccesModal();
}

// The membership carries its own copy of the club's name and badge, which must follow when the
// club changes.
void SetNameAndBadge(wire::Box<wire::UserClubData>& membership, const wire::ClubData& club) {
  if (!membership) return;
  membership->ClubName = club.name;
  membership->BadgeID = club.badgeID;
}

void OnClubEdited(const wire::ClubData& club) {
  auto& clubs = The<ClubManager>();
  clubs.SetName(club.name);
  clubs.SetBadgeID(club.badgeID);
  clubs.SetDescription(club.description);
  clubs.SetMinimumLevel(club.minimumLevel);
  clubs.SetType(club.type);
  SetNameAndBadge(CurrentUser().clubData, club);
  Raise("send-clubupdate");
}

// The standings are kept for a while, but never beside newer points of the player's club.
void CompareStandings() {
  // Call this after the club's data has been stored, as it compares the stored points. With 150 in
  // the club and 120 in the standings they are fetched again; equal points, or either side
  // missing, cause no request.
  const auto& club = The<ClubManager>().GetClubData();
  auto& league = The<ClubLeagueManager>();
  const wire::ClubLeagueData* standing = league.GetSelfData();
  if (club && standing && standing->clubPoints != club->weeklyClubPoints) league.FetchAnew();
}

void TakeOwnClub(const wire::ClubData& club) {
  The<ClubManager>().SetClubData(club);
  SetNameAndBadge(CurrentUser().clubData, club);
  CompareStandings();
  The<ChatManager>().MakeMap(club.memberData);
  for (const char* event : {"send-clubupdate", "get-club-requests", "update-self-score"}) {
    Raise(event);
  }
}

// The same answer serves the player's own club and one that is only looked at. Only the own club
// is stored; another goes to the listeners and leaves the managers alone.
void OnClub(const wire::ClubData& club) {
  const auto& membership = CurrentUser().clubData;
  if (membership && membership->clubCode == club.clubCode) return TakeOwnClub(club);
  // Holds a pointer to the caller's record, so a listener must copy what it wants to keep.
  EventClubData data;
  data.data = &club;
  Raise("send-club-data", data);
}

void RaiseClubs(const char* event, const Clubs& sent) {
  // A local list that ends with this call; the event only points to it.
  auto clubs = Filled(sent);
  EventSendClubListData data;
  data.list = &clubs;
  Raise(event, data);
}

void OnClubs(Clubs clubs) { RaiseClubs("send-clubdata-list", clubs); }
void OnClubsFound(Clubs clubs) { RaiseClubs("search-club", clubs); }

// --- Joining ---

// Also an answer without content ends the waiting.
void StopJoinSpinner() { Raise("joining-state", "0"); }

// The response is a text code: "1" also takes the club off the lists through "remove-club", "2"
// confirms in the lobby that the request is waiting, "3" reports a failure. Other values show no
// message.
void OnRequestAnswered(wire::Box<wire::ClubRequestAck> answer) {
  StopJoinSpinner();
  const wire::ClubRequestAck& ack = Need(answer);
  if (ack.JoinResponse == "1") {
    FloatMessage("CLUB_DELETED");
    Raise("remove-club", std::string(ack.ClubCode));
  } else if (ack.JoinResponse == "2") {
    if (!TableManager::InScene()) return;  // at a table it would stand in the way
    The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                         .greenBtnName = "OKAY",
                                         .stubborn = true,
                                         .heading = "REQUEST_SENT",
                                         .message = "REQUESTED_WAIT",
                                         .isGood = true});
  } else if (ack.JoinResponse == "3") {
    FloatMessage("REQUEST_FAILED");
  } else {
    The<ModalManager>().CloseLoaderModal();
  }
}

// The new membership is stored first and everything kept about a former club is cleared before
// "send-clubupdate", or listeners could show the old club's data under the new one.
void EnterClub(const wire::UserClubData& membership, bool openTab) {
  CurrentUser().clubData = membership;
  The<ClubManager>().ClearAllData();
  auto& league = The<ClubLeagueManager>();
  league.Reload();
  // The lobby shows the league at once.
  league.FetchAnew();
  The<ChatManager>().Reload();
  Raise("send-clubupdate");
  Appear(membership.clubCode);
  if (openTab) OpenClubTab();
}

struct JoinError {
  std::string_view code;
  std::string_view message;
  // Makes OnJoined raise "remove-club". It is wider than its name: a full club, code "4", sets it
  // too.
  bool clubIsGone = false;
};
// Code "5" is left out on purpose of the lookup: it comes with a membership and is handled in
// OnJoined as a success.
constexpr JoinError kJoinErrors[] = {
    {"1", "CLUB_DELETED", true},
    {"2", "ALREADY_PART_OF_ANOTHER_CLUB"},
    {"3", "LEAVE_LEADER_ERROR_MSG"},
    {"4", "CLUB_FULL", true},
    {"6", "INSUFFICIENT_MINIMUM_LEVEL"},
    {"7", "SOMETHING_WENT_WRONG", true},
    {"8", "RECEIVER_LOW_XP"},
};

// A known error wins over a membership in the same answer. Without one, the membership decides: if
// it is there the player enters the club, otherwise a general failure is shown. For example, "4"
// shows "CLUB_FULL" and removes the club, if the answer names it.
void OnJoined(wire::Box<wire::ClubJoinRequestAck> answer) {
  StopJoinSpinner();
  const wire::ClubJoinRequestAck& ack = Need(answer);
  auto error = std::ranges::find(kJoinErrors, std::string_view(ack.Error), &JoinError::code);
  if (error != std::end(kJoinErrors)) {
    FloatMessage(error->message);
    if (error->clubIsGone && ack.usercClubData) {
      Raise("remove-club", std::string(ack.usercClubData->clubCode));
    }
  } else if (IsMembership(ack.usercClubData)) {
    // With "5" the player joins as usual, but the club tab is not opened over the current page.
    bool keepsPage = ack.Error == "5";
    EnterClub(*ack.usercClubData, !keepsPage);
  } else {
    FloatMessage("SOMETHING_WENT_WRONG");
  }
}

void OnTakenIn(const wire::ClubRequestAccept& news) {
  if (news.throughInvite) return OpenClubTab();
  // Stored before the event, so that the toast can find the name.
  The<ClubManager>().SetAcceptedClubName(news.clubName);
  Raise("show-request-accepted-toast");
}

// --- Leaving ---

void LeaveClub(UserData& player) {
  auto& chats = The<ChatManager>();
  // Has to come before the membership is cleared, because the club code is needed to leave its
  // chat.
  if (player.clubData) chats.UnSubscribeUser(wire::ChatType::CLUB, player.clubData->clubCode);
  player.clubData = nullptr;
  The<ClubManager>().ClearAllData();
  chats.Reload();
  The<ClubLeagueManager>().Reload();
  The<FriendsManager>().Announce("");
  Raise("send-clubupdate");
}

// Writes the points into both the league and the club, so that the two agree at once, and then
// asks for standings that include them.
void TakeClubPoints(int points) {
  auto& league = The<ClubLeagueManager>();
  league.UpdateSelfScore(points);
  The<ClubManager>().SetSelfClubPoints(points);
  league.FetchAnew();
  Raise("update-self-score");
}

void OnMemberLeft(wire::Box<wire::ClubLeaveRequestAck> answer) {
  // Closed before Need, so that an answer without content can't leave the loader standing.
  The<ModalManager>().CloseLoaderModal();
  const wire::ClubLeaveRequestAck& ack = Need(answer);
  UserData& player = CurrentUser();
  // The same answer arrives when someone else leaves. Then the player stays in the club and only
  // takes over the new points, provided there was no error.
  if (ack.userID == player.id) {
    LeaveClub(player);
  } else if (ack.errorCode == 0) {
    TakeClubPoints(ack.clubPoints);
  }
  if (ack.errorCode != 1) return;
  FloatMessage("EARNED_MIN_CP");
  // The points in this answer are not relied on here: the stored ones are marked as outdated
  // before they are fetched again.
  The<ClubManager>().MarkDirtyCp();
  The<ClubManager>().RefetchClubPoints();
}

void OnMembership(const wire::UserClubData& membership) {
  // Only the loss of a club is handled; a membership with a code changes nothing.
  if (!membership.clubCode.empty()) return;
  CurrentUser().clubData = nullptr;
  if (auto* lobby = TableManager::InScene()) lobby->OpenHome();
}

void OnRole(wire::ClubMemDesignation role) {
  // A reference, so that the new role lands in the player's own record. Without a membership the
  // role is dropped and no event is raised.
  auto& membership = CurrentUser().clubData;
  if (!membership) return;
  membership->designation = role;
  Raise("send-self-clubmember-list");
  Raise("get-club-requests");
}

// --- Requests and invitations ---

void OnRequests(wire::List<wire::Box<wire::ClubJoinRequests>> requests) {
  // Counted before the move, which takes the list's content away. Three requests give "3"; none
  // give an empty text, not "0".
  std::string count = requests.empty() ? "" : std::to_string(requests.size());
  The<UserManager>().joinRequests = std::move(requests);
  Raise("show-requests", count);
}

void OnRequestDecided(const wire::ClubRequestStatus& decision) {
  std::erase_if(The<UserManager>().joinRequests, [&](const auto& request) {
    // Empty boxes are passed over and stay in the list.
    return request && request->GameCode == decision.userGameCode;
  });
  Raise("remove-user-item", std::string(decision.userGameCode));
  FloatMessage(MessageFor<int>(decision.requestStatus, {{1, "REQUEST_ACCEPT_SUCCESS"},
                                                        {2, "REQUEST_REJECT_SUCCESS"},
                                                        {3, "REQUEST_ACCEPT_FAILED"},
                                                        {4, "REQUEST_REJECT_FAILED"},
                                                        {0, "SOMETHING_WENT_WRONG"}}));
}

void OnInvited(const wire::ClubInviteError& result) {
  FloatMessage(MessageFor<std::string_view>(result.errorCode, {{"1", "RECEIVER_LOW_XP"},
                                                               {"2", "RECEIVER_LOW_LVL"},
                                                               {"3", "SOMETHING_WENT_WRONG"},
                                                               {"4", "RECEIVER_NOT_FOUND"},
                                                               {"5", "LOWER_CLIENT_VERSION"},
                                                               {"6", "ALREADY_PART_OF_SAME_CLUB"},
                                                               {"", "INVITE_SENT"}}));
}

// --- Members ---

void OnMembers(Members members) {
  const std::string& self = CurrentUser().gameCode;
  // The answer doesn't say which club it describes, so the own club is recognised by the player's
  // game code among the members. Only then may the list replace the stored members and the chat's
  // map.
  bool isOwnClub = std::ranges::any_of(
      members, [&](const auto& member) { return member && member->gameCode == self; });
  if (isOwnClub) {
    The<ClubManager>().SetMemberData(members);
    The<ChatManager>().MakeMap(members);
    CompareStandings();
  }
  auto list = Filled(members);
  EventSendMemberListData data;
  data.list = &list;
  Raise("send-clubmember-list", data);
  // Raised after the general event, and only for the own club, whose members have been stored by
  // now.
  if (isOwnClub) Raise("send-self-clubmember-list");
}

void OnMember(const wire::MemberData& member) {
  The<ClubManager>().AddMember(member);
  The<ChatManager>().MakeMap({member});
  CompareStandings();
  Raise("send-self-clubmember-list");
  Raise("send-club-status-update");
}

// The points are stored before CompareStandings looks at them, and the events follow last, so that
// lists are redrawn with the new values.
void OnMemberPoints(wire::OrderedMap<wire::Text, int32_t> points) {
  The<ClubManager>().ReFreshCPs(points);
  CompareStandings();
  Raise("club-league-data");
  Raise("send-self-clubmember-list");
}

void OnClubLeague(const wire::ClubLeagueMember& standings) {
  auto& league = The<ClubLeagueManager>();
  // Empties the league first, so that nothing of the earlier standings remains beside the new
  // ones.
  league.Reload();
  league.OnClubLeagueMember(standings);
  auto& membership = CurrentUser().clubData;
  if (!membership) return;
  double now = double(YRTime::UnixTimeNow());
  membership->LeagueTimeLeft = float(now + standings.ClubLeagueTimeLeft);
  membership->clubLeague = standings.currentLeague;
}

// Building this object registers the handlers that UserManager::OnMessage reaches through
// Dispatch. A new answer needs both a handler and an entry here. The handler's parameter type is
// what its payload is decoded into; one that takes a Box checks for missing content itself.
const AnswerHandlers clubAnswers = {
    {"CGA", Decoded<OnClubCreated>},    {"CEA", Decoded<OnClubEdited>},
    {"CDA", Decoded<OnClub>},           {"CLA", Decoded<OnClubs>},
    {"CSEA", Decoded<OnClubsFound>},    {"CR", Decoded<OnRequestAnswered>},
    {"CJRA", Decoded<OnJoined>},        {"RA", Decoded<OnTakenIn>},
    {"CLRA", Decoded<OnMemberLeft>},    {"UCD", Decoded<OnMembership>},
    {"CPDRA", Decoded<OnRole>},         {"CLJR", Decoded<OnRequests>},
    {"CRS", Decoded<OnRequestDecided>}, {"CIA", Decoded<OnInvited>},
    {"CMLA", Decoded<OnMembers>},       {"MD", Decoded<OnMember>},
    {"MCP", Decoded<OnMemberPoints>},   {"CLM", Decoded<OnClubLeague>},
};

}  // namespace
}  // namespace game
