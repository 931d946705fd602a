#pragma once

#include "engine/button.h"
#include "play/board/spectator_hud.h"

namespace game {

// What somebody who watches a room sees in place of the bar and the buttons: the others who watch,
// emoji to send, and the way out.
class SpectatorScreen : public WatchingScreen {
 public:
  void Init(const Spectators& spectators) override;
  void AddSpectator(const wire::Spectator& spectator) override;
  void RemoveSpectator(const wire::Spectator& spectator) override;
  void ShowEmoji(const wire::Emoji& emoji) override { spectatorHud->ShowEmoji(emoji); }
  void ToggleCloseBtn(bool enabled) override { closeBtn->SetInteractable(enabled); }

  void OnClickEmoji(int emojiNumber);
  void OnClickClose();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ToggleAllEmojiBtn(bool enabled);
  void OnRemoveSpecAck() { ToggleCloseBtn(true); }
  void ShrinkBoard(float scale);

  Ref<SpectatorHud> spectatorHud;
  Ref<Button> closeBtn;
  std::vector<Ref<Button>> emojiButtons;
  int unlock_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&SpectatorScreen::spectatorHud>, Needs<&SpectatorScreen::closeBtn>,
            Needs<&SpectatorScreen::emojiButtons>, Tap<&SpectatorScreen::OnClickEmoji>,
            Tap<&SpectatorScreen::OnClickClose>);
};

}  // namespace game
