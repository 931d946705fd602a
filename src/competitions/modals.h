#pragma once

#include <any>
#include <string>

#include "foundation/special_event_prefab_type.h"

namespace wire {
struct LbEventRewardAck;
}  // namespace wire

namespace game {

struct LbEventScrollData;

// The dialogs of competitions.
namespace modals {

void OpenLeagueModal();
void OpenLeagueInfoModal();
void OpenLeague();
void OpenLastLeagueResult();
void OpenTournamentInfoModal(bool showStartBtn);
void OpenLbEventRewardModal(const wire::LbEventRewardAck& rewardAck);
void OpenLbEventInfoModal(const LbEventScrollData& eventData);
void OpenBigBetModal();
void OpenBigBetInfoModal();
// `extra` is an int or the record that the type of modal wants, or nothing.
void OpenSpecialEventModal(const std::string& eventID, SpecialEventPrefabType type,
                           std::any extra = {});

}  // namespace modals

}  // namespace game
