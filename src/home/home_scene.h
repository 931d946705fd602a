#pragma once

#include <memory>
#include <string>

#include "engine/component.h"

namespace wire {
struct RoomCheckAck;
}

namespace game {

using namespace engine;

struct EventDataLbReward;
class UserData;

// The lobby, where players are between their games. When it is shown, it first returns to a game
// that still runs; when it starts, it tells what has happened meanwhile. Its pages are the business
// of TableManager.
class HomeScene : public Component {
 public:
  // A running game is being entered again, and no other may start.
  static inline bool reconnecting = false;

  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override;

 private:
  // --- Games that still run ---
  void CheckRoom();
  void RoomCheckAckHandler(const wire::RoomCheckAck& answer);
  void OnNothingToRejoin();
  void RouterJoinAckHandler();

  // --- The start, in its order ---
  void Connect();
  // Whether a notice takes the place of all that follows.
  bool ShowAccountNotice(UserData& player);
  void AnnouncePresence(const UserData& player);
  void ShowReferrals(UserData& player);
  // Whether the events page was opened.
  bool SettleEvents(UserData& player);

  // --- Afterwards ---
  void CheckClubLeague();
  void GetPendingBuddyOnlineStatus();
  void ReFetchMembers();
  void LbEventReward(const EventDataLbReward& event);
  void FriendScrollItemClicked(const std::string& fbid);

  std::shared_ptr<void> pause_;  // of all popups, until it is known whether the player stays here
};

}  // namespace game
