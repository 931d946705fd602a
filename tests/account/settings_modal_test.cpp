/*
 * Taps through the settings modal on a simulated phone and checks the icons, toasts, stored
 * preferences and platform calls that follow. SettingsModalTest supplies page addresses through
 * global settings before a test opens the modal, and blanks them afterwards. SocialLoginButtonTest
 * builds on it with a signed-in social network and old stored values, then plays the network's
 * part by answering recorded login and profile requests by hand. The game has to run between an
 * answer and the checks for its effects to appear.
 */
#include "account/settings_modal.h"

#include <gmock/gmock.h>

#include "account/rateus_modal.h"
#include "engine/settings.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "services/support_manager.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class SettingsModalTest : public LoggedIn {
 protected:
  SettingsModalTest() {
    settings::Set("privacy_page", "https://example.org/privacy");
    settings::Set("terms_page", "https://example.org/terms");
    settings::Set("social_page_ludo", "https://example.org/page");
  }
  // Settings outlive the fixture, so addresses left behind would let buttons show up in later
  // tests that expect none.
  ~SettingsModalTest() override {
    for (const char* name : {"privacy_page", "terms_page", "social_page_ludo"}) {
      settings::Set(name, "");
    }
  }

  void Open() {
    modals.OpenSettingsModal();
    game.Run(1);
  }
  // Looks each candidate sprite up by name and compares it with the one on the button, so the
  // tests can speak of names; a sprite outside this list gives "unknown".
  std::string Icon(const std::string& button) {
    const Sprite& shown = game.Get<Image>(button + "/icon").GetSprite();
    for (const char* name : {"sound", "sound_off", "bell", "bell_off", "vibration", "vibration_off",
                             "message", "message_off"}) {
      if (FindSprite(std::string("Sprites/ui/") + name) == shown) return name;
    }
    return "unknown";
  }

  ModalManager& modals = *ModalManager::Instance();
};

TEST_F(SettingsModalTest, SwitchesAreOnUntilTheyAreTurnedOff) {
  Hear({"gamechat-toggle"});
  Open();
  struct {
    const char* button;
    Prefs::Key key;
    const char* on;
    const char* off;
    const char* offMessage;
    const char* onMessage;
  } cases[] = {
      {"vibrateBtn", "vibration", "vibration", "vibration_off", "Vibration: OFF", "Vibration: ON"},
      {"notifBtn", "notif", "bell", "bell_off", "Notifications: OFF", "Notifications: ON"},
      {"chatBtn", "wchat", "message", "message_off", "Game chat: OFF", "Game chat: ON"},
      {"soundBtn", "sound", "sound", "sound_off", "SOUND : OFF", "SOUND : ON"},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(Icon(each.button), each.on);
    game.Tap(each.button);
    EXPECT_EQ(Icon(each.button), each.off);
    // The default is true, so false can only come from a value that the tap has stored.
    EXPECT_FALSE(YRPlayerPrefs::GetBool(each.key, true));
    EXPECT_TRUE(game.Shows(each.offMessage)) << each.offMessage;
    game.Run(3);
    game.Tap(each.button);
    EXPECT_EQ(Icon(each.button), each.on);
    EXPECT_TRUE(YRPlayerPrefs::GetBool(each.key));
    EXPECT_TRUE(game.Shows(each.onMessage)) << each.onMessage;
    game.Run(3);
  }
  // Four switches are tapped twice each, yet only the two taps on chatBtn raise this event.
  EXPECT_EQ(Raised(), "gamechat-toggle, gamechat-toggle");
}

TEST_F(SettingsModalTest, SoundOffIsSilentAtOnce) {
  Open();
  // Drops whatever sounded while the modal opened. What is left at the end is the click of the
  // second tap alone, as the first one already silences its own click.
  phone.audio.played.clear();
  game.Tap("soundBtn");
  EXPECT_TRUE(phone.audio.paused);
  EXPECT_THAT(phone.audio.played, IsEmpty());
  game.Run(3);
  game.Tap("soundBtn");
  EXPECT_FALSE(phone.audio.paused);
  EXPECT_THAT(phone.audio.played, ElementsAre("click"));
}

TEST_F(SettingsModalTest, NoReminderComesAfterTheyAreTurnedOff) {
  users.CheckLocalNotifications();
  ASSERT_FALSE(phone.notifications.scheduled.empty());
  Open();
  game.Tap("notifBtn");
  EXPECT_TRUE(phone.notifications.scheduled.empty());
  game.Run(3);
  game.Tap("notifBtn");
  EXPECT_FALSE(phone.notifications.scheduled.empty());
}

TEST_F(SettingsModalTest, ShowsThePlayerInTheChosenLanguage) {
  Open();
  EXPECT_TRUE(game.Shows("Player ID: AMINA1"));
  EXPECT_TRUE(game.Shows("Netherlands"));
  // No country has this code, so the name falls back to "Global", and later to its Dutch form.
  Me().countryCode = "../x";
  Raise("country-updated");
  EXPECT_TRUE(game.Shows("Global"));

  game.Tap("language");
  game.Run(1);
  EXPECT_FALSE(game.Get<Button>("saveBtn").IsInteractable());
  EXPECT_FALSE(game.Get<Button>("en").IsInteractable());
  // Going to another language and back to the current one counts as no change, so saving stays
  // locked.
  game.Tap("es");
  game.Tap("en");
  EXPECT_FALSE(game.Get<Button>("saveBtn").IsInteractable()) << "nothing would change";
  game.Tap("nl");
  EXPECT_TRUE(game.Shows("Settings"));
  game.Tap("saveBtn");
  game.Run(1);
  EXPECT_TRUE(game.Shows("Instellingen"));
  EXPECT_TRUE(game.Shows("Speler-ID: AMINA1"));
  EXPECT_TRUE(game.Shows("Wereldwijd"));
  EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::CurrLang), static_cast<int>(Lang::Dutch));
}

TEST_F(SettingsModalTest, LeadsToPagesAndSupport) {
  // Without a service or an address supportBtn is hidden, so the service has to be up before the
  // modal opens.
  SupportManager::Instance()->Initialize();
  Open();
  game.Tap("privacyBtn");
  game.Tap("termsBtn");
  game.Tap("fbLikeBtn");
  EXPECT_THAT(phone.browser.opened,
              ElementsAre("https://example.org/privacy", "https://example.org/terms",
                          "https://example.org/page"));
  game.Tap("supportBtn");
  EXPECT_EQ(phone.support.shown.size(), 1u);
  Me().nameUpdated = true;
  game.Tap("changeName");
  EXPECT_TRUE(game.Shows("You can change your name only once"));
}

TEST_F(SettingsModalTest, OffersOnlyWhatThereIs) {
  // Undoes two of the constructor's three addresses; terms_page stays, which is why termsBtn is
  // still there.
  settings::Set("privacy_page", "");
  settings::Set("social_page_ludo", "");
  game.LoadScene("GameScene");
  Open();
  EXPECT_FALSE(game.IsShown("supportBtn")) << "there is neither a service nor an address";
  EXPECT_FALSE(game.IsShown("privacyBtn"));
  EXPECT_TRUE(game.IsShown("termsBtn"));
  EXPECT_FALSE(game.IsShown("fbLikeBtn"));
  EXPECT_FALSE(game.IsShown("fbButton")) << "nobody leaves a running game this way";
}

// --- The social login ---

class SocialLoginButtonTest : public SettingsModalTest {
 protected:
  SocialLoginButtonTest() {
    phone.social.initialized = true;
    phone.social.token = SocialToken{.text = "secret", .userId = "fb-7"};
    game.world.DefineScene("LoadingScene",
                           [](World& world) { world.AddRoot("Layer").tag = "ModalLayer"; });
    for (auto key : {Prefs::Email, Prefs::PnToken, Prefs::DeepLinkReferrer}) {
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
  // The default "none" tells an emptied value from a deleted one: the mail address is overwritten
  // with "", the other two keys are gone.
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Email, "none"), "");
  EXPECT_FALSE(YRPlayerPrefs::HasKey(Prefs::PnToken));
  EXPECT_FALSE(YRPlayerPrefs::HasKey(Prefs::RateDone));
  EXPECT_EQ(game.world.ActiveScene(), "LoadingScene");
  EXPECT_FALSE(users.userData);
}

TEST_F(SocialLoginButtonTest, ConnectsAGuest) {
  Me().fbid = "";
  Open();
  EXPECT_TRUE(game.Shows("Log in with friends"));
  game.Tap("fbButton");
  // The second tap comes before the first login is answered and must not start another.
  game.Tap("fbButton");
  ASSERT_EQ(phone.social.logins.size(), 1u) << "one at a time";
  phone.social.logins[0].answer({.raw = "{}"});
  game.Run();
  // The profile has a first name but no mail address, so Name is replaced and Email keeps "old".
  phone.social.gets.back().answer({.raw = R"({"first_name":"Ann"})"});
  game.Run();
  game.Run();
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

  // The failed login before ended in a logout, so a token is supplied anew for the third try.
  phone.social.token = SocialToken{.text = "secret", .userId = "fb-7"};
  game.Tap("fbButton");
  phone.social.logins.back().answer({.raw = "{}"});
  game.Run();
  // The login itself succeeds here, but the profile that follows is not JSON, and that fails the
  // whole attempt.
  phone.social.gets.back().answer({.raw = "<html>"});
  game.Run(1);
  EXPECT_TRUE(game.Shows("Login failed"));
  EXPECT_EQ(game.world.ActiveScene(), "HomeScene");
}

// --- The question for a rating ---

TEST_F(SettingsModalTest, AnyAnswerToTheQuestionForARatingIsTheLast) {
  for (const char* button : {"rate", "later"}) {
    // Clears the answer of the round before, so that RateDone below comes from this tap.
    YRPlayerPrefs::DeleteKey(Prefs::RateDone);
    modals.OpenRateusModal("Enjoying <b>it</b>?", "RATE_US_MSG");
    game.Run(1);
    EXPECT_TRUE(game.Shows("Enjoying <b>it</b>?"));
    game.Tap(button);
    game.Run(1);
    EXPECT_TRUE(YRPlayerPrefs::GetBool(Prefs::RateDone));
    EXPECT_EQ(modals.IsModalOpenByName("RateusModal"), button == std::string("rate"));
  }
  EXPECT_THAT(phone.browser.opened, ElementsAre("market://details?id=org.example.pawnhall"));
}

}  // namespace
}  // namespace game
