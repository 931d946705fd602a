/*
 * Lays the leaderboard events out as rows of one list, with a heading between those that run and
 * those to come. BuildTiles sets the heading before the first upcoming row. When a row goes live
 * it raises its id, and EventActive moves that row above the heading, so rows need no pointer to
 * their list.
 */
#include "competitions/lb_event/lb_event_layer.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"
#include "wire/table/room_name.h"

namespace game {
namespace {

const Components<LbEventScrollItem, LbEventLayer> components;

}  // namespace

// --- A row ---

void LbEventScrollItem::SetInfo(const LbEventScrollData& eventData, ScrollEntries members) {
  roomTypeText->SetTag(wire::RoomNameTag(eventData.roomType));
  playersText->SetTag(eventData.gameMode == wire::GameMode::FourPlayer ? "4PLAYERS" : "2PLAYERS");
  roomCost->SetText(NumberFormatter::ToSimpleK(eventData.roomCost));
  prize->Show(eventData.rewards);
  LbEventTile::SetInfo(eventData, std::move(members));
}

void LbEventScrollItem::ShowLive(bool isLive) {
  LbEventTile::ShowLive(isLive);
  Owner().SetSize({Owner().Size().x, isLive ? ACTIVE_HEIGHT : INACTIVE_HEIGHT});
  // May be raised for a row that already stands above the heading; EventActive leaves such a row
  // in its place.
  if (isLive) Raise("lb-event-active", GetEventScrollData().eventId);
}

void LbEventScrollItem::OnUpdate() {
  const wire::LbEvent* event = FindEvent(GetEventScrollData().eventId);
  // An event that is no longer listed keeps the time shown last.
  if (!event) return;
  const wire::LbTime& time = *event->time;
  entryTimer->SetText(ShortTime(time.entryDuration));
  entryFill->SetFillAmount(ShareLeft(time.entryDuration, time.maxDuration));
}

// --- The list ---

void LbEventLayer::OnCreated() {
  LbEventPage::OnCreated();
  ListenWhileShown("lb-event-active", this, &LbEventLayer::EventActive);
}

void LbEventLayer::BuildTiles() {
  LbEventPage::BuildTiles();
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  LbEventTile* joined = TileOf(player->lbEventId);
  for (auto& tile : tiles_) tile->Owner().SetActive(!joined || tile.get() == joined);
  // Takes the first upcoming tile, so the heading parts the list rightly only if tiles_ holds the
  // running events first.
  auto next = std::ranges::find_if(tiles_, [](const auto& tile) {
    const wire::LbEvent* event = FindEvent(tile->GetEventScrollData().eventId);
    return event && IsUpcoming(*event);
  });
  // Cleared before the early return, so that EventActive does nothing while there is no heading.
  upcoming_ = nullptr;
  if (joined || next == tiles_.end()) return;
  upcoming_ = Instantiate(upcoming, gridContainer.get());
  upcoming_->SetSiblingIndex((*next)->Owner().SiblingIndex());
}

// It moves up behind those that run already.
void LbEventLayer::EventActive(const std::string& id) {
  LbEventTile* tile = TileOf(id);
  if (!tile || !upcoming_) return;
  int heading = upcoming_->SiblingIndex();
  if (tile->Owner().SiblingIndex() < heading) return;
  // With the heading at 2 and the row at 4, the row goes to 2 and the heading slips to 3. If the
  // list then has 4 children, nothing is left below the heading and it is hidden.
  tile->Owner().SetSiblingIndex(heading);
  upcoming_->SetActive(upcoming_->SiblingIndex() + 1 < int(gridContainer->ChildCount()));
}

}  // namespace game
