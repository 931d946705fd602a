#pragma once

#include <string>

#include "engine/image.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_scroll_item.h"
#include "social/avatar_picture.h"
#include "wire/social/club.h"

namespace game {

// A row of the list of members.
struct ClubMemberScrollData : BaseScrollData {
  std::string gameCode, userID;
  std::string name;
  wire::ClubMemDesignation designation = wire::ClubMemDesignation::MEMBER;
  int donations = 0;
  int clubPoints = 0;
  std::string avatarID;
  bool hisClub = false;      // the player's own club
  bool isOtherCard = false;  // stands for all who have left
};

// A member of a club: role, points and donations, and for its leaders what they may do to the
// member. It raises "more-options" for that; the screen around it then shows a ClubMemberOptions.
class ClubMemberScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void OnClick_MoreOption();
  void OpenProfile();

  void OnCreated() override;

 private:
  void ShowRole();
  void ActionOnMember(const std::string& userId);

  Ref<Image> card, roleChip;
  Ref<AnyLangSupport> memberName;
  Ref<AvatarPicture> avatar;
  Ref<Label> role, points, donations;
  Ref<Object> moreBtn, spinnerLayer, otherCard;

  std::shared_ptr<ClubMemberScrollData> data_;

 public:
  static constexpr auto scene = Scene(
      Needs<&ClubMemberScrollItem::card>, Needs<&ClubMemberScrollItem::roleChip>,
      Needs<&ClubMemberScrollItem::memberName>, Needs<&ClubMemberScrollItem::avatar>,
      Needs<&ClubMemberScrollItem::role>, Needs<&ClubMemberScrollItem::points>,
      Needs<&ClubMemberScrollItem::donations>, Needs<&ClubMemberScrollItem::moreBtn>,
      Needs<&ClubMemberScrollItem::spinnerLayer>, Needs<&ClubMemberScrollItem::otherCard>,
      Tap<&ClubMemberScrollItem::OnClick_MoreOption>, Tap<&ClubMemberScrollItem::OpenProfile>);
};

}  // namespace game
