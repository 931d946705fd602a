/*
 * Checks how server messages, given as a code and JSON text, reach their handlers, and what some
 * of them leave in the account and its configurations. A table of test codes wraps small handlers
 * in Decoded; they take the payload as a record, a box or a number, or take the whole message, and
 * note what they got in one shared string. The later tests send real codes and look at the stored
 * documents instead.
 */
#include "account/answer_dispatch.h"

#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "economy/purchase_manager.h"
#include "foundation/yr_time.h"
#include "tests/support/game/player.h"
#include "wire/competitions/special_event.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/spin.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

std::string calls;

void OnRecord(const wire::UseSpinAck& ack) { calls += "record " + std::to_string(ack.index); }
void OnMaybe(wire::Box<wire::SpinConfig> config) { calls += config ? "some" : "none"; }
void OnWhole(const wire::LudoDiceFaceReward& message) { calls += Need(message.Payload).DiceID; }
void OnNumber(wire::ClubMemDesignation role) { calls += std::to_string(static_cast<int>(role)); }
// With no user signed in, CurrentUser() ends the handler at that line, so "begun" is noted and "
// never" is not.
void OnSteps(const wire::UseSpinAck&) {
  calls += "begun";
  CurrentUser().gold = 1;
  calls += " never";
}

// Constructing the table is enough to make its codes known to OnMessage; nothing else here refers
// to it.
const AnswerHandlers handlers = {
    {"test-record", Decoded<OnRecord>}, {"test-maybe", Decoded<OnMaybe>},
    {"test-whole", Decoded<OnWhole>},   {"test-number", Decoded<OnNumber>},
    {"test-steps", Decoded<OnSteps>},
};

class AnswerDispatchTest : public LoggedIn {
 protected:
  // OnMessage runs the handler before it returns, so the notes are complete here. A test that uses
  // Answer instead has to clear them itself.
  std::string Call(std::string_view code, std::string_view json) {
    calls.clear();
    users.OnMessage(code, json);
    return calls;
  }
};

TEST_F(AnswerDispatchTest, DecodesWhatTheHandlerAsksFor) {
  calls.clear();
  Answer("test-record", wire::UseSpinAck{.index = 3});
  EXPECT_EQ(calls, "record 3");
  EXPECT_EQ(Call("test-maybe", R"({"PY":{}})"), "some");
  EXPECT_EQ(Call("test-maybe", R"({"PY":null})"), "none");
  EXPECT_EQ(Call("test-number", R"({"PY":2})"), "2");
  // This type has a Payload member of its own, so it is turned into the entire message and not put
  // under PY.
  wire::LudoDiceFaceReward whole{.Payload = wire::DiceFaceData{.DiceID = "ice"}};
  EXPECT_EQ(Call("test-whole", wire::ToJson(whole)), "ice");
}

TEST_F(AnswerDispatchTest, IgnoresOtherCodes) {
  // Codes have to match exactly: an empty one, another case, a trailing blank or an unknown code
  // runs no handler and leaves the notes empty.
  for (const char* code : {"", "TEST-RECORD", "test-record ", "UD2"}) {
    EXPECT_EQ(Call(code, R"({"PY":{}})"), "") << code;
  }
}

TEST_F(AnswerDispatchTest, BadMessagesEndWhereTheyAreBad) {
  // The handler must not run for any of these, and each must report exactly one error. The null
  // that OnMaybe accepts is an error here, because OnRecord asks for a record.
  for (const char* json : {"", "{", "[]", R"({"PY":7})", R"({"PY":null})", "{}"}) {
    EXPECT_EQ(Call("test-record", json), "") << json;
    EXPECT_EQ(game.TakeErrors().size(), 1u) << json;
  }
  // Nobody prints what they hold.
  Call("SEC", R"({"PY":{"EV":{"1":{"startTime":"secret"}}}})");
  EXPECT_EQ(game.TakeErrors(), std::vector<std::string>{"answer SEC: invalid datetime format."});
  users.userData = nullptr;
  // For a player who has left it ends without a word.
  EXPECT_EQ(Call("test-steps", R"({"PY":{}})"), "begun");
}

TEST_F(AnswerDispatchTest, StoresDocuments) {
  auto& configs = *ConfigManager::Instance();
  Answer("MRC", wire::MagicRollConfig{.version = 7, .minCap = 3});
  EXPECT_EQ(configs.GetMagicRollConfig().minCap, 3);

  // The lowest 60 bits are set, which a 32-bit number could not hold. With this value and the
  // recipe sent next, both the basic dice and the one crafted from it count as ready.
  Me().myDices = {{"base", (int64_t(1) << 60) - 1}};
  Answer("DCC",
         wire::DiceCollectionConfig{
             .craftDices = {{"crafted", wire::NewDice{.baseDice = "base"}}},
             .craft = {{"base", {wire::CraftOptions{.craftDiceId = "crafted", .count = 2}}}}});
  EXPECT_THAT(Me().readyBasicDices, testing::ElementsAre("base"));
  EXPECT_THAT(Me().readyCraftDices, testing::ElementsAre("crafted"));
}

TEST_F(AnswerDispatchTest, TournamentsNeedRewards) {
  auto& configs = *ConfigManager::Instance();
  Answer("TC", wire::TournamentConfig{.version = 8});
  EXPECT_FALSE(Me().tournamentEnabled);
  using Rewards = wire::OrderedMap<int64_t, wire::Box<wire::TournamentReward>>;
  wire::TournamentConfig full{.version = 9,
                              .tournamentRewards = Rewards{{100, wire::TournamentReward()}}};
  Answer("TC", full);
  EXPECT_TRUE(Me().tournamentEnabled);
  EXPECT_EQ(configs.GetTournamentConfig()->version, 9);
  // Without rewards the tournament is switched off, but the stored document is not replaced: it
  // stays at version 9.
  Answer("TC", wire::TournamentConfig{.version = 10});
  EXPECT_FALSE(Me().tournamentEnabled);
  EXPECT_EQ(configs.GetTournamentConfig()->version, 9);

  // Between two logins the document is kept all the same.
  users.userData = nullptr;
  full.version = 11;
  Answer("TC", full);
  EXPECT_EQ(configs.GetTournamentConfig()->version, 11);
}

TEST_F(AnswerDispatchTest, SpecialEventsStartToCountAndSell) {
  auto& configs = *ConfigManager::Instance();
  PurchaseManager::Instance()->InitializePurchasing();
  // The store has to be ready before the events arrive, since their packs are fetched from it.
  phone.store.initializing.back().answer(true);
  game.Run();

  // A non-zero error code keeps the document from being stored. The same answer with 0 is stored,
  // but without events there is nothing to fetch.
  wire::SpecialEvent answer{.errorCode = 1, .version = 4};
  Answer("SEC", answer);
  EXPECT_FALSE(configs.GetSpecialEventConfig());

  answer.errorCode = 0;
  Answer("SEC", answer);
  ASSERT_TRUE(configs.GetSpecialEventConfig());
  EXPECT_TRUE(phone.store.fetches.empty());

  answer.events = {{"cannon-1", wire::SpecialEventData{.startTimeDuration = 10,
                                                       .endTimeDuration = 60,
                                                       .rpPkgId = {.pkgId = "pass"},
                                                       .ammoPkgIds = {{.pkgId = "ammo"}}}}};
  Answer("SEC", answer);
  ASSERT_EQ(phone.store.fetches.size(), 1u);
  EXPECT_THAT(phone.store.fetches[0].request, testing::ElementsAre("ammo", "pass"));
  const auto& event = *configs.GetSpecialEventConfig()->events.Get("cannon-1");
  // The durations in the answer are seconds from now; storing the document turns them into
  // moments, here 10 and 60 seconds ahead.
  EXPECT_NEAR(YRTime::SecondsUntil(event->startTime), 10, 0.01);
  EXPECT_NEAR(YRTime::SecondsUntil(event->endTime), 60, 0.01);
}

}  // namespace
}  // namespace game
