/*
 * Plays a chest from its fall to its closing, as steps of currState_ that callers and finished
 * tweens push on. The sequence in motion_ moves the body, and its callbacks start the next step or
 * mark the chest as ready for it. The end of the swelling and the arrival of the rewards can come
 * in either order, and the later of the two bursts the chest open. From then on each Reveal lets
 * one card out through cardOut. StartFall resets the state, so the same object can serve for the
 * next chest.
 */
#include "economy/chests/chest.h"

#include <utility>

#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "table/game_manager.h"

namespace game {
namespace {

const Components<Chest> components;

constexpr float kFallHeight = 1100;
// Until the player is told that the server takes its time.
constexpr float kPatience = 1.5f;

}  // namespace

std::string WinnersChest(int64_t entry) {
  constexpr std::pair<int, const char*> kByEntry[] = {
      {25'000, "royal"}, {10'000, "ruby"}, {5'000, "chest_2"}, {2'000, "silver"}};
  // The first match wins, so the table must run from high to low: 7'000 fails at 25'000 and 10'000
  // and gets chest_2, while 1'999 ends up with bronze.
  for (const auto& [least, name] : kByEntry) {
    if (entry >= least) return std::string("chests/") + name;
  }
  return "chests/bronze";
}

std::string ChestPicture(wire::ChestType type, int number) {
  using enum wire::ChestType;
  constexpr std::pair<wire::ChestType, const char*> kByType[] = {
      {KillChest, "chest_1"},      {GoalChest, "chest_2"},       {VaultChest, "chest_5"},
      {NewbieRedChest, "chest_6"}, {NewbieBlueChest, "chest_7"}, {NewbiePurpleChest, "chest_8"},
      {SpecialEventChest, "royal"}};
  std::string own = "chests/chest_" + std::to_string(number);
  // Looked up with the folder but returned without it, because StartFall puts "Sprites/" in front.
  if (FindSprite("Sprites/" + own)) return own;
  if (type == TournamentChest) {
    const GameManager& games = The<GameManager>();
    int rank = games.Bracket().selfRank;
    // The entry matters for first place only; without a configuration it counts as 0, which gives
    // bronze.
    if (rank != 1) return rank == 2 ? "chests/metal" : "chests/wood";
    return WinnersChest(games.gameConfiguration ? games.gameConfiguration->roomCost : 0);
  }
  for (const auto& [each, name] : kByType) {
    if (each == type) return std::string("chests/") + name;
  }
  return "chests/wood";
}

// --- It comes ---

void Chest::StartFall(const std::string& picture) {
  chestClose->SetSprite("Sprites/" + picture);
  chestOpen->SetSprite("Sprites/" + picture + "_open");
  chestClose->Owner().SetActive(true);
  chestOpen->Owner().SetActive(false);
  beam->SetActive(false);
  spinner->SetActive(false);
  flash->SetAlpha(0);
  SetLight(0, 0);
  currState_ = State::kFalling;
  // A flag left from the chest before would let OnSwollen burst this one before its rewards are
  // there.
  rewardReady_ = isFast_ = false;
  isRested_ = true;
  // A pause still running from before would cut the fresh 1.2 seconds to 0.9 when it ends.
  CancelAfter(pause_);
  pauseTenths_ = 12;
  motion_.Kill();
  KillTweens(*body);
  body->SetRotation(7);
  body->SetScale({0.94f, 1.08f});
  body->SetLocalPosition(rest_ + Vec2{0, kFallHeight});
  Sequence fall;
  fall.Append(MoveLocalY(*body, rest_.y, 0.4f).SetEase(Ease::kInQuad));
  fall.Join(RotateTo(*body, 0, 0.4f).SetEase(Ease::kInQuad));
  fall.Call([this] { Land(); });
  fall.Append(ScaleTo(*body, {1.2f, 0.74f}, 0.07f));
  fall.Append(ScaleTo(*body, {0.93f, 1.1f}, 0.11f));
  fall.Append(ScaleTo(*body, 1, 0.14f));
  // Something stirs in there.
  fall.Wait(0.18f).Append(PunchRotation(*body, 4, 0.45f, 5));
  fall.OnComplete([this] {
    if (currState_ == State::kFalling) currState_ = State::kReady;
  });
  motion_ = fall;
}

void Chest::Land() {
  PlaySound("chest_land");
  for (auto& cloud : dust) cloud->Play();
}

// --- It opens ---

void Chest::SetLight(float strength, float seconds) {
  // Running fades have to go first, or they would write over the strength set here.
  if (seconds <= 0) {
    KillTweens(*seam);
    KillTweens(*leak);
    seam->SetAlpha(strength);
    leak->SetAlpha(strength);
    return;
  }
  Fade(*seam, strength, seconds).SetEase(Ease::kOutQuad);
  Fade(*leak, strength, seconds).SetEase(Ease::kInQuad);
  ScaleTo(seam->Owner(), {1.05f, 1}, seconds);
  ScaleTo(leak->Owner(), 1, seconds).SetEase(Ease::kInQuad);
}

void Chest::StartPreReveal(bool isFast) {
  constexpr float kGrowth = 0.28f;
  // A tap can cut the fall short in the air, before the sequence has called Land. At the resting
  // height that call is over, so sound and dust don't come twice.
  if (currState_ == State::kFalling && body->LocalPosition().y > rest_.y) Land();
  currState_ = State::kPreReveal;
  motion_.Kill();
  body->SetLocalPosition(rest_);
  body->SetRotation(0);
  int shakes = isFast ? 4 : 16;
  seam->Owner().SetScale({0.2f, 0.4f});
  leak->Owner().SetScale({0.7f, 0.2f});
  // Close to the sum of the shakes below: 16 of them take 1.1 seconds and the light 1.09; 4 take
  // 0.26 and the light 0.27.
  SetLight(1, 0.068f * float(shakes));
  if (!isFast) PlaySound("chest_rise");
  Sequence swelling;
  for (int i = 1; i <= shakes; ++i) {
    // Shakes get quicker, wider and larger: of 16 the first takes 0.0875 seconds with a turn of
    // about 1, the last 0.05 seconds with a turn of 7 at 1.28 times the size.
    float progress = float(i) / float(shakes), seconds = 0.09f - 0.04f * progress;
    float turn = 1 + 6 * progress * progress, size = 1 + kGrowth * progress;
    swelling.Append(RotateTo(*body, i % 2 ? turn : -turn, seconds).SetEase(Ease::kInOutSine));
    swelling.Join(ScaleTo(*body, {size * (1 + 0.03f * progress), size}, seconds));
  }
  swelling.OnComplete([this] { OnSwollen(); });
  motion_ = swelling;
}

void Chest::OnSwollen() {
  if (rewardReady_) return BurstOpen();
  currState_ = State::kWaiting;
  Sequence trembling;
  trembling.Append(RotateTo(*body, -4, 0.05f)).Append(RotateTo(*body, 4, 0.05f));
  trembling.SetLoops(-1);
  motion_ = trembling;
  After(kPatience, [this] { spinner->SetActive(currState_ == State::kWaiting); });
}

void Chest::SetRewardReady() {
  // While the chest still falls or swells only the flag is set, and OnSwollen finds it.
  rewardReady_ = true;
  if (currState_ == State::kWaiting) BurstOpen();
}

// It holds its breath, and then there is nothing but light.
void Chest::BurstOpen() {
  motion_.Kill();
  // Leaving kWaiting keeps a second SetRewardReady from bursting the chest again.
  currState_ = State::kShowing;
  spinner->SetActive(false);
  Sequence breath;
  breath.Append(RotateTo(*body, 0, 0.06f));
  breath.Join(ScaleTo(*body, {1.42f, 0.98f}, 0.11f));
  breath.OnComplete([this] {
    PlaySound("open_box");
    SetLight(0, 0);
    chestClose->Owner().SetActive(false);
    chestOpen->Owner().SetActive(true);
    burst->Play();
    flash->SetAlpha(1);
    flash->Owner().SetScale(0.3f);
    ScaleTo(flash->Owner(), 1, 0.3f).SetEase(Ease::kOutCubic);
    Fade(*flash, 0, 0.5f).SetEase(Ease::kInQuad);
    beam->SetActive(true);
    beam->SetScale({0.4f, 0});
    ScaleTo(*beam, 1, 0.35f).SetEase(Ease::kOutBack);
    Reveal();
  });
  motion_ = breath;
}

void Chest::Reveal() {
  currState_ = State::kShowing;
  Sequence pop;
  pop.Append(ScaleTo(*body, {0.92f, 1.14f}, isFast_ ? 0.07f : 0.14f));
  // The card leaves when the stretch is at its highest, not when the pop is over.
  pop.Call([this] {
    PlaySound("card_pop");
    if (cardOut) cardOut();
  });
  pop.Append(ScaleTo(*body, 1, 0.35f).SetEase(Ease::kOutBack));
  pop.OnComplete([this] {
    if (currState_ == State::kShowing) currState_ = State::kNextReady;
  });
  motion_ = pop;
}

void Chest::PlayRevealAgain() {
  motion_.Kill();
  body->SetScale({1.16f, 0.8f});
  Reveal();
}

void Chest::CloseChest() {
  ScaleTo(*beam, {0.3f, 0}, 0.2f).OnComplete([this] { beam->SetActive(false); });
  motion_.Kill();
  Sequence shut;
  shut.Wait(0.15f).Append(ScaleTo(*body, {1.12f, 0.8f}, 0.08f));
  shut.Call([this] {
    chestClose->Owner().SetActive(true);
    chestOpen->Owner().SetActive(false);
  });
  shut.Append(ScaleTo(*body, 1, 0.3f).SetEase(Ease::kOutBack));
  shut.OnComplete([this] { currState_ = State::kClose; });
  motion_ = shut;
}

bool Chest::IsTapable() {
  if (!isRested_) return false;
  // An accepted tap in any state but the two ready ones marks a player in a hurry, and that holds
  // until the next StartFall. Accepting also starts the pause, so this must be asked just once for
  // each tap.
  isFast_ |= currState_ != State::kReady && currState_ != State::kNextReady;
  isRested_ = false;
  // The pauses last 1.2, 0.9 and then 0.6 seconds, where they stay, since 6 is not above 6.
  pause_ = After(float(pauseTenths_) / 10, [this] {
    isRested_ = true;
    if (pauseTenths_ > 6) pauseTenths_ -= 3;
  });
  return true;
}

}  // namespace game
