/*
 * Follows the login on the client's side, with no server behind it: the UG question and how it is
 * encrypted, the UG answer and what it sets off, the UGE refusal, and the logout. The fixture
 * begins with a player already logged in, so tests that want a new question log out first. Answers
 * are handed in directly, outgoing messages are read from what was sent, and time passes only as
 * far as the harness runs. Much of the state sits in managers that outlive a login, which is why
 * several tests check what a logout or a second answer leaves in them.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "account/config_manager.h"
#include "clubs/club_league_manager.h"
#include "competitions/league_manager.h"
#include "economy/quest_manager.h"
#include "engine/crypto.h"
#include "engine/settings.h"
#include "foundation/asset_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/hybrid_encryptor.h"
#include "server/server_key.h"
#include "services/mobile_services_manager.h"
#include "social/club_manager.h"
#include "tests/support/game/player.h"
#include "wire/account/login.h"
#include "wire/social/club_join.h"

namespace game {
namespace {

using testing::ElementsAre;

class LoginTest : public LoggedIn {
 protected:
  // Also empties the list of sent messages, so that later checks don't count those of the former
  // login.
  void LogOut() {
    users.Reload();
    sent.clear();
  }
  wire::UserGet Fetched() {
    sent.clear();
    users.FetchUser();
    return Sent<wire::UserGet>("UG");
  }
  // The words of the analytics, and of the social network's log.
  std::vector<std::string> Logged() {
    std::vector<std::string> names;
    for (const auto& event : phone.backend.events) names.push_back(event.name);
    return names;
  }
};

// --- The question ---

TEST_F(LoginTest, TellsTheServerWhoAsks) {
  LogOut();
  phone.device.country = "nl";
  phone.attribution.campaign = "spring";
  phone.social.initialized = true;
  // The token is set both here and in the preferences further down; the id and token in the
  // question are checked against the latter.
  phone.social.token = engine::SocialToken{.text = "secret"};
  for (auto [key, value] : {std::pair(Prefs::Name, "Amina"),
                            {Prefs::Email, "a@example.org"},
                            {Prefs::DeepLinkReferrer, "friend"},
                            {Prefs::IDFA, "ad-id"},
                            {Prefs::PnToken, "push-token"},
                            {Prefs::Fbid, "fb-1"},
                            {Prefs::FbToken, "secret"}}) {
    YRPlayerPrefs::SetString(key, value);
  }
  wire::UserGet wanted = Fetched();
  EXPECT_EQ(wanted.name, "Amina");
  EXPECT_EQ(wanted.email, "a@example.org");
  EXPECT_EQ(wanted.referrer, "friend");
  EXPECT_EQ(wanted.networkCountryCode, "NL");
  EXPECT_EQ(wanted.adid, "attribution-id");
  EXPECT_EQ(wanted.idfa, "ad-id");
  EXPECT_EQ(wanted.pnToken, "push-token");
  EXPECT_EQ(wanted.campaign, "spring");
  EXPECT_EQ(wanted.languageCode, "en");
  EXPECT_EQ(wanted.clientVersion, 33);
  EXPECT_EQ(wanted.fbid, "fb-1");
  EXPECT_EQ(wanted.fbToken, "secret");
  EXPECT_FALSE(wanted.fbDeviceLogin);
  EXPECT_TRUE(wanted.locCurrency.IsNull());

  // Half a social login is none.
  YRPlayerPrefs::SetString(Prefs::FbToken, "");
  wanted = Fetched();
  EXPECT_TRUE(wanted.fbid.IsNull());
  EXPECT_TRUE(wanted.fbToken.IsNull());
  // The id without a token is left out of the question, and the session with the social network is
  // ended too.
  EXPECT_EQ(phone.social.logouts, 1);

  // The social network can be left out.
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
  EXPECT_FALSE(Fetched().fbDeviceLogin);
  // The bypass alone changes nothing; the login must also be of the social type.
  users.SetLoginType(LoginType::Social);
  EXPECT_TRUE(Fetched().fbDeviceLogin);
}

TEST_F(LoginTest, AsksOnlyOnceForEveryLogin) {
  sent.clear();
  users.FetchUser();
  // The login of the fixture has been answered, so a plain fetch sends nothing until Reload()
  // clears the way.
  EXPECT_EQ(SentCodes(), "");
  LogOut();
  users.FetchUser();
  EXPECT_EQ(SentCodes(), "UG");
}

// A dice may have been crafted or a day have passed, and nobody here knows.
TEST_F(LoginTest, AsksAgainOnEachConnection) {
  wire::YRMessage joined;
  joined.RouterHeader = "ja";
  for (int i = 0; i < 2; ++i) {
    sent.clear();
    // Unlike a plain fetch, the message of having joined asks even though the player is already
    // here.
    Network::Data(joined, wire::ToJson(joined));
    EXPECT_EQ(SentCodes(), "UG");
    Answer("UG", RichPayload());
  }
}

TEST_F(LoginTest, ABreakOffersTheFirstLessonNeitherAgainNorNever) {
  LogOut();
  auto fetch = [&](int isNew) {
    wire::UserPayload payload = RichPayload();
    payload.experimentData = {{"FTUE", isNew}};
    Answer("UG", payload);
  };
  fetch(1);
  fetch(0);
  // The second answer says 0, yet the flag from the first stays until the lobby has used it.
  EXPECT_TRUE(Me().isFirstLogin);
  Me().isFirstLogin = false;  // the lobby has offered it
  // A later answer for the same player doesn't raise it again either.
  fetch(1);
  EXPECT_FALSE(Me().isFirstLogin);
}

TEST_F(LoginTest, ABreakLosesNothingThatTheLobbyHasStillToShow) {
  wire::UserPayload payload = RichPayload();
  payload.referralCount = 2;
  payload.referralInstall = payload.ShowBan = true;
  payload.BanLevel = 1;
  Answer("UG", payload);
  Me().showBan = false;       // the lobby has shown it
  payload.referralCount = 0;  // the server tells these once
  payload.referralInstall = false;
  Answer("UG", payload);
  EXPECT_EQ(Me().referralCount, 2);
  EXPECT_TRUE(Me().referralInstall);
  // The level of the ban is still 1, so it isn't shown a second time; level 2 below is news and
  // is.
  EXPECT_FALSE(Me().showBan);
  payload.BanLevel = 2;
  Answer("UG", payload);
  EXPECT_TRUE(Me().showBan);
  // What was kept belongs to one player: under another id the count of 2 is replaced by the 0 of
  // the answer.
  payload.userId = "somebody else";
  Answer("UG", payload);
  EXPECT_EQ(Me().referralCount, 0);
}

TEST_F(LoginTest, OnlyTheServerCanReadTheQuestion) {
  LogOut();
  server::ServerKey key(tests::TemporaryData::Folder() + "/key.pem");
  // The client gets only the public half; the private one stays in the key object, which plays the
  // server.
  users.encryptor = std::make_unique<HybridEncryptor>(key.Public());
  users.encryptUserData = true;
  users.FetchUser();
  wire::UserGetMessage question;
  ASSERT_TRUE(wire::FromJson(sent.back(), question));
  // The readable payload must be absent, not merely accompanied by the encrypted one, which is
  // opened with the session key sent along.
  EXPECT_FALSE(question.Payload);
  EXPECT_TRUE(key.Decrypt(question.EncryptedPayload, question.EncryptedSessionKey));
}

TEST_F(LoginTest, WithoutAKeyTheQuestionGoesOutAllTheSame) {
  LogOut();
  // The list of bundles has not arrived.
  int successes = 0, failures = 0;
  auto init = [&] { users.InitHybridEncryptorAsync([&] { ++successes; }, [&] { ++failures; }); };
  init();
  // The failure is reported within the call itself, with no frame run in between.
  EXPECT_EQ(successes, 0);
  EXPECT_EQ(failures, 1);
  EXPECT_FALSE(users.CanUseHybridEncryption());

  users.encryptor = std::make_unique<HybridEncryptor>("no key");
  users.encryptUserData = true;
  // Encryption is switched on but the key is useless, so the question is sent readable; otherwise
  // this field could not be found in it.
  EXPECT_EQ(Fetched().os, 1);
  users.ClearHybridEncryptor();
  EXPECT_FALSE(users.encryptor);
  EXPECT_FALSE(users.CanUseHybridEncryption());
}

TEST_F(LoginTest, AServerOfKeysThatSaysNothingHoldsNobodyUp) {
  LogOut();
  AssetManager::Instance()->initialized = true;  // it will never answer
  int fetches = 0;
  auto fetch = [&] { ++fetches; };
  // The same function serves success and failure, because the login goes on either way and only
  // the number of calls matters.
  users.InitHybridEncryptorAsync(fetch, fetch);
  game.Run(3);
  // After a reconnection only the new question counts.
  users.InitHybridEncryptorAsync(fetch, fetch);
  // The first wait began 7.9 seconds ago and the second 4.9. No call yet means that the first was
  // dropped and the limit of about 5 seconds counts from the second.
  game.Run(4.9f);
  EXPECT_EQ(fetches, 0);
  game.Run(0.2f);
  EXPECT_EQ(fetches, 1);
  users.InitHybridEncryptorAsync(fetch, fetch);
  // A logout ends the wait, so the 6 seconds that follow add no call.
  users.Reload();
  game.Run(6);
  EXPECT_EQ(fetches, 1);
}

// --- The answer ---

TEST_F(LoginTest, AnswerWakesTheGame) {
  LogOut();
  wire::UserPayload payload = RichPayload();
  // The number holds six counters of ten bits, each of them 1: bits 0, 10, 20, 30, 40 and 50 are
  // set.
  payload.diceData = {{"ready", int64_t(0x4010040100401)}};  // one of each face
  payload.league = wire::League::Bronze;
  payload.leagueRank = 7;
  payload.questData = wire::QuestData{.timeLeft = 60};
  // Only the first name has a plain number right before "usd" and is reported, as 499. The others
  // have none, or one broken by a letter, and are passed over.
  payload.refundedPackages = {"gem_pack_499usd", "odd", "pack_usd", "pack_4x9usd"};
  // The checks run inside the event, while the answer is still being handled, so they fail if it
  // is raised before the managers and preferences are filled.
  Listen("user-get", [&](const EventData*) {
    // Who hears it finds everything in its place.
    EXPECT_EQ(Me().name, "Amina");
    EXPECT_EQ(LeagueManager::Instance()->GetSelf()->rank, 7);
    EXPECT_EQ(QuestManager::Instance()->questData->timeLeft, 60);
    EXPECT_EQ(ClubLeagueManager::Instance()->GetCurrentLeague(), wire::ClubLeague::Silver1);
    EXPECT_NEAR(ClubLeagueManager::Instance()->GetTimeLeft(), 7200, 1);
    EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::UserId), "user-1");
  });
  Answer("UG", payload);
  EXPECT_EQ(Raised(), "user-get");
  EXPECT_TRUE(users.userGetDone);
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Fbid), "fb-1");
  EXPECT_THAT(SentCodes(), testing::HasSubstr("CMDR"));
  EXPECT_THAT(SentCodes(), testing::HasSubstr("LE"));
  EXPECT_EQ(Sent<wire::CollectMultipleDiceReward>("CMDR").Type, 3);

  ASSERT_EQ(phone.social.events.size(), 1u);
  EXPECT_EQ(phone.social.events[0].name, "purchase_refund");
  EXPECT_EQ(phone.social.events[0].value, 499);
}

TEST_F(LoginTest, DamagedAnswerLosesNothingAndIsAskedForAgain) {
  // An empty text, an object that isn't closed, a null payload, a field of the wrong type and a
  // list in place of the payload.
  for (const char* text : {"", "{", R"({"PY":null})", R"({"PY":{"CO":"many"}})", R"({"PY":[1]})"}) {
    // Set by hand before each text, so that finding it false afterwards shows that this very
    // answer was rejected.
    users.userGetDone = true;
    users.OnMessage("UG", text);
    EXPECT_EQ(Me().gold, 12'000) << text;
    EXPECT_FALSE(users.userGetDone) << text;
    EXPECT_EQ(game.TakeErrors().size(), 1u);
  }
  sent.clear();
  game.Run(3.1f);
  // Five damaged answers lead to a single new question, about three seconds later.
  EXPECT_EQ(SentCodes(), "UG");
  // Nothing but the braces is a player as well.
  users.OnMessage("UG", R"({"PY":{}})");
  EXPECT_EQ(Me().gold, 0);
  sent.clear();
  // Long enough for another attempt, had the accepted answer not ended them.
  game.Run(7);
  EXPECT_THAT(SentCodes(), testing::Not(testing::HasSubstr("UG")));
}

TEST_F(LoginTest, CountsTheFirstDaysOfAPlayer) {
  engine::settings::Set("attribution_install_event", "installed");
  MobileServicesManager::Instance()->Initialize();
  // Plays the analytics backend reporting that it is ready; the events are looked for there
  // afterwards.
  phone.backend.initializing.back()(true);
  game.Run();
  for (int day : {0, 1, 2, 3}) {
    LogOut();
    // Five seconds into each day: 5, 86,405, 172,805 and 259,205. The last is day three, which has
    // no event.
    Answer("UG", wire::UserPayload{.ageInSeconds = day * 86'400 + 5});
  }
  // A player who is fetched anew after a break goes on.
  Answer("UG", wire::UserPayload{.ageInSeconds = 5});
  EXPECT_THAT(Logged(), ElementsAre("app_open_d_zero", "app_open_d_one", "app_open_d_two"));
  EXPECT_THAT(phone.attribution.tracked, ElementsAre("installed"));
  // Settings are shared by the whole process, so the value is taken back for the tests that
  // follow.
  engine::settings::Set("attribution_install_event", "");
}

TEST_F(LoginTest, ResultsOfTheAbsenceWaitInTheLobby) {
  using Donations = wire::List<wire::Box<wire::DonationsReceived>>;
  // Each row gives the payload and how many entries it puts on the two waiting lists. An empty
  // list of donations counts as a result while an absent one doesn't; a club result with -1 for
  // either currency, or a reward with an error code, adds nothing.
  struct {
    wire::UserPayload payload;
    int dices, rewards;
  } cases[] = {
      {{}, 0, 0},
      {{.donationReceived = Donations::Empty()}, 1, 0},
      {{.clubLeagueResult = wire::ClubLeagueResult{.gems = 5, .coins = 0}}, 1, 0},
      {{.clubLeagueResult = wire::ClubLeagueResult{.gems = 5, .coins = -1}}, 0, 0},
      {{.clubLeagueResult = wire::ClubLeagueResult{.gems = -1, .coins = 5}}, 0, 0},
      {{.lbRankReward = wire::LbEventRewardAck{}}, 0, 1},
      {{.lbRankReward = wire::LbEventRewardAck{.errorCode = 2}}, 0, 0},
  };
  for (const auto& [payload, dices, rewards] : cases) {
    LogOut();
    Answer("UG", payload);
    EXPECT_EQ(Waiting(WaitlistType::DiceReceive), dices);
    EXPECT_EQ(Waiting(WaitlistType::LbEventShowReward), rewards);
  }

  using enum wire::GameCurrencyType;
  wire::UserPayload payload{.coins = 10, .gems = 1};
  payload.lbRankReward =
      wire::LbEventRewardAck{.rewards = {wire::RankReward{.count = 500, .type = Gold},
                                         wire::RankReward{.count = 20, .type = Gem},
                                         wire::RankReward{.count = 60, .type = Boost}}};
  Answer("UG", payload);
  // The reward is added to the balance of the same answer: 10 + 500 here, and 1 + 20 gems below.
  EXPECT_EQ(Me().gold, 510);
  EXPECT_EQ(Me().gems, 21);
  EXPECT_EQ(Me().xpMul, 4);
}

TEST_F(LoginTest, NewsIsShownAgainWhenItHappensAgain) {
  EXPECT_TRUE(users.NoteNews("a prize"));
  // On one and the same connection, equal news is shown each time.
  EXPECT_TRUE(users.NoteNews("a prize"));
  // After a break the server only tells it once more, unless much time has passed.
  Awaited::OnConnected();
  EXPECT_FALSE(users.NoteNews("a prize"));
  Awaited::OnConnected();
  // An hour and one second, in milliseconds; after that the same words count as new even following
  // a break.
  game.utc += 3'601'000;
  EXPECT_TRUE(users.NoteNews("a prize"));
}

TEST_F(LoginTest, OwnPictureIsFetchedAnewEveryDay) {
  // The file is named after the hash of the social id, so the name must be built from the id that
  // the payload carries.
  std::filesystem::path picture =
      tests::TemporaryData::Folder() + "/download/pics/" + engine::crypto::Md5("fb-1");
  std::filesystem::create_directories(picture.parent_path());
  std::ofstream(picture) << "picture";
  // The steps add up: 0, then 86,399 seconds, then one more. The picture goes when exactly 86,400
  // seconds, a full day, have passed.
  for (auto [seconds, kept] : {std::pair(0, true), {86'399, true}, {1, false}}) {
    game.utc += seconds * 1000;
    Answer("UG", RichPayload());
    EXPECT_EQ(std::filesystem::exists(picture), kept) << seconds;
  }
}

// --- Refusals ---

TEST_F(LoginTest, RefusedLoginIsForgottenAndExplained) {
  // Filled beforehand, so that the empty strings checked below are the work of the refusal.
  for (auto key : {Prefs::Fbid, Prefs::FbToken, Prefs::Name, Prefs::Email, Prefs::UserId}) {
    YRPlayerPrefs::SetString(key, "somebody");
  }
  Hear({"user-get-error"});
  Answer("UGE", wire::UserGetErrorInfo{.errorCode = 1, .msg = "Please log in again."});
  EXPECT_EQ(Raised(), "user-get-error");
  EXPECT_FALSE(users.userData);
  EXPECT_EQ(phone.social.logouts, 1);
  for (auto key : {Prefs::Fbid, Prefs::FbToken, Prefs::Name, Prefs::Email, Prefs::UserId}) {
    EXPECT_EQ(YRPlayerPrefs::GetString(key), "");
  }
  // The scene and the message take some frames to appear.
  game.Run(1);
  EXPECT_EQ(game.world.ActiveScene(), "LoadingScene");
  EXPECT_TRUE(game.Shows("Please log in again."));
}

TEST_F(LoginTest, OnlyASwitchedOffSocialLoginLeavesThePlayerWhereTheyAre) {
  for (int code : {2, 7}) {
    // Logged in anew for each code, as each round checks whether the player is still there at the
    // end.
    LogIn(RichPayload());
    game.LoadScene("HomeScene");
    Answer("UGE", wire::UserGetErrorInfo{.errorCode = code, .msg = "No."});
    game.Run(1);
    // Code 2 passes without a word and keeps the player; code 7 is explained and, once confirmed,
    // leads back to the loading scene.
    EXPECT_EQ(game.Shows("No."), code == 7);
    game.Tap("Okay");
    game.Run(1);
    EXPECT_EQ(game.world.ActiveScene(), code == 7 ? "LoadingScene" : "HomeScene");
    EXPECT_EQ(users.userData != nullptr, code == 2);
  }
}

// --- Logout ---

TEST_F(LoginTest, LogoutLeavesNothingOfThePlayer) {
  // Set by hand, so that each later check has something to find if the logout skips it.
  users.joinRequests = {wire::ClubJoinRequests()};
  users.pendingDiceFaceReward = wire::DiceFaceData();
  users.killChestAlertAdded = true;
  users.checkPendingReward = true;
  ClubManager::Instance()->SetAcceptedClubName("Rooks");
  ClubLeagueManager::Instance()->selfData = wire::ClubLeagueData{.clubRank = 3};
  // Fails the test if it is ever called: the logout must empty the list before Resume() sets it
  // going.
  WaitlistManager::Instance()->AddNewWaitlist([] { FAIL(); }, WaitlistType::Levelup);
  Answer("UG", RichPayload());
  users.Reload();
  EXPECT_FALSE(users.userData);
  EXPECT_FALSE(users.userGetDone);
  EXPECT_TRUE(users.joinRequests.empty());
  EXPECT_FALSE(users.pendingDiceFaceReward);
  EXPECT_FALSE(users.killChestAlertAdded);
  EXPECT_TRUE(users.checkPendingReward) << "who comes back still gets what came during a game";
  EXPECT_EQ(ClubManager::Instance()->GetAcceptedClubName(), "");
  EXPECT_EQ(ClubLeagueManager::Instance()->GetSelfRank(), 0);
  WaitlistManager::Instance()->Resume();
  // All that the login had begun ends without it.
  game.Run(5);
}

TEST_F(LoginTest, AnswersThatComeWithoutAPlayerEndThere) {
  users.Reload();
  // Pairs each code with an empty message, a null payload, an empty one and a list holding a null,
  // so that handlers meet both missing data and the missing player.
  for (const char* code :
       {"CB", "CDMA", "CDR", "CJRA", "CLM", "CLRA", "CMDR", "CRD", "DB", "GIDA", "LEA",
        "LM", "LRA",  "OC",  "PRA",  "PU",  "QR",   "SRD",  "SU",  "TC", "USA"}) {
    for (const char* text : {"{}", R"({"PY":null})", R"({"PY":{}})", R"({"PY":[null]})"}) {
      users.OnMessage(code, text);
      // Gives work that an answer puts off to a later frame the chance to run without a player.
      game.Run(0.1f);
    }
  }
  EXPECT_FALSE(users.userData);
  // Errors are allowed here, but only those that report the answer itself.
  for (const std::string& error : game.TakeErrors()) {
    EXPECT_THAT(error, testing::StartsWith("answer "));
  }
}

}  // namespace
}  // namespace game
