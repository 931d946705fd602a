#pragma once

#include <cstdint>
#include <string>

#include "foundation/event_data.h"
#include "wire/types.h"

// What the events of the bus carry, with the names that carry it. Records are only lent for the
// length of the raise: a listener that wants to keep one copies it. A record or list can be none.

namespace wire {
struct AdRewardAck;
struct ChestRewardData;
struct ClubChatMessage;
struct ClubData;
struct ClubJoinRequests;
struct GameEndAdRewardAck;
struct LbEventMember;
struct LbEventRewardAck;
struct MemberData;
struct NewbiePurchaseReward;
struct SpecialEventRewardAck;
struct VaultRewardAck;
enum class ChatType : int32_t;
enum class GameCurrencyType : int32_t;
enum class WinType : int32_t;
}  // namespace wire

namespace game {

using namespace engine;

// --- Clubs and friends ---

// "more-options"
struct EventSendClubMemberOption {
  int designation = 0;
  Vec2 screenPos;
  std::string userID;
  int cp = 0;
};

// "update-friend-scroll-item"
struct EventSendFriendClubStatusData {
  std::string fbid;
  std::string clubName;
  int badgeID = 0;
  int designation = 0;
  int level = 0;
};

// "send-clubdata-list", "search-club"
struct EventSendClubListData {
  const wire::List<wire::ClubData>* list = nullptr;
};

// "send-clubmember-list"
struct EventSendMemberListData {
  const wire::List<wire::MemberData>* list = nullptr;
};

// "send-club-data"
struct EventClubData {
  const wire::ClubData* data = nullptr;
};

// "send-requests-list"
struct EventClubRequestsData {
  const wire::List<wire::ClubJoinRequests>* list = nullptr;
};

// "send-chatdata-list"
struct EventSendChatMessageListData {
  const wire::List<wire::ClubChatMessage>* list = nullptr;
  wire::ChatType type{};
};

// "send-message"
struct EventSendChatMessage {
  const wire::ClubChatMessage* msg = nullptr;
  wire::ChatType type{};
};

// "show-anim-coins", "show-anim-gems"
struct EventClubDonationReceive {
  std::string donorName;
  int amt = 0;
};

// "open-lobby-chat-slider"
struct EventLobbyChatSliderData {
  std::string name;
  std::string fbid;
  std::string message;
  int type = 0;
  int uniqueUsersCount = 0;
  int intInfo = 0;
  bool isBeforePopups = false;  // they wait until it was told
};

// "referral-reward"
struct EventDataReferral {
  int errorCode = 0;
  std::string errorMessage;
  int rewardBonus = 0;
};

// From the table's join answer to the friend challenge, without the bus.
struct EventSynergyInfo {
  std::string inviteFbID;
  std::string score;
  std::string rank;
};

// --- Dice ---

// "send-dice-ack"
struct EventSendDiceAckData {
  int errorCode = 0;
};

// "request-dice"
struct EventDataRequestDice {
  int faceId = 0;
  std::string diceId;
};

// "use-dice-ack"
struct EventDataUseDice {
  int errorCode = 0;
  std::string diceID;
};

// "collect-dice-ack"
struct EventDataCollectDice {
  int errorCode = 0;
  std::string diceID;
  int reward = 0;
  int clubPoints = 0;
};

// "craft-dice-ack"
struct EventDataCraftDice {
  int errorCode = 0;
  std::string baseDiceID;
  std::string craftDiceID;
  int gems = 0;
  int count = 0;
  int coins = 0;
  int clubPoints = 0;
};

// "complete-dice-ack", "dice-complete-anim"
struct EventDataDiceComplete {
  wire::List<wire::Text> completedDiceIds;
  wire::List<wire::Text> unlockedDiceIds;
  int clubPoints = 0;
};

// --- Rewards ---

// "open-reward-popup"
struct EventOpenRewardPopUp {
  int coins = 0;
  int gems = 0;
  int cps = 0;
  int dices = 0;
  int ammo = 0;
  Vec2 screenPos;
};

// "open-chest", "chest-ad-reward"
struct EventChestData {
  const wire::List<wire::ChestRewardData>* chestRewards = nullptr;
  int errorCode = 0;
};

// "use-spin-ack"
struct EventDataSpin {
  int errorCode = 0;
  std::string errorMessage;
  int index = 0;
};

// "use-mr-ack"
struct EventDataMagicRollAck {
  int rewType = 0;
  int errCode = 0;
};

// "card-select-again"
struct EventDataCSAAck {
  int quantity = 0;
  int type = 0;
  int errorCode = 0;
  bool paidCard = false;
};

// "ad-reward"
struct EventDataAdRewardAck {
  const wire::AdRewardAck* adRewardAck = nullptr;
};

// "game-end-ad-reward"
struct EventDataGameEndAdRewardAck {
  const wire::GameEndAdRewardAck* gameEndAdRewardAck = nullptr;
};

// "vault-reward"
struct EventDataVaultRewardAck {
  const wire::VaultRewardAck* vaultRewardAck = nullptr;
};

// "newbie-offer-reward"
struct EventDataNewbieRewardAck {
  const wire::NewbiePurchaseReward* newbiePurchaseReward = nullptr;
};

// --- Competitions ---

// "league-milestone", "currency-value"
struct EventDataCurrency {
  wire::GameCurrencyType type{};
  int64_t count = 0;
};

// "league-tooltip-open", "league-gift-tooltip"
struct EventLeagueTooltip {
  int64_t score = 0;
  Vec2 worldPos;
};

// "lb-event-join", "lb-event-info"
struct EventDataLbJoin {
  int errorCode = 0;
  const wire::List<wire::LbEventMember>* members = nullptr;
  std::string eventId;
};

// "lb-event-reward"
struct EventDataLbReward {
  const wire::LbEventRewardAck* rewardAck = nullptr;
};

// "lb-event-hist"
struct EventDataLbHistory {
  int errorCode = 0;
  wire::WinType winType{};
  const wire::List<wire::LbEventMember>* members = nullptr;
};

// "lb-event-collapseremove"
struct EventDataLbCollapseRemove {
  std::string eventId;
  bool collapse = false;
};

// "special-event-reward-ack"
struct EventDataSpecialEventReward {
  const wire::SpecialEventRewardAck* rewardAck = nullptr;
};

// "special-event-reward-call"
struct EventDataSpecialEventRewardCall {
  Vec2 worldPos;
  int rewardType = 0;
  wire::GameCurrencyType currType{};
  int rewardIndex = 0;
  bool isPaidReward = false;
};

// "special-event-downloaded"
struct EventDataSpecialTile {
  std::string bundleID;
  std::string eventID;
};

}  // namespace game
