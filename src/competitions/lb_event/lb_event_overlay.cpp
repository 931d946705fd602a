/*
 * Shows the standings of the last event and a short pop-up of won points. The history comes from
 * the user data if it is there and is otherwise requested over the network; both ways meet in
 * ShowHistory, which switches between the list and a message. The open event's card is only hidden
 * here, in Reset, and is otherwise driven by the page.
 */
#include "competitions/lb_event/lb_event_overlay.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"
#include "net/modals.h"
#include "net/network.h"

namespace game {
namespace {

const Components<LbEventOverlay> components;

// The errorCode that has a message of its own; other non-zero codes share a general one.
constexpr int kNotPlayed = 2;

}  // namespace

void LbEventOverlay::OnCreated() {
  ListenWhileShown("lb-event-hist", this, &LbEventOverlay::EventHistory);
}

void LbEventOverlay::Reset() {
  card->Owner().SetActive(false);
  historyContainer->SetActive(false);
  winPointContainer->SetActive(false);
}

// --- The last event ---

bool LbEventOverlay::CloseHistory() {
  // The result lets the page's back button tell whether the press was used up here.
  if (!historyContainer->IsActive()) return false;
  historyContainer->SetActive(false);
  return true;
}

void LbEventOverlay::OpenHistory() {
  historyContainer->SetActive(true);
  // Everything inside is switched off first, since each path below turns on only what it needs.
  histScroll->SetActive(false);
  historyInfo->Owner().SetActive(false);
  spinner->SetActive(false);
  if (const auto& last = CurrentUser().lbEventHistory) {
    wire::List<wire::LbEventMember> members;
    // The stored entries can be null. The rest are copied into a plain list, the form that the
    // network answer has too.
    for (const auto& member : last->lbEventMembers) {
      if (member) members.push_back(*member);
    }
    return ShowHistory(last->errorCode, last->winType, members);
  }
  if (modals::CanShowNetworkError(true)) {
    historyInfo->Owner().SetActive(true);
    return historyInfo->SetTag("NO_INTERNET_CHECK");
  }
  spinner->SetActive(true);
  Network::Send("us", "LEH");
}

void LbEventOverlay::EventHistory(const EventDataLbHistory& answer) {
  // The answer may arrive after the player has closed the history, and then it must not touch the
  // hidden parts.
  if (!historyContainer->IsActive()) return;
  ShowHistory(answer.errorCode, answer.winType,
              answer.members ? *answer.members : wire::List<wire::LbEventMember>());
}

void LbEventOverlay::ShowHistory(int errorCode, wire::WinType winType,
                                 const wire::List<wire::LbEventMember>& members) {
  spinner->SetActive(false);
  histScroll->SetActive(errorCode == 0);
  historyInfo->Owner().SetActive(errorCode != 0);
  historyInfo->SetTag(errorCode == kNotPlayed ? "EVENT_NOT_PLAYED" : "INFO_UNAVAILABLE");
  if (errorCode != 0) return;
  points->SetTag(PointsTag(winType));
  trophy->SetSprite(KindPicture(winType));
  // The temporary event carries nothing but the win type.
  historyScrollView->SetData(TakenPlaces(members, wire::LbEvent{.winType = winType}, true));
}

// --- Points ---

void LbEventOverlay::ShowPoints(int won, wire::WinType winType) {
  constexpr float kPop = 0.2f;
  constexpr float kStay = 2;
  winPoints->SetText(std::to_string(won));
  winPointsText->SetTag(PointsTag(winType));
  winPointContainer->SetActive(true);
  // Starts from nothing so that the first step can grow it. Growing 0.2, staying 2 and shrinking
  // 0.2 make 2.4 in all.
  winPointContainer->SetScale(0);
  Sequence way;
  // The last step captures this, so the sequence is given this component as its owner.
  way.SetOwner(*this);
  way.Append(ScaleTo(*winPointContainer, 1, kPop)).Wait(kStay);
  way.Append(ScaleTo(*winPointContainer, 0, kPop));
  way.Call([this] { winPointContainer->SetActive(false); });
}

}  // namespace game
