/*
 * Answers what the player owns of a dice, what crafting costs and in which order a page lists its
 * dice. The order comes from a tuple per dice, compared from left to right: the first number is
 * the group, and the rest rank dice inside it, negated where more should come first. Marks for new
 * dice live in the local preferences, and they also affect the order of crafted dice.
 */
#include "dice/collection/dice_order.h"

#include <algorithm>
#include <tuple>

#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"

namespace game {
namespace {

using wire::DiceValue;

template <class List>
bool Has(const List& list, const std::string& id) {
  return std::ranges::find(list, id) != list.end();
}

std::string KeyOf(std::string_view prefix, const std::string& dice) {
  // The user's id is part of the key, so players who share a device keep separate marks.
  return std::string(prefix) + dice + "::" + CurrentUser().id;
}

// Smaller comes first.
using Place = std::tuple<int, int, int, std::string>;

Place PlaceOfBasic(const UserData& user, const std::string& id, const wire::NewDice* info) {
  DiceValue value = ValueOf(user, id);
  // Locked dice come last, by rising xp and then by name. Among unfinished ones, 5 faces found
  // gives -5 and comes before 3 faces with -3, when their sets are equal.
  if (value.Packed() == 0) return {3, info ? info->xp : 0, 0, info ? info->diceName : ""};
  if (Has(user.readyBasicDices, id)) return {0, 0, 0, ""};
  if (value.IsCollected()) return {1, 0, 0, ""};
  return {2, -value.Sets(), -value.FacesFound(), ""};
}

Place PlaceOfCraft(const wire::DiceCollectionConfig& config, const UserData& user,
                   const std::string& id, const wire::NewDice* info) {
  int cost = CraftRequirement(config, id);
  // Costs of 5 and 3 become -5 and -3, so the dearer dice stands first. Dice not made yet are
  // ranked by the sets owned of their basic dice.
  if (Has(user.readyCraftDices, id)) return {0, -cost, 0, ""};
  bool isMade = user.IsCraftDicePresent(id);
  if (isMade) return {IsNewDice(id, NewDiceInfoType::Craft) ? 1 : 2, -cost, 0, ""};
  return {3, info ? -ValueOf(user, info->baseDice).Sets() : 0, 0, ""};
}

}  // namespace

DiceValue ValueOf(const UserData& user, const std::string& dice) {
  const int64_t* value = user.myDices.Get(dice);
  return DiceValue(value ? *value : 0);
}

bool CanSpare(const UserData& user, const std::string& dice, int sets) {
  // The comparison is strict because one set is kept: 3 sets can pay 2, but not 3. A cost of 0,
  // which CraftRequirement gives for an unknown dice, is refused.
  return sets > 0 && ValueOf(user, dice).Sets() > sets;
}

int CraftRequirement(const wire::DiceCollectionConfig& config, const std::string& craftDice) {
  const auto* info = config.craftDices.Get(craftDice);
  const auto* options = info && *info ? config.craft.Get((*info)->baseDice) : nullptr;
  if (!options) return 0;
  auto option = std::ranges::find(*options, craftDice, &wire::CraftOptions::craftDiceId);
  return option == options->end() ? 0 : option->count;
}

std::vector<std::string> SortedDice(const wire::DiceCollectionConfig& config, const UserData& user,
                                    NewDiceInfoType type) {
  std::vector<std::string> ids;
  if (type == NewDiceInfoType::Special) {
    // Special dice keep the user's own order and are not ranked.
    for (const auto& id : user.specialDices) ids.push_back(id);
    return ids;
  }
  bool isCraft = type == NewDiceInfoType::Craft;
  const auto& known = isCraft ? config.craftDices : config.basicDices;
  std::vector<std::pair<Place, std::string>> places;
  for (const auto& [id, info] : known) {
    if (type == NewDiceInfoType::Request && !user.myDices.contains(id)) continue;
    places.emplace_back(
        isCraft ? PlaceOfCraft(config, user, id, info.get()) : PlaceOfBasic(user, id, info.get()),
        id);
  }
  // Compares places alone, so dice with equal places stay in the order of the config.
  std::ranges::stable_sort(places, {}, &std::pair<Place, std::string>::first);
  for (const auto& [place, id] : places) ids.push_back(id);
  return ids;
}

bool IsNewDice(const std::string& dice, NewDiceInfoType type) {
  bool isCraft = type == NewDiceInfoType::Craft;
  return YRPlayerPrefs::GetBool(
      KeyOf(isCraft ? Prefs::NewDiceCard : Prefs::NewBasicDiceCard, dice));
}

void SetNewDice(const std::string& dice, bool isNew) {
  // Setting marks a craft dice only. Clearing removes both kinds of mark, so the caller need not
  // know which one was set.
  if (isNew) return YRPlayerPrefs::SetBool(KeyOf(Prefs::NewDiceCard, dice), true);
  for (auto prefix : {Prefs::NewDiceCard, Prefs::NewBasicDiceCard}) {
    std::string key = KeyOf(prefix, dice);
    if (YRPlayerPrefs::HasKey(key)) YRPlayerPrefs::DeleteKey(key);
  }
}

}  // namespace game
