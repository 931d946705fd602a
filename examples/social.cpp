#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "social/game_toast_params.h"

namespace examples {
namespace {

const Examples social = {
    {"GameToast",
     [] {
       game::The<game::ModalManager>().OpenGameInvite({.redBtnName = "CANCEL",
                                                       .greenBtnName = "JOIN",
                                                       .betAmount = 2'500,
                                                       .playerName = "Bram",
                                                       .message = "INVITED_YOU",
                                                       .type = game::ToastType::GameInvite,
                                                       .uniqueId = "user-9_room-1",
                                                       .avatarId = "3",
                                                       .roomType = wire::RoomType::Classic});
     }},
};

}  // namespace
}  // namespace examples
