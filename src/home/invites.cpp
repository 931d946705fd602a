/*
 * Turns game and club invites into toasts and carries out what the player accepts. Invites of the
 * server arrive through the routers at the end, those from links through direct calls, and both
 * meet in OfferGame and OfferClub, which return false when the invite does not suit this player.
 * The toast's button holds a copy of the invite and later calls AcceptGame or AcceptClub. These
 * check the player's state again, because it may have changed while the toast stood there.
 */
#include "home/invites.h"

#include <string>

#include "account/user_manager.h"
#include "economy/modals.h"
#include "economy/store_type.h"
#include "engine/characters.h"
#include "foundation/common_modal_params.h"
#include "foundation/device_manager.h"
#include "foundation/modal_manager.h"
#include "lobby/table_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "net/routers.h"
#include "rules/game_configuration.h"
#include "services/mobile_services_manager.h"
#include "social/club_manager.h"
#include "social/game_toast_params.h"
#include "social/toast_manager.h"
#include "table/game_manager.h"
#include "wire/json.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"
#include "wire/social/game_invite.h"

namespace game::invites {
namespace {

// Anyone can write a link, with a name of any length.
constexpr size_t kLongestName = 40;

std::string ShortName(const std::string& name) {
  return std::string(characters::First(name, kLongestName));
}

// --- Games ---

const char* TextOf(wire::GameMode mode) {
  if (mode == wire::GameMode::Private) return "INVITED_FOR_PRIVATE";
  return mode == wire::GameMode::Teamup ? "INVITED_FOR_TEAMUP" : "INVITED_YOU";
}

// Until the next lobby.
void PauseToasts() { The<ToastManager>().Pause(); }

// The last step of every accepted game invite, called at once or by FollowInvite. Invites of the
// server leave the toasts running; those from other sources pause them first.
void StartGame(const wire::Invite& invite, Source source) {
  if (source != Source::Server) PauseToasts();
  The<GameManager>().Init({.gameMode = invite.gameMode,
                           .gameType = invite.gameType,
                           .roomType = invite.roomType,
                           .roomCost = invite.roomCost,
                           .roomId = invite.roomId,
                           .isRemoteGame = true});
}

void AcceptGame(const wire::Invite& invite, Source source) {
  auto& games = The<GameManager>();
  if (!The<UserManager>().GetUser()) return;
  // Gold equal to the cost is enough: 500 gold enters a room for 500, while 499 leads to the store
  // and the invite is not followed.
  if (CurrentUser().gold < invite.roomCost)
    return modals::OpenStoreModal(StoreType::Gold, -1, false);
  if (!games.CanJoin(invite.gameType, invite.gameMode, invite.roomType)) {
    The<ToastManager>().ShowUpgrade();
    return;
  }
  // The dialogs on the way there show that game's own pictures.
  if (invite.gameType == wire::GameType::SnakeAndLadder) {
    The<DeviceManager>().SetGameType(invite.gameType);
  }
  // A link is never treated as coming during a tournament. It can still take the FollowInvite path
  // below when another game is active.
  bool isTournament = source != Source::Link && games.IsTournament();
  bool isPlaying = games.gameConfiguration && games.gameState != wire::GameState::InActive;
  if (isTournament || isPlaying) {
    // Leaving a running game is left to FollowInvite, which gets the start as a callback. The
    // lambda copies the invite, as the reference may be gone by the time it runs.
    return games.FollowInvite(invite.userId, isTournament,
                              [invite, source] { StartGame(invite, source); });
  }
  // The player may still look at a table that is over for them.
  if (games.gameConfiguration) games.MoveToLobby();
  // Reached only when no tournament or active game stands in the way. A finished table has been
  // left by now, so the new game starts from the lobby.
  StartGame(invite, source);
}

// --- Clubs ---

bool IsInClub(const UserData& player) {
  return player.clubData && !player.clubData->clubCode.empty();
}

void JoinClub(const wire::ClubInvite& invite) {
  Network::Send(
      "us", "CJR",
      wire::ClubInviteAccept{
          .clubCode = invite.clubCode, .senderUserID = invite.senderID, .throughInvite = true});
}

// A leader would leave the others without one.
bool MustStay(const UserData& player) {
  auto& clubs = The<ClubManager>();
  return player.clubData->designation == wire::ClubMemDesignation::LEADER && clubs.clubData &&
         clubs.clubData->memberData.size() > 1;
}

// The confirmed change. The home page is opened and the question closed before the request is
// sent; outside the lobby there may be no TableManager, hence the test.
void ChangeClub(const wire::ClubInvite& invite) {
  if (auto* tables = TableManager::InScene()) tables->OpenHome();
  CloseMessage(nullptr);
  JoinClub(invite);
}

void AcceptClub(const wire::ClubInvite& invite) {
  auto& modals = The<ModalManager>();
  // Without a player, or when the network error can be shown, the acceptance ends here and no
  // request is sent.
  if (!The<UserManager>().GetUser() || modals::CanShowNetworkError(true)) return;
  // Nothing is given up by joining a first club, so no question is asked. This return also
  // guarantees the club data that MustStay relies on.
  if (!IsInClub(CurrentUser())) return JoinClub(invite);
  if (MustStay(CurrentUser())) {
    return modals.OpenCommonModal({.greenBtnAction = CloseMessage,
                                   .greenBtnName = "OK",
                                   .heading = "LEAVE_LEADER_ERROR",
                                   .message = "LEAVE_LEADER_ERROR_MSG"});
  }
  // The colours are crossed on purpose of the call: green keeps the club and only closes the
  // dialog, red leaves it through ChangeClub.
  modals.OpenCommonModal({.greenBtnAction = CloseMessage,
                          .redBtnAction = [invite](Button*) { ChangeClub(invite); },
                          .redBtnName = "YES",
                          .greenBtnName = "NO",
                          .heading = "LEAVE_CLUB",
                          .message = "LEAVE_CLUB_SURE"});
}

}  // namespace

bool OfferGame(const wire::Invite& invite, Source source) {
  // The player must be known before CurrentUser is read, so the order of these tests matters. A
  // negative cost is refused here because it would pass the comparison with the player's gold in
  // AcceptGame.
  if (!The<UserManager>().GetUser() || invite.userId == CurrentUser().id || invite.roomCost < 0)
    return false;
  // Whoever calls the whole club calls those at the table, too.
  const auto& table = The<GameManager>().gameData;
  if (table && table->roomId == invite.roomId) return false;
  The<MobileServicesManager>().openedThroughGameInviteNotif = true;
  // The unique id joins the inviter and the room, so two invites from one player to different
  // rooms have different ids. The button's lambda copies the invite because it runs long after
  // this call has returned.
  The<ToastManager>().AddNew(
      {.greenBtnAction = [invite, source](Button*) { AcceptGame(invite, source); },
       .redBtnName = "CANCEL",
       .greenBtnName = "JOIN",
       .betAmount = invite.roomCost,
       .playerName = ShortName(invite.name),
       .message = TextOf(invite.gameMode),
       .type = ToastType::GameInvite,
       .uniqueId = invite.userId + "_" + invite.roomId,
       .avatarId = invite.avatarId,
       .roomType = invite.roomType,
       .gameType = invite.gameType},
      true);
  return true;
}

bool OfferClub(const wire::ClubInvite& invite) {
  const UserData* player = The<UserManager>().GetUser();
  if (!player || invite.clubCode.empty()) return false;
  bool isMember = player->clubData && player->clubData->clubCode == invite.clubCode;
  // Reaching the required xp exactly is enough: with a minimum of 200, a player at 200 gets the
  // offer and one at 199 does not.
  if (isMember || player->xp < player->clubMinXPReq) return false;
  The<ToastManager>().AddNew({.greenBtnAction = [invite](Button*) { AcceptClub(invite); },
                              .redBtnName = "REJECT",
                              .greenBtnName = "ACCEPT",
                              .playerName = ShortName(invite.name),
                              .message = "INVITE_CLUB",
                              .type = ToastType::ClubInvite,
                              .uniqueId = invite.userId + "_" + invite.clubCode,
                              .avatarId = invite.avatarId,
                              .badgeId = invite.badgeId},
                             true);
  return true;
}

namespace {

// Before the player is known, invites of the server are dropped.
void OnGameInvite(const wire::YRMessage&, std::string_view data) {
  auto invite = wire::ReadPayload<wire::Invite>(data);
  if (!invite || !The<UserManager>().GetUser()) return;
  // The test for invites already shown stands here and not in OfferGame, so it applies to the
  // server's invites and not to those from links.
  if (!The<ToastManager>().HasShownInvite(invite->id)) OfferGame(*invite, Source::Server);
}

void OnClubInvite(const wire::YRMessage&, std::string_view data) {
  auto invite = wire::ReadPayload<wire::ClubInvite>(data);
  if (!invite || !The<UserManager>().GetUser()) return;
  if (!The<ToastManager>().HasShownClubInvite(invite->id)) OfferClub(*invite);
}

// Building this table ties the two message names to their handlers. A payload that cannot be read
// is dropped there without a toast.
const Routers inviteRouters = {{"iv", OnGameInvite}, {"civ", OnClubInvite}};

}  // namespace

}  // namespace game::invites
