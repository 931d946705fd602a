// Players who get to know each other at a table.
#include "social/friends_manager.h"
#include "social/modals.h"
#include "social/profile_modal_data.h"
#include "table/game_manager.h"
#include "table/moments.h"
#include "tests/support/game/player.h"
#include "wire/social/buddy.h"

namespace game {
namespace {

// A table for two with Omar at seat 2. The messages about buddies name the seat and the user id,
// while friends are kept by fbid, so the table must be filled before any of them comes.
struct Buddies : LoggedIn {
  Buddies() {
    auto& games = The<GameManager>();
    games.MakeTable({.gameMode = wire::GameMode::OneVsOne,
                     .gameType = wire::GameType::Ludo,
                     .isRemoteGame = true});
    rules::RoomJoinAck table;
    table.players = {wire::PlayerInfo{.index = 2, .id = "user-7", .name = "Omar", .fbid = "fb-7"}};
    games.gameData->Init(table, 57);
  }
  bool AreBuddies() { return The<FriendsManager>().IsGameBuddy("fb-7"); }
};

TEST_F(Buddies, BothMustWantIt) {
  // Refusing comes first: after an accepted round the two would be buddies already, and the
  // refusal would prove nothing.
  for (bool isWanted : {false, true}) {
    buddyAsked({.index = 2, .userId = "user-7"});
    game.Run(2);
    game.Tap(isWanted ? "Accept" : "Decline");
    game.Run(1);
    EXPECT_EQ(Sent<wire::BuddyResponse>("BR").accepted, isWanted);
    EXPECT_EQ(AreBuddies(), isWanted);
  }
  // The first half ended with a friendship. It has to go, or the refusal below would find them
  // still buddies.
  The<FriendsManager>().RemoveGameBuddy("fb-7");
  for (bool isWanted : {false, true}) {
    buddyAnswered({.accepted = isWanted, .index = 2, .userId = "user-7"});
    EXPECT_EQ(AreBuddies(), isWanted);
  }
}

TEST_F(Buddies, AreAskedAtTheirSeat) {
  game.LoadScene("GameScene");
  The<GameManager>().gameState = wire::GameState::Active;
  // The message names just the seat, so it makes sense only while both sit at the table.
  modals::OpenProfileModal({.index = 2, .fbid = "fb-7", .canAddBuddy = true});
  game.Run(1);
  game.Tap("addBuddyBtn");
  EXPECT_EQ(Sent<wire::AddBuddy>("AB").index, 2);
}

}  // namespace
}  // namespace game
