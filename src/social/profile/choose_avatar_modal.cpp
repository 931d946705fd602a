/*
 * Offers pictures to choose from and keeps the id of the selected one. The buttons are made at the
 * first Initialize and used again later; each opening starts from the player's present picture. A
 * tap comes in as "avatar-tap" and runs through SelectAvatar, like the first selection. OnSave
 * hands the choice to ProfileManager and raises "update-selfavatar", on which an open ProfileModal
 * redraws its picture.
 */
#include "social/profile/choose_avatar_modal.h"

#include "account/user_data.h"
#include "engine/component_type.h"
#include "engine/resources.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/profile_manager.h"
#include "wire/account/documents.h"
#include "wire/account/profile.h"
#include "wire/formatter.h"

namespace game {
namespace {

const Components<ChooseAvatarModal> components;

}  // namespace

void ChooseAvatarModal::OnCreated() {
  ListenWhileShown("avatar-tap", this, &ChooseAvatarModal::SelectAvatar);
}

void ChooseAvatarModal::Initialize() {
  const UserData& user = CurrentUser();
  if (buttons_.empty()) {
    wire::AvatarsList list;
    // A missing file counts as an empty list, which leaves only the player's own picture.
    wire::FromJson(resources::Read("Config/avatars").value_or("{}"), list);
    // The social-network id doubles as the avatar id of the player's own picture.
    if (!user.fbid.empty()) list.avatars.insert(list.avatars.begin(), user.fbid);
    for (const std::string& id : list.avatars) {
      buttons_.push_back(Instantiate(avatarPrefab, avatarContainer.get()).Get<AvatarButton>());
      buttons_.back()->Initialise(id);
    }
  }
  SelectAvatar(user.GetAvatarId());
}

void ChooseAvatarModal::SelectAvatar(const std::string& avatarId) {
  selectedAvatarId_ = avatarId;
  chosen->SetAvatarId(avatarId);
  for (auto& button : buttons_) button->ToggleSelection(button->GetAvatarId() == avatarId);
  // Compared with the stored picture, so going back to it leaves nothing to save.
  saveBtn->Toggle(avatarId != CurrentUser().GetAvatarId());
}

void ChooseAvatarModal::OnSave() {
  Click();
  if (modals::CanShowNetworkError(true)) return;
  auto tell = [](const std::string& id) {
    Network::Send("us", "AC", wire::AvatarChange{.avatarId = id});
  };
  The<ProfileManager>().ChangeOwn(&UserData::avatarId, selectedAvatarId_, tell);
  CloseModal(false);
  Raise("update-selfavatar");
}

}  // namespace game
