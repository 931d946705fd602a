/*
 * Shows one island as locked or owned, with its picture, its daily gem rate and its swinging
 * miners. Load comes first, since it stores the name from which the rate is worked out, and it
 * leaves the island locked. UpdateState then switches the look and restarts or rests the miners,
 * depending on how full the user's tub is. BuyAnim only plays the change and leaves the state to
 * UpdateState.
 */
#include "economy/islands/island.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "engine/component_type.h"
#include "engine/resources.h"
#include "wire/economy/gem_island.h"

namespace game {
namespace {

const Components<Island> components;

constexpr float kMinutesADay = 1440;

// Gems a minute of one tool.
float RateOf(const wire::OrderedMap<int32_t, wire::Box<wire::MiningRate>>& levels) {
  // Only the entry for level 1 counts. A missing or empty one gives 0, so that tool adds nothing.
  const auto* first = levels.Get(1);
  return first && *first ? (*first)->rate : 0;
}

int GemsADay(const std::string& name) {
  const wire::GemIslandConfig& config = The<ConfigManager>().GetGemIslandConfig();
  const auto* cost = config.islands.Get(name);
  if (!cost || !*cost) return 0;
  float rate = float((*cost)->miners) * RateOf(config.miners) +
               float((*cost)->pickaxes) * RateOf(config.pickaxes) +
               float((*cost)->shovels) * RateOf(config.shovels);
  // With one miner at 0.01 gems a minute and no other tool, 1440 * 0.01 = 14.4 is cut to 14, then
  // raised to minGemsPerDay if that is more. An unknown island has returned 0 above, without this
  // minimum.
  return std::max(int(kMinutesADay * rate), int(config.minGemsPerDay));
}

}  // namespace

void Island::Load(const std::string& name) {
  name_ = name;
  nameText->SetText(name);
  // The first islands are always there.
  std::string file = name;
  // The unsigned char matters: tolower is undefined for negative values, which a plain char can
  // hold.
  std::ranges::transform(file, file.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  if (resources::IsSafeName(file)) {
    // When no picture is found the spinner stays, until SetIslandImage is called with one.
    if (Sprite picture = FindSprite("Sprites/chance/island_" + file)) SetIslandImage(picture);
  }
  SetGemRateText();
  UpdateState(false);
}

void Island::SetIslandImage(const Sprite& picture) {
  spinner->SetActive(false);
  islandImage->SetSprite(picture);
}

void Island::SetGemRateText() {
  gemRateText->SetTag("GEMS_PER_DAY", {{"VAL", std::to_string(GemsADay(name_))}});
}

void Island::UpdateState(bool isPurchased) {
  islandImage->SetGrey(!isPurchased);
  lockIcon->SetActive(!isPurchased);
  for (auto& miner : miners) miner->SetActive(isPurchased);
  // Old swings end before new ones start, so repeated calls don't pile up tweens on the same
  // miner.
  StopMiners();
  if (!isPurchased) return;
  // A reference, so the cap below is written back to the user's own data.
  wire::GemIslandData& tub = CurrentUser().gemIslandData;
  if (tub.fillCount >= float(tub.maxGemMiningCap)) {
    tub.fillCount = float(tub.maxGemMiningCap);
    return;  // no room for more
  }
  // A loop lasts twice this time: 0.68 s for the first miner, 0.78 s for the second.
  float seconds = 0.34f;
  for (auto& miner : miners) {
    Sequence swing;
    swing.Append(RotateTo(*miner, 9, seconds).SetEase(Ease::kOutQuad));
    swing.Append(RotateTo(*miner, -5, seconds / 2).SetEase(Ease::kInQuad));
    swing.Append(RotateTo(*miner, 0, seconds / 2));
    swing.SetLoops(-1);
    work_.push_back(swing);
    seconds += 0.05f;  // not in step
  }
}

void Island::StopMiners() {
  for (Tween& swing : std::exchange(work_, {})) swing.Kill();
  // A killed swing can leave a miner tilted, so each is set upright.
  for (auto& miner : miners) miner->SetRotation(0);
}

void Island::BuyAnim() {
  constexpr float kSeconds = 0.3f;
  // IsLocked reads this icon, so the island counts as locked again until the animation ends, 0.6 s
  // later.
  lockIcon->SetActive(true);
  lockIcon->SetScale(1);
  Sequence open;
  open.Append(PunchRotation(*lockIcon, 14, kSeconds, 6));
  open.Append(ScaleTo(*lockIcon, 0, kSeconds).SetEase(Ease::kInBack));
  open.OnComplete([this] {
    lockIcon->SetActive(false);
    // Back to full size while hidden, or a later UpdateState(false) would show a lock of size 0.
    lockIcon->SetScale(1);
  });
  glow->SetScale(0);
  Sequence().Append(ScaleTo(*glow, 1, kSeconds)).Wait(1).Append(ScaleTo(*glow, 0, kSeconds));
  for (auto& miner : miners) {
    Vec2 size = miner->Scale();
    miner->SetScale(0);
    ScaleTo(*miner, size, 0.5f).SetEase(Ease::kOutBack).SetDelay(kSeconds);
  }
}

}  // namespace game
