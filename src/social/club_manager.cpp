/*
 * Holds the data of one club and applies changes to it in place, so that member list, size and
 * totals stay in step. SetClubData fills it, and edits made while there is none are ignored.
 * Fetching the user drops the data if it belongs to another club than the player's own. Some
 * changes are also written to the player's own club record.
 */
#include "social/club_manager.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/singleton_steps.h"
#include "net/network.h"

namespace game {

template class Singleton<ClubManager>;

namespace {

// Empty without a club.
std::string CodeOfOwn() {
  const UserData* player = The<UserManager>().GetUser();
  return player && player->clubData ? std::string(player->clubData->clubCode) : "";
}

// Null entries never match. The predicate holds only a view, so the code's text must outlive it.
auto HasCode(std::string_view gameCode) {
  return [gameCode](const wire::Box<wire::MemberData>& member) {
    return member && member->gameCode == gameCode;
  };
}

}  // namespace

ClubSums SumUp(const wire::List<wire::Box<wire::MemberData>>& members) {
  ClubSums sums;
  for (const auto& member : members) {
    if (!member) continue;
    sums.points += member->ClubPoints;
    sums.donations += member->Donations;
  }
  return sums;
}

void ClubManager::OnCreated() {
  Singleton::OnCreated();
  Listen("user-get", this, &ClubManager::OnUserFetched);
  Listen("send-clubupdate", this, &ClubManager::OnClubTold);
}

// Whoever was fetched anew may have come or gone without hearing of it.
void ClubManager::OnUserFetched() {
  std::string code = CodeOfOwn();
  // Without a club the code is empty, so leaving one clears the data too.
  if (clubData && clubData->clubCode != code) ClearAllData();
  // OnClubTold listens to this event and notes the code, so a later fetch with the same club
  // raises nothing.
  if (membership_ != code) Raise("send-clubupdate");
}

void ClubManager::OnClubTold() { membership_ = CodeOfOwn(); }

void ClubManager::SetClubData(const wire::ClubData& data) {
  clubData = data;
  told_.Begin();
}

void ClubManager::RefetchAfterBreak() {
  if (!clubData || !told_.IsLost()) return;
  told_.Begin();
  Network::Send("us", "CD", clubData->clubCode);
}

// The pointer leads into the member list: don't keep it across calls that replace the list or
// remove members.
const wire::MemberData* ClubManager::FindMember(std::string_view gameCode) const {
  if (!clubData) return nullptr;
  auto found = std::ranges::find_if(clubData->memberData, HasCode(gameCode));
  return found == clubData->memberData.end() ? nullptr : found->get();
}

std::string ClubManager::GetUserId(std::string_view gameCode) const {
  if (const auto* member = FindMember(gameCode)) return member->userID;
  return {};
}

void ClubManager::SetMemberData(const wire::List<wire::Box<wire::MemberData>>& members) {
  if (!clubData) return;
  clubData->memberData = members;
  // Entries may be null and don't count: three entries with one null give a size of 2.
  clubData->size = static_cast<int32_t>(
      std::ranges::count_if(members, [](const auto& member) { return bool(member); }));
  SumUpMembers();
  UserData* player = The<UserManager>().GetUser();
  if (!player || !player->clubData) return;
  for (const auto& member : members) {
    if (member && member->userID == player->id) {
      player->clubData->designation = member->Designation;
    }
  }
}

void ClubManager::AddMember(const wire::MemberData& member) {
  // A member who is already listed is skipped, or points, donations and size would be counted
  // twice.
  if (!clubData || std::ranges::any_of(clubData->memberData, HasCode(member.gameCode))) return;
  clubData->memberData.push_back(member);
  clubData->weeklyClubPoints += member.ClubPoints;
  clubData->donation += member.Donations;
  ++clubData->size;
  ++onlineCount;
}

void ClubManager::RemoveMember(std::string_view gameCode) {
  if (!clubData) return;
  auto& members = clubData->memberData;
  auto last = std::find_if(members.rbegin(), members.rend(), HasCode(gameCode));
  if (last == members.rend()) return;
  // The base of a reverse iterator lies one past its element: for a match at index 2 it points to
  // 3, hence the step back. The club's totals keep what the member contributed.
  members.erase(std::prev(last.base()));
  --clubData->size;
  --onlineCount;
}

void ClubManager::IncrementDonation(std::string_view gameCode) {
  if (!clubData) return;
  for (auto& member : clubData->memberData) {
    if (!HasCode(gameCode)(member)) continue;
    ++member->Donations;
    ++clubData->donation;
  }
}

void ClubManager::SetName(const wire::Text& name) {
  if (clubData) clubData->name = name;
}

void ClubManager::SetDescription(const wire::Text& description) {
  if (clubData) clubData->description = description;
}

void ClubManager::SetBadgeID(int badgeID) {
  if (clubData) clubData->badgeID = badgeID;
}

void ClubManager::SetMinimumLevel(int level) {
  if (clubData) clubData->minimumLevel = level;
}

void ClubManager::SetType(wire::ClubType type) {
  if (clubData) clubData->type = type;
}

void ClubManager::ReFreshCPs(const wire::OrderedMap<wire::Text, int32_t>& points) {
  isDirtyCP = false;
  if (!clubData) return;
  UserData* player = The<UserManager>().GetUser();
  for (auto& member : clubData->memberData) {
    const int32_t* current = member ? points.Get(member->gameCode) : nullptr;
    // Members that the map lacks keep their points.
    if (!current) continue;
    member->ClubPoints = *current;
    if (player && player->clubData && member->gameCode == player->gameCode) {
      player->clubData->clubPoints = *current;
    }
  }
  SumUpMembers();
}

// Needs clubData, which both callers check. Totals only rise here, since they may include members
// who have left: with 500 stored, a sum of 420 leaves 500, while 530 replaces it.
void ClubManager::SumUpMembers() {
  ClubSums sums = SumUp(clubData->memberData);
  clubData->weeklyClubPoints = std::max(clubData->weeklyClubPoints, sums.points);
  clubData->donation = std::max(clubData->donation, sums.donations);
}

void ClubManager::RefetchClubPoints() {
  if (!isDirtyCP) return;
  // Cleared before the answer comes, so repeated calls send one request until the flag is set
  // again.
  isDirtyCP = false;
  Network::Send("us", "MCP", wire::OrderedMap<wire::Text, int32_t>());
}

void ClubManager::SetSelfClubPoints(int points) {
  // Overwrites the club's total outright, so unlike SumUpMembers it can lower it.
  if (clubData) clubData->weeklyClubPoints = points;
}

}  // namespace game
