#pragma once

#include "competitions/lb_event/lb_event_item.h"
#include "engine/binding.h"

namespace game {

// What the events page shows over the whole lobby: an open event, the standings of the last one,
// and the points that were just won.
class LbEventOverlay : public Component {
 public:
  Ref<LbEventItem> card;

  void Reset();
  // False when there was none to close.
  bool CloseHistory();
  void OpenHistory();
  void OnClickCloseHistory() { CloseHistory(); }
  void ShowPoints(int points, wire::WinType winType);

  void OnCreated() override;

 private:
  void EventHistory(const EventDataLbHistory& answer);
  void ShowHistory(int errorCode, wire::WinType winType,
                   const wire::List<wire::LbEventMember>& members);

  Ref<Object> historyContainer, histScroll, spinner;
  Ref<DynamicScrollView> historyScrollView;
  Ref<Label> historyInfo, points;
  Ref<Image> trophy;
  Ref<Object> winPointContainer;
  Ref<Label> winPoints, winPointsText;

 public:
  static constexpr auto scene =
      Scene(Needs<&LbEventOverlay::card>, Needs<&LbEventOverlay::historyContainer>,
            Needs<&LbEventOverlay::histScroll>, Needs<&LbEventOverlay::spinner>,
            Needs<&LbEventOverlay::historyScrollView>, Needs<&LbEventOverlay::historyInfo>,
            Needs<&LbEventOverlay::points>, Needs<&LbEventOverlay::trophy>,
            Needs<&LbEventOverlay::winPointContainer>, Needs<&LbEventOverlay::winPoints>,
            Needs<&LbEventOverlay::winPointsText>, Tap<&LbEventOverlay::OnClickCloseHistory>);
};

}  // namespace game
