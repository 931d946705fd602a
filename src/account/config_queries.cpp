/*
 * Answers questions about the documents: levels for experience, packs of a store, names of
 * countries, single gifts and dice. Built-in documents are read on first use and then held, while
 * lookups in the server's documents go through the getters of ConfigManager. Leaderboard events
 * and big bets arrive with durations; their updaters turn these into dates, from which the clocks
 * in clocks.cpp count, and sort the entries. Unknown ids mostly lead to shared empty records, so
 * callers get a valid reference without a check for null.
 */
#include <algorithm>
#include <iterator>
#include <tuple>

#include "account/config_documents.h"
#include "engine/characters.h"
#include "engine/settings.h"
#include "foundation/device_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_time.h"
#include "wire/competitions/rank_reward.h"

// What the game asks about its documents. Those that the server replaces are fetched and kept by
// config_manager.cpp.
namespace game {
namespace {

// The held document; read from the built-in copy when there is none.
template <class T>
T& Held(wire::Box<T>& held, const std::string& resource) {
  // A missing file is read as {}, which leaves a record with its defaults. The box is filled
  // either way, so the file is looked for once.
  if (!held) wire::FromJson(resources::Read("Config/" + resource).value_or("{}"), held.Make());
  return *held;
}

// The packs of a store. Its name can come from the server.
template <class T>
const T& Catalogue(std::map<std::string, wire::Box<T>>& catalogues, const std::string& name) {
  static const T none;
  // The name is checked before catalogues[name] would add an entry for it. References stay good
  // while other stores are added, because std::map does not move its elements.
  return resources::IsSafeName(name) ? Held(catalogues[name], name) : none;
}

template <class Map>
const auto& EntryOrEmpty(const Map& map, std::string_view id) {
  static const typename std::remove_cvref_t<decltype(*map.begin()->second)> empty;
  // A missing id and an id with a null box both lead to the empty record.
  const auto* entry = map.Get(id);
  return entry && *entry ? **entry : empty;
}

}  // namespace

// --- Built-in documents ---

const wire::LevelConfig& ConfigManager::GetLevelConfig() {
  return Held(documents_->cachedLevelConfig, "levelling");
}
const wire::CountryConfig& ConfigManager::GetCountryConfig() {
  return Held(documents_->cachedCountryConfig, "country");
}
const wire::LanguageConfig& ConfigManager::GetLanguageConfig() {
  return Held(documents_->cachedLanguageConfig, "language");
}
const wire::DiceConfig& ConfigManager::GetDiceConfig() {
  return Held(documents_->cachedDiceConfig, "dice");
}
const wire::StoreConfig& ConfigManager::GetStoreConfig(const std::string& name) {
  return Catalogue(documents_->cachedStoreConfigs, name);
}
const wire::ClubOfferStoreConfig& ConfigManager::GetClubOfferConfig(const std::string& name) {
  return Catalogue(documents_->cachedClubOfferStoreConfigs, name);
}
const ConfigManager::TextMap& ConfigManager::GetCountryMap() {
  TextMap& names = documents_->countryMap;
  // Built once from the document. If a code comes twice, the last name wins.
  if (names.empty()) {
    for (const wire::Country& country : GetCountryConfig().countries) {
      names[country.code] = country.name;
    }
  }
  return names;
}
const ConfigManager::TextMap& ConfigManager::GetLanguageMap() {
  TextMap& names = documents_->languageMap;
  if (names.empty()) {
    for (const wire::Language& language : GetLanguageConfig().languages) {
      names[language.code] = language.nativeName;
    }
  }
  return names;
}
const ConfigManager::TextMap& ConfigManager::GetCurrencySymbolMap() {
  return Held(documents_->currencySymbol, "curr_symbol").currSymbol;
}

// --- Levels ---

int ConfigManager::GetLevelForXp(int64_t xp) {
  // The max of a level is its own length, not a running total, so the ends are summed up. With
  // lengths of 100, 200 and 300, the ends lie at 100, 300 and 600: 99 is level 1, 100 is level 2,
  // 300 is level 3, and 600 or more stays at level 3, the last. An empty table gives 0.
  const auto& levels = GetLevelConfig().levels;
  const int last = static_cast<int>(levels.size());
  int64_t end = 0;
  for (int passed = 0; passed < last; ++passed) {
    end += levels[passed].max;
    // The end of a level belongs to the next one.
    if (end == xp) return std::min(passed + 2, last);
    if (end > xp) return passed + 1;
  }
  return last;
}
int ConfigManager::GetMaxXpForLevel(int level) {
  const auto& levels = GetLevelConfig().levels;
  const int last = static_cast<int>(levels.size());
  int end = 0;
  // A level of 0 or less sums up the whole table, and one past the end is cut to the last. With
  // lengths of 100, 200 and 300, level 2 ends at 300, while levels 0 and 9 both give 600.
  for (int i = 0; i < (level > 0 ? std::min(level, last) : last); ++i) end += levels[i].max;
  return end;
}
int ConfigManager::GetMinXpForLevel(int level) {
  // Level 1 needs its own case, because asking for the end of level 0 would give the total of the
  // table. Level 3 begins where level 2 ends, which agrees with GetLevelForXp.
  return level <= 1 ? 0 : GetMaxXpForLevel(level - 1);
}
std::string ConfigManager::GetSignForLevel(int level) {
  const auto& levels = GetLevelConfig().levels;
  // Has to come before the clamp, whose upper bound would otherwise be 0 and lie below the lower
  // one.
  if (levels.empty()) return {};
  std::string_view sign = levels[std::clamp<int>(level, 1, std::ssize(levels)) - 1].sign;
  // The part before the dash is translated and put in capitals, the rest is kept as it is: in
  // "rookie - II", "rookie" is looked up and " - II" appended. Without a dash, find gives npos,
  // which is cut to the size so that the second substr returns an empty text and does not throw.
  size_t tagEnd = std::min(sign.find(" - "), sign.size());
  return characters::Upper(Localized(sign.substr(0, tagEnd))).append(sign.substr(tagEnd));
}

// --- Single entries ---

int64_t ConfigManager::GetStoreGrant(const std::string& store, std::string_view pkgId) {
  for (const wire::StoreOption& option : GetStoreConfig(store).options) {
    // The first match counts. An unknown store has no options here and ends in 0 like an unknown
    // pack.
    if (option.pkgId == pkgId) return option.grant;
  }
  return 0;
}
const wire::Gift& ConfigManager::GetGiftById(std::string_view giftId) {
  return EntryOrEmpty(GetGiftConfig().gifts, giftId);
}
const wire::NewDice& ConfigManager::GetDiceCollectionInfo(std::string_view id) {
  const wire::DiceCollectionConfig& config = GetDiceCollectionConfig();
  for (const auto* dices : {&config.basicDices, &config.craftDices}) {
    // The first collection that has the id decides, even if its entry is null; the special dice
    // are asked last.
    if (dices->contains(id)) return EntryOrEmpty(*dices, id);
  }
  return EntryOrEmpty(config.specialDices, id);
}
const wire::DiceInfo& ConfigManager::GetDiceInfoById(std::string_view id) {
  static const wire::DiceInfo empty;
  const auto& dices = GetDiceConfig().dices;
  auto found = std::ranges::find_if(dices, [&](const auto& dice) { return dice.id == id; });
  return found == dices.end() ? empty : *found;
}
std::string ConfigManager::GetCountryNameByCode(std::string_view countryCode) {
  // An empty code skips the lookup and, like an unknown one, ends in the text for the whole world.
  const wire::Text* name = countryCode.empty() ? nullptr : GetCountryMap().Get(countryCode);
  if (name) {
    // The table of texts has the names in other languages too.
    std::string tag = "COUNTRY_" + std::string(countryCode), known = Localized(tag);
    // An answer equal to the tag counts as no translation, and the name from the country document
    // is used.
    return known == tag ? std::string(*name) : known;
  }
  std::string everywhere = Localized("GLOBAL");
  return everywhere.empty() ? "GLOBAL" : everywhere;
}

// --- Leaderboard events ---

void ConfigManager::UpdateLbEventConfig(LbEvents config) {
  std::vector<std::string> missing;
  for (auto& [id, event] : config) {
    if (!event) {
      missing.push_back(id);
      continue;
    }
    event->rankReward = wire::ExpandBands(event->eventReward);
    // Makes sure that there is a time record, because the sorting below reads it without a check.
    wire::LbTime& time = event->time.Make();
    // The durations count from the arrival of the document. As dates they stay right even if some
    // steps of the clocks are skipped.
    time.maxTime = YRTime::UtcAfter(time.maxDuration);
    time.entryTime = YRTime::UtcAfter(time.entryDuration);
    time.playTime = YRTime::UtcAfter(time.playDuration);
    time.startTime = YRTime::UtcAfter(time.startDuration);
  }
  for (const std::string& id : missing) config.erase(id);

  documents_->cachedLbEventConfig = std::move(config);
  SortedLbEvents& sorted = documents_->cachedLbEventSorted;
  sorted.clear();
  // The list holds bare pointers to events that the held map owns, so it is rebuilt whenever the
  // map is replaced.
  for (auto& [id, event] : documents_->cachedLbEventConfig) sorted.emplace_back(id, event.get());
  // Running ones first, by the time left to enter; then the others, by the time until they start.
  std::ranges::stable_sort(sorted, {}, [](const auto& entry) {
    const wire::LbTime& time = *entry.second->time;
    bool waits = time.startDuration != 0;
    // False sorts before true: a running event with 50 seconds to enter gives (false, 50) and
    // comes before one that starts in 10 seconds, (true, 10). The order is that of the arrival and
    // is not renewed as the clocks run.
    return std::pair(waits, waits ? time.startDuration : time.entryDuration);
  });
}
ConfigManager::LbEvents& ConfigManager::GetLbEventConfig() {
  return documents_->cachedLbEventConfig;
}
const ConfigManager::SortedLbEvents& ConfigManager::GetSortedLbEvent() {
  return documents_->cachedLbEventSorted;
}
void ConfigManager::RemoveLbEvent(const std::string& lbEventId) {
  // The pointer leaves the sorted list before the map destroys the event.
  std::erase_if(documents_->cachedLbEventSorted,
                [&](const auto& entry) { return entry.first == lbEventId; });
  documents_->cachedLbEventConfig.erase(lbEventId);
}
void ConfigManager::RemoveLbEventConfig() {
  documents_->cachedLbEventSorted.clear();
  documents_->cachedLbEventConfig.SetNull();
}

// --- Big bets ---

void ConfigManager::UpdateBigBetConfig(BigBets config) {
  BigBets& held = documents_->cachedBigBetConfig;
  if (config.IsNull()) {
    // A null update empties a held list but leaves a null one null, and it does not touch the
    // setting below.
    if (!held.IsNull()) held = BigBets::Empty();
    return;
  }
  // Null tiers have to go first, since the loop and the sorting dereference them.
  std::erase_if(config, [](const auto& tier) { return tier.IsNull(); });
  bool running = false;
  for (auto& tier : config) {
    wire::BigBetTime& time = tier->time.Make();
    time.startTime = YRTime::UtcAfter(time.startDuration);
    time.playTime = YRTime::UtcAfter(time.playDuration);
    // Running means started and not yet over: a start of 0 with 90 seconds to play counts, a start
    // in 30 seconds does not, and neither does 0 with 0.
    running |= time.startDuration == 0 && time.playDuration != 0;
  }
  std::ranges::stable_sort(config, {}, [](const auto& tier) {
    // By start and then by the time left to play, so (0, 40) comes before (0, 90), and both before
    // (30, 60).
    return std::pair(tier->time->startDuration, tier->time->playDuration);
  });
  held = std::move(config);
  // The setting is cleared when no bet is running, but not set here when one is.
  if (!running) YRPlayerPrefs::SetBool(Prefs::BigBetGame, false);
}
ConfigManager::BigBets& ConfigManager::GetBigBetConfig() { return documents_->cachedBigBetConfig; }

// --- Social networks ---

std::string ConfigManager::GetSocialPageLink() {
  // Any game type other than Ludo gets the second page.
  bool ludo = The<DeviceManager>().gameType == wire::GameType::Ludo;
  return settings::Get(ludo ? "social_page_ludo" : "social_page_vesko");
}
std::string ConfigManager::GetInstaPageLink() { return settings::Get("photo_page"); }

}  // namespace game
