#include "server/dices.h"

#include <algorithm>
#include <array>

#include "server/buddies.h"
#include "server/built_in.h"
#include "server/chance.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/account/documents.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"
#include "wire/formatter.h"

using FaceWon = wire::Message<wire::DiceFaceData>;
template struct wire::Formatters<wire::Records<FaceWon>>;

// The dices that players collect face by face.
namespace server {
namespace {

// The client compares errors only with 0, but for faces that friends send.
constexpr int kRefused = 1;
constexpr int kLockedForFriend = 4;

const wire::DiceCollectionConfig& Collection() {
  static const auto collection = BuiltIn<wire::DiceCollectionConfig>("Config/diceCollectionConfig");
  return collection;
}

wire::DiceValue FacesOf(const wire::UserPayload& user, const wire::Text& dice) {
  const int64_t* faces = user.diceData.Get(dice);
  return wire::DiceValue(faces ? *faces : 0);
}

template <class Items>
bool Has(const Items& items, const wire::Text& id) {
  return std::ranges::find(items, id) != items.end();
}

// Pays for a dice that was completed or made. Gives the club points, which need a club.
int Pay(wire::UserPayload& user, const wire::NewDice& dice) {
  user.coins += dice.coins;
  user.gems += dice.gems;
  if (!user.userClubData) return 0;
  user.userClubData->clubPoints += dice.clubPoints;
  return dice.clubPoints;
}

// --- Collecting ---

// Takes the prize for the first full set of faces. None when there is none to have.
const wire::NewDice* Collect(wire::UserPayload& user, const wire::Text& dice) {
  const auto* info = Collection().basicDices.Get(dice);
  wire::DiceValue value = FacesOf(user, dice);
  if (!info || !*info || !value.IsReadyToCollect()) return nullptr;
  value.Collect();
  user.diceData[dice] = value.Packed();
  return info->get();
}

// The payload is a message itself, so the whole of it is read.
void CollectSeveral(Session& session, const wire::CollectMultipleDiceRewardMessage& message) {
  if (!message.Payload) return;
  wire::UserPayload& user = session.Me().user;
  wire::MultipleDiceReward reward{.diceIds = wire::List<wire::Text>::Empty(),
                                  .type = message.Payload->Type};
  for (const wire::Text& id : message.Payload->DiceIds) {
    const wire::NewDice* dice = Collect(user, id);
    if (!dice) continue;
    reward.diceIds.push_back(id);
    reward.clubPoints += Pay(user, *dice);
  }
  reward.diceData = user.diceData;
  session.Send("us", "CMDR", reward);
}

void CollectOne(Session& session, const wire::UseDice& wanted) {
  wire::UserPayload& user = session.Me().user;
  const wire::NewDice* dice = Collect(user, wanted.diceId);
  if (!dice) {
    return session.Send("us", "CDR",
                        wire::CollectDiceReward{.diceData = user.diceData, .errorCode = kRefused});
  }
  session.Send("us", "CDR",
               wire::CollectDiceReward{.diceId = wanted.diceId,
                                       .gemsReward = dice->gems,
                                       .clubPoints = Pay(user, *dice),
                                       .coins = dice->coins,
                                       .diceValue = FacesOf(user, wanted.diceId).Packed()});
}

// --- Using, crafting and giving away ---

void Use(Session& session, const wire::UseDice& wanted) {
  wire::UserPayload& user = session.Me().user;
  const wire::Text& dice = wanted.diceId;
  bool isTheirs = dice.empty() || FacesOf(user, dice).IsComplete() || Has(user.craftDices, dice) ||
                  Has(user.specialDices, dice);
  if (!isTheirs) {
    return session.Send("us", "UD",
                        wire::ActiveDice{.diceData = user.diceData, .errorCode = kRefused});
  }
  user.activeDice = dice;
  session.Send("us", "UD", wire::ActiveDice{.diceId = dice});
}

// Takes the faces of so many full sets, and leaves one. False when there are not enough.
bool TakeSets(wire::UserPayload& user, const wire::Text& dice, int sets) {
  wire::DiceValue value = FacesOf(user, dice);
  if (sets < 1 || value.Sets() <= sets) return false;
  for (int face = 1; face <= wire::DiceValue::kFaces; ++face) value.Add(face, -sets);
  user.diceData[dice] = value.Packed();
  return true;
}

int SetsFor(const wire::CraftDice& wanted) {
  const auto* options = Collection().craft.Get(wanted.baseDice);
  if (!options) return 0;
  auto option = std::ranges::find(*options, wanted.craftedDice, &wire::CraftOptions::craftDiceId);
  return option == options->end() ? 0 : option->count;
}

void Craft(Session& session, const wire::CraftDice& wanted) {
  wire::UserPayload& user = session.Me().user;
  int sets = SetsFor(wanted);
  const auto* info = Collection().craftDices.Get(wanted.craftedDice);
  bool isMade = Has(user.craftDices, wanted.craftedDice);
  if (isMade || !info || !*info || !TakeSets(user, wanted.baseDice, sets)) {
    return session.Send(
        "us", "CRD",
        wire::CraftDiceReward{
            .errorCode = kRefused, .userCraftDices = user.craftDices, .diceData = user.diceData});
  }
  user.craftDices.push_back(wanted.craftedDice);
  session.Send("us", "CRD",
               wire::CraftDiceReward{.gems = (*info)->gems,
                                     .coins = (*info)->coins,
                                     .baseDice = wanted.baseDice,
                                     .baseDiceValue = FacesOf(user, wanted.baseDice).Packed(),
                                     .craftDiceId = wanted.craftedDice,
                                     .count = sets,
                                     .clubPoints = Pay(user, **info)});
}

// Of the last copy nobody can part.
void SendFace(Session& session, const wire::SendDiceMessage& message) {
  if (!message.Payload) return;
  const wire::SendDice& gift = *message.Payload;
  Player& me = session.Me();
  Player* receiver = gift.snuId.empty() ? nullptr : session.server.players.Find(gift.snuId, "");
  wire::DiceValue own = FacesOf(me.user, gift.diceId);
  constexpr size_t kMostWaiting = 100;
  if (!receiver || receiver == &me || receiver->faces.size() >= kMostWaiting ||
      own.Copies(gift.faceId) < 2) {
    return session.Send("us", "SDA", wire::SendDiceAck{.errorCode = kRefused});
  }
  if (!receiver->user.diceData.contains(gift.diceId)) {
    return session.Send("us", "SDA", wire::SendDiceAck{.errorCode = kLockedForFriend});
  }
  own.Add(gift.faceId, -1);
  me.user.diceData[gift.diceId] = own.Packed();
  receiver->faces.push_back(
      {.senderFbId = me.user.fbid, .DiceId = gift.diceId, .FaceId = gift.faceId});
  if (Session* online = session.server.Find(receiver->user.userId)) GiveFacesFromFriends(*online);
  session.Send("us", "SDA", wire::SendDiceAck{.diceID = gift.diceId, .diceValue = own.Packed()});
}

// --- The older dices, which have levels ---

void Upgrade(Session& session, const wire::DiceUpgrade& wanted) {
  static constexpr int kCards[] = {1, 8, 16, 32, 64};
  static constexpr int kCoins[] = {0, 5000, 10'000, 50'000, 250'000};
  wire::UserPayload& user = session.Me().user;
  auto* found = user.dices.Get(wanted.diceId);
  if (!found || !*found) {
    return session.Send("us", "DU", wire::DiceUpgradeAck{.diceId = wanted.diceId});
  }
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

// None for a card that the player doesn't have.
const wire::DiceData* CardOf(const wire::UserPayload& user, const wire::Text& dice) {
  const auto* card = user.dices.Get(dice);
  return card && *card && (*card)->level > 0 ? card->get() : nullptr;
}

std::string SlotOf(wire::GameMode mode, wire::RoomType room) {
  return std::to_string(static_cast<int>(mode)) + ":" + std::to_string(static_cast<int>(room));
}

void Choose(Session& session, const wire::DiceSetting& wanted) {
  wire::UserPayload& user = session.Me().user;
  if (user.diceSettings.IsNull())
    user.diceSettings = wire::OrderedMap<wire::Text, wire::Text>::Empty();
  for (auto mode : {wire::GameMode::OneVsOne, wire::GameMode::FourPlayer, wire::GameMode::Private,
                    wire::GameMode::Teamup}) {
    for (auto room : {wire::RoomType::Classic, wire::RoomType::Quick}) {
      std::string slot = SlotOf(mode, room);
      const wire::Text* dice = wanted.diceSettings.Get(slot);
      if (!dice) continue;
      if (CardOf(user, *dice)) user.diceSettings[slot] = *dice;
      if (*dice == "0") user.diceSettings.erase(slot);
    }
  }
  session.Send("us", "DS", wire::DiceSetting{.diceSettings = user.diceSettings});
}

const Handlers dices = {
    {"us", "CMDR", Decoded<CollectSeveral>},
    {"us", "CDR", Decoded<CollectOne>},
    {"us", "UD", Decoded<Use>},
    {"us", "CRD", Decoded<Craft>},
    {"us", "SD", Decoded<SendFace>},
    {"us", "DU", Decoded<Upgrade>},
    {"us", "DS", Decoded<Choose>},
};

}  // namespace

void GiveFaces(wire::UserPayload& user, const wire::Text& dice, int face, int copies) {
  wire::DiceValue value = FacesOf(user, dice);
  value.Add(face, copies);
  user.diceData[dice] = value.Packed();
  auto& card = user.dices[dice];
  if (!card) card = wire::DiceData{.level = 1};
  card->count += copies;
}

bool TakeFaceBack(wire::UserPayload& user, const wire::Text& dice, int face) {
  if (FacesOf(user, dice).Copies(face) == 0) return false;
  GiveFaces(user, dice, face, -1);
  return true;
}

wire::ChestRewardData AnyDiceFace(const wire::UserPayload& user) {
  constexpr int kFirstDice = 6;
  const auto& known = Collection().basicDices;
  int collected = 0;
  for (const auto& [id, faces] : user.diceData) collected += wire::DiceValue(faces).IsCollected();
  int open = std::min(kFirstDice + collected, static_cast<int>(known.size()));
  auto dice = known.begin() + Chance().Int(0, open);
  // The collection tells how many others are to be found before each new one.
  auto isNew = [&](const auto& each) { return !user.diceData.contains(each.first); };
  if (isNew(*dice)) dice = std::ranges::find_if(known, isNew);
  return {.diceId = dice->first,
          .type = wire::GameCurrencyType::ItemDice,
          .count = 1,
          .faceId = Chance().Int(1, wire::DiceValue::kFaces + 1)};
}

void CompleteFirstDice(Session& session) {
  wire::UserPayload& user = session.Me().user;
  wire::Text almost;
  for (const auto& [id, faces] : user.diceData) {
    wire::DiceValue value(faces);
    if (value.IsCollected() || value.IsComplete()) return;
    if (almost.empty() && value.FacesFound() == wire::DiceValue::kFaces - 1) almost = id;
  }
  if (almost.empty()) return;
  int face = 1;
  while (FacesOf(user, almost).Copies(face) > 0) ++face;
  GiveFaces(user, almost, face, 1);
  session.Send("us", "SRD", wire::DiceFaceData{.DiceID = almost, .FaceID = face});
}

bool IsDiceFace(const wire::Text& dice, int face) {
  return Collection().basicDices.contains(dice) && face >= 1 && face <= wire::DiceValue::kFaces;
}

TableDice DiceFor(const wire::UserPayload& user, wire::GameMode mode, wire::RoomType room) {
  static const auto catalogue = BuiltIn<wire::DiceConfig>("Config/dice");
  const wire::Text* chosen = user.diceSettings.Get(SlotOf(mode, room));
  const wire::DiceData* card = chosen ? CardOf(user, *chosen) : nullptr;
  if (!card) return {.id = user.activeDice};
  TableDice dice{.id = *chosen};
  auto info = std::ranges::find(catalogue.dices, *chosen, &wire::DiceInfo::id);
  if (info == catalogue.dices.end()) return dice;
  constexpr size_t kLevels = 5;
  size_t level = std::min<size_t>(card->level, kLevels);
  if (level <= info->undoCosts.size()) dice.undoCost = info->undoCosts[level - 1];
  dice.hasExtraUndo = info->undoCosts.size() > kLevels && info->undoCosts[kLevels] == 0;
  return dice;
}

}  // namespace server
