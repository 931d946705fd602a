/*
 * Handles the server's answers about friends, clubs, chat settings, profiles and referrals. The
 * table at the end pairs a message code with a handler, which gets the decoded message, updates a
 * manager or the current user, and may raise an event so that open screens can redraw.
 */
#include <algorithm>

#include "account/answer_dispatch.h"
#include "account/user_manager.h"
#include "engine/characters.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "social/profile_manager.h"
#include "wire/social/lobby_chat.h"
#include "wire/social/presence.h"
#include "wire/social/referral.h"

// Friends, profiles and referrals.
namespace game {
namespace {

constexpr std::string_view kFailed = "1";

// Whoever hides sees nobody either.
void OnStatus(const wire::StatusUpdate& update) {
  if (YRPlayerPrefs::GetBool(Prefs::HideOnlineStatus)) return;
  The<ClubManager>().SetOnlineCount(update.clubActiveCount);
  Raise("send-club-status-update");
  // The count and its event go out even without a list. The friends' own states follow after that
  // event, so its listeners can't count on them yet.
  if (!update.list.IsNull()) The<FriendsManager>().StatusUpdate(update);
}

void OnClubStatus(wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>> clubs) {
  The<FriendsManager>().ClubStatusUpdate(clubs);
}

void OnProfile(const wire::Profile& profile) {
  The<ProfileManager>().AddProfile(profile);
  Raise("profile", std::string(profile.userId));
}

void OnFriendMuted(const wire::LobbyChatMuteUserAck& ack) {
  if (ack.error == kFailed) {
    FloatMessage("LOBBY_CHAT_MUTE_FAILED");
  } else {
    auto& muted = CurrentUser().lobbyChatMutedUsers;
    // A toggle: std::erase returns how many it removed, and 0 means the user wasn't muted, so they
    // are added. With a and b muted, an answer for b leaves a; another brings b back.
    if (std::erase(muted, ack.fbid) == 0) muted.push_back(ack.fbid);
  }
  Raise("lobby-chat-mute-button-toggle");
}

void OnChatNotifications(const wire::LobbyChatDisableNotificationAck& ack) {
  bool hasFailed = ack.error == kFailed;
  if (!hasFailed) CurrentUser().lobbyChatNotificationDisabled = ack.isDisabled;
  Raise("chat-alerts-update");
  if (hasFailed) return FloatMessage("SOMETHING_WENT_WRONG");
  std::string state = characters::Upper(Localized(ack.isDisabled ? "OFF" : "ON"));
  FloatMessage(Localized("CHAT_NOTIF_STATE", "STATE", state));
}

void OnReferral(const wire::ReferralReward& reward) {
  // Zero means success. The bonus is added to the gems here, while the event further down reports
  // success and failure alike.
  if (reward.errorCode == 0) {
    UserData& player = CurrentUser();
    player.installClaimed = true;
    player.gems += reward.referralBonus;
    Raise("hud-update");
  }
  EventDataReferral data;
  data.errorCode = reward.errorCode;
  data.errorMessage = reward.errorMessage;
  data.rewardBonus = reward.referralBonus;
  Raise("referral-reward", data);
}

const AnswerHandlers socialAnswers = {
    {"SU", Decoded<OnStatus>},
    {"CSA", Decoded<OnClubStatus>},
    {"GP", Decoded<OnProfile>},
    {"LMUA", Decoded<OnFriendMuted>},
    {"LNDA", Decoded<OnChatNotifications>},
    {"RC", Decoded<OnReferral>},
};

}  // namespace
}  // namespace game
