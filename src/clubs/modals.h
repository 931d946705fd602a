/*
 * Declares the functions that open club dialogs, using forward declarations so that including it
 * stays cheap.
 */
#pragma once

#include <string>

#include "wire/types.h"

namespace wire {
// Enough for references, but whoever builds or reads one of these must include its full
// definition.
struct ClubData;
struct ClubLeagueLastResult;
struct DonationsReceived;
}  // namespace wire

namespace game {

// The dialogs of clubs.
namespace modals {

void OpenChooseClubBadgeModal();
void OpenClubCreateSuccesModal();
void OpenClubEditModal();
void OpenClubInfoModal(const std::string& clubCode);
void OpenClubLeaveModal();
void OpenChooseLanguageModal();
// Both leagues are the numbers of wire::ClubLeague values.
void OpenClubLeagueResultModal(int gems, int coins, int oldLeague, int newLeague, int lastRank);
void OpenLastLeagueModal(const wire::ClubLeagueLastResult& clr);
void OpenClubLeagueInfoModal(int pageNo);
void OpenClubLeaguePrizeInfoModal(int league);
void OpenChooseDiceRequestModal();
void OpenDonationRecieveModal(const wire::List<wire::DonationsReceived>& donations);
void OpenClubRequestsModal(const wire::ClubData& cd);

}  // namespace modals

}  // namespace game
