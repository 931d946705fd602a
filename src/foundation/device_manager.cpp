/*
 * Answers questions about the phone and the build from the engine's device facts, the settings and
 * the stored preferences, and opens the store page.
 */
#include "foundation/device_manager.h"

#include "engine/phone.h"
#include "engine/phone/browser.h"
#include "engine/phone/device_facts.h"
#include "engine/settings.h"
#include "foundation/device.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"

namespace game {

template class Singleton<DeviceManager>;

int DeviceManager::Os() const {
  switch (ThePhone().device->GetPlatform()) {
    case DeviceFacts::Platform::kAndroid:
      return 1;
    case DeviceFacts::Platform::kIPhone:
      return 2;
    default:
      return 0;
  }
}

std::string DeviceManager::GetAppVersion() const { return ThePhone().device->AppVersion(); }

std::string DeviceManager::GetDeviceId() const {
  std::string id = YRPlayerPrefs::GetString(Prefs::DeviceId);
  // The first identifier is stored and returned from then on, even if the phone later reports
  // another. An empty one counts as not stored, so the phone is asked again next time.
  if (id.empty()) {
    id = Device::GetDeviceId();
    YRPlayerPrefs::SetString(Prefs::DeviceId, id);
  }
  return id;
}

std::string DeviceManager::GetSupportEmail() const { return settings::Get("support_email"); }

void DeviceManager::OpenStorePage() const {
  Phone& phone = ThePhone();
  // Android hands the market scheme to its store application.
  phone.browser->Open("market://details?id=" + phone.device->AppIdentifier());
}

}  // namespace game
