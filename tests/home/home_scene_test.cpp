// The lobby on the screen, with a server that the test plays.

#include "home/home_scene.h"
#include "foundation/waitlist_manager.h"

#include "account/config_manager.h"
#include "engine/button.h"
#include "engine/resources.h"
#include "foundation/common_modal_params.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "home/headup.h"
#include "lobby/currency_counter.h"
#include "lobby/popups.h"
#include "lobby/table_manager.h"
#include "services/mobile_services_manager.h"
#include "social/avatar_picture.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "social/lobby_chat_store.h"
#include "social/modals.h"
#include "social/toast_manager.h"
#include "table/game_manager.h"
#include "tests/support/game/player.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/league.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/purchase.h"
#include "wire/economy/reward_config.h"
#include "wire/table/room_check.h"

namespace game {
namespace {

using PageType = TableManager::PageType;

struct Lobby : LoggedIn {
  void Open() {
    game.Open("Scenes/HomeScene");
    game.Run(0.5f);
  }
  TableManager& Pages() { return *TableManager::InScene(); }
  void Answer(wire::RoomCheckAck answer) {
    Network::RoomCheckAckHandler(answer);
    game.Run();
  }
};

TEST_F(Lobby, TheDockSwitchesPagesAndTheBackKeyLeadsHome) {
  Open();
  const std::tuple<const char*, PageType, bool> pages[] = {
      {"Rewards", PageType::RewardsPage, false}, {"Club", PageType::clubPage, false},
      {"Events", PageType::EventsPage, true},    {"Dice", PageType::DiceCollectionPage, false},
      {"Store", PageType::StorePage, true},
  };
  for (const auto& [button, page, hasTopBar] : pages) {
    game.Tap(button);
    EXPECT_EQ(Pages().activePage, page) << button;
    EXPECT_EQ(game.IsShown("Headup"), hasTopBar) << button;
    EXPECT_FALSE(game.IsShown("strip")) << button;
    game.Back();
    EXPECT_EQ(Pages().activePage, PageType::HomePage) << button;
    EXPECT_TRUE(game.IsShown("strip") && game.IsShown("Headup")) << button;
  }
  game.Back();
  EXPECT_TRUE(ModalManager::Instance()->IsModalOpen());
}

TEST_F(Lobby, APictureChosenElsewhereComesWithTheNextConnection) {
  Open();
  Me().avatarId = "avatar_9";
  Raise("user-get");
  Object& picture = *game.world.Find<Headup>()->Owner().FindDeep("avatar");
  EXPECT_EQ(picture.Get<AvatarPicture>()->GetAvatarId(), "avatar_9");
}

TEST_F(Lobby, TheStoreScrollsToTheSectionAskedFor) {
  Open();
  std::string sections;
  Listen("open-shop-type", [&](const EventData* data) {
    sections += std::to_string(PayloadOf<EventDataInt>(data)->value);
  });
  game.Tap("Store");
  Pages().OpenStore(2);
  EXPECT_EQ(sections, "32");
}

TEST_F(Lobby, TheFirstDiceKeepsThePlayerOnItsPage) {
  Me().eligibleForDiceRewardTutorial = true;
  Me().readyBasicDices = {"1"};
  Open();
  Pages().OpenDiceCollection();
  game.Back();
  EXPECT_EQ(Pages().activePage, PageType::DiceCollectionPage);
}

TEST_F(Lobby, TheUndoLessonComesOnceAfterAGame) {
  auto& popups = The<WaitlistManager>();
  auto isTaught = [&] {
    popups.Reload();
    auto pause = popups.Pause();
    Open();
    return Waiting(WaitlistType::TeachUndo) == 1;
  };
  Me().undoNotUsed = true;
  Me().gamesPlayedInSession = Me().gameStat.gamesPlayed = 1;
  EXPECT_TRUE(isTaught());
  // Back from Snakes and Ladders, which doesn't count.
  EXPECT_FALSE(isTaught());
  Me().gamesPlayedInSession = Me().gameStat.gamesPlayed = 3;
  EXPECT_TRUE(isTaught());
}

TEST_F(Lobby, LessonsAndOffersGreetOneAVisitAndGetInNobodysWay) {
  auto& popups = The<WaitlistManager>();
  auto& modals = The<ModalManager>();
  auto isTaught = [&] { return modals.IsModalOpenByName("TeachUndoModal"); };
  ShowInLobby(
      WaitlistType::None, [&] { modals.OpenCommonModal({}); }, Priority::LOW);
  Me().undoNotUsed = true;
  Me().gamesPlayedInSession = Me().gameStat.gamesPlayed = 1;
  Open();
  game.Run(1);
  EXPECT_TRUE(modals.IsModalOpenByName("CommonModal"));
  modals.CloseTopModal();
  game.Run(2);
  EXPECT_FALSE(modals.IsModalOpen());

  const std::function<void()> meanwhile[] = {
      [&] { Pages().OpenDiceCollection(); },
      [&] {
        modals.OpenFloatMessage("OKAY");
        modals.CloseTopModal();
      },
  };
  for (const auto& happens : meanwhile) {
    auto pause = popups.Pause();
    Open();
    happens();
    pause = nullptr;
    game.Run(2);
    EXPECT_FALSE(isTaught());
  }
  // After one more game friends are online.
  ++Me().gamesPlayedInSession;
  The<ToastManager>().AddNew({.type = ToastType::Status, .uniqueId = "fb-2"}, false);
  Open();
  game.RunUntil([] { return modals::IsGameToastOpen(); });
  EXPECT_FALSE(isTaught());
  game.Run(8);
  EXPECT_TRUE(isTaught());
}

TEST_F(Lobby, ASaleGreetsWhoOpensTheGame) {
  auto& modals = The<ModalManager>();
  auto isOffered = [&](const std::function<void()>& happens) {
    auto pause = The<WaitlistManager>().Pause();
    Open();
    happens();
    pause = nullptr;
    game.Run(2);
    bool isOpen = modals.IsModalOpenByName("ChristmasSaleModal");
    modals.Reload();
    return isOpen;
  };
  auto nothing = [] {};
  auto anotherDialog = [&] {
    modals.OpenCommonModal({});
    modals.CloseTopModal();
  };
  wire::UserPayload player = RichPayload();
  player.saleOffer = wire::Sale{.duration = 3600, .saleType = wire::SaleType::XmasSale};
  auto logIn = [&] {
    users.Reload();
    LoggedIn::Answer("UG", player);
  };

  logIn();
  EXPECT_TRUE(isOffered(nothing));
  EXPECT_FALSE(isOffered(nothing)) << "once a login";
  logIn();
  EXPECT_FALSE(isOffered(anotherDialog));
  EXPECT_FALSE(isOffered(nothing)) << "on the way back, also without a game";
}

TEST_F(Lobby, OnlyAWinnerIsAskedForPraise) {
  Me().appReview = wire::AppReview{.type = 1, .frequency = 1};
  auto isAsked = [&](int rank) {
    The<GameManager>().LastRank = rank;
    Open();
    game.Run(1);
    return The<ModalManager>().IsModalOpenByName("RateusModal");
  };
  {
    auto pause = The<WaitlistManager>().Pause();
    EXPECT_FALSE(isAsked(1));
  }
  EXPECT_FALSE(isAsked(2)) << "the question of the game before";
  EXPECT_TRUE(isAsked(1));
}

TEST_F(Lobby, TheServerOrdersTheTiles) {
  Me().lobbyBtnsOrder = {5, 2, 3, 9, 0};
  Open();
  Object& strip = game.Find("strip/content");
  std::vector<std::string> names;
  for (size_t i = 0; i < strip.ChildCount(); ++i) names.push_back(strip.Child(i).name);
  EXPECT_EQ(names,
            (std::vector<std::string>{"snakes(Clone)", "offline(Clone)", "four_players(Clone)"}));
}

TEST_F(Lobby, CoinsFlyInWholeAndNeverAboveWhatThePlayerOwns) {
  Me().gold = 100;
  Open();
  Me().gold += 25;
  Raise("gold-update");
  game.Run(3);
  EXPECT_TRUE(game.Shows("120"));
  Raise("hud-update");
  EXPECT_TRUE(game.Shows("125"));

  Me().gold += 100;
  Raise("gold-update");
  game.Run(1);
  Me().gold += 100;
  Raise("gold-update");
  game.Run(1.5f);
  EXPECT_FALSE(game.Shows("325")) << "some coins are still on their way";
  game.Run(1.5f);
  EXPECT_TRUE(game.Shows("325"));
  Me().gold -= 300;
  Raise("gold-update");
  game.Run(3);
  EXPECT_TRUE(game.Shows("325"));
}

// What a dialog was to show as it arrives came when that was closed.
TEST_F(Lobby, TheTopBarCatchesUp) {
  Me().gold = 100;
  Open();
  Me().gold = 600;
  game.Run(10);
  EXPECT_TRUE(game.Shows("600"));
}

TEST_F(Lobby, TheTopBarLeadsToGemIslandsThatAreFull) {
  Me().gemIslandData = {.fillCount = 5, .maxGemMiningCap = 5};
  Open();
  game.Tap("gemNotif");
  EXPECT_TRUE(IsOpen("GemIslandLayer"));
}

// The line itself may have come before, or while the player sat at a table.
TEST_F(Lobby, ATappedMessageAboutAChatLeadsThere) {
  std::string& tapped = The<MobileServicesManager>().LobbyChatNotificationOpenedFbid;
  tapped = "1";
  Open();
  FriendChats().LobbyChatOperations();
  FriendChats().AddStoredChats({});
  game.Run(4);
  EXPECT_TRUE(game.IsShown("SimpleFriendsModal(Clone)"));
  EXPECT_EQ(tapped, "") << "nobody hears of new lines any more";
}

TEST_F(Lobby, TellsWhichClubHasTakenThePlayerInMeanwhile) {
  auto& toasts = The<ToastManager>();
  std::string& club = The<ClubManager>().nameOfAcceptedClub;
  club = "Rooks";
  Open();
  EXPECT_TRUE(toasts.AnyPendingToasts()) << "during a game";
  for (auto [page, isTold] : {std::pair("Rewards", true), std::pair("Club", false)}) {
    toasts.Reload();
    game.Tap(page);
    club = "Rooks";
    Raise("show-request-accepted-toast");
    EXPECT_FALSE(toasts.AnyPendingToasts()) << page;
    game.Back();
    EXPECT_EQ(toasts.AnyPendingToasts(), isTold) << page;
  }
}

TEST_F(Lobby, TheTopBarHasRoomForEveryAmount) {
  Me().gold = 888'888'888;
  Me().gems = 888'888;
  Open();
  for (auto type : {wire::GameCurrencyType::Gold, wire::GameCurrencyType::Gem}) {
    auto& amount = *CurrencyCounter::InTopBar(type)->Owner().GetInChildren<engine::Label>();
    float narrowest = amount.PreferredWidth() * amount.Style().smallest / amount.FontSize();
    EXPECT_LE(narrowest, amount.Owner().Size().x) << amount.GetText();
  }
}

// The free chest comes and goes with the free card.
TEST_F(Lobby, ChestsCountWhatIsWonAndUsedElsewhere) {
  Me().magicChestCount = 41;
  Me().dailyBonusTime = 0;
  Open();
  EXPECT_TRUE(game.Shows("42"));
  LoggedIn::Answer("CBS", wire::CardSelectResponse{.dbTimeLeft = 600});
  LoggedIn::Answer(
      "LMA", wire::LeagueMilestoneAck{.count = 73,
                                      .currencyType = wire::GameCurrencyType::KillChestBooster});
  // The league's gift was looked at.
  Raise("hud-update");
  game.Run(1.1f);
  EXPECT_TRUE(game.Shows("41") && game.Shows("78")) << testing::PrintToString(game.Texts());
}

// As after a night with the game left open.
TEST_F(Lobby, APlayerFetchedAnewIsShownAnew) {
  wire::UserPayload player = RichPayload();
  player.vaultLevel = 1;
  player.vaultCoins = 50'000;
  player.vaultTimeLeft = 60;
  player.bigBetMinXp = player.xp + 1;
  LogIn(player);
  The<ConfigManager>().UpdateSpinConfig(wire::SpinConfig{.elements = {{1, 100}}});
  Open();
  EXPECT_TRUE(game.Shows("Full!") && game.Shows("3 / 10"));
  EXPECT_FALSE(game.IsShown("NewbieOfferLobby") || game.IsShown("eventPageNotif"));
  player.vaultLevel = 2;
  player.vaultCoins = 7'000;
  player.chestData->ChestKillMeter = 9;
  player.spins.resize(14, "fb-2:7");
  player.bigBetMinXp = 0;
  player.newbieOffer = wire::NewbieOffer{.duration = 3600};
  LoggedIn::Answer("UG", player);
  game.Run();
  EXPECT_TRUE(game.Shows("7K")) << "the vault";
  EXPECT_TRUE(game.Shows("9 / 10")) << "the captures";
  EXPECT_TRUE(game.Shows("14")) << "the spins";
  EXPECT_TRUE(game.IsShown("NewbieOfferLobby"));
  EXPECT_TRUE(game.IsShown("eventPageNotif")) << "what one may take part in";
}

TEST_F(Lobby, LockedTilesFollowTheLanguage) {
  Me().clubMinXPReq = Me().leagueMinXp = Me().vaultMinXp = Me().xp + 1;
  Open();
  auto locked = [&](const char* text) { return std::ranges::count(game.Texts(), text); };
  EXPECT_EQ(locked("Opens at level 20"), 3);
  The<LocaleManager>().UpdateCurrLang("nl");
  EXPECT_EQ(locked("Open vanaf level 20"), 3);
}

TEST_F(Lobby, BeginnersAreOfferedALesson) {
  Me().isFirstLogin = true;
  Open();
  EXPECT_TRUE(game.IsShown("tutorialOptions"));
  game.TapAt({300, 300});
  EXPECT_FALSE(game.IsShown("tutorialOptions"));
  EXPECT_FALSE(Me().isFirstLogin);
  // Popups give a second tap time to go by.
  auto& popups = *WaitlistManager::Instance();
  EXPECT_TRUE(popups.IsWaitlistPaused());
  game.Run(1.1f);
  EXPECT_FALSE(popups.IsWaitlistPaused());
  // The lesson can be taken later.
  Open();
  EXPECT_TRUE(game.IsShown("lessonBtn"));
  // Where the hand points, and on the hand itself.
  Me().isFirstLogin = true;
  Open();
  game.Tap("hand");
  game.RunUntil([&] { return game.world.ActiveScene() == "TutorialScene"; });
}

TEST_F(Lobby, TheWayToTheFirstDiceHoldsPopupsBackOnlyAfterItsChest) {
  Me().isDiceCollectedBefore = false;
  Me().eligibleForDiceRewardTutorial = true;
  Open();
  game.RunUntil([&] { return game.IsShown("tutorialShowDiceReward"); });
  auto& popups = *WaitlistManager::Instance();
  EXPECT_FALSE(popups.IsWaitlistPaused()) << "it may be left there for days";
  // A page, and a dialog where something may be bought.
  for (const char* elsewhere : {"Store", "settings"}) {
    Raise("back-from-chest-box");
    EXPECT_TRUE(popups.IsWaitlistPaused());
    game.Tap(elsewhere);
    EXPECT_FALSE(popups.IsWaitlistPaused()) << elsewhere;
    game.Back();
  }
  // The next chest, a friend or the login may bring it to the collection.
  Raise("back-from-chest-box");
  EXPECT_TRUE(game.IsShown("tutorialShowDiceReward") && popups.IsWaitlistPaused());
  constexpr int64_t kCollected = 1LL << 60;
  LoggedIn::Answer("CMDR",
                   wire::MultipleDiceReward{.diceData = {{"1", kCollected}}, .diceIds = {"1"}});
  EXPECT_FALSE(game.IsShown("tutorialShowDiceReward") || popups.IsWaitlistPaused());
}

TEST_F(Lobby, TilesLeadToTheirGames) {
  Open();
  auto opens = [&](const char* tile, const char* modal) {
    game.Tap(tile);
    EXPECT_TRUE(The<ModalManager>().IsModalOpenByName(modal)) << tile;
    The<ModalManager>().CloseTopModal();
    game.Run(1);
  };
  opens("two_players", "NormalGameStartModal");
  opens("four_players(Clone)", "4PlayerGameStartModal");
  // The film comes first, five times.
  opens("friends", "HowToPrivateGameModal");
  YRPlayerPrefs::SetInt(Prefs::PlayWithFriendsVideoSkipped, 5);
  opens("friends", "PrivateGameStartModal");
  opens("team_up(Clone)", "HowToPrivateGameModal");
  // None starts while a running game is being entered.
  HomeScene::reconnecting = true;
  game.Tap("two_players");
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
  HomeScene::reconnecting = false;
  // Nor without a connection, but for those on one phone.
  phone.reachability.reachable = false;
  opens("two_players", "CommonModal");
  game.Get<Button>("offline(Clone)").Tap();
  EXPECT_TRUE(IsOpen("OfflineStartModel"));
}

TEST_F(Lobby, WhoCantPayIsLedToTheCoins) {
  int section = -1;
  Listen("open-shop-type",
         [&](const EventData* data) { section = data->As<EventDataInt>()->value; });
  Open();
  Me().gold = 0;
  game.Tap("two_players");
  game.Get<Button>("startBtn").Tap();
  game.Run();
  EXPECT_EQ(Pages().activePage, PageType::StorePage);
  EXPECT_EQ(section, 0);
}

TEST_F(Lobby, AChallengedFriendIsInvited) {
  Me().privateBets = {100};
  Open();
  Raise("friend-scroll-item", "fb-7");
  game.Run(1);
  game.Get<Button>("startBtn").Tap();
  const auto& started = The<GameManager>().gameConfiguration;
  ASSERT_TRUE(started);
  EXPECT_EQ(started->inviteFbid, "fb-7");
}

// Short screens don't have room for every button.
TEST_F(Lobby, FriendsCanBeInvitedBesideAnOffer) {
  Me().newbieOffer = wire::NewbieOffer{.duration = 3600};
  The<ConfigManager>().UpdateBigBetConfig(
      {wire::BigBetInfo{.time = wire::BigBetTime{.playDuration = 3600}}});
  Open();
  game.Tap("invite");
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("ReferralInfo"));
}

TEST_F(Lobby, PopupsWaitUntilItIsKnownWhetherThePlayerStays) {
  The<WaitlistManager>().Resume();
  for (auto state : {wire::GameState::Over, wire::GameState::Active}) {
    int popups = 0;
    YRPlayerPrefs::SetString(Prefs::RoomId, "room-7");
    ShowInLobby(WaitlistType::League, [&] { ++popups; });
    Open();
    EXPECT_EQ(popups, 0);
    Answer({.gameMode = wire::GameMode::OneVsOne,
            .gameType = wire::GameType::Ludo,
            .gameState = state});
    game.Run(1);
    EXPECT_EQ(popups, state == wire::GameState::Over);
    The<WaitlistManager>().Reload();
  }
}

TEST_F(Lobby, ARunningGameIsEnteredAgain) {
  YRPlayerPrefs::SetString(Prefs::RoomId, "room-7");
  Open();
  EXPECT_EQ(Sent<wire::RoomCheck>("RC").roomId, "room-7");
  EXPECT_FALSE(HomeScene::reconnecting);
  // What was asked before the connection broke is asked again.
  sent.clear();
  Awaited::OnConnected();
  Network::RouterJoinAckHandler();
  EXPECT_EQ(SentCodes(), "PR, RC");
  Answer({.roomId = "room-7",
          .gameMode = wire::GameMode::FourPlayer,
          .gameType = wire::GameType::Ludo,
          .gameState = wire::GameState::Active});
  EXPECT_TRUE(HomeScene::reconnecting);
  EXPECT_FALSE(Network::RoomCheckAckHandler);
  // After it the lobby asks for what it has brought.
  EXPECT_TRUE(The<UserManager>().checkPendingReward);
}

TEST_F(Lobby, AGameThatIsOverIsForgotten) {
  YRPlayerPrefs::SetString(Prefs::RoomId, "room-7");
  Open();
  sent.clear();
  Answer({.errorCode = 4});
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::RoomId), "");
  EXPECT_EQ(SentCodes(), "SS");
  EXPECT_FALSE(HomeScene::reconnecting);
}

TEST_F(Lobby, AGameOfANewerVersionIsForgotten) {
  YRPlayerPrefs::SetString(Prefs::RoomId, "room-7");
  Open();
  Answer({.roomId = "room-7",
          .gameMode = wire::GameMode::OneVsOne,
          .gameType = wire::GameType(4),
          .gameState = wire::GameState::Active});
  EXPECT_FALSE(HomeScene::reconnecting);
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::RoomId), "");
}

TEST_F(Lobby, AMissedFinalShowsItsResult) {
  YRPlayerPrefs::SetString(Prefs::TournamentId, "cup-7");
  Open();
  wire::GameEnd end;
  end.tournWinReward = {wire::ChestRewardData{.type = wire::GameCurrencyType::Gold, .count = 900}};
  Answer({.gameMode = wire::GameMode::OneVsOne,
          .gameType = wire::GameType::Ludo,
          .matchType = wire::MatchType::Tournament,
          .gameState = wire::GameState::Over,
          .gameEnd = end});
  EXPECT_TRUE(HomeScene::reconnecting);
}

// The login has told of it already.
TEST_F(Lobby, AMissedFinalCountsOnce) {
  game.world.DefineScene("GameScene", [](World&) {
    Instantiate(resources::FindTemplate("Prefabs/Scenes/GameScene"));
  });
  YRPlayerPrefs::SetString(Prefs::TournamentId, "cup-7");
  Open();
  int xp = Me().xp, kills = Me().chestData.ChestKillMeter, goals = Me().chestData.ChestGoalMeter;
  wire::GameEnd end{.ranks = {1, 4, 4, 4}, .xp = 40, .killCount = 3, .goalCount = 4};
  end.roomIndex = 4;
  end.tournWinReward = {wire::ChestRewardData{.type = wire::GameCurrencyType::Gold, .count = 900}};
  Answer({.coins = 100,
          .players = {wire::PlayerInfo{.index = 8,
                                       .id = Me().id,
                                       .playerType = wire::PlayerType::Self,
                                       .tournamentStatus = wire::TournamentStatus::Final}},
          .gameMode = wire::GameMode::FourPlayer,
          .gameType = wire::GameType::Ludo,
          .matchType = wire::MatchType::Tournament,
          .gameState = wire::GameState::Over,
          .tournamentState = wire::TournamentState::Over,
          .gameEnd = end});
  game.Run(3);
  EXPECT_EQ(Me().gold, 1000);
  EXPECT_EQ(Me().xp, xp);
  EXPECT_EQ(Me().chestData.ChestKillMeter, kills);
  EXPECT_EQ(Me().chestData.ChestGoalMeter, goals);
}

TEST_F(Lobby, ABlockedPlayerSeesNothingElse) {
  YRPlayerPrefs::SetString(Prefs::RoomId, "room-7");
  Me().banned = true;
  Me().banReason = "No cheating";
  Me().referralCount = 2;
  Open();
  EXPECT_TRUE(game.Shows("No cheating"));
  EXPECT_EQ(SentCodes().find("RC"), std::string::npos);
  EXPECT_EQ(Me().referralCount, 2);
  game.Back();
  EXPECT_TRUE(game.Shows("No cheating"));
  LoggedIn::Answer("PU", wire::CompletePurchaseAck{.errorCode = 1});
  game.Run(1);
  The<ModalManager>().CloseTopModal();
  game.Run(1);
  EXPECT_TRUE(game.Shows("No cheating")) << "an older purchase has failed";
}

TEST_F(Lobby, FriendsWhoCameByAnInviteAreToldOfOnce) {
  Me().referralCount = 2;
  for (bool isNews : {true, false}) {
    Open();
    EXPECT_EQ(IsOpen("ReferralModal"), isNews);
    Modals().Reload();
  }
}

TEST_F(Lobby, AfterAnEventTheEventsPageOpens) {
  The<GameManager>().lastBigBet = true;
  Open();
  EXPECT_EQ(Pages().activePage, PageType::EventsPage);
  EXPECT_FALSE(The<GameManager>().lastBigBet);
}

TEST_F(Lobby, PagesOpenAtALevelAlsoOneReachedOnAnotherPhone) {
  wire::UserPayload player = RichPayload();
  player.userClubData = nullptr;
  player.lbEventMinXP = player.ClubMinXPReq = player.xp + 1;
  LogIn(player);
  Open();
  for (auto [page, lock] : {std::pair{"Events", "locked"}, {"Club", "lockContainer"}}) {
    game.Tap(page);
    EXPECT_TRUE(game.IsShown(lock) && !game.Shows("Leaderboards")) << page;
    ++player.xp;
    LoggedIn::Answer("UG", player);
    game.Run();
    EXPECT_FALSE(game.IsShown(lock)) << page;
    --player.xp;
    LoggedIn::Answer("UG", player);
    game.Back();
  }
}

}  // namespace
}  // namespace game
