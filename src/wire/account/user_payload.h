#pragma once

#include "wire/account/offers.h"
#include "wire/account/player_progress.h"
#include "wire/account/season_results.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/lb_event.h"
#include "wire/competitions/leagues.h"
#include "wire/competitions/tournament.h"
#include "wire/social/club.h"
#include "wire/social/club_donation.h"

namespace wire {

// Everything about the player at login. Times left are in seconds from the arrival.
struct UserPayload {
  Text userId;
  Text name;
  Text fbid;
  int64_t coins = 0;
  int64_t gems = 0;
  int32_t xp = 0;
  Text gameCode;
  int32_t dbTimeLeft = 0;  // to the next daily pick
  Box<GameStat> gameStat;
  List<int32_t> availableBets;            // coins
  OrderedMap<int32_t, int32_t> versions;  // by ConfigType
  List<Text> spins;                       // ids; each spin uses one up
  bool nameUpdated = false;               // the one change of name is spent
  int32_t vaultLevel = 0;
  int32_t vaultCoins = 0;
  Text avatarId;
  Text countrCode;
  float leagueTimeLeft = 0;
  League league = League::None;
  int32_t magicChest = 0;
  int32_t cards = 0;
  Box<LeagueResult> leagueResult;
  int32_t xpMul = 0;
  float xpMulExp = 0;  // left of the experience boost
  int32_t titanBadge = 0;
  int32_t adNum = 0;  // rewarded ads watched in this window
  int32_t adRewardTimeLeft = 0;
  int32_t vaultTimeLeft = 0;
  int64_t vaultNextAvailable = 0;  // seconds
  bool banned = false;
  Text banReason;
  int32_t updateApp = 0;  // 0 none, 1 optional, 2 required
  int32_t xpReward = 0;   // up to here level rewards were claimed
  Box<QuestData> questData;
  OrderedMap<Text, Box<DiceData>> dices;  // by dice id
  OrderedMap<Text, Text> diceSettings;    // dice id by "mode:room type"
  OrderedMap<Text, Text> gameBuddy;       // "user id:name:avatar id" by social-network id
  bool referralInstall = false;
  int32_t referralCount = 0;
  int32_t referralBonus = 0;
  bool installClaimed = false;
  Box<ChestData> chestData;
  OrderedMap<Text, int64_t> diceData;  // six face counters of 10 bits by dice id
  List<Box<DonationsReceived>> donationReceived;
  Text activeDice;
  List<Text> craftDices;
  List<Text> specialDices;
  Box<TournamentConfig> tournamentConfig;
  List<int32_t> lobbyBtnsOrder;  // 0 four players, 1 team-up, 2 private, 3 offline, 5 Snakes
  int32_t tournStartTimeLeft = 0;
  int32_t tournEndTimeLeft = 0;
  int32_t tournInterval = 0;
  List<int32_t> teamUpBets;
  List<int32_t> privateBets;
  int32_t tournamentsWon = 0;
  Box<UserClubData> userClubData;
  int32_t ClubCreationCost = 0;  // gems
  int32_t ClubMaxMembers = 0;
  int32_t ClubMinXPReq = 0;
  int64_t ClubReqTimer = 0;                     // seconds between requests for donations
  float requestTimer = 0;                       // seconds to the next such request
  OrderedMap<Text, int32_t> experimentData;     // switches of running experiments
  OrderedMap<Text, List<int32_t>> activePacks;  // "CBP": club offers, ended by -1
  float gemIslandFillRate = 0;                  // gems a minute
  float gemIslandFillCount = 0;
  int32_t maxGemMiningCap = 0;
  int32_t shovels = 0;
  int32_t miners = 0;
  int32_t pickaxes = 0;
  int32_t killBoosterMul = 0;
  int32_t goalBoosterMul = 0;
  int32_t killBoosterLeft = 0;  // kills that still count more
  int32_t goalBoosterLeft = 0;  // goals that still count more
  Box<ClubLeagueResult> clubLeagueResult;
  bool showWeeklyBooster = false;
  int32_t BanLevel = 0;  // of the chat: 1 and 2 for a time, 3 for ever
  int32_t BanTimeLeft = 0;
  bool ShowBan = false;
  Text lbEventId;
  Box<LbEvent> lbEventInfo;
  Box<LbEventRewardAck> lbRankReward;
  List<Text> magicRolls;
  List<int32_t> magicRolledVal;
  int32_t lbEventStreak = 0;
  bool lbEventStreakLost = false;
  StoreItemList storeItems;
  int32_t lbEventMinXP = 0;
  bool undoNotUsed = false;
  List<Box<BigBetInfo>> bigBetConfig;
  int32_t bigBetMinXp = 0;
  int64_t ClubLeagueDuration = 0;
  Box<RamadanSale> ramadanSaleOffer;
  Box<Sale> saleOffer;
  int32_t increasingBetOrder = 0;  // 1: games start with the first bet, not the last one used
  Text expGemShop;                 // names of the stores to show, when set
  Text expGoldShop;
  int32_t leagueMilestone = 0;
  List<int32_t> lobbyTileLayout;  // 0 club league, 1 league, 2 vault
  int32_t leagueRank = 0;
  List<Text> lobbyChatMutedUsers;
  bool lobbyChatNotificationDisabled = false;
  bool isVoiceChatOn = false;
  Box<NewbieOffer> newbieOffer;
  int32_t leagueMinXp = 0;
  int32_t vaultMinXp = 0;
  int32_t ageInSeconds = 0;
  bool leagueEnabled = false;
  OrderedMap<Text, List<Text>> activeSpecialEvents;              // event ids by bundle id
  int32_t specialEventLayout = 0;                                // 1 tile, 2 icon
  OrderedMap<Text, Box<SpecialEventUserData>> specialEventData;  // by event id
  Box<AppReview> appReview;
  int32_t appReviewFreqIndex = 0;
  List<Text> refundedPackages;
  OrderedMap<Text, int32_t> synergy;  // by social-network id
  float killChestAutoTimeLeft = 0;
  bool kcFixEnabled = false;
  int32_t dynamicLinkMode = 0;  // which service shortens shared links; beyond 1 none
  bool isPayer = false;
  bool bypassSupportService = false;
  float totalSpend = 0;
  int32_t freeUndoCount = 0;
  OrderedMap<Text, bool> multiAdsControl;  // switches by kind of ad
  bool bypassFBAuth = false;
  bool bypassFBMagicRoll = false;

  static constexpr auto wire = Fields(
      Field<&UserPayload::userId>("UI"),
      Field<&UserPayload::name>("NM"),
      Field<&UserPayload::fbid>("FBID"),
      Field<&UserPayload::coins>("CO"),
      Field<&UserPayload::gems>("GM"),
      Field<&UserPayload::xp>("XP"),
      Field<&UserPayload::gameCode>("GC"),
      Field<&UserPayload::dbTimeLeft>("DB"),
      Field<&UserPayload::gameStat>("GS"),
      Field<&UserPayload::availableBets>("AB"),
      Field<&UserPayload::versions>("CV"),
      Field<&UserPayload::spins>("SP"),
      Field<&UserPayload::nameUpdated>("NU"),
      Field<&UserPayload::vaultLevel>("VL"),
      Field<&UserPayload::vaultCoins>("VC"),
      Field<&UserPayload::avatarId>("AV"),
      Field<&UserPayload::countrCode>("CC"),
      Field<&UserPayload::leagueTimeLeft>("LTL"),
      Field<&UserPayload::league>("LG"),
      Field<&UserPayload::magicChest>("MC"),
      Field<&UserPayload::cards>("CB"),
      Field<&UserPayload::leagueResult>("LR"),
      Field<&UserPayload::xpMul>("XPM"),
      Field<&UserPayload::xpMulExp>("XPMEX"),
      Field<&UserPayload::titanBadge>("TB"),
      Field<&UserPayload::adNum>("AN"),
      Field<&UserPayload::adRewardTimeLeft>("ARTL"),
      Field<&UserPayload::vaultTimeLeft>("VTL"),
      Field<&UserPayload::vaultNextAvailable>("VTNA"),
      Field<&UserPayload::banned>("BN"),
      Field<&UserPayload::banReason>("BNR"),
      Field<&UserPayload::updateApp>("UP"),
      Field<&UserPayload::xpReward>("XPR"),
      Field<&UserPayload::questData>("QS"),
      Field<&UserPayload::dices>("DC"),
      Field<&UserPayload::diceSettings>("DS"),
      Field<&UserPayload::gameBuddy>("GB"),
      Field<&UserPayload::referralInstall>("RI"),
      Field<&UserPayload::referralCount>("RC"),
      Field<&UserPayload::referralBonus>("RB"),
      Field<&UserPayload::installClaimed>("IC"),
      Field<&UserPayload::chestData>("CD"),
      Field<&UserPayload::diceData>("DD"),
      Field<&UserPayload::donationReceived>("DR"),
      Field<&UserPayload::activeDice>("AD"),
      Field<&UserPayload::craftDices>("CRD"),
      Field<&UserPayload::specialDices>("SPD"),
      Field<&UserPayload::tournamentConfig>("TC"),
      Field<&UserPayload::lobbyBtnsOrder>("LB"),
      Field<&UserPayload::tournStartTimeLeft>("TSTL"),
      Field<&UserPayload::tournEndTimeLeft>("TETL"),
      Field<&UserPayload::tournInterval>("TIN"),
      Field<&UserPayload::teamUpBets>("ATB"),
      Field<&UserPayload::privateBets>("APB"),
      Field<&UserPayload::tournamentsWon>("TW"),
      Field<&UserPayload::userClubData>("UCD"),
      Field<&UserPayload::ClubCreationCost>("CCC"),
      Field<&UserPayload::ClubMaxMembers>("MAXM"),
      Field<&UserPayload::ClubMinXPReq>("MINX"),
      Field<&UserPayload::ClubReqTimer>("CRT"),
      Field<&UserPayload::requestTimer>("RT"),
      Field<&UserPayload::experimentData>("EXP"),
      Field<&UserPayload::activePacks>("AP"),
      Field<&UserPayload::gemIslandFillRate>("FR"),
      Field<&UserPayload::gemIslandFillCount>("FC"),
      Field<&UserPayload::maxGemMiningCap>("MGMC"),
      Field<&UserPayload::shovels>("SHO"),
      Field<&UserPayload::miners>("MIN"),
      Field<&UserPayload::pickaxes>("PIX"),
      Field<&UserPayload::killBoosterMul>("KBM"),
      Field<&UserPayload::goalBoosterMul>("GBM"),
      Field<&UserPayload::killBoosterLeft>("KBL"),
      Field<&UserPayload::goalBoosterLeft>("GBL"),
      Field<&UserPayload::clubLeagueResult>("CLR"),
      Field<&UserPayload::showWeeklyBooster>("SWB"),
      Field<&UserPayload::BanLevel>("BL"),
      Field<&UserPayload::BanTimeLeft>("BTL"),
      Field<&UserPayload::ShowBan>("SB"),
      Field<&UserPayload::lbEventId>("LID"),
      Field<&UserPayload::lbEventInfo>("LEI"),
      Field<&UserPayload::lbRankReward>("LRR"),
      Field<&UserPayload::magicRolls>("MR"),
      Field<&UserPayload::magicRolledVal>("MRV"),
      Field<&UserPayload::lbEventStreak>("LES"),
      Field<&UserPayload::lbEventStreakLost>("LEL"),
      Field<&UserPayload::storeItems>("PRC"),
      Field<&UserPayload::lbEventMinXP>("LBXP"),
      Field<&UserPayload::undoNotUsed>("UNU"),
      Field<&UserPayload::bigBetConfig>("BB"),
      Field<&UserPayload::bigBetMinXp>("BBXP"),
      Field<&UserPayload::ClubLeagueDuration>("CLD"),
      Field<&UserPayload::ramadanSaleOffer>("RSO"),
      Field<&UserPayload::saleOffer>("SALE"),
      Field<&UserPayload::increasingBetOrder>("IBO"),
      Field<&UserPayload::expGemShop>("EGMS"),
      Field<&UserPayload::expGoldShop>("EGLS"),
      Field<&UserPayload::leagueMilestone>("LGM"),
      Field<&UserPayload::lobbyTileLayout>("LTLY"),
      Field<&UserPayload::leagueRank>("LGR"),
      Field<&UserPayload::lobbyChatMutedUsers>("LMF"),
      Field<&UserPayload::lobbyChatNotificationDisabled>("LND"),
      Field<&UserPayload::isVoiceChatOn>("VCO"),
      Field<&UserPayload::newbieOffer>("NBO"),
      Field<&UserPayload::leagueMinXp>("LGMXP"),
      Field<&UserPayload::vaultMinXp>("VMXP"),
      Field<&UserPayload::ageInSeconds>("AGE"),
      Field<&UserPayload::leagueEnabled>("LGE"),
      Field<&UserPayload::activeSpecialEvents>("ASE"),
      Field<&UserPayload::specialEventLayout>("SEL"),
      Field<&UserPayload::specialEventData>("SED"),
      Field<&UserPayload::appReview>("APR"),
      Field<&UserPayload::appReviewFreqIndex>("APRF"),
      Field<&UserPayload::refundedPackages>("RFP"),
      Field<&UserPayload::synergy>("SNG"),
      Field<&UserPayload::killChestAutoTimeLeft>("KCAA"),
      Field<&UserPayload::kcFixEnabled>("KCFE"),
      Field<&UserPayload::dynamicLinkMode>("DYL"),
      Field<&UserPayload::isPayer>("PYR"),
      Field<&UserPayload::bypassSupportService>("BHP"),
      Field<&UserPayload::totalSpend>("TSP"),
      Field<&UserPayload::freeUndoCount>("FUC"),
      Field<&UserPayload::multiAdsControl>("MADC"),
      Field<&UserPayload::bypassFBAuth>("BFB"),
      Field<&UserPayload::bypassFBMagicRoll>("BMR"));
};
using UserPayloadMessage = Message<UserPayload>;

using UserPayloadRecords = Records<UserPayload, UserPayloadMessage>;

}  // namespace wire
