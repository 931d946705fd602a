// Documents come from outside and stay on the phone. However damaged, they crash no screen.

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/button.h"
#include "engine/random.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "server/configuration.h"
#include "server/special_events.h"
#include "tests/server/test_phone.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"
#include "wire/account/ad_rules.h"
#include "wire/account/configuration.h"
#include "wire/competitions/league.h"
#include "wire/competitions/special_event.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/offers.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/stores.h"
#include "wire/economy/vault_config.h"
#include "wire/social/club_config.h"

namespace game {
namespace {

// --- Damages, to the text of a whole document ---

// Everything from `depth` braces and brackets on becomes `filling`.
std::string Hollow(const std::string& json, int depth, const std::string& filling) {
  // Copies the text while counting open braces and brackets outside of quoted texts. With depth 2
  // and no filling, {"a":[1,2],"b":3} becomes {"a":[],"b":3}: the pair at that depth stays and its
  // content goes. With depth 3 and "null", {"a":[{"x":1}]} becomes {"a":[null]}, the closing brace
  // being dropped too. The document has to begin with a brace or bracket, since a quote looks at
  // the character before it.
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

// Replaces each run of digits, minus signs and points by one number, and leaves digits within
// quoted texts alone. In [12,5] the 1 brings "-7", the 2 is skipped because the result already
// ends with it, and the comma separates the next run: [-7,-7].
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
// The depths count from the document itself as 1. Depth 2 empties its direct members, 3 hits the
// records in its lists, and 4 what those records contain. Endless uses the largest 32-bit number,
// so that sums and products of it overflow.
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
  // Config follows from the parameter of the update method, so each document is parsed as the type
  // its receiver takes. A name that is not found counts as {}, which no damage changes. If the
  // parser refuses the damaged text, the manager is not called at all.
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
  // The buttons are collected before the first tap, because tapping changes the tree that is being
  // walked. Buttons that appear through a tap are not tapped. The pointers become Refs, which are
  // tested again before each tap, as an earlier one may have removed or hidden the button.
  std::vector<Button*> found;
  for (Object* root : game.world.Roots()) root->CollectInChildren(found);
  std::vector<Ref<Button>> buttons(found.begin(), found.end());
  for (const auto& button : buttons) {
    if (button && button->Owner().IsActive()) game.TapAt(button->Owner().Position());
  }
}

// There are no expectations on the screens: the test passes if the process survives all of them.
// Layouts without an example of the same name are skipped. The stage is set anew for each screen,
// so that what the taps left behind does not carry over.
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
    // Errors are allowed here and are taken away after each screen. Only a crash counts.
    game.TakeErrors();
  }
}

// --- Damages at random, to what the server really sends ---

// The server's answers with its documents.
std::vector<std::string> Documents() {
  // Runs a server and a client of its own, so the documents have the envelope in which they are
  // really sent. The types come from DocumentVersions, so a document added there is damaged as
  // well.
  server::TestServer home;
  server::TestPhone phone(home.server, "device");
  std::vector<std::string> documents;
  auto ask = [&](const char* code, const auto& wanted) {
    phone.Say("us", code, wanted);
    documents.insert(documents.end(), phone.heard.begin(), phone.heard.end());
  };
  for (const auto& [type, version] : server::DocumentVersions())
    ask("GC", wire::GetConfig{.type = wire::ConfigType(type)});
  ask("GSEC", wire::List<wire::Text>{server::OpenSpecialEvent(home.clock)});
  return documents;
}

// Where each of its values begins and ends.
std::vector<std::pair<size_t, size_t>> Values(const std::string& json) {
  // Returns half-open ranges in the order in which the values end, so inner ones come before those
  // around them and the whole document is last. For {"a":[1,"b"]} that is 1 at 6 to 7, "b" at 8 to
  // 11, the list at 5 to 12 and the document at 0 to 13. Keys are left out.
  std::vector<std::pair<size_t, size_t>> values;
  std::vector<size_t> open;
  for (size_t i = 0; i < json.size(); ++i) {
    size_t begin = i;
    if (json[i] == '{' || json[i] == '[') {
      open.push_back(i);
    } else if (json[i] == '}' || json[i] == ']') {
      values.emplace_back(open.back(), i + 1);
      open.pop_back();
    } else if (json[i] == '"') {
      while (json[++i] != '"') i += json[i] == '\\';
      // A text directly followed by a colon is a key. This needs JSON without blanks before the
      // colon.
      if (json[i + 1] != ':') values.emplace_back(begin, i + 1);
    } else if (std::isalnum(static_cast<unsigned char>(json[i])) || json[i] == '-') {
      // Numbers, true, false and null run up to the next delimiter. Stepping back by one lets the
      // loop meet the delimiter itself, which may close a record.
      i = json.find_first_of(",]}", i) - 1;
      values.emplace_back(begin, i + 1);
    }
  }
  return values;
}

// One value becomes another one, mostly of its own kind: the rest is refused as a whole.
std::string DamageOne(const std::string& json, engine::Random& random) {
  static constexpr const char* kRecords[] = {"null", "{}"};
  static constexpr const char* kLists[] = {"null", "[]", "[null]"};
  static constexpr const char* kTexts[] = {"null", "\"\"", "\"x\"", "\"-1\""};
  static constexpr const char* kNumbers[] = {"0", "-1", "7", "2147483647", "-2147483648"};
  auto values = Values(json);
  // Without the outermost value the document always stays a record, and its head can still be read
  // in most rounds.
  values.pop_back();  // the whole of it
  if (values.empty()) return json;
  auto pick = [&](const auto& from) { return from[random.Int(0, std::ssize(from))]; };
  auto [begin, end] = pick(values);
  auto [otherBegin, otherEnd] = pick(values);
  // The first character decides the kind. What is no record, list or text is treated as a number,
  // so true and false become numbers too.
  std::string other = json[begin] == '{'   ? pick(kRecords)
                      : json[begin] == '[' ? pick(kLists)
                      : json[begin] == '"' ? pick(kTexts)
                                           : pick(kNumbers);
  // Copies another value of the document if both begin with the same character, and in one of
  // twenty cases regardless of that. The length limit keeps the document from growing with each
  // further damage.
  bool isCopied = json[otherBegin] == json[begin] || random.Int(0, 20) == 0;
  if (isCopied && otherEnd - otherBegin < 1000) {
    other = json.substr(otherBegin, otherEnd - otherBegin);
  }
  return json.substr(0, begin) + other + json.substr(end);
}

// ROUNDS=100000 build/screens_test --gtest_filter=*AtRandom damages that many documents.
TEST(DamagedAtRandom, CrashNoScreen) {
  const char* wanted = std::getenv("ROUNDS");
  const int rounds = wanted ? std::atoi(wanted) : 200;
  tests::Harness game;
  tests::FakePhone phone(game.world);
  const std::vector<std::string> documents = Documents();
  ASSERT_GT(documents.size(), 10u);
  const auto& all = examples::Examples::All();
  // The fixed seed makes each run draw the same sequence, so a crash can be repeated with the same
  // or a higher ROUNDS.
  engine::Random random(7);
  // Works in blocks of twenty: the stage is set, twenty documents with one to four damages each
  // arrive, and then one random screen is opened and tapped. The default of 200 rounds thus opens
  // ten screens.
  for (int round = 0; round < rounds; ++round) {
    if (round % 20 == 0) examples::SetStage(game.world);
    std::string json = documents[random.Int(0, static_cast<int>(documents.size()))];
    for (int damages = random.Int(1, 5); damages > 0; --damages) json = DamageOne(json, random);
    // The head is read first, because its PayloadURI tells who receives the message. A document
    // whose head is refused is passed over.
    wire::YRMessage head;
    if (wire::FromJson(json, head)) The<UserManager>().OnMessage(head.PayloadURI, json);
    game.TakeErrors();
    if (round % 20 != 19) continue;
    const auto& example = all[random.Int(0, static_cast<int>(all.size()))];
    game.world.Guard(example.name, example.open);
    game.Run(0.2f);
    TapAll(game);
    game.TakeErrors();
  }
}

INSTANTIATE_TEST_SUITE_P(All, DamagedDocuments, testing::ValuesIn(kDamages),
                         [](const auto& damage) { return damage.param.name; });

}  // namespace
}  // namespace game
