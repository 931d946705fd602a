/*
 * Tells the player about connection trouble in common dialogs. The check both answers and opens
 * the dialog, so callers show none of their own.
 */
#include "net/modals.h"

#include "engine/phone.h"
#include "engine/phone/reachability.h"
#include "foundation/common_modal_params.h"
#include "foundation/modal_manager.h"
#include "net/network.h"

namespace game::modals {

void ShowSecondConnection() {
  The<ModalManager>().OpenCommonModal({.greenBtnAction = [](Button*) { World::Current()->Quit(); },
                                       .greenBtnName = "CLOSE",
                                       .heading = "ERROR",
                                       .message = "MULTIPLE_CONN"});
}

bool CanShowNetworkError(bool checkRouter) {
  // Comes first: a kicked device may well have internet, and the other message would mislead.
  if (Network::IsKicked()) {
    ShowSecondConnection();
    return true;
  }
  bool reachable = ThePhone().reachability->IsReachable();
  // With internet but no admission by the server, this passes for checkRouter = false and opens
  // the dialog for true.
  if (reachable && (!checkRouter || Network::IsConnected())) return false;
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .greenBtnName = "OKAY",
                                       .heading = "NO_INTERNET",
                                       .message = "NO_INTERNET_CHECK"});
  return true;
}

}  // namespace game::modals
