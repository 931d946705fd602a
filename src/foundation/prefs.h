#pragma once

#include <array>

namespace game {

// The keys of the settings, so that everyone spells them the same way. One that ends in "::" is
// followed by the name of the thing that the setting is about.
struct Prefs {
  using Key = const char*;

  static constexpr Key Fbid = "fbid";  // of the social network; empty for a guest
  static constexpr Key FbToken = "fb-token";
  static constexpr Key Name = "name";
  static constexpr Key UserId = "user-id";
  static constexpr Key PnToken = "pn-token";
  static constexpr Key Email = "email";
  static constexpr Key Sound = "sound";
  static constexpr Key Vibration = "vibration";
  static constexpr Key RoomId = "room-id";  // of the running game; empty when it has ended
  static constexpr Key TournamentId = "tournament-id";
  static constexpr Key SeatAsked = "seat-asked";       // only the server knows what came of it
  static constexpr Key SeatGivenUp = "seat-given-up";  // nor does the player wait for it any more
  static constexpr Key RateDone = "rate-done";
  static constexpr Key DeepLinkId = "branch-id";
  static constexpr Key UndoCount = "undo-count";
  static constexpr Key UndoActive = "undo-active";
  static constexpr Key CurrLang = "curr-lang";
  static constexpr Key SelfPic = "self-pic";
  static constexpr Key PicClear = "pic-clear";  // Unix time
  static constexpr Key Notification = "notif";
  static constexpr Key DeviceId = "device-id";
  static constexpr Key StorePrice = "price::";                // + product
  static constexpr Key StoreDecimalPrice = "decimalPrice::";  // + product
  static constexpr Key StoreSymbol = "symbol::";              // as it stands
  static constexpr Key ChatBlock = "cb::";    // + game code, in the engine's settings
  static constexpr Key ReportBlock = "rb::";  // + game code, in the engine's settings
  static constexpr Key CurrentPort = "cp";
  static constexpr Key ChatOption = "wchat";
  static constexpr Key HideOnlineStatus = "hide-online-status";
  static constexpr Key KillChestTutorialShown = "tutorial-kill-chest";
  static constexpr Key DeepLinkReferrer = "ir";
  static constexpr Key SaveOfflineGame = "saveOfflineGame";
  static constexpr Key NewDiceCard = "ndc::";  // + dice + "::" + user
  static constexpr Key TournamentPlayed = "tournament-played";
  static constexpr Key LevelBefore = "level-before::";  // + user, until the new one was shown
  static constexpr Key OpenLesson = "open-lesson";      // whose first lesson is not finished
  static constexpr Key PlayWithFriendsVideoSkipped = "play-with-friends-video-skipped";
  static constexpr Key EligibleForDiceRewardTutorial = "dice-reward-tutorial";
  static constexpr Key TeamUpVideoSkipped = "team-up-video-skipped";
  static constexpr Key SentFirstGift = "sent-first-gift";
  static constexpr Key ClubStatusCheck = "club-status-time";
  static constexpr Key SaveClubStatus = "save-club-status";
  static constexpr Key ClubLang = "clubLang";        // chosen for a new club
  static constexpr Key ClubCountry = "clubCountry";  // likewise
  static constexpr Key ClubBadge = "clubBadge";      // chosen last; empty for none
  static constexpr Key AdId = "adjust-id";
  static constexpr Key IDFA = "adjust-idfa";
  static constexpr Key AttributionCampaign = "adjust-attrib-campaign";
  static constexpr Key BigBetGame = "bbg::";                       // as it stands
  static constexpr Key PreviousLoginMethod = "prev-login-method";  // 0 guest, 1 social network
  static constexpr Key LobbyChatNewMessageCount = "lobby-chat-new-message-count";
  static constexpr Key SentChatLines = "sent-chat-lines";  // that may not have arrived
  static constexpr Key firstKTMAccess = "first-ktm-access";
  static constexpr Key KCTimeActive = "killchest-timer-active";
  static constexpr std::array<Key, 8> KillChestAlert = {
      "killchest-alert-1", "killchest-alert-2", "killchest-alert-3", "killchest-alert-4",
      "killchest-alert-5", "killchest-alert-6", "killchest-alert-7", "killchest-alert-8"};
  static constexpr Key LastReviewPopupTime = "last-review-popup-time";
  static constexpr Key UpdatedAppVersion = "config-updated-app-version";
  static constexpr Key KTMRewardAnimShown = "ktm-reward-anim-shown";
  static constexpr Key NewBasicDiceCard = "nbdc::";  // + dice + "::" + user
  static constexpr Key FreeUndoTooltipCount = "free-undo-tooltip-count";
  static constexpr Key BypassFBAuth = "fb_bypass";
  static constexpr Key BypassFBMagicRoll = "fb_bypass_magic_roll";
};

}  // namespace game
