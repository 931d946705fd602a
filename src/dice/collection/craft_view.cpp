/*
 * Draws what a craft dice is made from. Show finds the basic dice and the cost, marks which faces
 * can be spared, and returns whether the dice can be made now. The cost is counted in whole sets,
 * beyond the one the player keeps. A tap swaps between the dice alone and its faces, while a dice
 * that is already made stays alone.
 */
#include "dice/collection/craft_view.h"

#include <algorithm>

#include "account/config_manager.h"
#include "dice/collection/dice_order.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"

namespace game {
namespace {

const Components<CraftFace, CraftView> components;

constexpr float kTurn = 0.2f;
// Where the basic dice stands beside its faces.
constexpr float kAside = -224;
constexpr float kAlone = 1.1f;

}  // namespace

void CraftFace::Show(const std::string& diceId, int face, int spare, bool isEnough) {
  picture->Show(diceId, face);
  circle->SetSprite(isEnough ? "Sprites/look/chip_green" : "Sprites/ui/button_red");
  count->SetText(std::to_string(spare));
}

bool CraftView::Show(const std::string& craftDiceId) {
  const UserData& user = CurrentUser();
  auto& configs = The<ConfigManager>();
  std::string base = configs.GetDiceCollectionInfo(craftDiceId).baseDice;
  wire::DiceValue value = ValueOf(user, base);
  int required = CraftRequirement(configs.GetDiceCollectionConfig(), craftDiceId);
  for (int face = 1; face <= wire::DiceValue::kFaces; ++face) {
    // One copy stays with the player: 4 copies leave 3 to spare, and 0 copies give 0 instead of
    // -1.
    int spare = std::max(value.Copies(face) - 1, 0);
    faces[face - 1]->Show(base, face, spare, spare >= required);
  }
  ShowDice(*dice_face, base, 1);
  dice_name->SetLocaleText(configs.GetDiceCollectionInfo(base).diceName);
  bool isMade = user.IsCraftDicePresent(craftDiceId);
  ShowBase(isMade, std::max(value.Sets() - 1, 0), required);
  return !isMade && CanSpare(user, base, required);
}

void CraftView::ShowBase(bool isMade, int spareSets, int required) {
  // A made dice shows its cost as fully paid, whatever stock is left. Otherwise 2 spare sets of 5
  // read "2 / 5" and fill 0.4 of the bar.
  int shown = isMade ? required : std::min(spareSets, required);
  dice_count->SetText(std::to_string(shown) + " / " + std::to_string(required));
  filler_bar->SetFillAmount(required > 0 ? float(shown) / float(required) : 0);
  sub_title->SetTag(isMade ? "DICE_CRAFTED" : "FACE_REQUIRED",
                    {{"COUNT", std::to_string(required)}});
  base_dice->SetInteractable(!isMade);
  tapHint->SetActive(!isMade);
  // The dice no longer takes taps here, so faces left open could not be closed by the player.
  if (isMade) HideFaces();
}

void CraftView::HideFaces() {
  isBaseInfoShown_ = false;
  base_dice->Owner().SetLocalPosition({0, base_dice->Owner().LocalPosition().y});
  base_dice->Owner().SetScale(kAlone);
  faceContainer->SetActive(false);
  base_face->SetActive(true);
}

void CraftView::OnClickDiceTap() {
  Click();
  isBaseInfoShown_ = !isBaseInfoShown_;
  faceContainer->SetActive(isBaseInfoShown_);
  base_face->SetActive(!isBaseInfoShown_);
  MoveLocalX(base_dice->Owner(), isBaseInfoShown_ ? kAside : 0, kTurn);
  ScaleTo(base_dice->Owner(), isBaseInfoShown_ ? 1 : kAlone, kTurn);
}

}  // namespace game
