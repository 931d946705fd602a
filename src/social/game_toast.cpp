/*
 * Fills the toast, slides it in sideways and closes it after five seconds or on a tap. Initialize
 * keeps the parameters, because the message, the button layout, the sound and the tap actions all
 * read them from there. Show and Hide share one tween, so a new slide ends the one under way.
 */
#include "social/game_toast.h"

#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<GameToast> components;

constexpr float kHiddenX = 580;
constexpr float kShownX = -50;
constexpr float kSecondsShown = 5;
constexpr Vec2 kGreenBtnPos{-93, 0};

// What is played: the room's variant, or the other game. Empty when there is nothing to add.
std::string GameVariant(const GameToastParams& toast, LocaleManager& locale) {
  if (toast.gameType == wire::GameType::Ludo) return locale.GetLocaleRoomType(toast.roomType);
  if (toast.gameType == wire::GameType::SnakeAndLadder) {
    return locale.GetLocaleString("SNAKES_LADDERS");
  }
  return {};
}

}  // namespace

void GameToast::Initialize(const GameToastParams& data) {
  currParams_ = data;
  redBtnName->SetTag(data.redBtnName);
  greenBtnName->SetTag(data.greenBtnName);
  ShowMessage();
  name->SetLangText(data.playerName);
  betAmount->SetText(NumberFormatter::ToSimpleK(static_cast<double>(data.betAmount)));
  betObject->SetActive(data.betAmount > 0);
  badgeObject->Owner().SetActive(data.badgeId != -1);
  if (data.badgeId != -1) badgeObject->SetBadgeIconByID(data.badgeId);
  onlineImage->SetActive(data.type == ToastType::Status);
  avatar->SetAvatarId(data.avatarId, "");
  PlaceButtons();

  // Without this, a toast filled 4 seconds after the last one would be closed by the old timer
  // after 1 second.
  CancelAfter(autoHide_);
  autoHide_ = After(kSecondsShown, [this] { CloseModal(false); });
  PlayEntrySound();
}

// Joins translated pieces, as in "message (variant)", so it has to run again when the language
// changes.
void GameToast::ShowMessage() {
  auto& locale = The<LocaleManager>();
  std::string text = locale.GetLocaleString(currParams_.message);
  std::string variant = GameVariant(currParams_, locale);
  message->SetText(variant.empty() ? text : text + " (" + variant + ")");
}

void GameToast::PlaceButtons() {
  bool red = !currParams_.redBtnName.empty();
  redBtn->Owner().SetActive(red);
  // A lone green button takes the place of the red one.
  greenBtn->Owner().SetActive(!red || !currParams_.greenBtnName.empty());
  greenBtn->Owner().SetLocalPosition(red ? kGreenBtnPos : redBtn->Owner().LocalPosition());
}

void GameToast::PlayEntrySound() {
  if (currParams_.type == ToastType::None) return;
  PlaySound(currParams_.type == ToastType::Status ? "online" : "invite_notif", 1);
}

void GameToast::OnCreated() { ListenWhileShown("locale-change", this, &GameToast::ShowMessage); }

void GameToast::Show() {
  slide_.Kill();
  Owner().SetActive(true);
  // Starts from outside each time, even when an earlier slide was cut short. The height is kept.
  content->SetLocalPosition({kHiddenX, content->LocalPosition().y});
  slide_ = MoveLocalX(*content, kShownX, 0.25f).SetEase(Ease::kOutBack).OnComplete([this] {
    // The buttons appear only once the panel has arrived, and Hide takes them away before it
    // leaves.
    buttons->SetActive(true);
  });
}

void GameToast::Hide() {
  slide_.Kill();
  buttons->SetActive(false);
  slide_ = MoveLocalX(*content, kHiddenX, 0.2f).SetEase(Ease::kOutBack).OnComplete([this] {
    HideDone();
  });
}

void GameToast::HideDone() { PutAway(); }

void GameToast::OnAccept() {
  CloseModal();
  // Works on a copy, since the action may lead to another toast, whose Initialize would overwrite
  // currParams_ while the action still runs.
  if (ButtonAction action = currParams_.greenBtnAction) action(greenBtn.get());
}

void GameToast::OnReject() {
  CloseModal();
  if (ButtonAction action = currParams_.redBtnAction) action(redBtn.get());
}

}  // namespace game
