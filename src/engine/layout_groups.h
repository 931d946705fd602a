#pragma once

#include "engine/component.h"
#include "engine/geometry.h"

namespace engine {

// Places the active children of its object one after the other. With `fit`, the object takes the
// size that they need.
class LayoutGroup : public Component {
 public:
  float gap = 0;
  float left = 0, right = 0, top = 0, bottom = 0;
  enum class Align { kStart, kCentre, kEnd };
  Align align = Align::kCentre;       // along the group
  Align crossAlign = Align::kCentre;  // across it
  bool fit = false;
  bool stretch = false;  // children fill the group across
};

class Row : public LayoutGroup {
 public:
  void OnLayout() override;
};

class Column : public LayoutGroup {
 public:
  void OnLayout() override;
};

class Grid : public LayoutGroup {
 public:
  Vec2 cell{100, 100};
  int columns = 0;  // 0: as many as fit
  void OnLayout() override;
};

// Keeps its object as large as its graphic or layout group wants to be.
class FitContent : public Component {
 public:
  bool width = true;
  bool height = true;
  void OnLayout() override;
};

}  // namespace engine
