#include "account/user_manager.h"
#include "dice/new_dice_info_type.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "lobby/table_manager.h"
#include "wire/economy/dice_value.h"

namespace examples {
namespace {

using game::CurrentUser;
using game::ModalManager;
using game::The;

int64_t Copies(std::initializer_list<int> ofFaces, bool isCollected = false) {
  wire::DiceValue value;
  int face = 0;
  for (int copies : ofFaces) value.Add(++face, copies);
  if (isCollected) value.Collect();
  return value.Packed();
}

void FillDice() {
  game::UserData& player = CurrentUser();
  player.myDices = {
      {"22", Copies({1, 2, 3, 1, 1, 5})},      {"15", Copies({1, 1, 1, 1, 1, 1})},
      {"1", Copies({1, 1, 1, 1, 1, 1}, true)}, {"27", Copies({2, 1, 1, 1, 1, 3}, true)},
      {"3", Copies({1, 1, 1, 1, 1, 0})},       {"8", Copies({1, 0, 1, 1, 1, 0})},
      {"12", Copies({0, 0, 1, 1, 1, 0})},      {"21", Copies({0, 0, 0, 1, 1, 0})}};
  player.readyBasicDices = {"22", "15"};
  player.activeDice = "27";
}

const Examples dice = {
    {"DiceCollectionLayer",
     [] {
       Examples::Find("HomeScene")->open();
       FillDice();
       game::TableManager::InScene()->OpenDiceCollection();
     }},
    {"NewDiceInfoModal",
     [] {
       FillDice();
       The<ModalManager>().OpenNewDiceInfoModal("22", "DICE_AMBER", game::NewDiceInfoType::Basic,
                                                false);
     }},
    {"DiceUnlockModal",
     [] {
       The<ModalManager>().OpenDiceUnlockModal({"22", "27"}, 0);
     }},
    {"DiceCollectionInfoModal", [] { The<ModalManager>().OpenDiceCollectionInfoModal(1); }},
};

}  // namespace
}  // namespace examples
