#pragma once

#include <array>
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "competitions/tournament/tournament_result.h"
#include "competitions/tournament/tournament_room.h"
#include "engine/audio_source.h"
#include "engine/template.h"
#include "engine/tween.h"
#include "play/matching/info_panel.h"
#include "table/screens.h"
#include "wire/table/player_stat.h"

namespace game {

// The bracket of a tournament: eight players in four rooms, whose winners meet in the final. The
// table fills it and shows it between the games.
//
// What changes on it waits in a queue, so that results that come together are seen one after the
// other.
class TournamentLayer : public BracketScreen {
 public:
  // --- Called by the table ---
  void InitScreen(bool playSound) override;
  void AddPlayer(const wire::PlayerInfo& player, bool animate, bool getOldIndex) override;
  void RemovePlayer(int room, int seat) override;
  void PlayerWon(int seat, int room, bool animate, bool getOldIndex, bool showDelay) override;
  void PlayerLost(int seat, int room, bool animate) override;
  void UpdateRoom(int room, const std::string& roomId) override;
  int GetRoomIndex(const std::string& roomId) override;
  void RemoveStatForRoom(int room) override;
  void UpdateStat(const wire::PlayerStat& stat) override;
  void ClearAnimationQueue() override;
  void ToggleAllSpecIcon(bool show) override;
  void ToggleSpectatorIcon(int room, bool show) override;
  void ToggleFinalSpectatorIcon(bool show) override;
  void ToggleCloseBtn(bool enabled) override;
  void TimerFinal(bool delay) override;
  void SpectatorTimerAnimation() override;
  void GoToTable() override;
  void SetWinner(bool isLost, const wire::List<int32_t>& ranks, bool isSpectator) override;
  void ShowReward(const wire::List<wire::Box<wire::ChestRewardData>>& rewards, bool isLost,
                  bool showVault) override;

  // --- Buttons ---
  void OnClickClose();
  void OnClickInfoButton();
  void AddSpectator(int room);

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  static constexpr int kRooms = 4;  // qualifiers; the final comes after them

  struct Place {
    TournamentPlayerProfileInfo player;
    std::optional<wire::PlayerStat> stat;
    enum Status { kUndecided = -1, kLost = 0, kWon = 1 } status = kUndecided;
  };
  // None for what is not a place in a qualifier.
  Place* PlaceAt(int room, int seat);
  TournamentSeat& SeatAt(int room, int seat) const { return *rooms[room]->seats[seat / 2]; }
  // From a seat of the final, or any in a qualifier, to where its finalist has come from: the one
  // that has not lost; -1 without one.
  void GoToQualifier(int& room, int& seat);

  void OpenProfile(int room, int seat);
  void OnTableFull(bool animate);
  void OnRoomsDecided(bool animate, bool showDelay);
  // Also holds back what waits behind it, for so long.
  void Enqueue(std::function<void()> animation, float holds = 0);
  void ShowWon(int room, int seat, float seconds);
  void TimerQualifier();
  // "The final starts", then a countdown, then the table.
  void Announce(const char* tag);
  void CountDown(Sequence& timeline, float end);
  void ShowQuickGameInfo();

  std::vector<Ref<TournamentRoom>> rooms;
  std::vector<Ref<TournamentSeat>> finalSeats;
  Ref<TournamentResult> result;
  Ref<Object> matchContainer, finalSpectateBtn, countdown, banner;
  Ref<Label> stage, countdownText, finalSpectateText, prize;
  Ref<Image> closeBtn, finalSpectateIcon, curtain, chest;
  Ref<AudioSource> audioLoopSource;
  Template gameInfo;
  Ref<InfoPanel> gameInfo_;

  std::array<std::array<Place, 2>, kRooms> seats_;
  std::array<TournamentPlayerProfileInfo, kRooms> finalists_;
  std::array<std::string, kRooms + 1> roomData_;
  int populationSeated_ = 0;
  int playersWon_ = 0;
  bool closeBtnEnabled_ = true;
  int tempRoomCost_ = 0;
  int waitsForStat_ = -1;  // the player whose card is open and still empty
  struct Animation {
    std::function<void()> start;
    float holds;
  };
  std::deque<Animation> animationQueue_;
  bool readQueue_ = false;
  int holding_ = 0;
  Tween timeline_;  // of the running announcement

 public:
  static constexpr auto scene =
      Scene(Needs<&TournamentLayer::rooms>, Needs<&TournamentLayer::finalSeats>,
            Needs<&TournamentLayer::result>, Needs<&TournamentLayer::matchContainer>,
            Needs<&TournamentLayer::finalSpectateBtn>, Needs<&TournamentLayer::countdown>,
            Needs<&TournamentLayer::banner>, Needs<&TournamentLayer::stage>,
            Needs<&TournamentLayer::countdownText>, Needs<&TournamentLayer::finalSpectateText>,
            Needs<&TournamentLayer::prize>, Needs<&TournamentLayer::closeBtn>,
            Needs<&TournamentLayer::finalSpectateIcon>, Needs<&TournamentLayer::curtain>,
            Needs<&TournamentLayer::chest>, Needs<&TournamentLayer::audioLoopSource>,
            Needs<&TournamentLayer::gameInfo>, Tap<&TournamentLayer::OnClickClose>,
            Tap<&TournamentLayer::OnClickInfoButton>, Tap<&TournamentLayer::AddSpectator>);
};

}  // namespace game
