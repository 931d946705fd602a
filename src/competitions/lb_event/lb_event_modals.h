/*
 * Declares the two dialogs of an event, its help and its result. The help is a paged dialog that
 * keeps running durations and redraws them on each update. The result is a plain modal that is
 * initialized with the server's reward message and closes by way of collecting, whether by button
 * or back key.
 */
#pragma once

#include <vector>

#include "competitions/lb_event/lb_event_data.h"
#include "competitions/won_currencies.h"
#include "engine/binding.h"
#include "foundation/paged_help.h"

namespace game {

// Explains an event: how points are won, how long it runs, and what a streak brings.
class LbEventInfoModal : public PagedHelp {
 public:
  void Initialize(const LbEventScrollData& eventData);

  void OnUpdate() override;

 private:
  void ShowKind(wire::WinType type);
  void ShowTimes();

  Ref<Label> winType, winText, typeText, draw, drawInfo, playerInfo;
  Ref<Label> maxTime, timerText, entryTime, entryTimer;
  // The size of streakPts decides how many streak values are shown. The scene may leave out
  // extraPlayers, whose loop then has nothing to fill.
  std::vector<Ref<Label>> extraPlayers, streakPts;
  std::vector<Ref<Image>> trophies;
  Ref<Image> fill, entryFill;
  // endDuration_ and entryDuration_ run down each frame, while maxDuration_ stays as Initialize
  // set it and serves as the full length of both bars.
  float maxDuration_ = 0, endDuration_ = 0, entryDuration_ = 0;

 public:
  static constexpr auto scene =
      Scene(Extends<PagedHelp>, Needs<&LbEventInfoModal::winType>,
            Needs<&LbEventInfoModal::winText>, Needs<&LbEventInfoModal::typeText>,
            Needs<&LbEventInfoModal::draw>, Needs<&LbEventInfoModal::drawInfo>,
            Needs<&LbEventInfoModal::playerInfo>, Needs<&LbEventInfoModal::maxTime>,
            Needs<&LbEventInfoModal::timerText>, Needs<&LbEventInfoModal::entryTime>,
            Needs<&LbEventInfoModal::entryTimer>, Optional<&LbEventInfoModal::extraPlayers>,
            Needs<&LbEventInfoModal::streakPts>, Needs<&LbEventInfoModal::trophies>,
            Needs<&LbEventInfoModal::fill>, Needs<&LbEventInfoModal::entryFill>);
};

// The end of an event: the player's place, and what it brought.
class LbEventRewardModal : public BaseModal {
 public:
  void Initialize(const wire::LbEventRewardAck& result);
  void OnClickCollectBtn();

  void OnBackBtn(const EventData* data) override;

 private:
  Ref<Label> rank, collectText;
  Ref<WonCurrencies> prizes;
  Ref<Object> noPrize;
  // Initialize clears it, so a dialog that is initialized again can collect again.
  bool isCollected_ = false;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&LbEventRewardModal::rank>,
            Needs<&LbEventRewardModal::prizes>, Needs<&LbEventRewardModal::collectText>,
            Needs<&LbEventRewardModal::noPrize>, Tap<&LbEventRewardModal::OnClickCollectBtn>);
};

}  // namespace game
