/*
 * Keeps a board as a flat list of sprites with places in cells, and scales them to the object's
 * width at each draw. Show rebuilds the list when the geometry changes, while blocked squares are
 * kept apart as numbers, so that blocking one only asks for a new draw and changes the tint.
 */
#include "play/board/board_picture.h"

#include "engine/component_type.h"
#include "engine/object.h"
#include "engine/painter.h"
#include "play/board/seat_look.h"

namespace game {
namespace {

const Components<BoardPicture> components;

constexpr Color kBlocked{0.80f, 0.70f, 0.97f, 1};

Sprite SpriteOf(const BoardGeometry& geometry, int square) {
  using Kind = BoardGeometry::Kind;
  switch (geometry.KindOf(square)) {
    case Kind::kEntry:
      return SeatSprite("entry", geometry.SeatOf(square));
    case Kind::kColumn:
      return SeatSprite("lane", geometry.SeatOf(square));
    default:
      return FindSprite("Sprites/table/cell");
  }
}

}  // namespace

void BoardPicture::Show(const BoardGeometry& geometry) {
  blocked_.clear();
  Owner().RequestDraw();
  // The viewing seat is part of the comparison, so a turned board is built anew. The closed
  // squares were cleared before this, since they go even when the board stays.
  if (geometry == geometry_) return;
  geometry_ = geometry;
  pieces_.clear();
  for (int corner = 0; corner < BoardGeometry::Corners; ++corner) {
    pieces_.push_back(
        {SeatSprite(geometry.IsCross() ? "home" : "home_round", geometry.SeatAt(corner)),
         geometry.HomeCentre(corner), geometry.HomeSize()});
  }
  for (int square = 1; square <= geometry.CellCount(); ++square) {
    pieces_.push_back({SpriteOf(geometry, square), geometry.Place(square), 1, square});
    if (geometry.KindOf(square) == BoardGeometry::Kind::kSafe) {
      // Drawn after its cell, so it lies on top. It carries no square number and keeps its own
      // colour when the cell is tinted.
      pieces_.push_back({FindSprite("Sprites/table/safe"), geometry.Place(square)});
    }
  }
}

void BoardPicture::Block(int square) {
  blocked_.insert(square);
  Owner().RequestDraw();
}

void BoardPicture::ClearBlocked() {
  blocked_.clear();
  Owner().RequestDraw();
}

void BoardPicture::Draw(Painter& painter) {
  // Before the first real geometry CellsAcross is 0, and the division below must not run.
  if (pieces_.empty()) return;
  Rect area = Owner().LocalRect();
  float cell = area.size.x / float(geometry_.CellsAcross());
  for (const Piece& piece : pieces_) {
    Vec2 size{cell * piece.size, cell * piece.size};
    bool blocked = piece.square && blocked_.contains(piece.square);
    painter.DrawSprite(piece.sprite, {area.Centre() + piece.place * cell - size * 0.5f, size},
                       {.color = blocked ? kBlocked : Color()});
  }
}

}  // namespace game
