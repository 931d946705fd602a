// Whole games with the real server on the real screen. Every step that the screen shows has to hand
// the game on; a forgotten one leaves the table standing still.
#include "engine/resources.h"
#include "foundation/yr_time.h"
#include "play/board/chat_ui.h"
#include "server/chance.h"
#include "table/table_parts.h"
#include "table/voice_chat_manager.h"
#include "tests/support/game/served_table.h"
#include "tests/table/played_table.h"

namespace game {
namespace {

using rules::GameMode;
using rules::GameState;
using rules::GameType;
using rules::RoomType;

// Checks what the table scene shows during remote games, and plays several kinds of game to their
// end by tapping. A test starts a table with games.Init, then turns the shared clock with Wait or
// Pass so that client and server exchange their messages. No time passes between those calls, so
// an expectation without a Pass before it demands an immediate effect. Only the whole games take
// their kind from the list below.
struct Kind {
  GameType type;
  RoomType room;
  GameMode mode;
};
constexpr Kind kKinds[] = {
    {GameType::Ludo, RoomType::Classic, GameMode::FourPlayer},
    {GameType::Ludo, RoomType::Master, GameMode::OneVsOne},
    {GameType::Ludo, RoomType::QuickArrow, GameMode::FourPlayer},
    {GameType::Vesko, RoomType::Quick, GameMode::FourPlayer},
    {GameType::SnakeAndLadder, RoomType::Classic, GameMode::OneVsOne},
};

class TableOnScreen : public ServedTable {
 protected:
  // The tests call games.Init and not Join or PutBoard, so the board comes from this prefab
  // instead of the fixture's TestBoard.
  TableOnScreen() {
    game.world.DefineScene("GameScene", [](World&) {
      Instantiate(resources::FindTemplate("Prefabs/Scenes/GameScene"));
    });
  }
};

// A line is not only for those who open the chat after it.
TEST_F(TableOnScreen, ShowsLinesThatComeWhileTheChatIsOpen) {
  games.Init({.gameMode = GameMode::FourPlayer,
              .gameType = GameType::Ludo,
              .roomType = RoomType::Classic,
              .roomCost = 500,
              .isRemoteGame = true});
  ASSERT_TRUE(Wait([this] { return games.gameState == GameState::Active; }));
  game.world.Find<ChatUI>()->ChatOpen();
  Pass(0.1f);
  EXPECT_FALSE(game.Shows("Good luck"));
  games.gameData->AddChatMessages({.message = "Good luck", .name = "Omar", .index = 2});
  Pass(0.1f);
  EXPECT_TRUE(game.Shows("Good luck"));
  // A ban ends with its time.
  Me().banLevel = 1;
  // The order matters, as both rounds send the same text. With 60 the ban outlasts the 0.1 s and
  // the line must stay hidden; with -1 it ended a second ago and the line must appear, though
  // banLevel is still 1.
  for (int left : {60, -1}) {
    Me().banTimeLeft = YRTime::UtcAfter(left);
    games.With().talk.Chat({.activeIndex = 2, .message = "Well played"});
    Pass(0.1f);
    EXPECT_EQ(game.Shows("Well played"), left < 0);
  }
}

TEST_F(TableOnScreen, ShowsThePlayersTheirAudience) {
  games.Init({.gameMode = GameMode::OneVsOne,
              .gameType = GameType::Ludo,
              .roomType = RoomType::Classic,
              .isRemoteGame = true});
  ASSERT_TRUE(Wait([this] { return games.gameState == GameState::Active; }));
  // Strangers hear nobody. The microphone says so.
  CurrentUser().isVoiceChatOn = true;
  game.world.Find<ChatUI>()->EmojiOpen();
  Pass(0.1f);
  game.Tap("voiceButton");
  EXPECT_TRUE(game.Shows("You can talk in private and team games"));
  game.world.Find<ChatUI>()->CloseEmojiMenu();
  games.Hud().AddSpectator({.userId = "1"});
  Pass(0.1f);
  EXPECT_TRUE(game.IsShown("spectatorHud"));
  // The id is that of the spectator added above. Only the order of the two heights is checked, so
  // the layout may change while the bubble keeps the larger y.
  games.Hud().ShowEmoji({.emoji = 3, .spectatorId = "1"});
  Pass(0.5f);
  EXPECT_GT(game.Find("bubble").Position().y, game.Find("spectatorHud").Position().y);
  // Who watched the qualifier need not watch the final.
  games.With().answers.TournFinalsJoin({});
  // No Pass comes before this: the handler itself has to hide the audience, not a later frame.
  EXPECT_FALSE(game.IsShown("spectatorHud"));
}

// Also when the menu is opened anew.
TEST_F(TableOnScreen, ShowsThatTheMicrophoneIsOff) {
  CurrentUser().isVoiceChatOn = true;
  phone.permissions.granted.insert(Permission::kMicrophone);
  games.Init({.gameMode = GameMode::Private,
              .gameType = GameType::Ludo,
              .roomType = RoomType::Classic,
              .isRemoteGame = true});
  // A private table with one player doesn't become Active, so this waits for the player's own
  // seat, which is needed below.
  ASSERT_TRUE(Wait([this] { return games.gameData && games.gameData->GetSelfIndex() >= 0; }));
  Pass(1);
  rules::GameConfiguration& table = *games.gameConfiguration;
  table.voiceChannelId = table.vxLoginToken = table.vxChannelToken = "voice";
  const std::string me = games.gameData->GetPlayer(games.gameData->GetSelfIndex())->gameCode;
  The<VoiceChatManager>().Login(me);
  // The test answers for the voice service: first the login, then the channel. at() throws on an
  // empty list, so a step that was never requested ends the test here.
  auto& login = *phone.voice.clients.back()->logins.at(0);
  login.Become(engine::VoiceState::kLoggedIn);
  login.channels.at(0)->Join(me, true);
  ChatUI& chat = *game.world.Find<ChatUI>();
  // Each tap flips the state and the next opening must still show it: speaking, tap, muted; muted,
  // tap, speaking; then as at first.
  for (bool isOff : {false, true, false}) {
    chat.EmojiOpen();
    Pass(0.1f);
    EXPECT_EQ(game.IsShown("muted"), isOff);
    EXPECT_EQ(game.IsShown("speaking"), !isOff);
    game.Tap("voiceButton");
    EXPECT_EQ(game.IsShown("muted"), !isOff);
    chat.CloseEmojiMenu();
  }
}

class ScreenGames : public TableOnScreen, public testing::WithParamInterface<Kind> {
 protected:
  // Plays until the game is over; false when nothing happens any more.
  bool Play() {
    // Wait calls this before every tick, so the tapping lives in the condition. It gives up after
    // 3600 s on the test's clock.
    return Wait([this] {
      GameScene* scene = game.world.Find<GameScene>();
      // There is no scene to tap until it has loaded. A tap at 10.0 allows the next one after
      // 10.4, some eight ticks later.
      if (scene && clock.Now() > nextTap_) {
        nextTap_ = clock.Now() + 0.4;
        tests::TapSomething(game, scene->Owner());
      }
      return games.gameState == GameState::Over;
    });
  }

 private:
  double nextTap_ = 0;
};

TEST_P(ScreenGames, EndByTaps) {
  for (uint32_t seed : {1, 5}) {
    SCOPED_TRACE(testing::Message() << "seed " << seed);
    // Server and client draw from separate generators. Both are seeded before Init, so that a
    // failing game can be repeated.
    server::Chance().Seed(seed);
    game.world.random.Seed(seed);
    games.Init({.gameMode = GetParam().mode,
                .gameType = GetParam().type,
                .roomType = GetParam().room,
                .roomCost = 500,
                .isRemoteGame = true});
    ASSERT_TRUE(Play()) << "seat " << games.gameData->activeIndex << " waits";
    games.MoveToLobby();
    Pass(1);
  }
}

// The mode is not part of the name. Two kinds with the same type and room would get the same name,
// which GoogleTest refuses.
std::string NameOf(const testing::TestParamInfo<Kind>& info) {
  return "Game" + std::to_string(int(info.param.type)) + "Room" +
         std::to_string(int(info.param.room));
}
INSTANTIATE_TEST_SUITE_P(All, ScreenGames, testing::ValuesIn(kKinds), NameOf);

}  // namespace
}  // namespace game
