/*
 * Declares the tile of one event, which also stores that event's data and standings. The page
 * reads them back to fill the open card and to carry standings over a rebuild.
 */
#pragma once

#include "competitions/lb_event/lb_event_data.h"
#include "engine/binding.h"
#include "engine/image.h"

namespace game {

// An event on the events page: live, or when it starts.
class LbEventTile : public Component {
 public:
  // The rows come by value so that they can be moved into memberData_.
  virtual void SetInfo(const LbEventScrollData& eventData, ScrollEntries members);
  void UpdateTime();
  void SetExpanded(bool expanded) { isExpanded_ = expanded; }
  const LbEventScrollData& GetEventScrollData() const { return eventData_; }
  const ScrollEntries& GetEventMemberData() const { return memberData_; }
  void OnClickActionBtn();

 protected:
  virtual void ShowLive(bool isLive);

 private:
  void UpdateJoined();

  Ref<Label> title, info, timerText;
  Ref<Image> icon, outline;
  Ref<Object> newTag, liveContainer, rewardContainer, timerContainer;
  LbEventScrollData eventData_;
  ScrollEntries memberData_;
  // isActive_ mirrors the live look, isRemoved_ keeps the end from being reported twice, and
  // isExpanded_ is set by the page while the card is open.
  bool isActive_ = false, isRemoved_ = false, isExpanded_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&LbEventTile::title>, Needs<&LbEventTile::info>, Needs<&LbEventTile::timerText>,
            Needs<&LbEventTile::icon>, Needs<&LbEventTile::outline>, Needs<&LbEventTile::newTag>,
            Needs<&LbEventTile::liveContainer>, Needs<&LbEventTile::rewardContainer>,
            Needs<&LbEventTile::timerContainer>, Tap<&LbEventTile::OnClickActionBtn>);
};

}  // namespace game
