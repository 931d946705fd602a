/*
 * Takes an event and its leaderboard rows through two separate calls, SetInfo for the event and
 * SetMemberInfo for the rows together with the player's own position. Between calls it keeps the
 * event, that position and whether the event has ended. Taps for joining, playing on, resetting a
 * streak and asking for help come in through the scene binding, and the answer to a join comes
 * back as an event payload.
 */
#pragma once

#include "competitions/lb_event/lb_event_member_scroll_item.h"
#include "competitions/timed_tooltip.h"
#include "engine/binding.h"
#include "engine/button.h"
#include "foundation/dynamic_scroll_view.h"
#include "foundation/event_payloads.h"
#include "play/matching/lb_event_streak.h"

namespace game {

// The lower part of an event: joining it or playing on, and below that its leaderboard.
class LbEventMemberBox : public Component {
 public:
  void SetInfo(const LbEventScrollData& event);
  void SetMemberInfo(const ScrollEntries& members, int myCardPosition);
  // Nobody can play any more.
  void ToggleEventEnd(bool enable);
  // Only reads the flag. It looks at no clock, so it is as current as the last write to hasEnded_.
  bool HasEnded() const { return hasEnded_; }
  void ToggleSpinner(bool show) { spinner->SetActive(show); }
  void OnClickJoinBtn();
  void OnClickPlayBtn();
  // A broken streak: kept for gems, or given up.
  void OnClickReset(bool pay);
  void OnClickMyCard();
  void OnClickInfoBtn();

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  void ShowStreak();
  void ShowOwnRow();
  void SetLocalisation();
  void UpdateEntryTime();
  void EventStreakAck();
  // Gets the same payload type as EventJoinAck of the page, where an errorCode other than 0 means
  // that the join failed.
  void OnJoined(const EventDataLbJoin& answer);

  Ref<DynamicScrollView> memberList;
  Ref<LbEventMemberScrollItem> myCardItem;
  Ref<Object> joinPanel, playPanel, playButtons, resetPanel, otherEvent, eventEnded, spinner,
      secondTip;
  Ref<Button> joinBtn, playBtn;
  Ref<Label> entryCost, entryTimer, playOnCost, playOnText, pointsLabel;
  Ref<Label> tipHeading, tipText;
  Ref<Image> entryFill;
  Ref<AvatarPicture> dp;
  Ref<TimedTooltip> tooltip;
  Ref<LbEventStreak> streakContainer;
  LbEventScrollData event_;
  // No row can have index -1, so it stays apart from real positions, 0 included.
  int myCardPos_ = -1;
  bool hasEnded_ = false;

 public:
  // Stands below the fields and methods because the initializer of a static member can name only
  // members declared before it. OnClickMyCard is not among the taps bound here.
  static constexpr auto scene =
      Scene(Needs<&LbEventMemberBox::memberList>, Needs<&LbEventMemberBox::myCardItem>,
            Needs<&LbEventMemberBox::joinPanel>, Needs<&LbEventMemberBox::playPanel>,
            Needs<&LbEventMemberBox::playButtons>, Needs<&LbEventMemberBox::resetPanel>,
            Needs<&LbEventMemberBox::eventEnded>, Needs<&LbEventMemberBox::otherEvent>,
            Needs<&LbEventMemberBox::spinner>, Needs<&LbEventMemberBox::secondTip>,
            Needs<&LbEventMemberBox::joinBtn>, Needs<&LbEventMemberBox::playBtn>,
            Needs<&LbEventMemberBox::entryCost>, Needs<&LbEventMemberBox::entryTimer>,
            Needs<&LbEventMemberBox::playOnCost>, Needs<&LbEventMemberBox::playOnText>,
            Needs<&LbEventMemberBox::pointsLabel>, Needs<&LbEventMemberBox::tipHeading>,
            Needs<&LbEventMemberBox::tipText>, Needs<&LbEventMemberBox::entryFill>,
            Needs<&LbEventMemberBox::dp>, Needs<&LbEventMemberBox::tooltip>,
            Needs<&LbEventMemberBox::streakContainer>, Tap<&LbEventMemberBox::OnClickJoinBtn>,
            Tap<&LbEventMemberBox::OnClickPlayBtn>, Tap<&LbEventMemberBox::OnClickReset>,
            Tap<&LbEventMemberBox::OnClickInfoBtn>);
};

}  // namespace game
