#pragma once

#include "competitions/league/league_scroll_item.h"
#include "engine/binding.h"
#include "engine/particles.h"

namespace game {

// The first page of the league's pages: how a season ended.
class PageLastLeague : public Component {
 public:
  // The one that is just over. The player has seen it then.
  void Initialize(const wire::LeagueResult& result);
  void Initialize(const wire::LeagueLastResult& result);
  void HideElements();
  // What the page sounds like as it appears.
  void SwooshSound();
  void ResultSound();
  void GemsBurst();

 private:
  void Show(wire::League before, wire::League after, int64_t score, int place);

  Ref<Image> lastLeague, currLeague;
  Ref<Object> incr, decr, equal, gemsWrap;
  Ref<Label> message, gemsCount;
  Ref<LeagueScrollItem> item;
  Ref<Particles> gemsBurst;

 public:
  static constexpr auto scene =
      Scene(Needs<&PageLastLeague::lastLeague>, Needs<&PageLastLeague::currLeague>,
            Needs<&PageLastLeague::incr>, Needs<&PageLastLeague::decr>,
            Needs<&PageLastLeague::equal>, Needs<&PageLastLeague::gemsWrap>,
            Needs<&PageLastLeague::message>, Needs<&PageLastLeague::gemsCount>,
            Needs<&PageLastLeague::item>, Needs<&PageLastLeague::gemsBurst>);
};

}  // namespace game
