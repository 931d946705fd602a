#include "account/user_data_modal.h"

#include "account/user_manager.h"
#include "engine/component_type.h"

namespace game {
namespace {

const Components<UserDataModal> components;

}  // namespace

void UserDataModal::Initialize() {
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  gameCode->SetText(player->gameCode);
  coins->SetText(std::to_string(player->gold));
  gems->SetText(std::to_string(player->gems));
  OnUpdate();
}

void UserDataModal::OnUpdate() {
  if (const UserData* player = The<UserManager>().GetUser()) {
    xpBooster->SetText(std::to_string(static_cast<int64_t>(player->xpBoostTime)));
  }
}

}  // namespace game
