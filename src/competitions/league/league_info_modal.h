#pragma once

#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/paged_help.h"
#include "wire/competitions/league.h"

namespace game {

// What some places of a league win.
class LeaguePrizeRow : public Component {
 public:
  void Show(wire::League league, wire::GameCurrencyType type);

 private:
  Ref<Image> badge;
  Ref<Label> text;
  std::vector<Ref<Label>> groups;  // for the first, the second and the tenth

 public:
  static constexpr auto scene = Scene(Needs<&LeaguePrizeRow::badge>, Needs<&LeaguePrizeRow::text>,
                                      Needs<&LeaguePrizeRow::groups>);
};

// The rules of the league, and its prizes in coins and in gems.
class LeagueInfoModal : public PagedHelp {
 public:
  void Initialize();

 private:
  void ShowPrizes(Object& table, wire::GameCurrencyType type);

  Ref<Object> coinPrizes, gemPrizes;
  Template prizeRow;

 public:
  static constexpr auto scene =
      Scene(Extends<PagedHelp>, Needs<&LeagueInfoModal::coinPrizes>,
            Needs<&LeagueInfoModal::gemPrizes>, Needs<&LeagueInfoModal::prizeRow>);
};

}  // namespace game
