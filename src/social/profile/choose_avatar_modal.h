#pragma once

#include <string>
#include <vector>

#include "foundation/base_modal.h"
#include "foundation/widgets/button_toggler.h"
#include "social/avatar_button.h"

namespace game {

// Lets players choose a picture: their own from the social network, or one of the game's.
class ChooseAvatarModal : public BaseModal {
 public:
  void Initialize();
  void OnSave();

  void OnCreated() override;

 private:
  void SelectAvatar(const std::string& avatarId);

  Ref<Object> avatarContainer;
  Template avatarPrefab;
  Ref<AvatarPicture> chosen;
  Ref<ButtonToggler> saveBtn;
  std::vector<Ref<AvatarButton>> buttons_;
  std::string selectedAvatarId_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ChooseAvatarModal::avatarContainer>,
            Needs<&ChooseAvatarModal::avatarPrefab>, Needs<&ChooseAvatarModal::chosen>,
            Needs<&ChooseAvatarModal::saveBtn>, Tap<&ChooseAvatarModal::OnSave>);
};

}  // namespace game
