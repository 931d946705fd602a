#include "account/levelup_modal.h"
#include "account/rateus_modal.h"
#include "account/user_data_modal.h"
#include "foundation/modal_manager.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenRateusModal(const std::string& heading, const std::string& message) {
  Open<RateusModal>("RateusModal", heading, message);
}

void ModalManager::OpenUserDataModal() { Open<UserDataModal>("UserDataModal"); }

void ModalManager::OpenLevelupModal(int levelReached) {
  Open<LevelupModal>("LevelupModal", levelReached);
}

}  // namespace game
