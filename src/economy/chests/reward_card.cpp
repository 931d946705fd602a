/*
 * Fills a card with a prize. Show sends dices to ShowDice; for other types it takes name, picture
 * and colour from the table kKinds and the amount from AmountOf. Ammunition of an event first gets
 * the general look, which ShowAmmo then replaces as far as the event brings its own.
 */
#include "economy/chests/reward_card.h"

#include "account/config_manager.h"
#include "account/user_data.h"
#include "engine/bundle.h"
#include "engine/component_type.h"
#include "engine/resources.h"
#include "foundation/asset_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "wire/competitions/special_event.h"
#include "wire/economy/chest.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<RewardCard> components;

using Type = wire::GameCurrencyType;

// How a type looks on its card. `card` is the end of a sprite's name: "gold" becomes
// "Sprites/look/reward_gold".
struct Kind {
  Type type;
  const char* name;  // a tag
  const char* picture;
  const char* card;
};
constexpr Kind kKinds[] = {
    {Type::Gold, "COINS", "currency/coin_pile", "gold"},
    {Type::Gem, "GEMS", "currency/gem", "blue"},
    {Type::Boost, "XP_BOOSTER", "currency/boost", "green"},
    {Type::Chest, "MAGIC_CHEST", "chests/chest_8", "gold"},
    {Type::Card, "MAGIC_PICK", "currency/card", "violet"},
    {Type::Miner, "MINER", "currency/miner", "green"},
    {Type::Shovel, "SHOVEL", "currency/shovel", "green"},
    {Type::Pickaxe, "PICKAXE", "currency/pickaxe", "green"},
    {Type::ChestAd, "EXTRA_DICE_CARD", "look/ad_card", "green"},
    {Type::KillChestBooster, "KILL_BOOSTERS", "chance/boost_kill", "red"},
    {Type::GoalChestBooster, "GOAL_BOOSTERS", "chance/boost_goal", "green"},
    {Type::KillAndGoalChestBooster, "CHEST_BOOSTERS", "look/token_3", "red"},
    {Type::ClubPoints, "CLUB_POINT", "currency/club_points", "red"},
    {Type::SpecialEventPrimaryAmmo, "AMMO", "currency/ammo", "red"},
};

}  // namespace

// The id becomes part of a path, so one that IsSafeName refuses ends here with an empty sprite.
// The id "12" looks for "Sprites/NewDices/dice12_face" first, and the AssetManager is asked only
// when that is not found.
Sprite DiceFace(const std::string& diceId) {
  if (!resources::IsSafeName(diceId)) return {};
  Sprite own = FindSprite("Sprites/NewDices/dice" + diceId + "_face");
  return own ? own : The<AssetManager>().FindDiceFace(diceId);
}

void ShowAmmoPicture(Image& picture, const std::string& bundleID) {
  The<AssetManager>().GetSpecialEventMaterials(
      bundleID, {picture, [&picture](const AssetManager::BundlePointer& materials) {
                   // Materials that are null and materials without the icon both end in an empty
                   // sprite, so the picture is not touched.
                   Sprite ammo = materials ? materials->FindSprite("primary_ammo_icon") : Sprite();
                   if (ammo) picture.SetSprite(ammo);
                 }});
}

std::string RewardCard::AmountOf(const wire::ChestRewardData& reward) {
  const UserData& user = CurrentUser();
  switch (reward.type) {
    case Type::ChestAd:
      return "";
    case Type::Boost:
      return YRTime::FormatTime(reward.count, 1, false);
    // For these two boosters the card tells the player's multiplier and not the count of the
    // reward: a killBoosterMul of 2 gives "2x".
    case Type::KillChestBooster:
      return std::to_string(user.killBoosterMul) + "x";
    case Type::GoalChestBooster:
      return std::to_string(user.goalBoosterMul) + "x";
    case Type::ClubPoints:
    case Type::SpecialEventPrimaryAmmo:
      return "+" + std::to_string(reward.count);
    default:
      return "+" + NumberFormatter::ToSimpleK(double(reward.count));
  }
}

void RewardCard::SetColor(const std::string& color) {
  if (card) card->SetSprite("Sprites/look/reward_" + color);
}

void RewardCard::Show(const wire::ChestRewardData& reward) {
  bool isDice = reward.type == Type::ItemDice;
  detail->Owner().SetActive(isDice);
  if (isDice) return ShowDice(reward);
  for (const Kind& kind : kKinds) {
    // A type without a row keeps the name and picture that the card had, but still gets its amount
    // below.
    if (kind.type != reward.type) continue;
    type->SetTag(kind.name);
    icon->SetSprite("Sprites/" + std::string(kind.picture));
    SetColor(kind.card);
  }
  // Must follow the loop, which would otherwise overwrite the event's own name with the general
  // one.
  if (reward.type == Type::SpecialEventPrimaryAmmo) ShowAmmo(reward.specialEventId);
  count->SetText(AmountOf(reward));
}

// Each event has its own, and tells it once it is downloaded.
void RewardCard::ShowAmmo(const std::string& eventId) {
  constexpr std::string_view kName = "PRIMARY_AMMO";
  const auto* config = The<ConfigManager>().GetSpecialEventConfig();
  const auto* event = config ? config->events.Get(eventId) : nullptr;
  if (!event || !*event) return;
  const std::string& bundleID = (*event)->bundleID;
  std::string name = The<LocaleManager>().GetEventLocaleString(bundleID, kName);
  // Getting the key itself back counts as having no word for it, so the name from kKinds stays.
  if (name != kName) type->SetText(name);
  ShowAmmoPicture(*icon, bundleID);
}

void RewardCard::ShowBack(bool isShown) {
  if (back) back->SetActive(isShown);
}

void RewardCard::ShowDice(const wire::ChestRewardData& reward) {
  SetColor("violet");
  // Without a face the old picture stays, while name, face number and count are still set; a count
  // of 2 reads "x 2".
  if (Sprite face = DiceFace(reward.diceId)) icon->SetSprite(face);
  type->SetTag(The<ConfigManager>().GetDiceCollectionInfo(reward.diceId).diceName);
  detail->SetText("(" + Localized("FACE") + " " + std::to_string(reward.faceId) + ")");
  count->SetText("x " + std::to_string(reward.count));
}

}  // namespace game
