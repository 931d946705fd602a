#pragma once

#include <vector>

#include "economy/reward_info_pop_up.h"
#include "engine/image.h"
#include "engine/label.h"
#include "play/start/base_start_modal.h"

namespace game {

// Starts the first game of a tournament. Each entry fee has a chest, which the winner opens.
class TournamentGameStart : public BaseStartModal {
 public:
  TournamentGameStart() : BaseStartModal({}) {}

  void Initialize(wire::GameMode mode, const std::string& fbid, bool isTournament,
                  const ExtraData& extraData) override;
  void UpdateWinAmount() override;
  void OnClickTournamentInfoBtn();
  // Shows or hides what the chest can hold.
  void OnClickRewardInfo();

 protected:
  std::vector<int64_t> GetBets() const override;
  bool CanStart() override;
  void Complete(rules::GameConfiguration& game) const override;

 private:
  void MakeChests(const std::vector<int64_t>& entries);
  void ShowChests(float seconds);

  Template chest;
  Ref<Object> chestContainer;
  std::vector<Ref<Image>> chestList;
  Ref<Label> winText;
  Ref<RewardInfoPopUp> popup;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseStartModal>, Needs<&TournamentGameStart::chest>,
            Needs<&TournamentGameStart::chestContainer>, Needs<&TournamentGameStart::winText>,
            Needs<&TournamentGameStart::popup>, Tap<&TournamentGameStart::OnClickTournamentInfoBtn>,
            Tap<&TournamentGameStart::OnClickRewardInfo>);
};

}  // namespace game
