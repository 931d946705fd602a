/*
 * Fills two modals about invited friends: one with the gems to be won and the player's own code,
 * the other with gems that were received. The first also lets the player enter a friend's code,
 * and while it is shown it turns a referral-reward event into the reward modal or an error
 * message.
 */
#include "social/referral.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/modal_manager.h"
#include "social/input_modal_type.h"
#include "social/modals.h"

namespace game {
namespace {

const Components<ReferralInfoModal, ReferralModal> components;

}  // namespace

void ReferralInfoModal::OnCreated() {
  ListenWhileShown("referral-reward", this, &ReferralInfoModal::OnReward);
}

void ReferralInfoModal::Initialize(int countGems, const std::string& code) {
  // For 50 gems the label reads +50, while the message gets the plain 50 to put into its text.
  std::string gems = std::to_string(countGems);
  gemCount->SetText("+" + gems);
  inviteCode->SetText(code);
  message->SetTag("WIN_GEM_COUNT", {{"GEM_COUNT", gems}});
  share->Init(wire::DeepLinkType::Referral);
}

void ReferralInfoModal::OnEnterCodeClicked() {
  Click();
  // Checked before the input opens, so that nobody types a code after having claimed one.
  if (CurrentUser().installClaimed) return FloatMessage("ALREADY_USED_INVITE");
  modals::OpenInputModal("INVITE_CODE", "ENTER", InputModalType::ReferralCode);
}

void ReferralInfoModal::OnReward(const EventDataReferral& answer) {
  auto& modals = The<ModalManager>();
  // Zero means success. The local variable modals does not hide the namespace here, since before a
  // :: only namespaces, types and the like are looked up.
  if (answer.errorCode == 0) return modals::OpenRefereeModal(answer.rewardBonus);
  modals.OpenCommonModal(
      {.greenBtnAction = CloseMessage,
       .greenBtnName = "OK",
       .heading = "ERROR",
       .message = answer.errorMessage.empty() ? "STH_WRNG" : std::string(answer.errorMessage)});
}

void ReferralModal::Initialize(int countGems, int countFriends) {
  std::string gems = std::to_string(countGems);
  gemsCount->SetText("+" + gems);
  message->SetTag("WHY_INVITE_REWARD",
                  {{"GEM_COUNT", gems}, {"FRIENDS_COUNT", std::to_string(countFriends)}});
}

// The text without a number of friends is for the player who came by an invitation; the overload
// with two numbers is for the one who invited.
void ReferralModal::Initialize(int countGems) {
  std::string gems = std::to_string(countGems);
  gemsCount->SetText("+" + gems);
  message->SetTag("INSTALL_REWARD", {{"GEM_COUNT", gems}});
}

}  // namespace game
