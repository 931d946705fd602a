/*
 * Applies the server's answers about chests, ads, quests, games of chance, cards and gem islands
 * to the current player, and raises events so that the screens follow. The table at the end leads
 * from a message key to its handler. Some amounts are gains that are added, others are balances
 * that replace the old value; one amount must not be booked both ways.
 */
#include "account/answer_dispatch.h"
#include "account/moments.h"
#include "account/ready_dices.h"
#include "account/user_manager.h"
#include "economy/chests/filled_chest.h"
#include "economy/quest_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/yr_time.h"
#include "lobby/popups.h"
#include "net/routers.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/chest.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/pending_reward.h"
#include "wire/economy/spin.h"

// Chests, ads, quests and the games of chance.
namespace game {
namespace {

using wire::GameCurrencyType;
using ChestRewards = wire::List<wire::Box<wire::ChestRewardData>>;

// The payload points at the local list, which ends with this function, so a listener that keeps
// the rewards has to copy them. With no list sent the pointer stays unset and only the error code
// speaks.
void RaiseRewards(const char* event, const ChestRewards& sent, int errorCode) {
  auto rewards = Filled(sent);
  EventChestData data;
  if (!rewards.IsNull()) data.chestRewards = &rewards;
  data.errorCode = errorCode;
  Raise(event, data);
}

// --- Chests ---

// Whether there was anything in it.
bool TakeChest(UserData& player, const auto& answer) {
  // Taken over before the error check, so a refused opening still brings the chests up to date.
  if (answer.chestData) player.chestData = *answer.chestData;
  if (answer.errorCode != 0 || answer.chestRewardData.IsNull()) {
    RaiseRewards("open-chest", {}, answer.errorCode);
    return false;
  }
  player.UpdateChestRewards(answer.chestRewardData);
  RaiseRewards("open-chest", answer.chestRewardData, 0);
  // Comes after the rewards are entered, since it gets nothing but the player to search.
  FindReadyDices(player);
  return true;
}

void OnChest(const wire::OpenChestReward& answer) {
  UserData& player = CurrentUser();
  if (TakeChest(player, answer)) {
    if (!player.readyBasicDices.empty()) Raise("completed-dice-available");
    CollectDices(player.readyBasicDices, FaceSource::Chest);
    Raise("hud-update");
    Raise("special-event-ammo-update");
  }
  clubPointsChanged();
}

// The time left is taken only together with rewards. The club points signal goes out either way,
// as in OnChest.
void OnAllKillChests(const wire::OpenAllKillChests& answer) {
  UserData& player = CurrentUser();
  if (TakeChest(player, answer)) {
    player.killChestAutoTimeLeft = answer.killChestAutoTimeLeft;
    Raise("hud-update");
  }
  clubPointsChanged();
}

void OnChestAd(const wire::ChestAdRewardAck& ack) {
  if (ack.errorCode == 0) {
    UserData& player = CurrentUser();
    player.UpdateChestRewards(ack.rewardData);
    FindReadyDices(player);
    Raise("hud-update");
  }
  // Raised on errors too, so that a waiting screen hears the code. On success the player already
  // has the rewards by then.
  RaiseRewards("chest-ad-reward", ack.rewardData, ack.errorCode);
}

// For the next free one, a magic chest or a card.
void WaitForBonus(UserData& player, int seconds) {
  // The wait is kept twice, as seconds and as a moment in UTC: 3600 gives 3600.0 and a moment one
  // hour from now.
  player.dailyBonusTime = static_cast<float>(seconds);
  player.nextBonusTime = YRTime::UtcAfter(seconds);
}

void OnMagicChest(const wire::DailyBonus& bonus) {
  UserData& player = CurrentUser();
  // The coins are a gain and are added, while the chest count is the server's total and replaces
  // the old one.
  player.gold += bonus.coins;
  player.magicChestCount = bonus.magicChest;
  WaitForBonus(player, bonus.dbTimeLeft);
  The<UserManager>().DailyBonus(bonus.coins);
}

// --- Ads ---

void TakeAdReward(UserData& player, const wire::AdRewardAck& ack) {
  // An answer without a reward still counts in OnAd, which has stored the ad number and the time
  // left before this call.
  if (!ack.adReward) return;
  if (ack.adReward->type == GameCurrencyType::Gold) player.gold += ack.adReward->value;
  if (ack.adReward->type == GameCurrencyType::Gem) player.gems += ack.adReward->value;
  if (ack.adReward->type == GameCurrencyType::Chest && ack.errorCode == 0) {
    player.UpdateChestRewards(ack.chestRewardData);
  }
}

void OnAd(const wire::AdRewardAck& ack) {
  UserData& player = CurrentUser();
  player.adNum = ack.adNumber;
  player.adRewardTimeLeft = static_cast<float>(ack.timeLeft);
  TakeAdReward(player, ack);
  EventDataAdRewardAck data;
  // Points at the answer itself, so it is good only while this handler runs.
  data.adRewardAck = &ack;
  Raise("ad-reward", data);
  Raise("hud-update");
}

void OnGameEndAd(const wire::GameEndAdRewardAck& ack) {
  EventDataGameEndAdRewardAck data;
  data.gameEndAdRewardAck = &ack;
  // Goes out before the error check, so that a failure is heard as well. Listeners run before the
  // balance grows and have to read the value from the answer.
  Raise("game-end-ad-reward", data);
  if (ack.errorCode != 0) return;
  if (ack.type == "gems") CurrentUser().gems += ack.value;
  if (ack.type == "coins") CurrentUser().gold += ack.value;
  Raise("hud-update");
}

// --- Quests ---

// The player sees the chest in the lobby, one after another.
void ShowQuestChest(const wire::QuestReward& reward) {
  auto goods = Filled(reward.chestRewards);
  // The check for goods comes first, so NoteNews is not called for a reward that has nothing to
  // show.
  if (goods.empty() || !NoteNews(reward)) return;
  int picture = The<QuestManager>().GetChestPicture(reward.questId);
  // Goods and picture are captured by value, because the lobby may open the chest when the answer
  // is long gone.
  ShowInLobby(WaitlistType::ChestBox,
              [goods, picture] { OpenFilledChest(wire::ChestType::None, goods, picture); });
}

void OnQuest(const wire::QuestReward& reward) {
  UserData& player = CurrentUser();
  ShowQuestChest(reward);
  // Only this quest id touches the experience; for others the two fields in the answer are
  // ignored.
  if (reward.questId == "lvl") {
    player.xpReward = reward.xpReward;
    player.xp = reward.xp;
  }
  // Coins, gems and faces: quests bring nothing else.
  for (const auto& row : reward.chestRewards) {
    // Boxes in the list can be empty, and reading through one would fail.
    if (!row) continue;
    if (row->type == GameCurrencyType::Gold) player.gold += row->count;
    if (row->type == GameCurrencyType::Gem) player.gems += row->count;
    if (row->type == GameCurrencyType::ItemDice) {
      player.AddNewDice(row->diceId, row->faceId, row->count);
    }
  }
  The<QuestManager>().OnQuestReward(reward);
  Raise("hud-update");
}

// --- The wheel and the magic roll ---

void OnSpin(const wire::UseSpinAck& ack) {
  UserData& player = CurrentUser();
  // A success is booked locally by UseSpin; after an error the server's spins replace the local
  // ones. Gold and gems are balances and are set in both cases.
  if (ack.errorCode == 0) {
    player.UseSpin(0);
  } else {
    player.spins = ack.spins;
  }
  player.SetGold(ack.coins);
  player.SetGem(ack.gems);
  Raise("hud-update");
  Raise("spin-count-update");
  EventDataSpin data;
  data.errorCode = ack.errorCode;
  data.errorMessage = ack.errorMessage;
  data.index = ack.index;
  Raise("use-spin-ack", data);
}

void OnMagicRoll(const wire::UseMagicRollAck& ack) {
  UserData& player = CurrentUser();
  if (ack.errorCode == 0) {
    player.UseMagicRoll(0);
  } else {
    player.magicRolls = ack.magicRolls;
  }
  // The answer may hold any number of values, so resize cuts a longer list and fills up a shorter
  // one.
  player.magicRolledVal = ack.rolledVal;
  player.magicRolledVal.resize(3);  // the screen has three dices
  player.SetGem(ack.gems);
  Raise("hud-update");
  Raise("mr-count-update");
  EventDataMagicRollAck data;
  data.rewType = ack.rewType;
  data.errCode = ack.errorCode;
  Raise("use-mr-ack", data);
}

// --- Pick a card ---

void OnCards(const wire::CardBonus& cards) {
  UserData& player = CurrentUser();
  WaitForBonus(player, cards.dbTimeLeft);
  player.cardBonus = cards;
  The<UserManager>().OnGetCardSet();
  Raise("hud-update");
}

void TakeCard(UserData& player, int quantity, GameCurrencyType type, int xpMul) {
  if (type == GameCurrencyType::Gold) player.UpdateGold(quantity);
  if (type == GameCurrencyType::Gem) player.UpdateGem(quantity);
  if (type == GameCurrencyType::Boost) {
    // The quantity of a boost is in hours and the time is kept in seconds: 2 adds 2 * 3600 = 7200.
    // Time adds up over several cards, but the multiplier is replaced.
    player.xpBoostTime += static_cast<float>(quantity) * 3600;
    player.xpMul = xpMul;
  }
}

// The next card that can still come.
CardOnItsWay TakeCardOnItsWay(UserData& player) {
  // Entries without an answer are dropped first, then the oldest one left is matched with the
  // response. It is copied before pop_front destroys it. An empty queue gives a default entry.
  auto& cards = player.cardsOnTheirWay;
  std::erase_if(cards, [](const CardOnItsWay& card) { return !card.answer; });
  if (cards.empty()) return {};
  CardOnItsWay next = cards.front();
  cards.pop_front();
  return next;
}

void OnCard(const wire::CardSelectResponse& card) {
  UserData& player = CurrentUser();
  // Taken off before the error is looked at, so a failed response uses up its entry too and the
  // later ones stay in step.
  bool isMagicPick = TakeCardOnItsWay(player).isMagicPick;
  WaitForBonus(player, card.dbTimeLeft);
  if (card.error != 1) {
    TakeCard(player, card.quantity, card.type, card.xpMul);
    // The check keeps the count from falling below zero.
    if (isMagicPick && player.cardsCount > 0) --player.cardsCount;
    The<UserManager>().CheckLocalNotifications();
  }
  The<UserManager>().OnGetSelectedCard(card);
  Raise("hud-update");
}

void OnSecondCard(const wire::CardSelectAgainAck& card) {
  // The multiplier handed to TakeCard, where it matters only if the card is a boost.
  constexpr int kBoost = 4;
  UserData& player = CurrentUser();
  // The balance of gems has them already.
  if (card.errorCode == 0 && card.type != GameCurrencyType::Gem) {
    TakeCard(player, card.quantity, card.type, kBoost);
  }
  player.SetGem(card.gems);
  EventDataCSAAck data;
  data.quantity = card.quantity;
  data.type = static_cast<int>(card.type);
  data.errorCode = card.errorCode;
  data.paidCard = card.paidCard;
  Raise("card-select-again", data);
}

// --- Gem islands. Only error 1 is one. ---

// Without islands in the answer the old ones stay, and go on filling.
bool TakeIslands(UserData& player, const wire::GemIslandDataAck& ack) {
  if (!ack.gemIslandData) return false;
  player.gemIslandData = *ack.gemIslandData;
  // Has to move together with the fill count, because filling goes on from this moment.
  player.lastGemFillCountUpdate = YRTime::UtcNow();
  return true;
}

void OnIslandBought(const wire::GemIslandDataAck& ack) {
  // Nothing of the player changes here; the event only lets the screens redraw from the old data.
  if (ack.errorCode == 1) return Raise("gem-island-data-update");
  UserData& player = CurrentUser();
  TakeIslands(player, ack);
  player.SetGold(ack.coins);
  player.shovels = ack.shovels;
  player.pickaxes = ack.pickaxes;
  player.miners = ack.miners;
  Raise("gem-island-bought");
  Raise("hud-update");
  The<UserManager>().CheckLocalNotifications();
}

void OnIslands(const wire::GemIslandDataAck& ack) {
  if (TakeIslands(CurrentUser(), ack)) Raise("gem-island-data-update");
}

void OnIslandGems(const wire::ClaimIslandGemsAck& ack) {
  if (ack.errorCode == 1) return Raise("gem-island-data-update");
  UserData& player = CurrentUser();
  // Only the fill count is replaced, the rest of the island data stays as it was.
  player.gemIslandData.fillCount = ack.gemIslandFillCount;
  player.SetGem(ack.gems);
  player.lastGemFillCountUpdate = YRTime::UtcNow();
  Raise("claim-update");
  Raise("hud-update");
  The<UserManager>().CheckLocalNotifications();
}

// A friend has sent a magic roll.
void OnMagicRollReceived(const wire::YRMessage&, std::string_view data) {
  auto roll = wire::ReadPayload<wire::ReceiveMagicRoll>(data);
  // A friend's message comes unasked, so there may be no player to give it to.
  UserData* player = The<UserManager>().GetUser();
  if (!roll || roll->sender.empty() || !player) return;
  // At the cap the roll is dropped without an event: with room for 5 and 5 stored, the sixth is
  // not added.
  if (player->GetMagicRollsCount() >= player->GetStorageCap()) return;
  player->magicRolls.push_back(roll->sender);
  Raise("mr-count-update");
  Raise("mr-receive");
}

// A separate table, as this handler takes the raw payload and reads it itself.
const Routers magicRollRouter = {{"smr", OnMagicRollReceived}};

// Decoded stands between the raw message and a handler that takes its own wire type. A new answer
// needs a handler and a row here.
const AnswerHandlers economyAnswers = {
    {"OC", Decoded<OnChest>},
    {"OAKC", Decoded<OnAllKillChests>},
    {"CARA", Decoded<OnChestAd>},
    {"DB", Decoded<OnMagicChest>},
    {"ARA", Decoded<OnAd>},
    {"GEARA", Decoded<OnGameEndAd>},
    {"QR", Decoded<OnQuest>},
    {"USA", Decoded<OnSpin>},
    {"UMRA", Decoded<OnMagicRoll>},
    {"CB", Decoded<OnCards>},
    {"CBS", Decoded<OnCard>},
    {"CBSAA", Decoded<OnSecondCard>},
    {"BGIA", Decoded<OnIslandBought>},
    {"GIDA", Decoded<OnIslands>},
    {"CIGA", Decoded<OnIslandGems>},
};

}  // namespace
}  // namespace game
