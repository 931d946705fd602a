/*
 * Plays notices from the server into a logged-in game and checks what the player sees and what the
 * game sends back. Arrive() hands a message straight to Network::Data and lets game time pass,
 * Tap() answers the toast or dialog, and the tests then look at the sent codes, the raised events
 * and the player's data. The invites are members of the fixture, so a test changes a field and
 * sends the same one again. Ids matter in that: a game invite whose id has been seen shows no
 * toast.
 */
#include "services/mobile_services_manager.h"
#include "social/club_manager.h"
#include "table/game_manager.h"
#include "tests/support/game/player.h"
#include "wire/economy/magic_roll.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"
#include "wire/social/game_invite.h"
#include "wire/table/room_check.h"

namespace game {
namespace {

class ServerNoticesTest : public LoggedIn {
 protected:
  // The message goes in twice, as a typed object and as its JSON text, since Network::Data takes
  // both. No connection is involved.
  template <class Payload>
  void Arrive(std::string_view router, std::string_view code, const Payload& payload) {
    wire::Message<Payload> message;
    message.RouterHeader = router;
    message.PayloadURI = code;
    message.Payload = payload;
    Network::Data(message, wire::ToJson(message));
    game.Run(2);  // a toast takes its time
  }
  void Tap(const char* what) {
    game.Tap(what);
    game.Run(1);
  }
  wire::Invite invite{.id = 1,
                      .roomCost = 500,
                      .gameMode = wire::GameMode::Private,
                      .gameType = wire::GameType::Ludo,
                      .roomType = wire::RoomType::Classic,
                      .roomId = "room-1",
                      .name = "Bram",
                      .userId = "user-9"};
  wire::ClubInvite clubInvite{
      .id = 1, .name = "Bram", .senderID = "user-9", .userId = "user-9", .clubCode = "CLUB2"};
};

TEST_F(ServerNoticesTest, GameInvite) {
  // Exactly the price of the room, so this also checks that a player with nothing to spare may
  // join.
  Me().gold = invite.roomCost;
  Arrive("iv", "", invite);
  EXPECT_TRUE(game.Shows("Bram"));
  EXPECT_TRUE(MobileServicesManager::Instance()->openedThroughGameInviteNotif);
  Tap("Join");
  auto& games = *GameManager::Instance();
  // The lines below read through the configuration, so the test has to stop here if there is none.
  ASSERT_TRUE(games.gameConfiguration);
  EXPECT_EQ(games.gameConfiguration->roomId, "room-1");
  EXPECT_TRUE(games.gameConfiguration->isRemoteGame);

  // Not twice, and not from the player.
  Arrive("iv", "", invite);
  EXPECT_FALSE(game.IsShown("GameToast(Clone)"));
  // A new id, so that a missing toast is due to the sender being the player and not to the
  // repeated invite.
  invite.id = 2;
  invite.userId = Me().id;
  Arrive("iv", "", invite);
  EXPECT_FALSE(game.IsShown("GameToast(Clone)"));
}

TEST_F(ServerNoticesTest, GameInviteThatCantBeAccepted) {
  // The toast still comes for a room that costs too much; it is Join that must not lead to a game.
  invite.roomCost = 1'000'000;
  Arrive("iv", "", invite);
  Tap("Join");
  EXPECT_FALSE(GameManager::Instance()->gameConfiguration);

  // A newer kind of room.
  invite = {.id = 2,
            .gameMode = wire::GameMode::Private,
            .gameType = wire::GameType::Ludo,
            .roomType = wire::RoomType(99),
            .roomId = "room-2",
            .userId = "user-9"};
  // This invite has its own id because a repeated one would show no toast to tap.
  Arrive("iv", "", invite);
  Tap("Join");
  EXPECT_FALSE(GameManager::Instance()->gameConfiguration);
  EXPECT_TRUE(game.IsShown("CommonModal(Clone)"));
}

TEST_F(ServerNoticesTest, ClubInvite) {
  // An invite into the club the player is already in is dropped without a toast.
  clubInvite.clubCode = Me().clubData->clubCode;
  Arrive("civ", "", clubInvite);
  EXPECT_FALSE(game.IsShown("GameToast(Clone)"));

  // Into another club: only after leaving this one.
  auto accept = [&] {
    // Each call makes an invite that is new in both id and club: the first one raises the id from
    // 1 to 2 and so names "CLUB2", which is the code expected below.
    ++clubInvite.id;
    clubInvite.clubCode = "CLUB" + std::to_string(clubInvite.id);
    Arrive("civ", "", clubInvite);
    Tap("Accept");
  };
  accept();
  // Accept alone sends nothing while the player has a club; the request leaves after Yes.
  EXPECT_EQ(SentCodes(), "");
  Tap("Yes");
  EXPECT_EQ(Sent<wire::ClubInviteAccept>("CJR").clubCode, "CLUB2");
  EXPECT_EQ(Sent<wire::ClubInviteAccept>("CJR").senderUserID, "user-9");
  EXPECT_TRUE(Sent<wire::ClubInviteAccept>("CJR").throughInvite);

  // A leader must stay with the others.
  sent.clear();
  // Two things decide here: the rank in the player's own data and the number of members that
  // ClubManager holds. With two members the leader gets a dialog with Okay and no Yes.
  Me().clubData->designation = wire::ClubMemDesignation::LEADER;
  ClubManager::Instance()->clubData =
      wire::ClubData{.memberData = {wire::MemberData(), wire::MemberData()}};
  accept();
  EXPECT_FALSE(game.Shows("Yes"));
  Tap("Okay");
  EXPECT_EQ(SentCodes(), "");
  ClubManager::Instance()->clubData->memberData.pop_back();
  accept();
  Tap("Yes");
  EXPECT_EQ(SentCodes(), "CJR") << "there are no others";

  // Without a club there is nothing to leave, so Accept sends the request without a question.
  sent.clear();
  Me().clubData = nullptr;
  accept();
  EXPECT_EQ(SentCodes(), "CJR");
}

TEST_F(ServerNoticesTest, MagicRoll) {
  Hear({"mr-count-update", "mr-receive"});
  int before = Me().GetMagicRollsCount();
  // A roll without a sender is ignored: no event is raised.
  Arrive("smr", "", wire::ReceiveMagicRoll{.sender = ""});
  EXPECT_EQ(Raised(), "");
  Arrive("smr", "", wire::ReceiveMagicRoll{.sender = "fb-7"});
  EXPECT_EQ(Raised(), "mr-count-update, mr-receive");
  EXPECT_EQ(Me().GetMagicRollsCount(), before + 1);
  while (Me().GetMagicRollsCount() < Me().GetStorageCap()) Me().magicRolls.push_back("fb-8");
  // The storage is full by now, so this roll is dropped silently and the count stays at the cap.
  Arrive("smr", "", wire::ReceiveMagicRoll{.sender = "fb-7"});
  EXPECT_EQ(Raised(), "");
  EXPECT_EQ(Me().GetMagicRollsCount(), Me().GetStorageCap());
  // An error can come without the list of those that are left.
  Answer("UMRA", wire::UseMagicRollAck{.errorCode = 1});
  Arrive("smr", "", wire::ReceiveMagicRoll{.sender = "fb-7"});
  // The failed answer has left the player without rolls, so the next one makes the count 1 instead
  // of being turned away at the cap.
  EXPECT_EQ(Me().GetMagicRollsCount(), 1);
}

TEST_F(ServerNoticesTest, NothingIsComparedWithAnUnknownPlayer) {
  // Each of these notices is normally checked against the player's id, club or rolls, so all three
  // have to cope with there being no player data.
  users.userData = nullptr;
  Arrive("iv", "", invite);
  Arrive("civ", "", clubInvite);
  Arrive("smr", "", wire::ReceiveMagicRoll{.sender = "fb-7"});
  EXPECT_FALSE(game.IsShown("GameToast(Clone)"));
}

// Takes itself off the handler while the handler is calling it, so this also needs removal to work
// in the middle of a call.
struct Lobby : engine::Target {
  void OnRoomCheck(const wire::RoomCheckAck& answer) {
    ++told;
    coins = answer.coins;
    Network::RoomCheckAckHandler.Remove(this, &Lobby::OnRoomCheck);
  }
  int told = 0;
  int64_t coins = 0;
};

TEST_F(ServerNoticesTest, RoomCheckGoesToTheLobbyOnce) {
  Lobby lobby;
  Network::RoomCheckAckHandler.Set(&lobby, &Lobby::OnRoomCheck);
  Arrive("ga", "RCA", wire::RoomCheckAck{.coins = 77});
  // By now nobody is listening. The coins stay at 77 because the second answer, with 78, finds no
  // handler.
  Arrive("ga", "RCA", wire::RoomCheckAck{.coins = 78});
  EXPECT_EQ(lobby.told, 1);
  EXPECT_EQ(lobby.coins, 77);
}

}  // namespace
}  // namespace game
