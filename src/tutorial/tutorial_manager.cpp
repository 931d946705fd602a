/*
 * Sets up and runs the lesson's table on the device, playing the server's part itself. PrepareGame
 * builds the data and the rules; BoardLoaded then makes up the join answer and the start message
 * and passes them to the same handlers that the Table interface has for them. PrepareGame has to
 * come first, since those handlers use gameData and gameEngine unchecked.
 */
#include "tutorial/tutorial_manager.h"

#include "account/user_data.h"
#include "foundation/singleton_steps.h"
#include "tutorial/tutorial_ludo_engine.h"

namespace game {

template class Singleton<TutorialManager>;

namespace {

const Components<TutorialManager> components;

// Where the tokens stand: two wait for a six, one can go on, and one is a step from the goal.
constexpr int kOwnTokens[] = {0, 0, 12, 57};

// Only the player's own tokens get the prepared places: token 2 starts at 12 for the player and at
// 0 for the bot.
rules::PlayerInfo Seat(int index, const std::string& id, const std::string& name,
                       rules::PlayerType type) {
  rules::PlayerInfo player;
  player.index = index;
  player.id = id;
  player.name = name;
  player.playerType = type;
  player.playerState = rules::PlayerState::Active;
  for (int token = 0; token < 4; ++token) {
    int position = type == rules::PlayerType::Self ? kOwnTokens[token] : 0;
    player.tokens.push_back(rules::TokenInfo{.id = token, .position = position});
  }
  return player;
}

}  // namespace

void TutorialManager::PrepareGame() {
  gameState = rules::GameState::InActive;
  rules::GameConfiguration game{.gameMode = rules::GameMode::OneVsOne,
                                .gameType = rules::GameType::Ludo,
                                .roomType = rules::RoomType::Classic,
                                .playerCount = 2};
  gameConfiguration = std::make_shared<rules::GameConfiguration>(game);
  gameData = std::make_unique<rules::GameData>(*this);
  gameEngine = std::make_unique<TutorialLudoEngine>(*this);
}

void TutorialManager::BoardLoaded(rules::GameBoardView& board) {
  // Kept as a bare pointer, so the board must outlive its use here; GameStart below already needs
  // it.
  gameBoard = &board;
  const UserData& user = CurrentUser();
  rules::RoomJoinAck answer{.gameMode = gameConfiguration->gameMode,
                            .gameType = gameConfiguration->gameType};
  answer.players.push_back(Seat(0, "0", user.GetName(), rules::PlayerType::Self));
  // Seat and id differ for the bot: it sits at index 2 under the id "1".
  answer.players.push_back(Seat(2, "1", "Bot 1", rules::PlayerType::Bot));
  // Seat() takes no avatar, so it is added afterwards; the bot keeps the default.
  answer.players[0]->avatarId = user.GetAvatarId();
  RoomJoinAck(answer);
  rules::GameStart start;
  start.gameState = rules::GameState::Active;
  start.playerCount = 2;
  start.dices = rules::DrawDices(*this);
  start.undoDisabled = true;
  GameStart(start);
}

void TutorialManager::RoomJoinAck(const rules::RoomJoinAck& answer) {
  gameData->Init(answer, gameEngine->GetGoalEnd());
}

// The start message goes into the data and the state turns active before the rules and the board
// are initialized, and the board starts last. BoardLoaded sets no activeIndex, so the message's
// default decides who begins.
void TutorialManager::GameStart(const rules::GameStart& start) {
  gameData->StartGame(start);
  gameState = start.gameState;
  gameEngine->Initialize();
  gameBoard->Initialize();
  gameBoard->StartGame(start.activeIndex);
}

void TutorialManager::GameQuit() {
  gameState = rules::GameState::InActive;
  World::Current()->LoadScene("HomeScene");
}

}  // namespace game
