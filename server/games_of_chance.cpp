#include <algorithm>
#include <ctime>

#include "server/built_in.h"
#include "server/chance.h"
#include "server/configuration.h"
#include "server/handlers.h"
#include "wire/competitions/card_bonus.h"
#include "wire/competitions/gem_island.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/spin.h"

// The spin wheel, the magic roll, the three cards, and the gem islands.
namespace server {
namespace {

using wire::GameCurrencyType;

constexpr int kCardPause = 4 * 60 * 60;
constexpr int kSecondCardGems = 5;

void Give(wire::UserPayload& user, GameCurrencyType type, int64_t amount) {
  (type == GameCurrencyType::Gem ? user.gems : user.coins) += amount;
}

// --- Friends' gifts ---

void Spin(Session& session) {
  wire::UserPayload& user = session.Me().user;
  wire::UseSpinAck ack{.errorCode = user.spins.empty() ? 1 : 0};
  if (!user.spins.empty()) {
    wire::SpinConfig wheel = SpinWheel();
    user.spins.erase(user.spins.begin());
    ack.index = Chance().Int(0, static_cast<int>(wheel.elements.size()));
    const wire::SpinElement& won = wheel.elements[ack.index];
    Give(user, won.type == 2 ? GameCurrencyType::Gem : GameCurrencyType::Gold, won.value);
  }
  ack.coins = user.coins;
  ack.gems = user.gems;
  session.Send("us", "USA", ack);
}

// The key of the outcome in the document.
int Outcome(std::vector<int32_t> dice) {
  std::ranges::sort(dice);
  if (dice.front() == dice.back()) return dice.front() == 6 ? 5 : 4;
  if (dice[0] + 1 == dice[1] && dice[1] + 1 == dice[2]) return 3;
  if (dice[0] == dice[1] || dice[1] == dice[2]) return 2;
  auto isOdd = [](int value) { return value % 2 != 0; };
  if (std::ranges::all_of(dice, isOdd)) return 6;
  return std::ranges::none_of(dice, isOdd) ? 7 : 1;
}

void RollMagic(Session& session) {
  static const auto config = BuiltIn<wire::MagicRollConfig>("Config/magic_roll_config");
  wire::UserPayload& user = session.Me().user;
  wire::UseMagicRollAck ack{.errorCode = user.magicRolls.empty() ? 1 : 0};
  if (!user.magicRolls.empty()) {
    user.magicRolls.erase(user.magicRolls.begin());
    for (int i = 0; i < 3; ++i) ack.rolledVal.push_back(Chance().Int(1, 7));
    ack.rewType = Outcome(ack.rolledVal);
    const auto* reward = config.rewards.Get(ack.rewType);
    if (reward && *reward) user.gems += (*reward)->reward;
    user.magicRolledVal = ack.rolledVal;
  }
  ack.gems = static_cast<int32_t>(user.gems);
  session.Send("us", "UMRA", ack);
}

// --- Three cards ---

struct Card {
  GameCurrencyType type;
  int32_t quantity;
};
Card DrawCard() {
  bool isGem = Chance().Int(0, 3) == 0;
  return isGem ? Card{GameCurrencyType::Gem, Chance().Int(1, 6)}
               : Card{GameCurrencyType::Gold, 100 * Chance().Int(1, 11)};
}

int CardTimeLeft(const Player& player) {
  return static_cast<int>(std::max<int64_t>(player.bonusTime - std::time(nullptr), 0));
}

void DealCards(Session& session) {
  wire::CardBonus cards{.dbTimeLeft = CardTimeLeft(session.Me())};
  for (int i = 0; i < 3; ++i) {
    Card card = DrawCard();
    cards.quantity.push_back(card.quantity);
    cards.type.push_back(card.type);
  }
  session.Send("us", "CB", cards);
}

// A paid set counts ten times as much.
void PickCard(Session& session, const wire::CardSelect& pick) {
  Player& me = session.Me();
  bool isPaid = pick.multiplier == 10;
  bool mayPick = isPaid ? me.user.cards > 0 : CardTimeLeft(me) == 0;
  wire::CardSelectResponse answer{.error = mayPick ? 0 : 1};
  if (mayPick) {
    if (isPaid) {
      --me.user.cards;
    } else {
      me.bonusTime = std::time(nullptr) + kCardPause;
    }
    Card card = DrawCard();
    answer.type = card.type;
    answer.quantity = card.quantity * (isPaid ? 10 : 1);
    answer.pickAgainGems = kSecondCardGems;
    Give(me.user, answer.type, answer.quantity);
  }
  answer.dbTimeLeft = CardTimeLeft(me);
  session.Send("us", "CBS", answer);
}

void PickSecondCard(Session& session, int32_t multiplier) {
  wire::UserPayload& user = session.Me().user;
  wire::CardSelectAgainAck answer{.errorCode = 1, .paidCard = multiplier == 10};
  if (user.gems >= kSecondCardGems) {
    Card card = DrawCard();
    user.gems -= kSecondCardGems;
    Give(user, card.type, card.quantity);
    answer.errorCode = 0;
    answer.quantity = card.quantity;
    answer.type = card.type;
  }
  answer.gems = static_cast<int32_t>(user.gems);
  session.Send("us", "CBSAA", answer);
}

// --- Gem islands ---

void SendIslands(Session& session, std::string_view code, int errorCode = 0) {
  Player& me = session.Me();
  wire::GemIslandData islands{.fillCount = me.user.gemIslandFillCount,
                              .fillRate = me.user.gemIslandFillRate,
                              .maxGemMiningCap = me.user.maxGemMiningCap};
  islands.AllIslandData = wire::OrderedMap<wire::Text, wire::Box<wire::IslandData>>::Empty();
  for (const wire::Text& name : me.islands) islands.AllIslandData[name] = wire::IslandData();
  session.Send("us", code,
               wire::GemIslandDataAck{.errorCode = errorCode,
                                      .gemIslandData = islands,
                                      .coins = static_cast<int32_t>(me.user.coins),
                                      .shovels = me.user.shovels,
                                      .miners = me.user.miners,
                                      .pickaxes = me.user.pickaxes});
}

void ShowIslands(Session& session) { SendIslands(session, "GIDA"); }

void BuyIsland(Session& session, const wire::BuyGemIsland& wanted) {
  static const auto prices = BuiltIn<wire::GemIslandConfig>("Config/gem_island_config").islands;
  Player& me = session.Me();
  const auto* found = prices.Get(wanted.islandName);
  const wire::IslandCost* price = found ? found->get() : nullptr;
  wire::UserPayload& user = me.user;
  if (!price || std::ranges::count(me.islands, wanted.islandName) > 0 ||
      user.coins < price->coins || user.shovels < price->shovels || user.miners < price->miners ||
      user.pickaxes < price->pickaxes) {
    return SendIslands(session, "BGIA", 1);
  }
  user.coins -= price->coins;
  user.shovels -= price->shovels;
  user.miners -= price->miners;
  user.pickaxes -= price->pickaxes;
  me.islands.push_back(wanted.islandName);
  SendIslands(session, "BGIA");
}

void ClaimGems(Session& session) {
  wire::UserPayload& user = session.Me().user;
  int gems = static_cast<int>(user.gemIslandFillCount);
  user.gems += gems;
  user.gemIslandFillCount -= static_cast<float>(gems);
  session.Send("us", "CIGA",
               wire::ClaimIslandGemsAck{.gems = static_cast<int32_t>(user.gems),
                                        .gemIslandFillCount = user.gemIslandFillCount});
}

const Handlers gamesOfChance = {
    {"us", "US", Decoded<Spin>},
    {"us", "UMR", Decoded<RollMagic>},
    {"us", "CB", Decoded<DealCards>},
    {"us", "CBS", Decoded<PickCard>},
    {"us", "CBSA", Decoded<PickSecondCard>},
    {"us", "GID", Decoded<ShowIslands>},
    {"us", "BGI", Decoded<BuyIsland>},
    {"us", "CIG", Decoded<ClaimGems>},
};

}  // namespace
}  // namespace server
