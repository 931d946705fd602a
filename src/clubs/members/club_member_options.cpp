/*
 * Runs the popup with which a leading member removes, promotes or demotes another. Initialize must
 * come first, since it stores both roles, the target's id and points that the taps work from. Each
 * tap passes through Begin, then asks RightTo, and ends in a network message. After sending,
 * "action-on-member" is raised with the target's id, on which the matching ClubMemberScrollItem
 * shows its spinner.
 */
#include "clubs/members/club_member_options.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "clubs/club_league_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "wire/social/club_prizes.h"
#include "wire/social/club_rights.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

using wire::ClubAct;
using wire::ClubMemDesignation;
using wire::ClubRight;

const Components<ClubMemberOptions> components;

void Kick(const std::string& userId) {
  const auto& membership = CurrentUser().clubData;
  if (!membership) return;
  Network::Send("us", "CLR",
                wire::ClubLeaveRequest{.clubCode = membership->clubCode, .userID = userId});
  Raise("action-on-member", userId);
}

// Whoever has earned so many points in this league stays; 0 when the club removes as it likes.
int PointsToStay() {
  // Only a kickLogic of 1 ties removal to points. Without club data the answer is also 0, which
  // leads to the confirmation dialog.
  const auto& club = The<ClubManager>().clubData;
  if (!club || club->kickLogic != 1) return 0;
  return MinClubPoints(The<ConfigManager>().GetClubLeagueConfig(),
                       The<ClubLeagueManager>().GetCurrentLeague());
}

int CountCoLeaders() {
  const auto& club = The<ClubManager>().clubData;
  if (!club) return 0;
  // Entries may be null, so each is tested before its role is read.
  return int(std::ranges::count_if(club->memberData, [](const auto& member) {
    return member && member->Designation == ClubMemDesignation::COLEADER;
  }));
}

}  // namespace

void ClubMemberOptions::Initialize(const std::string& userID, ClubMemDesignation designation,
                                   ClubMemDesignation targetDesignation, int clubPoints) {
  userID_ = userID;
  designation_ = designation;
  targetDesignation_ = targetDesignation;
  clubPoints_ = clubPoints;
  // The containers follow the player's own role, not the target's.
  leaderContainer->SetActive(designation == ClubMemDesignation::LEADER);
  coLeaderContainer->SetActive(designation == ClubMemDesignation::COLEADER);
  if (memberContainer) memberContainer->SetActive(!wire::IsLeading(designation));
}

bool ClubMemberOptions::Begin() {
  Click();
  Owner().SetActive(false);
  // The network check stands last, so it isn't run for a player without a leading role or for an
  // empty id. A true result from it stops the action.
  return wire::IsLeading(designation_) && !userID_.empty() && !modals::CanShowNetworkError(true);
}

void ClubMemberOptions::OnClick_Kick() {
  if (!Begin() || RightTo(ClubAct::Remove, designation_, targetDesignation_) != ClubRight::Yes) {
    return;
  }
  // With a threshold of 500, a member with 499 points is removed at once without a question, while
  // one with 500 stays and the player is told why. A threshold of 0 skips this block.
  if (int enough = PointsToStay()) {
    if (clubPoints_ < enough) return Kick(userID_);
    return FloatMessage("EARNED_MIN_CP");
  }
  // The id is copied because the dialog outlives this call. The network is checked again, as the
  // connection may have changed while the question stood open.
  auto kick = [userId = userID_](Button* button) {
    CloseMessage(button);
    if (!modals::CanShowNetworkError(true)) Kick(userId);
  };
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .redBtnAction = kick,
                                       .redBtnName = "YES",
                                       .greenBtnName = "NO",
                                       .stubborn = true,
                                       .heading = "KICK_MEMBER",
                                       .message = "KICK_MEMBER_SURE"});
}

void ClubMemberOptions::OnClick_Promote() {
  if (!Begin()) return;
  // Only promoting a MEMBER adds a co-leader, so the cap isn't tested for other targets.
  if (targetDesignation_ == ClubMemDesignation::MEMBER &&
      CountCoLeaders() >= wire::kMostCoLeaders) {
    return FloatMessage("DEMOTE_FIRST");
  }
  if (RightTo(ClubAct::Promote, designation_, targetDesignation_) == ClubRight::Yes) {
    ChangeRole(true);
  }
}

void ClubMemberOptions::OnClick_Demote() {
  if (!Begin()) return;
  ClubRight right = RightTo(ClubAct::Demote, designation_, targetDesignation_);
  // Only this refusal is explained; the others end without a message.
  if (right == ClubRight::IsLowest) {
    return FloatMessage("CANNOT_DEMOTE_MEMBER");
  }
  if (right == ClubRight::Yes) ChangeRole(false);
}

void ClubMemberOptions::ChangeRole(bool isPromoted) {
  const auto& membership = CurrentUser().clubData;
  if (!membership) return;
  // One message code serves both directions, and isPromoted tells them apart.
  Network::Send("us", "CPDR",
                wire::ClubPromoteDemote{
                    .clubCode = membership->clubCode, .userID = userID_, .isPromoted = isPromoted});
  Raise("action-on-member", userID_);
}

}  // namespace game
