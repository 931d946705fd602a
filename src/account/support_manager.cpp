/*
 * Opens customer support through the support service or through a mail, depending on the player
 * and on whether the service could be installed. Initialize finds out about the service,
 * OpenSupport logs the customer in and shows the questions, and Reload forgets both for the next
 * player.
 */
#include "account/support_manager.h"

#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/sharing_apps.h"
#include "engine/settings.h"
#include "foundation/device_manager.h"
#include "foundation/singleton_steps.h"

namespace game {

template class Singleton<SupportManager>;

namespace {

std::string MailAddress() { return The<DeviceManager>().GetSupportEmail(); }

// Without an address nothing opens. For the game code X1 the subject ends in " | X1 | Help".
void WriteMail(const UserData& player) {
  std::string recipient = MailAddress();
  if (recipient.empty()) return;
  std::string subject = ThePhone().device->AppName() + " | " + player.gameCode + " | Help";
  ThePhone().sharing->WriteMail(subject, recipient);
}

}  // namespace

void SupportManager::Initialize() {
  hasService_ = ThePhone().support->Install({.apiKey = settings::Get("support_api_key"),
                                             .domain = settings::Get("support_domain"),
                                             .platformId = settings::Get("support_platform_id"),
                                             .logging = true});
}

bool SupportManager::CanOpenSupport() const {
  const UserData* player = The<UserManager>().GetUser();
  // An unknown service counts as none here; a mail address is then enough.
  bool byService = player && !player->bypassSupportService && hasService_.value_or(false);
  return byService || (player && !MailAddress().empty());
}

void SupportManager::OpenSupport() {
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  // An empty optional is not equal to false, so an unknown service gets past this line and ends at
  // the next.
  if (player->bypassSupportService || hasService_ == false) return WriteMail(*player);
  if (!hasService_) return;

  // Made once and kept until Reload, which takes it as the sign that there is somebody to log out.
  if (!customer_)
    customer_ = SupportDesk::Customer{.id = player->gameCode, .email = "", .name = player->name};
  SupportDesk::Options options{.enableContactUs = "after_marking_answer_unhelpful"};
  if (player->isPayer) {
    // Replaces the options as a whole: payers can write at once, and their spending goes along.
    options = {.enableContactUs = "always", .customMetadata = {{"spend", player->totalSpend}}};
  }
  ThePhone().support->LogIn(*customer_);
  ThePhone().support->ShowQuestions(options);
}

void SupportManager::Reload() {
  // Has to come before the reset, which would erase the sign that a customer was logged in.
  if (customer_) ThePhone().support->LogOut();
  customer_.reset();
  hasService_.reset();
}

}  // namespace game
