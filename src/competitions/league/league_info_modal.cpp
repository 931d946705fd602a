/*
 * Fills one table with coin prizes and one with gem prizes, a row for each league from Bronze to
 * Ruby, with the amounts taken from LeagueManager.
 */
#include "competitions/league/league_info_modal.h"

#include "competitions/league/league_rules.h"
#include "competitions/league_manager.h"
#include "engine/component_type.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<LeagueInfoModal, LeaguePrizeRow> components;

// Matched by index to the labels in groups, so the third label shows place 10. The loop stops at
// the shorter of the two.
constexpr int kPlaces[] = {1, 2, 10};

}  // namespace

void LeaguePrizeRow::Show(wire::League league, wire::GameCurrencyType type) {
  badge->SetSprite(LeagueBadge(league));
  text->SetText(LeagueText(league));
  for (size_t i = 0; i < groups.size() && i < std::size(kPlaces); ++i) {
    int64_t prize = The<LeagueManager>().GetReward(type, league, kPlaces[i]);
    groups[i]->SetText(NumberFormatter::ToSimpleK(double(prize)));
  }
}

void LeagueInfoModal::Initialize() {
  PagedHelp::Initialize(0);
  ShowPrizes(*coinPrizes, wire::GameCurrencyType::Gold);
  ShowPrizes(*gemPrizes, wire::GameCurrencyType::Gem);
}

void LeagueInfoModal::ShowPrizes(Object& table, wire::GameCurrencyType type) {
  // Without this, a second Initialize would add its rows to the old ones.
  table.DestroyChildren();
  for (int league = int(wire::League::Bronze); league <= int(wire::League::Ruby); ++league) {
    Instantiate(prizeRow, &table).Get<LeaguePrizeRow>()->Show(wire::League(league), type);
  }
}

}  // namespace game
