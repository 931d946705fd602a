/*
 * Plays state machines described by data: each state has clips that move properties of the objects
 * below, events at set times, and transitions that depend on parameters. OnCreated collects a
 * track for each moved property with its value from the layout, and Enter switches states. Each
 * update then advances the time and fires events, shows the clips and finally looks for a
 * transition. Callbacks, events and clips can change the state or disable the animator in the
 * middle of this, so entries_ counts such changes, and code that finds it altered stops.
 */
#include "engine/animator.h"

#include <algorithm>
#include <cmath>

#include "engine/animator_data.h"
#include "engine/image.h"
#include "engine/world.h"

namespace engine {

using Property = AnimatorData::Property;

// One property of one object below that some state moves, and how the layout set it.
struct Animator::Track {
  std::string path;
  Property property;
  Ref<Object> object;
  AnimatorData::Key rest;
  // Points into data_; null when the running state leaves this property alone.
  const AnimatorData::Clip* clip = nullptr;  // of the running state
};

namespace {

const Components<Animator> components;

// Sums of frame times miss an event by less than this.
constexpr float kTolerance = 1e-4f;

AnimatorData::Key ReadRest(Object& object, Property property) {
  AnimatorData::Key rest;
  auto* graphic = object.Get<Graphic>();
  auto* image = object.Get<Image>();
  switch (property) {
    case Property::kX:
      rest.number = object.AnchoredPosition().x;
      break;
    case Property::kY:
      rest.number = object.AnchoredPosition().y;
      break;
    case Property::kRotation:
      rest.number = object.Rotation();
      break;
    case Property::kScale:
    case Property::kScaleX:
      rest.number = object.Scale().x;
      break;
    case Property::kScaleY:
      rest.number = object.Scale().y;
      break;
    case Property::kAlpha:
      // An object without a graphic gets a neutral 1, and Write ignores the property for it.
      rest.number = graphic ? graphic->GetColor().a : 1;
      break;
    case Property::kColor:
      if (graphic) rest.color = graphic->GetColor();
      break;
    case Property::kFill:
      rest.number = image ? image->FillAmount() : 1;
      break;
    case Property::kActive:
      rest.number = object.IsActiveSelf();
      break;
    case Property::kSprite:
      // The rest value keeps an empty text, which makes Write remove the override sprite again.
      break;
  }
  return rest;
}

void Write(Object& object, Property property, const AnimatorData::Key& value) {
  auto* graphic = object.Get<Graphic>();
  auto* image = object.Get<Image>();
  // Setting one axis has to pass on the other, so the present position is read first.
  Vec2 place = object.AnchoredPosition();
  switch (property) {
    case Property::kX:
      return object.SetAnchoredPosition({value.number, place.y});
    case Property::kY:
      return object.SetAnchoredPosition({place.x, value.number});
    case Property::kRotation:
      return object.SetRotation(value.number);
    case Property::kScale:
      return object.SetScale(value.number);
    case Property::kScaleX:
      return object.SetScale({value.number, object.Scale().y});
    case Property::kScaleY:
      return object.SetScale({object.Scale().x, value.number});
    case Property::kAlpha:
      if (graphic) graphic->SetAlpha(value.number);
      return;
    case Property::kColor:
      if (graphic) graphic->SetColor(value.color);
      return;
    case Property::kFill:
      if (image) image->SetFillAmount(value.number);
      return;
    case Property::kActive:
      return object.SetActive(value.number > 0.5f);
    case Property::kSprite:
      if (image) image->SetOverrideSprite(value.text.empty() ? Sprite() : FindSprite(value.text));
      return;
  }
}

// These have no values in between, so Sample holds the earlier key until the next one is reached.
bool Jumps(Property property) {
  return property == Property::kActive || property == Property::kSprite;
}

// The clip's value at a time of its state.
AnimatorData::Key Sample(const AnimatorData::Clip& clip, float time) {
  const auto& keys = clip.keys;
  size_t next = 0;
  while (next < keys.size() && keys[next].at <= time) ++next;
  // Needs at least one key. Before the first key its value holds, after the last key the last
  // one's.
  if (next == 0) return keys.front();
  const auto& before = keys[next - 1];
  if (next == keys.size() || Jumps(clip.property)) return before;
  const auto& after = keys[next];
  // The next key lies strictly after time and the previous one does not, so the divisor is above
  // 0. With 10 at 0 s, 20 at 1 s and a linear ease, 0.25 s gives 12.5.
  float progress = Apply(clip.ease, (time - before.at) / (after.at - before.at));
  AnimatorData::Key value;
  value.number = before.number + (after.number - before.number) * progress;
  value.color = Lerp(before.color, after.color, progress);
  return value;
}

}  // namespace

Animator::Animator() = default;
Animator::~Animator() = default;

// Others may set parameters before this is created.
const AnimatorData* Animator::Data() {
  if (!data_ && !machine.empty()) data_ = AnimatorData::Find(machine);
  return data_.get();
}

void Animator::OnCreated() {
  if (!Data()) return;
  for (const auto& state : data_->states) {
    for (const auto& clip : state.clips) {
      // Several states may move the same property; it gets one track, so its rest value is read
      // once, before any clip has written to it.
      bool known = std::any_of(tracks_.begin(), tracks_.end(), [&](const Track& track) {
        return track.path == clip.path && track.property == clip.property;
      });
      if (known) continue;
      Object* object = clip.path.empty() ? &Owner() : Owner().Find(clip.path);
      if (!object) {
        // A missing object costs only its own clips; the rest of the machine still plays.
        World::Current()->ReportError("animator", machine + ": no object " + clip.path);
        continue;
      }
      tracks_.push_back({clip.path, clip.property, object, ReadRest(*object, clip.property)});
    }
  }
}

void Animator::OnEnabled() {
  if (data_) Enter(data_->start);
}

void Animator::OnDisabled() {
  values_.clear();
  state_ = -1;
  time_ = 0;
  // Tells an Enter, an event loop or an update further up the call stack that its state is gone.
  ++entries_;
}

void Animator::SetFloat(std::string_view name, float value) {
  // OnDisabled clears the values, so a parameter set while the animator is off is dropped and not
  // kept for later.
  if (!IsEnabled() || !Owner().IsActive()) return;
  if (!Data() || !data_->parameters.contains(name)) return;
  values_[std::string(name)] = value;
}
void Animator::SetBool(std::string_view name, bool value) { SetFloat(name, value); }
void Animator::SetTrigger(std::string_view name) { SetFloat(name, 1); }
void Animator::ResetTrigger(std::string_view name) { SetFloat(name, 0); }

void Animator::Play(std::string_view state, float from) {
  int found = data_ && IsRunning() ? data_->FindState(state) : -1;
  if (found >= 0) Enter(found, from);
}

const std::string& Animator::StateName() const {
  static const std::string none;
  return state_ < 0 ? none : data_->states[state_].name;
}

float Animator::StateLength() const { return state_ < 0 ? 0 : data_->states[state_].length; }

void Animator::Enter(int state, float from) {
  // Both callbacks and the writes below can lead to another Enter. The inner call then has the
  // last word, and this one must not go on with its older state.
  int entry = ++entries_;
  // Called before state_ changes, so the listener is told the name of the state being left.
  if (state_ >= 0 && onExit) onExit(StateName());
  if (entry != entries_) return;
  state_ = state;
  // from is a fraction of the length: 0.5 in a state of 2 seconds starts at 1 second.
  time_ = from * StateLength();
  for (Track& track : tracks_) {
    track.clip = nullptr;
    for (const auto& clip : data_->states[state].clips) {
      if (clip.path == track.path && clip.property == track.property) track.clip = &clip;
    }
    // What the last state moved and this one does not goes back to the layout's value; otherwise
    // it would stay where the last clip left it.
    if (!track.clip && track.object) Write(*track.object, track.property, track.rest);
  }
  // A clip may hide this object, and with it the animator.
  if (entry == entries_) ShowClips();
  if (entry == entries_ && onEnter) onEnter(StateName());
  // A start at 0 passes -1, so that events at time 0 fire. A start further in passes an empty
  // range and fires none.
  if (entry == entries_) FireEvents(from > 0 ? time_ : -1, time_);
}

void Animator::ShowClips() {
  const auto& state = data_->states[state_];
  // time_ keeps growing and is only folded here: 2.5 seconds in a loop of 2 show the clip at 0.5.
  // Without a loop the last picture holds.
  float time = state.loop && state.length > 0 ? std::fmod(time_, state.length)
                                              : std::min(time_, state.length);
  for (Track& track : tracks_) {
    if (!track.clip || !track.object) continue;
    AnimatorData::Key value = Sample(*track.clip, time);
    bool moves = track.property == Property::kX || track.property == Property::kY;
    // Position keys are offsets from the layout's place; the other properties are written as they
    // are.
    if (moves) value.number += track.rest.number;
    Write(*track.object, track.property, value);
  }
}

void Animator::FireEvents(float from, float to) {
  const auto& events = data_->states[state_].events;
  int entry = entries_;
  for (size_t i = 0; i < events.size(); ++i) {
    const auto& event = events[i];
    // Fires what lies after from, up to and including to. Going from 0.1 to 0.2 and then to 0.3,
    // an event at 0.2 fires in the first step only.
    if (event.at <= from + kTolerance || event.at > to + kTolerance) continue;
    bool heard = false;
    const auto& components = Owner().AllComponents();
    // The first component that answers the call ends the search.
    for (size_t c = 0; c < components.size() && !heard; ++c) {
      World::Current()->Guard(event.call,
                              [&] { heard = components[c]->Call(event.call, event.argument); });
    }
    // The event may have hidden us or gone to another state.
    if (entry != entries_) return;
  }
}

void Animator::TakeTransition() {
  for (const auto& transition : data_->transitions) {
    // The order in the data is the priority, as the first transition that holds is taken. A
    // negative from applies in any state except the target itself.
    if (transition.from >= 0 && transition.from != state_) continue;
    if (transition.from < 0 && transition.to == state_) continue;
    // Not before the events at the end of the state.
    float end = transition.after * data_->states[state_].length;
    // after counts in lengths of the state, and a negative one means no waiting. As time_ is not
    // folded, 2 waits for two runs of a loop.
    if (transition.after >= 0 && time_ + kTolerance < end) continue;
    bool holds = true;
    for (const auto& condition : transition.conditions) {
      auto found = values_.find(condition.parameter);
      // A parameter that was never set counts as 0.
      float value = found == values_.end() ? 0 : found->second;
      switch (condition.test) {
        case '+':
          holds &= value != 0;
          break;
        case '-':
          holds &= value == 0;
          break;
        case '<':
          holds &= value < condition.value;
          break;
        case '=':
          holds &= value == condition.value;
          break;
        default:
          holds &= value > condition.value;
      }
    }
    if (!holds) continue;
    for (const auto& condition : transition.conditions) {
      // Parameters marked this way are used up by the transition. They are cleared only once all
      // conditions hold, so a trigger waits until it can be used.
      if (data_->parameters.find(condition.parameter)->second) values_[condition.parameter] = 0;
    }
    return Enter(transition.to);
  }
}

void Animator::OnUpdate() {
  if (state_ < 0) return;
  int entry = entries_;
  const auto& state = data_->states[state_];
  // With a place the named parameter, held between 0 and 1, sets the time instead of the clock.
  // GoOn is skipped, so no events fire along the way.
  if (state.place.empty()) {
    GoOn();
  } else if (auto value = values_.find(state.place); value != values_.end()) {
    time_ = std::clamp(value->second, 0.f, 1.f) * state.length;
  }
  if (entry != entries_) return;
  ShowClips();
  // Comes after the clips, so the state's latest picture is written before it is left.
  if (entry == entries_) TakeTransition();
}

void Animator::GoOn() {
  // Faster than anybody can see; layouts come from the network too.
  constexpr float kFastest = 100;
  float before = time_;
  // The cap also bounds how many runs of a loop have to be caught up below in one frame.
  time_ += World::Current()->Delta() * std::min(speed, kFastest);
  int entry = entries_;
  const auto& state = data_->states[state_];
  if (state.loop && state.length > 0) {
    // The start of the run that before lies in. With a length of 1, going from 0.9 to 2.1 fires
    // 0.9 to 1, the start, 0 to 1, the start again, and then 0 to 0.1.
    float run = std::floor(before / state.length) * state.length;
    while (entry == entries_ && run + state.length <= time_) {
      FireEvents(before - run, state.length);
      run += state.length;
      before = run;
      // Events at 0 belong to the start of the new run; the ranges that begin at 0 leave them out,
      // so they fire once per run.
      if (entry == entries_) FireEvents(-1, 0);
    }
    if (entry == entries_) FireEvents(before - run, time_ - run);
  } else {
    // The time runs on past the end, which lets a transition wait longer than the state lasts.
    FireEvents(before, time_);
  }
}

}  // namespace engine
