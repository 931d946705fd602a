/*
 * Reads the phone's identifier and cuts a short prefix from it.
 */
#include "foundation/device.h"

#include "engine/phone.h"
#include "engine/phone/device_facts.h"

namespace game {

std::string Device::GetDeviceId() { return ThePhone().device->Identifier(); }

std::string Device::GetDeviceIdPrefix() {
  std::string id = GetDeviceId();
  // An identifier that is too short gives a word of the same length.
  return id.size() < 4 ? "none" : id.substr(0, 4);
}

}  // namespace game
