/*
 * Shows one leaderboard event as a panel that slides in from below, with its kind, its time and
 * the box of members. SetInfo must come before UpdateTime, which compares the event kept there
 * with the one the player has joined: the joined one takes its clock from the player, another from
 * the listed events. A tap on close, or a listed event that has run out, is raised as an event for
 * a listener to act on.
 */
#include "competitions/lb_event/lb_event_item.h"

#include <algorithm>

#include "account/user_manager.h"
#include "competitions/modals.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "wire/table/room_name.h"

namespace game {
namespace {

const Components<LbEventItem> components;

constexpr float kSlideSeconds = 0.2f;

}  // namespace

void LbEventItem::SetInfo(const LbEventScrollData& eventData) {
  constexpr const char* kTitles[] = {"WIN_EVENT", "KILL_EVENT", "GOAL_EVENT"};
  eventData_ = eventData;
  // Lets a panel that is used again announce the end of its next event too.
  isRemoved_ = false;
  icon->SetSprite(KindPicture(eventData.winType));
  // A kind outside the table takes the nearest title instead of reading past its end.
  winTypeText->SetTag(kTitles[std::clamp(int(eventData.winType), 0, 2)]);
  roomTypeText->SetTag(wire::RoomNameTag(eventData.roomType));
  playersText->SetTag(eventData.gameMode == wire::GameMode::FourPlayer ? "4PLAYERS" : "2PLAYERS");
  prize->Show(eventData.rewards);
  memberBox->SetInfo(eventData);
  UpdateTime();
}

void LbEventItem::Open(bool animate) {
  Owner().SetActive(true);
  float below = -Owner().Size().y;
  // A closing slide still under way would move the panel away again and then hide it.
  KillTweens(Owner());
  Owner().SetAnchoredPosition({0, animate ? below : 0});
  if (animate) MoveAnchored(Owner(), {}, kSlideSeconds);
}

void LbEventItem::Close(std::function<void()> done) {
  MoveAnchored(Owner(), {0, -Owner().Size().y}, kSlideSeconds)
      .OnComplete([this, done = std::move(done)] {
        Owner().SetActive(false);
        if (done) done();
      });
}

void LbEventItem::UpdateTime() {
  const UserData& player = CurrentUser();
  bool isMine = player.lbEventInfo && player.lbEventId == eventData_.eventId;
  if (isMine && player.lbEventInfo->time) {
    if (player.lbEventInfo->time->playDuration > 0) {
      // Takes back an end shown earlier when the clock has play time again. Asking first spares a
      // redraw of the streak on each update.
      if (memberBox->HasEnded()) memberBox->ToggleEventEnd(false);
      return ShowTime(*player.lbEventInfo->time);
    }
    memberBox->ToggleEventEnd(true);
    timer->SetTag("EVENT_ENDED");
    fill->SetFillAmount(0);
    // Until the final update is in, the spinner covers the wait; the box's SetMemberInfo takes it
    // away.
    if (!player.lbEventEndUpdate) memberBox->ToggleSpinner(true);
    return;
  }
  const wire::LbEvent* event = FindEvent(eventData_.eventId);
  if (!event || IsUpcoming(*event)) return;
  ShowTime(*event->time);
  // The exchange sets the flag and returns its old value, so the first update past the end goes on
  // and later ones stop here. While the event is open the flag is not touched.
  if (IsOpen(*event) || std::exchange(isRemoved_, true)) return;
  FloatMessage("EVENT_ENDED");
  Raise("lb-event-collapseremove",
        EventDataLbCollapseRemove{.eventId = eventData_.eventId, .collapse = true});
}

void LbEventItem::ShowTime(const wire::LbTime& time) {
  timer->SetText(Localized("EVENT_ENDS") + ": " + ShortTime(time.playDuration));
  fill->SetFillAmount(ShareLeft(time.playDuration, time.maxDuration));
}

void LbEventItem::OnClickCloseBtn() {
  Click();
  Raise("lb-event-collapse", eventData_.eventId);
}

void LbEventItem::OnClickInfoBtn() { modals::OpenLbEventInfoModal(eventData_); }

}  // namespace game
