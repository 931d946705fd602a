/*
 * Plays the short effects over the table: things that fly from one place to another, a trophy that
 * rises, and the banner at the end. Each Show fills in the pictures, puts its object at the start
 * and sets the tweens going. All but the banner destroy their object when they are done, so they
 * need a new one for each Show. The die and the gift call landed on arrival, which lets the caller
 * go on from there.
 */
#include "play/board/table_effects.h"

#include "account/user_manager.h"
#include "economy/chests/reward_card.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"

namespace game {
namespace {

const Components<GameXp, ExtraChance, GiftFlight, LbEventAnim, GameEndBanner> components;

const UserData* Player() { return The<UserManager>().GetUser(); }

// Along a curve that rises above both ends, or sinks below them.
Tween FlyTo(Object& object, Vec2 from, Vec2 to, float height, float seconds) {
  // Both functions outlive this call and need the same number, so they share its ownership.
  auto progress = std::make_shared<float>(0);
  auto show = [&object, from, to, height, progress](float t) {
    *progress = t;
    // The added height is 0 at both ends and greatest half-way: for a height of 130, 4 * 130 * 0.5
    // * 0.5 = 130.
    object.SetLocalPosition(Lerp(from, to, t) + Vec2{0, 4 * height * t * (1 - t)});
  };
  return Change(
             object, [progress] { return *progress; }, show, 1, seconds)
      .SetEase(Ease::kInOutSine);
}

}  // namespace

void GameXp::Show(int xp, Vec2 from, Vec2 to, bool own) {
  constexpr float kPop = 0.25f, kStay = 1, kFlight = 1;
  const UserData* player = Player();
  // The booster is read from this device's user, so it says nothing about the XP of others.
  bool boosted = own && player && player->xpBoostTime > 0;
  count->SetText(std::to_string(xp) + " XP");
  booster->SetActive(boosted);
  // The first label has the plain XP and this one only the extra: 20 XP with a multiplier of 3 add
  // 40.
  if (boosted) boosterXp->SetText(std::to_string(xp * (player->xpMul - 1)) + " XP");
  booster->SetScale(0);
  Object& self = Owner();
  self.SetLocalPosition(from);
  self.SetScale(0.3f);
  Sequence show;
  show.SetOwner(*this);
  show.Append(ScaleTo(self, 1, kPop).SetEase(Ease::kOutBack));
  // The wait makes up the rest of kStay: two pops of 0.25 and 0.5 of waiting are 1 second before
  // the flight. An inactive booster is scaled too, so the timing is the same without one.
  show.Append(ScaleTo(*booster, 1, kPop).SetEase(Ease::kOutBack)).Wait(kStay - 2 * kPop);
  show.Append(MoveLocal(self, to, kFlight).SetEase(Ease::kInOutQuad));
  show.Join(ScaleTo(self, 0.6f, kFlight));
  show.OnComplete([&self] { self.Destroy(); });
}

void ExtraChance::Show(Vec2 from, Vec2 to, std::function<void()> landed) {
  constexpr float kFlight = 1, kBurst = 0.5f;
  const UserData* player = Player();
  // Without a user or a picture for the die, the image keeps the sprite it has.
  if (Sprite face = player ? DiceFace(player->activeDice) : Sprite()) diceFace->SetSprite(face);
  Object& self = Owner();
  self.SetLocalPosition(from);
  Sequence flight;
  // The steeper the way, the wider the curve.
  flight.Append(FlyTo(self, from, to, (from.y - to.y) / 2, kFlight).SetEase(Ease::kLinear));
  // The die doubles in size up to the middle of the flight and shrinks back by its end, as if it
  // came closer.
  flight.Insert(0, ScaleTo(self, 2, kFlight / 2).SetEase(Ease::kOutCubic));
  flight.Insert(kFlight / 2, ScaleTo(self, 1, kFlight / 2).SetEase(Ease::kInCubic));
  flight.OnComplete([this, landed = std::move(landed)] {
    diceFace->Owner().SetActive(false);
    particles->Play();
    // Only the face is hidden at first, because the object must stay for the particles. The
    // caller's landed doesn't wait for them.
    After(kBurst, [this] { Owner().Destroy(); });
    landed();
  });
}

void GiftFlight::Show(const Sprite& gift, Vec2 from, Vec2 to, std::function<void()> landed) {
  constexpr float kPop = 0.35f, kStay = 0.4f, kFlight = 0.8f;
  picture->SetSprite(gift);
  Object& self = Owner();
  self.SetLocalPosition(from);
  self.SetScale(0.2f);
  Sequence flight;
  flight.SetOwner(*this);
  flight.Append(ScaleTo(self, 1, kPop).SetEase(Ease::kOutBack)).Wait(kStay);
  flight.Call([this] { particles->Play(); });
  flight.Append(FlyTo(self, from, to, 130, kFlight));
  flight.Join(ScaleTo(self, 0.4f, kFlight).SetEase(Ease::kInQuad));
  flight.Join(RotateTo(self, -360, kFlight, true));
  flight.OnComplete([&self, landed = std::move(landed)] {
    landed();
    self.Destroy();
  });
  PlaySound("swoosh");
}

void LbEventAnim::Show(bool isKill, Vec2 from, float delay) {
  constexpr float kPop = 0.3f, kRise = 0.7f, kHeight = 130;
  trophy->SetSprite(isKill ? "Sprites/competitions/kind_kill" : "Sprites/competitions/kind_goal");
  Object& self = Owner();
  self.SetLocalPosition(from);
  self.SetScale(0);
  Sequence flight;
  flight.SetOwner(*this);
  // At scale 0 the trophy can't be seen, so nothing shows during the delay.
  flight.Wait(delay).Append(ScaleTo(self, 1, kPop).SetEase(Ease::kOutBack));
  flight.Append(MoveLocalY(self, from.y + kHeight, kRise));
  flight.Join(ScaleTo(self, 0, kRise).SetEase(Ease::kInBack));
  flight.OnComplete([&self] { self.Destroy(); });
}

void GameEndBanner::Show(const std::string& words, bool won) {
  text->SetText(words);
  ribbon->SetSprite(won ? "Sprites/ui/ribbon_green" : "Sprites/ui/ribbon");
  rays->SetActive(won);
  Object& self = Owner();
  // The banner isn't destroyed, so ribbon and rays are set for both outcomes and nothing stays
  // from an earlier show.
  self.SetActive(true);
  self.SetScale(0.2f);
  ScaleTo(self, 1, 0.4f).SetEase(Ease::kOutBack);
  if (won) confetti->Play();
  PlaySound(won ? "cheer" : "swoosh");
}

}  // namespace game
