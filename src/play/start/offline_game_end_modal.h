#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/base_modal.h"

namespace game {

using namespace engine;

struct OfflineGameEnd;

// Who won a game on this phone alone, on a podium.
class OfflineGameEndModal : public BaseModal {
 public:
  void Initialize(const OfflineGameEnd& end);
  void OnHomeBtnClicked();

  // The seat on each place from the first to the last; -1 is none. Seats that share a rank take the
  // free places before it.
  static std::array<int, 4> ArrangePlaces(const std::array<int32_t, 4>& ranks);

 private:
  Ref<Label> Heading;
  Ref<Object> Player3, Player4;
  Ref<Object> Crown2;                   // for the partner of the winner
  std::vector<Ref<Label>> PlayerNames;  // all these by place
  std::vector<Ref<Image>> borders;
  std::vector<Ref<Image>> medals;
  Ref<Label> lastRank;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&OfflineGameEndModal::Heading>,
            Needs<&OfflineGameEndModal::Player3>, Needs<&OfflineGameEndModal::Player4>,
            Needs<&OfflineGameEndModal::Crown2>, Needs<&OfflineGameEndModal::PlayerNames>,
            Needs<&OfflineGameEndModal::borders>, Needs<&OfflineGameEndModal::medals>,
            Needs<&OfflineGameEndModal::lastRank>, Tap<&OfflineGameEndModal::OnHomeBtnClicked>);
};

}  // namespace game
