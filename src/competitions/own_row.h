#pragma once

#include "engine/object.h"

namespace game {

using namespace engine;

// Keeps the player's own row in view: while it is scrolled away, `row` stands for it at that edge
// of the list. It shares the list's parent. Without a rank there is none.
template <class List>
void PinOwnRow(Object& row, const List& list, int rank) {
  int place = rank > 0 ? list.GetMyCardPos(rank) : -1;
  row.SetActive(place >= 0);
  if (place < 0) return;
  const Object& view = list.Owner();
  float half = row.Size().y / 2;
  float edge = place == 1 ? view.LocalRect().min.y + half : view.LocalRect().Max().y - half;
  row.SetLocalPosition({row.LocalPosition().x, view.LocalPosition().y + edge});
}

}  // namespace game
