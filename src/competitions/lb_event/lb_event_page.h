/*
 * Declares the page part that owns the event tiles and drives the overlay above them. Its state is
 * which event is open, which ones wait for removal and whether the joined event's standings are
 * loaded. The overlay is created in OnCreated, and Initialize and the history button use it
 * without a check, so they need that call first.
 */
#pragma once

#include <string>
#include <vector>

#include "competitions/events_part.h"
#include "competitions/lb_event/lb_event_overlay.h"
#include "competitions/lb_event/lb_event_tile.h"
#include "engine/binding.h"

namespace game {

// The leaderboard events on the events page: a tile for each, and the one that is open over it.
class LbEventPage : public EventsPart {
 public:
  void Initialize(bool forceFetch) override;
  bool OnBackBtn() override;
  void OnClickHistoryBtn() { overlay_->OpenHistory(); }

  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 protected:
  virtual void BuildTiles();
  LbEventTile* TileOf(const std::string& id) const;

  Ref<Object> gridContainer;
  // Filled by BuildTiles in the order of the sorted events. Entries are tested before use.
  std::vector<Ref<LbEventTile>> tiles_;

 private:
  void Say(const char* tag);
  void FetchStandings();
  void Expand(const std::string& id);
  void Collapse(const std::string& id);
  void CollapseRemove(const EventDataLbCollapseRemove& event);
  void Close(const std::string& id, std::function<void()> done);
  void RemoveEnded();
  void EventJoinAck(const EventDataLbJoin& answer);
  void GetEventInfoAck(const EventDataLbJoin& answer);
  void ShowNewPoints();

  Ref<Object> spinner;
  Ref<Label> info;
  Template lbEventTile, overlay;
  Ref<LbEventOverlay> overlay_;
  // Empty while no event is open.
  std::string expandedEvent_;
  std::vector<std::string> ended_;  // still listed
  // Set by Initialize and kept until standings arrive that open or refresh the card.
  bool forceFetch_ = false;
  bool dataPresent_ = false;  // the standings of the joined event

 public:
  static constexpr auto scene =
      Scene(Needs<&LbEventPage::gridContainer>, Needs<&LbEventPage::spinner>,
            Needs<&LbEventPage::info>, Needs<&LbEventPage::lbEventTile>,
            Needs<&LbEventPage::overlay>, Tap<&LbEventPage::OnClickHistoryBtn>);
};

}  // namespace game
