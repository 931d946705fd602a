/*
 * Switches the card button between ready and waiting, and shows the number of cards. Each second,
 * and on its events, Show works it all out again from the user data.
 */
#include "home/pick_cards_btn.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

const Components<PickCardsBtn> components;

}  // namespace

void PickCardsBtn::OnCreated() {
  ListenWhileShown("hud-update", this, &PickCardsBtn::Show);
  ListenWhileShown("locale-change", this, &PickCardsBtn::Show);
  Repeat("time", 1, 1, [this] { Show(); });
}

void PickCardsBtn::Show() {
  if (!Owner().IsActive()) return;
  const UserData& player = CurrentUser();
  bool isReady = player.CanCollectBonus();
  cardActive->SetActive(isReady);
  cardIdle->SetActive(!isReady);
  counter->UpdateCount(player.cardsCount);
  if (isReady) {
    // Once the bonus is ready there is no time left to show, so the label takes a text tag
    // instead.
    time->SetTag("PICK_CARD");
  } else {
    time->SetText(YRTime::FormatTime(static_cast<int32_t>(player.dailyBonusTime), 2, true));
  }
}

}  // namespace game
