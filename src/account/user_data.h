#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "account/new_dice_info_type.h"
#include "engine/ref.h"
#include "foundation/awaited.h"
#include "wire/account/player_progress.h"
#include "wire/competitions/lb_event.h"
#include "wire/competitions/lb_event_play.h"
#include "wire/competitions/season_results.h"
#include "wire/competitions/special_event.h"
#include "wire/competitions/tournament.h"
#include "wire/date_time.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/offers.h"
#include "wire/social/membership.h"
#include "wire/table/game_enums.h"

namespace wire {
struct UserPayload;
}  // namespace wire

namespace game {

// The free card, or one that costs a magic pick. Its answer doesn't say which it is.
struct CardOnItsWay {
  bool isMagicPick = false;
  Awaited answer;
};

// What only this device knows, or has yet to show. It outlives a break of the connection, after
// which the server describes the player anew, and ends with the login.
struct PlayerSession {
  bool isFirstLogin = false;  // the lobby has yet to offer the first lesson
  int32_t gamesPlayedInSession = 0;
  int32_t freeUndoCountForSession = 0;
  bool purchasedThisSession = false;
  bool vaultAnimShown = false;
  int32_t newKills = 0;  // of the last game, for the lobby's animation
  int32_t newGoals = 0;
  int32_t newLbEventPts = 0;
  wire::Box<wire::LbEventRewardAck> lbEventPendingReward;
  wire::Box<wire::CardBonus> cardBonus;
  std::deque<CardOnItsWay> cardsOnTheirWay;  // in the order in which they were asked for
  wire::List<wire::Text> readySpecialDices;
  wire::List<wire::Text> sortedBasicDiceIds;
  bool eligibleForDiceRewardTutorial = false;
};

// The player as the server last described them, kept current by every answer since. UserManager
// holds the one object; every login and every break of the connection makes a new one, so that
// later steps watch it with a Ref. Times left are in seconds and count down to 0.
class UserData : public engine::Target, public PlayerSession {
 public:
  explicit UserData(const wire::UserPayload& payload);
  // A player of whom the server has said nothing.
  UserData();

  // --- Identity and account ---
  std::string id;
  std::string name;
  std::string avatarId;
  std::string fbid;  // of the social network; empty for a guest
  std::string countryCode;
  std::string gameCode;  // public; friends search by it
  bool nameUpdated = false;
  int32_t titanBadge = 0;
  int32_t ageInSeconds = 0;
  bool isPayer = false;
  float totalSpend = 0;
  bool banned = false;
  std::string banReason;
  int32_t banLevel = 0;  // of the chat: 1 and 2 for a time, 3 for ever
  wire::DateTime banTimeLeft;
  bool showBan = false;   // until it was shown
  int32_t updateApp = 0;  // 1 is an optional update, 2 a required one
  bool isVoiceChatOn = false;
  int32_t dynamicLinkMode = 0;
  bool bypassSupportService = false;
  wire::OrderedMap<wire::Text, int32_t> experimentData;
  wire::OrderedMap<wire::Text, wire::List<int32_t>> activePacks;
  wire::Box<wire::AppReview> appReview;
  int32_t appReviewFreqIndex = 0;
  wire::List<wire::Text> refundedPackages;
  wire::OrderedMap<wire::Text, int32_t> synergy;  // score by frequent fellow player, best first
  int32_t maximumOnlineStatusToasts = 5;

  // --- Currencies, level and boosters ---
  int64_t gold = 0;
  int64_t gems = 0;
  // Won or bought, and on the way: not in the balances until the player has taken it.
  int64_t goldToTake = 0;
  int64_t gemsToTake = 0;
  int32_t xp = 0;
  int32_t xpMul = 0;
  float xpBoostTime = 0;
  int32_t xpReward = 0;
  int32_t adNum = 0;
  float adRewardTimeLeft = 0;
  int32_t vaultLevel = 0;
  int32_t vaultCoins = 0;
  float vaultTimeLeft = 0;
  float vaultNextAvailable = 0;
  int32_t vaultMinXp = 0;
  int32_t leagueMinXp = 0;
  bool leagueEnabled = false;
  int32_t killBoosterMul = 0;
  int32_t goalBoosterMul = 0;
  int32_t oldKillBoosterLeft = 0;  // before the last game
  int32_t newKillBoosterLeft = 0;  // after it
  int32_t oldGoalBoosterLeft = 0;
  int32_t newGoalBoosterLeft = 0;
  bool showWeeklyBooster = false;
  int32_t shovels = 0;
  int32_t pickaxes = 0;
  int32_t miners = 0;
  wire::GemIslandData gemIslandData;
  wire::DateTime lastGemFillCountUpdate;

  // --- Bets, dice and chests ---
  wire::List<int32_t> availableBets;
  wire::List<int32_t> teamUpBets;
  wire::List<int32_t> privateBets;
  int32_t showIncreasingBetOrder = 0;
  std::vector<int32_t> diceLevelReqCount{1, 8, 16, 32, 64};
  std::vector<int32_t> diceLevelCost{0, 5000, 10000, 50000, 250000};
  wire::OrderedMap<wire::Text, wire::Box<wire::DiceData>> dices;
  wire::DiceData emptyDice;
  wire::OrderedMap<wire::Text, wire::Text> diceSettings;  // dice id by "mode:room type"
  wire::OrderedMap<wire::Text, int64_t> myDices;          // packed wire::DiceValue by dice id
  std::string activeDice;
  wire::List<wire::Text> craftDices;
  wire::List<wire::Text> specialDices;
  wire::List<wire::Text> readyBasicDices;  // ready to be claimed, crafted or seen
  wire::List<wire::Text> readyCraftDices;
  bool isDiceCollectedBefore = false;
  wire::ChestData chestData;
  int32_t magicChestCount = 0;
  int32_t cardsCount = 0;
  float dailyBonusTime = 0;
  wire::DateTime nextBonusTime;
  float killChestAutoTimeLeft = 0;
  bool kcFixEnabled = false;
  bool canShowKillChestTutorial = false;
  wire::List<wire::Text> spins;
  wire::List<wire::Text> magicRolls;
  wire::List<int32_t> magicRolledVal;
  bool newMagicRollEnabled = false;

  // --- Stores and offers ---
  wire::StoreItemList storeItems;
  std::string expGemShop;
  std::string expGoldShop;
  wire::Box<wire::NewbieOffer> newbieOffer;
  wire::DateTime newBieOfferExpiryTime;
  wire::Box<wire::Sale> saleOffer;  // its duration is the Unix time of the end
  wire::Box<wire::RamadanSale> ramadanSaleOffer;
  int64_t ramadanSaleEnd = 0;  // Unix time; the record's float is too coarse for it
  wire::List<int32_t> lobbyBtnsOrder;
  wire::List<int32_t> lobbyTileLayout;

  // --- Club and friends ---
  wire::Box<wire::UserClubData> clubData;  // null outside a club
  int32_t clubCreationCost = 0;
  int32_t clubMinXPReq = 0;
  int32_t clubMaxMembers = 0;
  int64_t clubRequestTimer = 0;  // seconds between two requests
  int64_t requestTimer = 0;      // Unix time of the next one
  float clubLeagueDuration = 0;
  wire::List<wire::Text> lobbyChatMutedUsers;  // by social-network id
  bool lobbyChatNotificationDisabled = false;
  bool referralInstall = false;  // until it was shown, as the count of friends
  int32_t referralCount = 0;
  int32_t referralBonus = 0;
  bool installClaimed = false;
  wire::GameStat gameStat;

  // --- Competitions and events ---
  bool tournamentEnabled = false;
  wire::Box<wire::TournamentConfig> tournamentConfig;
  std::vector<int64_t> availableTournamentBets;  // ascending
  float tournStartTimeLeft = 0;
  float tournEndTimeLeft = 0;
  float tournInterval = 0;
  wire::DateTime tournStartTimeDisplay;
  wire::DateTime tournEndTimeDisplay;
  int32_t tournamentsWon = 0;
  std::string lbEventId;  // of the joined leaderboard event; empty without one
  wire::Box<wire::LbEvent> lbEventInfo;
  int32_t lbEventStreak = 0;
  bool lbEventStreakLost = false;
  bool lbEventEndUpdate = false;
  wire::Box<wire::LbEventHistoryAck> lbEventHistory;
  wire::DateTime lbRefreshTimer;
  int32_t lbEventMinXp = 0;
  int32_t bigBetMinXp = 0;
  wire::OrderedMap<wire::Text, wire::List<wire::Text>> activeSpecialEvents;  // ids by bundle id
  wire::OrderedMap<wire::Text, wire::Box<wire::SpecialEventUserData>> specialEventData;  // by id
  int32_t specialEventLayout = 0;

  // --- Games and ads ---
  bool undoNotUsed = false;
  int32_t freeUndoCount = 0;
  bool inGameBannerAdsEnabled = false;
  bool postGameAdsEnabled = false;
  bool freeUndoAdsEnabled = false;
  bool gemsRecoveryAdsEnabled = false;

  // --- Questions ---
  const std::string& GetName() const { return name; }
  // The picture to show: the chosen avatar, or the one of the social network.
  const std::string& GetAvatarId() const { return avatarId.empty() ? fbid : avatarId; }
  bool CanChangeName() const { return !nameUpdated; }
  int GetAgeInDays() const { return ageInSeconds / 86400; }
  bool CanCollectBonus() const { return dailyBonusTime <= 0; }
  int GetCountMagicChest() const { return magicChestCount + (CanCollectBonus() ? 1 : 0); }
  int GetSpinCount() const { return int(spins.size()); }
  // Who gave the next spin or magic roll; empty without one.
  std::string GetNextSpinSnuid() const;
  int GetMagicRollsCount() const { return int(magicRolls.size()); }
  std::string GetNextMagicRollSnuid() const;
  // How many magic rolls the player's level may hold.
  int GetStorageCap() const;
  // None when this sale is not on.
  const wire::Sale* GetSale(wire::SaleType saleType) const;
  // `emptyDice` when the player has none.
  const wire::DiceData& GetDiceDataById(const std::string& id);
  const wire::DiceData& GetDiceByType(wire::GameMode gameMode, wire::RoomType roomType);
  // Levels count from 1; -1 beyond the last.
  int GetDiceCountForLevel(int level) const;
  int GetDiceLevelCost(int level) const;
  const std::string& GetActiveDice() const { return activeDice; }
  bool IsCraftDicePresent(std::string_view diceId) const;
  wire::ChestData& GetChestData() { return chestData; }
  // The club offers that are open to the player.
  std::vector<int32_t> GetClubOfferCount() const;
  // The chest of a tournament's entry fee.
  int GetChestIDforBet(int64_t betAmount) const;
  // The players with the best scores, as many different scores as online toasts are wanted. Null
  // when the server has sent no scores.
  wire::OrderedMap<wire::Text, int32_t> GetTopRankSynergyList() const;
  bool CanSeeBannerAds(wire::GameMode gameMode, bool isSpectator) const;
  bool CanSeeGameEndInterstitialAds(wire::GameMode gameMode) const;

  // --- Changes ---
  // Whoever makes one raises "hud-update", and the screens show it. With "gold-update" or
  // "gems-update" instead, coins or gems that were gained fly into the top bar.

  // Takes over what outlives a break of the connection.
  void GoOnFrom(UserData& before);
  // Balances of the server. What is on the way is in them.
  void SetGold(int64_t amount) { gold = amount, goldToTake = 0; }
  void SetGem(int64_t amount) { gems = amount, gemsToTake = 0; }
  void Expect(int64_t coins, int64_t units) { goldToTake += coins, gemsToTake += units; }
  void Take(int64_t coins, int64_t units);
  void UpdateGold(int64_t delta) { gold += delta; }
  void UpdateGem(int64_t delta) { gems += delta; }
  void UseSpin(int index);
  void UseMagicRoll(int index);
  // Cards of the older dice.
  void AddDice(const std::string& diceId, int count);
  // Copies of a face, from 1 to 6, as far as there is room for them; negative ones are taken away.
  void AddNewDice(const std::string& diceId, int faceId, int count);
  // All faces as the server counts them; a null map changes nothing.
  void SetFaces(const wire::OrderedMap<wire::Text, int64_t>& faces);
  void UpdateChestMeter(int kills) { chestData.ChestKillMeter += kills; }
  void UpdateGoalChestMeter(int goals) { chestData.ChestGoalMeter += goals; }
  void UpdateNewKills(int kills) { newKills += kills; }
  void UpdateNewGoals(int goals) { newGoals += goals; }
  void UpdateKillBoosterLeft(int left) { newKillBoosterLeft = left; }
  void UpdateGoalBoosterLeft(int left) { newGoalBoosterLeft = left; }
  void UpdateNewLbEventPts(int delta) { newLbEventPts += delta; }
  void SetLbEventStreakLost(bool lost) { lbEventStreakLost = lost; }
  void ResetLbEventData();
  void UpdateChestRewards(const wire::List<wire::Box<wire::ChestRewardData>>& rewards);
  void UpdateSpecialReward(const wire::Box<wire::SpecialReward>& reward);
  // Gold, gems and experience boosters; other types give nothing.
  void UpdateRankRewards(const wire::List<wire::Box<wire::RankReward>>& rewards);
  void AddXpBoost(int64_t seconds);
  void UpdateSecondaryAmmo(const wire::OrderedMap<wire::Text, int32_t>& ammo);
  // Takes over the tournament document; false when it has no rewards.
  bool SetTournConfig();
  // Finds out which dice are ready. Call it after every change of `myDices` or `craftDices`.
  void CalcReadyDiceCards(NewDiceInfoType type);

 private:
  void ReadAccount(const wire::UserPayload& payload);
  void ReadBalances(const wire::UserPayload& payload);
  void ReadRewards(const wire::UserPayload& payload);
  void ReadOffers(const wire::UserPayload& payload);
  void ReadClub(const wire::UserPayload& payload);
  void ReadCompetitions(const wire::UserPayload& payload);
  bool ExperimentIs(std::string_view name, int32_t value) const;
  void CalcReadyBasicDices();
  void CalcReadyCraftDices();
};

// The player who is logged in. Without one the step that asks ends without a word; what can also
// run before a login asks UserManager::GetUser.
UserData& CurrentUser();

}  // namespace game
