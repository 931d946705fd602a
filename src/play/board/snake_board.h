#pragma once

#include "engine/particles.h"
#include "play/board/seated_board.h"
#include "play/board/token_handler.h"

namespace game {

// The board of Snakes and Ladders: one pawn for each of the two players.
class SnakeBoard : public SeatedBoard<rules::SnakeBoardView> {
 public:
  void Initialize() override;
  void MoveToken(int index, rules::TokenData& token, int num, int start, std::span<const int> path,
                 std::span<const rules::Ride> snakes,
                 std::span<const rules::Ride> ladders) override;

  void OnStart() override;
  void OnLayout() override;

 private:
  // The other player sits across the board, whatever the numbers of the seats.
  int CornerOf(int seat) const override;
  // Where the seat's pawn waits for its first roll.
  Image& HomeOf(int seat) const;
  void ShowTokens(int seat, bool show) override;
  const rules::TokenData* Data(int seat) const;
  Vec2 PlaceOf(int square) const;
  void PlaceToken(int seat);
  // Two pawns on one square stand side by side.
  void AdjustTokenOverlap();
  void ShowRide(const TokenStep& ride);
  void OnArrival(int index, int tokenIndex, bool atGoal);

  Template tokenPrefab;
  Ref<Object> tokens;
  Ref<Object> homes;                  // where pawns wait, beside the player's seat
  std::vector<Ref<Image>> homeSpots;  // the player's first
  Ref<Particles> effect;
  Ref<Image> rideEmoji;
  std::array<Ref<TokenHandler>, 4> tokens_;  // by seat
  BoardGeometry geometry_;

 public:
  static constexpr auto scene =
      Scene(Extends<SeatedBoard<rules::SnakeBoardView>>, Needs<&SnakeBoard::tokenPrefab>,
            Needs<&SnakeBoard::tokens>, Needs<&SnakeBoard::homes>, Needs<&SnakeBoard::homeSpots>,
            Needs<&SnakeBoard::effect>, Needs<&SnakeBoard::rideEmoji>);
};

}  // namespace game
