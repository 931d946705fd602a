/*
 * Sizes the dice picker to the number of dice it shows and closes it as soon as one has been
 * requested.
 */
#include "clubs/feed/choose_dice_request_modal.h"

#include <algorithm>

#include "engine/component_type.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<ChooseDiceRequestModal> components;

}  // namespace

// As large as its dice need; many are scrolled.
void ChooseDiceRequestModal::Initialize() {
  constexpr int kColumns = 4, kRows = 3;
  constexpr Vec2 kCard{192, 226}, kAround{38, 168};
  diceCollectionPage->Show(NewDiceInfoType::Request);
  int count = diceCollectionPage->DiceCount();
  int columns = std::clamp(count, 1, kColumns);
  // Rounds up: 5 dice take 4 columns and 2 rows, so the panel is 226 * 2 + 168 = 620 high. An
  // empty collection still gets one row.
  int rows = std::clamp((count + kColumns - 1) / kColumns, 1, kRows);
  Object& page = diceCollectionPage->Owner();
  page.SetSize({kCard.x * float(columns) + kAround.x - 6, page.Size().y});
  Panel().SetSize({Panel().Size().x, kCard.y * float(rows) + kAround.y});
}

void ChooseDiceRequestModal::OnCreated() {
  ListenWhileShown("request-dice", this, &ChooseDiceRequestModal::RequestDice);
}

}  // namespace game
