#pragma once

namespace wire {
struct LbEventRewardAck;
}

namespace game {

class UserData;

// The popups that wait in the lobby for their turn. Each is queued only when it is due.
void QueueReview(const UserData& player);
void QueueUndoLesson(const UserData& player);
void QueueEventReward(const wire::LbEventRewardAck& reward);
void QueueSeasonalSale(const UserData& player);
void QueueVoicePrompt(const UserData& player);
void QueueNewbieOffer(const UserData& player);

}  // namespace game
