/*
 * The result screen calls Offer once the ranks are known, a tap in the scene runs ShowAd, and the
 * end of the ad and the answer about rewards come back through the private handlers.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/event_payloads.h"
#include "services/ad_request.h"
#include "wire/types.h"

namespace wire {
struct GameEnd;
}

namespace game {

using namespace engine;

// Offers a player who lost to watch an ad and get a part of the loss back.
class GameEndAd : public Component {
 public:
  // The result screen passes the room cost as the bet, and does not count a paid second place as
  // lost.
  void Offer(bool hasLost, const wire::GameEnd& end, int bet);
  // The button's active state is the offer itself, so no separate flag has to be kept in step.
  bool IsOffered() const { return adBtn->IsActiveSelf(); }
  void ShowAd();

  void OnCreated() override;
  void OnDisabled() override { ad_.Forget(); }

 private:
  void ShowButton(const char* recoverTag, const char* earnTag, const char* sample, int amount,
                  const char* picture);
  void OnAdEnded(AdEnd end);
  void RequestGameEndRewards();
  bool ShowPaid(int64_t gold, int64_t gems);
  void OnRewardsReceived(const EventDataGameEndAdRewardAck& answer);

  Ref<Object> adBtn, spinner;
  Ref<Label> recover_msg, earn_msg;
  Ref<Image> stack;

  AdRequest ad_;
  int betAmount_ = 0;
  wire::Text roomSummary_;

 public:
  static constexpr auto scene =
      Scene(Needs<&GameEndAd::adBtn>, Needs<&GameEndAd::spinner>, Needs<&GameEndAd::recover_msg>,
            Needs<&GameEndAd::earn_msg>, Needs<&GameEndAd::stack>, Tap<&GameEndAd::ShowAd>);
};

}  // namespace game
