#include "clubs/members/open_profile.h"

#include "foundation/modal_manager.h"
#include "net/network.h"
#include "social/profile/profile_card.h"
#include "social/profile_manager.h"

namespace game {

void OpenProfileOf(const std::string& userId, const std::string& gameCode) {
  auto& profiles = The<ProfileManager>();
  auto profile = userId.empty() ? profiles.GetProfileByGameCode(gameCode)
                                : profiles.GetProfileByUserId(userId);
  if (profile) {
    ProfileModalData card = CardOf(*profile);
    return The<ModalManager>().OpenProfileModal(&card);
  }
  Network::Send("us", "GP", wire::GetProfile{.userId = userId, .gameCode = gameCode});
  The<ModalManager>().OpenProfileModal(nullptr);
}

}  // namespace game
