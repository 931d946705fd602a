/*
 * Dresses a reward card from one table. The currency picks a row, the row gives the picture and
 * the colour, and the amount becomes a time or a number.
 */
#include "economy/chest_card.h"

#include "engine/component_type.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "wire/common.h"

namespace game {
namespace {

const Components<ChestCard> components;

using Type = wire::GameCurrencyType;

// What lies on the card, and the card's colour. The last row is for all that is not listed.
struct Look {
  Type currency;
  const char* picture;
  const char* card;
};
// The search in LookOf has no other end than the None row, so that row must stay and must stay
// last.
constexpr Look kLooks[] = {
    {Type::Gold, "currency/coin_pile", "gold"},
    {Type::Gem, "currency/gem_pile", "blue"},
    {Type::Boost, "currency/boost", "violet"},
    {Type::Chest, "chests/chest_8", "violet"},
    {Type::Miner, "currency/miner", "green"},
    {Type::Shovel, "currency/shovel", "green"},
    {Type::Pickaxe, "currency/pickaxe", "green"},
    {Type::KillChestBooster, "chance/boost_kill", "red"},
    {Type::GoalChestBooster, "chance/boost_goal", "green"},
    {Type::KillAndGoalChestBooster, "look/token_3", "red"},
    {Type::ClubPoints, "currency/club_points", "red"},
    {Type::SpecialEventPrimaryAmmo, "currency/ammo", "red"},
    {Type::None, "currency/card", "violet"},
};

const Look& LookOf(Type currency) {
  // A currency without a row, such as ItemDice, runs on to the None row and gets the violet card.
  const Look* look = kLooks;
  while (look->currency != currency && look->currency != Type::None) ++look;
  return *look;
}

}  // namespace

void ChestCard::Initialize(wire::GameCurrencyType currency, int64_t amount) {
  const Look& look = LookOf(currency);
  icon->SetSprite(std::string("Sprites/") + look.picture);
  card->SetSprite(std::string("Sprites/look/reward_") + look.card);
  // A boost comes in seconds and is written as a time; everything else gets a plus sign and a
  // shortened number.
  count->SetText(currency == Type::Boost
                     ? YRTime::FormatTime(static_cast<int32_t>(amount), 1, false)
                     : "+" + NumberFormatter::ToSimpleK(static_cast<double>(amount)));
}

}  // namespace game
