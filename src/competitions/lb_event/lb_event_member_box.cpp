/*
 * Drives the box beneath an event: the leaderboard, and a panel to join, to play, or to say that
 * another event was joined. SetInfo must run first, since the event it keeps feeds the clock, the
 * cost and the tags; SetMemberInfo brings the places. Requests to join or to go on after a lost
 * streak show the spinner, and their answers arrive through the listeners set up in OnCreated.
 */
#include "competitions/lb_event/lb_event_member_box.h"

#include <algorithm>

#include "account/user_manager.h"
#include "competitions/own_row.h"
#include "economy/modals.h"
#include "economy/store_type.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "net/modals.h"
#include "net/network.h"

namespace game {
namespace {

const Components<LbEventMemberBox> components;

}  // namespace

void LbEventMemberBox::OnCreated() {
  myCardItem->onTap = [this] { OnClickMyCard(); };
  ListenWhileShown("lb-event-streak", this, &LbEventMemberBox::EventStreakAck);
  ListenWhileShown("lb-event-join", this, &LbEventMemberBox::OnJoined);
  ListenWhileShown("locale-change", this, &LbEventMemberBox::SetLocalisation);
}

void LbEventMemberBox::OnEnabled() {
  tooltip->Hide();
  // Answers are heard only while the box is shown, so a spinner or a disabled button left from
  // last time is reset here.
  spinner->SetActive(false);
  playBtn->SetEnabled(true);
}

void LbEventMemberBox::SetInfo(const LbEventScrollData& event) {
  event_ = event;
  const std::string& joined = CurrentUser().lbEventId;
  bool isMine = !joined.empty() && joined == event.eventId;
  // Just one of the three panels shows. With nothing joined it is the join panel; with "a" joined,
  // event "a" gets the play panel and event "b" the note about another event.
  joinPanel->SetActive(joined.empty());
  playPanel->SetActive(isMine);
  otherEvent->SetActive(!joined.empty() && !isMine);
  entryCost->SetText(NumberFormatter::ToSimpleK(event.roomCost));
  joinBtn->SetEnabled(true);
  playBtn->SetEnabled(true);
  dp->SetAvatarId(CurrentUser().avatarId);
  // Clears the end of the event shown before, and draws the streak by way of ShowStreak.
  ToggleEventEnd(false);
  SetLocalisation();
  UpdateEntryTime();
}

// --- Before the player has joined ---

void LbEventMemberBox::UpdateEntryTime() {
  const wire::LbEvent* event = FindEvent(event_.eventId);
  if (!event) return;
  const wire::LbTime& time = *event->time;
  entryTimer->SetText(ShortTime(time.entryDuration));
  entryFill->SetFillAmount(ShareLeft(time.entryDuration, time.maxDuration));
}

void LbEventMemberBox::OnClickJoinBtn() {
  if (modals::CanShowNetworkError(true)) return;
  // Checked before anything is sent, so the join button stays enabled for a new try after the
  // store.
  if (CurrentUser().gold < event_.roomCost)
    return modals::OpenStoreModal(StoreType::Gold, -1, false);
  ToggleSpinner(true);
  joinBtn->SetEnabled(false);
  Network::Send("us", "LJ", wire::Text(event_.eventId));
}

// Whoever could not join may try again.
void LbEventMemberBox::OnJoined(const EventDataLbJoin& answer) {
  // On success the spinner stays until SetMemberInfo brings the places, and the button stays off
  // until SetInfo runs again.
  if (answer.errorCode == 0) return;
  ToggleSpinner(false);
  joinBtn->SetEnabled(true);
}

// --- Afterwards ---

void LbEventMemberBox::ShowStreak() {
  const UserData& player = CurrentUser();
  // A streak of 0 does not count as lost: there is nothing to win back, so the normal play buttons
  // show.
  bool isLost = player.lbEventStreakLost && player.lbEventStreak > 0;
  playButtons->SetActive(!isLost && !hasEnded_);
  resetPanel->SetActive(isLost && !hasEnded_);
  if (!player.lbEventInfo) return;
  const wire::LbEvent& event = *player.lbEventInfo;
  streakContainer->SetStreakPoints(event.streakPoint, event.winType);
  if (!isLost) return streakContainer->SetFilled(player.lbEventStreak, false);
  streakContainer->SetLost(player.lbEventStreak, true);
  playOnCost->SetText(std::to_string(StreakStepValue(event.fees, player.lbEventStreak)));
  // The cap comes before the addition, so no step beyond 3 is asked for: a streak of 1 promises
  // step 2, a streak of 2 or of 5 promises step 3.
  int next = StreakStepValue(event.streakPoint, std::min(player.lbEventStreak, 2) + 1);
  playOnText->SetTag("PLAY_ON_FOR", {{"X", "+" + std::to_string(next)}});
}

void LbEventMemberBox::ToggleEventEnd(bool enable) {
  // A repeated end stops here, as the open panel reports it on each update. A false goes through
  // each time, because SetInfo counts on the redraw.
  if (enable && hasEnded_) return;
  hasEnded_ = enable;
  eventEnded->SetActive(enable);
  ShowStreak();
}

void LbEventMemberBox::OnClickPlayBtn() {
  if (modals::CanShowNetworkError(true)) return;
  // Keeps a second tap from starting another game. OnEnabled and SetInfo turn the button on again.
  playBtn->SetEnabled(false);
  StartLbEventGame();
}

void LbEventMemberBox::OnClickReset(bool pay) {
  const UserData& player = CurrentUser();
  if (!player.lbEventInfo || modals::CanShowNetworkError(true)) return;
  // Gems matter only when the player pays; without `pay` the request goes out unchecked.
  if (pay && player.gems < StreakStepValue(player.lbEventInfo->fees, player.lbEventStreak)) {
    return modals::OpenStoreModal(StoreType::Gem, -1, false);
  }
  ToggleSpinner(true);
  Network::Send("us", "LS", pay);
}

void LbEventMemberBox::EventStreakAck() {
  ToggleSpinner(false);
  // Leads straight into the next game, so going on needs no further tap on play.
  StartLbEventGame();
}

// --- The leaderboard ---

void LbEventMemberBox::SetMemberInfo(const ScrollEntries& members, int myCardPosition) {
  myCardPos_ = myCardPosition;
  // The list gets its data before ShowOwnRow, which reads the player's row back out of it.
  memberList->SetData(members);
  ToggleSpinner(false);
  // Positions count from 1: with 50 members 1 to 50 are kept, while 0 and 51 become -1, which
  // stands for no own row.
  if (myCardPos_ < 1 || size_t(myCardPos_) > members.size()) myCardPos_ = -1;
  ShowOwnRow();
}

void LbEventMemberBox::ShowOwnRow() {
  if (myCardPos_ > 0) myCardItem->SetInfo(memberList->GetScrollData()[size_t(myCardPos_) - 1]);
}

void LbEventMemberBox::OnUpdate() {
  PinOwnRow(*myCardItem->Owner().Parent(), *memberList, myCardPos_);
  if (joinPanel->IsActiveSelf()) UpdateEntryTime();
}

void LbEventMemberBox::OnClickMyCard() { memberList->ScrollToCard(myCardPos_); }

void LbEventMemberBox::SetLocalisation() {
  constexpr const char* kHeadings[] = {"WIN_BASED_EVENT", "KILL_BASED_EVENT", "GOAL_BASED_EVENT"};
  pointsLabel->SetTag(PointsTag(event_.winType));
  // Clamped like the title of the event panel, so an unknown kind cannot read outside the table.
  tipHeading->SetTag(kHeadings[std::clamp(int(event_.winType), 0, 2)]);
  tipText->SetText(Localized("LBE_WIN_INFO", "TYPE", Localized(KindTag(event_.winType))));
  secondTip->SetActive(event_.winType == wire::WinType::Win);
  ShowOwnRow();
  if (!CurrentUser().lbEventId.empty()) ShowStreak();
}

void LbEventMemberBox::OnClickInfoBtn() { tooltip->Toggle(pointsLabel->Owner().Position()); }

}  // namespace game
