/*
 * Shows a random tip at first, then steps through the list on a timer and starts over at its end.
 */
#include "foundation/widgets/loading_tips.h"

#include "engine/component_type.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<LoadingTips> components;

}  // namespace

void LoadingTips::OnCreated() {
  if (loadingTips.empty()) return;
  // The last one never comes first.
  currIndex = World::Current()->random.Int(0, int(loadingTips.size()) - 1);
  text->SetLocaleText(loadingTips[currIndex]);
}

void LoadingTips::OnUpdate() {
  stateTime += World::Current()->Delta();
  if (stateTime <= changeTipsTime || loadingTips.empty()) return;
  stateTime = 0;
  // The index is raised after each tip: with three tips it reaches 3 and must return to 0 before
  // the read.
  if (currIndex == int(loadingTips.size())) currIndex = 0;
  text->SetLocaleText(loadingTips[currIndex++]);
}

}  // namespace game
