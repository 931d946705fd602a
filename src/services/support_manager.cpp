#include "services/support_manager.h"

#include "engine/phone.h"
#include "engine/phone/support_desk.h"
#include "engine/settings.h"

namespace game {

void SupportManager::Initialize() {
  World::Current()->phone->support->Install({.apiKey = settings::Get("support_api_key"),
                                             .domain = settings::Get("support_domain"),
                                             .platformId = settings::Get("support_platform_id"),
                                             .logging = true});
}

void SupportManager::Reload() { World::Current()->phone->support->LogOut(); }

}  // namespace game
