/*
 * Keeps the weekly standings of the club's group and asks the server for them. FetchData starts a
 * poll once refreshTime_ has run out, and the poll repeats the request until OnClubLeagueMember
 * stops it or the limit is reached. The answer fills the members, their zones and the player's own
 * club, may show the result of a season, and ends with the event "club-league-data". The functions
 * for names, badges and colors read a fixed table of tiers and need no standings.
 */
#include "clubs/club_league_manager.h"

#include <algorithm>
#include <iterator>

#include "account/user_manager.h"
#include "clubs/modals.h"
#include "engine/characters.h"
#include "engine/values.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_time.h"
#include "lobby/popups.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "wire/competitions/season_results.h"

namespace game {

template class Singleton<ClubLeagueManager>;

namespace {

constexpr const char* kPoll = "club-league";
constexpr float kPollPeriod = 3;
// At one request every 3 seconds, the eleventh goes out after about 30; the next call only ends
// the poll.
constexpr int kMostRequests = 11;
constexpr float kUsualRefreshTime = 300;

struct Tier {
  const char* tag;
  const char* badge;
  const char *top, *bottom, *outline, *shadow;
};
// Indexed by the number of the league, so the rows must keep the order of wire::ClubLeague.
constexpr Tier kTiers[] = {
    {"NONE", "bronze", "#FFC79D", "#AE5E1E", "#CA7A3A", "#9A562F"},
    {"BRONZE", "bronze", "#FFC79D", "#AE5E1E", "#CA7A3A", "#9A562F"},
    {"SILVER_I", "silver", "#D9D9D9", "#6D6D6D", "#ABABAB", "#4E4C4C"},
    {"SILVER_II", "silver2", "#D9D9D9", "#6D6D6D", "#ABABAB", "#4E4C4C"},
    {"GOLD_I", "gold", "#FFEDC4", "#E39110", "#B86205", "#954907"},
    {"GOLD_II", "gold2", "#FFEDC4", "#E39110", "#B86205", "#954907"},
    {"DIAMOND_I", "diamond", "#EDDBFF", "#AE81DF", "#C685FD", "#50307F"},
    {"DIAMOND_II", "diamond2", "#EDDBFF", "#AE81DF", "#C685FD", "#50307F"},
    {"PLATINUM_I", "platinum", "#C8E6FC", "#47789A", "#47789A", "#364C5A"},
    {"PLATINUM_II", "platinum2", "#C8E6FC", "#47789A", "#47789A", "#364C5A"},
    {"TITAN", "titan", "#FFEDC4", "#E39110", "#B86205", "#954907"},
};

// None for a tier that does not exist.
const Tier* Find(wire::ClubLeague league) {
  // A negative number becomes a huge size_t, so one comparison rejects both ends: 10 is the last
  // row, 11 and -1 give null.
  auto index = size_t(league);
  return index < std::size(kTiers) ? &kTiers[index] : nullptr;
}

Color Read(const char* color) {
  Color read;
  ReadValue(color, read);
  return read;
}

wire::UserClubData* Membership() {
  auto& users = The<UserManager>();
  return users.userData ? users.userData->clubData.get() : nullptr;
}

// The index counts from 0. In a group of 10, 0 to 2 are promoted, 3 to 6 are safe and 7 to 9 in
// danger; in Bronze 3 to 9 are safe, as there is no league below. Promotion is checked first, so
// it wins in a small group.
wire::ClubZone ZoneOf(int index, const wire::ClubLeagueMember& answer) {
  if (index <= 2) return wire::ClubZone::PROMOTE;
  bool lowestLeague = answer.currentLeague == wire::ClubLeague::Bronze;
  return index < answer.groupCount - 3 || lowestLeague ? wire::ClubZone::SAFE
                                                       : wire::ClubZone::DANGER;
}

// Without a last result the old league equals the current one. Amounts below 0 mean no prize and
// become 0, so 500 coins with -1 gems show as 500 and 0.
wire::ClubLeagueResult ResultOf(const wire::ClubLeagueMember& answer) {
  wire::ClubLeagueLastResult unknown{.rank = wire::kTookNoPart, .league = answer.currentLeague};
  const wire::ClubLeagueLastResult& last = answer.lastResult ? *answer.lastResult : unknown;
  return {.oldLeague = last.league,
          .league = answer.currentLeague,
          .gems = std::max(answer.gems, 0),
          .rank = last.rank,
          .coins = std::max(answer.coins, 0)};
}

}  // namespace

// The pointer leads into members_, so don't keep it beyond the next answer or Reload. Null entries
// are skipped.
const wire::ClubLeagueData* ClubLeagueManager::GetLeagueData(std::string_view clubCode) const {
  for (const auto& club : members_) {
    if (club && club->clubCode == clubCode) return club.get();
  }
  return nullptr;
}

int32_t ClubLeagueManager::GetTimeLeft() const {
  return int32_t(leagueEndTime - YRTime::UnixTimeNow());
}

std::string ClubLeagueManager::GetTimeText(bool isShort) const {
  // 0 means not known yet; without this check it would read as ended.
  if (leagueEndTime == 0) return {};
  if (GetTimeLeft() <= 0) return Localized("ENDED");
  return YRTime::FormatTime(GetTimeLeft(), 2, isShort);
}

bool ClubLeagueManager::FetchData() {
  if (refreshTime_ > 0 || !Membership()) return false;
  RetryFetchData();
  return true;
}

bool ClubLeagueManager::IsFetching() const { return IsRepeating(kPoll); }

void ClubLeagueManager::RetryFetchData() {
  // Above 0 while requests are unanswered, which keeps a second poll from starting. An answer or
  // ForceRefresh sets it back to 0.
  if (retryCount_ != 0) return;
  Repeat(kPoll, 0.001f, kPollPeriod, [this] { GetLeagueMemberList(); });
  refreshTime_ = leaderBoardRefershTime;
}

void ClubLeagueManager::GetLeagueMemberList() {
  if (retryCount_ >= kMostRequests) return CancelRepeat(kPoll);
  ++retryCount_;
  wire::ClubLeagueMemberMessage question;
  question.RouterHeader = "us";
  question.PayloadURI = "CLM";
  Network::SendMessageToRouter(question);
}

void ClubLeagueManager::ForceRefresh() {
  refreshTime_ = 0;
  retryCount_ = 0;
  The<ClubManager>().MarkDirtyCp();
  // With 0 the standings would be stale again as soon as they were asked for.
  if (leaderBoardRefershTime == 0) leaderBoardRefershTime = kUsualRefreshTime;
}

void ClubLeagueManager::TakeMembers(const wire::ClubLeagueMember& answer) {
  members_ = answer.members;
  wire::UserClubData* membership = Membership();
  for (int i = 0; i < std::ssize(members_); ++i) {
    if (!members_[i]) continue;
    wire::ClubLeagueData& club = *members_[i];
    // The place counts from 0 here but from 1 in the membership: index 4 is clubRank 4 and rank 5.
    // A null entry still uses up its place.
    club.clubRank = i;
    club.zone = ZoneOf(i, answer);
    if (!membership || club.clubCode != membership->clubCode) continue;
    selfData = club;
    membership->rank = i + 1;
    The<ClubManager>().SetSelfClubPoints(int(club.clubPoints));
  }
}

void ClubLeagueManager::OnClubLeagueMember(const wire::ClubLeagueMember& answer) {
  retryCount_ = 0;
  CancelRepeat(kPoll);
  currLeague = answer.currentLeague;
  leagueEndTime = YRTime::UnixTimeNow() + int64_t(answer.ClubLeagueTimeLeft);
  // An answer without members leaves the earlier standings as they are.
  if (!answer.members.empty()) TakeMembers(answer);
  lastResult_ = answer.lastResult;
  // Both amounts are below 0 when there is no result to show; a prize of 0 still shows one.
  if (answer.coins >= 0 || answer.gems >= 0) ShowResult(ResultOf(answer));
  Raise("club-league-data");
}

void ClubLeagueManager::ShowResult(const wire::ClubLeagueResult& result) {
  UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  player->Expect(result.coins, result.gems);
  // A login and the table may both tell it, and agree on the prize only.
  bool isNews = NoteNews(wire::ClubLeagueResult{.gems = result.gems, .coins = result.coins});
  if (!isNews) return player->Take(result.coins, result.gems);
  ShowInLobby(WaitlistType::DiceReceive, [result] {
    modals::OpenClubLeagueResultModal(result.gems, result.coins, int(result.oldLeague),
                                      int(result.league), result.rank);
  });
}

void ClubLeagueManager::UpdateSelfScore(int clubPoints) {
  // Before the first standings there is no score to change. After that, the new one goes to
  // selfData, the club's row and the club manager, which must agree.
  if (members_.IsNull() || !selfData) return;
  selfData->clubPoints = clubPoints;
  for (auto& club : members_) {
    if (club && club->clubCode == selfData->clubCode) club->clubPoints = clubPoints;
  }
  The<ClubManager>().SetSelfClubPoints(clubPoints);
}

void ClubLeagueManager::Reload() {
  members_.SetNull();
  lastResult_ = nullptr;
  currLeague = wire::ClubLeague::None;
  refreshTime_ = leaderBoardRefershTime;
}

std::string ClubLeagueManager::GetLeagueText(wire::ClubLeague league) {
  const Tier* tier = Find(league);
  // An unknown league gives the bare word, without a translation. The name of None is translated
  // but not put in capitals.
  if (!tier) return "NONE";
  std::string text = Localized(tier->tag);
  return league == wire::ClubLeague::None ? text : characters::Upper(text);
}

std::string ClubLeagueManager::GetLeagueBadgePath(wire::ClubLeague league) {
  const Tier* tier = Find(league);
  return std::string("Sprites/ClubLeagueBadges/") + (tier ? tier->badge : "bronze");
}

ClubLeagueColors ClubLeagueManager::GetLeagueTextColor(wire::ClubLeague league) {
  const Tier* tier = Find(league);
  if (!tier) {
    constexpr Color kGrey{0.5f, 0.5f, 0.5f, 1};
    return {kGrey, kGrey, kGrey, kGrey};
  }
  return {Read(tier->top), Read(tier->bottom), Read(tier->outline), Read(tier->shadow)};
}

}  // namespace game
