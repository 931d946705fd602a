#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/tween.h"

namespace engine {

// A state machine as its file writes it:
//
//   <Animator start="Idle">
//     <Parameter name="open" type="trigger"/>
//     <State name="Idle" length="2" loop="true">
//       <Clip path="lid" property="rotation" ease="outBack">0:0 0.5:12 2:0</Clip>
//     </State>
//     <State name="Open" length="0.8">
//       <Event at="0.6" call="OnLidOpen"/>
//     </State>
//     <State name="Filled" length="1" place="amount">...</State>
//     <Transition from="Idle" to="Open" when="open"/>
//     <Transition from="Open" to="Idle" after="1"/>
//   </Animator>
//
// A clip's keys are time:value pairs. Positions count from where the layout put the object. What a
// state has no clip for stands as in the layout. With `place`, no time passes in the state: the
// parameter of that name, from 0 to 1, says where it stands. `when` lists conditions that must all
// hold: "open", "!open", "count>3", "count=3", "count<3"; `after` waits for that many runs of the
// state. A transition without `from` leaves every state.
class AnimatorData {
 public:
  enum class Property {
    kX,
    kY,
    kRotation,
    kScale,
    kScaleX,
    kScaleY,
    kAlpha,
    kColor,
    kFill,
    kActive,
    kSprite
  };
  struct Key {
    float at = 0;
    float number = 0;
    Color color;
    std::string text;
  };
  struct Clip {
    std::string path;
    Property property = Property::kX;
    Ease ease = Ease::kInOutSine;
    std::vector<Key> keys;
    int line = 0;
  };
  struct Event {
    float at = 0;
    std::string call;
    std::string argument;
    int line = 0;
  };
  struct State {
    std::string name;
    float length = 1;
    bool loop = false;
    std::string place;  // a parameter
    std::vector<Clip> clips;
    std::vector<Event> events;
  };
  struct Condition {
    std::string parameter;
    char test = '+';  // '+' is set, '-' is not set, or one of < = >
    float value = 0;
  };
  struct Transition {
    int from = -1;
    int to = 0;
    float after = -1;
    std::vector<Condition> conditions;
  };

  std::vector<State> states;
  std::vector<Transition> transitions;
  std::map<std::string, bool, std::less<>> parameters;  // whether it is a trigger
  int start = 0;

  // None, with one reported error, when the file is missing or wrong. Read once and kept.
  static std::shared_ptr<const AnimatorData> Find(const std::string& name);
  // Throws std::runtime_error with the line.
  static std::shared_ptr<const AnimatorData> Parse(const std::string& file, std::string_view text);

  // What keeps the machine from running on an object: it has no such file, an event that no
  // component of the object hears, a clip for nothing. Empty when all is well.
  static std::string FindMistake(const std::string& name, const Object& object);

  int FindState(std::string_view name) const;  // -1 when there is none
};

}  // namespace engine
