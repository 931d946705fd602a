/*
 * Declares the page of the player's club and the row that stands for one member. The page makes
 * rows from its prefab under memberHolder and fills them through SetInfo, which copies the values
 * into widgets and keeps no reference to the member.
 */
#pragma once

#include <vector>

#include "clubs/set_badge.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "foundation/event_payloads.h"
#include "social/avatar_picture.h"

namespace wire {
// The name alone is enough here, because SetInfo takes the member by reference.
struct MemberData;
}

namespace game {

using namespace engine;

// A member of the club.
class MemberScrollItem : public Component {
 public:
  void SetInfo(const wire::MemberData& member);

 private:
  Ref<AnyLangSupport> memberName;
  Ref<AvatarPicture> avatar;
  Ref<Label> role, points, donations;

 public:
  static constexpr auto scene =
      Scene(Needs<&MemberScrollItem::memberName>, Needs<&MemberScrollItem::avatar>,
            Needs<&MemberScrollItem::role>, Needs<&MemberScrollItem::points>,
            Needs<&MemberScrollItem::donations>);
};

// The player's club: its members, and the way out.
class OwnClubPage : public Component {
 public:
  void OnClickInviteBtn();
  void OnClickLeave();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  // Ends by calling ShowMembers, which also serves alone when just the member list has changed.
  void ShowClub();
  void ShowMembers();

  Ref<AnyLangSupport> clubName;
  Ref<SetBadge> badge;
  Ref<Label> online;
  Ref<Object> inviteBtn, memberHolder, spinner;
  Template memberPrefab;
  // May be longer than the member list; the surplus rows are inactive.
  std::vector<Ref<MemberScrollItem>> rows_;

 public:
  // rows_ is left out, as it is filled while the page runs.
  static constexpr auto scene =
      Scene(Needs<&OwnClubPage::clubName>, Needs<&OwnClubPage::badge>, Needs<&OwnClubPage::online>,
            Needs<&OwnClubPage::inviteBtn>, Needs<&OwnClubPage::memberHolder>,
            Needs<&OwnClubPage::spinner>, Needs<&OwnClubPage::memberPrefab>,
            Tap<&OwnClubPage::OnClickInviteBtn>, Tap<&OwnClubPage::OnClickLeave>);
};

}  // namespace game
