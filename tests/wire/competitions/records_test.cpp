#include "wire/competitions/records.h"

#include <gtest/gtest.h>

#include "wire/json.h"

namespace wire {
namespace {

TEST(CompetitionRecords, WriteTheirExactText) {
  SpecialEventHitMessage hit;
  hit.Payload = SpecialEventHit{1, 12.5f, "cannon"};
  EXPECT_EQ(ToJson(hit), R"({"PY":{"AM":1,"AN":12.5,"ID":"cannon"},)"
                         R"("RH":null,"PU":null,"SQ":0,"EPY":null,"ESK":null})");

  GetGemIslandData request;
  request.RouterHeader = "us";
  request.PayloadURI = "GID";
  EXPECT_EQ(ToJson(request), R"({"RH":"us","PU":"GID","SQ":0,"EPY":null,"ESK":null})");

  // The rewards by rank belong to the client.
  LeagueConfig league;
  league.leagueRankReward["1"] = {};
  EXPECT_EQ(ToJson(league), R"({"version":0,"size":0,"milestone":null,"rewards":null})");
}

TEST(CompetitionRecords, DocumentsKeepTheirNumberedKeys) {
  std::string islands =
      R"({"version":1,"islands":null,"miners":{"1":{"rate":0.5}},"shovels":{},"pickaxes":null,)"
      R"("minGemsPerDay":0})";
  GemIslandConfig gems;
  ASSERT_TRUE(FromJson(islands, gems));
  EXPECT_EQ((*gems.miners.Get(1))->rate, 0.5f);
  EXPECT_EQ(ToJson(gems), islands);

  TournamentConfig tournaments;
  ASSERT_TRUE(
      FromJson(R"({"multirewards":{"50000000000":{"MaxGold":[9000000000]}}})", tournaments));
  EXPECT_EQ((*tournaments.tournamentRewards.Get(50'000'000'000))->maxGold[0], 9'000'000'000);
}

TEST(ExpandBands, GivesEachRankItsRewards) {
  struct Case {
    std::vector<int32_t> lastRanks;
    std::vector<int> bandOfRank;
  };
  for (const Case& c : std::initializer_list<Case>{{{}, {}},
                                                   {{1, 3, 10}, {0, 1, 1, 2, 2, 2, 2, 2, 2, 2}},
                                                   {{5, 3, 8}, {0, 0, 0, 0, 0, 2, 2, 2, 2, 2}},
                                                   {{0, -2, 1}, {2, 2, 2}}}) {
    List<Box<EventReward>> bands;
    for (int32_t last : c.lastRanks) {
      RankReward reward{int64_t(bands.size()), GameCurrencyType::Gold};
      bands.push_back(EventReward{last, {reward}});
    }
    std::vector<int> bandOfRank;
    for (const auto& rewards : ExpandBands(bands)) bandOfRank.push_back(int(rewards[0]->count));
    EXPECT_EQ(bandOfRank, c.bandOfRank);
  }
  // An absurd band does not exhaust the memory.
  EXPECT_EQ(
      ExpandBands({EventReward{INT32_MIN, {}}, Box<EventReward>(), EventReward{INT32_MAX, {}}})
          .size(),
      10'000u);
}

}  // namespace
}  // namespace wire
