#pragma once

#include "wire/social/buddy.h"
#include "wire/social/club.h"
#include "wire/social/club_chat.h"
#include "wire/social/club_config.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_donation.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"
#include "wire/social/game_invite.h"
#include "wire/social/lobby_chat.h"
#include "wire/social/membership.h"
#include "wire/social/presence.h"
#include "wire/social/referral.h"
#include "wire/social/share_link.h"

namespace wire {

using SocialRecords = AllRecords<
    PresenceRecords,
    BuddyRecords,
    ClubChatRecords,
    LobbyChatRecords,
    MembershipRecords,
    ClubRecords,
    ClubDirectoryRecords,
    ClubJoinRecords,
    ClubRolesRecords,
    ClubDonationRecords,
    ClubConfigRecords,
    GameInviteRecords,
    ShareLinkRecords,
    ReferralRecords>;

}  // namespace wire
