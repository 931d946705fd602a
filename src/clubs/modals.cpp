/*
 * Gives the rest of the game plain functions for opening the club dialogs, so that callers need
 * not know the modal classes. Each goes through ModalManager: OpenTemplate takes just a name,
 * while Open also takes the modal's type and the arguments meant for it. The names are strings
 * looked up at run time, so a misspelt one isn't caught by the compiler.
 */
#include "clubs/modals.h"

#include "clubs/feed/choose_dice_request_modal.h"
#include "clubs/gifts/donation_receive_modal.h"
#include "clubs/info/choose_club_lang_modal.h"
#include "clubs/info/club_info_modal.h"
#include "clubs/info/club_leave_modal.h"
#include "clubs/league/club_last_league_modal.h"
#include "clubs/league/club_league_info_modal.h"
#include "clubs/league/club_league_reward.h"
#include "clubs/members/club_requests_modal.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "wire/competitions/club_league.h"

namespace game::modals {

void OpenChooseClubBadgeModal() { The<ModalManager>().OpenTemplate("ChooseClubBadgeModal"); }

void OpenClubCreateSuccesModal() { The<ModalManager>().OpenTemplate("ClubCreateSuccessModal"); }

void OpenClubEditModal() { The<ModalManager>().OpenTemplate("ClubEditModal"); }

void OpenClubInfoModal(const std::string& clubCode) {
  The<ModalManager>().Open<ClubInfoModal>("ClubInfoModal", clubCode);
}

void OpenClubLeaveModal() { The<ModalManager>().Open<ClubLeaveModal>("ClubLeaveModal"); }

// The name and the type differ here: ChooseClubLangModal is opened under "ChooseLanguageModal".
void OpenChooseLanguageModal() {
  The<ModalManager>().Open<ChooseClubLangModal>("ChooseLanguageModal");
}

void OpenClubLeagueResultModal(int gems, int coins, int oldLeague, int newLeague, int lastRank) {
  Raise("close_member_info");
  // The league numbers are cast to the enum here, which spares the header from including it.
  The<ModalManager>().Open<ClubLeagueReward>("ClubLeagueResultModal", gems, coins,
                                             static_cast<wire::ClubLeague>(oldLeague),
                                             static_cast<wire::ClubLeague>(newLeague), lastRank);
}

void OpenLastLeagueModal(const wire::ClubLeagueLastResult& clr) {
  The<ModalManager>().Open<ClubLastLeagueModal>("ClubLastLeagueResultModal", clr);
}

void OpenClubLeagueInfoModal(int pageNo) {
  The<ModalManager>().Open<ClubLeagueInfoModal>("ClubLeagueInfoModal", pageNo);
}

void OpenClubLeaguePrizeInfoModal(int league) {
  // Unlike in the result modal, the league is passed on as a number.
  The<ModalManager>().Open<ClubLeaguePrizeInfoModal>("ClubLeaguePrizeInfoModal", league);
}

void OpenChooseDiceRequestModal() {
  The<ModalManager>().Open<ChooseDiceRequestModal>("ChooseDiceRequestModal");
}

void OpenDonationRecieveModal(const wire::List<wire::DonationsReceived>& donations) {
  The<ModalManager>().Open<DonationReceiveModal>("DonationReceiveModal", donations);
}

// Only the club is handed over. The requests reach the modal through events, so it has no rows to
// show from this call alone.
void OpenClubRequestsModal(const wire::ClubData& club) {
  The<ModalManager>().Open<ClubRequestsModal>("ClubJoinRequestModal", club);
}

}  // namespace game::modals
