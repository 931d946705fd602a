#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/awaited.h"
#include "foundation/claim.h"
#include "foundation/singleton.h"
#include "table/game_scene.h"

namespace game {

struct CommonModalParams;
struct EventSendChatMessage;
struct EventSendChatMessageListData;

// Starts games, and plays the running one from the first message to the last. It holds the table;
// the work is done by its parts, one for each subject:
//
//   TableQueue    takes the server's messages in order and plays them one by one
//   RoomRequests  asks for a seat, or for the whole table after a break, until there is an answer
//   RoomAnswers   builds the table from such an answer
//   TurnMessages  plays what happens in a game
//   TableTalk     chat, emoji, gifts, buddies
//   Audience      people who watch a tournament, this player too
//   GameResults   what the end of a game means
//   Departures    players who leave, this player too
//   OfflineGames  games on this device alone, and the saved one
class GameManager : public Singleton<GameManager>, public Table {
 public:
  GameManager();
  ~GameManager() override;

  // --- Starting ---
  void Init(const rules::GameConfiguration& configuration);
  // Goes back into a room that still runs. The caller then hands over the answer that said so.
  // False for a game that this version does not know.
  bool Reconnect(const rules::GameConfiguration& configuration, bool showMatching,
                 wire::GameState state);
  void Enqueue(const wire::RoomCheckAck& answer);
  // Goes on with the game that was saved last; without one nothing happens.
  void LoadOfflineGame();
  // Whether this version of the application can take part in such a game.
  bool CanJoin(wire::GameType gameType, wire::GameMode gameMode, wire::RoomType roomType) const;

  // --- Waiting for players ---
  void CancelMatch();
  // The player has left the search. Should the server not have heard it, it is told again.
  void NoteSearchLeft();
  // The host of a private game waits for nobody else.
  void StartGame();

  // --- Leaving ---
  // Asks the player.
  void GameQuit() override;
  // Asks, too, and calls back once the table is left. A forced one also ends a tournament between
  // two games.
  void FollowInvite(const std::string& from, bool isForced, std::function<void()> callback);
  void MoveToLobby();
  void MoveToLogin();
  // Gives up the running game; the caller loads the next scene.
  void Reload();

  // One message of the router "ga": its number, its payload code and its whole text.
  void OnMessage(int sequence, std::string_view code, std::string_view data);

  // --- The last game, for the lobby ---
  AwaitedLast lobbyCheck;  // whether it goes on
  int LastRank = 0;        // the player's own
  int lastEarning = 0;     // coins won
  std::string lastEvent;   // the id of its leaderboard event; empty without one
  bool lastBigBet = false;
  bool lastTournament = false;
  Claim winBack;  // a part of the stake for a film; it comes also after the result was left

  // --- The running game ---
  bool IsTournament() const {
    return gameConfiguration && gameConfiguration->matchType != rules::MatchType::None;
  }
  bool challengedGame = false;  // the player challenged a friend to it
  bool selfWon = false;         // the player won a qualifier
  bool showMatching = false;    // it has a wait screen

  // --- For the parts and the screens of the table ---
  void BoardLoaded(rules::GameBoardView& board) override;
  void BoardLoaded(rules::SnakeBoardView& board) override;
  void AskToRemove(int index) override;
  void ToggleEventTimer(bool enable) override { Match().ToggleEventTimer(enable); }

  MatchingScreen& Match() const { return Screen(&GameScene::match); }
  BracketScreen& Bracket() const { return Screen(&GameScene::tournamentMatch); }
  HudScreen& Hud() const { return Screen(&GameScene::gamehud); }
  WatchingScreen& Watching() const { return Screen(&GameScene::spectatorScreen); }
  template <class T>
  void Show(Ref<T> GameScene::*screen, bool shown) const {
    if (Object* object = ObjectOf(screen)) object->SetActive(shown);
  }

  // The waiting dialog of the table; one at a time. What ends the wait closes it.
  void ShowLoader(std::string_view tag);
  void CloseLoader();
  // A message whose buttons alone lead on from here.
  void ShowNotice(const CommonModalParams& notice);
  void CloseNotice();
  // One that leaves no choice but to take note.
  void Tell(std::string_view heading, std::string_view message, std::function<void()> onOkay);

  // A table that has lost messages asks the server for all of it.
  void Reconnect() override;
  void RoomJoinAck(const rules::RoomJoinAck& answer) override;
  void AddPlayer(const rules::PlayerInfo& player) override;
  void GameStart(const rules::GameStart& start) override;
  void GameEnd(const rules::GameEnd& end) override;

  // An empty table for the configuration, with its rules and, where the device plays seats, its
  // bot. False when there are no rules for it.
  bool MakeTable(const rules::GameConfiguration& configuration);
  // What the lobby will want to know of this game.
  void RememberGame();
  // The device shows the pictures of the running game.
  void UseGameType();
  void ClearMuteFlagsOfPlayers();
  // By the room's id a restarted application finds the running game again.
  void StoreRoom(std::string_view roomId);
  void ForgetRoom();
  // Those who have not left.
  std::vector<const rules::PlayerData*> GetActivePlayers() const;

  struct Parts;
  Parts& With() const { return *parts_; }

  void OnCreated() override;
  void OnUpdate() override;

 protected:
  void RunAfterTime(float seconds, std::function<void()> action) override {
    After(seconds, std::move(action));
  }
  bool Stamp(wire::YRMessage& message) override;

 private:
  template <class T>
  T& Screen(Ref<T> GameScene::*screen) const {
    static T none;
    return scene_ && scene_.get()->*screen ? *(scene_.get()->*screen) : none;
  }
  template <class T>
  Object* ObjectOf(Ref<T> GameScene::*screen) const {
    T* found = scene_ ? (scene_.get()->*screen).get() : nullptr;
    if constexpr (std::is_same_v<T, Object>) {
      return found;
    } else {
      return found ? &found->Owner() : nullptr;
    }
  }

  void LoadGameScene();
  void OnGameSceneLoaded();
  void OnBoardReady();
  void LeaveTable(const char* scene);
  // Back to how it was before the game.
  void Forget();

  void OnPaused(bool paused);
  void OnReconnecting(bool hbMissed, int attempt);
  void OnRouterJoined();
  void OnVoiceReady();
  void OnFriendChosen(const std::string& fbid);
  void OnChatLine(const EventSendChatMessage& line);
  void OnChatLines(const EventSendChatMessageListData& lines);

  const std::unique_ptr<Parts> parts_;
  std::shared_ptr<SceneLoad> gameSceneOp_;  // none once the table is left
  Ref<GameScene> scene_;
  bool hasFocus_ = true;
  bool loadingModalActive_ = false;
  std::string loaderTag_;
};

}  // namespace game
