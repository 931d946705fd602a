#pragma once

#include <vector>

#include "clubs/league/club_league_badge.h"
#include "clubs/league/club_league_scroll_item.h"
#include "engine/scroll_view.h"

namespace game {

using namespace engine;

// How the player's club does in its group of the club league: the first three on a podium, and the
// table of all others.
class ClubLeagueSubPage : public Component {
 public:
  void OnClickTimer();
  void OpenClubLeagueLastResult();
  void OpenClubLeagueInfo();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnClubLeagueMemberList();
  void Draw();
  void UpdateTimeLeft();
  void GoToSelfCard();
  // Once the table is old; without leaving the place to which the player has scrolled.
  void AskAnew();
  std::string TimeLeft() const;

  Ref<ClubLeagueBadge> league;
  Ref<Label> minPoints, timer;
  Ref<Image> timerFill;
  std::vector<Ref<ClubLeagueScrollItem>> podium;
  Ref<ScrollView> scroll;
  Ref<Object> rowHolder, spinner;
  Template rowPrefab;
  std::vector<Ref<ClubLeagueScrollItem>> rows_;  // from the fourth place on
  bool keepsPlace_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubLeagueSubPage::league>, Needs<&ClubLeagueSubPage::minPoints>,
            Needs<&ClubLeagueSubPage::timer>, Needs<&ClubLeagueSubPage::timerFill>,
            Needs<&ClubLeagueSubPage::podium>, Needs<&ClubLeagueSubPage::scroll>,
            Needs<&ClubLeagueSubPage::rowHolder>, Needs<&ClubLeagueSubPage::spinner>,
            Needs<&ClubLeagueSubPage::rowPrefab>, Tap<&ClubLeagueSubPage::OnClickTimer>,
            Tap<&ClubLeagueSubPage::OpenClubLeagueLastResult>,
            Tap<&ClubLeagueSubPage::OpenClubLeagueInfo>);
};

}  // namespace game
