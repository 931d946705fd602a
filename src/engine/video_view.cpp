/*
 * Draws a dark box with a faint picture in its middle where a film would be.
 */
#include "engine/video_view.h"

#include <algorithm>

#include "engine/component_type.h"
#include "engine/object.h"
#include "engine/painter.h"

namespace engine {
namespace {

const Components<VideoView> components;

constexpr Color kDark{0.11f, 0.07f, 0.2f, 1};

}  // namespace

void VideoView::Draw(Painter& painter) {
  Rect area = Owner().LocalRect();
  painter.DrawBox(area, kDark);
  // Half the shorter side, at most 100: an area of 300 by 120 gives 60.
  float side = std::min({area.size.x, area.size.y, 200.0f}) / 2;
  Vec2 icon{side, side};
  painter.DrawSprite(FindSprite("Sprites/ui/video"), {area.Centre() - icon / 2, icon},
                     {.color = {1, 1, 1, 0.4f}});
}

}  // namespace engine
