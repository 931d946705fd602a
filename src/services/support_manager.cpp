/*
 * Opens customer support for the current player, in the support service where it could be
 * installed and by mail otherwise. Initialize sets hasService_, OpenSupport needs it, and Reload
 * clears it together with the customer, so Initialize has to run again after a Reload before the
 * service opens.
 */
#include "services/support_manager.h"

#include "account/device_manager.h"
#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/sharing_apps.h"
#include "engine/settings.h"

namespace game {
namespace {

Phone& ThePhone() { return *World::Current()->phone; }

void WriteMail(const UserData& player) {
  auto* device = DeviceManager::Instance();
  std::string recipient = device ? device->GetSupportEmail() : "";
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

void SupportManager::OpenSupport() {
  auto* users = UserManager::Instance();
  const UserData* player = users ? users->GetUser() : nullptr;
  if (!player) return;
  // hasService_ has three states: false leads to mail, while unset isn't equal to false and ends
  // at the next line without doing anything.
  if (player->bypassSupportService || hasService_ == false) return WriteMail(*player);
  if (!hasService_) return;

  // Kept for later calls, so without a Reload the next player would be logged in as this one.
  if (!customer_)
    customer_ = SupportDesk::Customer{.id = player->gameCode, .email = "", .name = player->name};
  SupportDesk::Options options{.enableContactUs = "after_marking_answer_unhelpful"};
  if (player->isPayer) {
    options = {.enableContactUs = "always", .customMetadata = {{"spend", player->totalSpend}}};
  }
  ThePhone().support->LogIn(*customer_);
  ThePhone().support->ShowQuestions(options);
}

void SupportManager::Reload() {
  if (customer_) ThePhone().support->LogOut();
  customer_.reset();
  hasService_.reset();
}

}  // namespace game
