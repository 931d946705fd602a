/*
 * Fills the dialog from one season's result in a single pass. It first settles whether the club
 * took part and whether the player earned a share, and both decide the prize and which objects
 * show. Only the place is kept afterwards, for the tap on the details.
 */
#include "clubs/league/club_last_league_modal.h"

#include "account/config_manager.h"
#include "engine/component_type.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "wire/competitions/club_league.h"
#include "wire/social/club_prizes.h"

namespace game {
namespace {

const Components<ClubLastLeagueModal> components;

}  // namespace

void ClubLastLeagueModal::Initialize(const wire::ClubLeagueLastResult& clr) {
  const wire::ClubLeagueConfig& config = The<ConfigManager>().GetClubLeagueConfig();
  bool isNone = clr.league == wire::ClubLeague::None;
  bool tookPart = !isNone && clr.rank < wire::kTookNoPart;
  // The player's own points count here, not the club's. The minimum is looked up only once the
  // club is known to have taken part; below it the prize stays a default ClubReward.
  bool hasEarned = tookPart && clr.selfClubPoints >= MinClubPoints(config, clr.league);
  wire::ClubReward prize = hasEarned ? ClubPrize(config, clr.league, clr.rank) : wire::ClubReward();
  clubScore->SetText(NumberFormatter::ToSimpleK(double(clr.clubPoints)));
  selfScore->SetText(NumberFormatter::ToSimpleK(clr.selfClubPoints));
  coins->SetText(NumberFormatter::ToSimpleK(prize.coins));
  gems->SetText(NumberFormatter::ToSimpleK(prize.gems));
  league->Show(clr.league);
  league->SetGrey(isNone);
  noneBadge->SetActive(isNone);
  // The result counts ranks from 0: rank 4 is kept and shown as #5.
  ownRank_ = clr.rank + 1;
  rankPill->SetActive(tookPart);
  rankText->SetText(Localized("RANK") + " #" + std::to_string(ownRank_));
  moreInfo->SetActive(tookPart);
  info->SetActive(!tookPart);
}

void ClubLastLeagueModal::OnClickMoreInfo() {
  if (!moreInfo->IsActive()) return;
  FloatMessage(ownRank_ >= wire::kTookNoPart
                   ? Localized("DID_NOT_PARTICIPATE")
                   : Localized("LAST_LEAGUE_CLUB_RANK", "RANK", std::to_string(ownRank_)));
}

}  // namespace game
