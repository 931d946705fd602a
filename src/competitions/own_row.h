#pragma once

#include "foundation/dynamic_scroll_view.h"

namespace game {

// Keeps the player's own row in view: while it is scrolled away, `row` stands for it at that edge
// of the list. It shares the list's parent. Without a rank there is none.
inline void PinOwnRow(Object& row, const DynamicScrollView& list, int rank) {
  int place = rank > 0 ? list.GetMyCardPos(rank) : -1;
  row.SetActive(place >= 0);
  if (place < 0) return;
  const Object& view = list.Owner();
  float half = row.Size().y / 2;
  float edge = place == 1 ? view.LocalRect().min.y + half : view.LocalRect().Max().y - half;
  row.SetLocalPosition({row.LocalPosition().x, view.LocalPosition().y + edge});
}

}  // namespace game
