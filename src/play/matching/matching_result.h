#pragma once

#include <string>
#include <vector>

#include "engine/particles.h"
#include "play/matching/game_end_ad.h"
#include "play/matching/lb_event_streak.h"
#include "play/matching/result_seat.h"
#include "play/matching/vault_meter.h"
#include "rules/game_configuration.h"
#include "wire/table/game_result.h"

namespace game {

// The result of a game against others: this player large in the middle, all others above, and
// what everybody has won. A player who lost may get a part of it back for an ad.
class MatchingResult : public Component {
 public:
  // This player is the first. The vault had so many coins before the game.
  void ShowGameEnd(const rules::GameConfiguration& game, const wire::GameEnd& end,
                   const std::vector<ResultPlayer>& players, const std::string& bundleID,
                   int vaultCoins);
  // The reward of an ad; nothing else matters any more. Gems are added to those that the player
  // had.
  void ShowReward(bool isGems, int amount, int gemsBefore);
  void OnLobbyBtn();

 private:
  void ShowSeat(ResultSeat& seat, const ResultPlayer& player);
  void ShowEventResult();
  void FlyPrize(ResultSeat& seat, int amount,
                wire::GameCurrencyType type = wire::GameCurrencyType::Gold);
  void FetchAmmoIcon(const std::string& bundleID);
  void ShowVaultAnimation(int vaultCoins);
  bool CanFillVault(int vaultCoins, int capacity) const;

  Ref<ResultSeat> self;
  std::vector<Ref<ResultSeat>> others;
  Ref<Object> people;  // everybody, with the banner
  Ref<Object> othersRow;
  Ref<Label> message, sub_msg;
  Ref<Image> gameEndBanner;
  Ref<Image> leftPawn, rightPawn;
  Ref<Object> goldStack;  // where the pool lay
  Ref<Particles> confetti;
  Ref<VaultMeter> vaultMeter;
  Ref<GameEndAd> adOffer;
  Ref<Label> rewardInfo;
  Ref<LbEventStreak> streak;
  Ref<Label> lobbyName;
  Ref<Image> lobbyIcon;
  Ref<Object> shareBtn;

  rules::GameConfiguration game_;
  wire::GameEnd end_;
  ResultPlayer own_;

 public:
  static constexpr auto scene = Scene(
      Needs<&MatchingResult::self>, Needs<&MatchingResult::others>, Needs<&MatchingResult::people>,
      Needs<&MatchingResult::othersRow>, Needs<&MatchingResult::message>,
      Needs<&MatchingResult::sub_msg>, Needs<&MatchingResult::gameEndBanner>,
      Needs<&MatchingResult::leftPawn>, Needs<&MatchingResult::rightPawn>,
      Needs<&MatchingResult::goldStack>, Needs<&MatchingResult::confetti>,
      Needs<&MatchingResult::vaultMeter>, Needs<&MatchingResult::adOffer>,
      Needs<&MatchingResult::rewardInfo>, Needs<&MatchingResult::streak>,
      Needs<&MatchingResult::lobbyName>, Needs<&MatchingResult::lobbyIcon>,
      Needs<&MatchingResult::shareBtn>, Tap<&MatchingResult::OnLobbyBtn>);
};

}  // namespace game
