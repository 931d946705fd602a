/*
 * Runs one pawn: its size, face, highlight and animated ways over the board. Activate stores the
 * moves on offer and lights the pawn up; a tap then goes straight to the rules when there is one
 * move, or through the shared tooltip when there are several. TokenMove, ArrowJump and MoveToHome
 * all start with Begin, which stops whatever was running, and finish through End. The board place
 * is animated on the owner, while hops, bobbing and tumbling are animated on the body inside it,
 * so the two can run together. The seat and widths given to Initialize feed the sprites and sizes.
 */
#include "play/board/token_handler.h"

#include "foundation/audio_manager.h"
#include "play/board/seat_look.h"
#include "play/board/tooltip.h"
#include "rules/game_engine.h"
#include "table/table.h"

namespace game {
namespace {

const Components<TokenHandler> components;

constexpr float kLayoutWidth = 100;
constexpr float kHop = 0.15f;
constexpr float kLongHop = 0.225f;  // over large squares
constexpr float kRide = 0.9f;
constexpr float kJumpHeight = 34;
// Indexed by Mood, so the order has to follow that enum: kWow is 3 and picks "_wow".
constexpr std::string_view kMoods[] = {"_calm", "_happy", "_joy", "_wow", "_sad", "_ready"};

}  // namespace

void TokenHandler::OnCreated() {
  boost->Owner().SetActive(false);
  halo->Owner().SetActive(false);
  ToggleDouble(false);
}

void TokenHandler::Initialize(int playerIndex, int tokenIndex, const Widths& widths) {
  playerIndex_ = playerIndex;
  tokenIndex_ = tokenIndex;
  widths_ = widths;
  doubled->SetSprite(SeatSprite("pawn", playerIndex, "_calm"));
  // Comes last because it draws the calm face and the resting size from the seat and widths just
  // stored.
  DeActivate();
}

void TokenHandler::ShowMood(Mood mood) {
  tokenColour->SetSprite(SeatSprite("pawn", playerIndex_, kMoods[int(mood)]));
}

void TokenHandler::Resize(float width, float seconds) {
  // An older scaling would keep pulling towards its own size, so it ends before the new one is
  // set. A width of 56 becomes a scale of 0.56.
  scaling_.Kill();
  scaling_ = {};
  float scale = width / kLayoutWidth;
  if (seconds > 0) {
    scaling_ = ScaleTo(Owner(), scale, seconds).SetEase(Ease::kOutBack);
  } else {
    Owner().SetScale(scale);
  }
}

void TokenHandler::ToggleDouble(bool show) {
  doubled->Owner().SetActive(show);
  pair->SetActive(show);
}

// --- Choosing ---

void TokenHandler::Activate(const rules::Moves& moves) {
  moves_ = moves;
  ToggleHighlight(true);
}

void TokenHandler::DeActivate() {
  moves_.clear();
  ToggleHighlight(false);
}

void TokenHandler::ToggleHighlight(bool enable) {
  tokenButton->SetEnabled(enable);
  tokenButton->Owner().SetActive(enable);
  // Ends the pulse and bobbing of an earlier call, whose handles are overwritten below.
  StopBobbing();
  halo->Owner().SetActive(enable);
  ShowMood(enable ? Mood::kReady : Mood::kCalm);
  // Growing to the ready width takes 0.2 seconds; going back to the home or track width is
  // immediate.
  Resize(enable ? widths_.ready : atHome_ ? widths_.home : widths_.track, enable ? 0.2f : 0);
  if (!enable) return;
  halo->Owner().SetScale(0.94f);
  pulse_ = ScaleTo(halo->Owner(), 1.06f, 0.4f).SetEase(Ease::kInOutSine).SetLoops(-1, Loop::kYoyo);
  bobbing_ = MoveLocalY(*body, 9, 0.4f).SetEase(Ease::kInOutSine).SetLoops(-1, Loop::kYoyo);
}

void TokenHandler::StopBobbing() {
  pulse_.Kill();
  bobbing_.Kill();
  // Killing the bobbing can leave the body halfway up, so it is put back by hand.
  body->SetLocalPosition({});
}

void TokenHandler::TokenClicked() {
  Table& table = TableOf(*this);
  if (table.gameState == wire::GameState::InActive || moves_.empty()) return;
  if (moves_.size() > 1) {
    if (table.tooltip) {
      table.tooltip->ShowTokenOptions(Owner().Position(), moves_, playerIndex_, tokenIndex_);
    }
    return;
  }
  if (table.tooltip) table.tooltip->HideTooltip();
  // With a single move there is nothing to ask, so its die is played at once.
  table.gameEngine->TokenClicked(playerIndex_, tokenIndex_, moves_.front().num);
}

// --- Moving ---

void TokenHandler::SetPosition(Vec2 place, bool atHome) {
  Owner().SetLocalPosition(place);
  atHome_ = atHome;
  // A pawn that can be chosen keeps its ready width; DeActivate later picks the resting one from
  // atHome_.
  if (moves_.empty()) Resize(atHome ? widths_.home : widths_.track);
}

Sequence TokenHandler::Begin(Mood mood) {
  // Has to come first: it calls End, which would undo the mood and the boost set below.
  StopAllMovement();
  ShowMood(mood);
  boost->Owner().SetActive(true);
  Owner().SetSiblingIndex(INT32_MAX);
  Sequence way;
  way.SetOwner(*this);
  // Kept so that StopAllMovement can kill the way the caller is about to fill.
  movement_ = way;
  return way;
}

void TokenHandler::End() {
  boost->Owner().SetActive(false);
  ShowMood(Mood::kCalm);
}

void TokenHandler::TokenMove(std::span<const TokenStep> steps, std::function<void()> done) {
  Sequence way = Begin(Mood::kHappy);
  // Leaving home, the pawn shrinks to the track width while it hops, by default from 72 to 56.
  if (atHome_) {
    atHome_ = false;
    Resize(widths_.track, kHop);
  }
  for (size_t i = 0; i < steps.size(); ++i) {
    // What is about to carry the pawn off is heard while it still hops there.
    auto next = i + 1 < steps.size() ? steps[i + 1].way : TokenStep::kHop;
    // For a hop followed by a snake, the sound is queued before that hop and so starts along with
    // it. The last step has no next one and adds no sound.
    if (next != TokenStep::kHop) {
      way.Call([next] { PlaySound(next == TokenStep::kSnake ? "snake" : "ladder"); });
    }
    if (steps[i].way == TokenStep::kHop) {
      AppendHop(way, steps[i].place);
    } else {
      AppendRide(way, steps[i]);
    }
  }
  way.OnComplete([this, done = std::move(done)] {
    // Before done, which may start another movement whose mood and boost must not be reset
    // afterwards.
    End();
    PunchScale(*body, {0.16f, -0.16f}, 0.25f, 2);
    if (done) done();
  });
}

void TokenHandler::AppendHop(Sequence& way, Vec2 place) {
  // At the default track width of 56 a hop takes 0.15 seconds; above 70 it takes 0.225.
  float seconds = widths_.track > 70 ? kLongHop : kHop;
  way.Append(MoveLocal(Owner(), place, seconds).SetEase(Ease::kLinear));
  // Up in the first half and down in the second, so the body lands just as the owner arrives.
  way.Join(
      MoveLocalY(*body, kJumpHeight, seconds / 2).SetEase(Ease::kOutQuad).SetLoops(2, Loop::kYoyo));
  way.Call([] { PlaySound("token_move"); });
}

void TokenHandler::AppendRide(Sequence& way, const TokenStep& step) {
  bool snake = step.way == TokenStep::kSnake;
  // Queued, so that onRide and the face come when the ride begins and not while the way is being
  // built. The step is copied because the caller's span may be gone by then.
  way.Call([this, snake, step] {
    if (onRide) onRide(step);
    ShowMood(snake ? Mood::kWow : Mood::kJoy);
  });
  way.Append(
      MoveLocal(Owner(), step.place, kRide).SetEase(snake ? Ease::kInOutQuad : Ease::kLinear));
  if (snake) {
    // Six swings of a sixth fill the ride exactly, and an even number brings the body back
    // upright. The twelve bounces on a ladder work the same way.
    way.Join(RotateTo(*body, 14, kRide / 6).SetEase(Ease::kInOutSine).SetLoops(6, Loop::kYoyo));
  } else {
    way.Join(MoveLocalY(*body, 14, kRide / 12).SetEase(Ease::kOutQuad).SetLoops(12, Loop::kYoyo));
  }
}

void TokenHandler::ArrowJump(Vec2 end, std::function<void()> done) {
  float scale = widths_.track / kLayoutWidth;
  Sequence way = Begin(Mood::kWow);
  way.Call([] { PlaySound("swoosh"); });
  way.Append(ScaleTo(Owner(), 0, 0.2f).SetEase(Ease::kInBack));
  // The pawn changes place while its scale is 0, so the leap itself is not seen.
  way.Call([this, end] { Owner().SetLocalPosition(end); });
  way.Append(ScaleTo(Owner(), scale, 0.25f).SetEase(Ease::kOutBack));
  way.OnComplete([this, done = std::move(done)] {
    End();
    if (done) done();
  });
}

void TokenHandler::MoveToHome(Vec2 place) {
  constexpr float kShock = 0.5f, kFlight = 0.75f;
  Sequence way = Begin(Mood::kSad);
  // Set at the start, so IsAtHome already answers true during the flight.
  atHome_ = true;
  // Knocked aside, and then head over heels.
  way.Append(MoveLocal(*body, {-36, 16}, 0.16f).SetEase(Ease::kOutBack));
  way.Join(RotateTo(*body, 24, 0.16f));
  // The knock ends at 0.16 seconds, the flight starts at 0.5 and ends at 1.25. The body rises for
  // the first half of it and drops back to its origin in the second.
  way.Insert(kShock, MoveLocal(Owner(), place, kFlight).SetEase(Ease::kOutQuad));
  way.Insert(kShock, ScaleTo(Owner(), widths_.home / kLayoutWidth, kFlight));
  way.Insert(kShock, RotateTo(*body, 360, kFlight, true));
  way.Insert(kShock, MoveLocal(*body, {-18, 100}, kFlight / 2));
  way.Insert(kShock + kFlight / 2, MoveLocal(*body, {}, kFlight / 2).SetEase(Ease::kInQuad));
  way.OnComplete([this] {
    // End leaves the rotation alone, so what the tumbling added is cleared here.
    body->SetRotation(0);
    End();
  });
}

void TokenHandler::StopAllMovement() {
  movement_.Kill();
  StopBobbing();
  // Catches tweens on the body that no field holds, such as the punch after TokenMove. A punch cut
  // short would leave it squashed, hence the scale of 1 below.
  KillTweens(*body);
  body->SetLocalPosition({});
  body->SetRotation(0);
  body->SetScale(1);
  End();
}

}  // namespace game
