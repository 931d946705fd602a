#pragma once

namespace game {

class UserData;

// What the lobby shows unasked: lessons, offers and questions. Each is queued only when it is due;
// when it then comes is told in lobby/popups.h. The winter sale queues itself, with the login.
void QueueReview(const UserData& player);
void QueueUndoLesson(const UserData& player);
void QueueSeasonalSale(const UserData& player);
void QueueVoicePrompt(const UserData& player);
void QueueNewbieOffer(const UserData& player);

}  // namespace game
