#pragma once

#include <string>

#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/event_payloads.h"
#include "social/share_btn.h"

namespace game {

// What a friend who starts to play is worth, and the code to bring them with.
class ReferralInfoModal : public BaseModal {
 public:
  void Initialize(int countGems, const std::string& code);
  void OnEnterCodeClicked();

  void OnCreated() override;

 private:
  void OnReward(const EventDataReferral& answer);

  Ref<Label> gemCount, inviteCode, message;
  Ref<ShareBtn> share;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ReferralInfoModal::gemCount>,
            Needs<&ReferralInfoModal::inviteCode>, Needs<&ReferralInfoModal::message>,
            Needs<&ReferralInfoModal::share>, Tap<&ReferralInfoModal::OnEnterCodeClicked>);
};

// The gems for it: for friends who came, or for having come by a friend.
class ReferralModal : public BaseModal {
 public:
  void Initialize(int countGems, int countFriends);
  void Initialize(int countGems);

 private:
  Ref<Label> gemsCount, message;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ReferralModal::gemsCount>, Needs<&ReferralModal::message>);
};

}  // namespace game
