/*
 * Owns the table: configuration, engine, bot, data, scene and board, and passes the work on to its
 * parts. A game starts in Init, Reconnect or LoadOfflineGame, loads the game scene, puts a board
 * into it and goes on in OnBoardReady once the board reports through BoardLoaded. Server messages
 * arrive by the router, wait in the queue and are played from OnUpdate. Leaving ends in
 * LeaveTable, which clears the state with Forget before it loads another scene and runs what the
 * player left for.
 */
#include "table/game_manager.h"

#include "account/moments.h"
#include "account/user_manager.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "foundation/common_modal_params.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "net/routers.h"
#include "rules/make_game.h"
#include "table/moments.h"
#include "table/table_parts.h"
#include "table/voice_chat_manager.h"
#include "wire/social/club_chat.h"
#include "wire/table/room_check.h"
#include "wire/table/room_join.h"

namespace game {

template class Singleton<GameManager>;

using rules::GameMode;
using rules::GameState;
using rules::GameType;
using rules::MatchType;
using rules::RoomType;
using rules::TournamentState;

namespace {

// All notices share this name, so CloseNotice finds whichever is open and GameQuit can tell that
// one is.
constexpr const char* kNotice = "TableNotice";

void SetGameType(GameType type) { The<DeviceManager>().SetGameType(type); }

const char* BoardOf(GameType type) {
  switch (type) {
    case GameType::Vesko:
      return "Prefabs/Vesko/VeskoBoard";
    case GameType::SnakeAndLadder:
      return "Prefabs/Ludo/SnakeBoard";
    default:
      return "Prefabs/Ludo/LudoBoard";
  }
}

// Whether the message was for the handlers of the slot.
template <class Payload>
bool Tell(HandlerSlot<const Payload&>& slot, std::string_view data) {
  // An empty slot returns false, and OnTable then passes the message on to GameManager. With a
  // handler in place the message counts as taken even if its payload can't be read; it is dropped
  // then.
  if (!slot) return false;
  if (auto payload = wire::ReadPayload<Payload>(data)) slot(*payload);
  return true;
}

// Answers to a room check or a join go first to whoever has filled the network's slots. The rest
// reaches the table's queue with its sequence number.
void OnTable(const wire::YRMessage& message, std::string_view data) {
  const std::string& code = message.PayloadURI;
  if (code == "RCA" && Tell(Network::RoomCheckAckHandler, data)) return;
  if (code == "RJA" && Tell(Network::RoomJoinAckHandler, data)) return;
  The<GameManager>().OnMessage(message.Sequence, code, data);
}

// No server knows of a game on this phone.
void KeepOfflineGame(const GameManager& games) {
  // The state is tested first because Forget leaves gameConfiguration null together with InActive.
  if (games.gameState == GameState::Active && !games.gameConfiguration->isRemoteGame)
    games.With().offline.SaveGame();
}

const Routers tableRouter = {{"ga", OnTable}};

const Hearer giveUp(loggedOut, [] {
  The<GameManager>().Reload();
  The<VoiceChatManager>().Logout();
  SetGameType(GameType::Ludo);
});

}  // namespace

GameManager::GameManager() : parts_(std::make_unique<Parts>(*this)) {}

// Deleting parts_ needs the complete type Parts, which table_parts.h provides here.
GameManager::~GameManager() = default;

void GameManager::OnCreated() {
  Singleton::OnCreated();
  Network::ReconnectHandler.Add(this, &GameManager::OnReconnecting);
  Network::RouterJoinAckHandler.Add(this, &GameManager::OnRouterJoined);
  World::Current()->paused.Listen(*this, [this](bool paused) { OnPaused(paused); });
  Listen("game-end-ad-reward", &winBack, &Claim::End);
  Listen("friend-scroll-item", this, &GameManager::OnFriendChosen);
  Listen("send-message", this, &GameManager::OnChatLine);
  Listen("send-chatdata-list", this, &GameManager::OnChatLines);
  The<VoiceChatManager>().OnUserLoggedInEvent.Listen(*this, [this] { OnVoiceReady(); });
}

void GameManager::OnUpdate() {
  parts_->queue.Play();
  parts_->requests.CheckSecondConnection();
}

// --- Starting ---

bool GameManager::MakeTable(const rules::GameConfiguration& configuration) {
  auto game = std::make_shared<rules::GameConfiguration>(configuration);
  // The factories below receive just the manager, so the new configuration has to be in place
  // before they run. The old one stays in game in case they fail.
  std::swap(gameConfiguration, game);
  // Snakes and ladders needs the server: with isRemoteGame false no engine is made for it, and
  // MakeTable returns false.
  bool playsAlone =
      configuration.isRemoteGame || configuration.gameType != GameType::SnakeAndLadder;
  auto engine = playsAlone ? rules::MakeGameEngine(*this) : nullptr;
  // numOfAI counts on this phone alone. A remote game with numOfAI 2 and againstAI false gets no
  // bot here.
  bool hasBots =
      configuration.againstAI || (!configuration.isRemoteGame && configuration.numOfAI > 0);
  auto bot = engine && hasBots ? rules::MakeGameAI(*this) : nullptr;
  if (!engine || (hasBots && !bot)) {
    // Puts the former configuration back; engine, bot and data have not been touched yet, so a
    // failed attempt leaves the table as it was.
    std::swap(gameConfiguration, game);
    return false;
  }
  gameEngine = std::move(engine);
  gameAI = std::move(bot);
  gameData = std::make_unique<rules::GameData>(*this);
  parts_->queue.Clear();
  LastRank = 0;
  lastEarning = 0;
  return true;
}

void GameManager::Init(const rules::GameConfiguration& configuration) {
  // On failure neither the scene is loaded nor gameBegins raised; the player stays where they are
  // and sees a notice.
  if (!MakeTable(configuration)) return Tell("UNABLE_TO_CONN", "NOT_ABLE_TO_GAME_CONN", [] {});
  LoadGameScene();
  gameBegins();
  The<UserManager>().checkPendingReward = true;
  RememberGame();
  // The wait screen is for games in which the server looks for players; private games and those on
  // this phone go without it.
  showMatching = configuration.isRemoteGame && configuration.gameMode != GameMode::Private;
  if (!configuration.isRemoteGame) return parts_->offline.Prepare();
  if (configuration.againstAI) {
    gameState = GameState::Joining;  // the bot answers when there is a board to sit at
  } else {
    parts_->requests.SendRoomJoin();
  }
}

// Unlike Init, this neither raises gameBegins nor asks for a seat: the caller already knows the
// state of the game and whether players are still awaited.
bool GameManager::Reconnect(const rules::GameConfiguration& configuration, bool matching,
                            GameState state) {
  if (!MakeTable(configuration)) return false;
  LoadGameScene();
  // What the game brings is asked for after it, though it began before the program did.
  The<UserManager>().checkPendingReward = true;
  showMatching = matching;
  gameState = state;
  return true;
}

void GameManager::Enqueue(const wire::RoomCheckAck& answer) {
  // The balance is taken at once, while the rest of the answer waits its turn in the queue. The
  // lambda keeps a copy, as it runs after this call.
  RoomAnswers::TakeBalance(answer);
  parts_->queue.Add([this, answer] { parts_->answers.RoomCheckAck(answer); },
                    TableQueue::Kind::RoomCheck);
}

void GameManager::LoadOfflineGame() {
  // Without a loaded game the table is emptied. Past this line RememberGame relies on the
  // configuration being there.
  if (!parts_->offline.Load()) return Forget();
  LoadGameScene();
  RememberGame();
  showMatching = false;
}

// Copies what is still wanted after the game, since Forget drops the configuration and leaves
// these three alone.
void GameManager::RememberGame() {
  lastEvent = gameConfiguration->lbEventId;
  lastBigBet = !gameConfiguration->bigBetId.empty();
  lastTournament = gameConfiguration->matchType == MatchType::Tournament;
}

// Tells which rooms this program can enter by code or team. Vesko takes Classic and Quick; Ludo
// also takes Master, Arrow and QuickArrow; other game types take any room type. A mode other than
// Private or Teamup is refused before that.
bool GameManager::CanJoin(GameType gameType, GameMode gameMode, RoomType roomType) const {
  if (gameMode != GameMode::Private && gameMode != GameMode::Teamup) return false;
  bool isSimple = roomType == RoomType::Classic || roomType == RoomType::Quick;
  if (gameType == GameType::Vesko) return isSimple;
  if (gameType != GameType::Ludo) return true;
  return isSimple || roomType == RoomType::Master || roomType == RoomType::Arrow ||
         roomType == RoomType::QuickArrow;
}

// --- Scene and board ---

void GameManager::LoadGameScene() {
  // The operation is kept after loading until Forget, so a second call for the same table does
  // nothing.
  if (gameSceneOp_) return;
  gameSceneOp_ = World::Current()->LoadSceneInBackground("GameScene");
  // The operation holds this callback, and a shared pointer in it would keep the operation alive
  // by itself. Comparing it with gameSceneOp_ also tells an abandoned load from a newer one.
  gameSceneOp_->onDone = [this, load = std::weak_ptr(gameSceneOp_)] {
    // The player may have given up meanwhile.
    if (gameSceneOp_ && gameSceneOp_ == load.lock()) OnGameSceneLoaded();
  };
}

void GameManager::OnGameSceneLoaded() {
  scene_ = World::Current()->Find<GameScene>();
  if (!scene_) return;
  UseGameType();
  if (!gameConfiguration->isRemoteGame) ShowLoader("CREATING_BOARD");
  Show(&GameScene::spectatorScreen, false);
  if (IsTournament()) ShowLoader("FINDING");
  Show(&GameScene::tournamentMatch, IsTournament());
  Show(&GameScene::match, !IsTournament() && showMatching);
  if (!IsTournament() && showMatching) {
    if (gameConfiguration->gameMode == GameMode::Teamup)
      Match().InitForTeamup("", gameConfiguration->roomType);
    else
      Match().InitScreen(*gameConfiguration, 0, true);
  }
  Template board = resources::FindTemplate(BoardOf(gameConfiguration->gameType));
  // Comes last, when the screens are set up. Without a template no board is made.
  if (board) Instantiate(board, scene_->board.get());
}

void GameManager::UseGameType() {
  if (gameConfiguration) SetGameType(gameConfiguration->gameType);
}

void GameManager::BoardLoaded(rules::GameBoardView& board) {
  gameBoard = &board;
  OnBoardReady();
}

void GameManager::BoardLoaded(rules::SnakeBoardView& board) {
  snakeBoard = &board;
  OnBoardReady();
}

// Goes on from wherever the start was waiting for a board. A game on this phone begins, a bot is
// asked for a seat, and a join at the server gets its loader. A remote game in another state, such
// as one set by Reconnect, needs nothing more.
void GameManager::OnBoardReady() {
  readQueue = true;
  if (!gameConfiguration->isRemoteGame) return parts_->offline.Begin();
  if (gameState != GameState::Joining) return;
  if (!gameConfiguration->againstAI) {
    // While the flag is set ShowLoader returns early, and "FINDING" would stay instead of
    // "CONNECTING".
    loadingModalActive_ = false;  // that of a tournament goes on with this text
    return ShowLoader("CONNECTING");
  }
  const rules::GameConfiguration& game = *gameConfiguration;
  gameAI->JoinRoom({.roomCost = game.roomCost,
                    .gameMode = game.gameMode,
                    .gameType = game.gameType,
                    .roomType = game.roomType});
}

// --- Waiting for players ---

void GameManager::CancelMatch() {
  // Runs before the state is checked, because a join still waiting for its answer has to be noted
  // too, although no cancel is sent for it.
  NoteSearchLeft();
  if (gameState != GameState::Matching && gameState != GameState::Active) return;
  // In a tournament the seat is counted over the whole bracket, not within one room.
  int seat = IsTournament() ? Bracket().selfIndex : gameData->GetSelfIndex();
  Send("GC", wire::GameCancel{.index = seat});
  SetGameType(GameType::Ludo);
}

void GameManager::NoteSearchLeft() {
  // Matters while a search is on: players are being matched, or a request is unanswered. StoreRoom
  // resets the mark with the next room.
  if (gameState != GameState::Matching && !parts_->requests.IsWaiting()) return;
  YRPlayerPrefs::SetBool(Prefs::SeatGivenUp, true);
  YRPlayerPrefs::Flush();  // its game may begin at any moment
}

void GameManager::StartGame() {
  if (gameState != GameState::InActive) Send("SG");
}

// --- Leaving ---

void GameManager::GameQuit() {
  // A notice waits for its own answer, and a quit question is not laid over it.
  if (The<ModalManager>().IsModalOpenByName(kNotice)) return;
  parts_->departures.Ask({});
}

// The callback is kept by Departures until LeaveTable takes it, after this table has been cleared.
void GameManager::FollowInvite(const std::string& from, bool isForced,
                               std::function<void()> callback) {
  parts_->departures.Ask({std::move(callback), from, isForced});
}

void GameManager::AskToRemove(int index) { parts_->offline.AskToRemove(index); }

void GameManager::MoveToLobby() {
  auto& voice = The<VoiceChatManager>();
  voice.DisconnectAllChannels();
  voice.Logout();
  if (auto* microphones = voice.AudioInputDevices()) microphones->SetMuted(true);
  voice.isOnMute = true;
  // The callback may start the next game, which then sets its own.
  SetGameType(GameType::Ludo);
  ClearMuteFlagsOfPlayers();
  LeaveTable("HomeScene");
}

void GameManager::MoveToLogin() { LeaveTable("LoadingScene"); }

// Returns the table to its empty state. Queue and requests are stopped before the objects they
// work on go away. The errand of Departures survives, because LeaveTable still needs it, and so do
// the last rank, earning and event, which Reload clears.
void GameManager::Forget() {
  gameState = GameState::InActive;
  tournamentState = TournamentState::None;
  parts_->queue.Clear();
  parts_->requests.Stop();
  BoardGone();
  gameSceneOp_ = nullptr;
  scene_ = nullptr;
  gameAI = nullptr;
  gameEngine = nullptr;
  gameData = nullptr;
  gameConfiguration = nullptr;
  challengedGame = selfWon = showMatching = false;
}

void GameManager::LeaveTable(const char* scene) {
  // After a game on one phone, one at the server may still go on.
  bool wasAtServer = !gameConfiguration || gameConfiguration->isRemoteGame;
  // Sets gameConfiguration to null, which is why wasAtServer is worked out above.
  Forget();
  CloseLoader();
  if (wasAtServer) ForgetRoom();
  World::Current()->LoadScene(scene);
  // Runs last, on an empty table, so that it can start the next game with Init. TakeCallback
  // clears the errand before the call, so it runs once and may ask for something new.
  if (auto callback = parts_->departures.TakeCallback()) callback();
}

void GameManager::Reload() {
  // Has to come before Forget, which drops the data to be saved.
  KeepOfflineGame(*this);
  Forget();
  // A callback kept from before would otherwise run when a later table is left.
  parts_->departures.Forget();
  loadingModalActive_ = false;
  LastRank = 0;
  lastEarning = 0;
  lastEvent.clear();
  winBack.End();
  lastBigBet = lastTournament = false;
}

// --- What the table remembers ---

void GameManager::StoreRoom(std::string_view roomId) {
  // Room and marks change together: the marks tell about a seat in the former room and would be
  // wrong for the next one.
  YRPlayerPrefs::SetString(Prefs::RoomId, roomId);
  YRPlayerPrefs::SetBool(Prefs::SeatAsked, false);
  YRPlayerPrefs::SetBool(Prefs::SeatGivenUp, false);
  YRPlayerPrefs::Flush();  // a stake can depend on it
}

void GameManager::ForgetRoom() {
  YRPlayerPrefs::SetString(Prefs::TournamentId, "");
  StoreRoom("");
}

// The flags belong to seats, not to people. One that was left behind would mute whoever sits there
// in the next game.
void GameManager::ClearMuteFlagsOfPlayers() {
  for (int seat = 0; seat < rules::GameData::Seats; ++seat)
    YRPlayerPrefs::SetBool("mute_" + std::to_string(seat), false);
}

// --- Dialogs ---

void GameManager::ShowLoader(std::string_view tag) {
  // The first text wins: while a loader is up, another tag is ignored. To change the text, call
  // CloseLoader or clear the flag first.
  if (std::exchange(loadingModalActive_, true)) return;
  loaderTag_ = tag;
  The<ModalManager>().OpenLoaderModal(loaderTag_);
}

void GameManager::CloseLoader() {
  // Does nothing unless ShowLoader has set the flag, so callers need not know whether a loader is
  // up.
  if (!std::exchange(loadingModalActive_, false)) return;
  The<ModalManager>().CloseLoaderModal();
}

void GameManager::ShowNotice(const CommonModalParams& notice) {
  The<ModalManager>().OpenNotice(kNotice, notice);
}

void GameManager::CloseNotice() { The<ModalManager>().CloseModalByName(kNotice); }

void GameManager::Tell(std::string_view heading, std::string_view message,
                       std::function<void()> onOkay) {
  ShowNotice({.greenBtnAction =
                  [this, onOkay = std::move(onOkay)](Button*) {
                    // Closed before onOkay runs. A notice opened by onOkay has the same name and
                    // would be closed in its place if the order were reversed.
                    CloseNotice();
                    onOkay();
                  },
              .greenBtnName = "OKAY",
              .stubborn = true,
              .heading = std::string(heading),
              .message = std::string(message)});
}

// --- Messages ---

void GameManager::OnMessage(int sequence, std::string_view code, std::string_view data) {
  parts_->queue.OnMessage(sequence, code, data);
}

// False means that there is no game at a server, and the message stays unstamped.
bool GameManager::Stamp(wire::YRMessage& message) {
  if (!gameConfiguration || !gameConfiguration->isRemoteGame) return false;
  parts_->queue.Stamp(message);
  return true;
}

void GameManager::Reconnect() {
  if (!gameConfiguration || !gameConfiguration->isRemoteGame || gameConfiguration->againstAI ||
      gameState == GameState::Reconnecting || gameState == GameState::Over)
    return;
  // Messages queued before the break are dropped first, as the room check asks for the current
  // state of the game.
  parts_->queue.Clear();
  parts_->requests.SendRoomCheck();
}

void GameManager::RoomJoinAck(const rules::RoomJoinAck& answer) {
  parts_->answers.RoomJoinAck(answer);
}
void GameManager::AddPlayer(const rules::PlayerInfo& player) { parts_->turns.AddPlayer(player); }
void GameManager::GameStart(const rules::GameStart& start) { parts_->turns.GameStart(start); }
void GameManager::GameEnd(const rules::GameEnd& end) { parts_->results.GameEnd(end); }

// Needs gameData. The pointers are borrowed from it and last no longer than its players; those who
// have left are skipped but keep their seats in the data.
std::vector<const rules::PlayerData*> GameManager::GetActivePlayers() const {
  std::vector<const rules::PlayerData*> active;
  for (const auto& player : gameData->GetPlayers()) {
    if (player->playerState != rules::PlayerState::Left) active.push_back(player.get());
  }
  return active;
}

// --- News from elsewhere ---

void GameManager::OnReconnecting(bool hbMissed, int attempt) {
  parts_->requests.OnReconnecting(hbMissed, attempt);
}

void GameManager::OnRouterJoined() {
  // The table asks for everything again, so the loader has a new answer to wait for.
  if (loadingModalActive_) The<ModalManager>().OpenLoaderModal(loaderTag_);
  parts_->requests.OnRouterJoined();
}

void GameManager::OnPaused(bool paused) {
  // A phone may end what is in the background.
  if (paused) KeepOfflineGame(*this);
  // Lets one return through for each pause. After a pause hasFocus_ is false, so the first call
  // with false goes on and sets it; a second one stops here.
  if (!paused && hasFocus_) return;
  hasFocus_ = !paused;
  if (!paused && gameState == GameState::Joining) parts_->requests.OnWake();
  // An open join was dealt with by OnWake. A room check makes sense just for a player who is at a
  // table.
  if (paused || gameState == GameState::Joining || !parts_->requests.IsAtTable()) return;
  // Much may have happened meanwhile.
  parts_->queue.Clear();
  parts_->requests.SendRoomCheck();
}

void GameManager::OnVoiceReady() {
  The<VoiceChatManager>().JoinChannel(VoiceChannelKind::kNonPositional,
                                      VoiceChatManager::ChatCapability::AudioOnly);
}

void GameManager::OnFriendChosen(const std::string& fbid) { parts_->talk.Invite(fbid); }

void GameManager::OnChatLine(const EventSendChatMessage& line) {
  if (line.msg) parts_->talk.AddChatMessage(*line.msg);
}

void GameManager::OnChatLines(const EventSendChatMessageListData& lines) {
  // Lists of other chats use the same event and are not for the table.
  if (lines.list && lines.type == wire::ChatType::GAME) parts_->talk.AddChatList(*lines.list);
}

}  // namespace game
