/*
 * Draws a Ludo or Vesko board from the model and plays its moves. Turn must build the geometry
 * first, since squares, pawns, arrows and marks are all placed through it. A move runs from
 * MoveToken through the pawn's walk to OnArrival and FinishMove, which reports the end of the
 * animation to the engine. The callbacks carry a Move of plain numbers and look the pawn up again
 * through Data. After a change, ShowPairs, AdjustTokenOverlap and SortTokens bring the pawn views
 * back in line with the model.
 */
#include "play/board/game_board.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "play/board/seat_look.h"
#include "rules/game_engine.h"
#include "table/table.h"

namespace game {
namespace {

const Components<GameBoard> components;

constexpr int kTokens = 4;

}  // namespace

// Creates the sixteen pawn views once, hidden; later code only moves, shows and hides them. The
// marks start hidden too, until a game says otherwise.
void GameBoard::OnStart() {
  for (size_t i = 0; i < tokens_.size(); ++i) {
    Object& token = Instantiate(tokenPrefab, tokens.get());
    tokens_[i] = token.Get<TokenHandler>();
    token.SetActive(false);
  }
  tooltip->Owner().SetActive(false);
  goalParticle->Owner().SetActive(false);
  tokenKill->SetActive(false);
  ShowTurn(-1);
  for (auto& mark : noEntries) mark->SetActive(false);
  for (auto& count : goalRecord) count->Owner().SetActive(false);
  for (auto& crown : crowns) crown->SetActive(false);
  TableOf(*this).tooltip = tooltip;
  // Turn dereferences the configuration, so it runs here only if one is set. Seat 0 is a
  // provisional view; Initialize turns the board to the real one.
  if (TableOf(*this).gameConfiguration) Turn(0);
  SeatedBoard::OnStart();
}

// --- The table as the model has it ---

void GameBoard::Turn(int viewingSeat) {
  const rules::GameConfiguration& game = *TableOf(*this).gameConfiguration;
  geometry_ = BoardGeometry(game.gameType, game.roomType, viewingSeat);
  cells->Show(geometry_);
  ShowMiddle();
}

void GameBoard::Initialize() {
  // First of all, because the square size and the corners below come from the new geometry.
  Turn(ViewingSeat());
  goalParticle->Owner().SetActive(false);
  tooltip->HideTooltip();
  // On the long board of Vesko the squares are small.
  float square = cells->Owner().Size().x / float(geometry_.CellsAcross());
  // The configured sizes are upper limits. With squares 40 units wide, a track pawn gets min(56,
  // 54) = 54 and a ready one min(92, 88) = 88; with larger squares they stay at 56 and 92. Pawns
  // at home do not depend on the square.
  TokenHandler::Widths widths{std::min(trackToken, 1.35f * square), homeToken,
                              std::min(readyToken, 2.2f * square)};
  for (int corner = 0; corner < BoardGeometry::Corners; ++corner) {
    int seat = geometry_.SeatAt(corner);
    for (int token = 0; token < kTokens; ++token) {
      // Movement left over from an earlier game must stop before the view is given its seat and
      // size again.
      Token(seat, token).StopAllMovement();
      Token(seat, token).Initialize(seat, token, widths);
    }
  }
  ShowArrows();
  ShowSeats();
}

// From the squares on which a pawn is carried on. Those into a home column are for its seat alone.
void GameBoard::ShowArrows() {
  while (arrows->ChildCount()) arrows->Child(0).Destroy();
  const rules::GameEngine& engine = *GetTable().gameEngine;
  for (int square = 1; square <= engine.GetTotalSquare(); ++square) {
    for (int seat = 0; seat < BoardGeometry::Corners; ++seat) {
      // -1 means that this seat is not carried on from this square.
      int end = engine.LandedOnArrow(seat, square);
      if (end == -1) continue;
      bool own = geometry_.KindOf(end) == BoardGeometry::Kind::kColumn;
      AddArrow(square, end, own ? SeatSprite("arrow", seat) : FindSprite("Sprites/table/arrow"));
      // An arrow outside the home columns is drawn once, in the neutral picture, so the other
      // seats need not be asked. Column arrows go on to the next seat, since each has its own end
      // and colour.
      if (!own) break;
    }
  }
}

void GameBoard::AddArrow(int from, int to, const Sprite& sprite) {
  constexpr float kSize = 34;
  Vec2 way = PlaceOf(to) - PlaceOf(from);
  Object& arrow = arrows->AddChild("arrow");
  arrow.SetSize({kSize, kSize});
  arrow.SetLocalPosition(PlaceOf(from));
  // The angle runs counterclockwise from the x axis, so the sprite has to point right when
  // unrotated. An arrow going straight up gets 90 degrees.
  arrow.SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  Image& image = arrow.Add<Image>();
  image.SetSprite(sprite);
  // Otherwise the arrow could catch taps meant for what lies beneath it.
  image.takesTouches = false;
}

void GameBoard::ShowMiddle() {
  bool cross = geometry_.IsCross();
  goals->SetActive(cross);
  backing->Get<Image>()->SetSprite(cross ? "Sprites/play/top_ludo" : "Sprites/play/top_vesko");
  middle->SetScale(cross ? 1 : 1.5f);
  Vec2 place = cross ? Vec2{0, -52} : Vec2{-60, -60};
  for (size_t corner = 0; corner < goalRecord.size(); ++corner) {
    int seat = geometry_.SeatAt(int(corner));
    goalColors[corner]->SetSprite(SeatSprite("goal", seat));
    goalRecord[corner]->SetSprite(SeatSprite("count", seat));
    goalRecord[corner]->Owner().SetLocalPosition(place);
    // A quarter turn clockwise for the next corner: on the cross (0, -52) becomes (-52, 0), then
    // (0, 52), then (52, 0). The corners must therefore be numbered clockwise from the first
    // place.
    place = {place.y, -place.x};
  }
}

// Views lie in blocks of four per seat: seat 2, pawn 3 is entry 11. The index is not checked, so
// the seat must be 0 to 3.
TokenHandler& GameBoard::Token(int seat, int token) const {
  return *tokens_[size_t(seat * kTokens + token)];
}

// Null for a seat without a player, which callers have to test before they use the pawn.
const rules::TokenData* GameBoard::Data(int seat, int token) const {
  rules::PlayerData* player = GetTable().gameData->GetPlayer(seat);
  return player ? player->GetToken(token) : nullptr;
}

// Scales cells to the board's units. On a board 600 wide with 15 cells across, a cell is 40 units,
// and (2, -3) becomes (80, -120).
Vec2 GameBoard::InUnits(Vec2 place) const {
  return place * (cells->Owner().Size().x / float(geometry_.CellsAcross()));
}
Vec2 GameBoard::PlaceOf(int square) const { return InUnits(geometry_.Place(square)); }
Vec2 GameBoard::HomeOf(int seat, int token) const {
  return InUnits(geometry_.HomeSlot(seat, token));
}

void GameBoard::ShowTokens(int seat, bool show) {
  for (int i = 0; i < kTokens; ++i) {
    const rules::TokenData* token = Data(seat, i);
    Token(seat, i).Owner().SetActive(show && token);
    if (show && token) PlaceToken(*token);
  }
  ShowGoals(seat);
  ToggleNoEntry(seat);
  ShowPairs();
  // Last, because the order is read from the positions that the steps above have set.
  SortTokens();
}

// Moves the one mark to the corner of the seat and fades it in; -1 hides it.
void GameBoard::ShowTurn(int seat) {
  constexpr float kAround = 384 / 360.f;  // of the corner's picture
  Object& mark = turnMark->Owner();
  mark.SetActive(seat != -1);
  if (seat == -1) return;
  mark.SetLocalPosition(InUnits(geometry_.HomeCentre(CornerOf(seat))));
  // The ring is a little larger than the corner it surrounds: a corner 300 units wide gets a mark
  // of 320.
  float size = InUnits({geometry_.HomeSize(), 0}).x * kAround;
  mark.SetSize({size, size});
  turnMark->SetAlpha(0);
  Fade(*turnMark, 1, 0.25f);
}

// Puts the view where the model has the pawn, without a walk. A pawn in the goal is not moved,
// since ShowPairs hides it.
void GameBoard::PlaceToken(const rules::TokenData& token) {
  TokenHandler& view = Token(token.playerIndex, token.index);
  if (token.state == rules::TokenState::Home) {
    view.SetPosition(HomeOf(token.playerIndex, token.index), true);
  } else if (token.state == rules::TokenState::Out) {
    view.SetPosition(PlaceOf(token.position));
    // The pawn was just set on the centre of the square; this makes room for others that stand
    // there.
    AdjustTokenOverlap(token.position);
  }
}

// After a capture, or when its seat is out. It goes where the rules have put it.
void GameBoard::TakeAway(const rules::TokenData& token) {
  if (token.state != rules::TokenState::Home) return PlaceToken(token);
  Token(token.playerIndex, token.index).MoveToHome(HomeOf(token.playerIndex, token.index));
}

bool GameBoard::IsOnBoard(const rules::TokenData& token) const {
  using rules::PlayerState;
  PlayerState state = GetTable().gameData->GetPlayer(token.playerIndex)->playerState;
  // Pawns of a seat that has left or finished stay visible unless the room has the Vanish rule. A
  // pawn in the goal is hidden in either case.
  bool plays = state != PlayerState::Left && state != PlayerState::Completed &&
               state != PlayerState::Partner;
  return token.state != rules::TokenState::Goal && token.IsActive() &&
         (plays || !GetTable().gameEngine->Room().Has(rules::Vanish));
}

// A pair shows as one pawn with a mark, and closes its square.
void GameBoard::ShowPairs() {
  // The blocked squares are rebuilt from the model each time, so a pair that has split up leaves
  // no mark behind.
  cells->ClearBlocked();
  for (const rules::TokenData* token : GetTable().gameData->GetTokens()) {
    TokenHandler& view = Token(token->playerIndex, token->index);
    view.ToggleDouble(token->doubled && token->partner);
    view.Owner().SetActive(IsOnBoard(*token));
    if (token->doubled) cells->Block(token->position);
    if (token->partner) Token(token->playerIndex, token->partner->index).Follow(view);
  }
}

void GameBoard::ShowGoals(int seat) {
  const rules::PlayerData* player = GetTable().gameData->GetPlayer(seat);
  // An empty seat counts as zero arrivals, which hides both its counter and its crown.
  int count = player ? player->goalCount : 0;
  Object& record = goalRecord[size_t(CornerOf(seat))]->Owner();
  record.SetActive(count > 0);
  record.GetInChildren<Label>(true)->SetText(std::to_string(count));
  Object& crown = *crowns[size_t(CornerOf(seat))];
  crown.SetActive(count == kTokens);
  crown.SetLocalPosition(InUnits(geometry_.HomeCentre(CornerOf(seat))));
}

void GameBoard::ToggleNoEntry(int seat) {
  const rules::PlayerData* player = GetTable().gameData->GetPlayer(seat);
  const rules::GameEngine& engine = *GetTable().gameEngine;
  Object& mark = *noEntries[size_t(CornerOf(seat))];
  // The column's state can depend on whether the player has captured, so this is called again
  // after each kill that is shown.
  mark.SetActive(player && !engine.Room().IsColumnOpen(player->HasKilled()));
  mark.SetLocalPosition(PlaceOf(engine.GetGoalSquareForIndex(seat)));
}

void GameBoard::AdjustTokenOverlap(int square, int front) {
  constexpr float kApart = 24, kWidest = 64;
  std::vector<const rules::TokenData*> here;
  for (const rules::TokenData* token : GetTable().gameEngine->GetTokensAtPos(square)) {
    // Inactive pawns take no place in the row, or a gap would show where nothing is drawn.
    if (token->IsActive()) here.push_back(token);
  }
  // Puts the pawns of `front` at the right end. SortTokens draws pawns of equal height from left
  // to right, so the rightmost ends up on top. With -1 the order stays as it was.
  std::ranges::stable_partition(
      here, [front](const rules::TokenData* token) { return token->playerIndex != front; });
  // Spacing shrinks as the square fills, so the row is never wider than 64. Two pawns stand 24
  // apart, at -12 and 12; four stand about 21.3 apart, from -32 to 32.
  float apart = here.size() > 1 ? std::min(kApart, kWidest / float(here.size() - 1)) : 0;
  for (size_t i = 0; i < here.size(); ++i) {
    float shift = (float(i) - float(here.size() - 1) / 2) * apart;
    Token(here[i]->playerIndex, here[i]->index).SetPosition(PlaceOf(square) + Vec2{shift, 0});
  }
}

void GameBoard::SortTokens() {
  // Sorts a copy, because Token finds the views by their index in tokens_.
  auto order = tokens_;
  std::ranges::stable_sort(order, [](const Ref<TokenHandler>& a, const Ref<TokenHandler>& b) {
    Vec2 left = a->Owner().LocalPosition(), right = b->Owner().LocalPosition();
    // Higher pawns come first and are covered by the lower ones. At equal height x decides, which
    // keeps the overlap within a shared square steady.
    return left.y != right.y ? left.y > right.y : left.x < right.x;
  });
  for (size_t i = 0; i < order.size(); ++i) order[i]->Owner().SetSiblingIndex(int(i));
}

// --- Choosing ---

void GameBoard::ActivateTokens(int index, const rules::ActiveTokens& activeTokens) {
  // With a partner's pawns the seat that is offered differs from the one that plays.
  for (const rules::MovableToken& movable : activeTokens) {
    const rules::TokenData* token = Data(index, movable.tokenIndex);
    if (!token) continue;
    // Brings the pawns on offer to the front of shared squares before they are activated, so that
    // others do not cover them.
    AdjustTokenOverlap(token->position, index);
  }
  SortTokens();
  for (const rules::MovableToken& movable : activeTokens) {
    Token(index, movable.tokenIndex).Activate(movable.moves);
  }
}

void GameBoard::EnableToken(int playerIndex, int tokenIndex, const rules::Moves& moves) {
  TokenHandler& token = Token(playerIndex, tokenIndex);
  token.Activate(moves);
  // Only a real choice needs the tooltip; with a single move the activated pawn is enough.
  if (moves.size() > 1) {
    tooltip->ShowTokenOptions(token.Owner().Position(), moves, playerIndex, tokenIndex);
  }
}

void GameBoard::DeActivateTokens(int index) {
  tooltip->HideTooltip();
  // The tooltip is closed even for an index that names no seat, but below the index would reach
  // outside tokens_.
  if (index < 0 || index > 3) return;
  // Whoever has finished first in a team chooses among the partner's.
  for (int seat : {index, GetTable().gameEngine->GetPartnerIndex(index)}) {
    for (int i = 0; i < kTokens; ++i) Token(seat, i).DeActivate();
  }
}

void GameBoard::EndTurn(int index) {
  DeActivateTokens(index);
  SeatedBoard::EndTurn(index);
}

void GameBoard::OnTouchEater() { tooltip->HideTooltip(); }

void GameBoard::ClickWhatIsNoEntry() {
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .greenBtnName = "OKAY",
                                       .heading = "KILL_TO_ENTER",
                                       .message = "SYMBOL_NOENTRY",
                                       .isGood = true});
}

// --- Moving ---

void GameBoard::MoveToken(int index, rules::TokenData& token, rules::TokenData*,
                          std::span<rules::TokenData* const> killed, int num, int start,
                          std::span<const int> path, int arrowEnd) {
  // Copies what the animation needs into plain numbers, since the callbacks run after this call
  // has returned and its spans may be gone. An empty path ends where it starts.
  Move move{.index = index,
            .playerIndex = token.playerIndex,
            .tokenIndex = token.index,
            .start = start,
            .end = path.empty() ? start : path.back(),
            .arrowEnd = arrowEnd};
  for (const rules::TokenData* victim : killed) {
    // Packs seat and pawn into one number, which ShowKill splits again: seat 2, pawn 1 is 9, and 9
    // / 4 = 2, 9 % 4 = 1.
    move.killed.push_back(victim->playerIndex * kTokens + victim->index);
  }
  // Uses the pawn's seat, whereas the dice and timer below use the seat whose turn it is. The two
  // differ when a partner's pawn is played.
  DeActivateTokens(token.playerIndex);
  if (PlayerHandler* seat = Seat(index)) {
    seat->GrayOutDice(num);
    // The player's time does not run during the walk; FinishMove starts it again.
    seat->PauseTimer();
  }
  std::vector<TokenStep> steps;
  for (int square : path) steps.push_back({PlaceOf(square)});
  TokenHandler& view = Token(move.playerIndex, move.tokenIndex);
  // The view may have been hidden by ShowPairs, and has to be visible for the walk.
  view.Owner().SetActive(true);
  view.TokenMove(steps, [this, move] {
    // Without an arrow the move is over. Otherwise the pawn first jumps to the arrow's end, and
    // only then counts as arrived.
    if (move.arrowEnd == -1) return OnArrival(move);
    Token(move.playerIndex, move.tokenIndex).ArrowJump(PlaceOf(move.arrowEnd), [this, move] {
      OnArrival(move);
    });
  });
}

void GameBoard::OnArrival(const Move& move) {
  // The table may have been left, or a seat emptied, while the pawn was on its way.
  if (GetTable().gameState == rules::GameState::InActive) return;
  const rules::TokenData* token = Data(move.playerIndex, move.tokenIndex);
  if (!token) return;
  // Visibility and pairs come first, then captures and goals, then the spreading of squares, and
  // sorting after all positions are set. FinishMove comes last, as it may hand control back to the
  // engine at once.
  ShowPairs();
  if (!move.killed.empty()) ShowKill(move);
  if (token->state == rules::TokenState::Goal) ShowGoal(move);
  // Pawns left behind on the starting square close the gap.
  AdjustTokenOverlap(move.start);
  AdjustTokenOverlap(move.end);
  // After an arrow the model has the pawn on another square than the last of its path, and that
  // one needs room too.
  if (token->position != move.end) AdjustTokenOverlap(token->position);
  SortTokens();
  FinishMove(move);
}

// Sends the captured pawns away and plays a burst of 0.58 seconds: 0.18 to grow, 0.4 to fade.
void GameBoard::ShowKill(const Move& move) {
  constexpr float kPop = 0.18f, kFade = 0.4f;
  for (int victim : move.killed) {
    const rules::TokenData* token = Data(victim / kTokens, victim % kTokens);
    if (token) TakeAway(*token);
  }
  tokenKill->SetActive(true);
  tokenKill->SetLocalPosition(PlaceOf(move.arrowEnd == -1 ? move.end : move.arrowEnd));
  tokenKill->SetScale(0.2f);
  Image& burst = *tokenKill->Get<Image>();
  // The last burst faded this same image to 0, so it must be made visible again.
  burst.SetAlpha(1);
  Sequence show;
  show.SetOwner(*this);
  show.Append(ScaleTo(*tokenKill, 1, kPop).SetEase(Ease::kOutBack));
  show.Append(Fade(burst, 0, kFade).SetEase(Ease::kInQuad));
  show.Call([mark = tokenKill] { mark->SetActive(false); });
  PlaySound("token_kill");
  ShowXp(rules::GameConfiguration::KillXp, tokenKill->Position(), move.playerIndex);
  ShowTrophy(rules::WinType::Kill, tokenKill->Position(), move.playerIndex);
  // The capture may have opened the home column of this seat.
  ToggleNoEntry(move.playerIndex);
}

// For what counts in the leaderboard event that the game belongs to.
void GameBoard::ShowTrophy(rules::WinType scored, Vec2 from, int seat) {
  constexpr float kAfterGoal = 1.5f;
  const rules::GameConfiguration& game = *GetTable().gameConfiguration;
  const rules::PlayerData& player = *GetTable().gameData->GetPlayer(seat);
  if (game.lbEventId.empty() || game.isSpectator || !player.IsOwnSeat()) return;
  bool isKill = scored == rules::WinType::Kill;
  // In an event that counts wins, a goal earns the trophy only when it completes the player. A
  // capture never counts as a win.
  bool hasWon = !isKill && game.winType == rules::WinType::Win &&
                player.playerState == rules::PlayerState::Completed;
  if (game.winType != scored && !hasWon) return;
  // A goal's trophy waits 1.5 seconds, while a capture's appears at once.
  Add<LbEventAnim>(lbEventAnim).Show(isKill, InEffects(from), isKill ? 0 : kAfterGoal);
}

void GameBoard::ShowGoal(const Move& move) {
  const rules::PlayerData& player = *GetTable().gameData->GetPlayer(move.playerIndex);
  goalParticle->Owner().SetActive(true);
  goalParticle->Play();
  PlaySound("token_home");
  ShowGoals(move.playerIndex);
  ShowXp(rules::GameConfiguration::GoalXp, goals->Position(), move.playerIndex);
  ShowTrophy(rules::WinType::Goal, goals->Position(), move.playerIndex);
  if (player.playerState == rules::PlayerState::Completed) {
    // GameHud locks the exit during the finals until the player has completed, and listens for
    // this event.
    if (player.IsOwnSeat() && GetTable().tournamentState == rules::TournamentState::Finals) {
      Raise("exit-enable", true);
    }
    Seat(move.playerIndex)->ShowRank(player.rank);
    MoveRemainingTokenHome(move.playerIndex);
  } else if (player.playerState == rules::PlayerState::Partner) {
    Seat(move.playerIndex)->ShowPartner();
    MoveRemainingTokenHome(move.playerIndex);
  }
}

void GameBoard::FinishMove(const Move& move) {
  Table& table = GetTable();
  const rules::GameConfiguration& game = *table.gameConfiguration;
  // Takes the move by value, as it may run much later. By then the table may be inactive, so that
  // is checked again before the engine hears of the move.
  auto finish = [this, move] {
    if (GetTable().gameState == rules::GameState::InActive) return;
    if (PlayerHandler* seat = Seat(move.index)) seat->ResumeTimer();
    GetTable().gameEngine->TokenMoved(move.index, move.tokenIndex);
  };
  // A result may be waiting already; first everybody sees how the last pawn came in.
  constexpr float kCelebration = 1.5f;
  auto state = table.gameData->GetPlayer(move.playerIndex)->playerState;
  if (state == rules::PlayerState::Completed || state == rules::PlayerState::Partner) {
    return table.RunInTurn(kCelebration, finish);
  }
  // In a local game every seat is played on this device, so each counts as own.
  bool own = move.index == table.gameData->selfIndex || !game.isRemoteGame;
  if (move.arrowEnd == -1 || game.isSpectator || !own) return finish();
  // The arrow gives another roll: the turn goes on when the player has seen it arrive.
  const TokenHandler& token = Token(move.playerIndex, move.tokenIndex);
  // Passes `finish` on, so the engine is told only once this animation calls it.
  Add<ExtraChance>(extraChance)
      .Show(InEffects(token.Owner().Position()), InEffects(Seat(move.index)->DicePosition()),
            finish);
}

void GameBoard::PlayerQuit(int index) {
  SeatedBoard::PlayerQuit(index);
  if (Seat(index)) MoveRemainingTokenHome(index);
}

// The rest of a seat that has finished or left.
void GameBoard::MoveRemainingTokenHome(int index) {
  for (int i = 0; i < kTokens; ++i) {
    const rules::TokenData* token = Data(index, i);
    // Pawns that have arrived or already stand at home need no new movement.
    if (!token || token->state == rules::TokenState::Goal || Token(index, i).IsAtHome()) continue;
    TakeAway(*token);
  }
  // After the moves, so that pawns of a seat that is out disappear if the room's rules want it.
  ShowPairs();
  // Others may have shared their squares.
  for (const rules::TokenData* token : GetTable().gameData->GetTokens()) {
    if (token->state == rules::TokenState::Out) AdjustTokenOverlap(token->position);
  }
}

}  // namespace game
