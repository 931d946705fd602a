#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/ref.h"
#include "engine/renderer.h"

struct SDL_Window;
union SDL_Event;

namespace engine {

class World;

// A window of the desktop that shows a world and hands it the player's touches and keys.
class Window : public Target {
 public:
  // A size of 0 fits the desktop.
  Window(World& world, const char* title, Vec2 size = {});
  ~Window();

  // Runs frames until the player closes the window or the world wants to quit.
  void Run();

 private:
  void Handle(const SDL_Event& event);
  void HandleWindow(int event);
  void HandleKey(int key, bool withControl);
  void Finger(int64_t id, int phase, Vec2 place);
  void FollowFocus();
  void Show();

  World& world_;
  SDL_Window* window_ = nullptr;
  Renderer renderer_;
  static constexpr int64_t kNoFinger = INT64_MIN;
  // The system's number of each finger that the game knows by its place here.
  std::vector<int64_t> fingers_;
  bool showAll_ = true;
  bool isSceneNew_ = false;
  bool hidden_ = false;
  bool closed_ = false;
};

}  // namespace engine
