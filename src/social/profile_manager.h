#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "foundation/singleton.h"
#include "wire/account/profile.h"

namespace game {

// The profiles of other players that the server has sent.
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
  void Reload();

 private:
  using Profiles = std::unordered_map<std::string, ProfilePointer>;
  Profiles profileByUserId_;
  Profiles profileByGameCode_;
  Profiles profileByFbid_;
};

}  // namespace game
