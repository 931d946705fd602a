#include "engine/phone.h"
#include "engine/phone/reachability.h"
#include "foundation/common_modal_params.h"
#include "foundation/modal_manager.h"
#include "net/network.h"

// How the rest of the game opens the modals of this folder.
namespace game {
namespace {

void CloseCommon(Button*) { The<ModalManager>().CloseCommonModal(); }

}  // namespace

bool ModalManager::CanShowNetworkError(bool checkRouter) {
  bool reachable = World::Current()->phone->reachability->IsReachable();
  if (reachable && (!checkRouter || Network::IsConnected())) return false;
  OpenCommonModal({.greenBtnAction = CloseCommon,
                   .greenBtnName = "OKAY",
                   .heading = "NO_INTERNET",
                   .message = "NO_INTERNET_CHECK"});
  return true;
}

}  // namespace game
