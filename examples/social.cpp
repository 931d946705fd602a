#include "account/user_manager.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "lobby/own_profile.h"
#include "social/game_toast_params.h"

namespace examples {
namespace {

const Examples social = {
    {"ProfileModal",
     [] {
       game::UserData& player = game::CurrentUser();
       player.gameStat.gamesPlayed = 214;
       player.gameStat.twoGamesWon = 62;
       player.gameStat.fourGamesWon = 31;
       player.gameStat.teamGamesWon = 19;
       player.gameStat.privateGamesWon = 13;
       player.gameStat.killCount = 387;
       player.gameStat.winStreak = 6;
       game::ProfileModalData card = game::OwnProfile(player);
       game::The<game::ModalManager>().OpenProfileModal(&card);
     }},
    {"FriendsModal", [] { game::The<game::ModalManager>().OpenFacebookBenefits("LOGIN_WITH_FB"); }},
    {"ReferralInfo", [] { game::The<game::ModalManager>().OpenReferralInfoModal(50, "7KD2MP4X"); }},
    {"ReferralModal", [] { game::The<game::ModalManager>().OpenReferralModal(50, 3); }},
    {"ChooseAvatarModal", [] { game::The<game::ModalManager>().OpenChooseAvatarModal(); }},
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
