#include "foundation/widgets/waiting.h"

#include <algorithm>
#include <vector>

#include "engine/component_type.h"
#include "engine/graphic.h"
#include "engine/world.h"
#include "foundation/screen.h"

namespace game {
namespace {

const Components<Waiting> components;

}  // namespace

void Waiting::OnEnabled() {
  answer_.Begin();
  waited_ = 0;
  if (patience > 0) Owner().Get<Graphic>()->SetAlpha(0);
}

void Waiting::OnUpdate() {
  Spin();
  if (waited_ >= patience) return;
  waited_ += World::Current()->Delta();
  if (waited_ >= patience) Owner().Get<Graphic>()->SetAlpha(1);
}

void Waiting::EndLost() {
  std::vector<Waiting*> shown;
  for (Object* root : World::Current()->Roots()) root->CollectInChildren(shown);
  std::vector<Ref<Object>> screens;
  for (Waiting* waiting : shown) {
    if (!waiting->answer_.IsLost()) continue;
    Object* at = &waiting->Owner();
    at->SetActive(false);
    while (at && !at->Get<Screen>()) at = at->Parent();
    if (at && std::ranges::find(screens, at, &Ref<Object>::get) == screens.end()) {
      screens.push_back(*at);
    }
  }
  for (auto& screen : screens) {
    if (!screen || !screen->IsActive()) continue;
    World::Current()->Guard("screen", [&] { screen->Get<Screen>()->BeginAnew(); });
  }
}

}  // namespace game
