#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio_source.h"
#include "play/matching/info_panel.h"
#include "play/matching/matching_result.h"
#include "play/matching/matching_seat.h"
#include "play/matching/seating.h"
#include "play/matching/teamup.h"
#include "table/screens.h"

namespace game {

// The screen that covers the board while a table fills up: its seats, the bet of each, and what is
// played for. Once the table is full all bets fly into the pool, and the board shows. After the
// game `MatchingResult` takes its place.
class MatchingLayer : public MatchingScreen {
 public:
  void InitScreen(const rules::GameConfiguration& game, int selfIndex, bool playSound) override;
  void InitForTeamup(const std::string& teamCode, wire::RoomType roomType) override;
  // The search for a partner gives way to the seats.
  void ExitTeamInvite();
  void AddPlayer(int index, const std::string& name, const std::string& avatarId,
                 const std::string& profilePicURL, bool animate) override;
  void RemovePlayer(int index) override;
  void ToggleEventTimer(bool enable) override;
  void ShowGameEnd(const wire::GameEnd& end, const std::array<int, 4>& ammoCount,
                   const std::string& bundleID) override;
  void OnCancelled();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  struct Player {
    std::string name, avatarId, profilePicURL;
  };

  // Two players sit larger than four.
  std::vector<Ref<MatchingSeat>>& Seats() { return game_.PlayerCount() == 2 ? duel : players; }
  void ShowGameKind();
  void ShowPool(int rank1, int rank2);
  // Seats are free, and the player can still go.
  void Wait();
  void OnTableFull();
  // Every seat's bet flies into the pool.
  void ShowGoldPoolAnimation();
  void HideScreenAfter(float seconds, std::function<void()> then);
  void WobblePool();
  void ShowQuickAnimation(wire::WinType winType);

  // All of the wait; its parts are the seats with the pool, and the search for a partner.
  Ref<Object> wait, matchContainer;
  Ref<Teamup> teamupContainer;
  Ref<MatchingResult> result;
  std::vector<Ref<MatchingSeat>> players, duel;
  Ref<Label> modeName;
  Ref<Image> board;
  Ref<Object> pawns2, pawns4, pawnsTeam;  // over the name, as they play
  Ref<Object> goldStack, pool, secondPool, lbEventPool;
  Ref<Object> flights;  // the bets on their way
  Ref<TextIntHold> poolRank1, poolRank2;
  Ref<Label> eventType;
  Ref<Image> eventTrophy;
  Ref<Button> cancelBtn;
  Ref<InfoPanel> gameInfo;
  Ref<AudioSource> audioLoopSource;

  rules::GameConfiguration game_;
  Seating seating_;
  std::array<Player, Seating::kSeats> seated_;  // by seat
  int vaultCoins_ = 0;                          // before the game is credited
  int hiding_ = 0;
  Vec2 thirdSeatRest_;

 public:
  static constexpr auto scene = Scene(
      Needs<&MatchingLayer::wait>, Needs<&MatchingLayer::matchContainer>,
      Needs<&MatchingLayer::teamupContainer>, Needs<&MatchingLayer::result>,
      Needs<&MatchingLayer::players>, Needs<&MatchingLayer::duel>, Needs<&MatchingLayer::modeName>,
      Needs<&MatchingLayer::board>, Needs<&MatchingLayer::pawns2>, Needs<&MatchingLayer::pawns4>,
      Needs<&MatchingLayer::pawnsTeam>, Needs<&MatchingLayer::goldStack>,
      Needs<&MatchingLayer::pool>, Needs<&MatchingLayer::secondPool>,
      Needs<&MatchingLayer::lbEventPool>, Needs<&MatchingLayer::flights>,
      Needs<&MatchingLayer::poolRank1>, Needs<&MatchingLayer::poolRank2>,
      Needs<&MatchingLayer::eventType>, Needs<&MatchingLayer::eventTrophy>,
      Needs<&MatchingLayer::cancelBtn>, Needs<&MatchingLayer::gameInfo>,
      Needs<&MatchingLayer::audioLoopSource>, Tap<&MatchingLayer::OnCancelled>);
};

}  // namespace game
