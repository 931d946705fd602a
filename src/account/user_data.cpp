/*
 * Turns the server's description of the player into the game's own record, answers questions about
 * it and applies later gains and losses. The constructor runs the Read steps over one payload and
 * then works out which dice are ready, which needs the id, the faces and the owned craft dice to
 * be in place. After a break of the connection, GoOnFrom carries the session part over from the
 * previous record. Limits and rules that are not the player's own come from ConfigManager at the
 * time of the question. The changes raise no events themselves; that is left to the caller.
 */
#include "account/user_data.h"

#include <algorithm>

#include "account/config_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_helper.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "wire/account/ad_rules.h"
#include "wire/account/user_payload.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/reward_config.h"

namespace game {
namespace {

// The experience multiplier that AddXpBoost sets.
constexpr int kBoosterMul = 4;

// Null lists and maps of the payload are empty ones for the game.
template <class Collection>
Collection OrEmpty(const Collection& sent) {
  return sent.IsNull() ? Collection::Empty() : sent;
}
template <class T>
wire::List<T> OrElse(const wire::List<T>& sent, wire::List<T> otherwise) {
  // An empty list is replaced as well, unlike in OrEmpty, which steps in just for null.
  return sent.empty() ? otherwise : sent;
}

// The best first; equal ones keep their order.
wire::OrderedMap<wire::Text, int32_t> SortedByScore(
    const wire::OrderedMap<wire::Text, int32_t>& scores) {
  if (scores.IsNull()) return {};
  // Sorted in a vector and then put back into an ordered map, whose order the readers rely on.
  // Scores a:3, b:7, c:3 become b, a, c.
  std::vector<std::pair<wire::Text, int32_t>> entries(scores.begin(), scores.end());
  std::ranges::stable_sort(entries, std::greater(), &std::pair<wire::Text, int32_t>::second);
  return wire::OrderedMap<wire::Text, int32_t>(std::move(entries));
}

// Both kinds of ads have the same conditions.
bool Allows(const auto& rules, const UserData& player, wire::GameMode gameMode) {
  // The payer flag has to match exactly: rules for payers exclude the others, and rules for the
  // others exclude payers. The minimum experience itself is enough.
  return rules && rules->enabled && rules->forPayers == player.isPayer &&
         player.xp >= rules->minXP &&
         std::ranges::find(rules->allowedGameModes, gameMode) != rules->allowedGameModes.end();
}

// Levels count from 1 and the list from 0. With {1, 8, 16, 32, 64}, level 2 gives 8, while levels
// 0 and 6 give -1.
int EntryForLevel(const std::vector<int32_t>& levels, int level) {
  return level >= 1 && level <= std::ssize(levels) ? levels[level - 1] : -1;
}

std::string GiverOfFirst(const wire::List<wire::Text>& entries) {
  return entries.empty() ? std::string() : YrHelper::GetUntilOrEmpty(entries.front(), ":");
}

// An index outside the list changes nothing, so using a spin or roll that isn't there does no
// harm.
void RemoveAt(wire::List<wire::Text>& entries, int index) {
  if (index >= 0 && index < std::ssize(entries)) entries.erase(entries.begin() + index);
}

}  // namespace

// ReadAccount comes before the dice are worked out, because CalcReadyBasicDices puts the player's
// id into its preference keys. ReadRewards has to come before it too, since it fills `myDices` and
// `craftDices`.
UserData::UserData(const wire::UserPayload& payload) {
  ReadAccount(payload);
  ReadBalances(payload);
  ReadRewards(payload);
  ReadOffers(payload);
  ReadClub(payload);
  CalcReadyDiceCards(NewDiceInfoType::Basic);
  CalcReadyDiceCards(NewDiceInfoType::Craft);
  ReadCompetitions(payload);
}

// Goes through the same steps with a default payload, so lists that went through OrEmpty are empty
// here too, and the bets get their fallback.
UserData::UserData() : UserData(wire::UserPayload()) {}

// An experiment that the server did not send is false for every value, 0 included.
bool UserData::ExperimentIs(std::string_view experiment, int32_t value) const {
  const int32_t* current = experimentData.Get(experiment);
  return current && *current == value;
}

void UserData::ReadAccount(const wire::UserPayload& payload) {
  id = payload.userId;
  name = payload.name;
  avatarId = payload.avatarId;
  fbid = payload.fbid;
  countryCode = payload.countrCode;
  gameCode = payload.gameCode;
  nameUpdated = payload.nameUpdated;
  titanBadge = payload.titanBadge;
  ageInSeconds = payload.ageInSeconds;
  isPayer = payload.isPayer;
  totalSpend = payload.totalSpend;
  banned = payload.banned;
  banReason = payload.banReason;
  banLevel = payload.BanLevel;
  banTimeLeft = YRTime::UtcAfter(payload.BanTimeLeft);
  showBan = payload.ShowBan;
  updateApp = payload.updateApp;
  isVoiceChatOn = payload.isVoiceChatOn;
  dynamicLinkMode = payload.dynamicLinkMode;
  bypassSupportService = payload.bypassSupportService;
  activePacks = payload.activePacks;
  appReview = payload.appReview;
  appReviewFreqIndex = payload.appReviewFreqIndex;
  refundedPackages = OrEmpty(payload.refundedPackages);
  lobbyChatMutedUsers = OrEmpty(payload.lobbyChatMutedUsers);
  lobbyChatNotificationDisabled = payload.lobbyChatNotificationDisabled;

  experimentData = OrEmpty(payload.experimentData);
  isFirstLogin = ExperimentIs("FTUE", 1);
  canShowKillChestTutorial = ExperimentIs("KCT", 1);
  tournamentEnabled = ExperimentIs("MRT", 1);
  newMagicRollEnabled = ExperimentIs("NMR", 1);
  // Without this entry the default from the class stays.
  if (const int32_t* toasts = experimentData.Get("MOST")) maximumOnlineStatusToasts = *toasts;
  synergy = SortedByScore(payload.synergy);

  // A switch that is missing from the map counts as off.
  auto isOn = [&](std::string_view ad) {
    const bool* on = payload.multiAdsControl.Get(ad);
    return on && *on;
  };
  freeUndoAdsEnabled = isOn("FUAC");
  gemsRecoveryAdsEnabled = isOn("GRAC");
  inGameBannerAdsEnabled = isOn("IBAC");
  postGameAdsEnabled = isOn("PGAC");

  // Building a record also writes these two to the stored preferences, even when it is the default
  // one. They are kept there and not in this object.
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, payload.bypassFBAuth);
  YRPlayerPrefs::SetBool(Prefs::BypassFBMagicRoll, payload.bypassFBMagicRoll);
}

void UserData::ReadBalances(const wire::UserPayload& payload) {
  gold = payload.coins;
  gems = payload.gems;
  xp = payload.xp;
  xpMul = payload.xpMul;
  xpBoostTime = payload.xpMulExp;
  xpReward = payload.xpReward;
  adNum = payload.adNum;
  adRewardTimeLeft = static_cast<float>(payload.adRewardTimeLeft);
  vaultLevel = payload.vaultLevel;
  vaultCoins = payload.vaultCoins;
  vaultTimeLeft = static_cast<float>(payload.vaultTimeLeft);
  vaultNextAvailable = static_cast<float>(payload.vaultNextAvailable);
  vaultMinXp = payload.vaultMinXp;
  leagueMinXp = payload.leagueMinXp;
  leagueEnabled = payload.leagueEnabled;
  killBoosterMul = payload.killBoosterMul;
  goalBoosterMul = payload.goalBoosterMul;
  // Before and after start out equal; UpdateKillBoosterLeft then moves only the new count, and the
  // difference is what the last game used. The goal booster works the same way.
  oldKillBoosterLeft = newKillBoosterLeft = payload.killBoosterLeft;
  oldGoalBoosterLeft = newGoalBoosterLeft = payload.goalBoosterLeft;
  showWeeklyBooster = payload.showWeeklyBooster;
  shovels = payload.shovels;
  pickaxes = payload.pickaxes;
  miners = payload.miners;
  gemIslandData.maxGemMiningCap = payload.maxGemMiningCap;
  gemIslandData.fillRate = payload.gemIslandFillRate;
  gemIslandData.fillCount = payload.gemIslandFillCount;
  if (payload.gameStat) gameStat = *payload.gameStat;
  undoNotUsed = payload.undoNotUsed;
  freeUndoCount = payload.freeUndoCount;
}

void UserData::ReadRewards(const wire::UserPayload& payload) {
  // Used when the server sends no bets, so that there is something to choose from.
  availableBets = OrElse(payload.availableBets, {100, 500, 2000, 5000, 10000, 25000});
  teamUpBets = OrEmpty(payload.teamUpBets);
  privateBets = OrEmpty(payload.privateBets);
  showIncreasingBetOrder = payload.increasingBetOrder;
  dices = OrEmpty(payload.dices);
  diceSettings = OrEmpty(payload.diceSettings);
  myDices = OrEmpty(payload.diceData);
  activeDice = payload.activeDice;
  craftDices = OrEmpty(payload.craftDices);
  specialDices = OrEmpty(payload.specialDices);
  if (payload.chestData) chestData = *payload.chestData;
  magicChestCount = payload.magicChest;
  cardsCount = payload.cards;
  dailyBonusTime = static_cast<float>(payload.dbTimeLeft);
  // The same remaining time is kept twice: as seconds that count down, above, and as a point in
  // time here.
  nextBonusTime = YRTime::UtcAfter(payload.dbTimeLeft);
  killChestAutoTimeLeft = payload.killChestAutoTimeLeft;
  kcFixEnabled = payload.kcFixEnabled;
  spins = OrEmpty(payload.spins);
  magicRolls = OrEmpty(payload.magicRolls);
  magicRolledVal = OrElse(payload.magicRolledVal, {0, 0, 0});
}

void UserData::ReadOffers(const wire::UserPayload& payload) {
  storeItems = payload.storeItems;
  expGemShop = payload.expGemShop;
  expGoldShop = payload.expGoldShop;
  lobbyBtnsOrder = payload.lobbyBtnsOrder;
  lobbyTileLayout = payload.lobbyTileLayout;
  newbieOffer = payload.newbieOffer;
  // The offer carries a remaining time, which is fixed to a point in time at the moment of
  // reading.
  if (newbieOffer) newBieOfferExpiryTime = YRTime::UtcAfter(newbieOffer->duration);
  saleOffer = payload.saleOffer;
  if (saleOffer) saleOffer->duration += YRTime::UnixTimeNow();
  ramadanSaleOffer = payload.ramadanSaleOffer;
  if (ramadanSaleOffer) {
    // Converted to whole seconds before it is added: near present Unix times a float can only tell
    // apart steps of 128 seconds.
    ramadanSaleEnd = YRTime::UnixTimeNow() + static_cast<int64_t>(ramadanSaleOffer->duration);
  }
}

void UserData::ReadClub(const wire::UserPayload& payload) {
  clubData = payload.userClubData;
  clubCreationCost = payload.ClubCreationCost;
  clubMinXPReq = payload.ClubMinXPReq;
  clubMaxMembers = payload.ClubMaxMembers;
  clubRequestTimer = payload.ClubReqTimer;
  // The payload holds the seconds still to wait; the field holds the moment when they are over. A
  // value of 60 becomes one minute from now.
  requestTimer = YRTime::UnixTimeNow() + static_cast<int64_t>(payload.requestTimer);
  clubLeagueDuration = static_cast<float>(payload.ClubLeagueDuration);
  referralInstall = payload.referralInstall;
  referralCount = payload.referralCount;
  referralBonus = payload.referralBonus;
  installClaimed = payload.installClaimed;
}

void UserData::ReadCompetitions(const wire::UserPayload& payload) {
  tournStartTimeLeft = static_cast<float>(payload.tournStartTimeLeft);
  tournEndTimeLeft = static_cast<float>(payload.tournEndTimeLeft);
  tournInterval = static_cast<float>(payload.tournInterval);
  tournStartTimeDisplay = YRTime::UtcAfter(payload.tournStartTimeLeft);
  tournEndTimeDisplay = YRTime::UtcAfter(payload.tournEndTimeLeft);

  lbEventMinXp = payload.lbEventMinXP;
  bigBetMinXp = payload.bigBetMinXp;
  // Without an event id these fields keep their defaults, and the info stays null, so the next
  // block is skipped.
  if (!payload.lbEventId.empty()) {
    lbEventId = payload.lbEventId;
    lbEventStreak = payload.lbEventStreak;
    lbEventStreakLost = payload.lbEventStreakLost;
    lbEventInfo = payload.lbEventInfo;
  }
  if (lbEventInfo) {
    // Turns the bands of ranks in the event's reward into the form that is kept in `rankReward`.
    lbEventInfo->rankReward = wire::ExpandBands(lbEventInfo->eventReward);
    wire::LbTime& time = lbEventInfo->time.Make();
    // These too are durations that become points in time, so they hold only if worked out once,
    // right after reading.
    time.maxTime = YRTime::UtcAfter(time.maxDuration);
    time.playTime = YRTime::UtcAfter(time.playDuration);
  }

  activeSpecialEvents = OrEmpty(payload.activeSpecialEvents);
  specialEventData = OrEmpty(payload.specialEventData);
  specialEventLayout = payload.specialEventLayout;
  // Gives each active event a record, even when the server sent none. UpdateChestRewards only
  // looks records up and would drop the ammo of an event without one.
  for (const auto& [bundle, events] : activeSpecialEvents) {
    for (const wire::Text& event : events) specialEventData[event].Make();
  }
}

void UserData::GoOnFrom(UserData& before) {
  // Moves just the session part. The account fields of `before` are untouched by it and can still
  // be read below. What ReadAccount found for `isFirstLogin` is overwritten with the earlier
  // state.
  static_cast<PlayerSession&>(*this) = std::move(before);
  // The server tells these once, and the lobby may not have shown them yet.
  referralInstall |= before.referralInstall;
  // The larger count wins, so a new description that no longer mentions the friends doesn't lose
  // them.
  referralCount = std::max(referralCount, before.referralCount);
  // That ban has been shown.
  if (banLevel == before.banLevel) showBan = before.showBan;
}

// --- Questions ---

std::string UserData::GetNextSpinSnuid() const { return GiverOfFirst(spins); }

std::string UserData::GetNextMagicRollSnuid() const { return GiverOfFirst(magicRolls); }

// Both end levels are included: up to the start level the smallest capacity holds, from the end
// level on the largest. In between the table decides, and a level missing from it gets the
// smallest.
int UserData::GetStorageCap() const {
  auto& configs = The<ConfigManager>();
  int level = configs.GetLevelForXp(xp);
  const wire::MagicRollConfig& config = configs.GetMagicRollConfig();
  if (level <= config.startLevel) return config.minCap;
  if (level >= config.endLevel) return config.maxCap;
  const int32_t* capacity = config.capacity.Get(level);
  return capacity ? *capacity : config.minCap;
}

const wire::Sale* UserData::GetSale(wire::SaleType saleType) const {
  return saleOffer && saleOffer->saleType == saleType ? saleOffer.get() : nullptr;
}

// Not const, because the id, known only as the map's key, is written into the record before it is
// handed out. The result refers into this object, so don't keep it beyond the player or a change
// of `dices`.
const wire::DiceData& UserData::GetDiceDataById(const std::string& diceId) {
  auto* dice = dices.Get(diceId);
  if (!dice || !*dice) return emptyDice;
  (*dice)->id = diceId;
  return **dice;
}

const wire::DiceData& UserData::GetDiceByType(wire::GameMode gameMode, wire::RoomType roomType) {
  // Mode 2 with room type 1 is looked up as "2:1". A dice that is set but not in `dices` also ends
  // as `emptyDice`.
  const wire::Text* dice = diceSettings.Get(std::to_string(static_cast<int>(gameMode)) + ":" +
                                            std::to_string(static_cast<int>(roomType)));
  return dice ? GetDiceDataById(*dice) : emptyDice;
}

int UserData::GetDiceCountForLevel(int level) const {
  return EntryForLevel(diceLevelReqCount, level);
}

int UserData::GetDiceLevelCost(int level) const { return EntryForLevel(diceLevelCost, level); }

bool UserData::IsCraftDicePresent(std::string_view diceId) const {
  return std::ranges::any_of(craftDices, [&](const auto& owned) { return owned == diceId; });
}

std::vector<int32_t> UserData::GetClubOfferCount() const {
  const wire::List<int32_t>* packs = activePacks.Get("CBP");
  if (!packs) return {};
  // The entry -1 ends the list: {3, 5, -1, 7} gives 3 and 5. Without a -1 the whole list counts.
  return {packs->begin(), std::ranges::find(*packs, -1)};
}

// The chest is the position of the bet in the ascending list: with bets 100, 500 and 2000, the bet
// 500 gives 1. The result 0 stands for the lowest bet, but also for an unknown one or for missing
// rewards, so it can't tell these apart. SetTournConfig has to have filled the list.
int UserData::GetChestIDforBet(int64_t betAmount) const {
  auto found = std::ranges::find(availableTournamentBets, betAmount);
  bool hasRewards = tournamentConfig && !tournamentConfig->tournamentRewards.IsNull();
  if (!hasRewards || found == availableTournamentBets.end()) return 0;
  return static_cast<int>(found - availableTournamentBets.begin());
}

wire::OrderedMap<wire::Text, int32_t> UserData::GetTopRankSynergyList() const {
  if (synergy.IsNull()) return {};
  auto top = wire::OrderedMap<wire::Text, int32_t>::Empty();
  int differentScores = 0;
  const int32_t* last = nullptr;  // equal scores stand together
  for (const auto& [player, score] : synergy) {
    // Counts a score when it differs from the one before, which works because `synergy` is sorted.
    // With a limit of 2, the scores 9, 9, 7, 4 give the first three players: the 4 is the third
    // different score and ends the loop.
    if (!last || *last != score) ++differentScores;
    if (differentScores > maximumOnlineStatusToasts) break;
    last = &score;
    top[player] = score;
  }
  return top;
}

// Every condition has to hold: a positive experiment value, the server's switch, no purchase in
// this session, not a spectator, and the rules of the configuration. A missing experiment means no
// ads.
bool UserData::CanSeeBannerAds(wire::GameMode gameMode, bool isSpectator) const {
  const int32_t* experiment = experimentData.Get("IBA");
  return experiment && *experiment > 0 && inGameBannerAdsEnabled && !purchasedThisSession &&
         !isSpectator &&
         Allows(The<ConfigManager>().GetMultipleAdsRewardConfig().inGameBannerAds, *this, gameMode);
}

// The same chain as for banners with its own experiment, switch and rules, and without the
// question about spectators.
bool UserData::CanSeeGameEndInterstitialAds(wire::GameMode gameMode) const {
  const int32_t* experiment = experimentData.Get("PGE");
  return experiment && *experiment > 0 && postGameAdsEnabled && !purchasedThisSession &&
         Allows(The<ConfigManager>().GetMultipleAdsRewardConfig().postGameInterstitialAds, *this,
                gameMode);
}

// --- Changes ---

void UserData::Take(int64_t coins, int64_t units) {
  // Takes no more than is waiting, so a balance can't grow by coins that were not expected. With
  // 300 waiting, a wish for 500 moves 300 and leaves 0. After SetGold nothing is waiting, and a
  // late Take adds nothing twice.
  auto move = [](int64_t wanted, int64_t& waiting, int64_t& balance) {
    int64_t taken = std::min(wanted, waiting);
    waiting -= taken;
    balance += taken;
  };
  move(coins, goldToTake, gold);
  move(units, gemsToTake, gems);
}

void UserData::UseSpin(int index) { RemoveAt(spins, index); }

void UserData::UseMagicRoll(int index) { RemoveAt(magicRolls, index); }

void UserData::AddDice(const std::string& diceId, int count) {
  wire::Box<wire::DiceData>& dice = dices[diceId];
  // The lookup has just made an entry without data if the dice was new; it starts at level 1.
  if (!dice) dice = wire::DiceData{.level = 1};
  dice->id = diceId;
  dice->count += count;
}

void UserData::AddNewDice(const std::string& diceId, int faceId, int count) {
  // Leaves before the lookup below, which would otherwise add an entry for the dice.
  if (faceId < 1 || faceId > wire::DiceValue::kFaces) return;
  int64_t& packed = myDices[diceId];
  wire::DiceValue value(packed);
  value.Add(faceId, count);
  // `packed` refers into the map, so this line is what stores the change; `value` is only a
  // working copy.
  packed = value.Packed();
  // Each new face is a card of the dice as well, towards its next level.
  if (count > 0) AddDice(diceId, count);
}

void UserData::SetFaces(const wire::OrderedMap<wire::Text, int64_t>& faces) {
  if (faces.IsNull()) return;
  for (const auto& [dice, packed] : faces) {
    // The old counts are taken before the loop, since AddNewDice changes `myDices` as it goes. If
    // a face goes from 2 copies to 5, it is called with 3, and the older dice gets 3 cards. A
    // falling count takes copies away but no cards.
    wire::DiceValue before(myDices[dice]), now(packed);
    // The cards that came with new ones are told by nobody else.
    for (int face = 1; face <= wire::DiceValue::kFaces; ++face) {
      AddNewDice(dice, face, now.Copies(face) - before.Copies(face));
    }
  }
  // The server's numbers have the last word over what AddNewDice worked out, and dice missing from
  // them disappear. The lists of ready dice are not renewed here; call CalcReadyDiceCards
  // afterwards.
  myDices = faces;
}

// Also drops a reward that is still pending, so show it first. The history and the points of the
// last game stay.
void UserData::ResetLbEventData() {
  lbEventStreak = 0;
  lbEventStreakLost = false;
  lbEventEndUpdate = false;
  lbEventInfo = nullptr;
  lbEventPendingReward = nullptr;
  lbEventId.clear();
}

void UserData::UpdateChestRewards(const wire::List<wire::Box<wire::ChestRewardData>>& rewards) {
  using enum wire::GameCurrencyType;
  for (const auto& reward : rewards) {
    if (!reward) continue;
    int count = reward->count;
    switch (reward->type) {
      case Gold:
        gold += count;
        break;
      case Gem:
        gems += count;
        break;
      case ItemDice:
        // Changes `myDices`, so the lists of ready dice have to be worked out again after such a
        // reward.
        AddNewDice(reward->diceId, reward->faceId, count);
        break;
      case Miner:
        miners += count;
        break;
      case Shovel:
        shovels += count;
        break;
      case Pickaxe:
        pickaxes += count;
        break;
      case ClubPoints:
        // Outside a club there is nowhere to put the points, and they are dropped.
        if (clubData) clubData->clubPoints += count;
        break;
      case SpecialEventPrimaryAmmo:
        // Get adds nothing, so ammo for an event without an entry is dropped.
        if (auto* event = specialEventData.Get(reward->specialEventId)) {
          event->Make().primaryAmmo += count;
        }
        break;
      default:
        break;
    }
  }
}

void UserData::AddXpBoost(int64_t seconds) {
  // The multiplier is set and not multiplied, so a second boost only adds time: 600 seconds left
  // and 300 more make 900 at the same multiplier.
  xpMul = kBoosterMul;
  xpBoostTime += static_cast<float>(seconds);
}

// The chest rewards and the reward's own coins and gems are added up; neither replaces the other.
// A special dice is entered only once, however often it is won.
void UserData::UpdateSpecialReward(const wire::Box<wire::SpecialReward>& reward) {
  if (!reward) return;
  UpdateChestRewards(reward->chestRewards);
  if (reward->booster > 0) AddXpBoost(reward->booster);
  if (reward->coins > 0) gold += reward->coins;
  if (reward->gems > 0) gems += reward->gems;
  bool isNew = !reward->diceID.empty() && !std::ranges::count(specialDices, reward->diceID);
  if (isNew) specialDices.push_back(reward->diceID);
}

void UserData::UpdateRankRewards(const wire::List<wire::Box<wire::RankReward>>& rewards) {
  for (const auto& reward : rewards) {
    if (!reward) continue;
    if (reward->type == wire::GameCurrencyType::Gold) gold += reward->count;
    if (reward->type == wire::GameCurrencyType::Gem) gems += reward->count;
    if (reward->type == wire::GameCurrencyType::Boost) AddXpBoost(reward->count);
  }
}

void UserData::UpdateSecondaryAmmo(const wire::OrderedMap<wire::Text, int32_t>& ammo) {
  // Makes a record for an event that has none yet, unlike the primary ammo of chest rewards, which
  // needs one.
  for (const auto& [event, count] : ammo) specialEventData[event].Make().secondaryAmmo += count;
}

bool UserData::SetTournConfig() {
  const wire::TournamentConfig* config = The<ConfigManager>().GetTournamentConfig();
  tournamentConfig = config ? wire::Box(*config) : nullptr;
  // On false the list of bets stays as it was. GetChestIDforBet therefore checks the rewards for
  // itself.
  if (!config || config->tournamentRewards.IsNull()) return false;
  availableTournamentBets.clear();
  for (const auto& [bet, reward] : config->tournamentRewards) {
    availableTournamentBets.push_back(bet);
  }
  // The bets come in the order of the document; GetChestIDforBet needs them ascending, since it
  // answers with the position.
  std::ranges::sort(availableTournamentBets);
  return true;
}

void UserData::CalcReadyDiceCards(NewDiceInfoType type) {
  // Without any faces both lists are emptied, whichever type was asked for. Otherwise only the
  // list of the given type is renewed, so a change that concerns both needs two calls.
  if (myDices.empty()) {
    readyBasicDices = wire::List<wire::Text>::Empty();
    readyCraftDices = wire::List<wire::Text>::Empty();
  } else if (type == NewDiceInfoType::Basic) {
    CalcReadyBasicDices();
  } else if (type == NewDiceInfoType::Craft) {
    CalcReadyCraftDices();
  }
}

void UserData::CalcReadyBasicDices() {
  readyBasicDices = wire::List<wire::Text>::Empty();
  for (const auto& [dice, packed] : myDices) {
    wire::DiceValue value(packed);
    // Only ever switched on here: once a collected dice was seen, the flag stays for the life of
    // this record.
    if (value.IsCollected()) isDiceCollectedBefore = true;
    if (!value.IsReadyToCollect()) continue;
    readyBasicDices.push_back(dice);
    // The key holds the dice and the player's id, so that two players on one device keep separate
    // marks.
    YRPlayerPrefs::SetBool(Prefs::NewBasicDiceCard + dice + "::" + id, true);
  }
}

void UserData::CalcReadyCraftDices() {
  readyCraftDices = wire::List<wire::Text>::Empty();
  const wire::DiceCollectionConfig& config = The<ConfigManager>().GetDiceCollectionConfig();
  for (const auto& [dice, info] : config.craftDices) {
    // A craft dice that the player already owns is not offered again, which is why `craftDices`
    // has to be current.
    if (!info || IsCraftDicePresent(dice)) continue;
    const int64_t* base = myDices.Get(info->baseDice);
    const auto* options = config.craft.Get(info->baseDice);
    if (!base || !options) continue;
    // The options are listed by base dice; this finds the one that leads to this craft dice.
    auto option = std::ranges::find(*options, dice, &wire::CraftOptions::craftDiceId);
    // The sets have to exceed the option's count: with a count of 2, two sets are not enough and
    // three are.
    if (option != options->end() && wire::DiceValue(*base).Sets() > option->count) {
      readyCraftDices.push_back(dice);
    }
  }
}

}  // namespace game
