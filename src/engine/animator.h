#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/binding.h"

namespace engine {

class AnimatorData;

// A state machine read from data (assets/animations): states with a length and clips that move,
// turn, scale, tint and show the objects below; parameters; transitions; and events that call an
// operation of a component on the same object by name. It runs the same without pictures and
// without a window, because the game waits for its events. Hiding the object resets it; what is
// sent to a hidden one is lost.
class Animator : public Component {
 public:
  std::string machine;  // the name of the data file

  Animator();
  ~Animator() override;
  void SetBool(std::string_view name, bool value);
  void SetFloat(std::string_view name, float value);
  void SetTrigger(std::string_view name);
  void ResetTrigger(std::string_view name);
  // Goes to a state at once, to its beginning or to a part of its length.
  void Play(std::string_view state, float from = 0);
  const std::string& StateName() const;
  // In seconds; 0 while there is no state.
  float StateLength() const;
  float speed = 1;
  std::function<void(const std::string& state)> onEnter;
  std::function<void(const std::string& state)> onExit;

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;

  static constexpr auto scene = Scene(Setting<&Animator::machine>, Setting<&Animator::speed>);

 private:
  struct Track;
  const AnimatorData* Data();
  void Enter(int state, float from = 0);
  void GoOn();
  void FireEvents(float from, float to);
  void ShowClips();
  void TakeTransition();

  std::shared_ptr<const AnimatorData> data_;
  std::map<std::string, float, std::less<>> values_;
  std::vector<Track> tracks_;
  int state_ = -1;
  float time_ = 0;   // in the state, through all its runs
  int entries_ = 0;  // tells whether an event changed the state
};

}  // namespace engine
