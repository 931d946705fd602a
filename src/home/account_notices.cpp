/*
 * Builds two modal notices from the player's data, one for a ban and one for an update. Both open
 * under the same name, by which the close button finds its notice, and both hand their actions to
 * the modal manager as callbacks.
 */
#include "home/account_notices.h"

#include "account/user_data.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/sharing_apps.h"
#include "foundation/common_modal_params.h"
#include "foundation/device_manager.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

constexpr const char* kNotice = "AccountNotice";

void Close(Button*) { The<ModalManager>().CloseModalByName(kNotice); }

}  // namespace

void ShowBan(const UserData& player) {
  // Holds a copy of the game code, because the button is pressed later, when the player's
  // reference may no longer be valid.
  auto writeMail = [gameCode = player.gameCode](auto*) {
    Phone& phone = ThePhone();
    phone.sharing->WriteMail(phone.device->AppName() + " | " + gameCode + " | Banned",
                             The<DeviceManager>().GetSupportEmail());
  };
  The<ModalManager>().OpenNotice(
      kNotice, {.greenBtnAction = writeMail,
                .greenBtnName = "SUPPORT",
                .stubborn = true,
                .heading = "BANNED",
                .message = player.banReason.empty() ? "ACCOUNT_BAN" : player.banReason});
}

void ShowUpdate(const UserData& player) {
  // Only the value 1 makes the update optional. With any other value the notice is stubborn and
  // gets no close action.
  bool isOptional = player.updateApp == 1;
  auto openStore = [](auto*) { The<DeviceManager>().OpenStorePage(); };
  The<ModalManager>().OpenNotice(kNotice,
                                 {.greenBtnAction = openStore,
                                  .redBtnAction = isOptional ? ButtonAction(Close) : nullptr,
                                  .redBtnName = "CLOSE",
                                  .greenBtnName = "UPDATE",
                                  .stubborn = !isOptional,
                                  .heading = "NEW_UPDATE",
                                  .message = isOptional ? "NEW_UPDATE_SOFT" : "NEW_UPDATE_HARD",
                                  .isGood = true});
}

}  // namespace game
