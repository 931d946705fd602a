#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// Shrinks its object on screens that are short for their width, such as a tablet's.
class ScaleAdjuster : public Component {
 public:
  static constexpr float desWidth = 700;
  static constexpr float desHeight = 1280;

  // Also used by screens that place things otherwise on a tablet.
  static bool IsTablet();
  static float GetDesignRatio() { return desHeight / desWidth; }

  void OnCreated() override;

 private:
  // Screens with a larger ratio of height to width stay as they are.
  float threshold = 1.5f;

 public:
  static constexpr auto scene = Scene(Setting<&ScaleAdjuster::threshold>);
};

}  // namespace game
