#pragma once

#include <vector>

#include "competitions/events_part.h"
#include "competitions/special_event_tiles.h"
#include "engine/label.h"
#include "engine/scroll_view.h"
#include "foundation/follows_player.h"
#include "lobby/table_item.h"

namespace game {

// The lobby page with all competitions that run for a while: special events, leaderboards, big bets
// and the tournament.
class EventsPage : public TableItem, public FollowsPlayer {
 public:
  void Initialize() override;
  void OnBackBtn() override;

  void OnCreated() override;
  // Whoever has come far enough gets in.
  bool MayBeginAnew() const override { return locked->IsActiveSelf(); }

 private:
  std::vector<EventsPart*> Parts() const;
  void ShowLock();

  Ref<Object> locked, active;
  Ref<Label> lockInfo;
  Ref<ScrollView> scroll;
  Ref<SpecialEventTiles> specialEventTiles;
  Ref<Object> specialHeading;

 public:
  static constexpr auto scene =
      Scene(Extends<TableItem>, Needs<&EventsPage::locked>, Needs<&EventsPage::active>,
            Needs<&EventsPage::lockInfo>, Needs<&EventsPage::scroll>,
            Needs<&EventsPage::specialEventTiles>, Needs<&EventsPage::specialHeading>);
};

}  // namespace game
