#pragma once

#include <memory>
#include <string>

#include "foundation/singleton.h"

namespace wire {
struct LevelConfig;
struct SpecialEventConfig;
}  // namespace wire

namespace game {

// The documents that say how the game is set up.
class ConfigManager : public Singleton<ConfigManager> {
 public:
  ConfigManager();
  ~ConfigManager() override;

  const wire::LevelConfig& GetLevelConfig();
  // The title that a player of this level bears.
  std::string GetSignForLevel(int level);
  // None while the server has told of no events.
  const wire::SpecialEventConfig* GetSpecialEventConfig() const { return specialEvents_.get(); }
  void UpdateSpecialEventConfig(const wire::SpecialEventConfig& config);

 private:
  std::unique_ptr<wire::LevelConfig> levels_;
  std::unique_ptr<wire::SpecialEventConfig> specialEvents_;
};

}  // namespace game
