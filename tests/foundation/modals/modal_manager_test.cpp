#include "foundation/modal_manager.h"
#include "account/modals.h"
#include "economy/modals.h"
#include "net/modals.h"
#include "social/modals.h"

#include <gmock/gmock.h>

#include "engine/button.h"
#include "engine/label.h"
#include "foundation/awaited.h"
#include "foundation/common_modal_params.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/renew_screens.h"
#include "tests/support/game/game_fixture.h"
#include "wire/common.h"
#include "wire/economy/offers.h"

namespace game {
namespace {

constexpr float kSlide = 0.6f;

class ModalManagerTest : public GameFixture {
 protected:
  ModalManagerTest() { OpenEmptyLobby(game); }
  void PressBack() {
    Raise("back-btn-pressed");
    game.Run(kSlide);
  }
  void Ask(bool stubborn = false) {
    Modals().OpenCommonModal({.greenBtnAction = [this](Button*) { ++greens; },
                              .redBtnAction = [this](Button*) { ++reds; },
                              .redBtnName = "NO",
                              .greenBtnName = "YES",
                              .stubborn = stubborn,
                              .heading = "QUIT_QUES",
                              .message = "QUIT_MSG"});
    game.Run(kSlide);
  }

  int greens = 0;
  int reds = 0;
};

TEST_F(ModalManagerTest, BackClosesOneModalAtATimeFromTheTop) {
  modals::OpenLevelupModal(3);
  game.Run(kSlide);
  Ask();
  // Shown again, the first one comes to the front.
  modals::OpenLevelupModal(4);
  game.Run(kSlide);
  EXPECT_EQ(Modals().GetTopModalIndex(), 3);

  PressBack();
  EXPECT_FALSE(Modals().IsModalOpenByName("LevelupModal"));
  EXPECT_TRUE(Modals().IsModalOpenByName("CommonModal"));
  PressBack();
  EXPECT_FALSE(Modals().IsModalOpen());
  EXPECT_TRUE(game.Texts().empty());
}

TEST_F(ModalManagerTest, ClosingALowerModalLeavesTheTopOne) {
  modals::OpenLevelupModal(3);
  Ask();
  Modals().CloseModalByName("LevelupModal");
  Modals().CloseModalByName("LoaderModal");  // not open
  game.Run(kSlide);
  EXPECT_EQ(Modals().GetTopModalIndex(), 2);
  EXPECT_FALSE(game.IsShown("LevelupModal(Clone)"));
  game.Tap("Yes");
  EXPECT_EQ(greens, 1);
}

TEST_F(ModalManagerTest, StubbornDialogLeavesOnlyByItsButtons) {
  modals::OpenLevelupModal(3);
  Ask(true);
  EXPECT_TRUE(Modals().IsTopModalStubborn());
  PressBack();
  game.TapAt({0, 600});
  game.Run(kSlide);
  EXPECT_TRUE(game.Shows("Leave the game?"));
  EXPECT_TRUE(Modals().IsModalOpenByName("LevelupModal"));
  game.Tap("No");
  EXPECT_EQ(reds, 1);

  Ask(false);
  game.TapAt({0, 600});
  game.Run(kSlide);
  EXPECT_FALSE(game.Shows("Leave the game?"));
}

// Actions often close the dialog and ask the next question with it.
TEST_F(ModalManagerTest, ReopenedWhileItSlidesOutItStays) {
  Ask();
  Modals().CloseCommonModal();
  game.Run(0.27f);  // the background is fading already
  Ask();
  EXPECT_TRUE(game.Shows("Leave the game?"));
  EXPECT_FLOAT_EQ(game.Get<Image>("darkBackground").GetColor().a, 0.5f);
  EXPECT_EQ(game.Find("container").LocalPosition(), Vec2());
  PressBack();
  EXPECT_FALSE(Modals().IsModalOpen());
}

TEST_F(ModalManagerTest, FramesAreFasterWhileAModalSlides) {
  DeviceManager::Instance()->targetFPS = 40;
  modals::OpenLevelupModal(3);
  EXPECT_EQ(game.world.TargetFps(), 60);
  game.Run(kSlide);
  EXPECT_EQ(game.world.TargetFps(), 40);
}

TEST_F(ModalManagerTest, ANewSceneBeginsWithoutModals) {
  Ask();
  game.LoadScene("GameScene");
  EXPECT_FALSE(Modals().IsModalOpen());
  EXPECT_FALSE(game.Shows("Leave the game?"));
  PressBack();
  Ask();
  EXPECT_TRUE(game.Shows("Leave the game?"));
  EXPECT_EQ(Modals().GetTopModalIndex(), 2);
}

TEST_F(ModalManagerTest, WithoutTemplateOrRoomNothingOpens) {
  EXPECT_EQ(Modals().GetModal("NoSuchModal"), nullptr);
  EXPECT_EQ(Modals().GetModal("NoSuchModal"), nullptr);
  EXPECT_THAT(game.TakeErrors(), testing::SizeIs(1));

  game.world.FindByTag("ModalLayer")->Destroy();
  Ask();
  EXPECT_FALSE(Modals().IsModalOpen());
}

TEST_F(ModalManagerTest, DialogShowsTheButtonsThatDoSomething) {
  ButtonAction act = [](Button*) {};
  struct {
    CommonModalParams params;
    float red, green;  // where they stand; 999 is hidden
  } cases[] = {
      {{.greenBtnAction = act, .redBtnAction = act, .redBtnName = "NO", .greenBtnName = "YES"},
       -125,
       125},
      {{.greenBtnAction = act, .redBtnAction = act, .greenBtnName = "YES"}, 999, 0},
      {{.redBtnAction = act, .redBtnName = "NO", .greenBtnName = "YES"}, 0, 999},
      {{.redBtnName = "NO"}, 999, 0},
  };
  for (const auto& [params, red, green] : cases) {
    Modals().OpenCommonModal(params);
    game.Run(kSlide);
    auto x = [&](const char* name) {
      return game.IsShown(name) ? game.Find(name).LocalPosition().x : 999;
    };
    EXPECT_EQ(x("redBtn"), red);
    EXPECT_EQ(x("greenBtn"), green);
  }
}

TEST_F(ModalManagerTest, DialogBeginsWithButtonsThatWork) {
  Modals().OpenCommonModal(
      {.greenBtnAction = [](Button* pressed) { pressed->SetInteractable(false); },
       .greenBtnName = "YES"});
  game.Run(kSlide);
  game.Tap("Yes");
  Ask();
  game.Tap("Yes");
  EXPECT_EQ(greens, 1);
}

TEST_F(ModalManagerTest, OpenDialogFollowsTheLanguage) {
  Ask();
  LocaleManager::Instance()->UpdateCurrLang("es");
  EXPECT_TRUE(game.Shows("Sí"));
  EXPECT_FALSE(game.Shows("Yes"));
}

TEST_F(ModalManagerTest, NetworkErrorIsShownOnlyWhereItMatters) {
  EXPECT_FALSE(modals::CanShowNetworkError(false));
  EXPECT_FALSE(Modals().IsModalOpen());
  // There is internet, but no connection to the server.
  EXPECT_TRUE(modals::CanShowNetworkError(true));
  game.Run(kSlide);
  game.Tap("Okay");
  game.Run(kSlide);
  EXPECT_FALSE(Modals().IsModalOpen());
  phone.reachability.reachable = false;
  EXPECT_TRUE(modals::CanShowNetworkError(false));
}

TEST_F(ModalManagerTest, ChatBanTellsHowLong) {
  auto inSeconds = [&](int seconds) {
    std::chrono::milliseconds now(game.world.utcMilliseconds());
    return wire::DateTime::FromUtc(std::chrono::system_clock::time_point(now) +
                                   std::chrono::seconds(seconds));
  };
  modals::ShowChatBan(1, inSeconds(-1));
  modals::ShowChatBan(1, {});
  EXPECT_FALSE(Modals().IsModalOpen());

  modals::ShowChatBan(2, inSeconds(7201));
  EXPECT_THAT(game.Get<Label>("message").GetText(), testing::HasSubstr("2 hours"));
  EXPECT_TRUE(Modals().IsTopModalStubborn());
  modals::ShowChatBan(3, inSeconds(-1));
  EXPECT_EQ(game.Get<Label>("message").GetText(),
            LocaleManager::Instance()->GetLocaleString("CHAT_BAN_3"));
}

TEST_F(ModalManagerTest, QuitDialogQuits) {
  Modals().OpenGameQuit();
  game.Run(kSlide);
  game.Tap("Yes");
  EXPECT_TRUE(game.world.QuitAsked());
}

// --- Small modals ---

TEST_F(ModalManagerTest, FloatingMessageGoesByItself) {
  Ask();
  Modals().OpenFloatMessage("NO_INTERNET");
  game.Run(1);
  Modals().OpenFloatMessage("SOMETHING_WENT_WRONG");
  game.Run(3.4f);
  EXPECT_TRUE(game.Shows(LocaleManager::Instance()->GetLocaleString("SOMETHING_WENT_WRONG")));
  // It hides nothing below it from touches, but keeps the back key from it.
  game.Tap("Yes");
  EXPECT_EQ(greens, 1);
  Raise("back-btn-pressed");
  EXPECT_TRUE(Modals().IsModalOpenByName("CommonModal"));
  game.Run(0.2f);
  EXPECT_FALSE(Modals().IsModalOpenByName("FloatMessage"));
  EXPECT_TRUE(game.Shows("Yes"));
}

TEST_F(ModalManagerTest, LoaderKeepsTouchesFromTheScene) {
  Ask();
  Modals().OpenLoaderModal("GETTING_READY");
  game.Run();
  EXPECT_THROW(game.Tap("Yes"), std::runtime_error);
  Modals().CloseLoaderModal();
  game.Run();
  game.Tap("Yes");
  EXPECT_EQ(greens, 1);
}

TEST_F(ModalManagerTest, TheLoaderGoesWithEachLostAnswer) {
  for (int breaks = 1; breaks <= 2; ++breaks) {
    Modals().OpenLoaderModal("LEAVING");
    game.Run();
    Awaited::OnConnected();
    RenewScreens();
    EXPECT_FALSE(Modals().IsModalOpen()) << breaks;
  }
}

TEST_F(ModalManagerTest, BackKeyAcceptsAPurchase) {
  int accepted = 0;
  modals::OpenPaymentModal("Coins", wire::GameCurrencyType::Gold, 5'000'000'000,
                           [&](Button*) { ++accepted; });
  game.Run(kSlide);
  EXPECT_TRUE(game.Shows("+5B"));
  PressBack();
  PressBack();
  EXPECT_EQ(accepted, 1);
  EXPECT_FALSE(Modals().IsModalOpen());
}

TEST_F(ModalManagerTest, APurchaseWithoutOkayIsAcceptedByWhateverTakesItsPlace) {
  std::string accepted;
  auto buy = [&](const char* name) {
    modals::OpenPaymentModal("Coins", wire::GameCurrencyType::Gold, 5,
                             [&, name](Button*) { accepted += name; });
  };
  buy("first ");
  buy("second ");
  EXPECT_EQ(accepted, "first ");
  // As a game does that begins.
  Modals().CloseTopModal();
  EXPECT_EQ(accepted, "first second ");
  buy("third");
  game.LoadScene("GameScene");
  EXPECT_EQ(accepted, "first second third");
}

TEST_F(ModalManagerTest, LevelupTellsLevelAndTitle) {
  modals::OpenLevelupModal(2);
  game.Run(kSlide);
  EXPECT_EQ(game.Get<Label>("level").GetText(), "2");
  EXPECT_THAT(game.Get<Label>("signature").GetText(), testing::EndsWith(" - II"));
  EXPECT_THAT(phone.audio.played, testing::Contains("new_level"));
  game.Tap("Great!");
  game.Run(kSlide);
  EXPECT_FALSE(Modals().IsModalOpen());
}

}  // namespace
}  // namespace game
