#include <algorithm>
#include <utility>

#include "account/answer_dispatch.h"
#include "account/answer_tools.h"
#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "dice/collect_dices.h"
#include "economy/package_price.h"
#include "economy/quest_manager.h"
#include "engine/characters.h"
#include "engine/phone.h"
#include "engine/phone/attribution.h"
#include "engine/phone/social_network.h"
#include "engine/settings.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/widgets/waiting.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "services/mobile_services_manager.h"
#include "social/friends_manager.h"
#include "social/picture_store.h"
#include "wire/account/login.h"
#include "wire/account/user_payload.h"

// The server tells who the player is, or refuses to let them in.
namespace game {
namespace {

constexpr size_t kLongestReason = 300;
constexpr float kAskAgain = 3;        // when the answer proves to be unreadable
constexpr float kSceneChange = 0.1f;  // longer than a scene takes to start

// --- The player's own state ---

void CountEarlyDays(int ageInDays) {
  static constexpr const char* kEvents[] = {"app_open_d_zero", "app_open_d_one", "app_open_d_two"};
  if (ageInDays < 0 || ageInDays >= std::ssize(kEvents)) return;
  if (ageInDays == 0) {
    World::Current()->phone->attribution->Track(settings::Get("attribution_install_event"));
  }
  The<MobileServicesManager>().LogEvent(kEvents[ageInDays]);
}

void ReportRefunds(const UserData& player) {
  for (const wire::Text& package : player.refundedPackages) {
    auto price = PackagePrice::Of(package);
    if (!price) continue;
    World::Current()->phone->social->LogEvent(
        "purchase_refund", price->amount,
        {{"fb_currency", price->currency}, {"fb_content_id", std::string(package)}});
  }
}

// Once a start; a player who is fetched anew after a break goes on.
void Welcome(UserData& player) {
  CountEarlyDays(player.GetAgeInDays());
  ReportRefunds(player);
  player.ShowSalePopUp();
}

template <auto... fields>
void Keep(UserData& player, UserData& before) {
  ((player.*fields = std::move(before.*fields)), ...);
}

// What the server doesn't tell, because only this device knows it or has yet to show it.
void KeepSession(UserData& player, UserData& before) {
  Keep<&UserData::gamesPlayedInSession, &UserData::freeUndoCountForSession,
       &UserData::purchasedThisSession, &UserData::vaultAnimShown,
       &UserData::eligibleForDiceRewardTutorial, &UserData::readySpecialDices,
       &UserData::sortedBasicDiceIds, &UserData::cardBonus, &UserData::newKills,
       &UserData::newGoals, &UserData::newLbEventPts, &UserData::lbEventPendingReward>(player,
                                                                                       before);
  player.referralInstall |= before.referralInstall;
  player.referralCount = std::max(player.referralCount, before.referralCount);
  // That ban has been shown.
  if (player.banLevel == before.banLevel) player.showBan = before.showBan;
}

// --- Popups for the lobby ---

void ShowDonations(const wire::List<wire::Box<wire::DonationsReceived>>& received) {
  if (received.IsNull()) return;
  ShowInLobby(WaitlistType::DiceReceive, [donations = Filled(received)](ModalManager& modals) {
    modals.OpenDonationRecieveModal(donations);
  });
}

void ShowClubLeagueResult(const wire::Box<wire::ClubLeagueResult>& result) {
  if (!result || result->coins == -1 || result->gems == -1) return;
  CurrentUser().Expect(result->coins, result->gems);
  ShowInLobby(WaitlistType::DiceReceive, [result = *result](ModalManager& modals) {
    modals.OpenClubLeagueResultModal(result.gems, result.coins, static_cast<int>(result.oldLeague),
                                     static_cast<int>(result.league), result.rank);
  });
}

void TakeEventReward(UserData& player, const wire::Box<wire::LbEventRewardAck>& reward) {
  if (!reward || reward->errorCode != 0) return;
  player.UpdateRankRewards(reward->rewards);
  ShowInLobby(WaitlistType::LbEventShowReward,
              [reward = *reward](ModalManager& modals) { modals.OpenLbEventRewardModal(reward); });
}

// --- Friends ---

// The player's own picture is fetched anew once a day.
void RefreshOwnPicture(const std::string& fbid) {
  int64_t now = YRTime::UnixTimeNow();
  int64_t fetched = YRPlayerPrefs::GetLong(Prefs::SelfPic);
  if (fetched != 0 && now < fetched + YRTime::ONE_DAY) return;
  YRPlayerPrefs::SetLong(Prefs::SelfPic, now);
  if (fetched == 0) return;
  The<PictureStore>().Forget(fbid);
}

void FindFriends(const UserData& player) {
  auto& friends = The<FriendsManager>();
  if (player.fbid.empty()) return friends.FetchStatus();
  friends.LoadFriends();
  RefreshOwnPicture(player.fbid);
}

// --- The answers ---

void TakeOverDocuments(const wire::UserPayload& payload) {
  The<LeagueManager>().SetSelfData(payload.league, payload.leagueTimeLeft, payload.leagueMilestone,
                                   payload.leagueRank, payload.leagueResult);
  The<QuestManager>().SetQuestData(payload.questData);
  The<UserManager>().UpdateConfig(payload.versions);
}

void FetchEvents(const UserData& player) {
  if (Network::IsConnected() && player.xp >= player.lbEventMinXp) Network::Send("us", "LE");
}

void OnUser(const wire::UserPayload& payload) {
  auto& users = The<UserManager>();
  auto before = std::exchange(users.userData, std::make_unique<UserData>(payload));
  bool goesOn = before && before->id == CurrentUser().id;
  if (goesOn) KeepSession(CurrentUser(), *before);
  before = nullptr;
  users.userGetDone = true;
  CollectDices(CurrentUser().readyBasicDices, FaceSource::Login);
  YRPlayerPrefs::SetString(Prefs::Fbid, payload.fbid);
  TakeOverDocuments(payload);
  YRPlayerPrefs::SetString(Prefs::UserId, payload.userId);
  Raise("user-get");
  // Screens that stayed open through a lost connection.
  Raise("hud-update");

  The<FriendsManager>().SetGameBuddy(payload.gameBuddy);
  if (!CurrentUser().activeSpecialEvents.empty()) users.Run(users.LoadSpecialEvent());
  ShowDonations(payload.donationReceived);
  ShowClubLeagueResult(payload.clubLeagueResult);
  FindFriends(CurrentUser());
  TakeEventReward(CurrentUser(), payload.lbRankReward);
  if (!payload.bigBetConfig.IsNull()) {
    The<ConfigManager>().UpdateBigBetConfig(payload.bigBetConfig);
  }
  users.CheckLocalNotifications();
  YRPlayerPrefs::Flush();
  FetchEvents(CurrentUser());
  if (!goesOn) Welcome(CurrentUser());
  Waiting::EndLost();
}

void OnUserText(std::string_view data) {
  auto& users = The<UserManager>();
  users.userGetDone = false;
  users.After(kAskAgain, [&users] {
    if (Network::IsConnected()) users.FetchUser();
  });
  Decoded<OnUser>(data);
}

void CloseDialog() { The<ModalManager>().CloseCommonModal(); }

void StartAnew() {
  The<UserManager>().Reload();
  World::Current()->LoadScene("LoadingScene");
}

void ForgetLogin() {
  World::Current()->phone->social->LogOut();
  for (auto key : {Prefs::Fbid, Prefs::FbToken, Prefs::Name, Prefs::Email, Prefs::UserId}) {
    YRPlayerPrefs::SetString(key, "");
  }
  YRPlayerPrefs::Flush();
  StartAnew();
}

void ShowLoginError(const wire::UserGetErrorInfo& error) {
  bool isSocialLoginOff = error.errorCode == 2;
  std::string reason(characters::First(error.msg, kLongestReason));
  if (reason.empty()) reason = "SOMETHING_WENT_WRONG";
  auto close = [isSocialLoginOff](Button*) {
    CloseDialog();
    if (!isSocialLoginOff) StartAnew();
  };
  The<ModalManager>().OpenCommonModal({.greenBtnAction = close,
                                       .greenBtnName = "OKAY",
                                       .heading = "LOGIN_ERR",
                                       .message = isSocialLoginOff ? "FB_DISABLED" : reason});
}

void OnUserError(wire::Box<wire::UserGetErrorInfo> refusal) {
  Raise("user-get-error");
  wire::UserGetErrorInfo error = refusal.Make();
  if (error.errorCode != 1) return ShowLoginError(error);
  ForgetLogin();
  // The new scene would sweep it away.
  The<UserManager>().After(kSceneChange, [error] { ShowLoginError(error); });
}

const AnswerHandlers loginAnswers = {
    {"UG", OnUserText},
    {"UGE", Decoded<OnUserError>},
};

}  // namespace
}  // namespace game
