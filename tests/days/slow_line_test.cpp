#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <iostream>

#include "account/user_manager.h"
#include "clubs/feed/club_activity_sub_page.h"
#include "engine/input_field.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "server/buddies.h"
#include "social/chat/club_post.h"
#include "social/chat_manager.h"
#include "social/friends_manager.h"
#include "social/modals.h"
#include "social/profile_modal_data.h"
#include "table/game_manager.h"
#include "tests/days/busy_life.h"
#include "tests/support/game/table_taps.h"
#include "tests/support/game/watcher.h"
#include "wire/account/profile.h"
#include "wire/social/club_join.h"

// Answers take seconds. Meanwhile the player taps again, goes to another screen or to a table, or
// the line breaks. All the same both sides must agree on what the player owns; nothing may wait for
// ever, and no dialog may come up at a table.
//
// SEED=2 STEPS=1000 build/days_test --gtest_filter='SlowLine.*' goes on for longer, and says which
// answers came.
namespace game {
namespace {

constexpr double kQuick = 0.03, kSlow = 3;

struct SlowLine : testing::Test, BusyLife {
  SlowLine() { Begin(); }

  void GoElsewhere() {
    Leave();
    size_t way = Any(4);
    if (way == 0) return Sleep(1);
    if (way == 1) return Play();
    const Screen& screen = screens[Any(screens.size())];
    told += ", then " + std::string(screen.name);
    screen.open();
  }
  void Play() {
    told += ", then a game";
    The<GameManager>().Init(GameFor(wire::GameMode::OneVsOne));
    for (double slow = clock.Now() + 10; clock.Now() < slow;) {
      Pass(0.5);  // what had just opened goes with the lobby
      std::string dialog = TopDialog() ? TopDialog()->name : "";
      // The table's own, a line of text, and what was paid for.
      bool isWelcome = dialog.empty() || dialog == "LoaderModal(Clone)" ||
                       dialog == "FloatMessage(Clone)" || dialog == "PaymentModal(Clone)";
      EXPECT_TRUE(isWelcome) << dialog << " at a table";
    }
    delay = kQuick;
    FinishGame(false);
  }

  // Wherever the player is now.
  void CheckScreen() {
    tests::Watcher watcher;
    watcher.Look(phone->world, clock.Now());
    Pass(61);
    for (const auto& complaint : watcher.Look(phone->world, clock.Now())) {
      ADD_FAILURE() << complaint;
      KeepPicture("slow line");
    }
    for (const std::string& error : phone->TakeErrors()) ADD_FAILURE() << error;
  }

  // By the back key and whatever can be tapped.
  void FindWayOut() {
    auto& dialogs = The<ModalManager>();
    for (int i = 0; i < 90 && IsInLobby() && dialogs.IsModalOpen(); ++i) {
      i % 3 < 2 ? phone->Back() : TapAny();
      Pass(1.5);
    }
    EXPECT_FALSE(IsInLobby() && dialogs.IsModalOpen()) << TopDialog()->name << " has no way out";
  }

  void Reconnect() {
    echoes = false;
    Sleep(1);
    Pass(3);
    Leave();
    echoes = true;
  }

  void TapAndGo(const Screen& screen) {
    screen.open();
    Pass(1);
    delay = kSlow;
    for (size_t taps = 1 + Any(3); taps > 0 && IsInLobby(); --taps) TapAny();
    if (IsInLobby()) AskAny();
    GoElsewhere();
  }
  // Who gets no answer leaves the screen, opens it again and taps once more.
  void OpenAnew(const Screen& screen) {
    delay = kSlow * double(1 + Any(10)) / 10;
    for (size_t times = 2 + Any(2); times > 0 && IsInLobby(); --times) {
      phone->Back();
      Pass(0.4);
      told += ", opened";
      screen.open();
      Pass(0.6);
      for (size_t taps = Any(4); taps > 0 && IsInLobby(); --taps) {
        Any(2) ? TapAny() : TapAgain();
        Pass(0.3 * double(Any(8)));
      }
    }
    if (Any(4) > 0) return;
    told += ", line lost";
    Sleep(1);
  }

  void LiveOn(void (SlowLine::*live)(const Screen&)) {
    for (int step = 0; step < Given("STEPS", 60) && !HasFailure(); ++step) {
      if (step % 5 == 0) Enrich();
      const Screen& screen = screens[Any(screens.size())];
      told = "step " + std::to_string(step) + ": " + screen.name;
      (this->*live)(screen);
      Pass(7);
      delay = kQuick;
      Pass(3);
      SCOPED_TRACE(told);
      CheckScreen();
      FindWayOut();
      Leave();
      if (echoes) Reconnect();
      EXPECT_EQ(WrongBelongings(), "");
    }
    if (!std::getenv("STEPS")) return;
    for (const std::string& code : heard) std::cout << code << " ";
    std::cout << "\n";
  }
};

TEST_F(SlowLine, LosesNothingAndGivesNothingTwice) { LiveOn(&SlowLine::TapAndGo); }

TEST_F(SlowLine, LeavesAWayOutOfWhatIsOpenedAnewBeforeTheAnswer) { LiveOn(&SlowLine::OpenAnew); }

// No connection does this, and answers have no numbers to tell them from their echo. So what they
// add counts twice, but only on the phone, and only until the next connection.
TEST_F(SlowLine, BearsAnEchoOfEveryMessage) {
  echoes = true;
  LiveOn(&SlowLine::TapAndGo);
}

// The first time, the whole table is on its way and brings the seat along.
TEST_F(SlowLine, GivesTheSeatBackWheneverThePlayerIsBack) {
  auto& games = The<GameManager>();
  games.Init(GameFor(wire::GameMode::FourPlayer));
  auto isPlayed = [&] {
    return games.gameState == wire::GameState::Active &&
           games.gameData->GetPlayer(games.gameData->GetSelfIndex())->playerType ==
               wire::PlayerType::SelfBot;
  };
  for (bool isAsked : {true, false}) {
    PassUntil([&] { return isPlayed() && phone->IsShown("autoBtn"); }, 120);
    delay = 0.5;
    if (isAsked) games.Reconnect();
    Pass(0.3);
    phone->Tap("autoBtn");
    PassUntil([&] { return games.gameState == wire::GameState::Active && !isPlayed(); }, 5);
    EXPECT_FALSE(phone->IsShown("autoBtn"));
  }
}

// After a break the account is on its way for seconds, and may be older than what it would undo.
TEST_F(SlowLine, KeepsWhatThePlayerChangesMeanwhile) {
  Account().user.gameBuddy = {{"fb-2", "2:Bram:avatar_4"}, {"fb-3", "3:Carla:avatar_5"}};
  Sleep(1);
  Pass(3);
  delay = kSlow;
  Sleep(1);
  PassUntil([] { return !The<UserManager>().userGetDone; });
  auto choose = [&](const char* event, const char* choice, const char* button) {
    Pass(0.6);
    if (event) Raise(event, std::string(choice));
    phone->Tap(button);
  };
  modals::OpenChooseAvatarModal();
  choose("avatar-tap", "avatar_9", "saveBtn");
  modals::OpenCountryChangeModal(false);
  choose("country-toggle", "BR", "saveBtn");
  modals::OpenProfileModal({.fbid = "fb-2", .userId = "2", .canRemoveBuddy = true});
  choose(nullptr, "", "removeBuddyBtn");
  ASSERT_FALSE(The<UserManager>().userGetDone);
  PassUntil([] { return The<UserManager>().userGetDone; });
  EXPECT_EQ(CurrentUser().avatarId, "avatar_9");
  modals::OpenCountryChangeModal(false);
  choose("country-toggle", "DE", "saveBtn");
  Pass(20);
  EXPECT_EQ(Account().user.avatarId, "avatar_9");
  EXPECT_EQ(Account().user.countrCode, "DE");
  EXPECT_EQ(WrongBelongings(), "");
}

// The game notices only after a while that a line is dead.
TEST_F(SlowLine, KeepsWhatADeadLineHasSwallowed) {
  auto choose = [&](const char* avatar) {
    modals::OpenChooseAvatarModal();
    Pass(1);
    Raise("avatar-tap", std::string(avatar));
    phone->Tap("saveBtn");
  };
  CutLine();
  modals::OpenProfileSettingsModal();
  Pass(1);
  phone->Tap("hideStatus");
  phone->Tap("changeName");
  Pass(1);
  phone->Get<InputField>("input").SetText("");
  phone->Type("input", "Zoe");
  phone->Tap("enterBtn");
  Pass(1);
  choose("avatar_9");
  MendLine();
  Pass(3);
  EXPECT_EQ(Account().hiddenOn.size(), 1u);
  EXPECT_EQ(Account().user.name, "Zoe");
  EXPECT_EQ(Account().user.avatarId, "avatar_9");

  choose("avatar_5");
  PlayElsewhere([] { Network::Send("us", "AC", wire::AvatarChange{.avatarId = "avatar_7"}); });
  Pass(3);
  EXPECT_EQ(Account().user.avatarId, "avatar_7") << "the later choice";
  EXPECT_EQ(WrongBelongings(), "");
}

// The switch belongs to the phone, and the server hears of it for each player.
TEST_F(SlowLine, HidesWhoeverPlaysOnAPhoneThatHides) {
  CutLine();
  modals::OpenProfileSettingsModal();
  Pass(1);
  phone->Tap("hideStatus");
  for (const char* player : {"", "fb-other"}) {
    CloseGame();
    fbid = player;
    OpenGame();
    Pass(1);
    EXPECT_EQ(server.players.All().back()->hiddenOn.size(), 1u) << player;
  }
}

TEST_F(SlowLine, BringsFriendsOnceWhatADeadOneHasSwallowed) {
  CloseGame();
  fbid = "fb-1";
  OpenGame();
  wire::UserPayload& me = server.players.All().back()->user;
  server::Player& bram = server.players.Add("fb-2", "");
  server::Befriend(me, bram.user);
  auto write = [&] {
    The<FriendsManager>().sentLines.Send(
        {.fbID = fbid, .message = "Hello?", .RecipientFbid = bram.user.fbid});
  };
  write();
  Pass(8);
  CutLine();
  write();
  Pass(18);
  MendLine();
  Pass(1);
  EXPECT_EQ(bram.lobbyChats.size(), 2u) << "the same was said twice";
  CutLine();
  write();
  CloseGame();
  OpenGame();
  Pass(1);
  EXPECT_EQ(bram.lobbyChats.size(), 3u) << "the game was closed before it noticed";
  write();
  Pass(5);
  CloseGame();
  clock.Pass(60 * kHour);
  OpenGame();
  Pass(1);
  EXPECT_EQ(bram.lobbyChats.size(), 4u) << "it had arrived days ago";
}

// After a break the account comes a moment later than the line.
TEST_F(SlowLine, FindsTheClubFromItsOtherTab) {
  CloseGame();
  OpenGame();
  Leave();
  CutLine();
  TableManager::InScene()->OpenClub(true);
  Pass(1);
  delay = 0.5;
  MendLine();
  PassUntil([] { return !The<UserManager>().userGetDone; });
  Pass(0.1);
  phone->world.Find<ClubActivitySubPage>()->OnClickActivity();
  CheckScreen();
}

// Who changes clubs looks at another page until the new one is known.
TEST_F(SlowLine, ShowsTheFeedOfTheClubThatThePlayerIsIn) {
  auto& lobby = *TableManager::InScene();
  lobby.OpenClub(false);
  Pass(2);
  PostToClub(NewClubLine(wire::ChatMessageType::Text, "Old friends"));
  Pass(1);
  lobby.OpenHome();
  server::Club& next = server.clubs.Add({.name = "Next"});
  delay = 1;
  Network::Send("us", "CJR",
                wire::ClubInviteAccept{.clubCode = next.data.clubCode, .throughInvite = true});
  PassUntil([&] { return CurrentUser().clubData->clubCode == next.data.clubCode; });
  PostToClub(NewClubLine(wire::ChatMessageType::Text, "Typed before"));
  lobby.OpenHome();
  Pass(5);
  delay = kQuick;
  lobby.OpenClub(false);
  Pass(2);
  EXPECT_FALSE(phone->Shows("Old friends"));
  PostToClub(NewClubLine(wire::ChatMessageType::Text, "Hello"));
  Pass(2);
  EXPECT_FALSE(The<ChatManager>().pendingMessage);
}

// By then the player looks at another page.
TEST_F(SlowLine, BringsTheClubWhatADeadLineHasSwallowed) {
  auto& lobby = *TableManager::InScene();
  lobby.OpenClub(false);
  Pass(2);
  CutLine();
  PostToClub(NewClubLine(wire::ChatMessageType::Text, "Hello"));
  lobby.OpenHome();
  Pass(1);
  MendLine();
  Pass(3);
  const auto& lines = server.clubs.Find(Account().Club())->lines;
  EXPECT_EQ(std::ranges::count(lines, "Hello", &wire::ClubChatMessage::Text), 1);
}

}  // namespace
}  // namespace game
