#include "foundation/renew_screens.h"

#include <algorithm>
#include <vector>

#include "engine/world.h"
#include "foundation/base_scroll_view.h"
#include "foundation/follows_player.h"
#include "foundation/main_thread_dispatcher.h"
#include "foundation/screen.h"
#include "foundation/widgets/waiting.h"

namespace game {
namespace {

template <class T>
std::vector<T*> ShownIn(const std::vector<Object*>& places) {
  std::vector<T*> shown;
  for (Object* place : places) place->CollectInChildren(shown);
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
    if (ShownIn<Waiting>({screen.get()}).empty()) {
      World::Current()->Layout();
      for (const Place& place : places) place.Return();
      co_return;
    }
    co_await NextFrame();
  }
}

void BeginAnew(Ref<Object> screen) {
  std::vector<Place> places;
  for (ScrollView* view : ShownIn<ScrollView>({screen.get()})) places.emplace_back(*view);
  World::Current()->Guard("screen", [&] { screen->Get<Screen>()->BeginAnew(); });
  The<MainThreadDispatcher>().Enqueue(ReturnWhenFilled(screen, std::move(places)));
}

}  // namespace

void RenewScreens() {
  std::vector<Ref<Object>> outdated;
  auto add = [&](Object& screen) {
    if (std::ranges::find(outdated, &screen, &Ref<Object>::get) == outdated.end()) {
      outdated.push_back(screen);
    }
  };
  for (Waiting* waiting : ShownIn<Waiting>(World::Current()->Roots())) {
    if (!waiting->IsLost()) continue;
    Object* at = &waiting->Owner();
    at->SetActive(false);
    while (at && !at->Get<Screen>()) at = at->Parent();
    if (at) add(*at);
  }
  for (FollowsPlayer* screen : ShownIn<FollowsPlayer>(World::Current()->Roots())) {
    Object& at = dynamic_cast<Component*>(screen)->Owner();
    // One whose answer is still to come shows it then.
    if (screen->MayBeginAnew() && ShownIn<Waiting>({&at}).empty()) add(at);
  }
  for (auto& screen : outdated) {
    if (screen && screen->IsActive()) BeginAnew(screen);
  }
}

}  // namespace game
