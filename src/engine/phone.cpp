#include "engine/phone.h"

#include "engine/files.h"
#include "engine/mixer.h"
#include "engine/phone/ads.h"
#include "engine/phone/analytics.h"
#include "engine/phone/attribution.h"
#include "engine/phone/browser.h"
#include "engine/phone/call_monitor.h"
#include "engine/phone/deep_links.h"
#include "engine/phone/desktop.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/downloads.h"
#include "engine/phone/mobile_backend.h"
#include "engine/phone/notifications.h"
#include "engine/phone/permissions.h"
#include "engine/phone/reachability.h"
#include "engine/phone/review_prompt.h"
#include "engine/phone/sharing_apps.h"
#include "engine/phone/social_network.h"
#include "engine/phone/store.h"
#include "engine/phone/support_desk.h"
#include "engine/phone/unavailable.h"
#include "engine/phone/video_links.h"
#include "engine/phone/voice.h"
#include "engine/preferences.h"
#include "engine/worker.h"
#include "engine/world.h"

namespace engine {

// Defined here, where the headers above complete the service types: a unique_ptr cannot delete a
// type that is only declared.
Phone::Phone() = default;
Phone::~Phone() = default;

Phone& ThePhone() { return *World::Current()->phone; }

void Phone::UseDesktop() {
  // Has to come first: the assignments after it replace whatever it put in the same members.
  UseUnavailableServices(*this);
  UseDesktopDevice(*this);
  http = std::make_unique<Downloads>();
  audio = std::make_unique<Mixer>();
  preferences = std::make_unique<Preferences>(files::DataFolder() + "/preferences.txt");
  fileWorker = std::make_unique<Worker>();
}

}  // namespace engine
