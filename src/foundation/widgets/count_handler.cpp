/*
 * Shows a positive number in the label and hides the whole object for zero or less.
 */
#include "foundation/widgets/count_handler.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<CountHandler> components;

}  // namespace

void CountHandler::UpdateCount(int value) {
  Owner().SetActive(value > 0);
  if (value > 0) count->SetText(std::to_string(value));
}

}  // namespace game
