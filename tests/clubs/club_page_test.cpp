/*
 * Plays the club screens through taps and texts, in two settings. The ClubPage tests go through an
 * OnlinePlayer, where answers take their own time, so they wait for a text or a state before the
 * next tap. The OnStage tests put a function in Network::standIn and look at what would have been
 * sent. That function is static and may hold references to a test's locals, so each of these tests
 * sets it back to nullptr at its end. Both kinds open a named example first, and Run lets game
 * time pass between steps.
 */
#include "clubs/feed/dynamic_chat_scroll_view.h"
#include "engine/files.h"
#include "examples/example.h"
#include "foundation/awaited.h"
#include "foundation/modal_manager.h"
#include "foundation/renew_screens.h"
#include "foundation/yr_time.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/player.h"
#include "wire/economy/purchase.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

class ClubPage : public testing::Test {
 protected:
  ClubPage() {
    CurrentUser().xp = 100'000;
    examples::Examples::Find("HomeScene")->open();
    player.game.Run(1);
    // What the login brings.
    while (The<ModalManager>().IsModalOpen()) {
      // Going back once may uncover or bring another modal, so the game runs a second before the
      // next look. Club is tapped only when none is left in the way.
      player.game.Back();
      player.game.Run(1);
    }
    player.game.Tap("Club");
    player.game.Run(1);
  }
  tests::OnlinePlayer player;
};

// From looking for a club to one of their own and out again, against the real server.
TEST_F(ClubPage, APlayerFoundsAClubAndWritesToIt) {
  player.game.Tap("Create a club");
  player.game.Type("nameField", "Night Owls");
  CurrentUser().gems = 10'000;
  player.game.Tap("Create");
  // The name was typed as Night Owls. Waiting for capitals means waiting for the club's own page,
  // not for the text in the name field.
  player.WaitFor("NIGHT OWLS");
  player.game.Run(1);
  player.game.Back();
  player.game.Run(1);
  player.WaitFor("Write to your club");
  // The button alone is not enough. The club's data must have come and no request for a page may
  // be out before the first line is written.
  player.Wait([&] { return The<ClubManager>().clubData && !The<ChatManager>().requestSend; });
  player.game.Tap("Write to your club");
  player.game.Type("typed", "Is anybody here?");
  player.game.Tap("sendBtn");
  player.WaitFor("Is anybody here?");
  player.Wait([&] { return !The<ChatManager>().pendingMessage; });

  player.game.Tap("Ask");
  player.game.Run(0.5f);
  player.game.Tap("Coins");
  player.WaitFor("0/500");
  // The time must lie more than 60 beyond now, so a zero or a time just running out does not
  // count. Only then does the second tap on Ask meet a running wait.
  player.Wait([&] { return CurrentUser().requestTimer > YRTime::UnixTimeNow() + 60; });
  player.game.Tap("Ask");
  player.WaitFor("Ask again in");
}

TEST_F(ClubPage, ALivingClubTakesAPlayerIn) {
  player.WaitFor("Join");
  // Taken before the first tap, as the button may be gone afterwards while the impatient taps
  // still land on its place.
  Vec2 join = player.game.Find("Join").Position();
  int64_t gold = CurrentUser().gold;
  player.game.Tap("Join");
  for (int more = 0; more < 2; ++more) {
    player.game.Run(0.3f);
    player.game.TapAt(join);
  }
  player.WaitFor("Write to your club");
  player.WaitFor("Give");
  EXPECT_TRUE(CurrentUser().clubData);
  // Two or more means that somebody besides the player is there.
  EXPECT_GT(The<ClubManager>().GetOnlineCount(), 1);
  // The extra taps fell on whatever had taken the button's place. Unchanged gold shows that they
  // gave nothing away.
  EXPECT_EQ(CurrentUser().gold, gold);
}

// The player is fetched anew after each break.
TEST_F(ClubPage, ShowsTheClubThatThePlayerWasTakenIntoMeanwhile) {
  // Wraps a payload as a message and hands its JSON to the UserManager, as if the server had sent
  // it. The decay strips the const reference from the parameter's type.
  auto tell = [](const char* code, const auto& payload) {
    wire::Message<std::decay_t<decltype(payload)>> message;
    message.Payload = payload;
    The<UserManager>().OnMessage(code, wire::ToJson(message));
  };
  player.server.Pause();  // it knows of no club
  wire::UserPayload me = RichPayload();
  me.userId = CurrentUser().id;
  me.xp = CurrentUser().xp;
  me.userClubData->ClubName = "ROOKS";
  tell("UG", me);
  player.game.Run(1);
  EXPECT_TRUE(player.game.Shows("ROOKS"));
  // A new code with a new name makes this a change of club, not just of its name.
  me.userClubData->clubCode = "CLUB2";
  me.userClubData->ClubName = "KNIGHTS";
  tell("UG", me);
  player.game.Run(1);
  EXPECT_TRUE(player.game.Shows("KNIGHTS")) << "another club";
  tell("CLRA", wire::ClubLeaveRequestAck{.userID = me.userId});
  player.game.Run(1);
  EXPECT_TRUE(player.game.Shows("Create a club"));
  // The payload equals the last one before leaving. It must still count as news, so comparing it
  // with the last payload instead of the present state would fail here.
  tell("UG", me);
  player.game.Run(1);
  EXPECT_TRUE(player.game.Shows("KNIGHTS")) << "the same again";
}

TEST_F(ClubPage, ABoughtPackIsForTheWholeClub) {
  player.WaitFor("Join");
  player.game.Tap("Join");
  player.WaitFor("Write to your club");
  int64_t gems = CurrentUser().gems;
  files::Write(player.game.data.Folder() + "/server/sold.txt", "token club_pack_1\n");
  // The package and the token match the line written to the server's folder just before. That file
  // has to be there when the purchase arrives.
  Network::Send("us", "PU", wire::CompletePurchase{.pkgId = "club_pack_1", .googleToken = "token"});
  player.WaitFor("for each of 8 mates");
  player.game.Run(1);
  player.game.Tap("Okay");
  EXPECT_EQ(CurrentUser().gems, gems + 100);
  player.game.Run(1);
  player.Wait([&] { return player.game.IsShown("buyerBtn"); });
}

// The page that is asked for again and the player often come in the same frame.
TEST_F(OnStage, ABreakLeavesWhatIsBeingWrittenToTheClub) {
  Network::standIn = [](std::string_view) {};
  examples::Examples::Find("ClubActivitySubPage")->open();
  game.Run(1);
  game.Tap("Write to your club");
  game.Type("typed", "Who is");
  auto& chats = The<ChatManager>();
  chats.RouterJoinAckHandler();  // a gap in the lines, too, lets the feed begin anew
  game.Run();
  // Nothing runs between here and the check, so the reconnect, the page and the renewed screens
  // all fall into one frame while "Who is" stands unsent in the field.
  Awaited::OnConnected();
  chats.RouterJoinAckHandler();
  chats.OnPage({.type = wire::ChatType::CLUB});
  RenewScreens();
  EXPECT_TRUE(game.IsShown("typed"));
  Network::standIn = nullptr;
}

// One gives and joins games there.
TEST_F(OnStage, TapsThatWereMeantForSomethingElseDoNothingInTheFeed) {
  std::string joined;
  Network::standIn = [&](std::string_view json) {
    wire::YRMessage message;
    wire::FromJson(json, message);
    if (message.PayloadURI == "RJ") joined += "RJ ";
  };
  // Taps the place of the button, not the button by name, so that whatever lies above it gets the
  // tap.
  auto tapInvite = [&] {
    Object& button = game.Find("invite/Button");
    game.TapAt(button.ToWorld() * button.LocalRect().Centre());
  };
  examples::Examples::Find("AskPopup")->open();
  game.Run(0.5f);
  game.Tap("askCoins");
  // No frame runs after the choice of coins, so this is the second half of a double tap.
  tapInvite();
  EXPECT_EQ(joined, "") << "it was meant for the coins";
  examples::Examples::Find("AskPopup")->open();
  game.RunUntil([&] { return !game.IsShown("askCoins"); });
  tapInvite();
  EXPECT_EQ(joined, "") << "the choice has just closed by itself";
  game.Run(0.5f);
  // Half a second later the same tap counts. This also shows that the earlier ones did not simply
  // miss.
  tapInvite();
  EXPECT_EQ(joined, "RJ ");
  Network::standIn = nullptr;
}

// The row that is free then shows the next request, at the same place.
TEST_F(OnStage, ASecondTapGivesToNobodyElse) {
  int gifts = 0;
  Network::standIn = [&](std::string_view json) {
    wire::YRMessage message;
    wire::FromJson(json, message);
    gifts += message.PayloadURI == "CDM";
  };
  examples::Examples::Find("ClubActivitySubPage")->open();
  auto request = [](int person, int given) {
    return ClubChatScrollData::Of({.type = wire::ChatMessageType::RequestCoin,
                                   .gameCode = std::to_string(person),
                                   .count = given,
                                   .maxAmt = 100});
  };
  ScrollEntries lines;
  for (int person = 0; person < 30; ++person) lines.push_back(request(person, 0));
  auto& feed = *game.world.Find<DynamicChatScrollView>();
  feed.SetData(lines);
  game.Run(1);
  Object& give = *feed.GetScrollItems()[2]->Owner().FindDeep("donateBtn");
  // Kept as a place because the row may hold somebody else's request after the update.
  Vec2 place = give.ToWorld() * give.LocalRect().Centre();
  game.TapAt(place);
  // 100 of 100 fills the request of person 2, and its row becomes free.
  feed.UpdateIfExits(request(2, 100));
  game.Run(0.5f);
  // Half a second after the gift this tap is still taken for a repeat. The one after another half
  // second gives again, which makes two.
  game.TapAt(place);
  EXPECT_EQ(gifts, 1);
  game.Run(0.5f);
  game.TapAt(place);
  EXPECT_EQ(gifts, 2);
  Network::standIn = nullptr;
}

}  // namespace
}  // namespace game
