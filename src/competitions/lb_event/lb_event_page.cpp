/*
 * Runs the event tiles, the one open event and the standings of the joined event. A new
 * configuration rebuilds all tiles, and tiles report back by raising events that this page listens
 * to while shown. Standings are requested by FetchStandings and arrive in GetEventInfoAck, which
 * updates the tile and, if it is open, the card in the overlay. Ended events are queued in ended_
 * and taken out in OnUpdate, after the walk over the tiles.
 */
#include "competitions/lb_event/lb_event_page.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"
#include "net/modals.h"
#include "net/network.h"

namespace game {
namespace {

const Components<LbEventPage> components;

// Types other than Kill and Goal are looked up as Win. A player without statistics counts as not
// having played.
bool HasPlayed(wire::WinType type) {
  const auto& stat = CurrentUser().gameStat.lbEvent;
  if (!stat) return false;
  return (type == wire::WinType::Kill   ? stat->killTypePlayed
          : type == wire::WinType::Goal ? stat->goalTypePlayed
                                        : stat->winTypePlayed) > 0;
}

}  // namespace

void LbEventPage::OnCreated() {
  // In front of all that the lobby shows but its modals.
  auto* lobby = TableManager::InScene();
  // The overlay hangs under the lobby if there is one, so it does not share this page's place in
  // the tree. That is why OnDisabled and OnDestroyed have to deal with it themselves.
  overlay_ = Instantiate(overlay, lobby ? &lobby->Owner() : &Owner()).Get<LbEventOverlay>();
  overlay_->Reset();
  ListenWhileShown("lb-event-config", this, &LbEventPage::BuildTiles);
  ListenWhileShown("lb-event-join", this, &LbEventPage::EventJoinAck);
  ListenWhileShown("lb-event-info", this, &LbEventPage::GetEventInfoAck);
  ListenWhileShown("lb-event-expand", this, &LbEventPage::Expand);
  ListenWhileShown("lb-event-collapse", this, &LbEventPage::Collapse);
  ListenWhileShown("lb-event-collapseremove", this, &LbEventPage::CollapseRemove);
  ListenWhileShown("lb-event-update", this, &LbEventPage::FetchStandings);
  BuildTiles();
}

void LbEventPage::OnDisabled() {
  if (overlay_) overlay_->Reset();
}

void LbEventPage::OnDestroyed() {
  if (overlay_) overlay_->Owner().Destroy();
}

void LbEventPage::Initialize(bool forceFetch) {
  forceFetch_ = forceFetch;
  const UserData& player = CurrentUser();
  overlay_->Reset();
  expandedEvent_.clear();
  info->Owner().SetActive(false);
  spinner->SetActive(false);
  // Once the refresh time has run out, the event list is asked for anew and the tiles are not
  // built here. They follow when "lb-event-config" is raised.
  if (YRTime::SecondsUntil(player.lbRefreshTimer) <= 0) {
    dataPresent_ = false;
    spinner->SetActive(true);
    if (modals::CanShowNetworkError(true)) return Say("NO_INTERNET");
    return Network::Send("us", "LE");
  }
  // With the flag down, BuildTiles asks for the standings of the joined event again.
  if (forceFetch) dataPresent_ = false;
  BuildTiles();
}

void LbEventPage::Say(const char* tag) {
  info->Owner().SetActive(true);
  info->SetTag(tag);
}

// --- The tiles ---

LbEventTile* LbEventPage::TileOf(const std::string& id) const {
  for (const auto& tile : tiles_) {
    if (tile && tile->GetEventScrollData().eventId == id) return tile.get();
  }
  return nullptr;
}

void LbEventPage::BuildTiles() {
  if (!The<UserManager>().GetUser()) return;
  const std::string& joined = CurrentUser().lbEventId;
  const LbEventTile* own = TileOf(joined);
  // The standings are copied before the children are destroyed, because the tile that owns them
  // goes too. The new tile of the joined event gets them back below, so a rebuild does not empty
  // its list.
  ScrollEntries standings = own ? own->GetEventMemberData() : ScrollEntries();
  spinner->SetActive(false);
  gridContainer->DestroyChildren();
  tiles_.clear();
  const auto& events = The<ConfigManager>().GetSortedLbEvent();
  for (const auto& [id, event] : events) {
    if (!event) continue;
    auto* tile = Instantiate(lbEventTile, gridContainer.get()).Get<LbEventTile>();
    tiles_.push_back(*tile);
    bool hasStandings = id == joined && !standings.empty();
    tile->SetInfo(LbEventScrollData(id, *event), hasStandings ? standings : FreePlaces(*event));
  }
  // An open event that is no longer listed is closed with a message. The joined one is exempt,
  // since its data also lives with the player.
  if (!expandedEvent_.empty() && expandedEvent_ != joined && !TileOf(expandedEvent_)) {
    FloatMessage("EVENT_ENDED");
    Collapse(expandedEvent_);
  }
  info->Owner().SetActive(false);
  if (tiles_.empty()) Say("NO_EVENTS");
  // Those of the joined event come with it.
  if (!joined.empty() && !dataPresent_ && IsRunning()) FetchStandings();
}

void LbEventPage::OnUpdate() {
  // The calls below read the current user, so there is nothing to update without one.
  if (!The<UserManager>().GetUser()) return;
  if (overlay_->card->Owner().IsActive()) overlay_->card->UpdateTime();
  for (auto& tile : tiles_) {
    if (tile) tile->UpdateTime();
  }
  // Must come after the loop: it leads to BuildTiles, which clears tiles_.
  RemoveEnded();
}

// --- The open event ---

void LbEventPage::Expand(const std::string& id) {
  LbEventTile* tile = TileOf(id);
  if (!tile) return;
  constexpr float kUntilHelp = 1;
  tile->SetExpanded(true);
  expandedEvent_ = id;
  LbEventItem& card = *overlay_->card;
  card.Open(true);
  card.SetInfo(tile->GetEventScrollData());
  card.SetMemberInfo(tile->GetEventMemberData(), OwnRank(tile->GetEventMemberData()));
  // The first time with a kind of event, the help opens by itself a moment later.
  if (HasPlayed(tile->GetEventScrollData().winType)) return;
  After(kUntilHelp, [this, id] {
    // By then the player may have closed the card, opened another event or left the page, so the
    // captured id is compared again.
    if (expandedEvent_ == id && IsRunning()) overlay_->card->OnClickInfoBtn();
  });
}

void LbEventPage::Close(const std::string& id, std::function<void()> done) {
  // The tile is looked up before expandedEvent_ is cleared, because id may be a reference to that
  // very string.
  if (LbEventTile* tile = TileOf(id)) tile->SetExpanded(false);
  expandedEvent_.clear();
  overlay_->card->Close(std::move(done));
}

void LbEventPage::Collapse(const std::string& id) { Close(id, nullptr); }

// Tiles tell it while the events are being walked. So it goes with the next frame.
void LbEventPage::CollapseRemove(const EventDataLbCollapseRemove& event) {
  // The id is copied into the closure, which may run only after the card has closed, when the
  // payload can be gone.
  auto remove = [this, id = event.eventId] { ended_.push_back(id); };
  if (!event.collapse) return remove();
  Close(event.eventId, remove);
}

void LbEventPage::RemoveEnded() {
  if (ended_.empty()) return;
  // The queue is emptied before the walk, so each entry is handled once and the next frame finds
  // nothing to do.
  for (const std::string& id : std::exchange(ended_, {})) The<ConfigManager>().RemoveLbEvent(id);
  Raise("lb-event-config");
  Raise("event-hud");
}

bool LbEventPage::OnBackBtn() {
  // With a joined event the press is left to the caller. Otherwise an open event is closed first,
  // and the history only if no event is open.
  if (!CurrentUser().lbEventId.empty()) return false;
  if (expandedEvent_.empty()) return overlay_->CloseHistory();
  Collapse(expandedEvent_);
  return true;
}

// --- The joined event ---

void LbEventPage::FetchStandings() {
  dataPresent_ = false;
  spinner->SetActive(true);
  if (modals::CanShowNetworkError(true)) {
    spinner->SetActive(false);
    return Say("NO_INTERNET");
  }
  Network::Send("us", "LGI", wire::Text(CurrentUser().lbEventId));
}

void LbEventPage::EventJoinAck(const EventDataLbJoin& answer) {
  if (answer.errorCode != 0) return FloatMessage("ERROR_GENERIC");
  // The flag stops the next BuildTiles from requesting the standings again.
  dataPresent_ = true;
  StartLbEventGame();
}

void LbEventPage::GetEventInfoAck(const EventDataLbJoin& answer) {
  spinner->SetActive(false);
  if (answer.errorCode != 0) return FloatMessage("ERROR_GENERIC");
  if (!answer.members) return Say("ERROR_GENERIC");
  const UserData& player = CurrentUser();
  // The code below dereferences lbEventInfo, and so does ShowNewPoints, which relies on this
  // check.
  if (!player.lbEventInfo) return;
  dataPresent_ = true;
  ShowNewPoints();
  LbEventScrollData event(player.lbEventId, *player.lbEventInfo);
  ScrollEntries members = TakenPlaces(*answer.members, *player.lbEventInfo);
  LbEventTile* tile = TileOf(answer.eventId);
  if (tile) tile->SetInfo(event, members);
  bool isOpen = expandedEvent_ == answer.eventId;
  // A closed event stays closed and only its tile is refreshed, unless Initialize was told to
  // force the fetch. That request opens the card once and is then cleared.
  if (!isOpen && !forceFetch_) return;
  LbEventItem& card = *overlay_->card;
  if (!isOpen) card.Open(false);
  expandedEvent_ = answer.eventId;
  forceFetch_ = false;
  card.SetInfo(event);
  card.SetMemberInfo(members, OwnRank(members));
}

void LbEventPage::ShowNewPoints() {
  UserData& player = CurrentUser();
  // Taking the points resets them to 0, so the same win is not shown again with the next answer.
  int points = std::exchange(player.newLbEventPts, 0);
  if (points > 0) overlay_->ShowPoints(points, player.lbEventInfo->winType);
}

}  // namespace game
