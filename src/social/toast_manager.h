#pragma once

#include <cstdint>
#include <list>
#include <string>
#include <unordered_set>

#include "foundation/singleton.h"
#include "social/game_toast_params.h"

namespace game {

// The queue of toasts. It shows the first whose moment has come, one at a time.
class ToastManager : public Singleton<ToastManager> {
 public:
  // The most toasts of one type that may wait.
  static constexpr int MAX_EACH_TYPE = 3;

  // False when the toast is refused.
  bool AddNew(const GameToastParams& parms, bool addInFront);
  // False for the first call with an id, true for all later ones.
  bool HasShownInvite(int64_t id) { return !inviteMap_.insert(id).second; }
  bool HasShownClubInvite(int64_t id) { return !clubInviteMap_.insert(id).second; }
  void TryPop();
  // Until the next scene.
  void Pause() { isPaused_ = true; }
  void Resume() { isPaused_ = false; }
  // Empties the queue. Invites that were seen stay known.
  void Reload();
  bool AnyPendingToasts() const { return !toastQueue_.empty(); }
  bool IsFirstToastGameInvite() const;
  // Friends come online in the lobby only.
  bool OnlineStatusToastCheck(const GameToastParams& parms) const;
  void DismissToast();
  void ShowUpgrade();

  void OnCreated() override;

 private:
  bool CanShowNow(const GameToastParams& toast) const;
  void RemoveShown();
  void DropQuestions();
  void TellPopups();

  std::list<GameToastParams> toastQueue_;
  std::unordered_set<int64_t> inviteMap_;
  std::unordered_set<int64_t> clubInviteMap_;
  // The toast shown last. It waits in the queue until the next one's turn, so that it is not queued
  // again meanwhile.
  std::string shownId_;
  bool pendingClear_ = false;
  bool isPaused_ = false;
};

}  // namespace game
