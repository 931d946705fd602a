/*
 * Keeps two object trees, one for the running scene and one for survivors, and steps their
 * components in each call of Frame. Components enter the step lists through Admit and leave
 * through Dismiss, which puts a null in their place, so that loops over a list keep their indices
 * until Compact closes the gaps at the end of the frame. Posted actions, scene loads and layouts
 * wait in queues that Frame works off at fixed points. Steps run inside Guard, so a standard
 * exception is reported and the rest of the frame goes on.
 */
#include "engine/world.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

#include "engine/input.h"
#include "engine/phone.h"
#include "engine/resources.h"
#include "engine/tween.h"

namespace engine {
namespace {

World* current = nullptr;
int lastId = 0;

constexpr float kFixedStep = 0.02f;
// A group that keeps changing its own size must not hold up the frame.
constexpr int kLayoutRounds = 8;

int64_t Milliseconds(clockid_t clock) {
  timespec now{};
  clock_gettime(clock, &now);
  return int64_t{now.tv_sec} * 1000 + now.tv_nsec / 1'000'000;
}

// The system's clock at the start, and from then on the time that has passed, sleep included: who
// sets the clock changes no countdown of a running game.
std::function<int64_t()> SteadyUtc() {
  // With the system's clock at 10,000 ms and 400 ms since boot, start is 9,600; 50 ms later the
  // result is 9,600 + 450 = 10,050.
  int64_t start = Milliseconds(CLOCK_REALTIME) - Milliseconds(CLOCK_BOOTTIME);
  return [start] { return start + Milliseconds(CLOCK_BOOTTIME); };
}

}  // namespace

World::World(const Settings& settings)
    : utcMilliseconds(SteadyUtc()),
      random(settings.seed),
      mainThread(std::make_shared<MainThread>()),
      tweens(std::make_unique<Tweens>()),
      input(std::make_unique<Input>()),
      phone(std::make_unique<Phone>()),
      id_(++lastId),
      screen_(settings.screen) {
  current = this;
  sceneRoot_ = Make("Scene");
  survivors_ = Make("Survivors");
  for (Object* root : {sceneRoot_.get(), survivors_.get()}) {
    root->isRoot_ = true;
    root->active_ = true;
  }
  // Sizes both roots, so they have to exist by now.
  SetScreenPixels(settings.screen);
  phone->UseDesktop();
}

World::~World() {
  quitting_ = true;
  // Anew each time: a destroyed step may still make objects.
  for (auto roots = Roots(); !roots.empty(); roots = Roots()) roots.front()->Destroy();
  FreeBuried();
  mainThread->Close();
  Forget();
  if (current == this) current = nullptr;
}

World* World::Current() { return current; }

void World::Frame(float seconds) {
  delta_ = seconds;
  now_ += seconds;
  timers.BeginFrame(now_);
  routines.BeginFrame(now_);
  Guard("input", [this] { input->Advance(); });
  RunStarts();
  Visit(kUpdates, &Component::OnUpdate);
  RunFixed(seconds);
  timers.Advance();
  routines.Advance();
  tweens->Advance(now_);
  Visit(kLateUpdates, &Component::OnLateUpdate);
  RunPosted();
  routines.EndFrame();
  FreeBuried();
  RunSceneLoads();
  Layout();
  for (int list = 0; list < kStepLists; ++list) Compact(static_cast<StepList>(list));
}

void World::RunStarts() {
  auto& starts = steps_[kStarts];
  // What a start creates starts in the same frame.
  for (size_t i = 0; i < starts.size(); ++i) {
    Component* component = starts[i];
    if (!component) continue;
    // Entry and slot are cleared before OnStart, so a Dismiss from inside it finds nothing left to
    // clear. started_ is set first too: a start that throws is not tried again.
    starts[i] = nullptr;
    component->slots_[kStarts] = -1;
    component->started_ = true;
    Guard(component->type_->name, [&] { component->OnStart(); });
  }
  starts.clear();
}

void World::Visit(StepList list, void (Component::*step)()) {
  // What begins to run meanwhile is visited from the next frame on.
  size_t count = steps_[list].size();
  for (size_t i = 0; i < count; ++i) {
    // Read by index each time, because a step may admit components and make the vector move its
    // storage. A component whose start has not run yet is passed over.
    Component* component = steps_[list][i];
    if (component && component->started_) {
      Guard(component->type_->name, [&] { (component->*step)(); });
    }
  }
}

void World::RunFixed(float seconds) {
  // After a long pause, what was missed is dropped.
  fixedDue_ = std::min(fixedDue_ + seconds, 0.34f);
  // The remainder carries over: a frame of 0.05 s runs two steps and leaves about 0.01 s for the
  // next. The cap of 0.34 s allows at most 17 steps in one frame.
  while (fixedDue_ >= kFixedStep) {
    fixedDue_ -= kFixedStep;
    Visit(kFixedUpdates, &Component::OnFixedUpdate);
  }
}

void World::RunPosted() {
  // What an action posts runs in the same frame.
  for (auto actions = mainThread->Take(); !actions.empty(); actions = mainThread->Take()) {
    for (auto& action : actions) Guard("posted action", action);
  }
}

// Each slot remembers the component's index in that list, so Dismiss needs no search. The
// component must not be in the lists already, or its older entry would lose its slot and stay
// behind. One that has started before gets no second OnStart.
void World::Admit(Component& component) {
  auto add = [&](StepList list) {
    component.slots_[list] = static_cast<int>(steps_[list].size());
    steps_[list].push_back(&component);
  };
  if (!component.started_) add(kStarts);
  if (component.type_->updates) add(kUpdates);
  if (component.type_->fixedUpdates) add(kFixedUpdates);
  if (component.type_->lateUpdates) add(kLateUpdates);
}

void World::Dismiss(Component& component) {
  for (int list = 0; list < kStepLists; ++list) {
    int& slot = component.slots_[list];
    if (slot >= 0) steps_[list][slot] = nullptr;
    slot = -1;
  }
}

void World::Compact(StepList list) {
  auto& steps = steps_[list];
  auto gap = std::find(steps.begin(), steps.end(), nullptr);
  if (gap == steps.end()) return;
  steps.erase(std::remove(gap, steps.end(), nullptr), steps.end());
  // Entries behind a gap have moved: [A, null, B] becomes [A, B] and B's slot goes from 2 to 1.
  // With the old slot, Dismiss would clear the wrong entry or write past the end.
  for (size_t i = 0; i < steps.size(); ++i) steps[i]->slots_[list] = static_cast<int>(i);
}

void World::FreeBuried() {
  // Moved out first, so that whatever is buried while these objects are destroyed lands in the
  // member and waits for the next call.
  auto buried = std::move(buried_);
  buried_.clear();
}

void World::SetScreenPixels(Vec2 size) {
  // At least one pixel each way keeps PixelsPerUnit above zero, since ScreenUnits and
  // PixelsToWorld divide by it.
  screen_ = {std::max(size.x, 1.0f), std::max(size.y, 1.0f)};
  for (Object* root : {sceneRoot_.get(), survivors_.get()}) root->SetSizeDelta(ScreenUnits());
}

void World::SetCovered(const Edges& units) {
  if (covered_ == units) return;
  covered_ = units;
  for (Object* root : {sceneRoot_.get(), survivors_.get()}) root->PlaceChanged(true);
}

float World::PixelsPerUnit() const {
  // The smaller ratio lets the whole design size fit, and the other direction gets extra units. On
  // a screen of twice the design width and three times its height, a unit is 2 pixels and the
  // screen is 1.5 design heights tall.
  return std::min(screen_.x / kDesignSize.x, screen_.y / kDesignSize.y);
}

// On a screen of 200 by 100 pixels with 2 pixels per unit, pixel (150, 50) becomes (25, 0).
// WorldToPixels is the exact inverse apart from rounding.
Vec2 World::PixelsToWorld(Vec2 pixels) const { return (pixels - screen_ / 2) / PixelsPerUnit(); }

Vec2 World::WorldToPixels(Vec2 point) const { return point * PixelsPerUnit() + screen_ / 2; }

std::unique_ptr<Object> World::Make(std::string name) {
  std::unique_ptr<Object> object(new Object(*this));
  object->name = std::move(name);
  return object;
}

Object& World::Place(std::unique_ptr<Object> object, Object* parent) {
  // Taken while the pointer still owns the object, because Attach receives the ownership.
  Object& placed = *object;
  Object& under = parent ? *parent : *sceneRoot_;
  placed.Attach(under, std::move(object));
  if (under.destroyed_) placed.MarkDestroyed();
  placed.RefreshActive();
  return placed;
}

Object& World::AddRoot(std::string name) { return Place(Make(std::move(name))); }

std::vector<Object*> World::Roots() const {
  std::vector<Object*> roots;
  for (Object* root : {sceneRoot_.get(), survivors_.get()}) {
    for (const auto& child : root->children_) roots.push_back(child.get());
  }
  return roots;
}

namespace {

// Goes depth first, testing a child before its descendants. An inactive child hides its whole
// branch, and the object passed in is not tested itself.
Object* FindTag(const Object& object, std::string_view tag) {
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    Object& child = object.Child(i);
    if (!child.IsActive()) continue;
    if (child.tag == tag) return &child;
    if (Object* found = FindTag(child, tag)) return found;
  }
  return nullptr;
}

}  // namespace

Object* World::FindByTag(std::string_view tag) const {
  Object* found = FindTag(*sceneRoot_, tag);
  return found ? found : FindTag(*survivors_, tag);
}

Object* World::FindByName(std::string_view name) const {
  Object* found = sceneRoot_->FindDeep(name);
  return found ? found : survivors_->FindDeep(name);
}

void World::LoadScene(std::string name) { LoadSceneInBackground(std::move(name)); }

std::shared_ptr<SceneLoad> World::LoadSceneInBackground(std::string name) {
  auto load = std::make_shared<SceneLoad>();
  load->name = std::move(name);
  loads_.push_back(load);
  return load;
}

void World::RunSceneLoads() {
  // Loads take effect strictly in the order asked: a front one that is held back also holds those
  // behind it.
  if (loads_.empty() || !loads_.front()->allowActivation) return;
  // A load that a new scene asks for waits for the next frame.
  for (size_t count = loads_.size(); count > 0 && loads_.front()->allowActivation; --count) {
    // The copy keeps the load alive once it is off the list, and it is taken off before the swap
    // because building a scene may append to loads_.
    auto load = loads_.front();
    loads_.erase(loads_.begin());
    SwapScene(load->name);
    // Set for an unknown scene too; SwapScene then only reports the error and keeps the running
    // scene.
    load->done = true;
    if (load->onDone) Guard("scene load", load->onDone);
  }
  // The first picture of the new scene already shows what its start steps do.
  RunStarts();
}

void World::SwapScene(const std::string& name) {
  // A scene defined in code wins over a layout of the same name. The lookup comes before any
  // destruction, so an unknown name leaves everything as it was.
  auto defined = definedScenes_.find(name);
  Template layout;
  if (defined == definedScenes_.end()) {
    layout = resources::FindTemplate("Prefabs/Scenes/" + name);
    if (!layout) return ReportError("scene", "no scene " + name);
  }
  auto& old = sceneRoot_->children_;
  while (!old.empty()) old.front()->Destroy();
  // The old scene's objects are freed before the new ones are built; survivors stay untouched.
  FreeBuried();
  activeScene_ = name;
  if (layout) {
    Instantiate(layout).name = name;
  } else {
    Guard("scene", [&] { defined->second(*this); });
  }
  Guard("active scene", [this] { activeSceneChanged.Raise(); });
}

void World::DefineScene(std::string name, std::function<void(World&)> build) {
  definedScenes_[std::move(name)] = std::move(build);
}

void World::Layout() {
  for (int round = 0; round < kLayoutRounds && !layouts_.empty(); ++round) {
    auto asked = std::move(layouts_);
    layouts_.clear();
    // Inner groups first: outer ones ask how large they are.
    for (auto at = asked.rbegin(); at != asked.rend(); ++at) {
      Object* object = at->get();
      if (!object) continue;
      // Cleared before OnLayout, so the object can ask again and get its turn in the next round.
      // Requests still open after the last round stay queued for the next call, while that of an
      // inactive object is dropped.
      object->layoutAsked_ = false;
      if (!object->active_) continue;
      for (size_t i = 0; i < object->components_.size(); ++i) {
        Component& component = *object->components_[i];
        if (component.type_->layouts && component.running_) {
          Guard(component.type_->name, [&] { component.OnLayout(); });
        }
      }
    }
  }
}

void World::ReportError(std::string_view where, std::string_view what) {
  errors_.push_back(std::string(where) + ": " + std::string(what));
  std::fprintf(stderr, "%s\n", errors_.back().c_str());
}

}  // namespace engine
