#include "net/server_notices.h"

#include "account/user_manager.h"
#include "clubs/club_manager.h"
#include "economy/store_type.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/game_toast_params.h"
#include "foundation/modal_manager.h"
#include "foundation/toast_manager.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "rules/game_configuration.h"
#include "services/mobile_services_manager.h"
#include "table/game_manager.h"
#include "wire/economy/magic_roll.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"
#include "wire/social/game_invite.h"

namespace game::notices {
namespace {

UserData* Player() {
  auto* users = UserManager::Instance();
  return users ? users->userData.get() : nullptr;
}

template <class Payload>
wire::Box<Payload> Read(std::string_view data) {
  wire::Message<Payload> message;
  wire::FromJson(data, message);
  return std::move(message.Payload);
}

void CloseDialog(Button*) {
  if (auto* modals = ModalManager::Instance()) modals->CloseCommonModal();
}

// --- Invites to a game ---

const char* TextOf(wire::GameMode mode) {
  if (mode == wire::GameMode::Private) return "INVITED_FOR_PRIVATE";
  return mode == wire::GameMode::Teamup ? "INVITED_FOR_TEAMUP" : "INVITED_YOU";
}

void StartGame(const wire::Invite& invite) {
  if (auto* games = GameManager::Instance()) {
    games->Init({.gameMode = invite.gameMode,
                 .gameType = invite.gameType,
                 .roomType = invite.roomType,
                 .roomCost = invite.roomCost,
                 .roomId = invite.roomId,
                 .isRemoteGame = true});
  }
}

void AcceptGame(const wire::Invite& invite) {
  auto* modals = ModalManager::Instance();
  auto* games = GameManager::Instance();
  if (!modals || !games || !Player()) return;
  if (Player()->gold < invite.roomCost) return modals->OpenStoreModal(StoreType::Gold, -1, false);
  if (!games->CanJoin(invite.gameType, invite.gameMode, invite.roomType)) {
    if (auto* toasts = ToastManager::Instance()) toasts->ShowUpgrade();
    return;
  }
  bool isTournament =
      games->gameConfiguration && games->gameConfiguration->matchType != wire::MatchType::None;
  bool isPlaying = games->gameConfiguration && games->gameState != wire::GameState::InActive;
  if (!isTournament && !isPlaying) return StartGame(invite);
  if (isTournament) games->isInvited = true;
  games->GameQuit([invite] { StartGame(invite); });
}

// --- Invites into a club ---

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
  auto* clubs = ClubManager::Instance();
  return player.clubData->designation == wire::ClubMemDesignation::LEADER && clubs &&
         clubs->clubData && clubs->clubData->memberData.size() > 1;
}

void ChangeClub(const wire::ClubInvite& invite) {
  if (auto* tables = TableManager::InScene()) tables->OpenHome();
  CloseDialog(nullptr);
  JoinClub(invite);
}

void AcceptClub(const wire::ClubInvite& invite) {
  auto* modals = ModalManager::Instance();
  if (!modals || !Player() || modals->CanShowNetworkError(true)) return;
  if (!IsInClub(*Player())) return JoinClub(invite);
  if (MustStay(*Player())) {
    return modals->OpenCommonModal({.greenBtnAction = CloseDialog,
                                    .greenBtnName = "OK",
                                    .heading = "LEAVE_LEADER_ERROR",
                                    .message = "LEAVE_LEADER_ERROR_MSG"});
  }
  modals->OpenCommonModal({.greenBtnAction = CloseDialog,
                           .redBtnAction = [invite](Button*) { ChangeClub(invite); },
                           .redBtnName = "YES",
                           .greenBtnName = "NO",
                           .heading = "LEAVE_CLUB",
                           .message = "LEAVE_CLUB_SURE"});
}

}  // namespace

void OnSecondConnection() {
  if (auto* modals = ModalManager::Instance()) {
    modals->OpenCommonModal({.greenBtnAction = [](Button*) { World::Current()->Quit(); },
                             .greenBtnName = "CLOSE",
                             .heading = "ERROR",
                             .message = "MULTIPLE_CONN"});
  }
}

void OnGameInvite(std::string_view data) {
  auto invite = Read<wire::Invite>(data);
  auto* toasts = ToastManager::Instance();
  if (!invite || !toasts || !Player()) return;
  if (toasts->HasShownInvite(invite->id) || invite->userId == Player()->id) return;
  if (auto* services = MobileServicesManager::Instance()) {
    services->openedThroughGameInviteNotif = true;
  }
  toasts->AddNew({.greenBtnAction = [invite = *invite](Button*) { AcceptGame(invite); },
                  .redBtnName = "CANCEL",
                  .greenBtnName = "JOIN",
                  .betAmount = invite->roomCost,
                  .playerName = invite->name,
                  .message = TextOf(invite->gameMode),
                  .type = ToastType::GameInvite,
                  .uniqueId = invite->userId + "_" + invite->roomId,
                  .avatarId = invite->avatarId,
                  .roomType = invite->roomType,
                  .gameType = invite->gameType},
                 true);
}

void OnClubInvite(std::string_view data) {
  auto invite = Read<wire::ClubInvite>(data);
  auto* toasts = ToastManager::Instance();
  UserData* player = Player();
  if (!invite || !toasts || !player || toasts->HasShownClubInvite(invite->id)) return;
  bool isMember = player->clubData && player->clubData->clubCode == invite->clubCode;
  if (invite->clubCode.empty() || player->xp < player->clubMinXPReq || isMember) return;
  toasts->AddNew({.greenBtnAction = [invite = *invite](Button*) { AcceptClub(invite); },
                  .redBtnName = "REJECT",
                  .greenBtnName = "ACCEPT",
                  .playerName = invite->name,
                  .message = "INVITE_CLUB",
                  .type = ToastType::ClubInvite,
                  .uniqueId = invite->userId + "_" + invite->clubCode,
                  .avatarId = invite->avatarId,
                  .badgeId = invite->badgeId},
                 true);
}

void OnMagicRoll(std::string_view data) {
  auto roll = Read<wire::ReceiveMagicRoll>(data);
  UserData* player = Player();
  if (!roll || roll->sender.empty() || !player || player->magicRolls.IsNull()) return;
  if (player->GetMagicRollsCount() >= player->GetStorageCap()) return;
  player->magicRolls.push_back(roll->sender);
  Raise("mr-count-update");
  Raise("mr-receive");
}

}  // namespace game::notices
