#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "foundation/singleton.h"
#include "foundation/waitlist.h"

namespace game {

// Lets popups appear one after the other, each when its scene runs and nothing else is open. How
// long one waits for the lobby is told in lobby/popups.h.
//
//   waiting->AddNewWaitlist([] { modals::OpenVault(); }, WaitlistType::None);
//
// A longer animation or a lesson holds back all popups as long as its screen keeps a pause:
//
//   pause_ = waiting->Pause();
class WaitlistManager : public Singleton<WaitlistManager> {
 public:
  // Toasts go before popups; whoever shows them keeps this current.
  bool isToastWaiting = false;
  // What comes unasked greets who comes to the lobby. As soon as a dialog or another page is opened
  // there, it waits for the next time, so that nothing of it follows another or gets in the way.
  bool areUnaskedHeld = false;
  int lobbyVisits = 0;  // since the login, with the present one

  // HIGH goes to the front, LOW stays behind all others. Left to its defaults, the popup waits for
  // the lobby without a modal.
  void AddNewWaitlist(std::function<void()> action, WaitlistType type,
                      const std::string& sceneName = "HomeScene", int64_t startTime = 0,
                      int64_t wait = 0, bool checkNoModal = true, Priority p = Priority::NORMAL);
  // Popups wait from the start of the game until this is first called.
  void Resume();
  // No popup appears as long as somebody keeps one of these.
  [[nodiscard]] std::shared_ptr<void> Pause() const { return pause_; }
  bool IsWaitlistPaused() const { return pause_.use_count() > 1; }

  // Those that have just run count until the end of their pass.
  int GetCountByType(WaitlistType type) const;
  // Whether something of low priority waits.
  bool IsUnaskedWaiting() const;
  // Whether the first popup is of this type.
  bool AnyHighPriorityWaitlist(WaitlistType type) const;
  // Keeps only the last one of this type.
  void RemoveAllExcept(WaitlistType type);
  void RemoveLeague();
  // The player has logged out.
  void Reload() {
    waitingList_.clear();
    lobbyVisits = 0;
  }

  // One pass over the list. A timer makes one every half second while anything waits.
  void TryApplying();

 private:
  void StartTimer();

  const std::shared_ptr<void> pause_ = std::make_shared<char>();
  std::vector<std::shared_ptr<Waitlist>> waitingList_;
  bool isInvoked_ = false;
  bool isPaused_ = true;
};

}  // namespace game
