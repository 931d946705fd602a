#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/image.h"
#include "engine/tween.h"
#include "foundation/fps_boost.h"
#include "rules/moves.h"

namespace game {

using namespace engine;

// One square of a pawn's way.
struct TokenStep {
  enum Way { kHop, kSnake, kLadder };
  Vec2 place;  // below the pawn's parent
  Way way = kHop;
  bool operator==(const TokenStep&) const = default;
};

// A pawn. The board says where it stands and what it does; it tells the rules when it is chosen.
class TokenHandler : public Component {
 public:
  // How wide it is where; its layout is 100 wide.
  struct Widths {
    float track = 56, home = 72, ready = 92;
  };

  std::function<void(const TokenStep&)> onRide;  // one begins

  void Initialize(int playerIndex, int tokenIndex, const Widths& widths);
  int PlayerIndex() const { return playerIndex_; }
  bool IsAtHome() const { return atHome_; }
  // A carried pawn is where the leading one is, though nobody sees it.
  void Follow(const TokenHandler& leader) {
    SetPosition(leader.Owner().LocalPosition(), leader.atHome_);
  }

  void ToggleDouble(bool show);
  // The player can choose it, with these dice.
  void Activate(const rules::Moves& moves);
  void DeActivate();
  void TokenClicked();

  // At once.
  void SetPosition(Vec2 place, bool atHome = false);
  // Goes square by square, then calls back. Whoever wants it elsewhere meanwhile stops it first.
  void TokenMove(std::span<const TokenStep> steps, std::function<void()> done);
  // Vanishes into an arrow and comes out at its end.
  void ArrowJump(Vec2 end, std::function<void()> done);
  // After a capture, or when its seat is out.
  void MoveToHome(Vec2 place);
  // Where it is; nobody is called back.
  void StopAllMovement();

  void OnCreated() override;

 private:
  enum class Mood { kCalm, kHappy, kJoy, kWow, kSad, kReady };
  void ShowMood(Mood mood);
  void Resize(float width, float seconds = 0);
  void ToggleHighlight(bool enable);
  void StopBobbing();
  Sequence Begin(Mood mood);
  void End();
  void AppendHop(Sequence& way, Vec2 place);
  void AppendRide(Sequence& way, const TokenStep& step);

  Ref<Image> tokenColour, shadow, halo;
  Ref<Object> body;    // leaves the board when the pawn jumps
  Ref<Image> doubled;  // the other pawn of a pair
  Ref<Object> pair;    // says that it is one
  Ref<Button> tokenButton;
  Ref<FPSBoost> boost;
  int playerIndex_ = 0;
  int tokenIndex_ = 0;
  Widths widths_;
  bool atHome_ = true;
  rules::Moves moves_;
  Tween movement_, scaling_, bobbing_, pulse_;

 public:
  static constexpr auto scene =
      Scene(Needs<&TokenHandler::tokenColour>, Needs<&TokenHandler::shadow>,
            Needs<&TokenHandler::halo>, Needs<&TokenHandler::body>, Needs<&TokenHandler::doubled>,
            Needs<&TokenHandler::pair>, Needs<&TokenHandler::tokenButton>,
            Needs<&TokenHandler::boost>, Tap<&TokenHandler::TokenClicked>);
};

}  // namespace game
