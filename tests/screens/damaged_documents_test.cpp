// Documents come from outside and stay on the phone. However damaged, they crash no screen.

#include <gtest/gtest.h>

#include <filesystem>

#include "account/config_manager.h"
#include "engine/button.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"
#include "wire/account/ad_rules.h"
#include "wire/account/offers.h"
#include "wire/account/special_event.h"
#include "wire/account/stores.h"
#include "wire/competitions/gem_island.h"
#include "wire/competitions/league.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/vault_config.h"
#include "wire/social/club_config.h"

namespace game {
namespace {

// --- Damages, to the text of a whole document ---

// Everything from `depth` braces and brackets on becomes `filling`.
std::string Hollow(const std::string& json, int depth, const std::string& filling) {
  std::string result;
  int level = 0;
  bool isText = false;
  for (size_t i = 0; i < json.size(); ++i) {
    char c = json[i];
    if (c == '"' && json[i - 1] != '\\') isText = !isText;
    bool opens = !isText && (c == '{' || c == '['), closes = !isText && (c == '}' || c == ']');
    if (opens && ++level == depth) result += filling.empty() ? std::string{c} : filling;
    if (level < depth || (closes && level == depth && filling.empty())) result += c;
    if (closes) --level;
  }
  return result;
}

std::string WithNumbers(const std::string& json, const std::string& number) {
  std::string result;
  bool isText = false;
  for (size_t i = 0; i < json.size(); ++i) {
    char c = json[i];
    if (c == '"' && json[i - 1] != '\\') isText = !isText;
    bool isNumber =
        !isText && (std::isdigit(static_cast<unsigned char>(c)) || c == '-' || c == '.');
    if (!isNumber) {
      result += c;
    } else if (!result.ends_with(number)) {
      result += number;
    }
  }
  return result;
}

struct Damage {
  const char* name;
  std::string (*apply)(const std::string& json);
};
const Damage kDamages[] = {
    {"Nothing", [](const std::string&) { return std::string("{}"); }},
    {"EmptyLists", [](const std::string& json) { return Hollow(json, 2, ""); }},
    {"NullRecords", [](const std::string& json) { return Hollow(json, 3, "null"); }},
    {"EmptyRecords", [](const std::string& json) { return Hollow(json, 3, ""); }},
    {"NullDetails", [](const std::string& json) { return Hollow(json, 4, "null"); }},
    {"BelowZero", [](const std::string& json) { return WithNumbers(json, "-7"); }},
    {"Endless", [](const std::string& json) { return WithNumbers(json, "2147483647"); }},
};

class DamagedDocuments : public testing::TestWithParam<Damage> {
 protected:
  template <class Config>
  void Send(const char* name, void (ConfigManager::*update)(wire::Box<Config>)) {
    std::string sound = resources::Read("Config/" + std::string(name)).value_or("{}");
    Config damaged;
    if (wire::FromJson(GetParam().apply(sound), damaged)) {
      (The<ConfigManager>().*update)(std::move(damaged));
    }
  }
  void SendAll() {
    Send("league_config", &ConfigManager::UpdateLeagueConfig);
    Send("ad_reward_config", &ConfigManager::UpdateAdRewardConfig);
    Send("diceCollectionConfig", &ConfigManager::UpdateDiceCollectionConfig);
    Send("tournament_config", &ConfigManager::UpdateTournamentConfig);
    Send("gem_island_config", &ConfigManager::UpdateGemIsandConfig);
    Send("club_badges", &ConfigManager::UpdateClubBadgeConfig);
    Send("gift_config", &ConfigManager::UpdateGiftConfig);
    Send("vault_config", &ConfigManager::UpdateVaultConfig);
    Send("chestbooster_config", &ConfigManager::UpdateChestBoosterStoreConfig);
    Send("magic_roll_config", &ConfigManager::UpdateMagicRollConfig);
    Send("club_league", &ConfigManager::UpdateClubLeagueConfig);
    Send("gameend_adreward_config", &ConfigManager::UpdateGameEndAdRewardConfig);
    Send("newbie_offer_config", &ConfigManager::UpdateNewbieConfig);
    Send("multi_ads_reward_config", &ConfigManager::UpdatedAdsRewardConfig);
  }
};

// Taps every button once, as far as the taps before have left it.
void TapAll(tests::Harness& game) {
  std::vector<Button*> found;
  for (Object* root : game.world.Roots()) root->CollectInChildren(found);
  std::vector<Ref<Button>> buttons(found.begin(), found.end());
  for (const auto& button : buttons) {
    if (button && button->Owner().IsActive()) game.TapAt(button->Owner().Position());
  }
}

TEST_P(DamagedDocuments, CrashNoScreen) {
  tests::Harness game;
  tests::FakePhone phone(game.world);
  examples::SetStage(game.world);
  SendAll();
  for (const std::string& file : tests::LayoutFiles()) {
    std::string name = std::filesystem::path(file).stem();
    const auto* example = examples::Examples::Find(name);
    if (!example) continue;
    SCOPED_TRACE(name);
    examples::SetStage(game.world);
    game.world.Guard(name, example->open);
    game.Run(0.2f);
    TapAll(game);
    game.TakeErrors();
  }
}

INSTANTIATE_TEST_SUITE_P(All, DamagedDocuments, testing::ValuesIn(kDamages),
                         [](const auto& damage) { return damage.param.name; });

}  // namespace
}  // namespace game
