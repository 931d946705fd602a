#pragma once

#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/page_scroller.h"

namespace game {

using namespace engine;

// Pages that turn by themselves, to the last one and back, with a dot for each.
class Banner : public Component {
 public:
  void OnStart() override;

 private:
  void TurnPage();
  void FadeDot(int page, float alpha);

  Ref<PageScroller> scrollSnap;
  std::vector<Ref<Image>> scrollDots;
  int currentPageIndex = 0;
  bool playBackWard = false;

 public:
  static constexpr auto scene = Scene(Needs<&Banner::scrollSnap>, Needs<&Banner::scrollDots>);
};

}  // namespace game
