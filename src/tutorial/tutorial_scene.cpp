/*
 * Turns the cues of the scripted rules into timed hints. Each rolled value waits in pendingDices_
 * until its hint is due. For the dice 6 and 3, the "0" cue and the two moves call ShowNextHint
 * three times: two calls show the hints and the third completes the lesson, in whatever order they
 * come.
 */
#include "tutorial/tutorial_scene.h"

#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "play/board/player_handler.h"
#include "tutorial/modals.h"
#include "tutorial/tutorial_manager.h"

namespace game {
namespace {

const Components<TutorialScene> components;

constexpr float kBannerSeconds = 3;
// Both count from the roll of the six: its hint shows at 0.8 seconds and gives way to the roll
// hint at 2.4.
constexpr float kSixSeconds = 2.4f, kDiceSeconds = 0.8f;

}  // namespace

Table& TutorialScene::GetTable() { return The<TutorialManager>(); }

void TutorialScene::Leave() { GetTable().GameQuit(); }

void TutorialScene::OnCreated() {
  ListenWhileShown("tut_set_info_text", this, &TutorialScene::ShowInfoText);
  The<TutorialManager>().PrepareGame();
}

void TutorialScene::OnStart() {
  host->SetActive(false);
  // The dice stay blocked until ShowRollHint, so no roll can come while the banner is up.
  DisableDiceClick(true);
  infoBanner->SetActive(true);
  infoBanner->SetScale(0);
  ScaleTo(*infoBanner, 1, 0.4f).SetEase(Ease::kOutBack).SetDelay(0.6f);
  After(kBannerSeconds, [this] {
    infoBanner->SetActive(false);
    ShowRollHint();
  });
}

// The shade leaves the player's seat free, and the hand points at its dice, wherever the board's
// size has put them.
void TutorialScene::OnUpdate() {
  auto* seat = Owner().GetInChildren<PlayerHandler>();
  // There may be no seat yet in a frame, and then nothing is placed.
  if (!seat) return;
  float top = Owner().ToLocal(seat->Owner().Position()).y + seat->Owner().Size().y / 2 + 8;
  Object& shade = imgDarkBg->Owner();
  // The height from the scene's lower edge to just above the seat, with the origin in the middle:
  // a scene 1280 high and a top of -400 give 240. The shade then gets a size delta of -240 and
  // moves up by 120.
  float below = top + Owner().Size().y / 2;
  // Runs on every update, so the shade is touched only when the height has changed.
  if (shade.SizeDelta().y != -below) {
    shade.SetSizeDelta({0, -below});
    shade.SetAnchoredPosition({0, below / 2});
  }
  if (Object* dice = seat->Owner().FindDeep("diceButton")) {
    pointerObject->SetPosition(dice->Position());
  }
}

void TutorialScene::ShowInfoText(const std::string& cue) {
  if (cue.empty()) return ShowNextHint();
  int value = std::stoi(cue);
  if (value == 0) {
    // A move made within this delay takes the first hint itself, and the delayed call takes the
    // one after it.
    After(0.6f, [this] { ShowNextHint(); });
    return;
  }
  pendingDices_.push_back(value);
  DisableDiceClick(true);
  // After a three only the shield goes, so that the tokens can be tapped while hand and shade stay
  // hidden. A six keeps the shield up until the second roll is offered.
  if (value != 6) return diceShield->SetActive(false);
  // Not before the dice have told it.
  host->SetActive(false);
  After(kDiceSeconds, [this] { ShowHint("TUTORIAL_SIX", Place::kBelow); });
  After(kSixSeconds, [this] { ShowRollHint(); });
}

void TutorialScene::ShowRollHint() {
  ShowHint("TUTORIAL_CLICK_TO_ROLL", Place::kBelow);
  DisableDiceClick(false);
}

void TutorialScene::ShowNextHint() {
  if (pendingDices_.empty()) return Complete();
  int value = pendingDices_.front();
  pendingDices_.pop_front();
  if (value == 6) return ShowHint("TUTORIAL_BRING_OUT_TOKEN", Place::kBeside);
  ShowHint(Localized("TUTORIAL_WELL_DONE", "NUMBER", std::to_string(value)), Place::kBeside);
}

void TutorialScene::ShowHint(const std::string& text, Place place) {
  // Ends the growth of the previous hint, which would otherwise go on scaling the same host.
  talk_.Kill();
  host->SetActive(true);
  infoText->SetTag(text);
  bool isBelow = place == Place::kBelow;
  host->SetLocalPosition(isBelow ? Vec2{0, -170} : Vec2{0, 285});
  host->SetScale(0.6f);
  talk_ = ScaleTo(*host, 1, 0.35f).SetEase(Ease::kOutBack);
}

void TutorialScene::DisableDiceClick(bool disabled) {
  diceShield->SetActive(disabled);
  pointerObject->SetActive(!disabled);
  imgDarkBg->Owner().SetActive(!disabled);
}

void TutorialScene::Complete() {
  // A later cue with an empty queue ends up here again; the flag keeps the event and the dialog to
  // one each.
  if (std::exchange(isComplete_, true)) return;
  SocialNetwork& network = *ThePhone().social;
  if (network.IsInitialized()) network.LogEvent("tutorial_complete");
  YRPlayerPrefs::SetString(Prefs::OpenLesson, "");
  host->SetActive(false);
  After(2.3f, [] { modals::OpenTutorialCompletedModal(); });
}

}  // namespace game
