#include "engine/animator_data.h"

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/resources.h"
#include "engine/values.h"
#include "engine/world.h"

namespace engine {
namespace {

constexpr std::string_view kEases[] = {
    "linear",       "inSine",  "outSine",  "inOutSine",  "inQuad",    "outQuad",
    "inOutQuad",    "inCubic", "outCubic", "inOutCubic", "inQuart",   "outQuart",
    "inOutQuart",   "inQuint", "outQuint", "inOutQuint", "inExpo",    "outExpo",
    "inOutExpo",    "inCirc",  "outCirc",  "inOutCirc",  "inElastic", "outElastic",
    "inOutElastic", "inBack",  "outBack",  "inOutBack",  "inBounce",  "outBounce",
    "inOutBounce",  "flash"};
constexpr std::string_view kProperties[] = {"x",      "y",      "rotation", "scale",
                                            "scaleX", "scaleY", "alpha",    "color",
                                            "fill",   "active", "sprite"};

template <class Names>
int IndexOf(const Names& names, std::string_view name) {
  auto at = std::find(std::begin(names), std::end(names), name);
  return at == std::end(names) ? -1 : static_cast<int>(at - std::begin(names));
}

std::vector<std::string_view> Words(std::string_view text) {
  std::vector<std::string_view> words;
  while (true) {
    size_t start = text.find_first_not_of(" \n\t\r");
    if (start == text.npos) return words;
    size_t end = std::min(text.find_first_of(" \n\t\r", start), text.size());
    words.push_back(text.substr(start, end - start));
    text.remove_prefix(end);
  }
}

class Reader {
 public:
  Reader(const std::string& file, std::string_view text) : file_(file), text_(text) {}

  std::shared_ptr<const AnimatorData> Read() {
    pugi::xml_document document;
    auto result = document.load_buffer(text_.data(), text_.size());
    if (!result) Fail(result.offset, result.description());
    pugi::xml_node root = document.child("Animator");
    if (!root) Fail(0, "no <Animator>");
    for (auto node : root.children()) {
      std::string_view kind = node.name();
      if (kind == "Parameter") {
        data_->parameters[node.attribute("name").value()] =
            std::string_view(node.attribute("type").value()) == "trigger";
      } else if (kind == "State") {
        data_->states.push_back(ReadState(node));
      } else if (kind != "Transition") {
        Fail(node, "unknown element <" + std::string(kind) + ">");
      }
    }
    if (data_->states.empty()) Fail(root, "no states");
    for (auto node : root.children("Transition"))
      data_->transitions.push_back(ReadTransition(node));
    if (auto start = root.attribute("start")) data_->start = StateOf(root, start.value());
    return data_;
  }

 private:
  [[noreturn]] void Fail(ptrdiff_t offset, const std::string& what) {
    auto end = text_.begin() + std::clamp<ptrdiff_t>(offset, 0, text_.size());
    auto line = 1 + std::count(text_.begin(), end, '\n');
    throw std::runtime_error(file_ + ":" + std::to_string(line) + ": " + what);
  }
  [[noreturn]] void Fail(pugi::xml_node node, const std::string& what) {
    Fail(node.offset_debug(), what);
  }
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

  AnimatorData::State ReadState(pugi::xml_node node) {
    AnimatorData::State state;
    state.name = node.attribute("name").value();
    if (auto length = node.attribute("length")) state.length = Number(node, length.value());
    state.loop = node.attribute("loop").as_bool();
    for (auto part : node.children()) {
      std::string_view kind = part.name();
      if (kind == "Clip") {
        state.clips.push_back(ReadClip(part));
      } else if (kind == "Event") {
        state.events.push_back({Number(part, part.attribute("at").as_string("0")),
                                part.attribute("call").value(),
                                part.attribute("argument").value()});
      } else {
        Fail(part, "unknown element <" + std::string(kind) + ">");
      }
    }
    std::stable_sort(state.events.begin(), state.events.end(),
                     [](const auto& a, const auto& b) { return a.at < b.at; });
    return state;
  }

  AnimatorData::Clip ReadClip(pugi::xml_node node) {
    AnimatorData::Clip clip;
    clip.path = node.attribute("path").value();
    int property = IndexOf(kProperties, node.attribute("property").value());
    if (property < 0) Fail(node, "unknown property");
    clip.property = static_cast<AnimatorData::Property>(property);
    if (auto ease = node.attribute("ease"); ease && !ReadValue(ease.value(), clip.ease)) {
      Fail(node, "unknown ease");
    }
    for (std::string_view word : Words(node.text().get())) {
      size_t colon = word.find(':');
      if (colon == word.npos) Fail(node, "a key is time:value");
      AnimatorData::Key key;
      key.at = Number(node, word.substr(0, colon));
      std::string_view value = word.substr(colon + 1);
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
    if (auto from = node.attribute("from")) transition.from = StateOf(node, from.value());
    transition.to = StateOf(node, node.attribute("to").value());
    if (auto after = node.attribute("after")) transition.after = Number(node, after.value());
    for (std::string_view word : Words(node.attribute("when").value())) {
      transition.conditions.push_back(ReadCondition(node, word));
    }
    if (transition.after < 0 && transition.conditions.empty()) Fail(node, "needs when or after");
    return transition;
  }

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
    if (!data_->parameters.contains(condition.parameter)) {
      Fail(node, "no parameter " + condition.parameter);
    }
    return condition;
  }

  const std::string& file_;
  std::string_view text_;
  std::shared_ptr<AnimatorData> data_ = std::make_shared<AnimatorData>();
};

}  // namespace

bool ReadValue(std::string_view text, Ease& ease) {
  int found = IndexOf(kEases, text);
  if (found >= 0) ease = static_cast<Ease>(found);
  return found >= 0;
}

int AnimatorData::FindState(std::string_view name) const {
  auto at = std::find_if(states.begin(), states.end(),
                         [&](const State& state) { return state.name == name; });
  return at == states.end() ? -1 : static_cast<int>(at - states.begin());
}

std::shared_ptr<const AnimatorData> AnimatorData::Parse(const std::string& file,
                                                        std::string_view text) {
  return Reader(file, text).Read();
}

std::shared_ptr<const AnimatorData> AnimatorData::Find(const std::string& name) {
  static std::map<std::string, std::shared_ptr<const AnimatorData>> known;
  auto found = known.find(name);
  if (found != known.end()) return found->second;
  std::shared_ptr<const AnimatorData> data;
  if (auto text = resources::Read("Animations/" + name)) {
    World::Current()->Guard("animator", [&] { data = Parse(name, *text); });
  } else {
    World::Current()->ReportError("animator", "no animation " + name);
  }
  return known[name] = data;
}

}  // namespace engine
