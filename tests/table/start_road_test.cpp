// From the dialogs of the lobby to a running table, with the real server on the real screen.
#include "account/config_manager.h"
#include "economy/quest_manager.h"
#include "engine/button.h"
#include "engine/resources.h"
#include "foundation/common_modal_params.h"
#include "foundation/modal_manager.h"
#include "home/invites.h"
#include "play/modals.h"
#include "server/chance.h"
#include "tests/server/table_client.h"
#include "tests/support/game/served_table.h"
#include "wire/account/ad_rules.h"
#include "wire/social/game_invite.h"
#include "wire/table/spectator.h"

namespace game {
namespace {

using rules::GameMode;
using rules::GameState;
using rules::TournamentState;

class StartRoad : public ServedTable {
 protected:
  StartRoad() {
    game.world.DefineScene("GameScene", [](World&) {
      Instantiate(resources::FindTemplate("Prefabs/Scenes/GameScene"));
    });
    Me().gold = 100'000;
    Me().availableBets = Me().privateBets = {100, 500};
  }
  void Start(GameMode mode) {
    modals::OpenGameStartModal(mode, "", false, {});
    Pass(0.6f);
    game.Tap("startBtn");
  }
  bool Reaches(GameState state, double atMost = 60) {
    return Wait([&] { return games.gameState == state; }, atMost);
  }
  void Quit() {
    games.GameQuit();
    Pass(0.6f);
    game.Tap("redBtn");
  }
  // A private table with a friend at it, whose game has not begun.
  std::unique_ptr<tests::TableClient> HostAFriend() {
    Start(GameMode::Private);
    EXPECT_TRUE(Wait([this] { return game.IsShown("codePanel"); }, 60));
    auto friendly = std::make_unique<tests::TableClient>(server, clock, "friendly", 1);
    friendly->Join({.gameMode = GameMode::Private,
                    .gameType = rules::GameType::Ludo,
                    .roomType = games.gameConfiguration->roomType,
                    .roomId = games.gameData->roomId});
    Pass(4);
    return friendly;
  }
  void TypeWrongCode() {
    games.Init({.gameMode = GameMode::Private,
                .gameType = rules::GameType::Ludo,
                .roomType = rules::RoomType::Classic,
                .roomId = "1",
                .isRemoteGame = true});
  }
  void EnterTournament() {
    server::Chance().Seed(1);
    games.Init({.gameMode = GameMode::OneVsOne,
                .gameType = rules::GameType::Ludo,
                .roomType = rules::RoomType::Classic,
                .matchType = rules::MatchType::Tournament,
                .roomCost = 500,
                .isRemoteGame = true});
  }
  // Until the banner tells of it.
  void WinQualifier() {
    EnterTournament();
    ASSERT_TRUE(Reaches(GameState::Active));
    server.tables.GuestOf(*account).room->Decide();
    ASSERT_TRUE(Reaches(GameState::InActive));
    ASSERT_TRUE(games.selfWon);
  }
};

TEST_F(StartRoad, OneTapLeadsFromTheDialogToAGame) {
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  EXPECT_EQ(games.gameData->GetPlayers().size(), 2u);
  EXPECT_FALSE(game.IsShown("codePanel"));
}

// They asked for a game before the login had told what came in meanwhile.
TEST_F(StartRoad, TheLobbyKnowsWhatCameWithTheLogin) {
  users.userGetDone = false;
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  account->user.coins += 1000;
  games.MoveToLobby();
  hearsAccount = true;
  EXPECT_TRUE(Wait([this] { return Me().gold == account->user.coins; }, 10));
}

// Only the server counts a game of Snakes and Ladders, and one that was left for a friend's.
TEST_F(StartRoad, QuestsFollowEveryGame) {
  hearsAccount = true;
  account->user.questData->quest1 = wire::QuestItem{.id = "play_25"};
  auto isCounted = [this](int played) {
    const auto& quests = The<QuestManager>().questData;
    return Wait([&] { return quests && quests->quest1 && quests->quest1->progress == played; }, 10);
  };
  games.Init({.gameMode = GameMode::OneVsOne,
              .gameType = rules::GameType::SnakeAndLadder,
              .roomType = rules::RoomType::Classic,
              .roomCost = 500,
              .isRemoteGame = true});
  ASSERT_TRUE(Reaches(GameState::Active));
  server.tables.GuestOf(*account).room->Decide();
  ASSERT_TRUE(Reaches(GameState::Over));
  games.MoveToLobby();
  EXPECT_TRUE(isCounted(1));

  EnterTournament();
  ASSERT_TRUE(Reaches(GameState::Active));
  // A game that is left doesn't count, but it tells how far they are.
  account->user.questData->quest1->progress = 2;
  games.FollowInvite("a friend", true, [] {});
  Pass(0.6f);
  game.Tap("redBtn");
  EXPECT_TRUE(isCounted(2));
}

// The store delivers when the server has told of a table, and the phone does not show it yet.
TEST_F(StartRoad, WhatIsBoughtOnTheWayToATableStays) {
  int bought = 0;
  spoil = [&](const std::string& json) {
    wire::YRMessage head;
    wire::FromJson(json, head);
    const wire::Text& code = head.PayloadURI;
    if (code == "RJA" || code == "TFJ" || code == "RCA") {
      clock.After(0, [&] {
        account->user.coins += 5'000;
        Me().UpdateGold(5'000);
        ++bought;
      });
    }
    return std::vector{json};
  };
  account->user.coins = 90'000;
  WinQualifier();
  EXPECT_EQ(Me().gold, account->user.coins) << "at the first table";
  ASSERT_TRUE(Reaches(GameState::Active, 3600));
  EXPECT_EQ(Me().gold, account->user.coins) << "at the final";
  Cut();
  Connect();
  Pass(1);
  EXPECT_EQ(Me().gold, account->user.coins) << "back at the final";
  games.MoveToLobby();
  Pass(1);
  account->user.coins = 10;
  EnterTournament();
  ASSERT_TRUE(Wait([this] { return game.Shows("You need more coins for this table."); }, 10));
  EXPECT_EQ(Me().gold, account->user.coins) << "refused";
  EXPECT_EQ(bought, 4);
}

// The phone may be far behind the server.
TEST_F(StartRoad, WhoLeavesSeesNoMoreMoves) {
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  clock.Pass(200);
  Quit();
  EXPECT_TRUE(Reaches(GameState::Over, 5));
}

// As after a game on another phone.
TEST_F(StartRoad, WhoseSeatIsGoneCanLeave) {
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  server.tables.GuestOf(*account).room = nullptr;
  Quit();
  EXPECT_TRUE(Wait([this] { return !games.gameConfiguration; }, 10)) << "it waits for ever";
}

// Who has won a qualifier may watch another one, which ends before the rest.
TEST_F(StartRoad, TheBracketLeavesTheFinalToItsPlayers) {
  ASSERT_NO_FATAL_FAILURE(WinQualifier());
  auto& guest = server.tables.GuestOf(*account);
  std::string room = guest.tournament->Id() + (guest.entrant < 2 ? "1" : "0");
  Network::Send("ga", "AS", wire::AddSpectator{.roomId = room});
  ASSERT_TRUE(Wait([&] { return games.gameConfiguration->isSpectator; }, 5));
  guest.watched->Decide();
  ASSERT_TRUE(Wait([&] { return guest.room != nullptr; }));
  Pass(10);
  EXPECT_EQ(games.gameState, GameState::Active);
  EXPECT_FALSE(games.Bracket().Owner().IsActive()) << "it lies over the board";
  EXPECT_TRUE(game.world.Find<GameScene>()->chatWrapper->IsActive());
}

// The phone was called away as they won their qualifier, and woke up in the final. It may have lost
// its line, or hear everything at once.
TEST_F(StartRoad, TheFinalWaitsForNoAnnouncement) {
  for (bool isCut : {true, false}) {
    ASSERT_NO_FATAL_FAILURE(WinQualifier());
    if (isCut) Cut();
    clock.Pass(40);
    if (isCut) Connect();
    Pass(4);
    EXPECT_EQ(games.tournamentState, rules::TournamentState::Finals);
    EXPECT_EQ(games.gameState, GameState::Active);
    EXPECT_FALSE(games.Bracket().Owner().IsActive()) << "it lies over the board; cut: " << isCut;
    games.MoveToLobby();
    Pass(1);
  }
}

// The phone was called away while the others came, and hears of them and of the start at once. What
// was to announce the qualifier must not come after it.
TEST_F(StartRoad, TheBracketStaysAfterAQualifierThatBeganUnseen) {
  EnterTournament();
  ASSERT_TRUE(Reaches(GameState::Matching, 10));
  Pass(1);
  clock.Pass(25);
  ASSERT_TRUE(Reaches(GameState::Active, 5));
  Pass(1);
  EXPECT_FALSE(games.Bracket().Owner().IsActive()) << "it lies over the board";
  server.tables.GuestOf(*account).room->Decide();
  ASSERT_TRUE(Reaches(GameState::InActive, 10));
  ASSERT_TRUE(Wait([this] { return games.Bracket().Owner().IsActive(); }, 5));
  Pass(8);
  EXPECT_EQ(games.tournamentState, rules::TournamentState::Qualifier);
  EXPECT_TRUE(games.Bracket().Owner().IsActive()) << "it leads to a table that is over";
}

// Whatever dialog is open, also the same question. What closed that one before, as the start of a
// game does, has answered nothing.
TEST_F(StartRoad, AnAcceptedInviteIsNeverForgotten) {
  for (bool isStillAsked : {true, false}) {
    SCOPED_TRACE(isStillAsked);
    Start(GameMode::OneVsOne);
    ASSERT_TRUE(Reaches(GameState::Active));
    games.GameQuit();
    Pass(0.6f);
    if (!isStillAsked) {
      The<ModalManager>().CloseTopModal();
      The<ModalManager>().OpenCommonModal({.heading = "ERROR"});
    }
    bool isFollowed = false;
    games.FollowInvite("a friend", false, [&] { isFollowed = true; });
    Pass(0.6f);
    game.Tap("redBtn");
    Pass(1);
    EXPECT_TRUE(isFollowed);
  }
}

// The next game begins, or another one of the tournament ends, while they are asked whether to
// leave. Long after that, at the end of their own, nobody thinks of the invite any more.
TEST_F(StartRoad, WhoPlaysOnFollowsNoInvite) {
  std::unique_ptr<tests::TableClient> guest;
  for (bool isTournament : {false, true}) {
    SCOPED_TRACE(isTournament);
    if (isTournament) {
      EnterTournament();
      ASSERT_TRUE(Reaches(GameState::Active));
    } else {
      games.Init({.gameMode = GameMode::Private,
                  .gameType = rules::GameType::Ludo,
                  .roomType = rules::RoomType::Quick,
                  .roomCost = 500,
                  .isRemoteGame = true});
      ASSERT_TRUE(Reaches(GameState::Matching, 10));
      guest = std::make_unique<tests::TableClient>(server, clock, "guest", 1);
      guest->Join({.gameMode = GameMode::Private,
                   .gameType = rules::GameType::Ludo,
                   .roomType = rules::RoomType::Quick,
                   .roomId = games.gameData->roomId});
    }
    Pass(2);
    bool isFollowed = false;
    games.FollowInvite("a friend", isTournament, [&] { isFollowed = true; });
    Pass(0.6f);
    ASSERT_TRUE(game.IsShown("CommonModal(Clone)"));
    if (!isTournament) games.StartGame();
    ASSERT_TRUE(Wait([this] { return !game.IsShown("CommonModal(Clone)"); }, 600));
    EXPECT_EQ(games.gameState, GameState::Active);
    server.tables.GuestOf(*account).room->Decide();
    ASSERT_TRUE(Wait([this] { return games.gameState != GameState::Active; }, 60));
    games.MoveToLobby();
    EXPECT_FALSE(isFollowed);
    Pass(1);
  }
}

// They are still listed at the table.
TEST_F(StartRoad, WhoHasLeftTheTableInvitesToAnotherOne) {
  Start(GameMode::FourPlayer);
  ASSERT_TRUE(Reaches(GameState::Active));
  rules::PlayerData& friendly = *games.gameData->GetPlayer(1);
  auto isAsked = [&] {
    games.FollowInvite(friendly.id, false, [] {});
    Pass(0.6f);
    bool asked = The<ModalManager>().IsModalOpen();
    The<ModalManager>().CloseCommonModal();
    Pass(0.6f);
    return asked;
  };
  EXPECT_FALSE(isAsked()) << "they sit here";
  for (auto state : {rules::PlayerState::Left, rules::PlayerState::Completed}) {
    friendly.SetState(state);
    EXPECT_TRUE(isAsked()) << int(state);
  }
}

// The others may play on for long.
TEST_F(StartRoad, WhoHasWonMayLeaveWithTheirPrize) {
  Start(GameMode::FourPlayer);
  ASSERT_TRUE(Reaches(GameState::Active));
  games.gameConfiguration->roomCost = 500;
  games.gameConfiguration->lbEventId = "captures";
  Me().lbEventStreak = 2;
  rules::PlayerData& self = *games.gameData->GetPlayer(games.gameData->GetSelfIndex());
  self.SetState(rules::PlayerState::Completed);
  self.rank = 1;
  games.GameQuit();
  Pass(0.6f);
  EXPECT_TRUE(game.Shows("The hall will miss you. Your prize: 1.5K"));
  game.Tap("redBtn");
  ASSERT_TRUE(Wait([this] { return !games.gameConfiguration; }, 10));
  EXPECT_FALSE(Me().lbEventStreakLost);
}

// The game began during a break, and the question was free when it was asked.
TEST_F(StartRoad, WhoIsAskedBeforeTheGameHearsOfItsStake) {
  auto friendly = HostAFriend();
  bool isFollowed = false;
  games.FollowInvite("a friend", false, [&] { isFollowed = true; });
  Pass(0.6f);
  games.StartGame();
  spoil = [](const std::string&) { return std::vector<std::string>(); };
  Pass(1);
  spoil = nullptr;
  Cut();
  Connect();
  ASSERT_TRUE(Reaches(GameState::Active, 10));
  Pass(1);
  constexpr char kStake[] = "The hall will miss you. You lose your bet.";
  EXPECT_FALSE(game.Shows(kStake));
  game.Tap("redBtn");
  Pass(1);
  EXPECT_FALSE(isFollowed);
  ASSERT_TRUE(game.Shows(kStake));
  game.Tap("redBtn");
  Pass(1);
  EXPECT_TRUE(isFollowed);
}

// Who looks for more friends while the line is dead would not see that it is their turn.
TEST_F(StartRoad, AGameThatBeganDuringABreakIsSeen) {
  auto friendly = HostAFriend();
  auto reconnect = [this](GameState state) {
    Cut();
    Connect();
    ASSERT_TRUE(Reaches(state, 10));
    Pass(1);
  };
  reconnect(GameState::Matching);
  The<ModalManager>().OpenCommonModal({.heading = "Friends"});
  games.StartGame();
  spoil = [](const std::string&) { return std::vector<std::string>(); };
  Pass(1);
  spoil = nullptr;
  reconnect(GameState::Active);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());

  // What was opened during the game stays.
  The<ModalManager>().OpenCommonModal({.heading = "Settings"});
  reconnect(GameState::Active);
  EXPECT_TRUE(The<ModalManager>().IsModalOpen());
}

// Between two rooms the line may have been gone before, or the player has watched another one.
TEST_F(StartRoad, AFinalThatBeganDuringABreakIsSeen) {
  for (bool watches : {false, true}) {
    SCOPED_TRACE(watches);
    ASSERT_NO_FATAL_FAILURE(WinQualifier());
    if (watches) {
      auto& tournament = server.tables.GuestOf(*account).tournament;
      games.Send("AS", wire::AddSpectator{.roomId = tournament->Id() + "1"});
      ASSERT_TRUE(Reaches(GameState::Active, 5));
    } else {
      Cut();
      Connect();
      Pass(1);
    }
    The<ModalManager>().OpenCommonModal({.heading = "Friends"});
    Cut();
    clock.Pass(40);
    Connect();
    ASSERT_TRUE(Wait([this] { return games.tournamentState == TournamentState::Finals; }, 10));
    Pass(1);
    EXPECT_FALSE(The<ModalManager>().IsModalOpen());
    games.MoveToLobby();
  }
}

// The server may lead back to what they watched.
TEST_F(StartRoad, WhoWatchesOnKeepsTheirDialogOverABreak) {
  ASSERT_NO_FATAL_FAILURE(WinQualifier());
  std::string room = server.tables.GuestOf(*account).tournament->Id() + "1";
  games.Send("AS", wire::AddSpectator{.roomId = room});
  ASSERT_TRUE(Reaches(GameState::Active, 5));
  The<ModalManager>().OpenCommonModal({.heading = "Friends"});
  spoil = [](const std::string& json) -> std::vector<std::string> {
    wire::Message<wire::RoomCheckAck> message;
    wire::FromJson(json, message);
    if (message.PayloadURI != "RCA") return {json};
    message.Payload->gameState = GameState::Active;
    message.Payload->isSpectator = true;
    return {wire::ToJson(message)};
  };
  Cut();
  Connect();
  ASSERT_TRUE(Reaches(GameState::Active, 10));
  Pass(1);
  EXPECT_TRUE(The<ModalManager>().IsModalOpen());
}

// On a slow line the phone asks for its room twice, and the second answer comes after the result.
// Who then pressed back waited for ever to leave a table that was gone.
TEST_F(StartRoad, AResultStaysAResult) {
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  server.tables.GuestOf(*account).room->Decide();
  ASSERT_TRUE(Reaches(GameState::Over));
  wire::Message<wire::RoomCheckAck> late;
  late.Payload = wire::RoomCheckAck{};
  for (const char* code : {"RCA", "RJA"}) {
    games.OnMessage(1, code, wire::ToJson(late));
    Pass(1);
    EXPECT_EQ(games.gameState, GameState::Over) << code;
  }
}

// An ad that never comes keeps it back for a while, and no longer than the player stays.
TEST_F(StartRoad, AResultWaitsForAnAd) {
  The<ConfigManager>().UpdatedAdsRewardConfig(wire::MultipleAdsRewardConfig{
      .postGameInterstitialAds = wire::PostGameInterstitialAdsConfig{
          .enabled = true, .allowedGameModes = {GameMode::OneVsOne}}});
  for (bool stays : {true, false}) {
    Start(GameMode::OneVsOne);
    ASSERT_TRUE(Reaches(GameState::Active));
    server.tables.GuestOf(*account).room->Decide();
    ASSERT_TRUE(Reaches(GameState::Over));
    EXPECT_FALSE(game.Shows("Lobby"));
    tests::FakeAd& ad = *phone.ads.made.back();
    if (!stays) {
      games.MoveToLobby();
      Pass(1);
      Start(GameMode::OneVsOne);
    }
    Pass(6);
    EXPECT_EQ(game.Shows("Lobby"), stays);
    ad.Raise(ad.loaded);
    Pass(1);
    EXPECT_EQ(ad.shows, 0) << "too late";
    games.MoveToLobby();
    Pass(1);
  }
}

TEST_F(StartRoad, ATableThatIsOverWithoutAResultLeadsHome) {
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  spoil = [](const std::string& json) -> std::vector<std::string> {
    wire::Message<wire::RoomCheckAck> message;
    wire::FromJson(json, message);
    if (message.PayloadURI != "RCA") return {json};
    message.Payload->gameState = GameState::Over;
    return {wire::ToJson(message)};
  };
  games.Reconnect();
  EXPECT_TRUE(Wait([this] { return !games.gameConfiguration; }, 10)) << "nobody can leave it";
}

// Who is out of a tournament, or was just refused elsewhere, has a table in front of them that no
// longer leads anywhere.
TEST_F(StartRoad, AnInviteLeadsAwayFromATableThatIsOver) {
  tests::TableClient host(server, clock, "host", 1);
  host.Join({.roomCost = 500,
             .gameMode = GameMode::Private,
             .gameType = rules::GameType::Ludo,
             .roomType = rules::RoomType::Classic});
  Pass(1);
  wire::Invite invite{.roomCost = 500,
                      .gameMode = GameMode::Private,
                      .gameType = rules::GameType::Ludo,
                      .roomType = rules::RoomType::Classic,
                      .roomId = host.gameConfiguration->roomId,
                      .name = "Bram",
                      .userId = "host"};
  for (auto source : {invites::Source::Link, invites::Source::Server}) {
    if (source == invites::Source::Link) {
      EnterTournament();
      ASSERT_TRUE(Reaches(GameState::Active));
      Quit();
    } else {
      TypeWrongCode();
    }
    ASSERT_TRUE(Reaches(GameState::InActive));
    Pass(3);
    invites::OfferGame(invite, source);
    Pass(2);
    game.Tap("GameToast(Clone)/content/buttons/greenBtn");
    EXPECT_TRUE(Wait([this] { return game.IsShown("codePanel"); }, 10)) << int(source);
    EXPECT_EQ(games.gameState, GameState::Matching);
    EXPECT_EQ(host.gameData->GetPlayers().size(), 2u);
    games.MoveToLobby();
    Pass(1);
  }
}

// The only way on from a table that refused the player, or that no longer answers. The back key and
// other messages had taken its place.
TEST_F(StartRoad, WhatLeadsAwayStaysUntilItIsAnswered) {
  auto stays = [this](const char* message, const char* button) {
    ASSERT_TRUE(Wait([&] { return game.Shows(message); }, 60)) << message;
    Pass(1);
    game.Back();
    EXPECT_FALSE(game.Shows("Leave the game?")) << message;
    The<ModalManager>().OpenCommonModal({.heading = "ERROR"});
    Pass(1);
    The<ModalManager>().CloseCommonModal();
    Pass(1);
    ASSERT_TRUE(game.Shows(message));
    game.Tap(button);
    EXPECT_TRUE(Wait([this] { return game.world.ActiveScene() == "HomeScene"; }, 5)) << message;
  };
  TypeWrongCode();
  stays("No table found", "Okay");
  account->user.coins = 10;
  EnterTournament();
  stays("You need more coins for this table.", "Okay");
  Me().gold = account->user.coins = 100'000;
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  Cut();
  game.world.paused.Raise(true);
  game.world.paused.Raise(false);
  stays("No way back", "Cancel");
}

// The server can't hear that they want to leave. When the line comes back, the game goes on.
TEST_F(StartRoad, ADeadLineKeepsNobodyAtTheTable) {
  auto loseLine = [this] {
    Cut();
    for (int attempt = 1; attempt <= 12; ++attempt) {
      Network::OnReconnect(false, attempt);
      Pass(3);
    }
    EXPECT_TRUE(game.Shows("No way back"));
  };
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  loseLine();
  Connect();
  EXPECT_TRUE(Reaches(GameState::Active, 5));
  Pass(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
  Quit();
  loseLine();
  game.Tap("Cancel");
  EXPECT_TRUE(Wait([this] { return game.world.ActiveScene() == "HomeScene"; }, 5));
}

// The server plays on for who no longer waits for the line.
TEST_F(StartRoad, AGameThatWasGivenUpStillPays) {
  hearsAccount = true;
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  games.MoveToLobby();
  Pass(5);
  int64_t before = account->user.coins;
  server.tables.GuestOf(*account).room->Decide();
  ASSERT_TRUE(Wait([&] { return account->user.coins != before; }, 60));
  EXPECT_TRUE(Wait([this] { return Me().gold == account->user.coins; }, 10));
}

// Also when the next one ends it.
TEST_F(StartRoad, AGameThatWasGivenUpStillCounts) {
  hearsAccount = true;
  Start(GameMode::OneVsOne);
  ASSERT_TRUE(Reaches(GameState::Active));
  games.MoveToLobby();
  Pass(1);
  const int& played = account->user.gameStat.Make().gamesPlayed;
  int before = played;
  Start(GameMode::Private);
  ASSERT_TRUE(Wait([&] { return played != before; }, 60));
  games.MoveToLobby();
  EXPECT_TRUE(Wait([&] { return Me().gameStat.gamesPlayed == played; }, 10));
}

TEST_F(StartRoad, ThePrivateTableShowsItsCodeAndWaits) {
  Start(GameMode::Private);
  ASSERT_TRUE(Wait([this] { return game.IsShown("codePanel"); }, 60));
  Pass(1);
  EXPECT_TRUE(game.Shows(games.gameData->roomId));
  // Nobody can play alone.
  EXPECT_FALSE(game.Get<Button>("codePanel/startBtn").IsInteractable());
  // But they can talk to those who have come.
  game.Tap("chatBtnImage");
  Pass(1);
  game.Tap("Send");
}

// It tells nothing else of the table.
TEST_F(StartRoad, ATypedCodeCostsWhatTheFriendHasChosen) {
  tests::TableClient friendly(server, clock, "friendly", 1);
  friendly.Join({.roomCost = 500,
                 .gameMode = GameMode::Private,
                 .gameType = rules::GameType::Ludo,
                 .roomType = rules::RoomType::Quick});
  Pass(1);
  games.Init({.gameMode = GameMode::Private,
              .gameType = rules::GameType::Ludo,
              .roomId = friendly.gameData->roomId,
              .isRemoteGame = true});
  Pass(1);
  friendly.SayNext("SG", wire::GameCancel());
  ASSERT_TRUE(Reaches(GameState::Active));
  EXPECT_EQ(Me().gold, account->user.coins);
}

// It has no rooms; what is played is the game itself.
TEST_F(StartRoad, ATableOfSnakesAndLaddersSaysSo) {
  modals::OpenSnakeLadderGameStartModal();
  Pass(0.6f);
  game.Tap("tab2");
  game.Tap("startBtn");
  ASSERT_TRUE(Wait([this] { return game.IsShown("codePanel"); }, 60));
  EXPECT_TRUE(game.Shows("Mode: Snakes and Ladders"));
  EXPECT_TRUE(game.Shows("Snakes and Ladders"));
  EXPECT_TRUE(game.Shows("Bet " + std::to_string(games.gameConfiguration->roomCost)));
}

}  // namespace
}  // namespace game
