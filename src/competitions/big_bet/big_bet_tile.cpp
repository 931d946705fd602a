/*
 * Shows the countdown of the first big bet tier that is not over, and asks the server for news
 * once none is left. OnUpdate reads the tiers from the ConfigManager on each call, so a changed
 * config shows up without anybody telling the tile.
 */
#include "competitions/big_bet/big_bet_tile.h"

#include <algorithm>

#include "account/config_manager.h"
#include "competitions/big_bet/big_bet_tiers.h"
#include "competitions/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/yr_time.h"
#include "net/network.h"

namespace game {
namespace {

const Components<BigBetTile> components;

constexpr const char* kFetch = "fetch";
constexpr float kAskAgain = 3;
constexpr float kNextLook = 30;

}  // namespace

void BigBetTile::Initialize(bool) {
  const auto& tiers = The<ConfigManager>().GetBigBetConfig();
  // Also true for an empty list, so a tile without any config asks as well.
  bool isOver = std::ranges::all_of(tiers, [](auto& tier) { return !tier || IsOver(*tier); });
  if (isOver) Repeat(kFetch, 0, kAskAgain, [this] { GetBigBetInfo(); });
}

void BigBetTile::GetBigBetInfo() {
  if (!Network::IsConnected()) return;
  // Reached only with a connection. Without one the repeat stays alive and tries again.
  CancelRepeat(kFetch);
  Network::Send("us", "BBI");
}

// The tiers that are over come first, then those that run.
void BigBetTile::OnUpdate() {
  const auto& tiers = The<ConfigManager>().GetBigBetConfig();
  auto next = std::ranges::find_if(tiers, [](auto& tier) { return tier && !IsOver(*tier); });
  timer->SetActive(next != tiers.end());
  // OnUpdate runs again and again, so a repeat that is already going must not be started anew.
  if (next == tiers.end() && !tiers.empty() && !IsRepeating(kFetch)) {
    Repeat(kFetch, kNextLook, kAskAgain, [this] { GetBigBetInfo(); });
  }
  if (next == tiers.end()) {
    return timerInfo->SetTag(tiers.empty() ? "INFO_UNAVAILABLE" : "BIG_WIN_OVER");
  }
  // The time is set here, as IsOver counts a tier without one as over.
  const wire::BigBetTime& time = *(*next)->time;
  bool hasStarted = HasStarted(**next);
  timerInfo->SetTag(hasStarted ? "ENDS_IN" : "STARTS_IN");
  timerText->SetText(
      YRTime::FormatTime(int32_t(hasStarted ? time.playDuration : time.startDuration), 2, true));
}

void BigBetTile::OnClickBtn() {
  Click();
  modals::OpenBigBetModal();
}

}  // namespace game
