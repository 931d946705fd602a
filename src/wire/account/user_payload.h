/*
 * Defines the single record that carries the player's state at login and pairs its members with
 * short keys. Plain values sit directly in it, while larger groups such as statistics, quests and
 * season results are records of their own, mostly held in a Box, a list or a map. Some members
 * only make sense together: activeSpecialEvents yields the ids that index specialEventData, and
 * BanTimeLeft belongs to BanLevel. The record has no logic, so units, ranges and sentinels are
 * kept by the code that fills and reads it.
 */
#pragma once

#include "wire/account/player_progress.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/lb_event.h"
#include "wire/competitions/leagues.h"
#include "wire/competitions/season_results.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/offers.h"
#include "wire/social/club_donation.h"
#include "wire/social/membership.h"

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
  // Like the other times left, it does not count down by itself: 3600 read ten minutes after the
  // arrival means 3000 seconds remain, so the moment of arrival must be known too.
  int32_t dbTimeLeft = 0;  // to the next daily pick
  Box<GameStat> gameStat;
  List<int32_t> availableBets;            // coins
  // The key is the plain number of a ConfigType, because the map is declared with int32_t keys.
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
  // Starts at 0, not 1, so the default is not a neutral factor. The same holds for killBoosterMul
  // and goalBoosterMul.
  int32_t xpMul = 0;
  float xpMulExp = 0;  // left of the experience boost
  // The badge of the player; the one inside leagueResult tells whether the finished season earned
  // it. Both use the key TB, which does not clash because they belong to different records.
  int32_t titanBadge = 0;
  int32_t adNum = 0;  // rewarded ads watched in this window
  int32_t adRewardTimeLeft = 0;
  int32_t vaultTimeLeft = 0;
  int64_t vaultNextAvailable = 0;  // seconds
  // Separate from BanLevel further down, which concerns the chat alone.
  bool banned = false;
  Text banReason;
  int32_t updateApp = 0;  // 0 none, 1 optional, 2 required
  int32_t xpReward = 0;   // up to here level rewards were claimed
  Box<QuestData> questData;
  // An entry does not prove ownership, since a DiceData with level 0 stands for a dice that is not
  // owned.
  OrderedMap<Text, Box<DiceData>> dices;  // by dice id
  // A lookup needs both parts joined by the colon in this order; neither the mode nor the room
  // type is a key alone.
  OrderedMap<Text, Text> diceSettings;    // dice id by "mode:room type"
  OrderedMap<Text, Text> gameBuddy;       // "user id:name:avatar id" by social-network id
  bool referralInstall = false;
  int32_t referralCount = 0;
  int32_t referralBonus = 0;
  bool installClaimed = false;
  Box<ChestData> chestData;
  // Six counters of 10 bits take 60 bits, which is why the value is an int64_t. Each counter holds
  // at most 1023; one more would carry into its neighbour. For example, 1025 is 1024 + 1, so the
  // lowest two counters are both 1.
  OrderedMap<Text, int64_t> diceData;  // six face counters of 10 bits by dice id
  List<Box<DonationsReceived>> donationReceived;
  Text activeDice;
  List<Text> craftDices;
  List<Text> specialDices;
  Box<TournamentConfig> tournamentConfig;
  // The numbers skip 4, so they cannot serve as positions in a table of five buttons. They also
  // differ from those of lobbyTileLayout, where 1 is the league and not team-up.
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
  // The full interval between two requests, whereas requestTimer is what remains of the current
  // one. With 28800 here and 600 there, the next request is ten minutes away.
  int64_t ClubReqTimer = 0;                     // seconds between requests for donations
  float requestTimer = 0;                       // seconds to the next such request
  OrderedMap<Text, int32_t> experimentData;     // switches of running experiments
  // The -1 closes the list and is not a pack: 2, 5, -1 names two packs. Code that walks the list
  // has to stop there rather than count the entry.
  OrderedMap<Text, List<int32_t>> activePacks;  // "CBP": club offers, ended by -1
  // A float because the rate can be below one: 0.5 gives a gem every two minutes, or 30 in an
  // hour.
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
  // BanTimeLeft matters for levels 1 and 2 only, as level 3 has no end. The default 0 is none of
  // the three levels.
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
  // Held by value and not in a Box, so both of its lists exist in every payload, if only empty.
  StoreItemList storeItems;
  int32_t lbEventMinXP = 0;
  bool undoNotUsed = false;
  List<Box<BigBetInfo>> bigBetConfig;
  int32_t bigBetMinXp = 0;
  int64_t ClubLeagueDuration = 0;
  Box<RamadanSale> ramadanSaleOffer;
  // One member serves both sales, and its saleType tells which one it is. Its duration is a whole
  // number, while those of the Ramadan and newbie offers are floats.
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
  // The first step of a lookup: the bundle id gives a list of event ids, and each of those is a
  // key for specialEventData. A bundle can therefore serve several events.
  OrderedMap<Text, List<Text>> activeSpecialEvents;              // event ids by bundle id
  int32_t specialEventLayout = 0;                                // 1 tile, 2 icon
  // The points in an entry are measured against levelHP of the event, whose values count from the
  // start. With levels at 100 and 250, 120 points complete the first level and leave 130 to the
  // second.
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
  // These switches are bools, while those in experimentData are numbers and can hold more than on
  // and off.
  OrderedMap<Text, bool> multiAdsControl;  // switches by kind of ad
  bool bypassFBAuth = false;
  bool bypassFBMagicRoll = false;

  // The entries follow the order of the members above, which makes a missing one easy to spot. A
  // new member needs an entry here as well, with a key not yet in this list. Keys may recur in
  // nested records: GP is gamesPlayed in GameStat and goalTypePlayed in the LbEventStat inside it.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userId>("UI"),
      Field<&T::name>("NM"),
      Field<&T::fbid>("FBID"),
      Field<&T::coins>("CO"),
      Field<&T::gems>("GM"),
      Field<&T::xp>("XP"),
      Field<&T::gameCode>("GC"),
      Field<&T::dbTimeLeft>("DB"),
      Field<&T::gameStat>("GS"),
      Field<&T::availableBets>("AB"),
      Field<&T::versions>("CV"),
      Field<&T::spins>("SP"),
      Field<&T::nameUpdated>("NU"),
      Field<&T::vaultLevel>("VL"),
      Field<&T::vaultCoins>("VC"),
      Field<&T::avatarId>("AV"),
      Field<&T::countrCode>("CC"),
      Field<&T::leagueTimeLeft>("LTL"),
      Field<&T::league>("LG"),
      Field<&T::magicChest>("MC"),
      Field<&T::cards>("CB"),
      Field<&T::leagueResult>("LR"),
      Field<&T::xpMul>("XPM"),
      Field<&T::xpMulExp>("XPMEX"),
      Field<&T::titanBadge>("TB"),
      Field<&T::adNum>("AN"),
      Field<&T::adRewardTimeLeft>("ARTL"),
      Field<&T::vaultTimeLeft>("VTL"),
      Field<&T::vaultNextAvailable>("VTNA"),
      Field<&T::banned>("BN"),
      Field<&T::banReason>("BNR"),
      Field<&T::updateApp>("UP"),
      Field<&T::xpReward>("XPR"),
      Field<&T::questData>("QS"),
      Field<&T::dices>("DC"),
      Field<&T::diceSettings>("DS"),
      Field<&T::gameBuddy>("GB"),
      Field<&T::referralInstall>("RI"),
      Field<&T::referralCount>("RC"),
      Field<&T::referralBonus>("RB"),
      Field<&T::installClaimed>("IC"),
      Field<&T::chestData>("CD"),
      Field<&T::diceData>("DD"),
      Field<&T::donationReceived>("DR"),
      Field<&T::activeDice>("AD"),
      Field<&T::craftDices>("CRD"),
      Field<&T::specialDices>("SPD"),
      Field<&T::tournamentConfig>("TC"),
      Field<&T::lobbyBtnsOrder>("LB"),
      Field<&T::tournStartTimeLeft>("TSTL"),
      Field<&T::tournEndTimeLeft>("TETL"),
      Field<&T::tournInterval>("TIN"),
      Field<&T::teamUpBets>("ATB"),
      Field<&T::privateBets>("APB"),
      Field<&T::tournamentsWon>("TW"),
      Field<&T::userClubData>("UCD"),
      Field<&T::ClubCreationCost>("CCC"),
      Field<&T::ClubMaxMembers>("MAXM"),
      Field<&T::ClubMinXPReq>("MINX"),
      Field<&T::ClubReqTimer>("CRT"),
      Field<&T::requestTimer>("RT"),
      Field<&T::experimentData>("EXP"),
      Field<&T::activePacks>("AP"),
      Field<&T::gemIslandFillRate>("FR"),
      Field<&T::gemIslandFillCount>("FC"),
      Field<&T::maxGemMiningCap>("MGMC"),
      Field<&T::shovels>("SHO"),
      Field<&T::miners>("MIN"),
      Field<&T::pickaxes>("PIX"),
      Field<&T::killBoosterMul>("KBM"),
      Field<&T::goalBoosterMul>("GBM"),
      Field<&T::killBoosterLeft>("KBL"),
      Field<&T::goalBoosterLeft>("GBL"),
      Field<&T::clubLeagueResult>("CLR"),
      Field<&T::showWeeklyBooster>("SWB"),
      Field<&T::BanLevel>("BL"),
      Field<&T::BanTimeLeft>("BTL"),
      Field<&T::ShowBan>("SB"),
      Field<&T::lbEventId>("LID"),
      Field<&T::lbEventInfo>("LEI"),
      Field<&T::lbRankReward>("LRR"),
      Field<&T::magicRolls>("MR"),
      Field<&T::magicRolledVal>("MRV"),
      Field<&T::lbEventStreak>("LES"),
      Field<&T::lbEventStreakLost>("LEL"),
      Field<&T::storeItems>("PRC"),
      Field<&T::lbEventMinXP>("LBXP"),
      Field<&T::undoNotUsed>("UNU"),
      Field<&T::bigBetConfig>("BB"),
      Field<&T::bigBetMinXp>("BBXP"),
      Field<&T::ClubLeagueDuration>("CLD"),
      Field<&T::ramadanSaleOffer>("RSO"),
      Field<&T::saleOffer>("SALE"),
      Field<&T::increasingBetOrder>("IBO"),
      Field<&T::expGemShop>("EGMS"),
      Field<&T::expGoldShop>("EGLS"),
      Field<&T::leagueMilestone>("LGM"),
      Field<&T::lobbyTileLayout>("LTLY"),
      Field<&T::leagueRank>("LGR"),
      Field<&T::lobbyChatMutedUsers>("LMF"),
      Field<&T::lobbyChatNotificationDisabled>("LND"),
      Field<&T::isVoiceChatOn>("VCO"),
      Field<&T::newbieOffer>("NBO"),
      Field<&T::leagueMinXp>("LGMXP"),
      Field<&T::vaultMinXp>("VMXP"),
      Field<&T::ageInSeconds>("AGE"),
      Field<&T::leagueEnabled>("LGE"),
      Field<&T::activeSpecialEvents>("ASE"),
      Field<&T::specialEventLayout>("SEL"),
      Field<&T::specialEventData>("SED"),
      Field<&T::appReview>("APR"),
      Field<&T::appReviewFreqIndex>("APRF"),
      Field<&T::refundedPackages>("RFP"),
      Field<&T::synergy>("SNG"),
      Field<&T::killChestAutoTimeLeft>("KCAA"),
      Field<&T::kcFixEnabled>("KCFE"),
      Field<&T::dynamicLinkMode>("DYL"),
      Field<&T::isPayer>("PYR"),
      Field<&T::bypassSupportService>("BHP"),
      Field<&T::totalSpend>("TSP"),
      Field<&T::freeUndoCount>("FUC"),
      Field<&T::multiAdsControl>("MADC"),
      Field<&T::bypassFBAuth>("BFB"),
      Field<&T::bypassFBMagicRoll>("BMR"));
};
using UserPayloadMessage = Message<UserPayload>;

using UserPayloadRecords = Records<UserPayload, UserPayloadMessage>;

}  // namespace wire
