#pragma once

#include <memory>

#include "lobby/table_item.h"
#include "wire/table/game_enums.h"

namespace game {

// The home page: the tiles that lead to a game.
class LobbyMenu : public TableItem {
 public:
  // --- Tiles ---
  void OnTwoPlayers() { OnStartClicked(wire::GameMode::OneVsOne, false); }
  void OnFourPlayers() { OnStartClicked(wire::GameMode::FourPlayer, false); }
  void OnTeamup() { OnStartClicked(wire::GameMode::Teamup, false); }
  void OnPrivate() { OnStartClicked(wire::GameMode::Private, false); }
  void OnTournament();
  void OnStartOffline();
  void OpenSnakeAndLadderGameStartModal();
  // The road of every game against others.
  void OnStartClicked(wire::GameMode mode, bool isTournament);

  // --- The first steps of a new player ---
  void OnTutorialClick();
  void SkipTutorial();
  // It waits for this, because a full chest takes over the screen.
  void ShowKillChest() { killchestLobby->SetActive(true); }

  void OnBackBtn() override;
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;

 private:
  void AddTiles();
  void ShowTournament();
  void CheckDiceUnlockStatus();
  void OnChestClosed();
  void ShowDiceRewardTutorial(bool shown);
  void ShakeScale();

  std::shared_ptr<void> pause_;  // of all popups, while the player is led
  Ref<Object> scrollViewContent;
  Template fourPlayerBtn, teampUpBtn, offlineBtn, snakeLadderBtn;
  Ref<Object> twoPlayer;
  Ref<Object> friends, tournament, tournamentLive;
  Ref<Object> tutorialOptions, lessonBtn;
  Ref<Object> tutorialShowDiceReward;
  Ref<Object> killchestLobby;

 public:
  static constexpr auto scene = Scene(
      Extends<TableItem>, Needs<&LobbyMenu::scrollViewContent>, Needs<&LobbyMenu::fourPlayerBtn>,
      Needs<&LobbyMenu::teampUpBtn>, Needs<&LobbyMenu::offlineBtn>,
      Needs<&LobbyMenu::snakeLadderBtn>, Needs<&LobbyMenu::twoPlayer>, Needs<&LobbyMenu::friends>,
      Needs<&LobbyMenu::tournament>, Needs<&LobbyMenu::tournamentLive>,
      Needs<&LobbyMenu::tutorialOptions>, Needs<&LobbyMenu::lessonBtn>,
      Needs<&LobbyMenu::tutorialShowDiceReward>, Needs<&LobbyMenu::killchestLobby>,
      Tap<&LobbyMenu::OnTwoPlayers>, Tap<&LobbyMenu::OnFourPlayers>, Tap<&LobbyMenu::OnTeamup>,
      Tap<&LobbyMenu::OnPrivate>, Tap<&LobbyMenu::OnTournament>, Tap<&LobbyMenu::OnStartOffline>,
      Tap<&LobbyMenu::OpenSnakeAndLadderGameStartModal>, Tap<&LobbyMenu::OnTutorialClick>,
      Tap<&LobbyMenu::SkipTutorial>);
};

}  // namespace game
