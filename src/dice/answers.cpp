/*
 * Applies the server's answers about dices to the local user and tells the interface through
 * events. diceAnswers routes each answer code to one handler, which typically updates CurrentUser,
 * works out the ready dices again and then raises its events, so that listeners find the new
 * state. collectReady asks for the dices that are ready once the player has been fetched;
 * ShowCollected has a case for that source, which shows them in a lobby popup.
 */
#include <algorithm>

#include "account/answer_dispatch.h"
#include "account/config_manager.h"
#include "account/moments.h"
#include "account/ready_dices.h"
#include "account/user_manager.h"
#include "dice/dice_tutorial.h"
#include "dice/modals.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "lobby/popups.h"
#include "social/friends_manager.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"

// The dices that the player collects. When something failed, the server tells what they really
// have.
namespace game {
namespace {

void AddClubPoints(UserData& player, int points) {
  // Players without a club and amounts below 1 are passed over, so callers can hand on the
  // answer's number unchecked.
  if (!player.clubData || points < 1) return;
  clubPointsChanged();
  player.clubData->clubPoints += points;
}

void OnDiceInUse(const wire::ActiveDice& ack) {
  UserData& player = CurrentUser();
  // A refused change leaves the dice in use as it was, and the event then carries no id.
  if (ack.errorCode == 0) player.activeDice = ack.diceId;
  EventDataUseDice data;
  data.errorCode = ack.errorCode;
  if (ack.errorCode == 0) data.diceID = ack.diceId;
  Raise("use-dice-ack", data);
  if (ack.errorCode != 0) player.SetFaces(ack.diceData);
}

// --- Collecting ---

void RaiseCollected(int errorCode, const wire::Text& dice = {}, int gems = 0, int clubPoints = 0) {
  EventDataCollectDice data;
  data.errorCode = errorCode;
  data.diceID = dice;
  data.reward = gems;
  data.clubPoints = clubPoints;
  Raise("collect-dice-ack", data);
}

void OnDiceCollected(const wire::CollectDiceReward& ack) {
  UserData& player = CurrentUser();
  // An answer without a dice id counts as failed even when its error code is 0, since there would
  // be no entry to write.
  bool failed = ack.errorCode != 0 || ack.diceId.IsNull();
  if (failed) {
    player.SetFaces(ack.diceData);
  } else {
    player.UpdateGem(ack.gemsReward);
    player.UpdateGold(ack.coins);
    player.myDices[ack.diceId] = ack.diceValue;
  }
  player.CalcReadyDiceCards(NewDiceInfoType::Basic);
  Raise("hud-update");
  if (failed) return RaiseCollected(ack.errorCode);
  SetDiceTutorial(player, false);
  RaiseCollected(0, ack.diceId, ack.gemsReward, ack.clubPoints);
  AddClubPoints(player, ack.clubPoints);
}

// All or nothing: a dice that the document lacks ends the answer.
void Reward(UserData& player, const wire::List<wire::Text>& dices) {
  const auto& known = The<ConfigManager>().GetDiceCollectionConfig().basicDices;
  int64_t coins = 0;
  int64_t gems = 0;
  for (const wire::Text& id : dices) {
    const wire::NewDice& dice = Need(Need(known.Get(id)));
    coins += dice.coins;
    gems += dice.gems;
  }
  // The balance changes only after the loop has found every dice: dices of 100 and 50 coins give
  // one update of 150, and an unknown third one gives none.
  player.UpdateGem(gems);
  player.UpdateGold(coins);
}

void ShowCollected(const wire::MultipleDiceReward& ack) {
  EventDataDiceComplete data;
  data.completedDiceIds = ack.diceIds;
  data.clubPoints = ack.clubPoints;
  switch (static_cast<FaceSource>(ack.type)) {
    case FaceSource::Chest:
      // A null list becomes an empty one, so that listeners needn't tell the two apart.
      data.unlockedDiceIds =
          ack.newDiceIds.IsNull() ? wire::List<wire::Text>::Empty() : ack.newDiceIds;
      return Raise("complete-dice-ack", data);
    case FaceSource::Club:
      return Raise("dice-complete-anim", data);
    case FaceSource::Login:
      if (ack.diceIds.empty()) return;
      // The popup may open after the answer is gone, so the lambda keeps its own ids and points.
      return ShowInLobby(WaitlistType::None, [dices = ack.diceIds, points = ack.clubPoints] {
        modals::OpenDiceUnlockModal(dices, points);
      });
  }
}

void OnDicesCollected(const wire::MultipleDiceReward& ack) {
  UserData& player = CurrentUser();
  bool failed = ack.errorCode != 0 || ack.diceIds.IsNull();
  // This comes first because it can end the handler: an unknown dice then leaves the faces as well
  // as the balance untouched.
  if (!failed) Reward(player, ack.diceIds);
  player.SetFaces(ack.diceData);
  player.CalcReadyDiceCards(NewDiceInfoType::Basic);
  Raise("hud-update");
  if (failed) return;
  SetDiceTutorial(player, false);
  ShowCollected(ack);
  for (const wire::Text& dice : ack.diceIds) {
    // These events carry no club points. The answer has one sum for all the dices, which is added
    // once below.
    RaiseCollected(0, dice, The<ConfigManager>().GetDiceCollectionInfo(dice).gems);
  }
  AddClubPoints(player, ack.clubPoints);
}

// --- Crafting ---

void TakeCraftedDice(UserData& player, const wire::CraftDiceReward& ack) {
  if (ack.gems >= 1) player.UpdateGem(ack.gems);
  if (ack.coins >= 1) player.UpdateGold(ack.coins);
  player.myDices[ack.baseDice] = ack.baseDiceValue;
  player.craftDices.push_back(ack.craftDiceId);
  AddClubPoints(player, ack.clubPoints);
}

void OnDiceCrafted(const wire::CraftDiceReward& ack) {
  UserData& player = CurrentUser();
  bool crafted = ack.errorCode == 0;
  if (crafted) {
    TakeCraftedDice(player, ack);
  } else {
    player.SetFaces(ack.diceData);
    // A refusal puts the crafted dices back to the server's list, but a null list keeps the local
    // one.
    if (!ack.userCraftDices.IsNull()) player.craftDices = ack.userCraftDices;
  }
  FindReadyDices(player);
  Raise("hud-update");
  EventDataCraftDice data;
  data.errorCode = ack.errorCode;
  // On a refusal the ids stay empty, so a CraftDiceCard stops its spinner without greying its
  // button.
  if (crafted) {
    data.baseDiceID = ack.baseDice;
    data.craftDiceID = ack.craftDiceId;
    data.gems = ack.gems;
    data.count = ack.count;
    data.coins = ack.coins;
    data.clubPoints = ack.clubPoints;
  }
  Raise("craft-dice-ack", data);
}

// --- Single faces ---

void OnFaceSent(const wire::SendDiceAck& ack) {
  if (ack.errorCode == 0) {
    UserData& player = CurrentUser();
    player.myDices[ack.diceID] = ack.diceValue;
    FindReadyDices(player);
    Raise("dice-notif-update");
    Raise("update_dice_collection_ui", std::string(ack.diceID));
  }
  EventSendDiceAckData data;
  data.errorCode = ack.errorCode;
  Raise("send-dice-ack", data);
}

// Only what comes from people whom the player knows is worth a list.
void ShowFaces(const wire::List<wire::DiceReceived>& faces) {
  auto& friends = The<FriendsManager>();
  bool isFromFriend = std::ranges::any_of(
      faces, [&](const auto& face) { return friends.GiftFriends().contains(face.senderFbId); });
  // One friend among the senders is enough to show the whole list, strangers' faces included.
  // Until the friends are loaded nobody can be told apart, so the list is shown then too.
  if (isFromFriend || !friends.IsLoaded()) modals::OpenDiceReceiveModal(faces);
}

void OnFacesFromFriends(const wire::List<wire::DiceReceived>& faces) {
  UserData& player = CurrentUser();
  // All the faces are added before the ready dices are worked out, so that two faces of the same
  // dice count together.
  for (const wire::DiceReceived& face : faces) player.AddNewDice(face.DiceId, face.FaceId, 1);
  FindReadyDices(player);
  Raise("dice-notif-update");
  for (const wire::DiceReceived& face : faces) {
    Raise("update_dice_collection_ui", std::string(face.DiceId));
  }
  if (!faces.empty() && NoteNews(faces))
    ShowInLobby(WaitlistType::None, [faces] { ShowFaces(faces); });
}

void OnFaceWon(const wire::LudoDiceFaceReward& message) {
  const wire::DiceFaceData& face = Need(message.Payload);
  The<UserManager>().pendingDiceFaceReward = face;
  UserData& player = CurrentUser();
  SetDiceTutorial(player, true);
  player.AddNewDice(face.DiceID, face.FaceID, 1);
  player.CalcReadyDiceCards(NewDiceInfoType::Basic);
  auto& social = *ThePhone().social;
  if (social.IsInitialized()) social.LogEvent("Kill_chest_open_2");
}

// --- The older dices, which have levels ---

// Nobody else tells the new balance. An upgrade that was refused costs nothing.
void OnDiceUpgraded(const wire::DiceUpgradeAck& ack) {
  UserData& player = CurrentUser();
  if (auto* dice = player.dices.Get(ack.diceId)) {
    // Only a step of exactly one level is paid for, and it has to be tested before the level is
    // overwritten. From level 3, an answer of 4 costs GetDiceLevelCost(4) and an answer of 3 costs
    // nothing; a repeated 4 finds the level already at 4 and isn't charged again.
    if (ack.level == dice->Make().level + 1) {
      // The cost is held at zero or more, so a negative one can't add gold.
      player.UpdateGold(-std::max(player.GetDiceLevelCost(ack.level), 0));
      Raise("hud-update");
    }
    (*dice)->count = ack.count;
    (*dice)->level = ack.level;
  }
  Raise("dice-upgrade", std::string(ack.diceId));
}

void OnDiceSettings(const wire::DiceSetting& setting) {
  if (!setting.diceSettings.IsNull()) CurrentUser().diceSettings = setting.diceSettings;
  Raise("dice-setting");
}

const Hearer collectReady(playerFetched, [](const wire::UserPayload&) {
  // The first one is left to the player, who is just being shown how.
  if (CurrentUser().eligibleForDiceRewardTutorial) return;
  CollectDices(CurrentUser().readyBasicDices, FaceSource::Login);
});

// Decoded gets the message type from the handler's own parameter, so a new answer needs just a
// handler that takes its wire type and an entry here.
const AnswerHandlers diceAnswers = {
    {"UD", Decoded<OnDiceInUse>},        {"CDR", Decoded<OnDiceCollected>},
    {"CMDR", Decoded<OnDicesCollected>}, {"CRD", Decoded<OnDiceCrafted>},
    {"SDA", Decoded<OnFaceSent>},        {"SD", Decoded<OnFacesFromFriends>},
    {"SRD", Decoded<OnFaceWon>},         {"DU", Decoded<OnDiceUpgraded>},
    {"DS", Decoded<OnDiceSettings>},
};

}  // namespace
}  // namespace game
