#pragma once

#include <string>

#include "foundation/singleton.h"
#include "wire/table/game_enums.h"

namespace game {

// Facts about the device and the build, and the game that is being set up or played.
class DeviceManager : public Singleton<DeviceManager> {
 public:
  // What screens set the frame rate back to after an animation.
  int targetFPS = 30;
  wire::GameType gameType = wire::GameType::Ludo;
  std::string advertisingId;

  // The version of the protocol.
  int ClientVersion() const { return 33; }
  // 1 on Android, 2 on iPhone, 0 elsewhere.
  int Os() const;
  std::string GetAppVersion() const;
  // Stays the same as long as the settings exist.
  std::string GetDeviceId() const;
  std::string GetSupportEmail() const;
  // Where the application is updated and rated.
  void OpenStorePage() const;

  void SetTargetFPS(int fps) { targetFPS = fps; }
  void SetGameType(wire::GameType type) { gameType = type; }
  wire::GameType GetGameType() const { return gameType; }
  // All this outlives a login.
  void Reload() {}
};

}  // namespace game
