/*
 * Shows a gift of gems in the feed, with its progress and the members who took a share, and sends
 * the player's claim. Show copies the line into offer_, and both the drawing helpers and the later
 * taps work from that copy. A claim does not change the row by itself: buttons and counts change
 * when Show is called with new data. The close_member_info event links the rows, so opening one
 * list of names closes the others.
 */
#include "clubs/feed/gift_received_scroll_item.h"

#include <algorithm>
#include <cmath>

#include "account/user_manager.h"
#include "clubs/feed/in_order.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/base_scroll_item.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "social/profile/open_profile.h"
#include "wire/social/club.h"
#include "wire/social/club_donation.h"

namespace game {
namespace {

const Components<GiftReceivedScrollItem> components;

std::string NameOf(std::string_view gameCode) {
  if (const auto* member = The<ClubManager>().FindMember(gameCode)) return member->name;
  return Localized("OLD_MEMBER");
}

}  // namespace

void GiftReceivedScrollItem::OnCreated() {
  Listen("close_member_info", this, &GiftReceivedScrollItem::CloseMemberInfo);
}

void GiftReceivedScrollItem::Show(const ClubChatScrollData& line) {
  offer_ = line;
  waitsUntil_ = 0;
  CloseMemberInfo();
  // In an offer's line the name field serves as the avatar id; the sender's name is looked up by
  // game code instead.
  avatar->SetAvatarId(line.name);
  sentBy->SetLangText(InOrder(characters::Isolated(NameOf(line.gameCode)) + " " +
                              Localized("HAS_SENT_SOME_GIFTS")));
  for (auto& label : gems) label->SetText(std::to_string(line.count));
  ShowButtons();
  ShowProgress();
  ShowMembers();
}

void GiftReceivedScrollItem::ShowButtons() {
  const std::string& self = CurrentUser().gameCode;
  bool isOwn = offer_.gameCode == self;
  // Without a maximum an offer never counts as used up.
  bool isAllClaimed = offer_.maxAmt > 0 && int(offer_.donors.size()) >= offer_.maxAmt;
  // The three buttons exclude each other: an own offer comes first, then a claimed one, and what
  // remains can be claimed.
  bool isClaimed = !isOwn && (offer_.HasDonor(self) || isAllClaimed);
  buyerBtn->SetActive(isOwn);
  claimedBtn->SetActive(isClaimed);
  claimBtn->SetActive(!isOwn && !isClaimed);
  allClaimed->SetText(Localized(isAllClaimed ? "ALL_CLAIMED" : "CLAIMED"));
}

void GiftReceivedScrollItem::ShowProgress() {
  int claimed = int(offer_.donors.size());
  // With a width of 250 and 8 shares a step is 31, rounded down from 31.25. Three claims give 93,
  // a fill of 0.372, while the eighth sets the full 250, so the rounding leaves no gap at the end.
  float step = offer_.maxAmt > 0 ? std::floor(maxFillAmount / float(offer_.maxAmt)) : 0;
  float width = claimed == 0              ? minFillAmount
                : claimed < offer_.maxAmt ? step * float(claimed)
                                          : maxFillAmount;
  progress->SetFillAmount(width / maxFillAmount);
  claimedCount->SetText(std::to_string(claimed));
  claimedText->SetText(std::to_string(claimed) + "/" + std::to_string(offer_.maxAmt) + " " +
                       characters::Lower(Localized("CLAIMED")));
}

void GiftReceivedScrollItem::ShowMembers() {
  int shown = std::min(int(offer_.donors.size()), MAX_COLLECTABLE);
  // The shorter of the two lists sets the limit, so lists of unequal length cause no access past
  // the end.
  for (int i = 0; i < int(std::min(members.size(), membersBg.size())); ++i) {
    membersBg[i]->SetActive(i < shown);
    members[i]->SetLangText(i < shown ? NameOf(offer_.donors[i]) : "");
  }
  // The base height covers none or one name, and each further name adds a step: three names give
  // 80 + 2 * 40 = 160.
  float height = normalHeightPopup + popUpYAmount * float(std::max(shown - 1, 0));
  memberInfo->SetSize({memberInfo->Size().x, height});
}

void GiftReceivedScrollItem::OnClaimClick() {
  const UserData& user = CurrentUser();
  if (offer_.gameCode == user.gameCode) {
    return FloatMessage("CANNOT_COLLECT_OWN_DONATION");
  }
  if (offer_.HasDonor(user.gameCode)) return FloatMessage("GIFT_ALREADY_COLLECTED");
  if (int(offer_.donors.size()) >= offer_.maxAmt) {
    return FloatMessage("ALL_GIFTS_COLLECTED");
  }
  // The club code is read from clubData below, so a player without a club has to stop here.
  if (!user.clubData || modals::CanShowNetworkError(true)) return;
  // A quick second tap would only learn that the gift is taken.
  constexpr double kAnswerTime = 3;
  double now = World::Current()->Now();
  if (now < waitsUntil_) return;
  // Show sets this back to 0, so a row filled with new data takes a tap at once.
  waitsUntil_ = now + kAnswerTime;
  Click();
  Network::Send(
      "us", "COC",
      wire::ClubOfferCollect{.clubCode = user.clubData->clubCode, .timeStamp = offer_.Text});
}

void GiftReceivedScrollItem::OnMemberButtonClick() {
  // This closes the list of this row too, so it is also closed when there are no names to show.
  Raise("close_member_info");
  if (offer_.donors.empty()) {
    return FloatMessage("NOBODY_CLAIMED_REWARDS_YET");
  }
  // It reaches over the rows above.
  if (auto* row = Owner().GetInParents<BaseScrollItem>()) row->Owner().SetSiblingIndex(1'000);
  memberInfo->SetActive(true);
}

void GiftReceivedScrollItem::OnProfileView() {
  Raise("close_member_info");
  Click();
  if (offer_.userID.empty()) return FloatMessage("USER_REMOVED_CLUB");
  OpenProfileOf({.userId = offer_.userID});
}

}  // namespace game
