#pragma once

#include <functional>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "wire/common.h"

namespace game {

using namespace engine;

// How much of something a gift holds: "500", or a time for what runs for a while.
void ShowGift(wire::GameCurrencyType type, int64_t count, bool isShort, Image& icon, Label& amount);

// A gift of the track that opens before the player.
class LeagueGiftOpening : public Component {
 public:
  std::function<void()> done;  // when the player has seen it

  // The gift that was claimed.
  void Prepare(int index, bool isLast);
  void Open(wire::GameCurrencyType type, int64_t count);
  void OnClick();

 private:
  Ref<Image> closed, open, icon;
  Ref<Object> reward;
  Ref<Label> count;
  Ref<Particles> burst;

 public:
  static constexpr auto scene =
      Scene(Needs<&LeagueGiftOpening::closed>, Needs<&LeagueGiftOpening::open>,
            Needs<&LeagueGiftOpening::icon>, Needs<&LeagueGiftOpening::reward>,
            Needs<&LeagueGiftOpening::count>, Needs<&LeagueGiftOpening::burst>,
            Tap<&LeagueGiftOpening::OnClick>);
};

}  // namespace game
