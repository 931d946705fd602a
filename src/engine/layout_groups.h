#pragma once

#include <vector>

#include "engine/binding.h"
#include "engine/component.h"
#include "engine/geometry.h"

namespace engine {

// Places the active children of its object one after the other, except Floating ones. Children that
// stretch along the group share the room that the others leave.
class LayoutGroup : public Component {
 public:
  float gap = 0;
  float left = 0, right = 0, top = 0, bottom = 0;
  enum class Align { kStart, kCentre, kEnd };
  Align align = Align::kCentre;       // along the group
  Align crossAlign = Align::kCentre;  // across it
  bool stretch = false;               // children fill the group across

  // The size that the children need.
  virtual Vec2 PreferredSize() const = 0;

 protected:
  std::vector<Object*> Children() const;
  Vec2 Padding() const { return {left + right, top + bottom}; }
  // Along x for a row and along y for a column.
  void PlaceLine(float Vec2::*along, float Vec2::*across);
  Vec2 LineSize(float Vec2::*along, float Vec2::*across) const;
};

// Keeps its object out of the group around it: a background, a ribbon over the edge.
class Floating : public Component {};

class Row : public LayoutGroup {
 public:
  Vec2 PreferredSize() const override { return LineSize(&Vec2::x, &Vec2::y); }
  void OnLayout() override { PlaceLine(&Vec2::x, &Vec2::y); }
};

class Column : public LayoutGroup {
 public:
  Vec2 PreferredSize() const override { return LineSize(&Vec2::y, &Vec2::x); }
  void OnLayout() override { PlaceLine(&Vec2::y, &Vec2::x); }
};

class Grid : public LayoutGroup {
 public:
  Vec2 cell{100, 100};
  int columns = 0;  // 0: as many as fit
  Vec2 PreferredSize() const override;
  void OnLayout() override;

 private:
  int ColumnCount() const;
};

// Fills its parent, which reaches to the screen's edges, but for what a notch or the system covers
// there. Without `top`, say, it goes on below the notch.
class SafeArea : public Component {
 public:
  void OnLayout() override;

 private:
  bool left = true, top = true, right = true, bottom = true;

 public:
  static constexpr auto scene = Scene(Setting<&SafeArea::left>, Setting<&SafeArea::top>,
                                      Setting<&SafeArea::right>, Setting<&SafeArea::bottom>);
};

// Keeps its object as large as its layout group or graphic wants to be.
class FitContent : public Component {
 public:
  bool width = true;
  bool height = true;
  void OnLayout() override;
};

}  // namespace engine
