#pragma once

#include <vector>

#include "clubs/league/club_league_badge.h"
#include "foundation/base_modal.h"
#include "wire/common.h"

namespace game {

// How the season of the club league ended for the player's club. What the player has won is theirs
// once they collect it, or go to a game without that.
class ClubLeagueReward : public BaseModal {
 public:
  // Ranks count from 0; that of a club that took no part is wire::kTookNoPart.
  void Initialize(int gemCount, int coinCount, wire::ClubLeague pLeague, wire::ClubLeague cLeague,
                  int rank);
  void OnClickCollect();
  void OnClickMoreInfo();

  void OnBackBtn(const EventData* data) override;
  void OnDestroyed() override { Take(); }

 private:
  // False when it was taken before.
  bool Take();
  void ShowLeagues(wire::ClubLeague before, wire::ClubLeague now);
  void Fly(wire::GameCurrencyType type, int count, Image& icon, Object& counter);

  Ref<ClubLeagueBadge> previous, current;
  Ref<Label> rankText, message, coins, gems, collectText;
  Ref<Object> rankPill, notParticipated;
  std::vector<Ref<Object>> promotion;  // the rays, and an arrow
  Ref<Object> demotion, reward, noReward;
  Ref<Image> coinIcon, gemIcon;
  Ref<Object> coinCounter, gemCounter;  // where the lobby shows what the player owns

  std::vector<Color> changeColors;  // of the message: down, the same, up

  int coins_ = 0, gems_ = 0;
  int flights_ = 0;  // still to land
  bool isCollected_ = false;
  wire::ClubLeague oldLeague_{};

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&ClubLeagueReward::previous>, Needs<&ClubLeagueReward::current>,
      Needs<&ClubLeagueReward::rankText>, Needs<&ClubLeagueReward::rankPill>,
      Needs<&ClubLeagueReward::notParticipated>, Needs<&ClubLeagueReward::message>,
      Needs<&ClubLeagueReward::coins>, Needs<&ClubLeagueReward::gems>,
      Needs<&ClubLeagueReward::collectText>, Needs<&ClubLeagueReward::promotion>,
      Needs<&ClubLeagueReward::demotion>, Needs<&ClubLeagueReward::reward>,
      Needs<&ClubLeagueReward::noReward>, Needs<&ClubLeagueReward::coinIcon>,
      Needs<&ClubLeagueReward::gemIcon>, Needs<&ClubLeagueReward::coinCounter>,
      Needs<&ClubLeagueReward::gemCounter>, Setting<&ClubLeagueReward::changeColors>,
      Tap<&ClubLeagueReward::OnClickCollect>, Tap<&ClubLeagueReward::OnClickMoreInfo>);
};

}  // namespace game
