/*
 * Declares a component with an object and a count label for gold and for gems, which one Show call
 * fills from a list of boxed rewards.
 */
#pragma once

#include "engine/binding.h"
#include "engine/label.h"
#include "wire/competitions/rank_reward.h"

namespace game {

using namespace engine;

// The coins and gems of a place.
class RankPrize : public Component {
 public:
  void Show(const wire::List<wire::Box<wire::RankReward>>& rewards);

 private:
  Ref<Object> gold, gems;
  Ref<Label> goldCount, gemCount;

 public:
  static constexpr auto scene = Scene(Needs<&RankPrize::gold>, Needs<&RankPrize::gems>,
                                      Needs<&RankPrize::goldCount>, Needs<&RankPrize::gemCount>);
};

}  // namespace game
