/*
 * Registers examples that show the dice screens: the collection, crafting, faces received from
 * friends and the special dice. Many entries write made-up dice into the current user and then
 * call the function that opens the screen, so data comes before opening. FillDice serves the
 * screens built on `myDices`, while FillCards serves those built on `dices` and `diceSettings`.
 * Entries that need the lobby open the HomeScene example first, because it brings the scene that
 * TableManager is taken from and because it writes `readyBasicDices` itself.
 */
#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/collection/new_dice_info_modal.h"
#include "dice/modals.h"
#include "dice/received/dice_complete_anim.h"
#include "engine/animator.h"
#include "engine/resources.h"
#include "engine/world.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "lobby/table_manager.h"
#include "social/friends_manager.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"

namespace examples {
namespace {

using engine::Object;
using game::CurrentUser;
using game::ModalManager;
using game::The;

// Packs the copies owned of a die's faces into one number. The position in the list is the face,
// counted from 1, so {1, 0, 1, 1, 1, 0} leaves faces 2 and 6 without a copy. Collect comes after
// the copies are added and before the value is packed.
int64_t Copies(std::initializer_list<int> ofFaces, bool isCollected = false) {
  wire::DiceValue value;
  int face = 0;
  for (int copies : ofFaces) value.Add(++face, copies);
  if (isCollected) value.Collect();
  return value.Packed();
}

// Covers the stages a die can be in: 21 has two faces, 3 lacks only the six, 22 and 15 have a full
// set not yet collected, and 1, 27, 12 and 7 are collected.
void FillDice() {
  game::UserData& player = CurrentUser();
  player.myDices = {
      {"22", Copies({1, 2, 3, 1, 1, 5})},       {"15", Copies({1, 1, 1, 1, 1, 1})},
      {"1", Copies({1, 1, 1, 1, 1, 1}, true)},  {"27", Copies({2, 1, 1, 1, 1, 3}, true)},
      {"3", Copies({1, 1, 1, 1, 1, 0})},        {"8", Copies({1, 0, 1, 1, 1, 0})},
      {"12", Copies({3, 4, 3, 3, 5, 3}, true)}, {"21", Copies({0, 0, 0, 1, 1, 0})},
      {"7", Copies({3, 3, 4, 3, 3, 3}, true)}};
  // Keep this in step with the copies above: both dice hold at least one of each face and are not
  // collected. The active die, 27, is a collected one.
  player.readyBasicDices = {"22", "15"};
  player.activeDice = "27";
}

void OpenInfo(const char* id, game::NewDiceInfoType type) {
  FillDice();
  // The title comes from the configuration, so the id must be known there even when the player has
  // no copies, as with 43.
  const auto& info = The<game::ConfigManager>().GetDiceCollectionInfo(id);
  game::modals::OpenNewDiceInfoModal(id, info.diceName, type, false);
}

void FillCards() {
  game::UserData& player = CurrentUser();
  player.dices = {{"12", wire::DiceData{.count = 5, .level = 1}},
                  {"27", wire::DiceData{.count = 21, .level = 5}},
                  {"1", wire::DiceData{.count = 9, .level = 2}},
                  {"58", wire::DiceData{.count = 32, .level = 3}}};
  player.diceSettings = {{"1:1", "58"}, {"2:1", "27"}, {"2:2", "58"}};
}

void OpenFacesFromFriends() {
  const std::pair<const char*, const char*> friends[] = {{"Mariam", "avatar_5"},
                                                         {"Greta", "avatar_9"},
                                                         {"Tomas", "avatar_14"},
                                                         {"Omar", "avatar_20"},
                                                         {"Mei", "avatar_22"}};
  const char* dice[] = {"27", "19", "12", "3", "21"};
  wire::List<wire::DiceReceived> faces;
  for (const auto& [name, avatar] : friends) {
    The<game::FriendsManager>().fbFriends[name] = {.name = name, .avatarId = avatar, .fbid = name};
    // Taken before the push, so it is the index of the face being added. It also indexes `dice`,
    // which therefore needs at least as many entries as `friends`. The faces run 1, 6, 5, 4, 3:
    // for place 2, 10 % 6 is 4, plus 1 gives 5.
    int place = int(faces.size());
    faces.push_back({.senderFbId = name, .DiceId = dice[place], .FaceId = 1 + place * 5 % 6});
  }
  The<game::FriendsManager>().friendsLoaded = true;
  game::modals::OpenDiceReceiveModal(faces);
}

// Side by side, with a six.
void ShowSpecialDice() {
  Object& table = engine::World::Current()->AddRoot("table");
  // Four dice 200 apart, centred on zero: -300, -100, 100 and 300.
  float x = -300;
  for (const char* id : {"73", "74", "81", "82"}) {
    auto layout =
        engine::resources::FindTemplate("Prefabs/Dice/Special/dice" + std::string(id) + "_anim");
    Object& die = Instantiate(layout, &table);
    die.SetLocalPosition({x, 0});
    x += 200;
    auto& animator = *die.Get<engine::Animator>();
    animator.SetTrigger("rollagain");
    // The capture refers to the animator itself and not to the loop's variable, so it still holds
    // when the callback runs after the loop has moved on.
    animator.After(0.2f, [&animator] { animator.SetTrigger("roll6"); });
  }
}

const Examples dice = {
    {"DiceCollectionLayer",
     [] {
       Examples::Find("HomeScene")->open();
       // Has to follow HomeScene, whose own data sets `readyBasicDices` to 1 and 2 and would
       // replace what is filled here.
       FillDice();
       game::TableManager::InScene()->OpenDiceCollection();
     }},
    {"FirstDiceLesson",
     [] {
       Examples::Find("HomeScene")->open();
       CurrentUser().myDices = {{"1", Copies({1, 1, 1, 1, 1, 1})},
                                {"3", Copies({1, 0, 1, 1, 0, 0})},
                                {"8", Copies({1, 0, 0, 0, 1, 0})}};
       CurrentUser().readyBasicDices = {"1"};
       CurrentUser().eligibleForDiceRewardTutorial = true;
       game::TableManager::InScene()->OpenDiceCollection();
     }},
    {"NewDiceInfoModal",
     [] {
       FillDice();
       game::modals::OpenNewDiceInfoModal("22", "DICE_AMBER", game::NewDiceInfoType::Basic, false);
     }},
    {"CraftView", [] { OpenInfo("43", game::NewDiceInfoType::Craft); }},
    {"CraftList",
     [] {
       OpenInfo("7", game::NewDiceInfoType::Basic);
       // The modal can be fetched only once OpenInfo has opened it; pressing its craft button then
       // leads on to the list.
       Object& modal = *The<ModalManager>().GetModal("NewDiceInfoModal");
       modal.Get<game::NewDiceInfoModal>()->OnClickCraft();
     }},
    {"CraftAnimationModal", [] { game::modals::OpenCraftAnimationModal("43", 4'400, 32, 42); }},
    {"DiceFaceReceiveModal",
     [] { game::modals::OpenDiceFaceRecieveModal({.DiceID = "19", .FaceID = 4}); }},
    {"DiceReceiveModal", &OpenFacesFromFriends},
    {"DiceCompleteAnim",
     [] {
       Examples::Find("HomeScene")->open();
       engine::World::Current()
           ->FindByTag("ModalLayer")
           ->Parent()
           ->GetInChildren<game::DiceCompleteAnim>()
           ->ShowDiceCompleteAnim("22", 27);
     }},
    {"dice73_anim", [] { ShowSpecialDice(); }},
    {"CollectionModal",
     [] {
       FillCards();
       game::modals::OpenCollectionModal();
     }},
    {"DiceInfoModal",
     [] {
       FillCards();
       game::modals::OpenDiceInfoModal("58");
     }},
    {"DiceSelectModal",
     [] {
       FillCards();
       game::modals::OpenDiceSelectModal("58");
     }},
    {"TeachUndoModal", [] { game::modals::OpenTeachUndoModal(); }},
    {"DiceUnlockModal",
     [] {
       game::modals::OpenDiceUnlockModal({"22", "27"}, 0);
     }},
    {"DiceCollectionInfoModal",
     [] {
       CurrentUser().chestData.ChestKillMaxCap = 20;
       game::modals::OpenDiceCollectionInfoModal(1);
     }},
};

}  // namespace
}  // namespace examples
