/*
 * Shows one event as a tile that is either live or waiting. UpdateTime is called every frame by
 * the page and picks the state from the event's clock, switching the look only when the state
 * changes. A joined event takes its time from the player's data instead. When an event ends, the
 * tile raises an event once and leaves removal or new standings to the page.
 */
#include "competitions/lb_event/lb_event_tile.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

const Components<LbEventTile> components;

}  // namespace

void LbEventTile::SetInfo(const LbEventScrollData& eventData, ScrollEntries members) {
  constexpr const char* kInfos[] = {"WIN_SUB_INFO", "KILL_SUB_INFO", "GOAL_SUB_INFO"};
  eventData_ = eventData;
  memberData_ = std::move(members);
  isRemoved_ = false;
  title->SetTag(KindTag(eventData.winType));
  // The texts are indexed by the number of the win type, so their order must follow the enum. The
  // clamp keeps the index inside the array: 7 would become 2.
  info->SetTag(kInfos[std::clamp(int(eventData.winType), 0, 2)]);
  icon->SetSprite(KindPicture(eventData.winType));
  // Starts as waiting; UpdateTime right after it turns the tile live if the event is already open.
  ShowLive(false);
  UpdateTime();
}

void LbEventTile::ShowLive(bool isLive) {
  isActive_ = isLive;
  outline->Owner().SetActive(isLive);
  rewardContainer->SetActive(isLive);
  liveContainer->SetActive(isLive);
  timerContainer->SetActive(!isLive);
  newTag->SetActive(!isLive && eventData_.winType == wire::WinType::Goal);
}

void LbEventTile::UpdateTime() {
  const UserData& player = CurrentUser();
  if (player.lbEventInfo && player.lbEventId == eventData_.eventId) return UpdateJoined();
  const wire::LbEvent* found = FindEvent(eventData_.eventId);
  if (!found) return;
  const wire::LbEvent& event = *found;
  if (IsOpen(event)) {
    if (!isActive_) ShowLive(true);
    return timerText->SetText(ShortTime(event.time->playDuration));
  }
  bool isOver = !IsUpcoming(event);
  // An open card tells the player itself.
  bool tellsCard = isActive_ && isExpanded_;
  if (isActive_) ShowLive(false);
  timerText->SetText(ShortTime(event.time->startDuration));
  // isRemoved_ is set only once the event is over, as the first test ends the line before that.
  // Later frames then stop here and the notice is not repeated. It is set for an expanded tile
  // too, though that one raises nothing.
  if (!isOver || std::exchange(isRemoved_, true) || tellsCard) return;
  Raise("lb-event-collapseremove",
        EventDataLbCollapseRemove{.eventId = eventData_.eventId, .collapse = false});
}

void LbEventTile::UpdateJoined() {
  UserData& player = CurrentUser();
  if (!isActive_) ShowLive(true);
  // A missing clock counts as no time left.
  float left = player.lbEventInfo->time ? player.lbEventInfo->time->playDuration : 0;
  if (left > 0) return timerText->SetText(ShortTime(left));
  // The mark sits in the player's data, not in the tile, so a rebuilt tile does not ask for the
  // final standings again.
  if (std::exchange(player.lbEventEndUpdate, true)) return;
  timerText->SetTag("EVENT_ENDED");
  Raise("lb-event-update");
}

void LbEventTile::OnClickActionBtn() {
  if (isActive_) {
    Click();
    return Raise("lb-event-expand", eventData_.eventId);
  }
  const wire::LbEvent* event = FindEvent(eventData_.eventId);
  // An event that can no longer be found gives a start time of 0.
  float start = event ? event->time->startDuration : 0;
  FloatMessage(Localized("EVENT_STARTS_IN") + ": " + ShortTime(start));
}

}  // namespace game
