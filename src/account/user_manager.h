#pragma once

#include <cstdint>
#include <memory>

#include "account/user_data.h"
#include "foundation/singleton.h"

namespace game {

enum class LoginType : int32_t { Guest = 0, Social = 1 };

// The state of the current login.
class UserManager : public Singleton<UserManager> {
 public:
  // None before the server has told about the player.
  std::unique_ptr<UserData> userData;
  LoginType loginType = LoginType::Guest;

  void SetLoginType(LoginType type) { loginType = type; }
  // Whether the social network may be left out of a social login.
  bool ShouldBypassFbAuth() const;
  // Whether the player has a social login; with `checkUser`, by what the server says.
  bool IsFbConnected(bool checkUser) const;
  // Whether the social login must be renewed.
  bool RefreshFbToken() const;
  // Counts once in a run.
  void LogSessionStart();

 private:
  bool sessionStartLogged_ = false;
};

}  // namespace game
