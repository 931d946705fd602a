#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace game {

// What a waiting popup is.
enum class WaitlistType : int32_t {
  None = 0,
  Action = 1,
  GameInvite = 2,
  Levelup = 3,
  DiceReceive = 4,
  ChestBox = 5,
  KillToken = 6,
  Token = 7,
  LbEventShowReward = 8,
  PurchaseComplete = 9,
  InAppReview = 10,
  TeachUndo = 11,
  League = 12,
  KillChestFullTutorial = 13,
  DiceUnlockTutorial = 14,
  DiceFaceReward = 15,
  LobbyChatToast = 16,
  KillChestAlert = 17,
  KillChestFinalAlert = 18,
};

// LOW is for what comes unasked: lessons, offers and questions.
enum class Priority : int32_t { NORMAL = 0, HIGH = 1, LOW = 2 };

// What must hold before a popup appears.
struct WaitListRequirement {
  std::string sceneName;  // the running scene; empty for any
  int64_t startTime = 0;  // in milliseconds of the game's clock; 0 waits for no time
  int64_t waitInSecs = 0;
  bool checkNoModal = false;

  bool IsTimeReady() const;
};

// One popup that waits for its turn.
class Waitlist {
 public:
  Waitlist(std::function<void()> action, WaitlistType type, Priority priority)
      : type_(type), priority_(priority), action_(std::move(action)) {}

  void Apply() {
    if (action_) action_();
  }
  void SetRequirment(std::string sceneName, int64_t startTime, int64_t wait, bool checkNoModal) {
    requirement_ = {std::move(sceneName), startTime, wait, checkNoModal};
  }
  // Whether it may appear now. With `checkToasts`, waiting toasts go first.
  bool CheckValid(bool checkToasts) const;
  bool IsType(WaitlistType type) const { return type_ == type; }
  WaitlistType GetWaitlistType() const { return type_; }
  bool IsUnasked() const { return priority_ == Priority::LOW; }
  // It has run, or never will.
  void SetDirty() { dirty_ = true; }
  bool isDirty() const { return dirty_; }

 private:
  bool FitsScene() const;

  WaitlistType type_;
  Priority priority_;
  WaitListRequirement requirement_;
  std::function<void()> action_;
  bool dirty_ = false;
};

}  // namespace game
