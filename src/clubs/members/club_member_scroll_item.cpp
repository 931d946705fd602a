/*
 * Fills a row of the member list from its ClubMemberScrollData and reacts to taps on it. SetInfo
 * stores the entry, and the tap handlers read it later, so it must run before they do. A tap on
 * the more button sends the member's role, id and points out as an event. When an action on this
 * member is announced, the spinner covers the row until SetInfo runs again.
 */
#include "clubs/members/club_member_scroll_item.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/number_formatter.h"
#include "social/modals.h"
#include "social/profile/open_profile.h"
#include "social/profile/profile_card.h"
#include "wire/social/club_rights.h"

namespace game {
namespace {

const Components<ClubMemberScrollItem> components;

// By role.
struct Look {
  const char* tag;
  const char* chip;
};
// The order must match the numbers of ClubMemDesignation, since ShowRole uses the role as an
// index.
constexpr Look kLooks[] = {{"LEADER", "role_leader"}, {"COLEADER", "role_co"}, {"MEMBER", "role"}};

bool MayChange(const ClubMemberScrollData& member) {
  const UserData& user = CurrentUser();
  // The button needs the player's own club, a real member other than the player, and the right to
  // remove them. clubData is tested before its role is read.
  return member.hisClub && !member.isOtherCard && user.clubData &&
         member.gameCode != user.gameCode &&
         RightTo(wire::ClubAct::Remove, user.clubData->designation, member.designation) ==
             wire::ClubRight::Yes;
}

}  // namespace

void ClubMemberScrollItem::OnCreated() {
  ListenWhileShown("action-on-member", this, &ClubMemberScrollItem::ActionOnMember);
}

void ClubMemberScrollItem::SetInfo(const ScrollEntry& data) {
  // The cast is unchecked, so the list must hold only ClubMemberScrollData entries.
  data_ = std::static_pointer_cast<ClubMemberScrollData>(data);
  bool isOwn = data_->gameCode == CurrentUser().gameCode;
  memberName->SetLangText(data_->name);
  points->SetText(NumberFormatter::WithThousands(data_->clubPoints));
  donations->SetText(NumberFormatter::WithThousands(data_->donations));
  avatar->SetAvatarId(data_->avatarID);
  card->SetSprite(data_->isOtherCard ? "Sprites/ui/panel_inner"
                  : isOwn            ? "Sprites/ui/card_mine"
                                     : "Sprites/ui/card");
  spinnerLayer->SetActive(false);
  otherCard->SetActive(data_->isOtherCard);
  avatar->Owner().SetActive(!data_->isOtherCard);
  roleChip->Owner().SetActive(!data_->isOtherCard);
  moreBtn->SetActive(MayChange(*data_));
  ShowRole();
}

void ClubMemberScrollItem::ShowRole() {
  // Clamping keeps an unexpected role inside the table: 5 is shown as MEMBER, -1 as LEADER.
  const Look& look = kLooks[std::clamp(int(data_->designation), 0, 2)];
  role->SetTag(look.tag);
  roleChip->SetSprite("Sprites/clubs/" + std::string(look.chip));
}

void ClubMemberScrollItem::OnClick_MoreOption() {
  Click();
  Raise("more-options", EventSendClubMemberOption{.designation = int(data_->designation),
                                                  .screenPos = moreBtn->Position(),
                                                  .userID = data_->userID,
                                                  .cp = data_->clubPoints});
}

void ClubMemberScrollItem::OpenProfile() {
  if (data_->isOtherCard) return;
  Click();
  // The player's own card is built from local data, so only other members go through
  // OpenProfileOf.
  if (data_->gameCode != CurrentUser().gameCode) {
    return OpenProfileOf({.userId = data_->userID, .gameCode = data_->gameCode});
  }
  modals::OpenProfileModal(CardOf(CurrentUser()));
}

void ClubMemberScrollItem::ActionOnMember(const std::string& userId) {
  // Every listening row hears the event, so each compares the id with its own. data_ is null until
  // the first SetInfo.
  if (data_ && data_->userID == userId) spinnerLayer->SetActive(true);
}

}  // namespace game
