/*
 * Turns talk, emojis, gifts, buddy requests and player figures into board views, stored table data
 * or events. The table queue runs its message handlers on arrival, even while turns still wait to
 * be shown. Lines from the chat channel carry a game code in place of a seat: a single line is
 * mapped to its seat and goes through Chat with its checks, while a list replaces the stored
 * history. Several handlers read games_.gameData without asking, so the table's data has to exist
 * before they run.
 */
#include "table/table_talk.h"

#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/preferences.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_time.h"
#include "table/moments.h"
#include "table/table_parts.h"
#include "wire/competitions/special_event.h"
#include "wire/social/club_chat.h"
#include "wire/social/game_invite.h"
#include "wire/table/table_chat.h"

namespace game {
namespace {

using rules::PlayerData;

// Bans for a time end with the first line after it.
bool IsChatBanned() {
  UserData& player = CurrentUser();
  if (player.banLevel == 0) return false;
  // Level 3 holds whatever the time says. Other levels last while 0 or more seconds are left; at
  // -1 the level drops to 0 and the line goes through.
  if (player.banLevel == 3 || YRTime::SecondsUntil(player.banTimeLeft) >= 0) return true;
  player.banLevel = 0;
  return false;
}

}  // namespace

const PlayerData* TableTalk::Speaker(int index) const {
  const PlayerData* player = games_.gameData->GetPlayer(index);
  if (!player) return nullptr;
  // The block is stored under the player's game code, not the seat, so it still holds when they
  // sit elsewhere in another game.
  auto& preferences = *ThePhone().preferences;
  return preferences.GetInt(Prefs::ChatBlock + player->gameCode) != 0 ? nullptr : player;
}

// --- Words and pictures ---

void TableTalk::Chat(const wire::Chat& chat) {
  const PlayerData* speaker = Speaker(chat.activeIndex);
  // The ban is this player's own: while it lasts, nobody's lines are shown to them or stored.
  if (!speaker || IsChatBanned()) return;
  games_.Board().NewMessage(chat.message, chat.activeIndex);
  games_.gameData->AddChatMessages(
      {.message = chat.message,
       .name = speaker->name,
       .leftAlign = chat.activeIndex == games_.gameData->GetSelfIndex(),
       .index = chat.activeIndex});
}

void TableTalk::AddChatMessage(const wire::ClubChatMessage& line) {
  if (line.chatType != wire::ChatType::GAME || !games_.gameData) return;
  if (const int* seat = games_.gameData->gameCodeIndexMap.Get(line.gameCode))
    Chat({.activeIndex = *seat, .message = line.Text});
}

void TableTalk::AddChatList(const wire::List<wire::ClubChatMessage>& lines) {
  if (!games_.gameData) return;
  rules::GameData& data = *games_.gameData;
  // The list brings the earlier lines again, so without this they would stand there twice.
  data.chatMessages.clear();
  for (const wire::ClubChatMessage& line : lines) {
    // Whoever has left the table has no seat to speak from.
    const int* seat = data.gameCodeIndexMap.Get(line.gameCode);
    if (!seat) continue;
    data.AddChatMessages({.message = line.Text,
                          .name = line.name,
                          .leftAlign = *seat == data.GetSelfIndex(),
                          .index = *seat});
  }
  // Added after the loop, so the notice closes the history even when no line was kept.
  data.AddChatMessages({.message = games_.GetText("CHAT_ABUSE_INFO"),
                        .name = "Tarnwick Protect",
                        .leftAlign = true,
                        .index = 4});
}

void TableTalk::Emoji(const wire::Emoji& emoji) {
  // A spectator has no seat and comes as -1, which must not reach the seat lookup below.
  if (emoji.activeIndex == -1) return games_.With().audience.ShowEmoji(emoji);
  if (Speaker(emoji.activeIndex)) games_.Board().NewEmoji(emoji.emoji, emoji.activeIndex);
}

void TableTalk::Gift(const wire::GiftPayload& gift) {
  // Gifts would only confuse somebody in the first game.
  if (CurrentUser().gameStat.gamesPlayed <= 0) return;
  // With sendAll the receiver is ignored: sender 1 among active seats 0 to 3 gives three gifts, to
  // 0, 2 and 3.
  if (!gift.sendAll) return games_.Board().NewGift(gift.giftId, gift.sender, gift.receiver);
  for (const PlayerData* other : games_.GetActivePlayers()) {
    if (other->index != gift.sender) games_.Board().NewGift(gift.giftId, gift.sender, other->index);
  }
}

// --- Buddies ---

void TableTalk::AddBuddy(const wire::AddBuddy& request) { buddyAsked(request); }

void TableTalk::BuddyResponse(const wire::BuddyResponse& response) { buddyAnswered(response); }

// --- The rest ---

void TableTalk::Invite(const wire::Text& fbid, const wire::Text& synergyScore,
                       const wire::Text& synergyRank) {
  if (games_.gameState != rules::GameState::Matching) return;
  games_.Send("GI", wire::GameInvite{.type = "game-invite",
                                     .clubCode = "",
                                     .fbid = fbid,
                                     .synergyScore = synergyScore,
                                     .synergyRank = synergyRank});
}

void TableTalk::SpecialEventAmmo(const wire::SpecialEventAmmo& ammo) {
  // The position in the list is the seat: {3, 0, 5} gives seat 0 three and seat 2 five. Empty
  // seats are passed over.
  for (size_t seat = 0; seat < ammo.ammo.size(); ++seat) {
    if (PlayerData* player = games_.gameData->GetPlayer(static_cast<int>(seat)))
      player->UpdateAmmoCount(ammo.ammo[seat]);
  }
}

void TableTalk::PlayerStat(const wire::PlayerStat& stat) {
  // A private game keeps the figures with the table even before it starts; a tournament that is
  // not running keeps them in the bracket. The event is raised even when neither took them.
  if (games_.gameState == rules::GameState::Active ||
      games_.gameConfiguration->gameMode == rules::GameMode::Private) {
    games_.gameData->AddPlayerStat(stat);
  } else if (games_.IsTournament()) {
    games_.Bracket().UpdateStat(stat);
  }
  Raise("player-stats", stat.index);
}

}  // namespace game
