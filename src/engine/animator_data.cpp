/*
 * Turns the XML text of an animation into an AnimatorData and checks whether one fits an object.
 * Parse hands the text to a Reader, which takes in parameters and states first, then resolves the
 * names that places, transitions and the start refer to; the first mistake throws and ends the
 * reading. Find keeps each result by name for later callers, while FindMistake parses anew on
 * every call and holds the events and clips against a given object.
 */
#include "engine/animator_data.h"

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/binding.h"
#include "engine/resources.h"
#include "engine/sprite.h"
#include "engine/values.h"
#include "engine/world.h"
#include "engine/xml_source.h"

namespace engine {
namespace {

// In the order of AnimatorData::Property, because ReadClip casts the index to it: "scale" is at 3,
// which is kScale. A new property needs the same place in both.
constexpr std::string_view kProperties[] = {"x",      "y",      "rotation", "scale",
                                            "scaleX", "scaleY", "alpha",    "color",
                                            "fill",   "active", "sprite"};

template <class Names>
int IndexOf(const Names& names, std::string_view name) {
  auto at = std::find(std::begin(names), std::end(names), name);
  return at == std::end(names) ? -1 : static_cast<int>(at - std::begin(names));
}

// Good for one Read: the result shares data_ with the reader instead of copying it.
class Reader {
 public:
  Reader(const std::string& file, std::string_view text) : source_(file, std::string(text)) {}

  std::shared_ptr<const AnimatorData> Read() {
    pugi::xml_node root = source_.Root();
    if (std::string_view(root.name()) != "Animator") Fail(root, "no <Animator>");
    for (auto node : root.children()) {
      std::string_view kind = node.name();
      if (kind == "Parameter") {
        // Any type but "trigger", or none at all, makes an ordinary parameter. A repeated name
        // takes the last type.
        data_->parameters[node.attribute("name").value()] =
            std::string_view(node.attribute("type").value()) == "trigger";
      } else if (kind == "State") {
        data_->states.push_back(ReadState(node));
      } else if (kind != "Transition") {
        Fail(node, "unknown element <" + std::string(kind) + ">");
      }
    }
    if (data_->states.empty()) Fail(root, "no states");
    // Only now are all parameters known, so a state may stand in the file before the parameter
    // that places it.
    for (auto node : root.children("State")) {
      if (auto place = node.attribute("place")) WantParameter(node, place.value());
    }
    // Transitions hold indices of states, so every state must have been read. They may still be
    // written anywhere among the states, and keep their order in the file.
    for (auto node : root.children("Transition"))
      data_->transitions.push_back(ReadTransition(node));
    if (auto start = root.attribute("start")) data_->start = StateOf(root, start.value());
    return data_;
  }

 private:
  [[noreturn]] void Fail(pugi::xml_node node, const std::string& what) { source_.Fail(node, what); }
  float Number(pugi::xml_node node, std::string_view text) {
    float number = 0;
    if (!ReadValue(text, number)) Fail(node, "not a number: " + std::string(text));
    return number;
  }
  int StateOf(pugi::xml_node node, std::string_view name) {
    int state = data_->FindState(name);
    if (state < 0) Fail(node, "no state " + std::string(name));
    return state;
  }

  void WantParameter(pugi::xml_node node, const std::string& name) {
    if (!data_->parameters.contains(name)) Fail(node, "no parameter " + name);
  }

  AnimatorData::State ReadState(pugi::xml_node node) {
    AnimatorData::State state;
    state.name = node.attribute("name").value();
    // A state without a length keeps the default of 1.
    if (auto length = node.attribute("length")) state.length = Number(node, length.value());
    state.loop = node.attribute("loop").as_bool();
    state.place = node.attribute("place").value();
    for (auto part : node.children()) {
      std::string_view kind = part.name();
      if (kind == "Clip") {
        state.clips.push_back(ReadClip(part));
      } else if (kind == "Event") {
        // The line is kept because whether anything hears the call shows only later, against an
        // object.
        state.events.push_back({Number(part, part.attribute("at").as_string("0")),
                                part.attribute("call").value(), part.attribute("argument").value(),
                                source_.LineOf(part)});
      } else {
        Fail(part, "unknown element <" + std::string(kind) + ">");
      }
    }
    // Events may be written in any order. The stable sort leaves those with the same time in the
    // order of the file.
    std::stable_sort(state.events.begin(), state.events.end(),
                     [](const auto& a, const auto& b) { return a.at < b.at; });
    return state;
  }

  AnimatorData::Clip ReadClip(pugi::xml_node node) {
    AnimatorData::Clip clip;
    clip.path = node.attribute("path").value();
    clip.line = source_.LineOf(node);
    // A missing attribute reads as an empty text, which is not in the list and so fails too.
    int property = IndexOf(kProperties, node.attribute("property").value());
    if (property < 0) Fail(node, "unknown property");
    clip.property = static_cast<AnimatorData::Property>(property);
    if (auto ease = node.attribute("ease"); ease && !ReadValue(ease.value(), clip.ease)) {
      Fail(node, "unknown ease");
    }
    for (std::string_view word : Words(node.text().get())) {
      // The first colon divides, so "0.5:12" is 12 at 0.5, and a picture's name may itself contain
      // colons.
      size_t colon = word.find(':');
      if (colon == word.npos) Fail(node, "a key is time:value");
      AnimatorData::Key key;
      key.at = Number(node, word.substr(0, colon));
      std::string_view value = word.substr(colon + 1);
      // The property decides which one field of the key is filled. MistakeIn relies on this: text
      // is set for pictures only.
      if (clip.property == AnimatorData::Property::kSprite) {
        key.text = value;
      } else if (clip.property == AnimatorData::Property::kColor) {
        if (!ReadValue(value, key.color)) Fail(node, "not a colour: " + std::string(value));
      } else {
        key.number = Number(node, value);
      }
      clip.keys.push_back(std::move(key));
    }
    if (clip.keys.empty()) Fail(node, "a clip without keys");
    return clip;
  }

  AnimatorData::Transition ReadTransition(pugi::xml_node node) {
    AnimatorData::Transition transition;
    // Without from it stays -1, which stands for every state.
    if (auto from = node.attribute("from")) transition.from = StateOf(node, from.value());
    transition.to = StateOf(node, node.attribute("to").value());
    if (auto after = node.attribute("after")) transition.after = Number(node, after.value());
    for (std::string_view word : Words(node.attribute("when").value())) {
      transition.conditions.push_back(ReadCondition(node, word));
    }
    // A negative after counts as none, and then nothing would say when to leave; after="0" is
    // enough.
    if (transition.after < 0 && transition.conditions.empty()) Fail(node, "needs when or after");
    return transition;
  }

  // "count>3" becomes the parameter count, the test '>' and the value 3; "open" keeps the default
  // '+', and "!open" becomes '-' on open. A leading '!' goes first: "!count>3" would look for a
  // parameter called "count>3" and fail.
  AnimatorData::Condition ReadCondition(pugi::xml_node node, std::string_view word) {
    AnimatorData::Condition condition;
    size_t test = word.find_first_of("<=>");
    if (word.starts_with('!')) {
      condition.test = '-';
      word.remove_prefix(1);
    } else if (test != word.npos) {
      condition.test = word[test];
      condition.value = Number(node, word.substr(test + 1));
      word = word.substr(0, test);
    }
    condition.parameter = word;
    WantParameter(node, condition.parameter);
    return condition;
  }

  XmlSource source_;
  std::shared_ptr<AnimatorData> data_ = std::make_shared<AnimatorData>();
};

}  // namespace

// Of two states with one name the first is found.
int AnimatorData::FindState(std::string_view name) const {
  auto at = std::find_if(states.begin(), states.end(),
                         [&](const State& state) { return state.name == name; });
  return at == states.end() ? -1 : static_cast<int>(at - states.begin());
}

std::shared_ptr<const AnimatorData> AnimatorData::Parse(const std::string& file,
                                                        std::string_view text) {
  return Reader(file, text).Read();
}

namespace {

// One component with an operation of that name that takes the argument is enough. Nothing is
// called here.
bool IsHeard(const AnimatorData::Event& event, const Object& object) {
  return std::ranges::any_of(object.AllComponents(), [&](const auto& component) {
    const SceneEntry* entry = component->Type().Find(event.call);
    return entry && entry->kind == SceneEntry::kOperation && entry->accepts(event.argument);
  });
}

std::string MistakeIn(const AnimatorData::Clip& clip, const Object& object) {
  if (!clip.path.empty() && !object.Find(clip.path)) return "no object " + clip.path;
  for (const auto& key : clip.keys) {
    if (!key.text.empty() && !FindSprite(key.text)) return "no picture " + key.text;
  }
  return {};
}

}  // namespace

// Goes round Find, so that a mistake comes back as text instead of being reported, and nothing is
// kept. Only the first mistake is told, a state's events before its clips.
std::string AnimatorData::FindMistake(const std::string& name, const Object& object) {
  auto text = resources::Read("Animations/" + name);
  if (!text) return "no animation " + name;
  std::shared_ptr<const AnimatorData> data;
  try {
    data = Parse(name, *text);
  } catch (const std::runtime_error& error) {
    return error.what();
  }
  auto at = [&](int line) { return "animation " + name + ":" + std::to_string(line) + ": "; };
  for (const State& state : data->states) {
    for (const Event& event : state.events) {
      if (!IsHeard(event, object)) return at(event.line) + "nothing here hears " + event.call;
    }
    for (const Clip& clip : state.clips) {
      std::string wrong = MistakeIn(clip, object);
      if (!wrong.empty()) return at(clip.line) + wrong;
    }
  }
  return {};
}

// A failure is kept as well, as a null pointer: the file is not read again and the error not
// repeated, even if the file appears later.
std::shared_ptr<const AnimatorData> AnimatorData::Find(const std::string& name) {
  static std::map<std::string, std::shared_ptr<const AnimatorData>> known;
  auto found = known.find(name);
  if (found != known.end()) return found->second;
  std::shared_ptr<const AnimatorData> data;
  if (auto text = resources::Read("Animations/" + name)) {
    // When Parse throws, data is never assigned and stays null.
    World::Current()->Guard("animator", [&] { data = Parse(name, *text); });
  } else {
    World::Current()->ReportError("animator", "no animation " + name);
  }
  return known[name] = data;
}

}  // namespace engine
