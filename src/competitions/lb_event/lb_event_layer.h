#pragma once

#include "competitions/lb_event/lb_event_page.h"
#include "competitions/lb_event/rank_prize.h"

namespace game {

// An event as a row of a list: while it is live, with its prize and what it costs to join.
class LbEventScrollItem : public LbEventTile {
 public:
  static constexpr float ACTIVE_HEIGHT = 450;
  static constexpr float INACTIVE_HEIGHT = 300;

  void SetInfo(const LbEventScrollData& eventData, ScrollEntries members) override;

  void OnUpdate() override;

 protected:
  void ShowLive(bool isLive) override;

 private:
  Ref<Label> roomTypeText, playersText, roomCost, entryTimer;
  Ref<Image> entryFill;
  Ref<RankPrize> prize;

 public:
  static constexpr auto scene =
      Scene(Extends<LbEventTile>, Needs<&LbEventScrollItem::roomTypeText>,
            Needs<&LbEventScrollItem::playersText>, Needs<&LbEventScrollItem::roomCost>,
            Needs<&LbEventScrollItem::entryTimer>, Needs<&LbEventScrollItem::entryFill>,
            Needs<&LbEventScrollItem::prize>);
};

// The leaderboard events as a list, for an events page that names this layout instead of
// LbEventPage: first those that run, then a heading with those to come. Whoever has joined one sees
// only that.
class LbEventLayer : public LbEventPage {
 public:
  void OnCreated() override;

 protected:
  void BuildTiles() override;

 private:
  void EventActive(const std::string& id);

  Template upcoming;
  Ref<Object> upcoming_;

 public:
  static constexpr auto scene = Scene(Extends<LbEventPage>, Needs<&LbEventLayer::upcoming>);
};

}  // namespace game
