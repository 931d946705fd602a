#include <algorithm>

#include "engine/resources.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"

// The dices that players collect face by face.
namespace server {
namespace {

const wire::DiceCollectionConfig& Collection() {
  static const auto collection = [] {
    wire::DiceCollectionConfig config;
    wire::FromJson(engine::resources::Read("Config/diceCollectionConfig").value_or("{}"), config);
    return config;
  }();
  return collection;
}

// The reward for the first full set of faces. False when there is none to have.
bool Collect(wire::UserPayload& user, const wire::Text& dice) {
  int64_t* faces = user.diceData.Get(dice);
  const auto* info = Collection().basicDices.Get(dice);
  if (!faces || !info || !*info || !wire::DiceValue(*faces).IsReadyToCollect()) return false;
  wire::DiceValue value(*faces);
  value.Collect();
  *faces = value.Packed();
  user.coins += (*info)->coins;
  user.gems += (*info)->gems;
  return true;
}

// The payload is a message itself, so the whole of it is read.
void CollectSeveral(Session& session, const wire::CollectMultipleDiceRewardMessage& message) {
  if (!message.Payload) return;
  wire::UserPayload& user = session.Me().user;
  wire::MultipleDiceReward reward{.diceIds = wire::List<wire::Text>::Empty(),
                                  .type = message.Payload->Type};
  for (const wire::Text& dice : message.Payload->DiceIds) {
    if (Collect(user, dice)) reward.diceIds.push_back(dice);
  }
  reward.diceData = user.diceData;
  session.Send("us", "CMDR", reward);
}

void CollectOne(Session& session, const wire::UseDice& wanted) {
  wire::UserPayload& user = session.Me().user;
  if (!Collect(user, wanted.diceId)) {
    return session.Send("us", "CDR",
                        wire::CollectDiceReward{.diceData = user.diceData, .errorCode = 1});
  }
  const wire::NewDice& dice = **Collection().basicDices.Get(wanted.diceId);
  session.Send("us", "CDR",
               wire::CollectDiceReward{.diceId = wanted.diceId,
                                       .gemsReward = dice.gems,
                                       .coins = dice.coins,
                                       .diceValue = *user.diceData.Get(wanted.diceId)});
}

// --- Using, crafting and giving away ---

void Use(Session& session, const wire::UseDice& wanted) {
  wire::UserPayload& user = session.Me().user;
  user.activeDice = wanted.diceId;
  session.Send("us", "UD", wire::ActiveDice{.diceId = wanted.diceId});
}

// Takes the faces of so many full sets, and leaves one. False when there are not enough.
bool TakeSets(wire::UserPayload& user, const wire::Text& dice, int sets) {
  int64_t* faces = user.diceData.Get(dice);
  if (!faces || sets < 1 || wire::DiceValue(*faces).Sets() <= sets) return false;
  wire::DiceValue value(*faces);
  for (int face = 1; face <= wire::DiceValue::kFaces; ++face) value.Add(face, -sets);
  *faces = value.Packed();
  return true;
}

int SetsFor(const wire::CraftDice& wanted) {
  const auto* options = Collection().craft.Get(wanted.baseDice);
  if (!options) return 0;
  for (const wire::CraftOptions& option : *options) {
    if (option.craftDiceId == wanted.craftedDice) return option.count;
  }
  return 0;
}

void Craft(Session& session, const wire::CraftDice& wanted) {
  wire::UserPayload& user = session.Me().user;
  int sets = SetsFor(wanted);
  const auto* info = Collection().craftDices.Get(wanted.craftedDice);
  bool isOwned = std::ranges::count(user.craftDices, wanted.craftedDice) > 0;
  if (isOwned || !info || !*info || !TakeSets(user, wanted.baseDice, sets)) {
    return session.Send(
        "us", "CRD",
        wire::CraftDiceReward{
            .errorCode = 1, .userCraftDices = user.craftDices, .diceData = user.diceData});
  }
  user.craftDices.push_back(wanted.craftedDice);
  user.coins += (*info)->coins;
  user.gems += (*info)->gems;
  session.Send("us", "CRD",
               wire::CraftDiceReward{.gems = (*info)->gems,
                                     .coins = (*info)->coins,
                                     .baseDice = wanted.baseDice,
                                     .baseDiceValue = *user.diceData.Get(wanted.baseDice),
                                     .craftDiceId = wanted.craftedDice,
                                     .count = sets});
}

void GiveFace(Session& session, const wire::SendDiceMessage& message) {
  if (!message.Payload) return;
  const wire::SendDice& gift = *message.Payload;
  wire::UserPayload& user = session.Me().user;
  Player* friendly = gift.snuId.empty() ? nullptr : session.server.players.Find(gift.snuId, "");
  int64_t* own = user.diceData.Get(gift.diceId);
  wire::DiceValue value(own ? *own : 0);
  if (!friendly || value.Copies(gift.faceId) < 1) {
    return session.Send("us", "SDA", wire::SendDiceAck{.errorCode = 1});
  }
  value.Add(gift.faceId, -1);
  *own = value.Packed();
  int64_t& theirs = friendly->user.diceData[gift.diceId];
  wire::DiceValue received(theirs);
  received.Add(gift.faceId, 1);
  theirs = received.Packed();
  session.Send("us", "SDA", wire::SendDiceAck{.diceID = gift.diceId, .diceValue = *own});
}

// --- The older dices, which have levels ---

void Upgrade(Session& session, const wire::DiceUpgrade& wanted) {
  static constexpr int kCards[] = {1, 8, 16, 32, 64};
  static constexpr int kCoins[] = {0, 5000, 10'000, 50'000, 250'000};
  wire::UserPayload& user = session.Me().user;
  auto* found = user.dices.Get(wanted.diceId);
  if (!found || !*found) return;
  wire::DiceData& dice = **found;
  bool canRise = dice.level >= 0 && dice.level < std::ssize(kCards) &&
                 dice.count >= kCards[dice.level] && user.coins >= kCoins[dice.level];
  if (canRise) {
    dice.count -= kCards[dice.level];
    user.coins -= kCoins[dice.level];
    ++dice.level;
  }
  session.Send(
      "us", "DU",
      wire::DiceUpgradeAck{.diceId = wanted.diceId, .count = dice.count, .level = dice.level});
}

void Choose(Session& session, const wire::DiceSetting& wanted) {
  auto& settings = session.Me().user.diceSettings;
  for (const auto& [slot, dice] : wanted.diceSettings) settings[slot] = dice;
  session.Send("us", "DS", wire::DiceSetting{.diceSettings = settings});
}

const Handlers dices = {
    {"us", "CMDR", Decoded<CollectSeveral>},
    {"us", "CDR", Decoded<CollectOne>},
    {"us", "UD", Decoded<Use>},
    {"us", "CRD", Decoded<Craft>},
    {"us", "SD", Decoded<GiveFace>},
    {"us", "DU", Decoded<Upgrade>},
    {"us", "DS", Decoded<Choose>},
};

}  // namespace
}  // namespace server
