#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "account/user_data.h"
#include "foundation/awaited.h"
#include "foundation/singleton.h"
#include "net/handler_slot.h"
#include "wire/economy/dice_collection.h"
#include "wire/json.h"

namespace wire {
struct ClubJoinRequests;
}

namespace game {

class HybridEncryptor;

enum class LoginType : int32_t { Guest = 0, Social = 1 };

// What screens tell each other about the player. Reload forgets it.
struct SharedByScreens {
  wire::List<wire::Box<wire::ClubJoinRequests>> joinRequests;
  wire::Box<wire::DiceFaceData> pendingDiceFaceReward;
  bool isKillChestInfoModalOpen = false;
  bool killChestAlertAdded = false;
  HandlerSlot<int> DailyBonus;  // the coins of the magic chest
  HandlerSlot<> OnGetCardSet;
  HandlerSlot<const wire::CardSelectResponse&> OnGetSelectedCard;
};

// The state of the current login: who plays, what the screens share about them, and the road of
// the server's answers into it (see "account/answer_dispatch.h"). Its sections are defined in the
// files that they name, the others in user_manager.cpp.
class UserManager : public Singleton<UserManager>, public SharedByScreens {
 public:
  UserManager();
  ~UserManager() override;

  // None before the server has told about the player, and after Reload.
  std::unique_ptr<UserData> userData;
  UserData* GetUser() const { return userData.get(); }

  // --- Login: login.cpp ---
  bool userGetDone = false;  // the player was fetched on this connection; FetchUser asks no more
  LoginType loginType = LoginType::Guest;
  bool encryptUserData = false;
  std::unique_ptr<HybridEncryptor> encryptor;

  // Asks for the server's key. One of the two is called once it is known, or can't be had in time;
  // neither when the player logs out or is asked for anew meanwhile.
  void InitHybridEncryptorAsync(std::function<void()> onSuccess, std::function<void()> onFailure);
  bool CanUseHybridEncryption() const { return encryptUserData; }
  void ClearHybridEncryptor();
  void FetchUser();
  // Takes everything back to the state before a login. The caller loads the next scene.
  void Reload();
  void SetLoginType(LoginType type) { loginType = type; }
  // Counts once in a run.
  void LogSessionStart();

  // --- The social network ---
  // Whether the social network may be left out of a social login.
  bool ShouldBypassFbAuth() const;
  bool ShouldBypassFBMagicRoll() const;
  // Whether the player has a social login; with `checkUser`, by what the server says.
  bool IsFbConnected(bool checkUser) const;
  bool HasFriendListPermission() const;
  // Whether the social login must be renewed.
  bool RefreshFbToken() const;

  // --- Answers ---
  // One message of the routers "us" and "st": its payload code and its whole text.
  void OnMessage(std::string_view payloadUri, std::string_view data);
  // See NoteNews below.
  bool NoteNews(const std::string& news);
  // Whether the lobby asks for gifts that came during a game. It outlives a logout: who comes back
  // still gets them, and nothing comes of asking for another player.
  bool checkPendingReward = false;

  // --- Documents: config_refresh.cpp ---
  // Asks for those that are older than the server's. Versions by wire::ConfigType.
  void UpdateConfig(const wire::OrderedMap<int32_t, int32_t>& versions);

  // --- Balances: clocks.cpp. Nothing happens while nobody is logged in. ---
  void AddCoins(int64_t coins);
  // Adds experience, and shows a new level in the lobby.
  void UpdateXp(int delta);

  // --- Clocks and requests: clocks.cpp ---
  void UpdateTournTimer(int start, int end, int interval);
  // The player has just asked the club for something; the next time comes later.
  void ResetRequestExpiryTime();
  // Asks for the result of the joined leaderboard event, as soon as the server can be reached.
  void GetLbEventRewards();
  void SendMagicRoll(const wire::List<wire::Text>& friends);
  // Something has run out that only the server can renew.
  void Renew();
  void OnLateUpdate() override;

  // --- Reminders that the phone shows later: local_reminders.cpp ---
  void CheckLocalNotifications();

 private:
  struct Told {
    int64_t time = 0;  // Unix
    Awaited receipt;   // without it, the server tells them again
  };
  std::map<std::string, Told> news_;
  bool sessionStartLogged_ = false;
  // Counts how often the key was asked for, had or given up.
  int encryptorSetup_ = 0;
};

// Notes that the player is shown this; false when they just were. The server tells news again on
// the next connection when it never heard that they arrived. Their goods then count anew, as they
// are missing in the player that it has just sent, but they are not shown again.
bool NoteNews(const auto& news) { return The<UserManager>().NoteNews(wire::ToJson(news)); }
template <class T>
bool NoteNews(const wire::List<T>& news) {
  std::string all;
  for (const T& each : news) all += wire::ToJson(each);
  return The<UserManager>().NoteNews(all);
}

}  // namespace game
