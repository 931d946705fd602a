/*
 * Registers named examples of profile, friends, gift and invitation screens, each a function that
 * opens its screen when called. Some entries first write sample values into shared state, such as
 * the current user or the game manager, and nothing here puts the old values back afterwards.
 * Others pass everything the screen needs as arguments. An entry can also build on further entries
 * by looking them up by name.
 */
#include "account/user_manager.h"
#include "examples/example.h"
#include "play/modals.h"
#include "social/game_toast_params.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "table/game_manager.h"

namespace examples {
namespace {

// A running table, without its board.
void SeatFour() {
  // The table is made before the loop, which reaches through games.gameData to add players to it.
  auto& games = game::The<game::GameManager>();
  games.MakeTable({.gameMode = wire::GameMode::FourPlayer,
                   .gameType = wire::GameType::Ludo,
                   .roomType = wire::RoomType::Classic,
                   .isRemoteGame = true});
  const char* names[] = {"Nour", "Rahim", "Sofia", "Leo"};
  for (int seat = 0; seat < 4; ++seat) {
    // Seat 0 takes the id of the current user, so the player is one of the four. The other seats
    // use their name as id, so the names must stay distinct.
    std::string id = seat == 0 ? std::string(game::CurrentUser().id) : names[seat];
    games.gameData->AddPlayer({.index = seat,
                               .id = id,
                               .name = names[seat],
                               .avatarId = "avatar_" + std::to_string(3 + 4 * seat)},
                              wire::GameType::Ludo, 57);
  }
}

// Building this list opens nothing: the lambdas capture nothing and fetch the user and managers
// when an entry is opened.
const Examples social = {
    {"ProfileModal",
     [] {
       // This is a reference, so the numbers go into the current user and must be written before
       // CardOf reads them. The four won counts add up to 125, which fits within the 214 games
       // played.
       game::UserData& player = game::CurrentUser();
       player.gameStat.gamesPlayed = 214;
       player.gameStat.twoGamesWon = 62;
       player.gameStat.fourGamesWon = 31;
       player.gameStat.teamGamesWon = 19;
       player.gameStat.privateGamesWon = 13;
       player.gameStat.killCount = 387;
       player.gameStat.winStreak = 6;
       game::ProfileModalData card = game::CardOf(player);
       game::modals::OpenProfileModal(card);
     }},
    {"ProfileOfMember",
     [] {
       // Here the card is filled by hand and the current user stays untouched. The win rate is a
       // separate value, so it must be kept in step with 41 wins out of 90.
       game::modals::OpenProfileModal(game::ProfileModalData{.profileName = "Ayesha",
                                                             .xp = 2'400,
                                                             .gamesWon = 41,
                                                             .gamesPlayed = 90,
                                                             .winRate = 45.5f,
                                                             .currentGold = 1'250'000,
                                                             .avatarId = "avatar_3",
                                                             .countryCode = "PK",
                                                             .canAddBuddy = true,
                                                             .clubName = "Midnight Pawns",
                                                             .badgeID = 5,
                                                             .designation = 1});
     }},
    {"FriendsModal", [] { game::modals::OpenFacebookBenefits("LOGIN_WITH_FB"); }},
    {"ReferralInfo", [] { game::modals::OpenReferralInfoModal(50, "7KD2MP4X"); }},
    {"ReferralModal", [] { game::modals::OpenReferralModal(50, 3); }},
    {"ChooseAvatarModal", [] { game::modals::OpenChooseAvatarModal(); }},
    {"ProfileSettingsModal", [] { game::modals::OpenProfileSettingsModal(); }},
    {"ChooseCountryModal", [] { game::modals::OpenCountryChangeModal(false); }},
    {"GiftModal",
     [] {
       SeatFour();
       game::modals::OpenGiftModal(2);
     }},
    {"VoiceChatModal", [] { game::modals::OpenVoiceChatModal(); }},
    {"GameToastAtTable",
     [] {
       // The names are looked up when the entry runs, so "GameToast" may stand further down this
       // list and "Seat" in another file. Both must stay registered under these names, and the
       // table opens first.
       Examples::Find("Seat")->open();
       Examples::Find("GameToast")->open();
     }},
    {"GameToast",
     [] {
       game::modals::OpenGameInvite({.redBtnName = "CANCEL",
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
