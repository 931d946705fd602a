/*
 * Checks what lies between choosing a game and its start: the rules for bets, codes and names, and
 * the dialogs that use them. The rules run as plain functions over tables of cases. The dialog
 * tests log in a player with known gold, bets and undo settings, open a dialog, tap through it and
 * look at the configuration in the game manager, which is null as long as no game has begun.
 */
#include <gmock/gmock.h>

#include "engine/button.h"
#include "engine/image.h"
#include "engine/input_field.h"
#include "foundation/device_manager.h"
#include "foundation/modal_manager.h"
#include "play/board/seat_look.h"
#include "play/modals.h"
#include "play/start/offline_game_end_modal.h"
#include "play/start/start_rules.h"
#include "social/input_modal_type.h"
#include "social/modals.h"
#include "social/typed_text.h"
#include "table/game_manager.h"
#include "tests/support/game/player.h"
#include "wire/account/ad_rules.h"
#include "wire/account/profile.h"
#include "wire/social/club_config.h"
#include "wire/social/referral.h"

namespace game {
namespace {

using testing::ElementsAre;
using wire::GameMode;

// --- Rules ---

TEST(StartRules, FirstBetLeavesThePlayerEnough) {
  // A tenth of 12'345 is 1234.5, which covers 500 but not 2000, hence index 1. In the fourth row
  // 1230 is in and 1231 is out, though both lie below that tenth. Index 0 is also the answer when
  // no bet fits, as with 99 gold, and when the list is empty, so a caller cannot take it as proof
  // that there is a bet.
  struct {
    std::vector<int64_t> bets;
    int64_t gold;
    int percent, index;
  } cases[] = {{{100, 500, 2000}, 12'345, 10, 1},
               {{100, 500, 2000}, 99, 10, 0},
               {{100, 500, 2000}, 1'000'000'000'000, 10, 2},
               {{100, 1230, 1231}, 12'345, 10, 1},
               {{}, 500, 10, 0}};
  for (const auto& [bets, gold, percent, index] : cases) {
    EXPECT_EQ(GetMaxUsableBetIndex(bets, gold, percent), index) << gold;
  }
}

TEST(TypedText, IsCheckedByItsKind) {
  struct {
    // An empty result means that the text is accepted; otherwise it names the error.
    std::string_view (*check)(std::string_view);
    const char* text;
    const char* error;
  } cases[] = {
      {&FindCodeError, "0042", ""},
      {&FindCodeError, "12a", "CODE_ONLY_NUM"},
      {&FindCodeError, "", "CODE_ONLY_NUM"},
      {&FindNameError, "Ann Lee", ""},
      {&FindNameError, "রিয়া", ""},
      {&FindNameError, "  ", "CODE_EMPTY_ERR"},
      {&FindNameError, "R2", "CODE_ONLY_ALPHA"},
      {&FindNameError, "<b>", "CODE_ONLY_ALPHA"},
  };
  for (const auto& [check, text, error] : cases) EXPECT_EQ(check(text), error) << text;

  // The second argument is a code that is refused when it is typed itself, although its form is
  // right. A code needs eight characters: seven and nine are refused. "ABCD-123" has eight, but
  // the dash gets an error of its own.
  EXPECT_EQ(FindReferralError("ABCD1234", "NOUR2727"), "");
  for (const char* wrong : {"ABCD123", "ABCD12345", "NOUR2727"}) {
    EXPECT_EQ(FindReferralError(wrong, "NOUR2727"), "INVALID_INVITE_CODE") << wrong;
  }
  EXPECT_EQ(FindReferralError("ABCD-123", "NOUR2727"), "CODE_ONLY_ALPHA_NUM");
}

// The input holds a rank for each player, the result a player for each place, with -1 for an empty
// place. In {2, 1, 0, 0} player 1 is first and player 0 second, which gives 1, 0, and rank 0 gets
// no place. When players 0 and 2 share rank 4, one takes the last place and the other the free one
// before it, so nobody is lost.
TEST(OfflineGameEnd, PlacesHoldEveryPlayerOnce) {
  EXPECT_THAT(OfflineGameEndModal::ArrangePlaces({2, 1, 0, 0}), ElementsAre(1, 0, -1, -1));
  EXPECT_THAT(OfflineGameEndModal::ArrangePlaces({2, 0, 1, 0}), ElementsAre(2, 0, -1, -1));
  // Losers of a team share the last rank.
  EXPECT_THAT(OfflineGameEndModal::ArrangePlaces({4, 1, 4, 2}), ElementsAre(1, 3, 2, 0));
  // Ranks 9 and -1 lie outside the four places and are left out; rank 4 keeps the last place even
  // with gaps before it.
  EXPECT_THAT(OfflineGameEndModal::ArrangePlaces({9, -1, 4, 1}), ElementsAre(3, -1, -1, 2));
}

// --- Screens ---

class StartTest : public LoggedIn {
 protected:
  StartTest() { Prepare(); }
  // Can be called again in the middle of a test to undo its changes. Experience, purchases and the
  // undos of the session are not set here, so a repeated call relies on the login to bring them
  // back.
  void Prepare() {
    LogIn(RichPayload());
    Me().gold = 60'000;
    Me().availableBets = {100, 500, 2000};
    Me().privateBets = {1000, 3000};
    // The offer at the start needs the value 1 here; with 2 or without an entry it is not made.
    Me().experimentData = {{"FUXP", 1}};
    Me().freeUndoAdsEnabled = true;
    Me().freeUndoCount = 1;
  }
  void Open(GameMode mode) {
    modals::OpenGameStartModal(mode, "", false, {});
    // Gives the dialog time to open before anything in it is tapped.
    game.Run(0.6f);
  }
  const rules::GameConfiguration* Started() { return The<GameManager>().gameConfiguration.get(); }
};

TEST_F(StartTest, OffersTheFreeUndoOnlyWhenEveryConditionHolds) {
  const wire::FreeUndoAdsConfig ads{
      .minXP = 500, .allowedGameModes = {GameMode::OneVsOne}, .maxAllowedPerSession = 2};
  // Reads Me() at each call, so it sees what a spoiler has changed since.
  auto isOffered = [&](GameMode mode = GameMode::OneVsOne) {
    return IsFreeUndoOffered(Me(), ads, mode);
  };
  EXPECT_TRUE(isOffered());
  EXPECT_FALSE(isOffered(GameMode::Private));
  // Each one breaks a single condition. The numbers sit right at the limits: 499 is one short of
  // the 500 experience needed, and 2 undos in the session already use up the 2 allowed.
  const std::function<void(UserData&)> spoilers[] = {
      [](UserData& player) {
        player.experimentData = {{"FUXP", 2}};
      },
      [](UserData& player) { player.experimentData = {}; },
      [](UserData& player) { player.freeUndoAdsEnabled = false; },
      [](UserData& player) { player.xp = 499; },
      [](UserData& player) { player.freeUndoCount = 0; },
      [](UserData& player) { player.purchasedThisSession = true; },
      [](UserData& player) { player.freeUndoCountForSession = 2; }};
  for (const auto& spoil : spoilers) {
    // Everything is put right first, so the refusal below can come only from the one spoiler.
    Prepare();
    EXPECT_TRUE(isOffered());
    spoil(Me());
    EXPECT_FALSE(isOffered());
  }
}

TEST_F(StartTest, EachGameModeHasItsDialog) {
  // The tournament has no mode of its own: Private appears twice, and the flag alone decides
  // between the two dialogs.
  struct {
    GameMode mode;
    bool isTournament;
    const char* modal;
  } cases[] = {{GameMode::OneVsOne, false, "NormalGameStartModal"},
               {GameMode::FourPlayer, false, "4PlayerGameStartModal"},
               {GameMode::Private, false, "PrivateGameStartModal"},
               {GameMode::Teamup, false, "TeamupGameStartModal"},
               {GameMode::Private, true, "TournamentGameStartModal"}};
  for (const auto& [mode, isTournament, modal] : cases) {
    modals::OpenGameStartModal(mode, "", isTournament, {});
    EXPECT_TRUE(IsOpen(modal)) << modal;
    // Clears the dialog away before the next one is opened.
    Modals().Reload();
  }
}

TEST_F(StartTest, OneTapPlaysForTheOfferedBet) {
  Open(GameMode::OneVsOne);
  // Of 100, 500 and 2000 the dialog begins with 2000. One tap on minus goes to 500, so the prize
  // falls from 4K to 1K.
  EXPECT_TRUE(game.Shows("4K"));  // twice the bet
  game.Tap("minusBtn");
  EXPECT_TRUE(game.Shows("1K"));
  game.Tap("tab2");
  // The gold changes while the dialog is open, and a bet of 500 must still pass with exactly 500.
  Me().gold = 500;  // just enough
  game.Tap("Play");
  ASSERT_TRUE(Started());
  EXPECT_EQ(Started()->roomCost, 500);
  EXPECT_EQ(Started()->roomType, wire::RoomType::Quick);
  EXPECT_EQ(Started()->gameMode, GameMode::OneVsOne);
  EXPECT_TRUE(Started()->isRemoteGame);
}

TEST_F(StartTest, BetsStayInTheirList) {
  Me().availableBets = {100};
  Open(GameMode::OneVsOne);
  // With a single bet there is nowhere to go in either direction, so both buttons are off.
  EXPECT_FALSE(game.Get<Button>("plusBtn").IsInteractable());
  EXPECT_FALSE(game.Get<Button>("minusBtn").IsInteractable());
  Me().availableBets = {};
  Open(GameMode::OneVsOne);
  // With an empty list there is no bet to play for, and the tap must neither start a game nor
  // fail.
  game.Tap("Play");
  EXPECT_FALSE(Started());
  The<ModalManager>().CloseTopModal();
  game.Run(0.6f);
  // A team needs no bet.
  Me().teamUpBets = {};
  Open(GameMode::Teamup);
  EXPECT_FALSE(game.IsShown("betSetter"));
  game.Tap("Play");
  ASSERT_TRUE(Started());
  EXPECT_EQ(Started()->roomCost, 0);
}

TEST_F(StartTest, TeamsPlayForTheirOwnPrize) {
  for (GameMode mode : {GameMode::FourPlayer, GameMode::Private}) {
    // Both lists get the same bet, so the expected prizes hold for either mode, whichever list it
    // reads.
    Me().availableBets = Me().privateBets = {1000};
    Open(mode);
    EXPECT_TRUE(game.Shows("3K"));
    game.Tap("playTeamToggle");
    // For a bet of 1000 the prize is 3K without teams and 2K with them, and the started game has
    // to promise the same 2000.
    EXPECT_TRUE(game.Shows("2K"));
    game.Tap("Play");
    ASSERT_TRUE(Started());
    EXPECT_TRUE(Started()->IsTeamup());
    EXPECT_EQ(Started()->WinAmount(1), 2000);
    // The second mode begins with a fresh manager, so its checks do not rest on the game of the
    // first.
    The<GameManager>().Reload();
  }
}

TEST_F(StartTest, WithTooLittleGoldNothingStarts) {
  // Less than the lowest bet, 100. Besides starting no game, the tap must leave no dialog open.
  Me().gold = 50;
  Open(GameMode::FourPlayer);
  game.Tap("Play");
  EXPECT_FALSE(Started());
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
}

TEST_F(StartTest, AWatchedAdBeginsTheGameWithAFreeUndo) {
  Open(GameMode::OneVsOne);
  // Another screen's ad.
  Raise("rewarded-ad-reward-earned");
  EXPECT_FALSE(Started());

  // This ad is closed without a reward, so no game begins, and the button can be tapped again.
  game.Tap("freeUndoStartBtn");
  Raise("rewarded-ad-closed");
  game.Run(0.6f);
  EXPECT_FALSE(Started());
  game.Tap("freeUndoStartBtn");
  // Both kinds of ad fail, one after the other, and then the player gets a message.
  Raise("rewarded-ad-load-failed");
  Raise("interstitial-ad-load-failed");
  game.Run(0.6f);
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("FloatMessage"));

  game.Tap("freeUndoStartBtn");
  // The reward comes before the closing, as it does when an ad is watched to its end. After both
  // the game has begun, and its configuration remembers the ad.
  Raise("rewarded-ad-reward-earned");
  Raise("rewarded-ad-closed");
  ASSERT_TRUE(Started());
  EXPECT_TRUE(Started()->freeUndoAdWatched);
}

TEST_F(StartTest, SnakesAndLaddersBeginsOneAgainstOneEachTime) {
  auto& modals = The<ModalManager>();
  modals::OpenSnakeLadderGameStartModal();
  game.Run(0.6f);
  game.Tap("tab2");
  // The second tab offers 3000, the higher of the private bets, while the first one goes by the
  // ordinary bets and offers 2000, as seen after the dialog is opened again.
  EXPECT_TRUE(game.Shows("3K"));
  EXPECT_TRUE(game.Shows("6K"));  // for two, also among friends
  EXPECT_TRUE(game.Shows("You win")) << "no less can come";
  modals.CloseTopModal();
  game.Run(0.6f);
  // Closing the dialog has to put the game type back, or the next dialog would start the wrong
  // game.
  EXPECT_EQ(The<DeviceManager>().GetGameType(), wire::GameType::Ludo);
  modals::OpenSnakeLadderGameStartModal();
  game.Run(0.6f);
  EXPECT_TRUE(game.Shows("2K"));
  // Without a connection the tap starts nothing. What it brought up is closed below, and the same
  // dialog can then be used again.
  phone.reachability.reachable = false;
  game.Tap("Play");
  EXPECT_FALSE(Started());
  phone.reachability.reachable = true;
  modals.CloseCommonModal();
  game.Run(0.6f);
  game.Tap("Play");
  ASSERT_TRUE(Started());
  EXPECT_EQ(Started()->gameMode, GameMode::OneVsOne);
  EXPECT_EQ(Started()->gameType, wire::GameType::SnakeAndLadder);
  EXPECT_EQ(Started()->roomCost, 2000);
}

TEST_F(StartTest, AFriendsCodeLeadsToTheirTable) {
  // Both dialogs take the same code; the type of the dialog alone decides the mode of the game.
  for (auto [type, mode] : {std::pair{InputModalType::PrivateGameJoin, GameMode::Private},
                            {InputModalType::TeamJoin, GameMode::Teamup}}) {
    modals::OpenInputModal("ENTER_CODE", "JOIN_GAME", type);
    game.Run(0.6f);
    // The letter is dropped and the field stops at seven digits: 00a4213456 becomes 0042134. The
    // zeros in front survive because the room id is text.
    game.Type("input", "00a4213456");
    EXPECT_EQ(game.Get<InputField>("input").GetText(), "0042134");
    game.Tap("enterBtn");
    ASSERT_TRUE(Started());
    EXPECT_EQ(Started()->roomId, "0042134");
    EXPECT_EQ(Started()->gameMode, mode);
  }
}

TEST_F(StartTest, InviteCodesTakeTheDigitsOfAnyKeyboard) {
  modals::OpenInputModal("INVITE_CODE", "ENTER", InputModalType::ReferralCode);
  game.Run(0.6f);
  // The last four characters are Arabic digits for 0042. They have to be sent as ASCII, so that
  // the code is the same from whichever keyboard it comes.
  game.Type("input", "PAWN٠٠٤٢");
  game.Tap("enterBtn");
  EXPECT_EQ(Sent<wire::ReferralCode>("RC").referralCode, "PAWN0042");
}

TEST_F(StartTest, ANameIsChangedOnlyWithAConnection) {
  auto open = [&] {
    modals::OpenInputModal("CHANGE_NAME", "SAVE", InputModalType::ChangeName);
    game.Run(0.6f);
    // Emptied first, so that what is typed is the whole name and not an addition to an old one.
    game.Get<InputField>("input").SetText("");
    game.Type("input", "Ann Lee");
  };
  phone.reachability.reachable = false;
  open();
  game.Tap("enterBtn");
  // The name from the login stays, as the change could not be sent.
  EXPECT_EQ(Me().name, "Amina");
  phone.reachability.reachable = true;
  The<ModalManager>().CloseCommonModal();
  game.Run(0.6f);
  open();
  game.Tap("enterBtn");
  EXPECT_EQ(Sent<wire::NameChange>("NC").name, "Ann Lee");
  // The new name is in place at once, without an answer from the server being played here.
  EXPECT_EQ(Me().name, "Ann Lee");
}

TEST_F(StartTest, OnePhoneSeatsItsPlayersRoundTheBoard) {
  modals::OpenGameOffline();
  game.Run(0.6f);
  EXPECT_TRUE(game.Shows("Player 2"));
  game.Tap("3");
  // The second sits opposite, where the third in turn sits.
  std::vector<InputField*> fields;
  game.world.FindByTag("ModalLayer")->CollectInChildren(fields);
  // Four fields are found even with three players, so an index stands for a seat and not for a
  // player.
  ASSERT_EQ(fields.size(), 4u);
  auto shown = [&](int field) {
    return fields[size_t(field)]->Owner().Find("placeholder")->Get<Label>()->GetText();
  };
  EXPECT_EQ(shown(1), "Player 3");
  EXPECT_EQ(shown(2), "Player 2");
  // Nobody has to delete a given name.
  fields[1]->Insert("Player One");
  // The first player sits below the mark of the first colour, as at the table.
  std::vector<Image*> images;
  game.world.FindByTag("ModalLayer")->CollectInChildren(images);
  // Compares the sprite of each image with the mark of colour 0; end() would mean that the board
  // does not show it.
  auto mark = std::ranges::find(images, SeatSprite("mark", 0), &Image::GetSprite);
  ASSERT_NE(mark, images.end());
  EXPECT_NEAR((*mark)->Owner().Position().x, fields[0]->Owner().Position().x, 1);
  EXPECT_GT(fields[2]->Owner().Position().y, (*mark)->Owner().Position().y);
  // Teams are turned on with four players, and then the number goes back to three. The choice must
  // not outlive the fourth player.
  game.Tap("swapColorBtn");
  game.Tap("4");
  game.Tap("playTeamToggle");
  game.Tap("3");
  game.Tap("Play");
  ASSERT_TRUE(Started());
  // The names go in the order of turns: the one typed in field 1 comes second, and the opposite
  // seat, named Player 2, third. Fields left empty give the name shown in them.
  EXPECT_THAT(Started()->playerNames, ElementsAre("Player 1", "Player One", "Player 2"));
  EXPECT_EQ(Started()->offlineColorIndex, 3);
  EXPECT_FALSE(Started()->teamup) << "three make no teams";
  EXPECT_FALSE(Started()->isRemoteGame);
}

}  // namespace
}  // namespace game
