/*
 * Joins the real client and the real server through two delayed paths: ToServer carries what the
 * client sends, ToClient what the server's session sends. Both put the message on the clock for
 * kDelay, and Tick moves the clock and the game on by one frame. Each message remembers the
 * connection it was sent on, which is how Cut loses those under way. Connect logs the same account
 * in again afterwards.
 */
#include "tests/support/game/served_table.h"

#include <limits>

#include "engine/crypto.h"

namespace game {

// line_ hands the server to its Session base, so server has to be declared before it.
ServedTable::ServedTable() : server(clock, game.data.Folder()), line_(*this) {
  server.Add(line_);
  account = &server.players.Add("", "phone");
  account->user.coins = account->user.gems = 100'000;
  account->user.userId = Me().id;
  // What new levels and quests bring is told outside the table.
  account->user.xpReward = std::numeric_limits<int32_t>::max();
  account->user.questData = wire::QuestData{};
  account->questsUntil = std::numeric_limits<int64_t>::max();
  // Replaces the hook that LoggedIn has set, so sent receives nothing from here on.
  Network::standIn = [this](std::string_view json) { ToServer(std::string(json)); };
  Me().lbEventInfo = nullptr;  // its result would come in the middle of a game
  Connect();
}

// line_ is destroyed before server, so it has to leave the server's list first.
ServedTable::~ServedTable() { server.Remove(line_); }

void ServedTable::Connect() {
  line_.joined = true;
  server.LogIn(line_, *account);
  Network::RouterJoinAckHandler();
}

void ServedTable::Cut() {
  line_.player = nullptr;
  server.tables.GuestOf(*account).OnClientGone();
  // A message sent on connection 0 finds 1 when it is due and is dropped, even if Connect has been
  // called by then.
  ++connection_;
}

void ServedTable::Pass(float seconds) {
  // Time moves in whole frames: from zero, Pass(0.12) takes three of 0.05 and ends at about 0.15.
  for (float end = static_cast<float>(clock.Now()) + seconds; clock.Now() < end;) Tick();
}

void ServedTable::Join(rules::GameConfiguration game) {
  game.isRemoteGame = true;
  games.Init(game);
  PutBoard();
}

void ServedTable::PutBoard() {
  Tick();  // the scene
  if (games.gameConfiguration->gameType == rules::GameType::SnakeAndLadder) {
    games.BoardLoaded(static_cast<rules::SnakeBoardView&>(board));
  } else {
    games.BoardLoaded(static_cast<rules::GameBoardView&>(board));
  }
}

wire::RoomCheckAck ServedTable::AskFor(wire::RoomCheck room) {
  struct Lobby : Target {
    std::optional<wire::RoomCheckAck> answer;
    void OnAnswer(const wire::RoomCheckAck& told) { answer = told; }
  } lobby;
  Network::RoomCheckAckHandler.Set(&lobby, &Lobby::OnAnswer);
  Network::Send("ga", "RC", std::move(room));
  bool isAnswered = Wait([&] { return lobby.answer.has_value(); }, 5);
  // The handler points to a local object, so it has to be cleared before the function returns,
  // answered or not.
  Network::RoomCheckAckHandler.Clear();
  EXPECT_TRUE(isAnswered) << "the server does not answer the lobby";
  return lobby.answer.value_or(wire::RoomCheckAck{.errorCode = -1});
}

void ServedTable::GoBack(const wire::RoomCheckAck& told) {
  rules::GameConfiguration game;
  game.gameMode = told.gameMode;
  game.gameType = told.gameType;
  game.roomType = told.roomType;
  game.matchType = told.matchType;
  game.roomCost = told.roomCost;
  game.isRemoteGame = true;
  games.Reconnect(game, false, told.gameState);
  games.Enqueue(told);
  PutBoard();
}

void ServedTable::Tick() {
  clock.Pass(kFrame);
  game.frame = kFrame;
  game.Run();
}

void ServedTable::ToServer(std::string json) {
  clock.After(kDelay, [this, frame = crypto::ToBase64(json), connection = connection_] {
    // Checked on arrival, not on sending. After Cut the player is null until Connect, so what the
    // client sends in between is lost as well.
    if (connection == connection_ && line_.player) server.Receive(line_, frame);
  });
}

void ServedTable::ToClient(std::string json) {
  clock.After(kDelay, [this, json = std::move(json), connection = connection_] {
    if (connection != connection_) return;
    // An empty list from spoil loses the message, and a list with the same text twice delivers it
    // twice.
    for (const std::string& text : spoil ? spoil(json) : std::vector{json}) Deliver(text);
  });
}

void ServedTable::Deliver(const std::string& json) {
  wire::YRMessage head;
  if (!wire::FromJson(json, head)) return;
  if (head.RouterHeader == "hb") line_.OnBeatAnswered();
  if (head.RouterHeader == "ga") Network::Data(head, json);
  // Account messages are dropped unless the test sets hearsAccount, so by default the player's
  // data does not follow the server's account.
  if (head.RouterHeader == "us" && hearsAccount) users.OnMessage(head.PayloadURI, json);
}

}  // namespace game
