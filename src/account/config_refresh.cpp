/*
 * Compares the versions in the server's list with those in the phone's preferences and asks for
 * the documents that are absent or differ. UpdateConfig walks the list, Check decides on one
 * entry, and Request or RequestSpecialEvents sends the question. The player must be known first,
 * as the tournament switch and the active special events are read from UserData.
 */
#include "account/config_manager.h"
#include "account/user_manager.h"
#include "foundation/device_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "wire/account/configuration.h"

// Which documents to ask for after a login.
namespace game {
namespace {

using wire::ConfigType;

void Request(ConfigType type) {
  auto& device = The<DeviceManager>();
  Network::Send(
      "us", "GC",
      wire::GetConfig{.type = type, .os = device.Os(), .clientVersion = device.ClientVersion()});
}

// False when the player takes part in none.
bool RequestSpecialEvents(const UserData& player) {
  auto ids = wire::List<wire::Text>::Empty();
  for (const auto& [bundle, events] : player.activeSpecialEvents) {
    ids.insert(ids.end(), events.begin(), events.end());
  }
  // Leaves before anything is removed, so the old document stays and Check asks for the whole one
  // instead.
  if (ids.empty()) return false;
  The<ConfigManager>().RemoveSpecialEventConfig();
  Network::Send("us", "GSEC", ids);
  return true;
}

// Whether the phone has another version. A new version of the application fetches the documents
// that it reads in a new way.
bool IsOutdated(ConfigType type, const char* key, int32_t version, bool applicationChanged) {
  // Any difference counts, not only a higher number: with 7 on the phone and 5 in the list the
  // document is fetched again.
  if (YRPlayerPrefs::GetInt(key) != version) return true;
  return applicationChanged &&
         (type == ConfigType::DiceCollection || type == ConfigType::Tournament);
}

void Check(UserData& player, ConfigType type, int32_t version, bool applicationChanged) {
  if (type == ConfigType::Tournament && !player.tournamentEnabled) return;
  const char* key = ConfigManager::GetConfVersionKey(type);
  // A type without a key, or a key without a stored number, leaves nothing to compare, so the
  // document is requested at once.
  if (!key || !YRPlayerPrefs::HasKey(key)) return Request(type);

  bool outdated = IsOutdated(type, key, version, applicationChanged);
  // An unchanged version is not enough here. The copy on the phone must also be accepted by
  // SetTournConfig; otherwise the tournament is switched off and the document requested although
  // the numbers agree.
  if (type == ConfigType::Tournament && !outdated) {
    if (player.SetTournConfig()) return;
    player.tournamentEnabled = false;
    outdated = true;
  }
  if (!outdated) return;
  if (type == ConfigType::SpecialEventConfig && RequestSpecialEvents(player)) return;
  Request(type);
}

}  // namespace

void UserManager::UpdateConfig(const wire::OrderedMap<int32_t, int32_t>& versions) {
  auto& device = The<DeviceManager>();
  if (!userData) return;
  bool changed = YRPlayerPrefs::GetString(Prefs::UpdatedAppVersion) != device.GetAppVersion();
  for (const auto& [type, version] : versions) {
    Check(*userData, static_cast<ConfigType>(type), version, changed);
  }
  // Stored after the loop, and not at all when there is no player: the next call then still sees
  // the change of version.
  YRPlayerPrefs::SetString(Prefs::UpdatedAppVersion, device.GetAppVersion());
}

}  // namespace game
