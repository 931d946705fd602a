/*
 * Answers questions about bets, free undos, club points and room names from the arguments alone.
 * Where a lookup finds nothing, the result is 0, false or "none" rather than an error.
 */
#include "play/start/start_rules.h"

#include <algorithm>

#include "account/user_data.h"
#include "rules/game_configuration.h"
#include "wire/account/ad_rules.h"
#include "wire/social/club_config.h"

namespace game {

int GetMaxUsableBetIndex(const std::vector<int64_t>& bets, int64_t gold, int maxBetAmountPercent) {
  // Dividing first drops the remainder: 1050 gold at 50 percent gives 500, not 525. It also keeps
  // the product small for large amounts.
  int64_t most = gold / 100 * maxBetAmountPercent;
  // The bets must ascend. With {100, 500, 1000} and a limit of 500 the first too high is at 2, so
  // the result is 1. An empty list or a first bet above the limit gives 0, so 0 doesn't prove that
  // a bet is affordable.
  auto tooHigh = std::ranges::find_if(bets, [&](int64_t bet) { return bet > most; });
  return std::max(int(tooHigh - bets.begin()) - 1, 0);
}

bool CanEarnFreeUndo(const UserData& player, const wire::FreeUndoAdsConfig& ads,
                     wire::GameMode mode) {
  return player.freeUndoAdsEnabled && player.xp >= ads.minXP && player.freeUndoCount >= 1 &&
         !player.purchasedThisSession &&
         player.freeUndoCountForSession < ads.maxAllowedPerSession &&
         rules::GameConfiguration{.gameMode = mode}.IsModeAllowedForFreeUndo(ads.allowedGameModes);
}

bool IsFreeUndoOffered(const UserData& player, const wire::FreeUndoAdsConfig& ads,
                       wire::GameMode mode) {
  const int32_t* group = player.experimentData.Get("FUXP");
  return group && (*group == 1 || *group == 3 || *group == 4) && CanEarnFreeUndo(player, ads, mode);
}

int GetClubPoints(const UserData& player, const wire::ClubLeagueConfig& config, int64_t bet,
                  int entry) {
  if (!player.clubData || player.clubData->clubCode.empty()) return 0;
  // The table is keyed by the bet as text, so a bet of 500 looks up "500".
  const auto* points = config.clubPoints.Get(std::to_string(bet));
  return points && entry >= 0 && entry < std::ssize(*points) ? (*points)[entry] : 0;
}

std::string GetRoomWord(wire::RoomType room) {
  constexpr const char* kWords[] = {"none",  "classic",   "quick",      "master",
                                    "arrow", "veskolong", "quickarrow", "quickclassic"};
  // The words must stay in the order of the enum's values. As an unsigned index a negative value
  // becomes huge, so one comparison covers both ends.
  auto index = size_t(room);
  return index < std::size(kWords) ? kWords[index] : kWords[0];
}

}  // namespace game
