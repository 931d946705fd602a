/*
 * Looks for a profile in ProfileManager and opens its card, or opens the modal with a function
 * that requests the profile from the server.
 */
#include "clubs/members/open_profile.h"

#include "net/network.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "social/profile_manager.h"

namespace game {

void OpenProfileOf(const std::string& userId, const std::string& gameCode) {
  auto& profiles = The<ProfileManager>();
  auto profile = userId.empty() ? profiles.GetProfileByGameCode(gameCode)
                                : profiles.GetProfileByUserId(userId);
  if (profile) return modals::OpenProfileModal(CardOf(*profile));
  // Both ids are copied into the function, because the caller's strings may be gone when it runs.
  modals::OpenProfileModal([wanted = wire::GetProfile{.userId = userId, .gameCode = gameCode}] {
    Network::Send("us", "GP", wanted);
  });
}

}  // namespace game
