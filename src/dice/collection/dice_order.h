#pragma once

#include <string>
#include <vector>

#include "account/new_dice_info_type.h"
#include "account/user_data.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_value.h"

// Which dice a page of the collection shows, and in which order.
namespace game {

// The copies of all faces that making it costs; 0 for a dice that can't be made.
int CraftRequirement(const wire::DiceCollectionConfig& config, const std::string& craftDice);

// What the player owns of a dice.
wire::DiceValue ValueOf(const UserData& user, const std::string& dice);

// Whether so many copies of each face are left over, beyond the one that the player keeps. Nothing
// is made from nothing.
bool CanSpare(const UserData& user, const std::string& dice, int sets);

// Ready ones first, then those that are complete, then those that have come far, then the locked
// ones as they will unlock. Dice that were just made come before other made ones.
std::vector<std::string> SortedDice(const wire::DiceCollectionConfig& config, const UserData& user,
                                    NewDiceInfoType type);

// Marks of dice that the player has not looked at yet.
bool IsNewDice(const std::string& dice, NewDiceInfoType type);
void SetNewDice(const std::string& dice, bool isNew);

}  // namespace game
