#pragma once

#include <string>

namespace engine {

// What the game asks about the device and the installed application.
class DeviceFacts {
 public:
  enum class Platform { kOther, kAndroid, kIPhone };

  virtual ~DeviceFacts() = default;

  // Stays the same for this installation.
  virtual std::string Identifier() = 0;
  // Whether the next start will find the same one. A full disk can be in the way.
  virtual bool KeepsIdentifier() { return true; }
  virtual Platform GetPlatform() = 0;
  // "1.0.0"
  virtual std::string AppVersion() = 0;
  // What the stores call the application.
  virtual std::string AppIdentifier() = 0;
  // The name that players know.
  virtual std::string AppName() = 0;
  // The device's language as a two-letter code, "en"; the form of a stored locale is cut off.
  virtual std::string Language() = 0;
  // The country of the mobile network in two capital letters; empty without one.
  virtual std::string NetworkCountry() = 0;

  // Does nothing on a device that cannot.
  virtual void Vibrate(int milliseconds = 400) = 0;
};

}  // namespace engine
