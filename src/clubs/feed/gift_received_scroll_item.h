/*
 * Declares the feed row for a gift of gems, whose parts and sizes are bound through the scene
 * description at the end. Show takes a line and passes it on to three helpers for buttons,
 * progress and names, which read only the stored copy. The tap handlers use the same copy, so they
 * need Show to have run before.
 */
#pragma once

#include <vector>

#include "clubs/feed/club_feed_node.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "social/avatar_picture.h"

namespace game {

// Gems that a member has bought for the others, and who has claimed their share.
class GiftReceivedScrollItem : public ClubFeedNode {
 public:
  // Only the names are cut at this number; the count and the progress bar go by all donors.
  static constexpr int MAX_COLLECTABLE = 8;  // names in the list of those who claimed

  void Show(const ClubChatScrollData& line) override;
  void OnClaimClick();
  void OnMemberButtonClick();
  void OnProfileView();

  void OnCreated() override;

 private:
  void ShowButtons();
  void ShowProgress();
  void ShowMembers();
  // Runs both when the row is filled and when any row raises close_member_info.
  void CloseMemberInfo() { memberInfo->SetActive(false); }

  Ref<AvatarPicture> avatar;
  Ref<AnyLangSupport> sentBy;
  std::vector<Ref<Label>> gems;
  Ref<Label> claimedCount, claimedText, allClaimed;
  Ref<Object> claimBtn, claimedBtn, buyerBtn, memberInfo;
  Ref<Image> progress;
  std::vector<Ref<AnyLangSupport>> members;
  std::vector<Ref<Object>> membersBg;
  // The width used while nobody has claimed; from the first claim on it plays no part.
  float minFillAmount = 0;
  // The progress width is divided by this, so a scene must not set it to 0.
  float maxFillAmount = 250;
  float normalHeightPopup = 80;
  float popUpYAmount = 40;

  // A copy, so that taps do not depend on how long the line given to Show lives.
  ClubChatScrollData offer_;
  // Measured on the clock of World::Now; 0 means that no claim is waiting.
  double waitsUntil_ = 0;  // for the answer to a claim

 public:
  static constexpr auto scene = Scene(
      Needs<&GiftReceivedScrollItem::avatar>, Needs<&GiftReceivedScrollItem::sentBy>,
      Needs<&GiftReceivedScrollItem::gems>, Needs<&GiftReceivedScrollItem::claimedCount>,
      Needs<&GiftReceivedScrollItem::claimedText>, Needs<&GiftReceivedScrollItem::allClaimed>,
      Needs<&GiftReceivedScrollItem::claimBtn>, Needs<&GiftReceivedScrollItem::claimedBtn>,
      Needs<&GiftReceivedScrollItem::buyerBtn>, Needs<&GiftReceivedScrollItem::memberInfo>,
      Needs<&GiftReceivedScrollItem::progress>, Needs<&GiftReceivedScrollItem::members>,
      Needs<&GiftReceivedScrollItem::membersBg>, Setting<&GiftReceivedScrollItem::minFillAmount>,
      Setting<&GiftReceivedScrollItem::maxFillAmount>,
      Setting<&GiftReceivedScrollItem::normalHeightPopup>,
      Setting<&GiftReceivedScrollItem::popUpYAmount>, Tap<&GiftReceivedScrollItem::OnClaimClick>,
      Tap<&GiftReceivedScrollItem::OnMemberButtonClick>,
      Tap<&GiftReceivedScrollItem::OnProfileView>);
};

}  // namespace game
