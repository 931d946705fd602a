/*
 * Instantiates the formatters for settled donations, club offers and their claims.
 */
#include "wire/social/club_donation.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ClubDonationRecords>;
