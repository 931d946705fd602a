#include "account/user_data_modal.h"
#include "foundation/modal_manager.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenSettingsModal() { OpenTemplate("SettingsModal"); }

void ModalManager::OpenRateusModal(const std::string&, const std::string&) {
  OpenTemplate("RateusModal");
}

void ModalManager::OpenUserDataModal() { Open<UserDataModal>("UserDataModal"); }

}  // namespace game
