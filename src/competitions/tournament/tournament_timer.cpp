/*
 * Turns the user's tournament times into a countdown, read afresh on each tick of a repeat that
 * starts when the component is enabled.
 */
#include "competitions/tournament/tournament_timer.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/locale_manager.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

const Components<TournamentTimer> components;

}  // namespace

void TournamentTimer::OnEnabled() {
  Repeat("count", 0, 1, [this] { ShowTime(); });
}

void TournamentTimer::ShowTime() {
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  // Any start time but zero means closed and wins over the end time: start 60 with end 500 shows
  // STARTS and 60, start 0 with end 500 shows ENDS and 500.
  bool isClosed = player->tournStartTimeLeft != 0;
  float left = isClosed ? player->tournStartTimeLeft : player->tournEndTimeLeft;
  tourn_timer->SetActive(isClosed || left > 0);
  if (!isClosed && left <= 0) return text->SetText("");
  text->SetText(Localized(isClosed ? "STARTS" : "ENDS") + " " +
                YRTime::FormatTime(static_cast<int32_t>(left), 2, true));
  const Sprite& look = isClosed ? disableState : enabledState;
  if (selfImage && look) selfImage->SetSprite(look);
}

}  // namespace game
