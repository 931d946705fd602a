/*
 * Declares the modal for a single club. It is opened with a club code, and from then on listens
 * for events that bring a whole club, a new member list or a new score. The private methods each
 * redraw one part, so a small change such as a new score needn't rebuild the member list.
 */
#pragma once

#include <string>

#include "clubs/members/club_member_options.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "foundation/dynamic_scroll_view.h"
#include "foundation/event_payloads.h"
#include "foundation/follows_player.h"
#include "social/set_badge.h"
#include "wire/social/club.h"

namespace game {

// All about one club: the player's own, with the ways to leave and to edit it, or another one that
// they can join.
class ClubInfoModal : public BaseModal, public FollowsPlayer {
 public:
  // Can be called again for another club: it clears the list and the old data first.
  void Initialize(const std::string& clubCode);
  void OnClickJoin();
  void OnClickLeave();
  void OnClick_EditBtn();

  void OnCreated() override;

 private:
  // Replaces modalData and draws everything but the member rows, which PopulateMemberListHelper
  // adds.
  void PopulateClubData(const wire::ClubData& club);
  void PopulateMemberListHelper(const wire::List<wire::Box<wire::MemberData>>& members);
  // Draws donations and weekly points from modalData, so callers update that first.
  void ShowSums();
  void ShowButtons();
  void SetData(const EventClubData& event);
  void UpdateClub();
  void PopulateSelfMemberList();
  void UpdateSelfScore();
  void ShowMoreOptions(const EventSendClubMemberOption& option);
  bool IsOwnClub() const;

  Ref<Object> content, spinner;
  Ref<AnyLangSupport> clubName, description;
  Ref<SetBadge> badge;
  Ref<Image> flag;
  Ref<Label> code, country, language, type, minimumLevel, donations, weeklyPoints, memberCount,
      joinText;
  Ref<Object> joinBtn, leaveBtn, editBtn, foot;
  Ref<DynamicScrollView> members;
  Ref<Object> optionsLayer;
  Template optionsPrefab;

  // A copy of the club on show, not a view of ClubManager's data; it has to be renewed when that
  // changes. For another club it holds just the code at first.
  wire::ClubData modalData;
  // Null until a member's options are first asked for, so check it before use.
  Ref<ClubMemberOptions> moreOptions_;
  // The timer that will hide the options; ShowMoreOptions cancels it before starting the next.
  int hidingOptions_ = 0;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&ClubInfoModal::content>, Needs<&ClubInfoModal::spinner>,
      Needs<&ClubInfoModal::clubName>, Needs<&ClubInfoModal::description>,
      Needs<&ClubInfoModal::badge>, Needs<&ClubInfoModal::flag>, Needs<&ClubInfoModal::code>,
      Needs<&ClubInfoModal::country>, Needs<&ClubInfoModal::language>, Needs<&ClubInfoModal::type>,
      Needs<&ClubInfoModal::minimumLevel>, Needs<&ClubInfoModal::donations>,
      Needs<&ClubInfoModal::weeklyPoints>, Needs<&ClubInfoModal::memberCount>,
      Needs<&ClubInfoModal::joinText>, Needs<&ClubInfoModal::joinBtn>,
      Needs<&ClubInfoModal::leaveBtn>, Needs<&ClubInfoModal::editBtn>, Needs<&ClubInfoModal::foot>,
      Needs<&ClubInfoModal::members>, Needs<&ClubInfoModal::optionsLayer>,
      Needs<&ClubInfoModal::optionsPrefab>, Tap<&ClubInfoModal::OnClickJoin>,
      Tap<&ClubInfoModal::OnClickLeave>, Tap<&ClubInfoModal::OnClick_EditBtn>);
};

}  // namespace game
