/*
 * Places children in rows, columns and grids, and fits objects to the safe area or to their
 * content. Row and Column share LineSize and PlaceLine by passing pointers to the members of Vec2,
 * so one piece of code serves both directions. Measuring and placing both start from Children and
 * so agree on who takes part. y grows upwards, which is why columns and the rows of a grid count
 * down from the top.
 */
#include "engine/layout_groups.h"

#include <algorithm>
#include <cmath>

#include "engine/graphic.h"
#include "engine/object.h"
#include "engine/world.h"

namespace engine {
namespace {

float Share(LayoutGroup::Align align) {
  return align == LayoutGroup::Align::kStart ? 0 : align == LayoutGroup::Align::kCentre ? 0.5f : 1;
}

bool Stretches(const Object& child, float Vec2::*side) {
  return child.AnchorMin().*side != child.AnchorMax().*side;
}

// Puts the child's rectangle there, unless it is there already.
void Put(Object& child, Vec2 lowerLeft) {
  // A position is that of the pivot: a child 100 wide with its pivot at 0.5 and its left edge at
  // 20 goes to 70.
  Vec2 to = lowerLeft + child.Size() * child.Pivot();
  if ((child.LocalPosition() - to).Length() > 0.001f) child.SetLocalPosition(to);
}

void Resize(Object& child, Vec2 size) {
  if ((child.Size() - size).Length() > 0.001f) child.SetSize(size);
}

}  // namespace

std::vector<Object*> LayoutGroup::Children() const {
  std::vector<Object*> children;
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    Object& child = Owner().Child(i);
    if (child.IsActiveSelf() && !child.Get<Floating>()) children.push_back(&child);
  }
  return children;
}

// Stretching children add their gaps but no size of their own. Two children of 100 and 50 with a
// gap of 10 need 160 along, plus padding.
Vec2 LayoutGroup::LineSize(float Vec2::*along, float Vec2::*across) const {
  std::vector<Object*> children = Children();
  Vec2 size;
  if (!children.empty()) size.*along = gap * static_cast<float>(children.size() - 1);
  for (Object* child : children) {
    if (!Stretches(*child, along)) size.*along += child->Size().*along;
    if (!Stretches(*child, across)) size.*across = std::max(size.*across, child->Size().*across);
  }
  return size + Padding();
}

void LayoutGroup::PlaceLine(float Vec2::*along, float Vec2::*across) {
  std::vector<Object*> children = Children();
  Rect room = Owner().LocalRect();
  room.min += {left, bottom};
  room.size = room.size - Padding();
  auto stretching =
      std::ranges::count_if(children, [&](Object* child) { return Stretches(*child, along); });
  // LineSize includes the padding that room has already lost, so it is added back. It is negative
  // when the children need more than there is; centred ones then stick out evenly at both ends.
  float spare = (room.size - LineSize(along, across) + Padding()).*along;
  for (Object* child : children) {
    Vec2 size = child->Size();
    if (Stretches(*child, along)) size.*along = std::max(0.0f, spare / stretching);
    if (stretch || Stretches(*child, across)) size.*across = room.size.*across;
    Resize(*child, size);
  }
  // Rows run to the right and columns down.
  bool down = along == &Vec2::y;
  // Stretching children have used up the spare room, so there is nothing left to align.
  float start = stretching ? 0 : spare * Share(align);
  for (Object* child : children) {
    Vec2 size = child->Size();
    Vec2 at = room.min;
    at.*along += down ? room.size.y - start - size.y : start;
    // Across a row, the start is the top, where y is largest, so the share is turned round.
    float share = down ? Share(crossAlign) : 1 - Share(crossAlign);
    at.*across += (room.size.*across - size.*across) * share;
    start += size.*along + gap;
    Put(*child, at);
  }
}

int Grid::ColumnCount() const {
  if (columns > 0) return columns;
  float room = Owner().Size().x - Padding().x + gap;
  // Three cells have only two gaps, so room holds one gap more: 320 wide with cells of 100 and
  // gaps of 10 gives 330 / 110 = 3. The 0.01 makes up for rounding, and the inner limit keeps the
  // divisor above zero.
  return std::max(1, static_cast<int>((room + 0.01f) / std::max(cell.x + gap, 1.0f)));
}

Vec2 Grid::PreferredSize() const {
  int across = ColumnCount();
  int rows = (static_cast<int>(Children().size()) + across - 1) / across;
  Vec2 count{static_cast<float>(across), static_cast<float>(rows)};
  // Without the limit, a grid with no children would count minus one gap between its rows.
  Vec2 gaps = Vec2{std::max(count.x - 1, 0.0f), std::max(count.y - 1, 0.0f)} * gap;
  return count * cell + gaps + Padding();
}

void Grid::OnLayout() {
  int across = ColumnCount();
  Rect room = Owner().LocalRect();
  Vec2 spare = room.size - PreferredSize();
  Vec2 start{room.min.x + left + spare.x * Share(align),
             room.Max().y - top - spare.y * Share(crossAlign) - cell.y};
  std::vector<Object*> children = Children();
  int count = static_cast<int>(children.size());
  // The last row may have fewer, and is aligned on its own.
  int full = count - count % across;
  // Counted in cells: 7 children in 3 columns leave 2 places free in the last row, so centring
  // moves it by 1. When all rows are full, no child uses this.
  float indent = static_cast<float>(full + across - count) * Share(align);
  int index = 0;
  for (Object* child : children) {
    Vec2 step{static_cast<float>(index % across), -static_cast<float>(index / across)};
    if (index >= full) step.x += indent;
    Resize(*child, cell);
    Put(*child, start + step * (cell + Vec2{gap, gap}));
    ++index;
  }
}

void SafeArea::OnLayout() {
  Edges covered = World::Current()->Covered();
  Vec2 low{left ? covered.left : 0, bottom ? covered.bottom : 0};
  Vec2 high{right ? covered.right : 0, top ? covered.top : 0};
  Owner().SetAnchors({0, 0}, {1, 1});
  Owner().SetSizeDelta(-(low + high));
  // Makes up for the pivot: 40 covered at the top with a pivot of 0.5 shrinks the height by 40 and
  // moves it down by 20, so the bottom edge stays.
  Owner().SetAnchoredPosition(low - (low + high) * Owner().Pivot());
}

void FitContent::OnLayout() {
  // A group goes before a graphic, so a picture that holds a row takes the size of the row. With
  // neither, the object keeps its size, rounded up.
  auto wanted = [this] {
    if (auto* group = Owner().Get<LayoutGroup>()) return group->PreferredSize();
    auto* graphic = Owner().Get<Graphic>();
    return graphic ? graphic->PreferredSize() : Owner().Size();
  };
  // The height of a text depends on its width.
  if (width) Resize(Owner(), {std::ceil(wanted().x), Owner().Size().y});
  if (height) Resize(Owner(), {Owner().Size().x, std::ceil(wanted().y)});
}

}  // namespace engine
