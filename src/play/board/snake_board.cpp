/*
 * Draws a game of snakes and ladders and reports finished moves to the engine. OnStart makes the
 * pawns, Initialize resets them for a game, and ShowTokens puts a pawn where the token data says.
 * MoveToken turns a path of squares into steps for the pawn; when these are done, OnArrival
 * resumes the timer that MoveToken paused, lets the table read its queue again and tells the
 * engine.
 */
#include "play/board/snake_board.h"

#include "foundation/audio_manager.h"
#include "play/board/seat_look.h"
#include "rules/game_engine.h"
#include "rules/snake/snake_rules.h"
#include "table/table.h"

namespace game {
namespace {

const Components<SnakeBoard> components;

constexpr TokenHandler::Widths kWidths{.track = 76, .home = 70, .ready = 86};

}  // namespace

void SnakeBoard::OnStart() {
  for (size_t seat = 0; seat < tokens_.size(); ++seat) {
    Object& token = Instantiate(tokenPrefab, tokens.get());
    tokens_[seat] = token.Get<TokenHandler>();
    tokens_[seat]->onRide = [this](const TokenStep& ride) { ShowRide(ride); };
    token.SetActive(false);
  }
  effect->Owner().SetActive(false);
  rideEmoji->Owner().SetActive(false);
  SeatedBoard::OnStart();
}

void SnakeBoard::OnLayout() {
  SeatedBoard::OnLayout();
  // Only the height follows seat 0, so this comes after the base layout, which may move the seats.
  homes->SetLocalPosition({homes->LocalPosition().x, seats[0]->Owner().LocalPosition().y});
}

int SnakeBoard::CornerOf(int seat) const { return seat == ViewingSeat() ? 0 : 2; }

Image& SnakeBoard::HomeOf(int seat) const { return *homeSpots[seat == ViewingSeat() ? 0 : 1]; }

void SnakeBoard::Initialize() {
  geometry_ = BoardGeometry(wire::GameType::SnakeAndLadder, wire::RoomType::Classic, 0);
  effect->Owner().SetActive(false);
  for (int seat = 0; seat < int(tokens_.size()); ++seat) {
    tokens_[size_t(seat)]->StopAllMovement();
    tokens_[size_t(seat)]->Initialize(seat, 0, kWidths);
  }
  // Nobody's place has no colour.
  for (auto& spot : homeSpots) spot->SetGrey(true);
  // ShowTokens takes the grey off for a seat with a player, so the greying must come before the
  // seats are shown.
  ShowSeats();
}

// Null for a seat without a player. PlaceToken doesn't check for that, so its callers must.
const rules::TokenData* SnakeBoard::Data(int seat) const {
  rules::PlayerData* player = GetTable().gameData->GetPlayer(seat);
  return player ? player->GetToken(0) : nullptr;
}

Vec2 SnakeBoard::PlaceOf(int square) const {
  // The geometry counts in cells, and the width of tokens gives the size of one: 10 cells across a
  // width of 700 make 70 each, so a place of 2.5 lands at 175.
  return geometry_.Place(square) * (tokens->Size().x / float(geometry_.CellsAcross()));
}

void SnakeBoard::ShowTokens(int seat, bool show) {
  tokens_[size_t(seat)]->Owner().SetActive(show && Data(seat));
  if (!show || !Data(seat)) return;
  HomeOf(seat).SetSprite(SeatSprite("start", seat));
  HomeOf(seat).SetGrey(false);
  PlaceToken(seat);
}

void SnakeBoard::PlaceToken(int seat) {
  const rules::TokenData& token = *Data(seat);
  TokenHandler& view = *tokens_[size_t(seat)];
  view.Owner().SetActive(token.state != rules::TokenState::Goal);
  if (token.state == rules::TokenState::Home) {
    // The spot need not share a parent with the pawns, so its position is converted to the space
    // of tokens.
    view.SetPosition(tokens->ToLocal(HomeOf(seat).Owner().Position()), true);
  } else {
    view.SetPosition(PlaceOf(token.position));
    AdjustTokenOverlap();
  }
}

void SnakeBoard::AdjustTokenOverlap() {
  constexpr float kApart = 36;
  std::vector<const rules::TokenData*> out;
  for (int seat = 0; seat < int(tokens_.size()); ++seat) {
    const rules::TokenData* token = Data(seat);
    if (token && token->state == rules::TokenState::Out) out.push_back(token);
  }
  bool together = out.size() == 2 && out[0]->position == out[1]->position;
  // Two pawns on one square go to -18 and +18 from its middle. Otherwise aside is 0, which also
  // brings a pawn back to the middle once the other has left.
  float aside = together ? -kApart / 2 : 0;
  for (const rules::TokenData* token : out) {
    tokens_[size_t(token->playerIndex)]->SetPosition(PlaceOf(token->position) + Vec2{aside, 0});
    aside = -aside;
  }
}

void SnakeBoard::MoveToken(int index, rules::TokenData& token, int num, int,
                           std::span<const int> path, std::span<const rules::Ride> snakes,
                           std::span<const rules::Ride> ladders) {
  std::vector<TokenStep> steps;
  for (size_t i = 0; i < path.size(); ++i) {
    TokenStep step{PlaceOf(path[i]), TokenStep::kHop};
    // A step is a hop unless the rules find a ride there; if both lists matched, the ladder would
    // win.
    if (rules::snake::IsRide(path, i, snakes)) step.way = TokenStep::kSnake;
    if (rules::snake::IsRide(path, i, ladders)) step.way = TokenStep::kLadder;
    steps.push_back(step);
  }
  if (PlayerHandler* seat = Seat(index)) {
    seat->GrayOutDice(num);
    seat->PauseTimer();
  }
  bool atGoal = !path.empty() && path.back() == rules::snake::GoalEnd;
  // The token's index is copied, since the callback may run after this call has ended and must not
  // hold on to token.
  tokens_[size_t(token.playerIndex)]->TokenMove(
      steps, [this, index, id = token.index, atGoal] { OnArrival(index, id, atGoal); });
}

void SnakeBoard::ShowRide(const TokenStep& ride) {
  KillTweens(*rideEmoji);  // a ladder may lead to a snake
  Object& emoji = rideEmoji->Owner();
  bool snake = ride.way == TokenStep::kSnake;
  rideEmoji->SetSprite(snake ? "Sprites/Emoji/e_8" : "Sprites/Emoji/e_11");
  rideEmoji->SetAlpha(1);
  emoji.SetActive(true);
  emoji.SetLocalPosition(ride.place + Vec2{0, 118});
  emoji.SetScale(0.2f);
  Sequence show;
  // The sequence belongs to rideEmoji, so that KillTweens above can stop it at the next ride. It
  // lasts 0.25 + 0.75 + 1 = 2 seconds.
  show.SetOwner(*rideEmoji);
  show.Append(ScaleTo(emoji, 1, 0.25f).SetEase(Ease::kOutBack)).Wait(0.75f);
  show.Append(ScaleTo(emoji, 0.1f, 1)).Join(Fade(*rideEmoji, 0, 1));
  show.Call([&emoji] { emoji.SetActive(false); });
}

void SnakeBoard::OnArrival(int index, int tokenIndex, bool atGoal) {
  constexpr float kCelebration = 1;
  Table& table = GetTable();
  // Once the game is inactive, a late pawn changes nothing: no timer, no queue, no word to the
  // engine.
  if (table.gameState == rules::GameState::InActive) return;
  AdjustTokenOverlap();
  if (PlayerHandler* seat = Seat(index)) seat->ResumeTimer();
  if (atGoal) {
    effect->Owner().SetActive(true);
    effect->Play();
    PlaySound("token_home");
    // The queue waits a second for the celebration, while the engine hears of the move at once.
    After(kCelebration, [&table] { table.readQueue = true; });
  } else {
    table.readQueue = true;
  }
  table.gameEngine->TokenMoved(index, tokenIndex);
}

}  // namespace game
