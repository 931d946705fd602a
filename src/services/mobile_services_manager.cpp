#include "services/mobile_services_manager.h"

#include "engine/phone.h"
#include "engine/phone/mobile_backend.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"

namespace game {
namespace {

constexpr char kBypassFlag[] = "fb_bypass_prod";

}  // namespace

void MobileServicesManager::Initialize() {
  if (initialized_) return;
  initialized_ = true;
  auto& backend = *World::Current()->phone->backend;
  backend.Initialize({*this, [this, &backend](bool available) {
                        if (!available) return;
                        backend.FetchFlags(
                            {{kBypassFlag, false}},
                            {*this, [this](bool done) { remoteConfigInitialized_ = done; }});
                      }});
}

bool MobileServicesManager::ShouldBypassFbAuth() const {
  return remoteConfigInitialized_ && World::Current()->phone->backend->Flag(kBypassFlag);
}

std::string MobileServicesManager::GetToken() {
  World::Current()->phone->backend->RequestToken();
  return YRPlayerPrefs::GetString(Prefs::PnToken);
}

void MobileServicesManager::LogEvent(const std::string& name) {
  if (initialized_) World::Current()->phone->backend->LogEvent(name);
}

}  // namespace game
