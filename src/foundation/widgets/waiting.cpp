#include "foundation/widgets/waiting.h"

#include <algorithm>
#include <vector>

#include "engine/component_type.h"
#include "engine/graphic.h"
#include "engine/world.h"
#include "foundation/base_scroll_view.h"
#include "foundation/follows_player.h"
#include "foundation/main_thread_dispatcher.h"
#include "foundation/screen.h"

namespace game {
namespace {

const Components<Waiting> components;

template <class T>
std::vector<T*> ShownIn(Object& screen) {
  std::vector<T*> shown;
  screen.CollectInChildren(shown);
  return shown;
}

// Where the player has scrolled to.
struct Place {
  Ref<ScrollView> view;
  Vec2 offset;
  float part;  // 0 and 1 are the ends

  static float PartOf(ScrollView& view) {
    Vec2 position = view.NormalisedPosition();
    return std::clamp(view.vertical ? position.y : position.x, 0.0f, 1.0f);
  }
  explicit Place(ScrollView& view)
      : view(view), offset(view.Content().LocalPosition()), part(PartOf(view)) {}

  // Lists open at one of their ends. One that stands elsewhere was scrolled since.
  void Return() const {
    if (!view) return;
    float now = PartOf(*view);
    if (now == part || (now > 0 && now < 1)) return;
    view->Content().SetLocalPosition(offset);
    Vec2 position = view->NormalisedPosition();
    view->SetNormalisedPosition(
        {std::clamp(position.x, 0.0f, 1.0f), std::clamp(position.y, 0.0f, 1.0f)});
    // Its rows come along before they are seen.
    if (auto* list = view->Owner().Get<BaseScrollView>()) list->OnUpdate();
  }
};

// Lists that begin anew may have their entries only with the answer. Some screens close instead.
Routine ReturnWhenFilled(Ref<Object> screen, std::vector<Place> places) {
  while (screen && screen->IsActive()) {
    if (ShownIn<Waiting>(*screen).empty()) {
      World::Current()->Layout();
      for (const Place& place : places) place.Return();
      co_return;
    }
    co_await NextFrame();
  }
}

void BeginAnew(Ref<Object> screen) {
  std::vector<Place> places;
  for (ScrollView* view : ShownIn<ScrollView>(*screen)) places.emplace_back(*view);
  World::Current()->Guard("screen", [&] { screen->Get<Screen>()->BeginAnew(); });
  The<MainThreadDispatcher>().Enqueue(ReturnWhenFilled(screen, std::move(places)));
}

// Those whose answer is still to come show it then.
void AddFollowing(std::vector<Ref<Object>>& screens) {
  std::vector<FollowsPlayer*> shown;
  for (Object* root : World::Current()->Roots()) root->CollectInChildren(shown);
  for (FollowsPlayer* screen : shown) {
    Object& at = dynamic_cast<Component*>(screen)->Owner();
    if (!screen->MayBeginAnew() || !ShownIn<Waiting>(at).empty()) continue;
    if (std::ranges::find(screens, &at, &Ref<Object>::get) == screens.end()) screens.push_back(at);
  }
}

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
  AddFollowing(screens);
  for (auto& screen : screens) {
    if (screen && screen->IsActive()) BeginAnew(screen);
  }
}

}  // namespace game
