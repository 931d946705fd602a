/*
 * Shows the gold and gem parts of a rank's prize with shortened counts. Both start hidden, so an
 * empty list leaves nothing visible, and null entries or other currencies are skipped.
 */
#include "competitions/lb_event/rank_prize.h"

#include "engine/component_type.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<RankPrize> components;

}  // namespace

void RankPrize::Show(const wire::List<wire::Box<wire::RankReward>>& rewards) {
  gold->SetActive(false);
  gems->SetActive(false);
  for (const auto& reward : rewards) {
    if (!reward) continue;
    bool isGold = reward->type == wire::GameCurrencyType::Gold;
    if (!isGold && reward->type != wire::GameCurrencyType::Gem) continue;
    (isGold ? gold : gems)->SetActive(true);
    (isGold ? goldCount : gemCount)->SetText(NumberFormatter::ToSimpleK(double(reward->count)));
  }
}

}  // namespace game
