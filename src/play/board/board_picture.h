#pragma once

#include <set>
#include <vector>

#include "engine/graphic.h"
#include "engine/sprite.h"
#include "play/board/board_geometry.h"

namespace game {

// Draws the squares and the corners of a board with four seats, turned to the viewing seat.
class BoardPicture : public Graphic {
 public:
  BoardPicture() { takesTouches = false; }
  void Show(const BoardGeometry& geometry);
  // A pair closes its square.
  void Block(int square);
  void ClearBlocked();

  void Draw(Painter& painter) override;

 private:
  struct Piece {
    Sprite sprite;
    Vec2 place;  // of its middle, in cells
    float size = 1;
    int square = 0;
  };
  BoardGeometry geometry_;
  std::vector<Piece> pieces_;
  std::set<int> blocked_;
};

}  // namespace game
