#pragma once

#include <memory>
#include <vector>

#include "engine/component.h"
#include "engine/routine.h"

namespace engine {

// The running routines of all components.
class Routines {
 public:
  RoutineId Start(Component& owner, Routine routine);
  void Stop(RoutineId id);
  void StopAll(const Component& owner);
  void BeginFrame(double now);
  // Goes on with those that wait for a frame, for seconds.
  void Advance();
  // Goes on with those that wait for the end of the frame.
  void EndFrame();

 private:
  struct Running {
    RoutineId id;
    Ref<Component> owner;
    Routine routine;
    Wait wait;
    double since = 0;
    int64_t frame = 0;
    bool stopped = false;
  };
  void Step(Running& running);
  bool IsDue(const Running& running) const;
  template <class Due>
  void Resume(Due due);

  std::vector<std::shared_ptr<Running>> running_;
  RoutineId lastId_ = 0;
  double now_ = 0;
  int64_t frame_ = 0;
};

}  // namespace engine
