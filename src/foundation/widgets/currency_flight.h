#pragma once

#include <functional>

#include "engine/object.h"
#include "wire/common.h"

namespace game {

using namespace engine;

// Coins, gems or club points that leave one place and land in a counter with a clink:
//
//   CurrencyFlight{.from = *reward, .to = *counter, .landed = [this](int left) { ... }}.Start();
struct CurrencyFlight {
  // How they leave. They land after about 2 seconds, one after the other.
  enum class Way {
    kBurst,   // scattered around the start, then off in groups of four
    kRing,    // a ring around the start, then one by one
    kStream,  // straight on, one by one
  };
  static constexpr int kMostIcons = 30;

  wire::GameCurrencyType type = wire::GameCurrencyType::Gold;
  Ref<Object> from, to;
  // They are drawn in front of its children; without one, of those of `from`.
  Ref<Object> layer;
  int icons = 10;
  Way way = Way::kBurst;
  float scale = 0.6f;
  // The first landing clinks, and each so many after it; none with 0.
  int clinkEvery = 1;
  // After each landing, with the number of those still on their way. The last one ends the flight;
  // when the layer goes before, the rest is not told.
  std::function<void(int left)> landed;

  // Nothing happens without a start, a counter or icons.
  void Start() const;
};

// The picture of one of them; none for what is not paid with.
Sprite CurrencySprite(wire::GameCurrencyType type);

}  // namespace game
