/*
 * Checks the queue of toasts: what AddNew() accepts, which toast comes next, and what holds one
 * back. Toasts are told apart by their uniqueId and shown one at a time; the second argument of
 * AddNew() puts one in front. Type, scene, game state and pauses decide whether a waiting toast
 * may appear, and one that may not lets others pass. Tests add toasts, let game time run and look
 * for the player's name on the screen.
 */
#include "social/toast_manager.h"
#include "foundation/waitlist_manager.h"
#include "social/modals.h"

#include "engine/label.h"
#include "table/game_manager.h"
#include "tests/support/game/game_fixture.h"

namespace game {
namespace {

class ToastManagerTest : public GameFixture {
 protected:
  // AddNew() refuses everything while there is no user, and a paused queue shows nothing, so both
  // are seen to before each test.
  ToastManagerTest() {
    OpenEmptyLobby(game);
    UserManager::Instance()->userData = std::make_unique<UserData>();
    toasts.Resume();
  }

  // The id is part of the player's name, which is how Shows() recognises the toast.
  static GameToastParams Invite(const std::string& id) {
    return {.redBtnName = "REJECT",
            .greenBtnName = "ACCEPT",
            .playerName = "Player " + id,
            .message = "INVITED_YOU",
            .type = ToastType::GameInvite,
            .uniqueId = id};
  }
  static GameToastParams Online(const std::string& id) {
    return {.playerName = "Player " + id, .type = ToastType::Status, .uniqueId = id};
  }
  bool Shows(const std::string& id) { return game.Shows("Player " + id); }

  ToastManager& toasts = *ToastManager::Instance();
};

TEST_F(ToastManagerTest, ShowsOneAfterTheOther) {
  EXPECT_TRUE(toasts.AddNew(Invite("1"), false));
  EXPECT_TRUE(toasts.AddNew(Invite("2"), false));
  game.Run(2);
  EXPECT_TRUE(Shows("1"));
  EXPECT_FALSE(Shows("2"));
  // The one on the screen still counts.
  EXPECT_FALSE(toasts.AddNew(Invite("1"), false));
  // One in front is next, and the first does not come back after it.
  EXPECT_TRUE(toasts.AddNew(Invite("3"), true));
  // Counted from the start, the third toast is up at 7 s, the second at 12.6 s, and at 18.6 s the
  // queue is empty. Changing how long a toast stays means changing these steps.
  game.Run(5);
  EXPECT_TRUE(Shows("3"));
  game.Run(5.6f);
  EXPECT_TRUE(Shows("2"));
  game.Run(6);
  EXPECT_FALSE(toasts.AnyPendingToasts());
  EXPECT_FALSE(modals::IsGameToastOpen());
}

TEST_F(ToastManagerTest, RefusesWhatIsTooMuch) {
  EXPECT_FALSE(toasts.AddNew(Invite(""), false));
  // Three invites fill the queue for their kind. A fourth is refused, while a status toast still
  // gets in.
  for (const char* id : {"1", "2", "3"}) EXPECT_TRUE(toasts.AddNew(Invite(id), false));
  EXPECT_FALSE(toasts.AddNew(Invite("4"), false));
  EXPECT_TRUE(toasts.AddNew(Online("5"), false));
  toasts.Reload();
  EXPECT_FALSE(toasts.AnyPendingToasts());

  UserData& user = *UserManager::Instance()->userData;
  user.updateApp = 2;
  EXPECT_FALSE(toasts.AddNew(Invite("1"), false));
  // Put back so that the ban is checked apart from the update.
  user.updateApp = 1;
  user.banned = true;
  EXPECT_FALSE(toasts.AddNew(Invite("1"), false));
  UserManager::Instance()->userData = nullptr;
  EXPECT_FALSE(toasts.AddNew(Invite("1"), false));
}

TEST_F(ToastManagerTest, QuestionsOfATableEndWithIt) {
  game.LoadScene("GameScene");
  // A question asked at the table is dropped when the scene changes; the invite queued behind it
  // lives on and is shown in the lobby.
  GameToastParams question{.redBtnAction = [](Button*) {},
                           .playerName = "Player 1",
                           .type = ToastType::BuddyRequest,
                           .uniqueId = "1"};
  toasts.AddNew(question, false);
  toasts.AddNew(Invite("2"), false);
  game.LoadScene("HomeScene");
  game.Run(2);
  EXPECT_FALSE(Shows("1"));
  EXPECT_TRUE(Shows("2"));
  // Empties the queue, so that the question is now the sole toast. Dropping it must also clear the
  // flag that popups wait for.
  toasts.Reload();
  game.LoadScene("GameScene");
  toasts.AddNew(question, false);
  game.LoadScene("HomeScene");
  EXPECT_FALSE(WaitlistManager::Instance()->isToastWaiting) << "popups would wait for ever";
}

// The status toast is first in the queue but may not appear during a game. It must neither block
// the invite behind it nor get lost.
TEST_F(ToastManagerTest, FriendsComeOnlineInTheLobbyOnly) {
  game.LoadScene("GameScene");
  toasts.AddNew(Online("1"), false);
  toasts.AddNew(Invite("2"), false);
  game.Run(2);
  EXPECT_FALSE(Shows("1"));
  EXPECT_TRUE(Shows("2"));
  game.LoadScene("HomeScene");
  game.Run(1);
  EXPECT_TRUE(Shows("1"));
}

TEST_F(ToastManagerTest, PeopleReachThePlayerOverLessonsAndNewLevels) {
  auto& popups = *WaitlistManager::Instance();
  // The returned handle keeps popups paused for as long as it is held, which stands for a running
  // lesson.
  auto lesson = popups.Pause();
  popups.AddNewWaitlist([] {}, WaitlistType::Levelup);
  toasts.AddNew(Online("1"), false);
  toasts.AddNew(Invite("2"), false);
  game.Run(2);
  EXPECT_TRUE(Shows("2"));
  // Long enough for the invite to go, so the status toast is held back by the lesson and not by
  // the toast before it.
  game.Run(6);
  EXPECT_FALSE(Shows("1"));
  // A new level and a toast don't wait for each other.
  lesson = nullptr;
  popups.Resume();
  game.Run(3);
  EXPECT_TRUE(Shows("1"));
}

TEST_F(ToastManagerTest, ClubsInviteAfterTheGame) {
  GameToastParams invite = Invite("1");
  invite.type = ToastType::ClubInvite;
  toasts.AddNew(invite, false);
  // Active has to come first: the invite waits through it and is shown once the state changes. In
  // the other order it would already be on the screen.
  for (auto state : {wire::GameState::Active, wire::GameState::InActive}) {
    The<GameManager>().gameState = state;
    game.Run(2);
    EXPECT_EQ(Shows("1"), state == wire::GameState::InActive);
  }
}

TEST_F(ToastManagerTest, WaitsWhilePaused) {
  toasts.Pause();
  toasts.AddNew(Invite("1"), false);
  game.Run(2);
  EXPECT_FALSE(Shows("1"));
  toasts.Resume();
  game.Run(1);
  EXPECT_TRUE(Shows("1"));
}

// Asking is also what records the invite: the first call says no, the next one yes, even after
// Reload(). Club invites are remembered apart, so the same number is still new there.
TEST_F(ToastManagerTest, RemembersSeenInvites) {
  EXPECT_FALSE(toasts.HasShownInvite(7));
  toasts.Reload();
  EXPECT_TRUE(toasts.HasShownInvite(7));
  EXPECT_FALSE(toasts.HasShownClubInvite(7));
}

TEST_F(ToastManagerTest, ButtonsAnswerAndClose) {
  std::string answers;
  GameToastParams invite = Invite("1");
  invite.greenBtnAction = [&](Button*) { answers += "yes "; };
  invite.redBtnAction = [&](Button*) { answers += "no "; };
  toasts.AddNew(invite, false);
  invite.uniqueId = "2";
  toasts.AddNew(invite, false);
  game.Run(2);
  game.Tap("Accept");
  // One second is far less than a toast stays by itself, so the second one appears because the
  // button closed the first.
  game.Run(1);
  game.Tap("Decline");
  game.Run(1);
  EXPECT_EQ(answers, "yes no ");
  EXPECT_FALSE(modals::IsGameToastOpen());
}

// The room type is named for Ludo, unless it is None. Snakes and Ladders is named by the game
// itself, and Vesko gets no addition even with a Classic room. The toasts are opened directly,
// past the queue.
TEST_F(ToastManagerTest, ToastTellsWhatIsPlayed) {
  struct {
    wire::GameType game;
    wire::RoomType room;
    std::string message;
  } cases[] = {
      {wire::GameType::Ludo, wire::RoomType::Classic, "invites you to a game (Classic)"},
      {wire::GameType::Ludo, wire::RoomType::None, "invites you to a game"},
      {wire::GameType::Ludo, wire::RoomType::Master, "invites you to a game (Master)"},
      {wire::GameType::SnakeAndLadder, wire::RoomType::None,
       "invites you to a game (Snakes and Ladders)"},
      {wire::GameType::Vesko, wire::RoomType::Classic, "invites you to a game"},
  };
  for (const auto& [type, room, message] : cases) {
    GameToastParams invite = Invite("1");
    invite.gameType = type;
    invite.roomType = room;
    modals::OpenGameInvite(invite);
    game.Run(1);
    EXPECT_EQ(game.Get<Label>("message").GetText(), message);
  }
}

TEST_F(ToastManagerTest, ALoneGreenButtonStandsWhereTheRedOneWas) {
  GameToastParams toast = Invite("1");
  modals::OpenGameInvite(toast);
  game.Run(1);
  // Read while both buttons are there, because the second toast hides the red one and moves the
  // green one to this place.
  Vec2 red = game.Find("redBtn").LocalPosition();
  EXPECT_EQ(game.Find("greenBtn").LocalPosition(), Vec2(-93, 0));
  toast.redBtnName = "";
  modals::OpenGameInvite(toast);
  game.Run(1);
  EXPECT_FALSE(game.IsShown("redBtn"));
  EXPECT_EQ(game.Find("greenBtn").LocalPosition(), red);
}

}  // namespace
}  // namespace game
