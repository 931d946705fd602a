/*
 * Checks how UserData is built from the server's payload and how later rewards, configs and levels
 * change it. Constructing one fills gaps with defaults and turns remaining times into dates; many
 * tests then work on the logged-in player through Me(). Configs that reach ConfigManager affect
 * the same player, so several tests update a config and ask the player again. Dice faces are held
 * as one packed number per dice, which Packed builds for comparison.
 */
#include "account/user_data.h"
#include "account/modals.h"

#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "services/mobile_services_manager.h"
#include "tests/support/game/player.h"
#include "wire/account/ad_rules.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/reward_config.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Builds the number for a dice: ten bits per face, face 1 at bit 50 down to face 6 at bit 0, and
// bit 60 for collected. {0, 0, 2} gives 2 << 30. Faces left out count as 0. Give at most six
// counts of 0 to 1023 each: a larger one would spill into the face before it, and a seventh would
// shift by -10, which is undefined.
int64_t Packed(std::initializer_list<int> copies, bool collected = false) {
  int64_t value = collected ? int64_t(1) << 60 : 0;
  int shift = 50;
  for (int count : copies) {
    value += int64_t(count) << shift;
    shift -= 10;
  }
  return value;
}

std::vector<std::string> Keys(const auto& map) {
  std::vector<std::string> keys;
  for (const auto& entry : map) keys.push_back(entry.first);
  return keys;
}

class UserDataTest : public LoggedIn {
 protected:
  ConfigManager& Configs() { return *ConfigManager::Instance(); }
};

TEST_F(UserDataTest, FillsInWhatTheServerLeavesOut) {
  UserData empty;
  EXPECT_THAT(empty.availableBets, ElementsAre(100, 500, 2000, 5000, 10000, 25000));
  EXPECT_THAT(empty.magicRolledVal, ElementsAre(0, 0, 0));
  EXPECT_EQ(empty.maximumOnlineStatusToasts, 5);
  EXPECT_FALSE(empty.magicRolls.IsNull());
  EXPECT_TRUE(empty.GetTopRankSynergyList().IsNull());
  EXPECT_TRUE(empty.clubData.IsNull());
  EXPECT_THAT(empty.GetClubOfferCount(), IsEmpty());
  EXPECT_FALSE(empty.CanSeeBannerAds(wire::GameMode::OneVsOne, false));

  wire::UserPayload payload;
  payload.experimentData = {{"MRT", 2}, {"KCT", 1}, {"MOST", 2}};
  // Event "b" is active but has no user data, so the player gets an entry with 0 points for it,
  // next to the 9 points of "a".
  payload.activeSpecialEvents = {{"cannon", {"a", "b"}}};
  payload.specialEventData = {{"a", wire::SpecialEventUserData{.points = 9}}};
  UserData player(payload);
  EXPECT_FALSE(player.tournamentEnabled);
  EXPECT_TRUE(player.canShowKillChestTutorial);
  EXPECT_EQ(player.maximumOnlineStatusToasts, 2);
  EXPECT_EQ((*player.specialEventData.Get("a"))->points, 9);
  EXPECT_EQ((*player.specialEventData.Get("b"))->points, 0);
}

TEST_F(UserDataTest, TurnsTimesLeftIntoDates) {
  int64_t now = YRTime::UnixTimeNow();
  wire::UserPayload payload = RichPayload();
  payload.requestTimer = 90;
  payload.BanTimeLeft = 60;
  // Larger than 32 bits can hold, so a narrower type on the way would show up below.
  payload.saleOffer = wire::Sale{.duration = 5'000'000'000};
  // The fraction is cut, not rounded: 100.9 becomes now + 100.
  payload.ramadanSaleOffer = wire::RamadanSale{.duration = 100.9f};
  payload.newbieOffer = wire::NewbieOffer{.duration = 30};
  UserData player(payload);

  EXPECT_EQ(player.requestTimer, now + 90);
  EXPECT_EQ(player.saleOffer->duration, now + 5'000'000'000);
  EXPECT_EQ(player.ramadanSaleEnd, now + 100);
  EXPECT_NEAR(YRTime::SecondsUntil(player.banTimeLeft), 60, 0.01);
  EXPECT_NEAR(YRTime::SecondsUntil(player.nextBonusTime), 600, 0.01);
  EXPECT_NEAR(YRTime::SecondsUntil(player.newBieOfferExpiryTime), 30, 0.01);
  EXPECT_NEAR(YRTime::SecondsUntil(player.lbEventInfo->time->playTime), 1800, 0.01);
}

TEST_F(UserDataTest, JoinedEventListsTheRewardsOfEveryRank) {
  // The field startRank is given the last rank of the band, which is how the rewards are spread:
  // ranks 1, 2 to 3 and 4 to 10 yield one, two and seven entries.
  auto band = [](int lastRank, int coins) {
    return wire::EventReward{
        .startRank = lastRank,
        .rewards = {wire::RankReward{.count = coins, .type = wire::GameCurrencyType::Gold}}};
  };
  wire::UserPayload payload = RichPayload();
  payload.lbEventInfo->eventReward = {band(1, 100), band(3, 50), band(10, 5)};
  UserData player(payload);
  std::vector<int64_t> coins;
  for (const auto& rewards : player.lbEventInfo->rankReward) coins.push_back(rewards[0]->count);
  EXPECT_THAT(coins, ElementsAre(100, 50, 50, 5, 5, 5, 5, 5, 5, 5));

  // Without an id nobody has joined anything.
  payload.lbEventId = "";
  EXPECT_TRUE(UserData(payload).lbEventInfo.IsNull());
}

TEST_F(UserDataTest, AddsFacesOnlyAsFarAsTheyHaveRoom) {
  struct Case {
    int64_t before;
    int face, count;
    int64_t after;
  };
  const int64_t held = Packed({1, 2, 3, 4, 5, 6}, true);
  // Sums stay between 0 and 1023: 1 + 5 is 6, 2 - 5 stops at 0, and 1000 + 50 stops at 1023. Faces
  // 0, 7 and -9 do not exist and change nothing. The collected mark survives each change made to
  // held.
  for (const Case& each : {Case{held, 1, 5, Packed({6, 2, 3, 4, 5, 6}, true)},
                           Case{held, 6, -6, Packed({1, 2, 3, 4, 5, 0}, true)},
                           Case{held, 2, -5, Packed({1, 0, 3, 4, 5, 6}, true)},
                           Case{Packed({1000}), 1, 50, Packed({1023})}, Case{held, 0, 1, held},
                           Case{held, 7, 1, held}, Case{held, -9, 1, held}}) {
    Me().myDices = {{"ice", each.before}};
    Me().AddNewDice("ice", each.face, each.count);
    EXPECT_EQ(*Me().myDices.Get("ice"), each.after) << "face " << each.face << " " << each.count;
  }
  Me().AddNewDice("new", 3, 2);
  EXPECT_EQ(*Me().myDices.Get("new"), Packed({0, 0, 2, 0, 0, 0}));
}

TEST_F(UserDataTest, EachNewFaceIsACardOfItsDice) {
  Me().AddNewDice("new", 3, 2);
  Me().UpdateChestRewards({wire::ChestRewardData{
      .diceId = "new", .type = wire::GameCurrencyType::ItemDice, .count = 3, .faceId = 1}});
  EXPECT_EQ(Me().GetDiceDataById("new").count, 5);
  // Giving copies away costs no card.
  Me().SetFaces({{"new", Packed({1, 0, 2, 0, 0, 4})}});
  EXPECT_EQ(Me().GetDiceDataById("new").count, 9);
}

TEST_F(UserDataTest, KnowsWhichDicesAreReady) {
  Me().myDices = {{"full", Packed({1, 1, 1, 1, 1, 1})},
                  {"missing one", Packed({9, 9, 9, 0, 9, 9})},
                  {"collected", Packed({4, 4, 4, 4, 4, 3}, true)}};
  // Ready means at least one copy of each face and not collected yet: "missing one" lacks face 4,
  // and "collected" carries the mark.
  Me().CalcReadyDiceCards(NewDiceInfoType::Basic);
  EXPECT_THAT(Me().readyBasicDices, ElementsAre("full"));
  EXPECT_TRUE(Me().isDiceCollectedBefore);
  EXPECT_TRUE(YRPlayerPrefs::GetBool("nbdc::full::user-1"));

  auto craft = [](const char* base) { return wire::NewDice{.baseDice = base}; };
  // The base has 3 copies of its scarcest face. That is enough for a price of 2 but not for 3, so
  // the base must hold more than the price. "no price" has no entry in the craft list, and the
  // base of "no base" is not held.
  Configs().UpdateDiceCollectionConfig(
      wire::DiceCollectionConfig{.craftDices = {{"cheap", craft("collected")},
                                                {"just short", craft("collected")},
                                                {"craft_1", craft("collected")},  // owned already
                                                {"no price", craft("collected")},
                                                {"no base", craft("unknown")}},
                                 .craft = {{"collected",
                                            {{.craftDiceId = "cheap", .count = 2},
                                             {.craftDiceId = "just short", .count = 3},
                                             {.craftDiceId = "craft_1", .count = 1}}}}});
  Me().CalcReadyDiceCards(NewDiceInfoType::Craft);
  EXPECT_THAT(Me().readyCraftDices, ElementsAre("cheap"));

  Me().myDices.clear();
  Me().CalcReadyDiceCards(NewDiceInfoType::Craft);
  EXPECT_THAT(Me().readyBasicDices, IsEmpty());
  EXPECT_THAT(Me().readyCraftDices, IsEmpty());
}

TEST_F(UserDataTest, TakesRewardsOfEveryKind) {
  using enum wire::GameCurrencyType;
  // Chest rewards and direct amounts go to the same totals: 10 + 100 gold and 2 + 3 gems. The null
  // entry and the ammo for an unknown event are passed over.
  Me().UpdateSpecialReward(wire::SpecialReward{
      .chestRewards =
          {wire::ChestRewardData{.type = Gold, .count = 10},
           wire::ChestRewardData{.type = Gem, .count = 2},
           wire::ChestRewardData{.diceId = "dice_1", .type = ItemDice, .count = 1, .faceId = 6},
           nullptr, wire::ChestRewardData{.type = ClubPoints, .count = 7},
           wire::ChestRewardData{
               .type = SpecialEventPrimaryAmmo, .count = 3, .specialEventId = "cannon-1"},
           wire::ChestRewardData{
               .type = SpecialEventPrimaryAmmo, .count = 3, .specialEventId = "unknown"}},
      .coins = 100,
      .gems = 3,
      .booster = 60,
      .diceID = "special_2"});
  EXPECT_EQ(Me().gold, 12'110);
  EXPECT_EQ(Me().gems, 345);
  // One copy of face 6 sits in the lowest bits, so the packed number is just 1.
  EXPECT_EQ(*Me().myDices.Get("dice_1"), 1);
  EXPECT_EQ(Me().clubData->clubPoints, 57);
  EXPECT_EQ((*Me().specialEventData.Get("cannon-1"))->primaryAmmo, 8);
  EXPECT_FALSE(Me().specialEventData.contains("unknown"));
  EXPECT_EQ(Me().xpMul, 4);
  EXPECT_EQ(Me().xpBoostTime, 60);
  // Boost times add up, 60 + 30, while a special dice given twice is listed once.
  Me().UpdateSpecialReward(wire::SpecialReward{.booster = 30, .diceID = "special_2"});
  EXPECT_EQ(Me().xpBoostTime, 90);
  EXPECT_THAT(Me().specialDices, ElementsAre("special_1", "special_2"));

  Me().clubData = nullptr;
  Me().UpdateChestRewards({wire::ChestRewardData{.type = ClubPoints, .count = 7}});
  Me().UpdateSecondaryAmmo({{"cannon-1", 2}, {"cannon-3", 4}});
  EXPECT_EQ((*Me().specialEventData.Get("cannon-1"))->secondaryAmmo, 2);
  EXPECT_EQ((*Me().specialEventData.Get("cannon-3"))->secondaryAmmo, 4);
}

TEST_F(UserDataTest, TopPlayersAreThoseWithTheBestScores) {
  wire::UserPayload payload;
  payload.experimentData = {{"MOST", 2}};
  // The two nines tie and keep the order a, b; then comes 7, and the scores 5 and 3 are left out.
  payload.synergy = {{"d", 5}, {"a", 9}, {"e", 3}, {"b", 9}, {"c", 7}};
  EXPECT_THAT(Keys(UserData(payload).GetTopRankSynergyList()), ElementsAre("a", "b", "c"));
}

TEST_F(UserDataTest, LevelsDecideOnDicesAndMagicRolls) {
  EXPECT_EQ(Me().GetDiceCountForLevel(0), -1);
  EXPECT_EQ(Me().GetDiceCountForLevel(5), 64);
  EXPECT_EQ(Me().GetDiceCountForLevel(6), -1);
  EXPECT_EQ(Me().GetDiceLevelCost(2), 5000);

  Configs().UpdateMagicRollConfig(wire::MagicRollConfig{
      .startLevel = 2, .endLevel = 6, .minCap = 5, .maxCap = 50, .capacity = {{4, 20}}});
  // Level 1 lies before the start and gets minCap. From 2 to 5 only level 4 has its own capacity,
  // and the others get minCap; from endLevel 6 on it is maxCap.
  for (auto [level, cap] : {std::pair(1, 5), {2, 5}, {3, 5}, {4, 20}, {5, 5}, {6, 50}, {7, 50}}) {
    Me().xp = Configs().GetMinXpForLevel(level);
    EXPECT_EQ(Me().GetStorageCap(), cap) << "level " << level;
  }
}

TEST_F(UserDataTest, ShowsAdsOnlyWhenEveryConditionHolds) {
  Configs().UpdatedAdsRewardConfig(wire::MultipleAdsRewardConfig{
      .postGameInterstitialAds =
          wire::PostGameInterstitialAdsConfig{
              .enabled = true, .allowedGameModes = {wire::GameMode::OneVsOne}, .minXP = 100},
      .inGameBannerAds = wire::InGameBannerAds{
          .enabled = true, .allowedGameModes = {wire::GameMode::OneVsOne}, .minXP = 100}});
  // Both kinds of ads have the same rules in this config, so each question also checks that the
  // two answers agree.
  auto sees = [](const UserData& player, wire::GameMode mode = wire::GameMode::OneVsOne) {
    EXPECT_EQ(player.CanSeeBannerAds(mode, false), player.CanSeeGameEndInterstitialAds(mode));
    return player.CanSeeBannerAds(mode, false);
  };
  EXPECT_TRUE(sees(Me()));
  EXPECT_FALSE(Me().CanSeeBannerAds(wire::GameMode::OneVsOne, true));
  EXPECT_FALSE(sees(Me(), wire::GameMode::Private));

  using Change = void (*)(UserData&);
  // Each lambda has a type of its own, so the list needs the explicit conversion to Change. Each
  // change breaks one condition: 99 is one xp short of minXP.
  for (Change change : {Change([](UserData& player) { player.xp = 99; }),
                        Change([](UserData& player) { player.isPayer = true; }),
                        Change([](UserData& player) { player.purchasedThisSession = true; }),
                        Change([](UserData& player) {
                          player.inGameBannerAdsEnabled = player.postGameAdsEnabled = false;
                        }),
                        Change([](UserData& player) {
                          player.experimentData = {{"IBA", 0}, {"PGE", 0}};
                        })}) {
    // A fresh login undoes the change before, so that one condition fails at a time.
    LogIn(RichPayload());
    change(Me());
    EXPECT_FALSE(sees(Me()));
  }
}

TEST_F(UserDataTest, TournamentBetsComeFromTheDocument) {
  using Rewards = wire::OrderedMap<int64_t, wire::Box<wire::TournamentReward>>;
  auto reward = wire::TournamentReward();
  Configs().UpdateTournamentConfig(wire::TournamentConfig{
      .tournamentRewards = Rewards{{5000, reward}, {100, reward}, {1000, reward}}});
  EXPECT_THAT(Me().availableTournamentBets, ElementsAre(100, 1000, 5000));
  ASSERT_TRUE(Me().SetTournConfig());
  // Bets are sorted whatever order the document has them in, so 5000 is at position 2 counted from
  // 0. An unknown bet gives 0.
  EXPECT_EQ(Me().GetChestIDforBet(5000), 2);
  EXPECT_EQ(Me().GetChestIDforBet(7), 0);

  Configs().UpdateTournamentConfig(wire::TournamentConfig());
  EXPECT_FALSE(Me().SetTournConfig());
  EXPECT_THAT(Me().availableTournamentBets, ElementsAre(100, 1000, 5000));
}

TEST_F(UserDataTest, OffersTheSaleInTheLobbyUnlessAMessageLedThere) {
  wire::UserPayload payload = RichPayload();
  payload.saleOffer = wire::Sale{.duration = 60, .saleType = wire::SaleType::XmasSale};
  users.Reload();
  Answer("UG", payload);
  // Once a start, however often the player is fetched anew.
  Answer("UG", payload);
  EXPECT_EQ(Waiting(WaitlistType::None), 1);
  EXPECT_TRUE(Me().GetSale(wire::SaleType::XmasSale));
  EXPECT_FALSE(Me().GetSale(wire::SaleType::NewYearSale));

  MobileServicesManager::Instance()->appOpenedThroughNotification = true;
  users.Reload();
  Answer("UG", payload);
  EXPECT_EQ(Waiting(WaitlistType::None), 0);
}

TEST_F(UserDataTest, SmallAnswers) {
  EXPECT_EQ(Me().GetAvatarId(), "avatar_3");
  Me().avatarId.clear();
  EXPECT_EQ(Me().GetAvatarId(), "fb-1");
  EXPECT_EQ(Me().GetNextSpinSnuid(), "fb-2");
  Me().UseSpin(5);
  Me().UseSpin(0);
  EXPECT_THAT(Me().spins, ElementsAre("fb-3:8"));
  EXPECT_EQ(Me().GetDiceByType(wire::GameMode::OneVsOne, wire::RoomType::Classic).level, 2);
  EXPECT_EQ(Me().GetDiceByType(wire::GameMode::Private, wire::RoomType::Classic).level, 0);
  // The list ends at -1, so the 4 behind it is dropped as well.
  Me().activePacks = {{"CBP", {3, 1, -1, 4}}};
  EXPECT_THAT(Me().GetClubOfferCount(), ElementsAre(3, 1));
}

TEST_F(UserDataTest, ModalShowsTheAccount) {
  // Running the game for 1 takes the boost down to about 75.5, and the modal shows whole numbers.
  Me().xpBoostTime = 76.5f;
  modals::OpenUserDataModal();
  game.Run(1);
  EXPECT_TRUE(game.Shows("AMINA1"));
  EXPECT_TRUE(game.Shows("12,000"));
  EXPECT_TRUE(game.Shows("75"));
}

}  // namespace
}  // namespace game
