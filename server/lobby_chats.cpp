#include <algorithm>
#include <utility>

#include "server/chat_line.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/social/lobby_chat.h"

// What friends write and give to each other outside games. Lines are kept until the reader's phone
// has confirmed them.
namespace server {
namespace {

constexpr size_t kMostKept = 500;

// --- Lines ---

// Grows with every line, also after a restart.
int64_t NextNumber(const Clock& clock) {
  static int64_t last = 0;
  int64_t now = static_cast<int64_t>(clock.UnixTime() * 1000);
  return last = std::max(last + 1, now);
}

bool MayWrite(const Player& writer, const Player& reader) {
  const wire::Text& id = writer.user.fbid;
  return reader.user.gameBuddy.contains(id) &&
         std::ranges::find(reader.user.lobbyChatMutedUsers, id) ==
             reader.user.lobbyChatMutedUsers.end();
}

// A line that is on its way can still get lost, so it is kept like those for people who are away.
void WriteLine(Session& session, wire::LobbyChatMessage line) {
  Players& players = session.server.players;
  Player* reader = line.RecipientFbid.empty() ? nullptr : players.Find(line.RecipientFbid, "");
  if (!reader || !MayWrite(session.Me(), *reader)) return;
  line.message = ChatLine(line.message);
  line.fbID = session.Me().user.fbid;
  line.name = session.Me().user.name;
  // By this the client knows the line again. Its own social id would make it the reader's.
  line.RecipientFbid = reader->user.userId + ":" + std::to_string(NextNumber(session.server.clock));
  line.timeDifference = 0;
  if (Session* online = session.server.Find(reader->user.userId)) online->Send("ch", "SLC", line);
  line.timeDifference = session.server.clock.UnixSeconds();
  auto& kept = reader->lobbyChats;
  kept.push_back(line);
  if (kept.size() > kMostKept) kept.erase(kept.begin());
}

void SendKeptLines(Session& session) {
  auto lines = wire::List<wire::Box<wire::LobbyChatMessage>>::Empty();
  for (wire::LobbyChatMessage line : session.Me().lobbyChats) {
    line.timeDifference = session.server.clock.UnixSeconds() - line.timeDifference;
    lines.push_back(line);
    session.lastFetchedChat = line.RecipientFbid;
  }
  session.Send("ch", "FLCA", lines);
}

// Up to the last one that was fetched; what came after it may still be on its way. Without a fetch
// the player has cleared a chat, and wants to see none of it again.
void ForgetKeptLines(Session& session) {
  auto& kept = session.Me().lobbyChats;
  wire::Text last = std::exchange(session.lastFetchedChat, {});
  auto found = std::ranges::find(kept, last, &wire::LobbyChatMessage::RecipientFbid);
  kept.erase(kept.begin(), found == kept.end() ? found : std::next(found));
}

// --- Switches ---

void ToggleMute(Session& session, const wire::LobbyChatUserPref& wanted) {
  if (wanted.fbID.empty() || !session.server.players.Find(wanted.fbID, "")) {
    return session.Send("us", "LMUA", wire::LobbyChatMuteUserAck{.error = "1"});
  }
  auto& muted = session.Me().user.lobbyChatMutedUsers;
  if (std::erase(muted, wanted.fbID) == 0) muted.push_back(wanted.fbID);
  session.Send("us", "LMUA", wire::LobbyChatMuteUserAck{.fbid = wanted.fbID});
}

void SwitchNotifications(Session& session, const wire::LobbyChatUserPref& wanted) {
  session.Me().user.lobbyChatNotificationDisabled = wanted.notificationStatus;
  session.Send("us", "LNDA",
               wire::LobbyChatDisableNotificationAck{.isDisabled = wanted.notificationStatus});
}

const Handlers lobbyChats = {
    {"ch", "SLC", Decoded<WriteLine>},           {"ch", "FLC", Decoded<SendKeptLines>},
    {"ch", "LCD", Decoded<ForgetKeptLines>},     {"us", "LMU", Decoded<ToggleMute>},
    {"us", "LND", Decoded<SwitchNotifications>},
};

}  // namespace
}  // namespace server
