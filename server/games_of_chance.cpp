/*
 * Answers the messages of the spin wheel, the magic roll and the three cards, and those that send
 * spins and rolls to friends. A gift is a text entry in the receiver's list, and each spin or roll
 * uses up the one at the front. What is won goes straight into the player's gems or coins before
 * the answer with the result is sent. The card game also lives on between messages: `dealt`,
 * `turnedCard` and `bonusTime` in the player decide which pick is allowed next.
 */
#include "server/games_of_chance.h"

#include <algorithm>
#include <optional>

#include "server/built_in.h"
#include "server/chance.h"
#include "server/configuration.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/spin.h"

// The spin wheel, the magic roll and the three cards.
namespace server {
namespace {

using wire::GameCurrencyType;

// In seconds: 14,400 between two free sets.
constexpr int kCardPause = 4 * 60 * 60;
constexpr int kCards = 3;

void Give(wire::UserPayload& user, GameCurrencyType type, int64_t amount) {
  (type == GameCurrencyType::Gem ? user.gems : user.coins) += amount;
}

// --- Friends' gifts ---

constexpr size_t kMostGifts = 50;

// The entry of a gift names the friend and the time. None when there is no room for it.
std::optional<wire::Text> AddGift(const Clock& clock, wire::List<wire::Text>& gifts,
                                  const std::string& giver) {
  // A full list stays as it is, and the new gift is dropped.
  if (gifts.size() >= kMostGifts) return {};
  gifts.push_back(giver + ":" + std::to_string(clock.UnixSeconds()));
  return gifts.back();
}

// Who gets a gift of this kind now: not themselves, and each friend once a day, however soon it is
// used.
Player* ReceiverOf(Session& session, const std::string& kind, const wire::Text& fbid) {
  // 23 hours, so a friend who sends at about the same hour each day is not refused for being a few
  // minutes early.
  constexpr int kPause = 82'800;
  Player& me = session.Me();
  Player* receiver = fbid.empty() ? nullptr : session.server.players.Find(fbid, "");
  if (!receiver || receiver == &me) return nullptr;
  int64_t now = session.server.clock.UnixSeconds();
  // The kind is part of the key, so a spin and a roll to the same friend have separate pauses.
  int64_t& last = me.giftsSent[kind + fbid];
  if (now < last + kPause) return nullptr;
  // Noted before the gift is added, so one that finds a full list still counts as today's.
  last = now;
  return receiver;
}

void SendSpins(Session& session, const wire::SendSpin& gift) {
  for (const wire::Text& fbid : gift.friends) {
    Player* receiver = ReceiverOf(session, "spin:", fbid);
    if (receiver) AddGift(session.server.clock, receiver->user.spins, session.Me().user.fbid);
  }
}

void SendMagicRolls(Session& session, const wire::SendMagicRoll& gift) {
  for (const wire::Text& fbid : gift.friends) {
    Player* receiver = ReceiverOf(session, "roll:", fbid);
    if (!receiver) continue;
    auto roll = AddGift(session.server.clock, receiver->user.magicRolls, session.Me().user.fbid);
    // The roll is already in the receiver's list; the message only tells those who are connected
    // now.
    Session* online = session.server.Find(receiver->user.userId);
    if (roll && online) online->Send("smr", "", wire::ReceiveMagicRoll{.sender = *roll});
  }
}

void Spin(Session& session) {
  wire::UserPayload& user = session.Me().user;
  // Without a spin the answer still goes out, with error 1 and unchanged totals.
  wire::UseSpinAck ack{.errorCode = user.spins.empty() ? 1 : 0};
  if (!user.spins.empty()) {
    wire::SpinConfig wheel = SpinWheel();
    user.spins.erase(user.spins.begin());
    // The upper bound is taken as left out, so the result is a valid index: 8 elements give 0 to
    // 7.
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
  // Works on a copy, so the player's dice keep the order in which they were rolled. Once sorted,
  // equal first and last values mean three of a kind, and pairs and runs lie side by side.
  std::ranges::sort(dice);
  if (dice.front() == dice.back()) return dice.front() == 6 ? 5 : 4;
  // The order of the tests matters: 3, 1, 1 is sorted to 1, 1, 3 and ends as a pair (2), although
  // all are odd. Only 1, 3, 5 gets as far as 6, and only 2, 4, 6 as far as 7. A mixed set such as
  // 1, 2, 4 gives 1.
  if (dice[0] + 1 == dice[1] && dice[1] + 1 == dice[2]) return 3;
  if (dice[0] == dice[1] || dice[1] == dice[2]) return 2;
  auto isOdd = [](int value) { return value % 2 != 0; };
  if (std::ranges::all_of(dice, isOdd)) return 6;
  return std::ranges::none_of(dice, isOdd) ? 7 : 1;
}

// One die at a time; the third one ends the set.
void RollMagic(Session& session) {
  constexpr size_t kDices = 3;
  static const auto config = BuiltIn<wire::MagicRollConfig>("Config/magic_roll_config");
  wire::UserPayload& user = session.Me().user;
  wire::UseMagicRollAck ack{.errorCode = user.magicRolls.empty() ? 1 : 0};
  // Kept in the player between messages; 0 stands for a die that has not been rolled yet.
  auto& faces = user.magicRolledVal;
  faces.resize(kDices);
  if (!user.magicRolls.empty()) {
    user.magicRolls.erase(user.magicRolls.begin());
    // A finished set stays until the next roll clears it. From here on there is at least one 0,
    // which the search below needs.
    if (std::ranges::count(faces, 0) == 0) faces = {0, 0, 0};
    *std::ranges::find(faces, 0) = Chance().Int(1, 7);
    // With 2, 5 and 0, a roll of 5 fills the last place: the outcome is a pair, key 2, and its
    // reward is paid now.
    if (std::ranges::count(faces, 0) == 0) {
      ack.rewType = Outcome(faces);
      const auto* reward = config.rewards.Get(ack.rewType);
      if (reward && *reward) user.gems += (*reward)->reward;
    }
  } else {
    ack.magicRolls = wire::List<wire::Text>::Empty();
  }
  ack.rolledVal = faces;
  ack.gems = static_cast<int32_t>(user.gems);
  session.Send("us", "UMRA", ack);
}

// --- Three cards ---

struct Card {
  GameCurrencyType type;
  int32_t quantity;
};
Card DrawCard() {
  // 0 out of 0, 1 and 2 means gems, 1 to 5 of them; otherwise it is 100 to 1,000 gold in steps of
  // 100.
  bool isGem = Chance().Int(0, 3) == 0;
  return isGem ? Card{GameCurrencyType::Gem, Chance().Int(1, 6)}
               : Card{GameCurrencyType::Gold, 100 * Chance().Int(1, 11)};
}

int CardTimeLeft(const Session& session) {
  return static_cast<int>(session.server.clock.SecondsUntil(session.player->bonusTime));
}

// Replaces the whole set and forgets which card was turned. Type and quantity are parallel lists:
// the same index in both is one card.
void Deal(Player& player) {
  player.turnedCard = -1;
  player.dealt = wire::CardBonus();
  for (int i = 0; i < kCards; ++i) {
    Card card = DrawCard();
    player.dealt->quantity.push_back(card.quantity);
    player.dealt->type.push_back(card.type);
  }
}

// The same ones until one of them is turned: who asks again gets no better ones.
void DealCards(Session& session) {
  Player& me = session.Me();
  if (!me.dealt || me.turnedCard >= 0) Deal(me);
  // The set is kept, but its time left is worked out anew for each answer.
  me.dealt->dbTimeLeft = CardTimeLeft(session);
  session.Send("us", "CB", *me.dealt);
}

// One of the cards that still lie there.
Card Turn(Player& player) {
  if (!player.dealt) Deal(player);
  int card = Chance().Int(0, kCards);
  // Never the card turned just before: if 2 was turned and 2 is drawn again, card 0 is taken.
  if (card == player.turnedCard) card = (card + 1) % kCards;
  player.turnedCard = card;
  return {player.dealt->type[card], player.dealt->quantity[card]};
}

// A paid set counts ten times as much.
void PickCard(Session& session, const wire::CardSelect& pick) {
  Player& me = session.Me();
  bool isPaid = pick.multiplier == 10;
  // A paid pick needs a card in stock and leaves the free pause alone; a free one needs the pause
  // to be over.
  bool mayPick = isPaid ? me.user.cards > 0 : CardTimeLeft(session) == 0;
  wire::CardSelectResponse answer{.error = mayPick ? 0 : 1};
  if (mayPick) {
    if (isPaid) {
      --me.user.cards;
    } else {
      me.bonusTime = session.server.clock.UnixSeconds() + kCardPause;
    }
    // Forgets an earlier turn, so all three cards can come up.
    me.turnedCard = -1;
    Card card = Turn(me);
    answer.type = card.type;
    answer.quantity = card.quantity * (isPaid ? 10 : 1);
    answer.pickAgainGems = isPaid ? 0 : 1;
    // A new set at once also resets `turnedCard`, so no second pick can follow a paid one. After a
    // free pick it stays set, which is what lets `PickSecondCard` go ahead.
    if (isPaid) Deal(me);
    Give(me.user, answer.type, answer.quantity);
  }
  answer.dbTimeLeft = CardTimeLeft(session);
  session.Send("us", "CBS", answer);
}

// After a free one, for a film.
void PickSecondCard(Session& session, int32_t multiplier) {
  Player& me = session.Me();
  wire::UserPayload& user = me.user;
  wire::CardSelectAgainAck answer{.errorCode = 1, .paidCard = multiplier == 10};
  if (me.turnedCard >= 0 && multiplier == 1) {
    // Turn has to come before Deal: it needs the old set and the card already turned. Deal then
    // resets `turnedCard`, so a third pick is refused.
    Card card = Turn(me);
    Deal(me);
    Give(user, card.type, card.quantity);
    answer.errorCode = 0;
    answer.quantity = card.quantity;
    answer.type = card.type;
  }
  answer.gems = static_cast<int32_t>(user.gems);
  session.Send("us", "CBSAA", answer);
}

const Handlers gamesOfChance = {
    {"us", "US", Decoded<Spin>},
    {"us", "UMR", Decoded<RollMagic>},
    {"us", "SS", Decoded<SendSpins>},
    {"us", "SMR", Decoded<SendMagicRolls>},
    {"us", "CB", Decoded<DealCards>},
    {"us", "CBS", Decoded<PickCard>},
    {"us", "CBSA", Decoded<PickSecondCard>},
};

}  // namespace

void BringDailyGifts(const Clock& clock, Player& player) {
  constexpr const char* kStranger = "1";
  int64_t now = clock.UnixSeconds();
  if (now < player.giftTime) return;
  // Counted from now and not from the missed time, so days away do not add up to several gifts.
  player.giftTime = now + kDailyPause;
  AddGift(clock, player.user.spins, kStranger);
  AddGift(clock, player.user.magicRolls, kStranger);
}

}  // namespace server
