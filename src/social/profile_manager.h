#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>

#include "foundation/singleton.h"
#include "wire/account/profile.h"

namespace game {

class UserData;

// The profiles of other players that the server has sent, and what the player changes in their own.
class ProfileManager : public Singleton<ProfileManager> {
 public:
  struct Known : wire::Profile {
    int64_t time = 0;  // Unix, when it came
  };
  using ProfilePointer = std::shared_ptr<const Known>;

  void AddProfile(const wire::Profile& profile);
  // None when it has not been fetched.
  ProfilePointer GetProfileByUserId(const std::string& userId) const;
  ProfilePointer GetProfileByGameCode(const std::string& gameCode) const;
  ProfilePointer GetProfileByFbid(const std::string& fbid) const;

  // Makes a change here and tells the server, which confirms nothing. A connection that has gone
  // dead swallows it until the game notices, and an account that is on its way from the server
  // comes without it. So it is made once more when the player is fetched soon afterwards.
  void ChangeOwn(const std::function<void()>& change);
  // The same for one of the player's texts, unless another phone has changed it meanwhile.
  void ChangeOwn(std::string UserData::*text, const std::string& value,
                 const std::function<void(const std::string&)>& tell);
  // The player was fetched.
  void ChangeOwnAgain();

  void Reload();

 private:
  using Profiles = std::unordered_map<std::string, ProfilePointer>;
  Profiles profileByUserId_;
  Profiles profileByGameCode_;
  Profiles profileByFbid_;
  std::map<int, std::function<void()>> unsure_;  // in the order in which they were made
  int changes_ = 0;
};

}  // namespace game
