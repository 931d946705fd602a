/*
 * Plays the settings modal on a simulated phone and checks what taps leave behind: stored prefs,
 * words on the screen, messages to the server, and calls to the phone's browser, audio and login.
 * Tests prepare the player or the phone, open the modal, tap controls by name and let game time
 * run before they look. SettingsTest puts page addresses into the shared settings and empties them
 * afterwards; SocialLoginButtonTest builds on it with a social token and old prefs. Answers of the
 * server and the social network come when a test gives them, so the state in between can be
 * checked too.
 */
#include "social/modals.h"
#include "social/profile/profile_settings_modal.h"

#include <gmock/gmock.h>

#include "account/support_manager.h"
#include "engine/settings.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "social/friends_manager.h"
#include "social/profile_manager.h"
#include "tests/support/game/player.h"
#include "wire/social/lobby_chat.h"
#include "wire/social/presence.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class SettingsTest : public LoggedIn {
 protected:
  SettingsTest() {
    settings::Set("privacy_page", "https://example.org/privacy");
    settings::Set("terms_page", "https://example.org/terms");
    settings::Set("social_page_ludo", "https://example.org/page");
  }
  ~SettingsTest() override {
    for (const char* name : {"privacy_page", "terms_page", "social_page_ludo"}) {
      settings::Set(name, "");
    }
  }

  // Anything the modal reads while it opens must be set before this call; the second of game time
  // lets it finish opening, so that its buttons take taps.
  void Open() {
    modals::OpenProfileSettingsModal();
    game.Run(1);
  }
  // Shares its name with the namespace modals. Before :: the compiler looks up namespaces and
  // types but no variables, so both can be used side by side.
  ModalManager& modals = *ModalManager::Instance();
};

// The place of the save button is remembered, because the button is gone when the late tap comes.
// A tap 0.1 s after it vanishes must do nothing; the same tap 0.5 s later logs out, which proves
// that the first one did land on a dangerous spot.
TEST_F(LoggedIn, ALateTapOnTheNewLanguageDoesNotLogOut) {
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
  modals::OpenProfileSettingsModal();
  modals::OpenChooseLangModal();
  game.Run(1);
  game.Tap("nl");
  Vec2 save = game.Find("saveBtn").Position();
  game.Tap("saveBtn");
  game.RunUntil([&] { return !game.IsShown("saveBtn"); });
  game.Run(0.1f);
  game.TapAt(save);
  EXPECT_TRUE(users.GetUser());
  game.Run(0.5f);
  game.TapAt(save);
  EXPECT_FALSE(users.GetUser()) << "this is where one logs out";
}

TEST_F(SettingsTest, SwitchesKeepWhatTheyAreSetTo) {
  // Must come before the taps: Raised() at the end lists what was heard of this event since here.
  Hear({"gamechat-toggle"});
  Open();
  struct {
    const char* button;
    Prefs::Key key;
    const char* message;
    bool byDefault = true;
  } cases[] = {
      {"vibration", Prefs::Vibration, "Vibration: "},
      {"gameAlerts", Prefs::Notification, "Game alerts: "},
      {"gameChat", Prefs::ChatOption, "Table chat: "},
      {"sound", Prefs::Sound, "Sound: "},
      {"hideStatus", Prefs::HideOnlineStatus, "Appear offline: ", false},
  };
  for (const auto& each : cases) {
    // Starts with the opposite of the default, so that each round changes something: vibration
    // goes OFF and then ON, hideStatus goes ON and then OFF.
    for (bool on : {!each.byDefault, each.byDefault}) {
      game.Tap(each.button);
      game.Tap(each.button);  // too early: it still moves
      // Had the second tap counted, the value would be back where it was before the round. The
      // default is passed along because a pref that was not yet written reads as that default.
      EXPECT_EQ(YRPlayerPrefs::GetBool(each.key, each.byDefault), on) << each.button;
      EXPECT_TRUE(game.Shows(each.message + std::string(on ? "ON" : "OFF"))) << each.message;
      // Gives the switch time to come to rest; otherwise the next round's first tap would be
      // swallowed too.
      game.Run(3);
    }
  }
  // Two rounds of the table chat switch make two events. The taps that came too early and the
  // other four switches add none.
  EXPECT_EQ(Raised(), "gamechat-toggle, gamechat-toggle");
}

// Label and message are separate texts in each language and can drift apart. With "x" for STATE,
// the English GAME_CHAT has to read "Table chat: x", the label followed by a colon and the state.
TEST_F(SettingsTest, MessagesCallTheSwitchesByTheirNames) {
  const std::pair<const char*, const char*> cases[] = {{"TABLE_CHAT", "GAME_CHAT"},
                                                       {"GAME_ALERTS", "GAME_NOTIF_STATE"},
                                                       {"CHAT_ALERTS", "CHAT_NOTIF_STATE"},
                                                       {"HIDE_STATUS", "STATUS_HIDE_STATE"}};
  for (const char* language : {"en", "ur", "ar", "nl", "es", "pt", "in", "bn"}) {
    The<LocaleManager>().UpdateCurrLang(language);
    for (const auto& [name, message] : cases) {
      EXPECT_EQ(Localized(message, "STATE", "x"), Localized(name) + ": x") << language;
    }
  }
}

TEST_F(SettingsTest, SoundOffIsSilentAtOnce) {
  Open();
  // Forgets the sounds made while opening, so that the list holds those of the tap alone.
  phone.audio.played.clear();
  game.Tap("sound");
  EXPECT_TRUE(phone.audio.paused);
  EXPECT_THAT(phone.audio.played, IsEmpty());
  game.Run(3);
  game.Tap("sound");
  EXPECT_FALSE(phone.audio.paused);
  // The click of the tap that turns sound on is heard, so the sound has to be back before the
  // click is played.
  EXPECT_THAT(phone.audio.played, ElementsAre("click"));
}

TEST_F(SettingsTest, NoReminderComesAfterTheyAreTurnedOff) {
  users.CheckLocalNotifications();
  // Without a reminder to begin with, the empty list after the tap would prove nothing.
  ASSERT_FALSE(phone.notifications.scheduled.empty());
  Open();
  game.Tap("gameAlerts");
  EXPECT_TRUE(phone.notifications.scheduled.empty());
  game.Run(3);
  game.Tap("gameAlerts");
  EXPECT_FALSE(phone.notifications.scheduled.empty());
}

TEST_F(SettingsTest, WhoHidesSeesNobody) {
  // Any number but 0 would do; it shows that hiding resets the count at once, without waiting for
  // an answer.
  FriendsManager::Instance()->friendsActive = 3;
  Open();
  game.Tap("hideStatus");
  EXPECT_TRUE(Sent<wire::StatusSet>("SS").status);
  EXPECT_EQ(Sent<wire::StatusSet>("SS").clubid, "CLUB1");
  EXPECT_EQ(FriendsManager::Instance()->friendsActive, 0);
  game.Run(3);
  // Drops the first SS, so that the codes below are those of becoming visible again: the new
  // status, then the question about the others.
  sent.clear();
  game.Tap("hideStatus");
  game.Run(1);
  EXPECT_EQ(SentCodes(), "SS, SG") << "and asks who is there";
}

TEST_F(SettingsTest, TheServerKeepsTheAlertsOfChats) {
  Open();
  game.Tap("chatAlerts");
  // True asks for the alerts to be turned off. The player's own flag follows the LNDA answer and
  // not the tap, and the next tap sends the opposite of what was acknowledged.
  EXPECT_TRUE(Sent<wire::LobbyChatUserPref>("LND").notificationStatus);
  EXPECT_FALSE(Me().lobbyChatNotificationDisabled) << "not before it says so";
  Answer("LNDA", wire::LobbyChatDisableNotificationAck{.isDisabled = true});
  game.Run(1);
  game.Tap("chatAlerts");
  EXPECT_FALSE(Sent<wire::LobbyChatUserPref>("LND").notificationStatus);
}

TEST_F(SettingsTest, ShowsThePlayerInTheChosenLanguage) {
  Open();
  EXPECT_TRUE(game.Shows("Player ID: AMINA1"));
  EXPECT_TRUE(game.Shows("Netherlands"));
  // A code that names no country has to end as "Global", and the event makes the open modal read
  // it again.
  Me().countryCode = "../x";
  Raise("country-updated");
  EXPECT_TRUE(game.Shows("Global"));

  game.Tap("language");
  game.Run(1);
  EXPECT_FALSE(game.Get<Button>("saveBtn").IsInteractable());
  EXPECT_FALSE(game.Get<Button>("en").IsInteractable());
  // "en" is the language in use, so its button is blocked at first. Choosing "es" frees it, and
  // going back to it blocks saving again.
  game.Tap("es");
  game.Tap("en");
  EXPECT_FALSE(game.Get<Button>("saveBtn").IsInteractable()) << "nothing would change";
  game.Tap("nl");
  // A choice alone translates nothing; the open modal changes its words after saving.
  EXPECT_TRUE(game.Shows("Settings"));
  game.Tap("saveBtn");
  game.Run(1);
  EXPECT_TRUE(game.Shows("Instellingen"));
  EXPECT_TRUE(game.Shows("Speler-ID: AMINA1"));
  EXPECT_TRUE(game.Shows("Wereldwijd"));
  EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::CurrLang), static_cast<int>(Lang::Dutch));
}

TEST_F(SettingsTest, LeadsToPagesAndSupport) {
  // Without this the support button is hidden, as OffersOnlyWhatThereIs shows.
  SupportManager::Instance()->Initialize();
  Open();
  game.Tap("privacyBtn");
  game.Tap("termsBtn");
  game.Tap("socialPageBtn");
  EXPECT_THAT(phone.browser.opened,
              ElementsAre("https://example.org/privacy", "https://example.org/terms",
                          "https://example.org/page"));
  game.Tap("supportBtn");
  EXPECT_EQ(phone.support.shown.size(), 1u);
  game.Tap("changeName");
  game.Run(1);
  game.Type("input", "Lee");
  game.Tap("enterBtn");
  game.Run(1);
  game.Tap("changeName");
  EXPECT_TRUE(game.Shows("You can change your name only once"));
}

TEST_F(SettingsTest, OffersOnlyWhatThereIs) {
  settings::Set("privacy_page", "");
  settings::Set("social_page_ludo", "");
  // The scene has to be loaded before the modal opens, since the login button is left out during a
  // game.
  game.LoadScene("GameScene");
  Open();
  EXPECT_FALSE(game.IsShown("supportBtn")) << "there is neither a service nor an address";
  EXPECT_FALSE(game.IsShown("ways")) << "nor a gap in their place";
  EXPECT_FALSE(game.IsShown("privacyBtn"));
  EXPECT_TRUE(game.IsShown("termsBtn"));
  EXPECT_FALSE(game.IsShown("socialPages"));
  EXPECT_FALSE(game.IsShown("fbButton")) << "nobody leaves a running game this way";
}

// Another phone may have changed it since.
TEST_F(SettingsTest, AChangeIsToldAgainWhileTheAccountIsAsBefore) {
  auto& profiles = The<ProfileManager>();
  std::string before = Me().avatarId, told;
  profiles.ChangeOwn(&UserData::avatarId, "avatar_5", [&](const std::string& id) { told += id; });
  // First the account still has the avatar from before the change, so "avatar_5" is told again.
  // Then it has "avatar_9", set elsewhere, and the older change must not override it.
  for (const std::string& account : {before, std::string("avatar_9")}) {
    told.clear();
    Me().avatarId = account;
    profiles.ChangeOwnAgain();
    EXPECT_EQ(told, account == before ? "avatar_5" : "");
  }
}

// --- The social login ---

class SocialLoginButtonTest : public SettingsTest {
 protected:
  // The old values give logging out something to remove, and show which of them a guest keeps when
  // connecting.
  SocialLoginButtonTest() {
    phone.social.initialized = true;
    phone.social.token = SocialToken{.text = "secret", .userId = "fb-7"};
    for (auto key : {Prefs::UserId, Prefs::Email, Prefs::PnToken, Prefs::DeepLinkReferrer}) {
      YRPlayerPrefs::SetString(key, "old");
    }
    YRPlayerPrefs::SetBool(Prefs::RateDone, true);
  }
};

TEST_F(SocialLoginButtonTest, LogsOut) {
  Open();
  EXPECT_TRUE(game.Shows("Log out"));
  game.Tap("fbButton");
  game.Run();
  EXPECT_EQ(phone.social.logouts, 1);
  // The fallback "none" tells an emptied pref from a removed one: the email stays as an empty
  // text, while the keys of PnToken and RateDone are gone.
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Email, "none"), "");
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::UserId), "") << "the next login is not this player";
  EXPECT_FALSE(YRPlayerPrefs::HasKey(Prefs::PnToken));
  EXPECT_FALSE(YRPlayerPrefs::HasKey(Prefs::RateDone));
  EXPECT_EQ(game.world.ActiveScene(), "LoadingScene");
  EXPECT_FALSE(users.userData);
}

TEST_F(SocialLoginButtonTest, ConnectsAGuest) {
  // Without an fbid the player counts as a guest, and the same button offers to log in instead of
  // out.
  Me().fbid = "";
  Open();
  EXPECT_TRUE(game.Shows("Log in with friends"));
  game.Tap("fbButton");
  game.Tap("fbButton");
  ASSERT_EQ(phone.social.logins.size(), 1u) << "one at a time";
  phone.social.logins[0].answer({.raw = "{}"});
  game.Run();
  phone.social.gets.back().answer({.raw = R"({"first_name":"Ann"})"});
  game.Run();
  game.Run();
  // The id comes from the token, as the profile answer holds nothing but a first name.
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Fbid), "fb-7");
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Ann");
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Email), "old") << "the network named none";
  EXPECT_EQ(game.world.ActiveScene(), "LoadingScene");
}

TEST_F(SocialLoginButtonTest, TellsWhatWentWrong) {
  Me().fbid = "";
  Open();
  game.Tap("fbButton");
  phone.social.logins.back().answer({.cancelled = true});
  game.Run();
  EXPECT_FALSE(modals.IsModalOpenByName("CommonModal"));

  game.Tap("fbButton");
  phone.social.logins.back().answer({.error = "The account is locked"});
  game.Run(1);
  EXPECT_TRUE(game.Shows("The account is locked"));
  EXPECT_EQ(phone.social.logouts, 1) << "half a login is none";
  modals.CloseCommonModal();
  game.Run(1);

  // The failed attempt logged out of the network, so the third one needs a token again. This time
  // the login works and the profile is no JSON, which leaves the player in the lobby.
  phone.social.token = SocialToken{.text = "secret", .userId = "fb-7"};
  game.Tap("fbButton");
  phone.social.logins.back().answer({.raw = "{}"});
  game.Run();
  phone.social.gets.back().answer({.raw = "<html>"});
  game.Run(1);
  EXPECT_TRUE(game.Shows("Login failed"));
  EXPECT_EQ(game.world.ActiveScene(), "HomeScene");
}

}  // namespace
}  // namespace game
