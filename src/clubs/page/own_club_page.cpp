/*
 * Shows the club that the player belongs to, with its members ranked by points, and offers to
 * invite friends or to leave. OnEnabled draws what is already known and then asks the server; the
 * events it listens for draw the page again as data comes in. The player's membership and the
 * club's member list are stored apart and either can be missing, so they are tested separately.
 * Leaving first asks for confirmation, and the request goes out from the red button of that
 * message.
 */
#include "clubs/page/own_club_page.h"

#include <algorithm>

#include "account/answer_tools.h"
#include "account/user_manager.h"
#include "clubs/club_manager.h"
#include "economy/games/friend_picker.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/network.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

using wire::ClubMemDesignation;

const Components<OwnClubPage, MemberScrollItem> components;

void Leave(Button* button) {
  CloseMessage(button);
  const UserData& user = CurrentUser();
  // Membership is looked up again here because it may have ended while the message was open.
  if (!user.clubData || The<ModalManager>().CanShowNetworkError(true)) return;
  Network::Send("us", "CLR",
                wire::ClubLeaveRequest{.clubCode = user.clubData->clubCode, .userID = user.id});
}

}  // namespace

void MemberScrollItem::SetInfo(const wire::MemberData& member) {
  // Indexed by the number of the designation, so the order has to follow ClubMemDesignation.
  constexpr const char* kRoles[] = {"LEADER", "COLEADER", "MEMBER"};
  memberName->SetLangText(member.name);
  avatar->SetAvatarId(member.AvatarID);
  // A number outside the table takes the nearest role: 5 reads as MEMBER, -1 as LEADER.
  role->SetTag(kRoles[std::clamp(int(member.Designation), 0, 2)]);
  points->SetText(NumberFormatter::ToSimpleK(member.ClubPoints));
  donations->SetText(std::to_string(member.Donations));
}

void OwnClubPage::OnCreated() {
  ListenWhileShown("send-clubupdate", this, &OwnClubPage::ShowClub);
  ListenWhileShown("send-clubmember-list", this, &OwnClubPage::ShowMembers);
  ListenWhileShown("send-self-clubmember-list", this, &OwnClubPage::ShowMembers);
  ListenWhileShown("send-club-status-update", this, &OwnClubPage::ShowClub);
}

void OwnClubPage::OnEnabled() {
  if (!The<UserManager>().GetUser()) return;
  ShowClub();
  const auto& membership = CurrentUser().clubData;
  if (!membership) return;
  // The club itself is requested only if it isn't held yet, the member list on each opening.
  if (!The<ClubManager>().clubData) Network::Send("us", "CD", membership->clubCode);
  Network::Send("us", "CML", membership->clubCode);
}

void OwnClubPage::ShowClub() {
  const auto& membership = CurrentUser().clubData;
  if (!membership) return;
  clubName->SetLangText(membership->ClubName);
  badge->SetBadgeIconByID(membership->BadgeID);
  inviteBtn->SetActive(membership->designation != ClubMemDesignation::MEMBER);
  ShowMembers();
}

void OwnClubPage::ShowMembers() {
  const auto& club = The<ClubManager>().clubData;
  // The spinner stands for a club that hasn't arrived; the list is then empty and all rows are
  // hidden below.
  spinner->SetActive(!club);
  std::vector<wire::MemberData> members;
  if (club) {
    for (const auto& member : club->memberData) {
      if (member) members.push_back(*member);
    }
  }
  // Stable, so members with equal points keep the order in which they were stored.
  std::ranges::stable_sort(members, std::greater<>(), &wire::MemberData::ClubPoints);
  // At least 1, since the clamp below needs an upper bound no smaller than its lower one. With 12
  // members, an online count of 0 shows as 1/12 and a count of 15 as 12/12; with no members it is
  // 1/1.
  int all = std::max(1, int(members.size()));
  online->SetText(std::to_string(std::clamp(The<ClubManager>().onlineCount, 1, all)) + "/" +
                  std::to_string(all) + " " + The<LocaleManager>().GetLocaleString("ONLINE"));
  // Rows are added but not destroyed. When a club shrinks from 12 members to 10, the last two rows
  // are hidden and wait to be used again.
  while (rows_.size() < members.size()) {
    rows_.push_back(Instantiate(memberPrefab, memberHolder.get()).Get<MemberScrollItem>());
  }
  for (size_t i = 0; i < rows_.size(); ++i) {
    rows_[i]->Owner().SetActive(i < members.size());
    if (i < members.size()) rows_[i]->SetInfo(members[i]);
  }
}

void OwnClubPage::OnClickInviteBtn() {
  The<AudioManager>().PlayEffect("click");
  OpenFriendPicker(FriendListType::ClubInvite, "INVITE_FRIENDS");
}

// A leader can only leave a club that has no other member.
void OwnClubPage::OnClickLeave() {
  The<AudioManager>().PlayEffect("click");
  const auto& membership = CurrentUser().clubData;
  const auto& club = The<ClubManager>().clubData;
  // Without the member list there is no telling whether a leader is the last one, so nothing opens
  // until it is there.
  if (!membership || !club) return;
  if (membership->designation == ClubMemDesignation::LEADER && club->memberData.size() > 1) {
    return The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                                .greenBtnName = "OKAY",
                                                .stubborn = true,
                                                .heading = "LEAVE_LEADER_ERROR",
                                                .message = "LEAVE_LEADER_ERROR_MSG"});
  }
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .redBtnAction = Leave,
                                       .redBtnName = "LEAVE",
                                       .greenBtnName = "NO",
                                       .heading = "LEAVE",
                                       .message = "LEAVE_CLUB_SURE"});
}

}  // namespace game
