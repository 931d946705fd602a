#pragma once

#include <memory>

#include "engine/geometry.h"
#include "wire/types.h"

namespace game {

using namespace engine;

// The base of what a row of a list shows.
struct BaseScrollData {
  virtual ~BaseScrollData() = default;

  // Where the row that shows this stands inside the list's content. The list sets it.
  Vec2 scrollPosition;
  void SetScrollPoint(Vec2 point) { scrollPosition = point; }
  Vec2 GetScrollPoint() const { return scrollPosition; }
};

// The entries of a list in its order. Null while a list was never filled.
using ScrollEntry = std::shared_ptr<BaseScrollData>;
using ScrollEntries = wire::List<ScrollEntry>;

}  // namespace game
