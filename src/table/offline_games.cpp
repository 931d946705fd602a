/*
 * Stands in for the server in a game on one device, by building the join answer and the game start
 * and handing them to the same GameManager methods. Prepare or Load first settles whether saved_
 * holds a game; Begin then schedules Start, which seats the saved players or new ones. SaveGame
 * writes the state that Load reads back.
 */
#include "table/offline_games.h"

#include <algorithm>

#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "table/table_parts.h"

namespace game {

using rules::PlayerData;
using rules::PlayerType;

rules::RoomJoinAck OfflineGames::SeatNewPlayers() const {
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  rules::RoomJoinAck answer;
  // The cap also bounds the index into kSeatSteps.
  int players = std::min(game.PlayerCount(), rules::GameData::Seats);
  for (int i = 0; i < players; ++i) {
    rules::PlayerInfo player;
    // With four seats and offlineColorIndex 1, two players get seats 1 and 3, and a third one gets
    // seat 2.
    player.index = (game.offlineColorIndex + kSeatSteps[i]) % rules::GameData::Seats;
    player.id = std::to_string(i);
    // Bots take the last places: with 4 players and 3 bots, only i = 0 is a person.
    bool isBot = i >= players - game.numOfAI;
    player.playerType = isBot ? PlayerType::Bot : PlayerType::Self;
    if (isBot) {
      player.name = "Bot " + std::to_string(i + 1);
    } else if (i < std::ssize(game.playerNames)) {
      player.name = game.playerNames[i];
    }
    for (int id = 0; id < 4; ++id) player.tokens.push_back(rules::TokenInfo{.id = id});
    answer.players.push_back(std::move(player));
  }
  return answer;
}

void OfflineGames::Begin() {
  // A new game drops the old save; a loaded one keeps its text until the next save.
  if (!saved_) YRPlayerPrefs::SetString(Prefs::SaveOfflineGame, "");
  // The serial is captured so that a wait begun for one game does not start another that has
  // replaced it meanwhile.
  games_.After(0.5f, [this, game = games_.gameSerial] {
    if (game == games_.gameSerial) Start();
  });
}

void OfflineGames::Start() {
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  rules::RoomJoinAck answer;
  if (saved_) {
    for (const rules::PlayerInfo& player : saved_->players) answer.players.push_back(player);
  } else {
    answer = SeatNewPlayers();
  }
  answer.gameMode = game.gameMode;
  answer.gameType = game.gameType;
  answer.roomType = game.roomType;
  answer.teamUp = game.teamup;
  // The seats must be filled before GameStart names the one who begins.
  games_.RoomJoinAck(answer);

  rules::GameStart start;
  start.gameState = rules::GameState::Active;
  start.activeIndex = saved_ ? saved_->activeIndex : game.offlineColorIndex;
  start.dices = rules::DrawDices(games_);
  start.playerCount = game.PlayerCount();
  games_.CloseLoader();
  games_.GameStart(start);
}

// --- The saved game ---

void OfflineGames::SaveGame() {
  YRPlayerPrefs::SetString(Prefs::SaveOfflineGame, SavedGame::Write(*games_.gameData));
}

bool OfflineGames::Load() {
  saved_ = SavedGame::Read(YRPlayerPrefs::GetString(Prefs::SaveOfflineGame));
  // The order counts: Check needs the engine of the table that MakeTable has just set up. If any
  // step fails, the save is erased, so it is not tried again.
  if (saved_ && games_.MakeTable(saved_->configuration) && saved_->Check(*games_.gameEngine))
    return true;
  saved_.reset();
  YRPlayerPrefs::SetString(Prefs::SaveOfflineGame, "");
  return false;
}

// --- Leaving one by one ---

void OfflineGames::AskToRemove(int index) {
  Click();
  // The index is captured by value, because the answer comes after this method has returned.
  auto remove = [this, index](Button* button) {
    RemoveOfflinePlayer(index);
    CloseMessage(button);
  };
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .redBtnAction = remove,
                                       .redBtnName = "YES",
                                       .greenBtnName = "NO",
                                       .stubborn = true,
                                       .heading = "REMOVE_PLAYER",
                                       .message = "REMOVE_PLAYER_QUES"});
}

void OfflineGames::RemoveOfflinePlayer(int index) {
  PlayerData* player = games_.gameData->GetPlayer(index);
  if (!player || player->IsGameOver()) return;
  // The state is set before the ranks are worked out and before the game is asked whether it is
  // over, so both see the player as gone.
  player->SetState(rules::PlayerState::Left);
  games_.gameEngine->MoveAllTokenToHome(*player);
  games_.Board().PlayerQuit(index);
  games_.gameEngine->SetOfflineranks(index);
  if (games_.gameData->IsGameOver()) {
    auto ranks = games_.gameData->GetRanks();
    rules::GameEnd end;
    end.gameEndMessage = games_.GetText("PLAYER_LEFT");
    end.ranks = std::vector<int32_t>(ranks.begin(), ranks.end());
    games_.GameEnd(end);
  } else if (games_.gameData->activeIndex == index) {
    // Without this the game would wait for a player who has left. If it was someone else's turn,
    // that turn simply goes on.
    games_.gameEngine->TimeUp(index);
  }
}

}  // namespace game
