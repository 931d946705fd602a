#include "server/configuration.h"

#include "engine/resources.h"
#include "server/handlers.h"
#include "wire/account/configuration.h"
#include "wire/economy/reward_config.h"
#include "wire/formatter.h"

// The documents that say how the game is set up: the same as the client's built-in ones.
namespace server {
namespace {

using wire::ConfigType;

struct Document {
  ConfigType type;
  std::string_view answer;
  std::string_view resource;
};
constexpr Document kDocuments[] = {
    {ConfigType::League, "LC", "league_config"},
    {ConfigType::AdReward, "AC", "ad_reward_config"},
    {ConfigType::DiceCollection, "DCC", "diceCollectionConfig"},
    {ConfigType::Tournament, "TC", "tournament_config"},
    {ConfigType::GemIsland, "GIC", "gem_island_config"},
    {ConfigType::ClubBadges, "CBC", "club_badges"},
    {ConfigType::Gift, "GFC", "gift_config"},
    {ConfigType::Vault, "VC", "vault_config"},
    {ConfigType::TokenBoostStore, "CBSC", "chestbooster_config"},
    {ConfigType::MagicRoll, "MRC", "magic_roll_config"},
    {ConfigType::ClubLeague, "CLC", "club_league"},
    {ConfigType::GameEndAdRewardConfig, "GEARC", "gameend_adreward_config"},
    {ConfigType::MultipleAdsRewardConfig, "MADRC", "multi_ads_reward_config"},
};

std::string Read(const Document& document) {
  auto text = engine::resources::Read("Config/" + std::string(document.resource));
  if (!text) throw std::runtime_error("there is no " + std::string(document.resource));
  return *text;
}

// The key differs from one document to the other.
struct Version {
  int32_t version = 0;
  int32_t vs = 0;

  template <class T>
  static constexpr auto wire = wire::Fields(wire::Field<&T::version>(), wire::Field<&T::vs>("VS"));
};

void SendDocument(Session& session, const wire::GetConfig& wanted) {
  if (wanted.type == ConfigType::Spin) return session.Send("us", "SC", SpinWheel());
  for (const Document& each : kDocuments) {
    if (each.type != wanted.type) continue;
    session.SendText("{\"PY\":" + Read(each) + ",\"RH\":\"us\",\"PU\":\"" +
                     std::string(each.answer) + "\"}");
  }
}

const Handlers configuration = {
    {"us", "GC", Decoded<SendDocument>},
};

}  // namespace
}  // namespace server

template struct wire::Formatters<wire::Records<server::Version>>;

namespace server {

wire::SpinConfig SpinWheel() {
  return {.version = 1,
          .elements = {{.type = 1, .value = 100},
                       {.type = 2, .value = 5},
                       {.type = 1, .value = 250},
                       {.type = 1, .value = 500},
                       {.type = 2, .value = 10},
                       {.type = 1, .value = 1000},
                       {.type = 2, .value = 25},
                       {.type = 1, .value = 5000}}};
}

const wire::OrderedMap<int32_t, int32_t>& DocumentVersions() {
  static const auto versions = [] {
    wire::OrderedMap<int32_t, int32_t> found{
        {static_cast<int32_t>(ConfigType::Spin), SpinWheel().version}};
    for (const Document& each : kDocuments) {
      Version version;
      wire::FromJson(Read(each), version);
      found[static_cast<int32_t>(each.type)] = version.version + version.vs;
    }
    return found;
  }();
  return versions;
}

}  // namespace server
