/*
 * Fills a dialog with one or two buttons from its parameters and runs a button's action when it is
 * pressed. Initialize keeps a copy of the parameters, from which the click methods take the action
 * later.
 */
#include "foundation/common_modal.h"

#include "engine/component_type.h"
#include "foundation/audio_manager.h"

namespace game {
namespace {

const Components<CommonModal> components;

constexpr float kFromMiddle = 125;

void Place(Button& button, bool shown, float x) {
  Object& object = button.Owner();
  object.SetActive(shown);
  // An action may have switched it off against a second press.
  button.SetInteractable(true);
  // The height comes from the layout and is kept.
  object.SetLocalPosition({x, object.LocalPosition().y});
}

}  // namespace

void CommonModal::Initialize(const CommonModalParams& options) {
  currOptions_ = options;
  stubborn = options.stubborn;
  redBtnName->SetTag(options.redBtnName);
  greenBtnName->SetTag(options.greenBtnName);
  heading->SetTag(options.heading);
  ribbon->Owner().SetActive(!options.heading.empty());
  message->SetTag(options.message);

  // One button always stays, in the middle when it is alone.
  bool red = options.redBtnAction && !options.redBtnName.empty();
  // Red needs both a name and an action. Green needs them too beside red, but alone it stays
  // without either, and a press then just plays the click.
  bool green = !red || (options.greenBtnAction && !options.greenBtnName.empty());
  // Two buttons stand at -125 and 125, a single one at 0.
  Place(*redBtn, red, green ? -kFromMiddle : 0);
  Place(*greenBtn, green, red ? kFromMiddle : 0);

  bool isGood = options.isGood || (red && green);
  hero->SetSprite(isGood ? "Sprites/lobby/pawn_green_wink" : "Sprites/brand/pawn_wow");
  ribbon->SetSprite(isGood ? "Sprites/ui/ribbon_blue" : "Sprites/ui/ribbon");
}

void CommonModal::OnGreenBtnClicked() { Press(currOptions_.greenBtnAction, *greenBtn); }

void CommonModal::OnRedBtnClicked() { Press(currOptions_.redBtnAction, *redBtn); }

void CommonModal::Press(const ButtonAction& action, Button& button) {
  PlaySound("click", 1);
  // The action may fill this dialog anew.
  if (ButtonAction kept = action) kept(&button);
}

void CommonModal::CloseByOverlay() {
  if (!stubborn) CloseModal(false);
}

}  // namespace game
