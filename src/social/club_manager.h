#pragma once

#include <string>
#include <string_view>

#include "foundation/awaited.h"
#include "foundation/singleton.h"
#include "wire/social/club.h"

namespace game {

// What the members of a club have earned this week, and given.
struct ClubSums {
  int points = 0;
  int donations = 0;
};
ClubSums SumUp(const wire::List<wire::Box<wire::MemberData>>& members);

// The club that the player belongs to, as the server described it last. The player's own
// membership stands in UserData.
class ClubManager : public Singleton<ClubManager> {
 public:
  wire::Box<wire::ClubData> clubData;  // null until loaded
  int onlineCount = 0;
  bool isDirtyCP = false;          // the members' points are out of date
  std::string nameOfAcceptedClub;  // has taken the player in; not announced yet

  const wire::Box<wire::ClubData>& GetClubData() const { return clubData; }
  void SetClubData(const wire::ClubData& data);
  void ClearAllData() { clubData = nullptr; }
  int GetOnlineCount() const { return onlineCount; }
  void SetOnlineCount(int count) { onlineCount = count; }
  // None when no member has this game code.
  const wire::MemberData* FindMember(std::string_view gameCode) const;
  std::string GetUserId(std::string_view gameCode) const;

  void SetMemberData(const wire::List<wire::Box<wire::MemberData>>& members);
  void AddMember(const wire::MemberData& member);
  void RemoveMember(std::string_view gameCode);
  void IncrementDonation(std::string_view gameCode);

  void SetName(const wire::Text& name);
  void SetDescription(const wire::Text& description);
  void SetBadgeID(int badgeID);
  void SetMinimumLevel(int level);
  void SetType(wire::ClubType type);

  // Asks for the club when it was told on an earlier connection: it may have been edited since.
  void RefetchAfterBreak();

  void MarkDirtyCp() { isDirtyCP = true; }
  // Points by game code.
  void ReFreshCPs(const wire::OrderedMap<wire::Text, int32_t>& points);
  // Asks the server for the points when they are out of date.
  void RefetchClubPoints();
  void SetSelfClubPoints(int points);

  const std::string& GetAcceptedClubName() const { return nameOfAcceptedClub; }
  void SetAcceptedClubName(const std::string& name) { nameOfAcceptedClub = name; }

  void OnCreated() override;

 private:
  void OnUserFetched();
  void OnClubTold();
  // The club has what its members have, and may have more from those who left.
  void SumUpMembers();

  std::string membership_;  // the code of the club that all know of
  Awaited told_;            // on the connection on which the club was last told or asked for
};

}  // namespace game
