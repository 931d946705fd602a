/*
 * Turns the server's answers about a room into the state and screens of the table. A join and a
 * room check take a similar path: pending requests stop, errors lead to a message, answers to an
 * earlier request are dropped, and TakeRoom then copies the rest into the configuration and the
 * game data before a screen is chosen. Balances can be taken separately, through the static
 * TakeBalance. All other state is shared through games_, so each step relies on what the steps
 * before it have stored there.
 */
#include "table/room_answers.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "services/social_events.h"
#include "table/table_parts.h"
#include "table/voice_chat_manager.h"

namespace game {

using rules::GameMode;
using rules::GameState;
using rules::MatchType;
using rules::TournamentState;
using rules::TournamentStatus;
using enum wire::RoomJoinAck::Error;

namespace {

// None in a game on this device that began before the login.
UserData* Player() { return The<UserManager>().userData.get(); }

void VoiceLogin() {
  if (UserData* player = Player()) The<VoiceChatManager>().Login(player->gameCode);
}

// Gives the text key for a refusal that came without a message of its own; codes that are not
// listed share the general one.
const char* JoinError(int code) {
  switch (code) {
    case kNoGold:
      return "INSUFFICIENT_GOLD";
    case kUnknownCode:
      return "GAME_CODE_INVALID";
    case kNoSpace:
      return "GAME_NO_SPACE";
    case kNoEvent:
      return "EVENT_NOT_FOUND";
    case kEventOver:
      return "EVENT_ENDED";
    default:
      return "NOT_ABLE_TO_GAME_CONN";
  }
}

void SetBalance(int64_t coins, int64_t gems) {
  if (UserData* player = Player()) {
    player->SetGold(coins);
    player->SetGem(gems);
  }
}

}  // namespace

template <class Answer>
bool RoomAnswers::IsStale(const Answer& answer) const {
  // Only an answer without a match type can be stale. It is so when mode or game type differ from
  // the current configuration, or when that configuration is for a match, such as a tournament. An
  // answer that names a match type is accepted whatever the table was set up for.
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  return answer.matchType == MatchType::None &&
         (answer.gameMode != game.gameMode || answer.gameType != game.gameType ||
          game.matchType != MatchType::None);
}

template <class Answer>
void RoomAnswers::TakeRoom(const Answer& answer) {
  rules::GameConfiguration& game = *games_.gameConfiguration;
  game.roomCost = answer.roomCost;
  game.roomType = answer.roomType;
  game.matchType = answer.matchType;
  game.teamup = answer.teamUp;
  game.lbEventId = answer.lbEventId;
  game.bigBetId = answer.bigBetId;
  game.roomId = answer.roomId;
  game.voiceChannelId = answer.voiceChannelId;
  game.vxLoginToken = answer.vxLoginToken;
  game.vxChannelToken = answer.vxChannelToken;
  game.freeUndoAdWatched = answer.freeUndoAdWatched;

  // The engine has to know the room type before it is asked for the goal end, which Init takes
  // along with the answer.
  games_.gameEngine->SetRoomType(game.roomType);
  games_.gameData->Init(answer, games_.gameEngine->GetGoalEnd());
  games_.Show(&GameScene::gamehud, true);
  games_.Hud().UpdateInfo(game);
  Raise("undo-ad-watch-update");
  Raise("update-undo-text");
}

void RoomAnswers::TakeBalance(const rules::RoomJoinAck& answer) {
  if (answer.errorCode == 0) return SetBalance(answer.coins, answer.gems);
  bool tellsCoins = answer.errorCode == kNoGold || answer.errorCode == kNoSpace;
  // Of the refusals, these two bring a coin balance worth taking; the gems stay as they are, and
  // other errors change nothing.
  if (UserData* player = Player(); player && tellsCoins) player->SetGold(answer.coins);
}

// After the end, what was won is missing in it until the result is shown.
void RoomAnswers::TakeBalance(const rules::RoomCheckAck& answer) {
  if (answer.errorCode == 0 && !answer.gameEnd) SetBalance(answer.coins, answer.gems);
}

// --- A seat ---

void RoomAnswers::RefuseJoin(int errorCode, const wire::Text& errorMessage) {
  games_.gameState = GameState::InActive;
  // Forgets the stored room, since the player has no seat there to come back to.
  games_.StoreRoom("");
  SendHome("UNABLE_TO_CONN", errorMessage.empty() ? JoinError(errorCode) : errorMessage);
}

void RoomAnswers::SendHome(std::string_view heading, std::string_view message) {
  // What came with the answer, or comes now, is of a game that the player has begun on another
  // phone. Between its rooms, a tournament would take it for its own.
  games_.With().queue.Clear();
  games_.gameConfiguration->matchType = MatchType::None;
  // The lobby is opened from the callback, so the player can read the message first.
  games_.Tell(heading, message, [this] { games_.MoveToLobby(); });
}

void RoomAnswers::RoomJoinAck(const rules::RoomJoinAck& answer) {
  games_.gameState = GameState::Matching;
  games_.With().requests.Stop();
  games_.CloseLoader();
  // Done ahead of the error check, so the timers are brought up to date by a refusal too.
  if (games_.IsTournament()) {
    The<UserManager>().UpdateTournTimer(answer.tournStartTimeLeft, answer.tournEndTimeLeft,
                                        answer.tournInterval);
  }
  if (answer.errorCode != 0) {
    // This refusal carries the current big bet data, which replaces the configuration that led to
    // the failed request.
    if (answer.errorCode == kNoBigBet) The<ConfigManager>().UpdateBigBetConfig(answer.bigBetInfo);
    RefuseJoin(answer.errorCode, answer.errorMessage);
    The<DeviceManager>().SetGameType(rules::GameType::Ludo);
    return;
  }

  // The server may answer each request for the same seat.
  bool isUndoNew = answer.freeUndoAvailable && !games_.gameData->freeUndoAvailable;
  // The comparison needs the game data from before TakeRoom. Once that has taken over an available
  // undo, a repeated answer no longer counts as new. It also happens before the stale check, so
  // the undo counts even if the room is ignored.
  if (Player() && isUndoNew) games_.With().turns.UseFreeUndo();
  Raise("gems-update");
  if (IsStale(answer)) return;

  // TakeRoom fills the seats according to this stage, so it is set first.
  if (answer.matchType == MatchType::Tournament) games_.tournamentState = TournamentState::Matching;
  TakeEventTimes(answer);
  TakeRoom(answer);
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  // Kept in the preferences so that the room can be asked for later. The ids are read from the
  // game data, which TakeRoom has just filled.
  if (game.isRemoteGame) {
    YRPlayerPrefs::SetString(Prefs::TournamentId, games_.gameData->tournamentId);
    games_.StoreRoom(games_.gameData->roomId);
  }
  if (game.gameMode == GameMode::Private) {
    Challenge(true);
    if (game.isRemoteGame) VoiceLogin();
  }
  games_.ClearMuteFlagsOfPlayers();
  ShowJoined(answer);
}

void RoomAnswers::ShowJoined(const rules::RoomJoinAck& answer) {
  if (games_.IsTournament()) {
    games_.Show(&GameScene::tournamentMatch, true);
    games_.Bracket().InitScreen(true);
    games_.Bracket().ToggleAllSpecIcon(false);
    for (const auto& player : answer.players) {
      if (player) games_.Bracket().AddPlayer(*player, true, false);
    }
  } else if (games_.showMatching) {
    ShowWaitScreen();
  } else {
    games_.Board().Initialize();
    // The first player is added with false and later ones with true, so three single players give
    // false, true, true. With teamup it stays false for everyone.
    bool canStart = false;
    for (const auto& player : games_.gameData->GetPlayers()) {
      games_.Board().AddPlayer(player->index, canStart);
      canStart = !games_.gameConfiguration->teamup;
    }
  }
}

void RoomAnswers::TakeEventTimes(const rules::RoomJoinAck& answer) {
  UserData* player = Player();
  if (answer.lbEventId.empty() || !player) return;
  // Make is called on both levels, as the event record or its times may not exist yet.
  wire::LbTime& time = player->lbEventInfo.Make().time.Make();
  time.maxDuration = answer.lbEventMaxDur;
  time.playDuration = answer.lbEventPlayDur;
  // The server sends durations, so the points in time are worked out on arrival and can be
  // compared with the clock later.
  time.maxTime = YRTime::UtcAfter(answer.lbEventMaxDur);
  time.playTime = YRTime::UtcAfter(answer.lbEventPlayDur);
}

void RoomAnswers::Challenge(bool withSynergy) {
  rules::GameConfiguration& game = *games_.gameConfiguration;
  // The id is emptied once the invitation is sent, so a repeated answer does not invite the friend
  // again.
  if (game.inviteFbid.empty()) return;
  games_.With().talk.Invite(game.inviteFbid, withSynergy ? game.synergyScore : wire::Text(),
                            withSynergy ? game.synergyRank : wire::Text());
  LogSocialEvent("game_challenge_sent");
  game.inviteFbid = "";
  games_.challengedGame = true;
}

void RoomAnswers::ShowWaitScreen() {
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  const rules::GameData& data = *games_.gameData;
  games_.Show(&GameScene::match, true);
  // A player who is alone in a team room gets the screen with the room's id instead of a list of
  // seats.
  if (game.gameMode == GameMode::Teamup && data.GetPlayers().size() == 1)
    return games_.Match().InitForTeamup(data.roomId, game.roomType);
  games_.Match().InitScreen(game, data.GetSelfIndex(), true);
  for (const auto& player : data.GetPlayers()) {
    games_.Match().AddPlayer(player->index, player->name, player->avatarId, player->profilePicURL,
                             true);
  }
}

// --- The whole room ---

void RoomAnswers::RefuseCheck(const rules::RoomCheckAck& answer) {
  // Used when the server sends no text of its own; codes other than 1 and 2 get the general
  // message.
  const char* message = answer.errorCode == 2   ? "YOU_LEFT_GAME"
                        : answer.errorCode == 1 ? "GAME_ALREADY_OVER"
                                                : "NOT_ABLE_TO_GAME_RECONN";
  std::string text = answer.errorMessage.empty() ? message : answer.errorMessage;
  // Outside a match, or without players, there is no bracket to show, so the message leads home.
  if (answer.matchType == MatchType::None || answer.players.empty())
    return SendHome("UNABLE_TO_RECONN", text);
  // The bracket is still worth seeing.
  games_.Tell("UNABLE_TO_RECONN", text, [this, answer = rules::RoomCheckAck(answer)]() mutable {
    answer.errorCode = 0;
    RoomCheckAck(answer);
  });
}

// Brings the table back after a break. An unanswered tournament request may be repeated instead, a
// refusal goes to RefuseCheck, and everything else is restored in order: table, bracket, then the
// running game.
void RoomAnswers::RoomCheckAck(const rules::RoomCheckAck& answer) {
  RoomRequests& requests = games_.With().requests;
  requests.Stop();
  games_.CloseLoader();
  // What was still to be played is lost, and a result that comes now may be in the account already.
  The<UserManager>().Renew();
  // Nobody has answered the request for this tournament, and the server tells of none that goes on.
  bool mustAskAgain =
      games_.IsTournament() && requests.IsUnheard() &&
      (answer.errorCode != 0 || answer.gameState == GameState::Over || IsStale(answer));
  // An error is not shown when the request is going to be repeated, since the player may still get
  // a seat.
  if (answer.errorCode != 0 && !mustAskAgain) return RefuseCheck(answer);
  // The player has left the search, and goes where they wanted to go from there.
  bool isGivenUp =
      YRPlayerPrefs::GetBool(Prefs::SeatGivenUp) && answer.gameState == GameState::Matching;
  // Their game has begun, and this phone has seen nothing of it yet, but perhaps of another one.
  const rules::GameData& known = *games_.gameData;
  // An active index or own index of -1 means that the local data does not yet describe a running
  // game with this player in it.
  bool hasBegun = answer.gameState == GameState::Active && !answer.isSpectator &&
                  (known.activeIndex == -1 || known.selfIndex == -1);
  if (!isGivenUp) games_.With().departures.OnRestored(hasBegun);
  if (mustAskAgain) {
    games_.ShowLoader("CONNECTING");
    return requests.RepeatRoomJoin();
  }
  // Comes after IsUnheard was read above and after the repeat, so a request that is sent again
  // still counts as unheard.
  requests.OnHeard();
  games_.gameState = answer.gameState;
  // TakeBalance leaves the balance out when a result is included, so it is set here, shortly
  // before that result is shown.
  if (answer.gameEnd) SetBalance(answer.coins, answer.gems);
  Raise("gems-update");
  if (IsStale(answer)) return;

  RestoreTable(answer);
  // RestoreBracket runs in tournaments only. If it returns false, there is no game for this player
  // to continue and GoOn is skipped.
  bool hasTable = !games_.IsTournament() || RestoreBracket(answer);
  // Waits until the room is restored, so that the cancelling concerns the room the answer
  // describes.
  if (isGivenUp) games_.CancelMatch();
  if (hasTable) GoOn(answer);
}

void RoomAnswers::RestoreTable(const rules::RoomCheckAck& answer) {
  rules::GameConfiguration& game = *games_.gameConfiguration;
  // The player has watched a film for a free undo, and no answer has told yet that they have it.
  bool isUndoNew =
      answer.freeUndoAvailable && game.freeUndoAdWatched && !games_.gameData->freeUndoAvailable;
  // Has to come before TakeRoom, which overwrites both the watched flag and the game data that
  // this test compares.
  if (isUndoNew) games_.With().turns.UseFreeUndo();
  game.playerCount = answer.playerCount;
  game.winType = answer.winType;
  game.isSpectator = answer.isSpectator;
  game.gameType = answer.gameType;
  // The game type is applied before TakeRoom, which already uses the engine and the game data.
  games_.UseGameType();
  games_.tournamentState = answer.tournamentState;
  TakeRoom(answer);
  games_.RememberGame();
  games_.gameEngine->Initialize();
  The<VoiceChatManager>().CheckLoginAfterRCA();
  // Without an answer to the first request, the tournament is known by one of its rooms only.
  if (games_.IsTournament() && YRPlayerPrefs::GetString(Prefs::TournamentId).empty())
    YRPlayerPrefs::SetString(Prefs::TournamentId, games_.gameData->roomId);
  games_.StoreRoom(games_.gameData->roomId);
  games_.Show(&GameScene::match, false);
}

void RoomAnswers::GoOn(const rules::RoomCheckAck& answer) {
  // A tournament that is still matching needs nothing more here, as RestoreBracket has shown its
  // bracket; it does not enter this branch.
  if (!games_.IsTournament() && games_.gameState == GameState::Matching) return RestoreMatching();
  if (games_.gameState == GameState::Over) {
    if (answer.gameEnd) return games_.GameEnd(*answer.gameEnd);
    // There is neither a game nor a result, and nothing else leads away from here.
    if (!games_.IsTournament()) games_.MoveToLobby();
    return;
  }
  games_.Board().Initialize();
  // With no time left, the board is shown but no turn is restarted.
  if (answer.timeLeft <= 0) return;
  games_.gameEngine->ReStartTurn(games_.gameData->activeIndex);
  games_.Board().ReStartTurn(games_.gameData->activeIndex);
}

void RoomAnswers::RestoreMatching() {
  // A private game waits at the board itself, the others on the matching screen.
  if (games_.gameConfiguration->gameMode != GameMode::Private) return ShowWaitScreen();
  games_.Board().Initialize();
  // An invitation that had not gone out before the break is sent now, without the synergy values.
  Challenge(false);
}

void RoomAnswers::RoomPurchaseAck(const wire::RoomPurchaseAck& purchase) {
  if (UserData* player = Player()) player->purchasedThisSession = true;
  SetBalance(purchase.coins, purchase.gems);
}

}  // namespace game
