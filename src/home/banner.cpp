/*
 * Moves a page scroller back and forth on a repeating timer and fades the dots of the old and the
 * new page.
 */
#include "home/banner.h"

#include "engine/component_type.h"
#include "engine/tween.h"

namespace game {
namespace {

const Components<Banner> components;

}  // namespace

void Banner::OnStart() {
  for (size_t i = 1; i < scrollDots.size(); ++i) scrollDots[i]->SetAlpha(0);
  Repeat("turn", 3, 4, [this] { TurnPage(); });
}

// At either end, one turn only changes the direction.
void Banner::TurnPage() {
  int next = currentPageIndex + (playBackWard ? -1 : 1);
  // Three pages run 0, 1, 2, 2, 1, 0, 0. With a single page the scroller never moves.
  if (next < 0 || next >= static_cast<int>(scrollDots.size())) {
    playBackWard = !playBackWard;
    return;
  }
  FadeDot(currentPageIndex, 0);
  FadeDot(next, 1);
  currentPageIndex = next;
  scrollSnap->GoTo(next);
}

void Banner::FadeDot(int page, float alpha) {
  scrollDots[page]->SetAlpha(1 - alpha);
  Fade(*scrollDots[page], alpha, 0.2f);
}

}  // namespace game
