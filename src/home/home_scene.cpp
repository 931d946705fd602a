#include "home/home_scene.h"

#include "account/user_manager.h"
#include "clubs/club_league_manager.h"
#include "competitions/modals.h"
#include "engine/audio.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "home/account_notices.h"
#include "home/deep_link_manager.h"
#include "home/lobby_rules.h"
#include "home/push_messages.h"
#include "home/unasked_popups.h"
#include "lobby/popups.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "play/modals.h"
#include "services/ads_manager.h"
#include "services/social_events.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "social/modals.h"
#include "table/game_manager.h"
#include "wire/economy/pending_reward.h"
#include "wire/table/room_check.h"

namespace game {
namespace {

const Components<HomeScene> components;

constexpr int kFps = 60;
constexpr int kRequiredUpdate = 2;

// A game that has begun at the table goes on all the same.
void GiveSeatBack() {
  constexpr int kFirstAtTable = 2;  // after what asked for the seat
  wire::GameCancelMessage message;
  message.RouterHeader = "ga";
  message.PayloadURI = "GC";
  message.Sequence = kFirstAtTable;
  message.Payload = wire::GameCancel();
  Network::SendMessageToRouter(message);
}

void AskForPendingRewards() { Network::Send("us", "PR", wire::Text()); }

}  // namespace

void HomeScene::OnCreated() {
  ListenWhileShown("friend-scroll-item", this, &HomeScene::FriendScrollItemClicked);
}

void HomeScene::OnEnabled() {
  The<AdsManager>().DestroyBanner();
  const UserData& player = CurrentUser();
  if (player.banned || player.updateApp == kRequiredUpdate) return;
  reconnecting = false;
  CheckRoom();
  World::Current()->SetTargetFps(kFps);
  The<DeviceManager>().SetTargetFPS(kFps);
  GetPendingBuddyOnlineStatus();
}

void HomeScene::OnDisabled() {
  Network::RoomCheckAckHandler.Remove(this, &HomeScene::RoomCheckAckHandler);
  Network::RouterJoinAckHandler.Remove(this, &HomeScene::RouterJoinAckHandler);
}

// --- Games that still run ---

void HomeScene::CheckRoom() {
  wire::RoomCheck room;
  // Of a seat that was asked for last only the server knows. It tells when no table is named.
  bool isSeatAsked = YRPlayerPrefs::GetBool(Prefs::SeatAsked);
  if (YRPlayerPrefs::GetBool(Prefs::SeatGivenUp)) GiveSeatBack();
  if (!isSeatAsked) {
    room.roomId = YRPlayerPrefs::GetString(Prefs::RoomId);
    room.tournamentId = YRPlayerPrefs::GetString(Prefs::TournamentId);
  }
  auto& popups = The<WaitlistManager>();
  if (!isSeatAsked && room.roomId.empty() && room.tournamentId.empty()) return popups.Resume();
  pause_ = popups.Pause();
  // An accepted invite leads through here: the seat is asked for already, and its answer is wanted.
  if (The<GameManager>().gameConfiguration) return;
  Network::RoomCheckAckHandler.Set(this, &HomeScene::RoomCheckAckHandler);
  The<GameManager>().lobbyCheck.Begin();
  Network::Send("ga", "RC", room);
}

void HomeScene::RoomCheckAckHandler(const wire::RoomCheckAck& answer) {
  auto& check = The<GameManager>().lobbyCheck;
  check.End();
  // This answers an earlier visit to the lobby. The player may have asked for another seat since.
  if (check) return;
  Network::RoomCheckAckHandler.Remove(this, &HomeScene::RoomCheckAckHandler);
  // The player has set out for another table.
  if (The<GameManager>().gameConfiguration) return;
  // Whoever had spoken there still has the seat. From this answer on both sides count anew.
  bool isSearching = answer.gameState == wire::GameState::Matching;
  if (isSearching && YRPlayerPrefs::GetBool(Prefs::SeatGivenUp)) return CheckRoom();
  // Only a final that the player has not seen the end of has something to show. One that was not
  // named may be older.
  bool isOver = answer.gameState == wire::GameState::Over;
  bool hasPrizes = !YRPlayerPrefs::GetBool(Prefs::SeatAsked) && answer.gameEnd &&
                   !answer.gameEnd->tournWinReward.empty();
  if (answer.errorCode != 0 || (isOver && !hasPrizes)) return OnNothingToRejoin();
  rules::GameConfiguration game;
  game.gameMode = answer.gameMode;
  game.gameType = answer.gameType;
  game.roomType = answer.roomType;
  game.matchType = answer.matchType;
  game.winType = answer.winType;
  game.roomCost = answer.roomCost;
  game.teamup = answer.teamUp;
  game.bigBetId = answer.bigBetId;
  game.isRemoteGame = true;
  bool showMatching =
      answer.gameState == wire::GameState::Matching && answer.gameMode != wire::GameMode::Private;
  auto& games = The<GameManager>();
  if (!games.Reconnect(game, showMatching, answer.gameState)) return OnNothingToRejoin();
  reconnecting = true;
  wire::RoomCheckAck room = answer;
  // The login has told of the player since. Only the balance comes without what was won.
  if (room.gameEnd) room.gameEnd->xp = room.gameEnd->killCount = room.gameEnd->goalCount = 0;
  games.Enqueue(room);
}

void HomeScene::OnNothingToRejoin() {
  The<GameManager>().ForgetRoom();
  if (!CurrentUser().fbid.empty()) The<FriendsManager>().Announce({});
  pause_ = nullptr;
  The<WaitlistManager>().Resume();
}

// After every connect. What was asked before it may be lost.
void HomeScene::RouterJoinAckHandler() {
  AskForPendingRewards();
  if (pause_ && !reconnecting) CheckRoom();
}

// --- The start ---

void HomeScene::OnStart() {
  UserData& player = CurrentUser();
  auto& popups = The<WaitlistManager>();
  popups.areUnaskedHeld = false;
  ++popups.lobbyVisits;
  Connect();
  if (ShowAccountNotice(player)) return;
  QueueReview(player);
  if (YRPlayerPrefs::GetString(Prefs::RoomId).empty()) {
    AnnouncePresence(player);
  }
  ShowReferrals(player);
  LogSocialEvent("home_scene_initialized");
  Listen("lb-event-reward", this, &HomeScene::LbEventReward);
  bool atEvents = SettleEvents(player);
  QueueUndoLesson(player);
  if (!atEvents) TableManager::InScene()->ShowKillChest();
  QueueNewbieOffer(player);
  QueueSeasonalSale(player);
  QueueVoicePrompt(player);
}

void HomeScene::Connect() {
  Network::RouterJoinAckHandler.Add(this, &HomeScene::RouterJoinAckHandler);
  Listen("reconnect", this, &HomeScene::ReFetchMembers);
  The<ClubManager>().RefetchAfterBreak();
  // Invites that came before there was a player to receive them.
  ProcessPushMessages();
  The<DeepLinkManager>().ProcessPendingMessage();
  Repeat("club-league", 0.1f, 1, [this] { CheckClubLeague(); });
  The<DeviceManager>().SetGameType(wire::GameType::Ludo);
  ThePhone().audio->SetMasterVolume(1);
  if (The<UserManager>().checkPendingReward) AskForPendingRewards();
}

bool HomeScene::ShowAccountNotice(UserData& player) {
  if (player.banned) {
    ShowBan(player);
    return true;
  }
  if (player.updateApp > 0) ShowUpdate(player);
  if (player.updateApp == kRequiredUpdate) return true;
  if (player.banLevel == 0 || !std::exchange(player.showBan, false)) return false;
  modals::ShowChatBan(player.banLevel, player.banTimeLeft);
  return true;
}

void HomeScene::AnnouncePresence(const UserData& player) {
  wire::Text clubCode = player.clubData ? player.clubData->clubCode : "";
  if (!clubCode.empty() || !player.fbid.empty()) The<FriendsManager>().Announce(clubCode);
}

void HomeScene::ShowReferrals(UserData& player) {
  if (std::exchange(player.referralInstall, false)) modals::OpenRefereeModal(player.referralBonus);
  int friends = std::exchange(player.referralCount, 0);
  if (friends > 0) modals::OpenReferralModal(player.referralBonus, friends);
}

bool HomeScene::SettleEvents(UserData& player) {
  if (player.lbEventPendingReward) {
    modals::OpenLbEventRewardModal(*player.lbEventPendingReward);
    player.ResetLbEventData();
    return false;
  }
  // Whoever comes from a competition finds it again.
  auto& games = The<GameManager>();
  std::string lastEvent = std::exchange(games.lastEvent, {});
  bool wasBigBet = std::exchange(games.lastBigBet, false);
  bool wasTournament = std::exchange(games.lastTournament, false);
  if (lastEvent.empty() && !wasBigBet && !wasTournament) return false;
  TableManager::InScene()->OpenEventsPage(!lastEvent.empty());
  return true;
}

// --- Afterwards ---

void HomeScene::CheckClubLeague() {
  auto& leagues = The<ClubLeagueManager>();
  bool isOver = leagues.leagueEndTime <= YRTime::UnixTimeNow();
  if (isOver && CurrentUser().clubData && !leagues.IsFetching()) leagues.FetchAnew();
}

void HomeScene::GetPendingBuddyOnlineStatus() {
  auto& added = The<FriendsManager>().newlyAddedGameBuddies;
  if (added.empty() || YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus)) return;
  Network::Send("st", "SGF", std::exchange(added, {}));
}

void HomeScene::ReFetchMembers() {
  auto& clubs = The<ClubManager>();
  if (!clubs.clubData || clubs.clubData->clubCode.empty()) return;
  clubs.RefetchAfterBreak();
  Network::Send("us", "CML", clubs.clubData->clubCode);
}

void HomeScene::LbEventReward(const EventDataLbReward& event) {
  if (!event.rewardAck) return;
  CurrentUser().ResetLbEventData();
  auto* lobby = TableManager::InScene();
  if (lobby->activePage != TableManager::PageType::EventsPage) {
    return ShowInLobby(WaitlistType::LbEventShowReward,
                       [reward = *event.rewardAck] { modals::OpenLbEventRewardModal(reward); });
  }
  modals::OpenLbEventRewardModal(*event.rewardAck);
  lobby->ReInitializeEventsPage(true);
}

void HomeScene::FriendScrollItemClicked(const std::string& fbid) {
  auto& modals = The<ModalManager>();
  // There the friend gets a spin.
  if (modals.IsModalOpenByName("MiniGame")) return;
  modals::OpenGameStartModal(wire::GameMode::Private, fbid, false, {});
}

}  // namespace game
