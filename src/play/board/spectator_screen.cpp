/*
 * Lets somebody who watches send emoji and leave, and passes news of the other viewers on to
 * spectatorHud. Taps become messages to the router and lock their buttons: the emoji buttons come
 * back after a pause, the close button with the event remove-spec-ack. The board is smaller while
 * this screen is enabled.
 */
#include "play/board/spectator_screen.h"

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/scale_adjuster.h"
#include "net/network.h"
#include "table/game_scene.h"
#include "wire/table/table_chat.h"

namespace game {
namespace {

const Components<SpectatorScreen> components;

}  // namespace

void SpectatorScreen::OnCreated() {
  ListenWhileShown("remove-spec-ack", this, &SpectatorScreen::OnRemoveSpecAck);
}

void SpectatorScreen::OnEnabled() {
  ToggleCloseBtn(true);
  ToggleAllEmojiBtn(true);
  ShrinkBoard(ScaleAdjuster::IsTablet() ? 0.7f : 0.9f);
}

void SpectatorScreen::OnDisabled() { ShrinkBoard(1); }

void SpectatorScreen::ShrinkBoard(float scale) {
  auto* scene = Owner().GetInParents<GameScene>();
  if (scene && scene->board) scene->board->SetScale(scale);
}

void SpectatorScreen::Init(const Spectators& spectators) {
  // An empty list leaves the row as it is.
  if (!spectators.empty()) spectatorHud->Init(spectators);
}

void SpectatorScreen::AddSpectator(const wire::Spectator& spectator) {
  spectatorHud->AddSpectator(spectator);
}

void SpectatorScreen::RemoveSpectator(const wire::Spectator& spectator) {
  spectatorHud->RemoveSpectator(spectator.userId);
}

void SpectatorScreen::OnClickEmoji(int emojiNumber) {
  constexpr float kPause = 5;
  wire::EmojiMessage message;
  message.RouterHeader = "ga";
  message.PayloadURI = "EM";
  message.Payload =
      wire::Emoji{.activeIndex = -1, .emoji = emojiNumber, .spectatorId = CurrentUser().id};
  ToggleAllEmojiBtn(false);
  // An older unlock may still be pending if the screen was enabled again in between. After taps at
  // 0 and 3 seconds it would free the buttons at 5 instead of 8.
  CancelAfter(unlock_);
  unlock_ = After(kPause, [this] { ToggleAllEmojiBtn(true); });
  Network::SendMessageToRouter(message);
  ShowEmoji(*message.Payload);
}

void SpectatorScreen::OnClickClose() {
  wire::RemoveSpectatorMessage message;
  message.RouterHeader = "ga";
  message.PayloadURI = "RS";
  Network::SendMessageToRouter(message);
  // Locked until OnRemoveSpecAck, so that a second tap doesn't send the request again.
  ToggleCloseBtn(false);
}

void SpectatorScreen::ToggleAllEmojiBtn(bool enabled) {
  for (auto& button : emojiButtons) button->SetInteractable(enabled);
}

}  // namespace game
