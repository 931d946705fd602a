/*
 * Runs one text box for several purposes, such as joining a room, changing a name or giving a
 * referral code. The modalType picks a row of kKinds, which supplies the check and the sender.
 * Typing switches the button, leaving the box shows what is wrong, and a press checks again before
 * it sends. Requests that wait for an answer lock the box in BeginToWait, and BeginAnew opens it
 * again.
 */
#include "social/input_modal.h"

#include <algorithm>

#include "account/user_data.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/moments.h"
#include "social/profile_manager.h"
#include "social/typed_text.h"
#include "table/game_manager.h"
#include "wire/account/profile.h"
#include "wire/social/referral.h"

namespace game {
namespace {

const Components<InputModal> components;

constexpr int kCodeLimit = 7;
constexpr int kTextLimit = 12;

// Brings in the player's own code, for which the one-argument findError of the table has no room.
std::string_view FindInviteError(std::string_view text) {
  return FindReferralError(text, CurrentUser().gameCode);
}

}  // namespace

struct InputModal::Kind {
  InputModalType type;
  // Gives the tag of the error, or an empty text when there is none.
  std::string_view (*findError)(std::string_view text);
  void (InputModal::*send)();
  bool isCode;
  bool hasFilm;
};
const InputModal::Kind InputModal::kKinds[] = {
    {InputModalType::PrivateGameJoin, &FindCodeError, &InputModal::SendPrivateGameJoinRequest, true,
     true},
    {InputModalType::TeamJoin, &FindCodeError, &InputModal::SendTeamJoinRequest, true, true},
    {InputModalType::PrivateGameJoinSnakeLadder, &FindCodeError,
     &InputModal::SendPrivateGameJoinSnakeLadder, true, false},
    {InputModalType::ChangeName, &FindNameError, &InputModal::SendChangeNameRequest, false, false},
    {InputModalType::ReferralCode, &FindInviteError, &InputModal::SendReferralRequest, false,
     false},
};

// Null for a type without a row. The button then stays off and Check fails, so a new type needs a
// row in kKinds.
const InputModal::Kind* InputModal::FindKind() const {
  auto found = std::ranges::find(kKinds, modalType, &Kind::type);
  return found == std::end(kKinds) ? nullptr : found;
}

void InputModal::OnCreated() { ListenWhileShown("referral-reward", this, &InputModal::OnResult); }

void InputModal::Initialize(const std::string& headingTag, const std::string& btnTag,
                            InputModalType type) {
  modalType = type;
  const Kind* kind = FindKind();
  bool isCode = kind && kind->isCode;
  bool isName = type == InputModalType::ChangeName;
  heading->SetTag(headingTag);
  btnName->SetTag(btnTag);
  errorMessage->SetTag(isName ? "RULE_EDIT_NAME" : "");
  input->SetEnabled(true);
  input->content = isCode ? InputField::Content::kNumber : InputField::Content::kAny;
  input->limit = isCode ? kCodeLimit : kTextLimit;
  input->SetText(isName ? CurrentUser().name : "");
  // Off even when a name is filled in, until TextChanged or EditDone finds the text valid.
  enterBtn->SetInteractable(false);
  spinner->SetActive(false);
  infoButton->SetActive(kind && kind->hasFilm);
}

bool InputModal::Check() {
  const Kind* kind = FindKind();
  if (!kind) return false;
  std::string_view error = kind->findError(input->GetText());
  // The rule for names stays under a valid one.
  if (!error.empty() || modalType != InputModalType::ChangeName) errorMessage->SetTag(error);
  return error.empty();
}

// Switches only the button. The message waits for EditDone or a press, so a half-typed code brings
// up no error.
void InputModal::TextChanged(const std::string& text) {
  const Kind* kind = FindKind();
  enterBtn->SetInteractable(kind && kind->findError(text).empty());
}

void InputModal::EditDone(const std::string& text) {
  // An empty box is left without an error.
  if (!text.empty()) enterBtn->SetInteractable(Check());
}

void InputModal::OnEnterBtnPressed() {
  Click();
  // FindKind() cannot be null here, because Check fails without a row. After a failed check the
  // error line swells to 1.2 times its width and shrinks back, in a quarter of a second.
  if (Check()) return (this->*FindKind()->send)();
  Object& line = errorMessage->Owner();
  Sequence()
      .Append(ScaleTo(line, Vec2{1.2f, 1}, 0.15f).SetEase(Ease::kOutBack))
      .Append(ScaleTo(line, 1, 0.1f).SetEase(Ease::kOutBack));
}

// --- What becomes of the text ---

bool InputModal::BeginToWait() {
  // When this is true nothing is locked or sent, so the player can press again.
  if (modals::CanShowNetworkError(true)) return false;
  spinner->SetActive(true);
  input->SetEnabled(false);
  enterBtn->SetInteractable(false);
  return true;
}

void InputModal::BeginAnew() {
  // The code was accepted, and only the answer got lost.
  const UserData& player = CurrentUser();
  if (modalType == InputModalType::ReferralCode && player.installClaimed) {
    // The event that OnResult listens for, raised from the player's own data in place of the lost
    // answer. The box stays locked.
    return Raise("referral-reward", EventDataReferral{.rewardBonus = player.referralBonus});
  }
  spinner->SetActive(false);
  input->SetEnabled(true);
  enterBtn->SetInteractable(true);
}

void InputModal::Join(wire::GameMode mode, wire::GameType game) {
  if (!BeginToWait()) return;
  // Keeps the device's game type in step with the room's. Only the snakes and ladders join can
  // change it, as the other two pass in the current one.
  The<DeviceManager>().SetGameType(game);
  rules::GameConfiguration config;
  config.gameMode = mode;
  config.gameType = game;
  config.roomId = input->GetText();
  config.isRemoteGame = true;
  The<GameManager>().Init(config);
}

void InputModal::SendPrivateGameJoinRequest() {
  Join(wire::GameMode::Private, The<DeviceManager>().GetGameType());
}

void InputModal::SendTeamJoinRequest() {
  Join(wire::GameMode::Teamup, The<DeviceManager>().GetGameType());
}

void InputModal::SendPrivateGameJoinSnakeLadder() {
  Join(wire::GameMode::Private, wire::GameType::SnakeAndLadder);
}

void InputModal::SendChangeNameRequest() {
  // Uses the network check alone, not BeginToWait, because the modal closes at once instead of
  // waiting for an answer.
  if (modals::CanShowNetworkError(true)) return;
  The<ProfileManager>().ChangeOwn(&UserData::name, input->GetText(), [](const std::string& name) {
    Network::Send("us", "NC", wire::NameChange{.name = name});
    CurrentUser().nameUpdated = true;
  });
  Raise("name-changed");
  CloseModal();
}

void InputModal::SendReferralRequest() {
  if (!BeginToWait()) return;
  Network::Send("us", "RC",
                wire::ReferralCode{.referralCode = characters::PlainDigits(input->GetText())});
}

void InputModal::OnInfoCliced() {
  // Only the two kinds with hasFilm show this button, so Private here stands for PrivateGameJoin.
  bool isTeam = modalType == InputModalType::TeamJoin;
  helpWanted(isTeam ? wire::GameMode::Teamup : wire::GameMode::Private);
}

}  // namespace game
