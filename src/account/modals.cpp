/*
 * Opens the account's dialogs through ModalManager, so that callers need not include the dialog
 * classes. The texts or the level are passed in the order in which the dialog's Initialize takes
 * them.
 */
#include "account/modals.h"

#include "account/levelup_modal.h"
#include "account/rateus_modal.h"
#include "account/user_data_modal.h"
#include "foundation/modal_manager.h"

namespace game::modals {

void OpenRateusModal(const std::string& heading, const std::string& message) {
  The<ModalManager>().Open<RateusModal>("RateusModal", heading, message);
}

void OpenUserDataModal() { The<ModalManager>().Open<UserDataModal>("UserDataModal"); }

void OpenLevelupModal(int levelReached) {
  The<ModalManager>().Open<LevelupModal>("LevelupModal", levelReached);
}

}  // namespace game::modals
