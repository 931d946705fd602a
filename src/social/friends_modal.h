#pragma once

#include <string>
#include <vector>

#include "engine/label.h"
#include "foundation/base_modal.h"

namespace game {

enum class FriendsModalType { Benefits = 0, Permission = 1, FbInviteShare = 2 };

// Stands in for the list of friends until the player is logged in with them: why to do so, a
// request for the missing permission, or other ways to invite.
class FriendsModal : public BaseModal {
 public:
  void InitViaType(FriendsModalType type, const std::string& headingTag);
  void Initialize(FriendsModalType type, const std::string& tag) { InitViaType(type, tag); }

 private:
  Ref<Label> heading;
  std::vector<Ref<Object>> pages;  // by FriendsModalType

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&FriendsModal::heading>, Needs<&FriendsModal::pages>);
};

}  // namespace game
