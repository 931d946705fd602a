/*
 * Fills the rows of a reward's contents and fits the window to them. Each helper sets a row's
 * text, shows or hides the row and returns 1 or 0, and the sum gives the height.
 */
#include "economy/reward_info_pop_up.h"

#include "account/user_data.h"
#include "economy/chests/reward_card.h"
#include "engine/component_type.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<RewardInfoPopUp> components;

constexpr float kRowHeight = 100;

std::string Short(int64_t amount) {
  return NumberFormatter::ToSimpleK(static_cast<double>(amount));
}

}  // namespace

void RewardInfoPopUp::Initialize(int64_t coinMax, int64_t coinMin, int gemMax, int gemMin,
                                 int diceMax, int diceMin, int cp, int ammo) {
  const UserData& player = CurrentUser();
  bool hasEvent = !player.activeSpecialEvents.empty();
  int rows = ShowRange(*coinContainer, *coinVal, coinMax, coinMin) +
             ShowRange(*gemContainer, *gemVal, gemMax, gemMin) +
             ShowRange(*diceContainer, *diceVal, diceMax, diceMin) +
             ShowAmount(*cpContainer, *cpVal, player.clubData ? cp : 0) +
             ShowAmount(*ammoContainer, *ammoVal, hasEvent ? ammo : 0);
  // The picture belongs to the event's bundle, so without an event it is left alone, and its row
  // is hidden as well.
  for (const auto& [bundleID, events] : player.activeSpecialEvents) {
    if (ammo != 0) ShowAmmoPicture(*ammoImg, bundleID);
  }
  // Three visible rows make a height of 300; the width stays.
  container->SetSize({container->Size().x, kRowHeight * static_cast<float>(rows)});
}

int RewardInfoPopUp::ShowRange(Object& row, Label& value, int64_t most, int64_t least) {
  std::string high = Short(most), low = Short(least);
  // The shortened texts are compared, not the amounts, so two amounts that shorten alike appear
  // once. "5" and "20" give "5-20".
  value.SetText(high == low ? high : high + "-" + low);
  row.SetActive(high != "0");
  return high != "0";
}

int RewardInfoPopUp::ShowAmount(Object& row, Label& value, int amount) {
  value.SetText(std::to_string(amount));
  row.SetActive(amount != 0);
  return amount != 0;
}

}  // namespace game
