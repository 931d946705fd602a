/*
 * Carries messages between the server and a table that plays by the rules, over a line whose delay
 * runs on the hand clock. What the server sends goes through SendText to Receive, which sifts it
 * by state and sequence number, and waits in a queue until Play hands it to Handle. The table's
 * own moves go back through the Send overrides, SayNext and SayText. When a number is missing or a
 * broken line returns, CheckRoom asks for the whole table and Rebuild puts it in place. The two
 * sequence counters must restart together with the joins, checks and finals that reset them.
 */
#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/crypto.h"
#include "rules/tournament_seats.h"
#include "server/server.h"
#include "tests/rules/test_table.h"
#include "tests/server/hand_clock.h"

namespace tests {

// A whole client without a screen: it takes and sends the real messages, plays by the rules and
// taps something legal.
class TableClient : public server::Session, public rules::TestTable {
 public:
  TableClient(server::Server& server, HandClock& clock, std::string device, uint32_t seed)
      : Session(server), TestTable({}, seed), timers_(clock) {
    server.Add(*this);
    me_ = server.players.Find("", device);
    if (!me_) me_ = &server.players.Add("", device);
    // A known device gets its old account back, so both are filled up again. Tests that need other
    // amounts must set them after construction.
    me_->user.coins = me_->user.gems = 100'000;
    Connect();
  }
  ~TableClient() { server.Remove(*this); }

  // --- The connection ---

  void Connect() {
    joined = true;
    server.LogIn(*this, *me_);
  }
  // What is on its way is lost in both directions.
  void Disconnect() {
    player = nullptr;
    server.tables.GuestOf(*me_).OnClientGone();
    // Messages under way hold the old number and are dropped when their timer fires, even if
    // Return comes within the delay.
    ++connection_;
  }
  bool IsConnected() const { return player != nullptr; }
  // Finds the way back as clients do.
  void Return() {
    // An unanswered join is sent again as a whole. A running game asks for its table, and so does
    // a tournament between two rooms, where InActive is only a pause. After the end there is
    // nothing to ask for.
    Connect();
    if (gameState == wire::GameState::Joining) {
      Join(wanted_);
    } else if (gameState != wire::GameState::Over &&
               (gameState != wire::GameState::InActive || IsTournament())) {
      CheckRoom();
    }
  }

  void SendText(std::string_view json) override {
    // Recorded when sent, so received also holds messages that a broken line then loses.
    received.emplace_back(json);
    // The text is copied because the view need not outlive this call.
    timers_.After(kDelay, [this, json = std::string(json), connection = connection_] {
      if (connection == connection_) Receive(json);
    });
  }
  void Close() override {}

  template <class Payload>
  void Say(std::string_view code, const Payload& payload, int sequence) {
    wire::Message<Payload> message;
    message.Payload = payload;
    SayMessage(code, std::move(message), sequence);
  }
  template <std::derived_from<wire::YRMessage> Message>
  void SayMessage(std::string_view code, Message message, int sequence) {
    message.RouterHeader = "ga";
    message.PayloadURI = code;
    message.Sequence = sequence;
    SayText(wire::ToJson(message));
  }
  void SayText(const std::string& json) {
    sent.push_back(json);
    // The frame goes in Base64, while sent keeps the plain JSON. It reaches the server only if the
    // same connection still stands.
    timers_.After(kDelay, [this, frame = engine::crypto::ToBase64(json), connection = connection_] {
      if (connection == connection_ && player) server.Receive(*this, frame);
    });
  }
  template <class Message>
  void SayNext(std::string_view code, const Message& message) {
    Say(code, message, ++clientSeq_);
  }

  // --- What a player does ---

  void Join(const wire::RoomJoin& wanted) {
    // Kept for Return, which repeats the join if the line broke before the answer.
    wanted_ = wanted;
    rules::GameConfiguration game;
    game.gameMode = wanted.gameMode;
    game.gameType = wanted.gameType;
    game.roomType = wanted.roomType;
    game.roomCost = wanted.roomCost;
    game.teamup = wanted.teamUp;
    game.matchType = wanted.matchType;
    tournamentState = wire::TournamentState::None;
    hasWonRoom = false;
    game.isRemoteGame = true;
    gameConfiguration = std::make_shared<rules::GameConfiguration>(game);
    result.reset();
    queue_.clear();
    Create();
    gameState = wire::GameState::Joining;
    // The join is number 1, so the next SayNext sends 2.
    Say("RJ", wanted, clientSeq_ = 1);
  }
  void CheckRoom() {
    // From here Receive drops everything but RCA, since later messages would be applied to a table
    // that is out of step.
    gameState = wire::GameState::Reconnecting;
    queue_.clear();
    ++gameSerial;
    ++checks;
    Say("RC", wire::RoomCheck{.roomId = gameData->roomId}, clientSeq_ = 1);
  }
  void Quit() { SayNext("QG", wire::GameQuit{.index = gameData->GetSelfIndex()}); }

  const wire::UserPayload& Account() const { return me_->user; }
  int Seat() const { return gameData->selfIndex; }

  int checks = 0;    // room checks that this client asked for
  int restored = 0;  // whole tables that it was sent
  int joinError = 0;
  bool wasSent = false;                     // home, after leaving
  std::vector<std::string> received, sent;  // every message
  int64_t coins = 0;                        // as the client counts them
  bool hasWonRoom = false;                  // of a tournament
  std::string finalId;
  std::vector<wire::GameEnd> roomEnds;  // in it
  // 0 takes none back, 1 every roll that is offered, 4 about one in four.
  int undoEvery = 0;                    // takes back one roll in so many
  // In the audience: what comes is only kept, and no table follows it.
  bool isWatching = false;
  wire::List<int32_t> ranks;

  // --- The context ---

  void RunAfterTime(float seconds, std::function<void()> action) override {
    // The action may set readQueue again, and without Play the waiting messages would lie there
    // until another one arrives.
    timers_.After(seconds, [this, action = std::move(action)] {
      action();
      Play();
    });
  }
  void GameEnd(const wire::GameEnd& end) override {
    TestTable::GameEnd(end);
    coins += gameConfiguration->WinAmount(end.ranks[gameData->GetSelfIndex()]);
  }
  void SendDiceRoll(const wire::DiceRoll& roll) override { SayNext("DR", roll); }
  void SendFetchDice(const wire::FetchDice& fetch) override { SayNext("FD", fetch); }
  void SendTokenMove(const wire::TokenMove& move) override { SayNext("TM", move); }
  void SendUndo(const wire::DiceUndo& undo) override { SayNext("UN", undo); }
  void Reconnect() override {
    // One check at a time: a second would restart the numbering while the first is unanswered.
    if (gameState != wire::GameState::Reconnecting) CheckRoom();
  }
  // No tap that was meant for the old roll comes through.
  void DeActivateTokens(int) override { ++turnSerial; }
  void DeActivateDice(int) override { ++turnSerial; }
  void EnableUndo(int cost, float left, float total) override {
    TestTable::EnableUndo(cost, left, total);
    // Zero is tested first, so Random gets no empty range. With 4 it draws 1 to 4, and only a 1
    // goes on.
    if (undoEvery == 0 || Random(1, undoEvery) > 1) return;
    RunInTurn(0.4f, [this] {
      // The exchange closes the window as it reads it, so a roll is taken back once at most, and
      // not at all if the window has closed meanwhile.
      if (std::exchange(undoWindow, false)) gameEngine->Undo(true);
    });
  }

 private:
  // Seconds for one direction; a question and its answer take at least 0.06.
  static constexpr double kDelay = 0.03;

  void Receive(const std::string& json) {
    wire::YRMessage head;
    if (!wire::FromJson(json, head)) return;
    // Answered before the other checks, so a client that watches or waits still shows that it is
    // alive.
    if (head.RouterHeader == "hb") return SayText(R"({"RH":"ha"})");
    if (isWatching || head.RouterHeader != "ga") return;
    const wire::Text& code = head.PayloadURI;
    if (gameState == wire::GameState::InActive && !IsTournament()) return;
    if (gameState == wire::GameState::Joining && code != "RJA" && code != "RCA") return;
    if (gameState == wire::GameState::Reconnecting && code != "RCA") return;
    // After number 7 only 8 fits; a 9 means that something was lost, and the whole table is asked
    // for. Numbers below 2 are taken without comparison and start the count again.
    if (head.Sequence >= 2 && head.Sequence != serverSeq_ + 1) return Reconnect();
    serverSeq_ = head.Sequence;
    // The state changes on arrival and not in Handle, as the answer may wait in the queue while
    // the check above would drop what follows it.
    if (code == "RJA") gameState = wire::GameState::Matching;
    if (code == "RCA") {
      // The answer describes the whole table, so older messages must not be applied on top of it,
      // and whatever held up the queue no longer counts.
      queue_.clear();
      ++gameSerial;
      readQueue = true;
      gameState = wire::GameState::Matching;
    }
    queue_.emplace_back(code, json);
    Play();
  }

  // The next messages, as long as nothing is shown that they have to wait for.
  void Play() {
    while (readQueue && !queue_.empty()) {
      // Taken out before it is handled, because Handle can lead to CheckRoom, which clears the
      // queue.
      auto [code, json] = std::move(queue_.front());
      queue_.pop_front();
      Handle(code, json);
    }
  }

  template <class Payload>
  static Payload Read(const std::string& json) {
    wire::Message<Payload> message;
    std::string error;
    // A message that can't be read throws instead of being skipped, as the table would go on with
    // a move missing.
    if (!wire::FromJson(json, message, &error) || !message.Payload) throw std::runtime_error(error);
    return *message.Payload;
  }

  void Handle(const std::string& code, const std::string& json) {
    if (code == "RJA") {
      auto ack = Read<wire::RoomJoinAck>(json);
      clientSeq_ = 1;
      joinError = ack.errorCode;
      if (joinError) {
        gameState = wire::GameState::InActive;
        return;
      }
      coins = ack.coins;
      // The price the server names replaces the wanted one, since Start takes it off the coins.
      gameConfiguration->roomCost = ack.roomCost;
      gameConfiguration->roomId = ack.roomId;
      if (IsTournament()) tournamentState = wire::TournamentState::Matching;
      TestTable::RoomJoinAck(ack);
    } else if (code == "RCA") {
      Rebuild(Read<wire::RoomCheckAck>(json));
    } else if (code == "PA") {
      auto player = Read<wire::PlayerInfo>(json);
      // The index of a player holds both room and seat. Only people of the own room sit at this
      // table.
      int room = rules::GetRoomAndPlayerIndex(player.index).room;
      if (!IsTournament() || gameData->IsSameRoom(room)) AddPlayer(player);
    } else if (code == "GS") {
      Start(Read<wire::GameStart>(json));
    } else if (code == "TFJ") {
      JoinFinal(Read<wire::TournFinalsJoin>(json));
    } else if (code == "TS") {
      TurnSwitch(Read<wire::TurnSwitch>(json));
    } else if (code == "DR") {
      DiceRoll(Read<wire::DiceRoll>(json));
    } else if (code == "ED") {
      ExtraDiceRoll(Read<wire::ExtraDiceRoll>(json));
    } else if (code == "FDA") {
      auto ack = Read<wire::FetchDiceAck>(json);
      ExtraDiceRoll({ack.activeIndex, ack.numDices, ack.dices});
    } else if (code == "UNA") {
      UndoAck(Read<wire::UndoAck>(json));
    } else if (code == "TM") {
      TokenMove(Read<wire::TokenMove>(json));
    } else if (code == "CB") {
      SetType(Read<wire::ConvertBot>(json).activeIndex, wire::PlayerType::SelfBot);
    } else if (code == "CH") {
      auto human = Read<wire::ConvertHuman>(json);
      SetType(human.activeIndex, wire::PlayerType::Self);
      // The turn starts again only if it belongs to this seat and has time left.
      if (human.activeIndex == gameData->activeIndex && human.timeLeft > 0) RestartTurn();
    } else if (code == "QGA") {
      HandleQuit(Read<wire::GameQuit>(json));
    } else if (code == "GE") {
      auto end = Read<wire::GameEnd>(json);
      // The end of a room need not be the end of the tournament, so GameEnd is not called for it.
      if (IsTournament()) {
        EndRoom(end);
      } else {
        GameEnd(end);
      }
    }
  }

  // --- Tournaments ---

  bool IsTournament() const {
    return gameConfiguration && gameConfiguration->matchType == wire::MatchType::Tournament;
  }
  void Start(const wire::GameStart& start) {
    using wire::TournamentState;
    // GS comes twice in a tournament. The first pays the stake and opens the first round; the
    // second finds Qualifier, costs nothing more, and starts a game only for who has won their
    // room.
    if (tournamentState == TournamentState::Qualifier) {
      tournamentState = TournamentState::Finals;
      finalId = start.roomId;
      if (!hasWonRoom) return;
    } else {
      coins -= gameConfiguration->roomCost;
      if (IsTournament()) tournamentState = TournamentState::Qualifier;
    }
    GameStart(start);
  }
  void EndRoom(const wire::GameEnd& end) {
    roomEnds.push_back(end);
    // In the final this is the end of everything, and prizes in gold are added here because
    // GameEnd, which adds winnings elsewhere, is passed by.
    if (tournamentState == wire::TournamentState::Finals) {
      tournamentState = wire::TournamentState::Over;
      gameState = wire::GameState::Over;
      result = end;
      for (const auto& prize : end.tournWinReward) {
        if (prize->type == wire::GameCurrencyType::Gold) coins += prize->count;
      }
    } else if (gameData->IsSameRoom(end.roomIndex)) {
      hasWonRoom = end.ranks[gameData->selfIndex] == 1;
      gameState = wire::GameState::InActive;
      gameData = std::make_unique<rules::GameData>(*this);
      readQueue = true;
    }
  }
  void JoinFinal(const wire::TournFinalsJoin& final) {
    // The final counts anew in both directions, so the next message from the server must be number
    // 2.
    serverSeq_ = clientSeq_ = 1;
    gameState = wire::GameState::Active;
    gameConfiguration->gameMode = final.gameMode;
    gameData = std::make_unique<rules::GameData>(*this);
    gameData->Init(final, gameEngine->GetGoalEnd());
  }

  void Rebuild(const wire::RoomCheckAck& ack) {
    ++restored;
    clientSeq_ = 1;
    gameState = ack.errorCode ? wire::GameState::InActive : ack.gameState;
    if (ack.errorCode) return;
    coins = ack.coins;
    gameConfiguration->playerCount = ack.playerCount;
    gameConfiguration->matchType = ack.matchType;
    // Must be set before FindOwnRoom, which reads it to see whether the tournament is over.
    tournamentState = ack.tournamentState;
    if (IsTournament() && !FindOwnRoom(ack)) return;
    gameData->Init(ack, gameEngine->GetGoalEnd());
    gameEngine->Initialize();
    // Offers from the table before the check do not belong to the rebuilt one.
    undoWindow = false;
    offered = {};
    // The end was missed while the line was down, so it is played from the answer.
    if (ack.gameState == wire::GameState::Over) return GameEnd(*ack.gameEnd);
    if (ack.gameState == wire::GameState::Active && ack.timeLeft > 0) RestartTurn();
  }
  // False when the player has no game in the tournament now.
  bool FindOwnRoom(const wire::RoomCheckAck& ack) {
    for (const auto& player : ack.players) {
      bool isOwn = player->playerType == wire::PlayerType::Self ||
                   player->playerType == wire::PlayerType::SelfBot;
      // Learnt again from the list of players, as the end of the own room may have been among the
      // lost messages.
      if (isOwn) hasWonRoom = player->tournamentStatus == wire::TournamentStatus::Final;
    }
    if (tournamentState == wire::TournamentState::Over) wasSent = true;
    if (ack.gameState == wire::GameState::Active) return true;
    gameData = std::make_unique<rules::GameData>(*this);
    return false;
  }
  void RestartTurn() {
    int active = gameData->activeIndex;
    gameEngine->ReStartTurn(active);
    const rules::PlayerData* player = gameData->GetPlayer(active);
    bool isVesko = gameConfiguration->gameType == wire::GameType::Vesko;
    // In this game the dice are enabled here only if a roll is allowed and none lies on the table
    // yet.
    if (isVesko && player && player->EnableRoll() && player->rolledDices.empty()) {
      EnableDiceRoll(active);
    }
  }
  void SetType(int seat, wire::PlayerType type) {
    if (auto* player = gameData->GetPlayer(seat)) player->playerType = type;
  }
  void HandleQuit(const wire::GameQuit& quit) {
    // Between two rooms of a tournament nobody else can leave.
    bool isBetweenRooms = gameState == wire::GameState::InActive;
    // A quit that carries the end of the game is handled as that end; otherwise the player is
    // simply sent home.
    if (isBetweenRooms || quit.index == gameData->GetSelfIndex()) {
      if (quit.gameEnd) return IsTournament() ? EndRoom(*quit.gameEnd) : GameEnd(*quit.gameEnd);
      gameState = wire::GameState::InActive;
      wasSent = true;
    } else if (gameState == wire::GameState::Matching) {
      gameData->RemovePlayer(quit.index);
    } else if (auto* player = gameData->GetPlayer(quit.index)) {
      player->SetState(wire::PlayerState::Left);
      gameEngine->MoveAllTokenToHome(*player);
    }
  }

  server::Timers timers_;
  // Stays set while the line is down, when player is null, so Account can be read at any time.
  server::Player* me_ = nullptr;
  std::deque<std::pair<std::string, std::string>> queue_;
  wire::RoomJoin wanted_;
  int connection_ = 0;
  // The last number taken from the server, and the last one sent to it.
  int serverSeq_ = 0, clientSeq_ = 0;
};

}  // namespace tests
