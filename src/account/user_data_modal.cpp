/*
 * Fills the labels from the current player: code, coins and gems once in Initialize, the booster
 * time again in each OnUpdate. Without a player the labels keep what they show.
 */
#include "account/user_data_modal.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<UserDataModal> components;

}  // namespace

void UserDataModal::Initialize() {
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  gameCode->SetText(player->gameCode);
  coins->SetText(NumberFormatter::WithThousands(player->gold));
  gems->SetText(NumberFormatter::WithThousands(player->gems));
  OnUpdate();
}

void UserDataModal::OnUpdate() {
  if (const UserData* player = The<UserManager>().GetUser()) {
    // The cast drops the fraction, so 59.9 shows as 59.
    xpBooster->SetText(std::to_string(static_cast<int64_t>(player->xpBoostTime)));
  }
}

}  // namespace game
