/*
 * Checks how the competition records are written and read, and how ExpandBands turns reward bands
 * into one entry for each rank. The text checks compare whole documents, so the order of keys
 * counts. The band cases include lists out of order, ranks below 1 and a band far too large.
 */
#include "wire/competitions/records.h"

#include <gtest/gtest.h>

#include "wire/json.h"

namespace wire {
namespace {

TEST(CompetitionRecords, WriteTheirExactText) {
  SpecialEventHitMessage hit;
  // 12.5 has an exact binary form, so the text is the same whether it is written from a float or a
  // double.
  hit.Payload = SpecialEventHit{1, 12.5f, "cannon"};
  EXPECT_EQ(ToJson(hit), R"({"PY":{"AM":1,"AN":12.5,"ID":"cannon"},)"
                         R"("RH":null,"PU":null,"SQ":0,"EPY":null,"ESK":null})");

  // Two look-alikes with their keys in different order.
  EXPECT_EQ(ToJson(LeagueResult()), R"({"OL":0,"CL":0,"GM":0,"CO":0,"RK":0,"ER":0,"TB":0})");
  // Here RK comes before CO, the other way round than in LeagueResult.
  EXPECT_EQ(ToJson(ClubLeagueResult()), R"({"OL":0,"CL":0,"GM":0,"RK":0,"CO":0})");
  EXPECT_EQ(ToJson(SpecialEventConfig()), R"({"events":null,"version":0})");

  // The rewards by rank belong to the client.
  LeagueConfig league;
  // This entry must leave no trace in the text below.
  league.leagueRankReward["1"] = {};
  EXPECT_EQ(ToJson(league), R"({"version":0,"size":0,"milestone":null,"rewards":null})");
}

TEST(CompetitionRecords, DocumentsKeepTheirNumberedKeys) {
  TournamentConfig tournaments;
  ASSERT_TRUE(
      FromJson(R"({"multirewards":{"50000000000":{"MaxGold":[9000000000]}}})", tournaments));
  // Both the key and the amount are too large for 32 bits, so a narrower type would lose them.
  EXPECT_EQ((*tournaments.tournamentRewards.Get(50'000'000'000))->maxGold[0], 9'000'000'000);
}

TEST(ExpandBands, GivesEachRankItsRewards) {
  struct Case {
    std::vector<int32_t> lastRanks;
    std::vector<int> bandOfRank;
  };
  // A band starts after the last rank of the one before, even if that went backwards. With 5, 3, 8
  // the first gives ranks 1 to 5, the second none, and the third 4 to 8, ten entries in all. With
  // 0, -2, 1 the third covers -1 to 1, hence three entries.
  for (const Case& c : std::initializer_list<Case>{{{}, {}},
                                                   {{1, 3, 10}, {0, 1, 1, 2, 2, 2, 2, 2, 2, 2}},
                                                   {{5, 3, 8}, {0, 0, 0, 0, 0, 2, 2, 2, 2, 2}},
                                                   {{0, -2, 1}, {2, 2, 2}}}) {
    List<Box<EventReward>> bands;
    for (int32_t last : c.lastRanks) {
      // The count is the band's own index, read before it is added, so each rank of the result
      // tells which band it came from.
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
