/*
 * Declares the bar on the table screen, a HudScreen that is told about the game and its watchers
 * and turns taps into actions. News comes in through the overrides: the configuration, the list of
 * spectators, single spectators who come or go, and emojis, which go straight on to the spectator
 * part. Taps come in through the handlers named in the scene at the end. The widgets are
 * references that the scene declares as needed, and the plain fields keep what the bar has to
 * remember between calls.
 */
#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "play/board/spectator_hud.h"
#include "table/screens.h"

namespace game {

class Table;

// The bar above the board: what is played for, the way out, settings, gems, and who watches.
class GameHud : public HudScreen {
 public:
  void UpdateInfo(const rules::GameConfiguration& game) override;
  void UpdateSpectators(const Spectators& spectators) override;
  void AddSpectator(const wire::Spectator& spectator) override;
  void RemoveSpectator(const wire::Spectator& spectator) override;
  void ShowEmoji(const wire::Emoji& emoji) override { spectatorHud->ShowEmoji(emoji); }

  void OnExitGame();
  void OnOpenProfileSettings();
  void OpenGemStore();
  void OpenInfoTooltip();
  void OnClickLiveBtn();
  void OnClickTimer();

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  // The amount has 64 bits, so that sums beyond the 2.1 billion of an int still fit.
  void SetWinAmount(int rank, int64_t amount);
  void ShowRound(std::string_view label, std::string_view round);
  void ShowGems();
  void LocChange();
  // The same switch seen from the other side: ExitEnable(true) is SetExitDisabled(false).
  void ExitEnable(bool enable) { SetExitDisabled(!enable); }
  void SetExitDisabled(bool disabled);
  // Shows a hint for a while.
  void Hint(Object& tooltip, float seconds);

  Ref<Object> prizes, rank1Wrapper, rank2Wrapper, variation, gemContainer, settingsBtn, infoBtn,
      tooltip, row4;
  Ref<Label> winnerAmount, runnerupAmount, gameLine, plainLine, betLine, variationName, betAmount,
      isTeamup, gemCount;
  Ref<Label> roundLabel, round;
  Ref<Image> back;
  Ref<SpectatorHud> spectatorHud;
  Ref<Label> spectatorTooltip, timerTooltip;
  Ref<Object> timer;
  Ref<Image> timerFill;
  Ref<Label> timerText;
  // The way out starts open.
  bool exitDisabled_ = false;
  bool timerShown_ = false;  // the event's last minute is announced
  int hint_ = 0;

 public:
  // Names the bar's Ref fields and its tap handlers, so a new widget or button has to be added
  // here as well. It stands last because the initializer of a static member can use just those
  // names that the class has declared before it.
  static constexpr auto scene = Scene(
      Needs<&GameHud::prizes>, Needs<&GameHud::variation>, Needs<&GameHud::plainLine>,
      Needs<&GameHud::rank1Wrapper>, Needs<&GameHud::rank2Wrapper>, Needs<&GameHud::gemContainer>,
      Needs<&GameHud::settingsBtn>, Needs<&GameHud::infoBtn>, Needs<&GameHud::tooltip>,
      Needs<&GameHud::row4>, Needs<&GameHud::winnerAmount>, Needs<&GameHud::runnerupAmount>,
      Needs<&GameHud::gameLine>, Needs<&GameHud::betLine>, Needs<&GameHud::variationName>,
      Needs<&GameHud::betAmount>, Needs<&GameHud::isTeamup>, Needs<&GameHud::gemCount>,
      Needs<&GameHud::roundLabel>, Needs<&GameHud::round>, Needs<&GameHud::back>,
      Needs<&GameHud::spectatorHud>, Needs<&GameHud::spectatorTooltip>,
      Needs<&GameHud::timerTooltip>, Needs<&GameHud::timer>, Needs<&GameHud::timerFill>,
      Needs<&GameHud::timerText>, Tap<&GameHud::OnExitGame>, Tap<&GameHud::OnOpenProfileSettings>,
      Tap<&GameHud::OpenGemStore>, Tap<&GameHud::OpenInfoTooltip>, Tap<&GameHud::OnClickLiveBtn>,
      Tap<&GameHud::OnClickTimer>);
};

}  // namespace game
