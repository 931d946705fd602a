/*
 * Fills two dialogs, the help of an event and its final result. The help copies the event's
 * durations once when it opens and then counts them down by itself every frame, without reading
 * the event again. The result adds up the rewards by currency, and both the collect button and the
 * back button end in the same guarded collect step, which closes the dialog when it is done.
 */
#include "competitions/lb_event/lb_event_modals.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"

namespace game {
namespace {

const Components<LbEventInfoModal, LbEventRewardModal> components;

// The clock of an event, also when only the player who joined it still knows it.
const wire::LbTime* ClockOf(const std::string& eventId) {
  // An event that is found settles the answer, even if its time is null. The joined event is asked
  // only when the lookup finds nothing.
  if (const wire::LbEvent* event = FindEvent(eventId)) return event->time.get();
  const auto& joined = CurrentUser().lbEventInfo;
  return joined && joined->time ? joined->time.get() : nullptr;
}

}  // namespace

// --- The help ---

void LbEventInfoModal::Initialize(const LbEventScrollData& eventData) {
  PagedHelp::Initialize(0);
  const wire::LbTime* time = ClockOf(eventData.eventId);
  // Without a clock all three durations are 0, and the dialog still opens.
  maxDuration_ = time ? time->maxDuration : 0;
  endDuration_ = time ? time->playDuration : 0;
  entryDuration_ = time ? time->entryDuration : 0;
  ShowKind(eventData.winType);
  playerInfo->SetTag("LBE_PLAYERS_INFO", {{"X", std::to_string(eventData.population)}});
  maxTime->SetTag("LBE_MAX_TIME", {{"TIME", ShortTime(maxDuration_)}});
  // Two players are left out of the count: a population of 5 gives "+3", while 1 gives "+0"
  // because of the lower bound.
  std::string others = "+" + std::to_string(std::max(eventData.population - 2, 0)) + " " +
                       characters::Lower(Localized("PLAYERS"));
  for (auto& text : extraPlayers) text->SetText(others);
  // The labels set the length of the loop. With three labels and two values the third shows "+0",
  // and values beyond the last label are not shown.
  for (size_t i = 0; i < streakPts.size(); ++i) {
    int points = i < eventData.streakPoint.size() ? eventData.streakPoint[i] : 0;
    streakPts[i]->SetText("+" + std::to_string(points));
  }
  for (auto& trophy : trophies) trophy->SetSprite(KindPicture(eventData.winType));
  ShowTimes();
}

void LbEventInfoModal::ShowKind(wire::WinType type) {
  std::string word = Localized(KindTag(type));
  winType->SetText(word);
  winText->SetText(Localized("LBE_WIN_INFO", "TYPE", word));
  typeText->SetText(Localized("LBE_TYPE_INFO", "TYPE", word));
  // Only the Win kind explains a draw. The other kinds put their own word in that place and say
  // that more points decide.
  if (type == wire::WinType::Win) {
    draw->SetTag("DRAW");
    return drawInfo->SetTag("LBE_DRAW_INFO");
  }
  draw->SetText(word);
  drawInfo->SetTag("MORE_POINTS");
}

void LbEventInfoModal::OnUpdate() {
  float passed = World::Current()->Delta();
  // The lower bound keeps a long frame from going below zero: 0.3 left minus 0.5 passed gives 0.
  entryDuration_ = std::max(entryDuration_ - passed, 0.0f);
  endDuration_ = std::max(endDuration_ - passed, 0.0f);
  ShowTimes();
}

void LbEventInfoModal::ShowTimes() {
  std::string entry = ShortTime(entryDuration_);
  entryTime->SetText(Localized("LBE_ENTRY_TIME", "ENTRY_TIME", entry));
  entryTimer->SetText(entry);
  timerText->SetText(Localized("TIME_LEFT", "X", ShortTime(endDuration_)));
  // Both bars are measured against maxDuration_, so their lengths can be compared with each other.
  fill->SetFillAmount(ShareLeft(endDuration_, maxDuration_));
  entryFill->SetFillAmount(ShareLeft(entryDuration_, maxDuration_));
}

// --- The result ---

void LbEventRewardModal::Initialize(const wire::LbEventRewardAck& result) {
  isCollected_ = false;
  rank->SetText(Localized("RANK") + " " + std::to_string(result.rank));
  // Rewards of the same currency are summed: gold 100, gold 50 and gem 5 give 150 coins and 5
  // gems. Other types are passed over.
  int64_t coins = 0, gems = 0;
  for (const auto& reward : result.rewards) {
    if (!reward) continue;
    if (reward->type == wire::GameCurrencyType::Gold) coins += reward->count;
    if (reward->type == wire::GameCurrencyType::Gem) gems += reward->count;
  }
  prizes->Show(coins, gems);
  bool hasWon = prizes->HasAny();
  prizes->Owner().SetActive(hasWon);
  noPrize->SetActive(!hasWon);
  collectText->SetTag(hasWon ? "COLLECT" : "OKAY");
}

void LbEventRewardModal::OnClickCollectBtn() {
  // The flag is set and tested in one step, so a second tap or a back press during collecting does
  // not collect again.
  if (std::exchange(isCollected_, true)) return;
  prizes->Collect([this] { CloseModal(false); });
}

void LbEventRewardModal::OnBackBtn(const EventData*) {
  // With another dialog on top, the back press is not meant for this one and must not collect.
  if (The<ModalManager>().IsTopModal(*this)) OnClickCollectBtn();
}

}  // namespace game
