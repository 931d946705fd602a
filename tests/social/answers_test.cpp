/*
 * The tests hand server answers to the game by their code and compare the outcome: the player's
 * fields that changed, the events raised and the messages sent. The presence tests begin with
 * three known friends who are not online. Their status strings then move one shared count,
 * friendsActive, and queue offers to play as toasts. State stays between the steps of a test, so
 * their order matters: an offer comes when a friend arrives, not while that friend stays online.
 * The later tests cover profiles, muting in the lobby chat and referral rewards.
 */
#include <unistd.h>

#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/hybrid_encryptor.h"
#include "server/server_key.h"
#include "services/mobile_services_manager.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "social/modals.h"
#include "social/profile_manager.h"
#include "social/profile_modal_data.h"
#include "social/toast_manager.h"
#include "table/game_manager.h"
#include "tests/support/game/answers.h"
#include "wire/account/configuration.h"
#include "wire/social/buddy.h"
#include "wire/social/lobby_chat.h"
#include "wire/social/presence.h"
#include "wire/social/referral.h"

namespace game {
namespace {

using SocialAnswersTest = AnswersTest;

// Synergy and game buddies are emptied, so counts and offers come from these three friends alone,
// and no ranking from the account gets in.
class PresenceAnswersTest : public AnswersTest {
 protected:
  PresenceAnswersTest() {
    Me().synergy.SetNull();
    friends.gameBuddies.clear();
    for (const char* id : {"fb-2", "fb-3", "fb-4"}) {
      friends.fbFriends[id] = {.name = std::string("Friend ") + id, .fbid = id};
    }
  }
  // Offers to play with friends who are online, in their order. Forgets them.
  std::vector<std::string> Offers() {
    // The order is that of the ids in the loop, not that of the queue.
    std::vector<std::string> names;
    for (const char* id : {"fb-2", "fb-3", "fb-4"}) {
      // One that waits is refused.
      bool waits = !ToastManager::Instance()->AddNew({.uniqueId = id}, false);
      if (waits) names.push_back(id);
    }
    // The question itself queues a toast for those who had none. Without this Reload the next call
    // would find all three waiting.
    ToastManager::Instance()->Reload();
    return names;
  }
  FriendsManager& friends = *FriendsManager::Instance();
};

// SetGameBuddy takes the server's list as the full truth: whoever is missing from it goes. The key
// is the fbid, the value holds user id, name and avatar between colons. fb-7 was online when
// removed, so friendsActive falls from 1 to 0.
TEST_F(PresenceAnswersTest, AFriendshipCanEnd) {
  friends.SetGameBuddy({{"fb-7", "user-7:Omar:avatar_1"}, {"fb-8", "user-8:Greta:avatar_2"}});
  friends.gameBuddies["fb-7"].online = true;
  friends.friendsActive = 1;
  // The server doesn't know of this one yet.
  friends.AddGameBuddy("fb-9", "user-9", "avatar_3", "Mei");
  // A buddy named here outlives one list that lacks it, since that list may be older than the
  // friendship. The second list without fb-9 removes it.
  friends.newlyAddedGameBuddies = {"fb-9"};
  friends.SetGameBuddy({{"fb-8", "user-8:Greta:avatar_2"}});
  EXPECT_FALSE(friends.IsGameBuddy("fb-7"));
  EXPECT_TRUE(friends.IsGameBuddy("fb-8") && friends.IsGameBuddy("fb-9"));
  EXPECT_EQ(friends.friendsActive, 0);
  // The next time it does.
  friends.SetGameBuddy({{"fb-8", "user-8:Greta:avatar_2"}});
  // fb-9 was not online, so its end must not pull the count below 0.
  EXPECT_FALSE(friends.IsGameBuddy("fb-9"));
  EXPECT_EQ(friends.friendsActive, 0);
}

TEST_F(PresenceAnswersTest, CountsAndOffersToPlay) {
  // The first number says whether the friend is online. fb-2 and fb-3 count, which makes 2. A
  // status that can't be read counts as not online and does no harm to the others.
  wire::StatusUpdate update{.list = {{"fb-2", "1:0:0"},
                                     {"fb-3", "1:2:1"},  // plays already
                                     {"fb-4", "nonsense"}},
                            .clubActiveCount = 4};
  EXPECT_EQ(After("SU", update).events, "send-club-status-update, status-count-update");
  EXPECT_EQ(ClubManager::Instance()->onlineCount, 4);
  EXPECT_EQ(friends.friendsActive, 2);
  EXPECT_EQ(friends.fbFriends["fb-3"].matchType, wire::MatchType::Tournament);
  // fb-3 is online but busy in a match, so there is nothing to offer.
  EXPECT_THAT(Offers(), testing::ElementsAre("fb-2"));
  // Nobody has come since.
  After("SU", update);
  EXPECT_THAT(Offers(), testing::IsEmpty());

  // Without a list only the club counts.
  EXPECT_EQ(After("SU", wire::StatusUpdate{.refresh = true, .clubActiveCount = 5}).events,
            "send-club-status-update");
  // The count stays at 2: a missing list is not the same as a list in which nobody is online.
  EXPECT_EQ(friends.friendsActive, 2);
  // This refresh doesn't name fb-2, yet the count goes from 2 to 0, so whoever is missing from it
  // counts as gone.
  update = {.refresh = true, .list = {{"fb-3", "0:0:0"}}};
  After("SU", update);
  EXPECT_EQ(friends.friendsActive, 0);

  // Whoever hides gets no news of others either: the same answer now changes nothing and raises no
  // event.
  YRPlayerPrefs::SetBool(Prefs::HideOnlineStatus, true);
  EXPECT_EQ(After("SU", update), Outcome());
}

TEST_F(PresenceAnswersTest, NobodyComesAgainWhenThePlayerIsFetchedAnew) {
  friends.fbFriends.clear();
  // The second round sets the same buddy again, as a new login does. The online state must outlive
  // that, or the next status would look like an arrival. The flag is also the expected number of
  // offers: 1, then 0.
  for (bool isNew : {true, false}) {
    friends.SetGameBuddy({{"fb-2", "user-2:Bram:avatar_4"}});
    After("SU", wire::StatusUpdate{.list = {{"fb-2", "1:0:0"}}});
    EXPECT_EQ(Offers().size(), isNew);
  }
}

// The account may have been on its way.
TEST_F(PresenceAnswersTest, AFriendshipIsEndedUntilTheAccountKnows) {
  wire::UserPayload account = RichPayload();
  account.gameBuddy = {{"fb-8", "user-8:Bram:avatar_4"}};
  friends.SetGameBuddy(account.gameBuddy);
  // The buddy is removed from the profile as a player would do it, so the button and the message
  // are tested along with the list.
  modals::OpenProfileModal({.fbid = "fb-8", .userId = "user-8", .canRemoveBuddy = true});
  game.Run(1);
  game.Tap("removeBuddyBtn");
  EXPECT_EQ(Sent<wire::RemoveBuddyUserserver>("RB").buddyId, "user-8");
  // The first account still lists fb-8: the buddy stays out and the removal is sent again. The
  // second no longer lists it, so the removal has arrived and nothing more is sent.
  for (bool isOld : {true, false}) {
    if (!isOld) account.gameBuddy.clear();
    // The removal from the tap is still in here and would be taken for a second one.
    sent.clear();
    Answer("UG", account);
    EXPECT_EQ(SentCodes().find("RB") != std::string::npos, isOld);
    EXPECT_FALSE(friends.IsGameBuddy("fb-8"));
  }
}

TEST_F(PresenceAnswersTest, OffersTheBestOnly) {
  wire::StatusUpdate all{.list = {{"fb-2", "1:0:0"}, {"fb-3", "1:0:0"}, {"fb-4", "1:0:0"}}};
  // Goes between the rounds so that all three arrive anew. Without it the next status would bring
  // no arrivals and so no offers.
  wire::StatusUpdate none{.refresh = true, .list = {{"", ""}}};
  // Three arrive but two may be offered. With no synergy to rank them, the first two are taken.
  Me().maximumOnlineStatusToasts = 2;
  After("SU", all);
  EXPECT_THAT(Offers(), testing::ElementsAre("fb-2", "fb-3"));
  After("SU", none);
  // There is room for two offers, but once synergy names somebody, friends without any are passed
  // over.
  Me().synergy = {{"fb-4", 9}};
  After("SU", all);
  EXPECT_THAT(Offers(), testing::ElementsAre("fb-4"));
  After("SU", none);
  // In this state of the game nobody is offered, though all three are still counted.
  GameManager::Instance()->gameState = wire::GameState(1);
  After("SU", all);
  EXPECT_THAT(Offers(), testing::IsEmpty());
  EXPECT_EQ(friends.friendsActive, 3);
}

TEST_F(PresenceAnswersTest, NotificationAboutAFriend) {
  auto& services = *MobileServicesManager::Instance();
  services.openedNotification = {"user-joined-notif", {"fb-3", "12", "1"}};
  services.appOpenedThroughNotification = true;
  // The first status after such a start reports the notification and clears the flag. The same
  // status again finds it cleared and sends nothing.
  EXPECT_EQ(After("SU", wire::StatusUpdate{.list = {{"fb-2", "0:0:0"}}}).sent, "SGL");
  EXPECT_EQ(Sent<wire::SynergyNotificationLog>("SGL").type, 2);
  EXPECT_FALSE(services.appOpenedThroughNotification);
  EXPECT_EQ(After("SU", wire::StatusUpdate{.list = {{"fb-2", "0:0:0"}}}).sent, "");
}

TEST_F(PresenceAnswersTest, ClubsOfFriendsAreAskedForOnceADay) {
  Me().lbEventId.clear();  // its clock asks for other things
  // The file is read in the background.
  auto asked = [&] {
    After("SU", wire::StatusUpdate{.list = {{"fb-2", "0:0:0"}}});
    // Ends as soon as the club's name has come from the file or a question has gone out, and after
    // 100 rounds of 2 ms at the latest. A test that expects neither would wait the whole time.
    for (int i = 0; i < 100 && friends.fbFriends["fb-2"].clubName.empty() && sent.empty(); ++i) {
      usleep(2000);
      game.Run();
    }
    return SentCodes();
  };
  EXPECT_EQ(asked(), "CS");
  using Clubs = wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>>;
  EXPECT_EQ(After("CSA", Clubs{{"fb-2", wire::ClubStatus{.clubName = "Pawns"}}}).events,
            "club-status-update");
  EXPECT_EQ(friends.fbFriends["fb-2"].clubName, "Pawns");
  // The name is emptied so that its return proves that it was read from the file, with no question
  // to the server.
  friends.fbFriends["fb-2"].clubName.clear();
  EXPECT_EQ(asked(), "");
  EXPECT_EQ(friends.fbFriends["fb-2"].clubName, "Pawns");
  // A new buddy's is not among them, also when the line breaks before the lobby asks for that one.
  friends.friendsLoaded = true;
  friends.AddGameBuddy("fb-9", "user-9", "avatar_3", "Mei");
  // The kept answer is less than a day old, but it was given before fb-9 was a buddy, so it
  // doesn't do any more.
  friends.SetGameBuddy({{"fb-9", "user-9:Mei:avatar_3"}});
  friends.fbFriends["fb-2"].clubName.clear();
  EXPECT_EQ(asked(), "CS");
  After("CSA", Clubs{{"fb-2", wire::ClubStatus{.clubName = "Pawns"}}});
  // The clock counts in milliseconds, ONE_DAY in seconds. This goes one second past the day for
  // which an answer holds.
  game.utc += 1000 * (YRTime::ONE_DAY + 1);
  friends.fbFriends["fb-2"].clubName.clear();
  // Other things are due after a day, too.
  EXPECT_THAT(asked(), testing::EndsWith("CS"));
  After("CSA", Clubs{{"fb-2", wire::ClubStatus{.clubName = "Pawns"}}});
  // The kept answer now carries a time in the future. If just its age were compared with a day, it
  // would hold for about a week more.
  game.utc -= 1000 * YRTime::ONE_WEEK;
  friends.fbFriends["fb-2"].clubName.clear();
  EXPECT_EQ(asked(), "CS") << "the phone's clock was ahead";
  EXPECT_EQ(After("CSA", Clubs()), Outcome());
  // Another player has other friends.
  friends.Reload();
  EXPECT_EQ(asked(), "CS");
}

TEST_F(PresenceAnswersTest, QuestionWaitsAMoment) {
  friends.FetchStatus();
  // The question is held back for a moment; running the game for 0.6 seconds is enough to let it
  // out.
  EXPECT_EQ(SentCodes(), "");
  game.Run(0.6f);
  EXPECT_EQ(Sent<wire::StatusGet>("SG").clubid, "CLUB1");
  sent.clear();
  // It holds the social login, so it is hidden or not sent.
  users.encryptUserData = true;
  friends.FetchStatus();
  game.Run(0.6f);
  EXPECT_EQ(SentCodes(), "");
  server::ServerKey key(tests::TemporaryData::Folder() + "/key.pem");
  users.encryptor = std::make_unique<HybridEncryptor>(key.Public());
  friends.FetchStatus();
  game.Run(0.6f);
  wire::StatusGetMessage question;
  ASSERT_TRUE(wire::FromJson(sent.back(), question));
  // The readable payload has to be empty, not merely joined by the hidden one. That the key opens
  // the other shows that the server can read it.
  EXPECT_FALSE(question.Payload);
  EXPECT_TRUE(key.Decrypt(question.EncryptedPayload, question.EncryptedSessionKey));
}

TEST_F(SocialAnswersTest, Profiles) {
  // The profile is kept under its user id, where whoever hears the event can look it up.
  EXPECT_EQ(After("GP", wire::Profile{.userId = "user-9", .name = "Bram"}),
            (Outcome{.events = "profile(user-9)"}));
  EXPECT_EQ(ProfileManager::Instance()->GetProfileByUserId("user-9")->name, "Bram");
}

TEST_F(SocialAnswersTest, LobbyChats) {
  // The answer doesn't say which way it went, so the same one twice first adds fb-2 to the muted
  // and then takes it out again.
  for (const char* player : {"lobbyChatMutedUsers ->fb-2", "lobbyChatMutedUsers fb-2>-"}) {
    EXPECT_EQ(After("LMUA", wire::LobbyChatMuteUserAck{.fbid = "fb-2"}),
              (Outcome{.player = player, .events = "lobby-chat-mute-button-toggle"}));
  }
  // The list stays as it was, but the event comes all the same, so the button can show the true
  // state.
  EXPECT_EQ(After("LMUA", wire::LobbyChatMuteUserAck{.error = "1", .fbid = "fb-2"}),
            (Outcome{.events = "lobby-chat-mute-button-toggle"}));
  EXPECT_TRUE(Says("LOBBY_CHAT_MUTE_FAILED"));

  // Unlike muting, this answer names the new state, so getting it twice would not switch back.
  EXPECT_EQ(
      After("LNDA", wire::LobbyChatDisableNotificationAck{.isDisabled = true}),
      (Outcome{.player = "lobbyChatNotificationDisabled off>on", .events = "chat-alerts-update"}));
  EXPECT_THAT(Messages(), testing::ElementsAre(testing::HasSubstr("OFF")));
  EXPECT_EQ(After("LNDA", wire::LobbyChatDisableNotificationAck{.error = "1"}),
            (Outcome{.events = "chat-alerts-update"}))
      << "the switch goes back";
}

TEST_F(SocialAnswersTest, Referrals) {
  // The failed claim names a bonus of 10 too, but pays nothing: the next answer still starts from
  // 340 gems. The event carries the error code first, then the bonus.
  EXPECT_EQ(After("RC", wire::ReferralReward{.referralBonus = 10, .errorCode = 2}),
            (Outcome{.events = "referral-reward(2 10)"}));
  EXPECT_EQ(After("RC", wire::ReferralReward{.referralBonus = 10}),
            (Outcome{.player = "gems 340>350, installClaimed off>on",
                     .events = "hud-update, referral-reward(0 10)"}));
}

}  // namespace
}  // namespace game
