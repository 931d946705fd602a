/*
 * Keeps one tile for each active event of the player. When shown, and when the configuration
 * changes or a download ends, it drops the tiles no longer wanted, refreshes the others and tries
 * to attach what is missing. Attaching waits for the event's layouts, so a tile can appear well
 * after the request. Repeated requests do no harm, since a known event only has its tile
 * refreshed.
 */
#include "competitions/special_event_tiles.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/special/special_event.h"
#include "engine/bundle.h"
#include "engine/component_type.h"
#include "foundation/asset_manager.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<SpecialEventTiles> components;

}  // namespace

void SpecialEventTiles::OnCreated() {
  ListenWhileShown("special-event-downloaded", this, &SpecialEventTiles::OnEnabled);
  ListenWhileShown("special-event-start", this, &SpecialEventTiles::AttachAll);
  ListenWhileShown("special-event-ammo-update", this, &SpecialEventTiles::Refresh);
  ListenWhileShown("special-event-config-update", this, &SpecialEventTiles::OnEnabled);
}

// Events end, and others take their place, also while this is hidden.
void SpecialEventTiles::OnEnabled() {
  // A reference whose tile is already gone is dropped as well, and counts as removed, so onChange
  // hears of it.
  size_t removed = std::erase_if(tiles_, [this](const Ref<SpecialEventTile>& tile) {
    if (tile && IsWanted(tile->eventID)) return false;
    if (tile) tile->Owner().Destroy();
    return true;
  });
  if (removed && onChange) onChange();
  Refresh();
  AttachAll();
}

void SpecialEventTiles::Refresh() {
  for (const auto& tile : tiles_) {
    if (tile) tile->SetInfo(tile->eventID);
  }
}

void SpecialEventTiles::AttachAll() {
  for (const auto& [bundleID, events] : CurrentUser().activeSpecialEvents) {
    for (const auto& eventID : events) Attach(bundleID, eventID);
  }
}

void SpecialEventTiles::Attach(const std::string& bundleID, const std::string& eventID) {
  // With a layout set, events are attached only while the player's own layout is the same.
  if (layout && CurrentUser().specialEventLayout != layout) return;
  // The id is copied because the bundle can arrive after this call has returned.
  auto add = [this, eventID](const AssetManager::BundlePointer& bundle) {
    // Checked on arrival, not at the request: two requests for one event can be under way, and the
    // second must find the tile that the first has made.
    if (SpecialEventTile* known = Find(eventID)) return known->SetInfo(eventID);
    // An event is announced again as soon as it is known.
    const auto* event = FindSpecialEvent(eventID);
    // A skipped event gets another chance when "special-event-start" runs AttachAll.
    if (onlyRunning && (!event || event->startTimeDuration > 0)) return;
    // GetEventLayouts passes null when the texts could not be had; no tile is made then.
    Template source = bundle ? bundle->FindTemplate(prefab) : Template();
    if (!source) return;
    Object& made = Instantiate(source, &Owner());
    auto* tile = made.Get<SpecialEventTile>();
    // A template without a tile component would otherwise leave a stray object among the children.
    if (!tile) return made.Destroy();
    // The newest tile becomes the first child.
    made.SetSiblingIndex(0);
    tiles_.push_back(tile);
    // Find and IsWanted go by this id, so it is set here whatever SetInfo does with it.
    tile->eventID = eventID;
    tile->SetInfo(eventID);
    if (onChange) onChange();
  };
  GetEventLayouts(bundleID, {*this, add});
}

SpecialEventTile* SpecialEventTiles::Find(const std::string& eventID) const {
  for (const auto& tile : tiles_) {
    if (tile && tile->eventID == eventID) return tile.get();
  }
  return nullptr;
}

bool SpecialEventTiles::IsWanted(const std::string& eventID) const {
  // What is known of the events may just be asked for again.
  if (!The<ConfigManager>().GetSpecialEventConfig()) return true;
  const auto* event = FindSpecialEvent(eventID);
  // The event must be in the configuration and its bundle among the player's active ones. Only the
  // bundle is looked up, not the event within it.
  return event && CurrentUser().activeSpecialEvents.Get(event->bundleID);
}

}  // namespace game
