#include "account/config_manager.h"

#include "engine/resources.h"
#include "foundation/locale_manager.h"
#include "wire/account/documents.h"
#include "wire/account/special_event.h"
#include "wire/json.h"

namespace game {

ConfigManager::ConfigManager() = default;
ConfigManager::~ConfigManager() = default;

const wire::LevelConfig& ConfigManager::GetLevelConfig() {
  if (!levels_) {
    levels_ = std::make_unique<wire::LevelConfig>();
    wire::FromJson(resources::Read("Config/levelling").value_or(""), *levels_);
  }
  return *levels_;
}

std::string ConfigManager::GetSignForLevel(int level) {
  const auto& levels = GetLevelConfig().levels;
  auto* locale = LocaleManager::Instance();
  if (!locale || level < 1 || level > std::ssize(levels)) return {};
  const std::string& sign = levels[level - 1].sign;
  size_t dash = sign.find(" - ");
  std::string title = locale->GetLocaleString(sign.substr(0, dash));
  return dash == sign.npos ? title : title + sign.substr(dash);
}

void ConfigManager::UpdateSpecialEventConfig(const wire::SpecialEventConfig& config) {
  specialEvents_ = std::make_unique<wire::SpecialEventConfig>(config);
}

}  // namespace game
