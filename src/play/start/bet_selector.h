#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// A bet between two buttons that lower and raise it.
class BetSelector : public Component {
 public:
  // The bets ascend. Begins with the lowest one, or with the highest one that leaves the player
  // enough, whichever the server wants for this player.
  void Offer(std::vector<int64_t> bets);
  void SetBetValue(int index);
  void OnPlusBtnClicked();
  void OnMinusBtnClicked();

  bool IsEmpty() const { return bets_.empty(); }
  int GetIndex() const { return selectedBetIndex_; }
  // 0 without bets.
  int64_t GetBet() const { return bets_.empty() ? 0 : bets_[selectedBetIndex_]; }

  void OnCreated() override;

 private:
  void ShowWhetherAffordable();

  Ref<Button> plusBtn, minusBtn;
  Ref<Label> betAmount;
  std::function<void()> onSelect;

  std::vector<int64_t> bets_;
  int selectedBetIndex_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&BetSelector::plusBtn>, Needs<&BetSelector::minusBtn>,
            Needs<&BetSelector::betAmount>, Calls<&BetSelector::onSelect>,
            Tap<&BetSelector::OnPlusBtnClicked>, Tap<&BetSelector::OnMinusBtnClicked>);
};

}  // namespace game
