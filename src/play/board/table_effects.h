#pragma once

#include <functional>
#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"

namespace game {

using namespace engine;

// Experience that a player got: it shows where it was earned, then flies to the seat.
class GameXp : public Component {
 public:
  // Places are the parent's. While the player's booster runs, what it adds shows below.
  void Show(int xp, Vec2 from, Vec2 to, bool own);

 private:
  Ref<Label> count, boosterXp;
  Ref<Object> booster;

 public:
  static constexpr auto scene =
      Scene(Needs<&GameXp::count>, Needs<&GameXp::booster>, Needs<&GameXp::boosterXp>);
};

// The die that a pawn got from an arrow: it flies to the player's seat, and only then the turn goes
// on.
class ExtraChance : public Component {
 public:
  void Show(Vec2 from, Vec2 to, std::function<void()> landed);

 private:
  Ref<Image> diceFace;
  Ref<Particles> particles;

 public:
  static constexpr auto scene =
      Scene(Needs<&ExtraChance::diceFace>, Needs<&ExtraChance::particles>);
};

// A gift on its way from one seat to another.
class GiftFlight : public Component {
 public:
  void Show(const Sprite& gift, Vec2 from, Vec2 to, std::function<void()> landed);

 private:
  Ref<Image> picture;
  Ref<Particles> particles;

 public:
  static constexpr auto scene = Scene(Needs<&GiftFlight::picture>, Needs<&GiftFlight::particles>);
};

// The trophy that a player scores for a leaderboard event, over the square where that happened.
class LbEventAnim : public Component {
 public:
  // The place is the parent's.
  void Show(bool isKill, Vec2 from, float delay);

 private:
  Ref<Image> trophy;

 public:
  static constexpr auto scene = Scene(Needs<&LbEventAnim::trophy>);
};

// Says across the board who has won.
class GameEndBanner : public Component {
 public:
  void Show(const std::string& text, bool won);

 private:
  Ref<Image> ribbon;
  Ref<Label> text;
  Ref<Object> rays;
  Ref<Particles> confetti;

 public:
  static constexpr auto scene = Scene(Needs<&GameEndBanner::ribbon>, Needs<&GameEndBanner::text>,
                                      Needs<&GameEndBanner::rays>, Needs<&GameEndBanner::confetti>);
};

}  // namespace game
