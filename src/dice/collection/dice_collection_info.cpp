/*
 * Opens the help for the collection at a given page and fills in the kill cap from the user's
 * chest data.
 */
#include "dice/collection/dice_collection_info.h"

#include "account/user_data.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/locale_manager.h"

namespace game {
namespace {

const Components<DiceCollectionInfo> components;

constexpr int kGiving = 3;

}  // namespace

void DiceCollectionInfo::Initialize(int page) {
  // Callers count from 1, so page 3 is passed on as 2.
  PagedHelp::Initialize(page - 1, page == kGiving);
  killCount->SetText(std::to_string(CurrentUser().GetChestData().ChestKillMaxCap) + " " +
                     characters::Upper(Localized("KILLS")));
}

}  // namespace game
