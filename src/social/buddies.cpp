/*
 * Turns two messages heard at a table, a buddy request and the answer to one, into toasts and into
 * entries of the buddy list. Both hearers find the player by seat number when the message comes,
 * and both add the buddy through BecomeBuddies. A request is answered with "BR", from the toast's
 * buttons or at once when the two are buddies already.
 */
#include "account/user_manager.h"
#include "social/friends_manager.h"
#include "social/toast_manager.h"
#include "table/game_manager.h"
#include "table/moments.h"
#include "wire/social/buddy.h"

// Players who get to know each other at a table.
namespace game {
namespace {

using rules::PlayerData;

// None when there is no table any more, or nobody at the seat.
PlayerData* AtSeat(int index) {
  const auto& table = The<GameManager>().gameData;
  return table ? table->GetPlayer(index) : nullptr;
}

// Does nothing for a player without an fbid, nor when the fbid is the user's own. The userId comes
// from the message, the rest from the seat.
void BecomeBuddies(const PlayerData& player, const wire::Text& userId) {
  if (player.fbid.empty() || CurrentUser().fbid == player.fbid) return;
  auto& friends = The<FriendsManager>();
  friends.AddGameBuddy(player.fbid, userId, player.avatarId, player.name);
  friends.newlyAddedGameBuddies.push_back(player.fbid);
}

// One toast for each person, table and step.
GameToastParams About(const PlayerData& player, const char* step) {
  // gameData is read without a check: callers have just got the player from AtSeat, so there is a
  // table. Player "7" in room "R2" gives "7_R2_1" for a request and "7_R2_2" for an answer.
  return {.playerName = player.name,
          .type = ToastType::BuddyRequest,
          .uniqueId = player.id + "_" + The<GameManager>().gameData->roomId + step,
          .avatarId = player.avatarId};
}

const Hearer ask(buddyAsked, [](const wire::AddBuddy& request) {
  const PlayerData* player = AtSeat(request.index);
  if (!player) return;
  // Keeps the seat number and no pointer, as the table may be gone when a button is tapped.
  auto answer = [seat = request.index](bool accepted) {
    The<GameManager>().Send("BR", wire::BuddyResponse{.accepted = accepted, .index = seat});
  };
  if (The<FriendsManager>().IsGameBuddy(player->fbid)) return answer(true);
  GameToastParams toast = About(*player, "_1");
  toast.message = "ADD_BUDDY";
  toast.greenBtnName = "ACCEPT";
  toast.greenBtnAction = [answer, request, id = player->id](Button*) {
    const PlayerData* asker = AtSeat(request.index);
    if (!asker || asker->id != id) return;  // another game by now
    BecomeBuddies(*asker, request.userId);
    answer(true);
  };
  toast.redBtnName = "REJECT";
  toast.redBtnAction = [answer](Button*) { answer(false); };
  The<ToastManager>().AddNew(toast, false);
});

const Hearer takeAnswer(buddyAnswered, [](const wire::BuddyResponse& response) {
  PlayerData* player = AtSeat(response.index);
  if (!player) return;
  // Set for both answers, so that a later yes clears an earlier no.
  player->buddyDeclined = !response.accepted;
  if (response.accepted) BecomeBuddies(*player, response.userId);
  GameToastParams toast = About(*player, "_2");
  toast.message = response.accepted ? "REQUEST_ACCEPTED" : "DECLINE_BUDDY";
  toast.greenBtnName = "OK";
  toast.greenBtnAction = [](Button*) {};
  The<ToastManager>().AddNew(toast, false);
});

}  // namespace
}  // namespace game
