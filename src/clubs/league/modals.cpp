/*
 * Defines the ModalManager members that open the club league modals, each handing its arguments on
 * to Open with a modal type and a name.
 */
#include "clubs/league/club_last_league_modal.h"
#include "clubs/league/club_league_info_modal.h"
#include "clubs/league/club_league_reward.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "wire/competitions/club_league.h"

// How the rest of the game opens the modals of this folder.
namespace game {

void ModalManager::OpenClubLeagueResultModal(int gems, int coins, int oldLeague, int newLeague,
                                             int lastRank) {
  // Sent before the result opens, so that listeners to this event hear it first.
  Raise("close_member_info");
  // Callers pass the leagues as plain numbers, while ClubLeagueReward is given the enum values,
  // old league before new.
  Open<ClubLeagueReward>("ClubLeagueResultModal", gems, coins,
                         static_cast<wire::ClubLeague>(oldLeague),
                         static_cast<wire::ClubLeague>(newLeague), lastRank);
}

void ModalManager::OpenLastLeagueModal(const wire::ClubLeagueLastResult& clr) {
  Open<ClubLastLeagueModal>("ClubLastLeagueResultModal", clr);
}

void ModalManager::OpenClubLeagueInfoModal(int pageNo) {
  Open<ClubLeagueInfoModal>("ClubLeagueInfoModal", pageNo);
}

void ModalManager::OpenClubLeaguePrizeInfoModal(int league) {
  Open<ClubLeaguePrizeInfoModal>("ClubLeaguePrizeInfoModal", league);
}

}  // namespace game
