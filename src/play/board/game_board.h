#pragma once

#include "engine/particles.h"
#include "play/board/board_picture.h"
#include "play/board/seated_board.h"
#include "play/board/token_handler.h"
#include "play/board/tooltip.h"

namespace game {

// The board of Ludo and Vesko. It shows what the rules and the table tell it, and decides nothing.
class GameBoard : public SeatedBoard<rules::GameBoardView> {
 public:
  void Initialize() override;
  void PlayerQuit(int index) override;
  void EndTurn(int index) override;

  void ActivateTokens(int index, const rules::ActiveTokens& activeTokens) override;
  void EnableToken(int playerIndex, int tokenIndex, const rules::Moves& moves) override;
  void DeActivateTokens(int index) override;
  void MoveToken(int index, rules::TokenData& token, rules::TokenData* partner,
                 std::span<rules::TokenData* const> killed, int num, int start,
                 std::span<const int> path, int arrowEnd) override;

  void OnStart() override;
  // A tap beside everything.
  void OnTouchEater();
  void ClickWhatIsNoEntry();

 private:
  // A move that is being shown.
  struct Move {
    int index = 0, playerIndex = 0, tokenIndex = 0;
    std::vector<int> killed;  // seat * 4 + token
    int start = 0, end = 0, arrowEnd = -1;
  };

  void ShowTokens(int seat, bool show) override;
  void ShowTurn(int seat) override;
  void Turn(int viewingSeat);
  void ShowMiddle();
  void ShowArrows();
  void AddArrow(int from, int to, const Sprite& sprite);
  TokenHandler& Token(int seat, int token) const;
  const rules::TokenData* Data(int seat, int token) const;
  // A place in cells.
  Vec2 InUnits(Vec2 place) const;
  Vec2 PlaceOf(int square) const;
  Vec2 HomeOf(int seat, int token) const;
  bool IsOnBoard(const rules::TokenData& token) const;
  void PlaceToken(const rules::TokenData& token);
  void TakeAway(const rules::TokenData& token);
  // Pawns that share a square stand side by side; those of seat `front` in front.
  void AdjustTokenOverlap(int square, int front = -1);
  // Those lower on the board stand in front.
  void SortTokens();
  void ShowPairs();
  void ShowGoals(int seat);
  // The mark on a home column that the seat may not enter yet.
  void ToggleNoEntry(int seat);

  void OnArrival(const Move& move);
  void ShowKill(const Move& move);
  void ShowTrophy(rules::WinType scored, Vec2 from, int seat);
  void ShowGoal(const Move& move);
  void FinishMove(const Move& move);
  void MoveRemainingTokenHome(int index);

  Template tokenPrefab, extraChance, lbEventAnim;
  Ref<Object> arrows;
  Ref<BoardPicture> cells;
  Ref<Object> tokens;
  Ref<Tooltip> tooltip;
  Ref<Image> turnMark;  // around the corner whose turn it is
  Ref<Object> goals;    // the middle of Ludo's board
  Ref<Object> middle;   // the star on it
  // By corner: the middle's colours, how many pawns have arrived, who may not enter yet, and whose
  // pawns are all there.
  std::vector<Ref<Image>> goalColors, goalRecord;
  std::vector<Ref<Object>> noEntries, crowns;
  Ref<Particles> goalParticle;
  Ref<Object> tokenKill;
  float trackToken = 56, homeToken = 72, readyToken = 92;
  BoardGeometry geometry_;
  std::array<Ref<TokenHandler>, 16> tokens_;  // seat * 4 + token

 public:
  static constexpr auto scene = Scene(
      Extends<SeatedBoard<rules::GameBoardView>>, Needs<&GameBoard::tokenPrefab>,
      Needs<&GameBoard::extraChance>, Needs<&GameBoard::lbEventAnim>, Needs<&GameBoard::arrows>,
      Needs<&GameBoard::cells>, Needs<&GameBoard::tokens>, Needs<&GameBoard::tooltip>,
      Needs<&GameBoard::turnMark>, Needs<&GameBoard::goals>, Needs<&GameBoard::middle>,
      Needs<&GameBoard::goalColors>, Needs<&GameBoard::goalRecord>, Needs<&GameBoard::noEntries>,
      Needs<&GameBoard::crowns>, Needs<&GameBoard::goalParticle>, Needs<&GameBoard::tokenKill>,
      Setting<&GameBoard::trackToken>, Setting<&GameBoard::homeToken>,
      Setting<&GameBoard::readyToken>, Tap<&GameBoard::OnTouchEater>,
      Tap<&GameBoard::ClickWhatIsNoEntry>);
};

}  // namespace game
