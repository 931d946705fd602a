// However a bad line repeats or loses a request for a seat, the player pays one stake for one game.
#include "tests/server/table/tables.h"
#include "tests/server/test_phone.h"

namespace tests {
namespace {

// On a line that jams, what a client repeated until it heard an answer arrives when the game runs,
// or when it is over.
TEST_F(Tables, ARepeatedRequestCostsNoSecondStake) {
  wire::RoomJoin teams = SeatFor(GameMode::FourPlayer);
  teams.teamUp = true;
  for (const wire::RoomJoin& wanted : {SeatFor(GameMode::OneVsOne), teams, SeatInTournament()}) {
    SCOPED_TRACE(NameOf(wanted));
    server::TestPhone phone(server_, "jammed");
    phone.isDeaf = true;
    server::Player& me = *phone.player;
    me.user.coins = 100'000;
    auto ask = [&] {
      phone.Say("ga", "RJ", wanted);
      clock_.Pass(30);
    };
    ask();
    EXPECT_EQ(me.user.coins, 100'000 - kBet);
    ask();
    EXPECT_EQ(me.user.coins, 100'000 - kBet);
    server_.tables.GuestOf(me).room->Decide();
    int64_t coins = me.user.coins;
    ask();
    EXPECT_EQ(me.user.coins, coins);
    // Now it has heard, and asks for the next one.
    for (int beats = 0; beats < 10; ++beats) phone.OnBeatAnswered();
    ask();
    EXPECT_EQ(me.user.coins, coins - kBet);
  }
}

// Another refusal would reach the client when it asks for the next game, and count for that one.
TEST_F(Tables, ARepeatedRequestIsRefusedOnce) {
  server::TestPhone phone(server_, "slow");
  phone.isDeaf = true;
  wire::RoomJoin wanted = SeatFor(GameMode::Private);
  wanted.roomId = "unknown";
  for (size_t answers : {1, 0, 0}) {
    phone.Say("ga", "RJ", wanted);
    EXPECT_EQ(phone.Heard<wire::RoomJoinAck>("RJA").size(), answers);
  }
}

// The line breaks before the client hears of its seat, and the next one, too; the game is over when
// it is back. At the table it asks for the same seat, and in the lobby for another one.
TEST_F(Tables, AGameOfWhichNobodyHeardCostsNoSecondStake) {
  for (bool isInLobby : {false, true}) {
    for (const wire::RoomJoin& wanted : {SeatFor(GameMode::OneVsOne), SeatInTournament()}) {
      SCOPED_TRACE((isInLobby ? "in the lobby, " : "at the table, ") + NameOf(wanted));
      auto lost = std::make_unique<server::TestPhone>(server_, "lost");
      lost->isDeaf = true;
      server::Player& me = *lost->player;
      me.user.coins = 100'000;
      lost->Say("ga", "RJ", wanted);
      clock_.Pass(30);
      EXPECT_EQ(me.user.coins, 100'000 - kBet);
      lost.reset();
      auto check = [&](server::TestPhone& phone) {
        if (isInLobby) return phone.Say("ga", "RC", wire::RoomCheck());
        if (wanted.matchType == wire::MatchType::Tournament)
          phone.Say("ga", "RC", wire::RoomCheck{.matchType = wanted.matchType});
      };
      lost = std::make_unique<server::TestPhone>(server_, "lost");
      lost->isDeaf = true;
      check(*lost);
      lost.reset();
      const std::shared_ptr<server::Room>& room = server_.tables.GuestOf(me).room;
      for (int rooms = 0; rooms < 2; ++rooms) {  // the final, too
        if (room && room->State() == GameState::Active) room->Decide();
        clock_.Pass(60);
      }
      int64_t coins = me.user.coins;

      server::TestPhone phone(server_, "lost");
      auto ask = [&] {
        phone.Say("ga", "RJ", wanted);
        clock_.Pass(30);
        return phone.Heard<wire::RoomJoinAck>("RJA").at(0).errorMessage;
      };
      check(phone);
      if (!isInLobby) {
        EXPECT_EQ(ask(), "GAME_ALREADY_OVER");
        EXPECT_EQ(me.user.coins, coins);
      }
      EXPECT_EQ(ask(), "");
      EXPECT_EQ(me.user.coins, coins - kBet);
    }
  }
}

// There nobody knows of the one before.
TEST_F(Tables, TheSameRequestFromAnotherPhoneAsksForAnotherGame) {
  wire::RoomJoin wanted = SeatFor(GameMode::OneVsOne);
  auto lost = std::make_unique<server::TestPhone>(server_, "lost");
  lost->isDeaf = true;
  lost->Say("ga", "RJ", wanted);
  clock_.Pass(30);
  server_.tables.GuestOf(*lost->player).room->Decide();
  lost.reset();
  server::TestPhone phone(server_, "lost");
  phone.join.deviceId = "another";
  phone.Say("ga", "RJ", wanted);
  EXPECT_EQ(phone.Heard<wire::RoomJoinAck>("RJA").at(0).errorMessage, "");
}

}  // namespace
}  // namespace tests
