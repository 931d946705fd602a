#include <algorithm>
#include <cstdlib>
#include <utility>

#include "server/chat_line.h"
#include "server/handlers.h"
#include "server/login.h"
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

// Whether a line that the client sends again had come already. Those that had are the first ones.
bool HasComeBefore(Session& session, const wire::LobbyChatMessage& line, int64_t time) {
  constexpr int64_t kSlowest = 15;
  const auto& last = session.Me().lastLines;
  bool isRepeated = line.timeDifference > 0 && session.nextRepeat >= 0;
  for (size_t i = isRepeated ? size_t(session.nextRepeat) : last.size(); i < last.size(); ++i) {
    if (last[i].RecipientFbid != line.RecipientFbid || last[i].message != line.message ||
        last[i].msgType != line.msgType || std::abs(last[i].timeDifference - time) > kSlowest) {
      continue;
    }
    session.nextRepeat = int(i) + 1;
    return true;
  }
  session.nextRepeat = -1;
  return false;
}

void Remember(Player& writer, wire::LobbyChatMessage line, int64_t time) {
  constexpr size_t kMost = 100;
  line.timeDifference = time;
  writer.lastLines.push_back(line);
  if (writer.lastLines.size() > kMost) writer.lastLines.erase(writer.lastLines.begin());
}

// A line that is on its way can still get lost, so it is kept like those for people who are away.
void WriteLine(Session& session, wire::LobbyChatMessage line) {
  Players& players = session.server.players;
  Player* reader = line.RecipientFbid.empty() ? nullptr : players.Find(line.RecipientFbid, "");
  // The friendship is over; the client didn't know.
  if (!reader || !session.Me().user.gameBuddy.contains(reader->user.fbid)) {
    return ShowAccount(session);
  }
  if (!MayWrite(session.Me(), *reader)) return;
  line = {.message = ChatLine(line.message),
          .msgType = line.msgType,
          .timeDifference = line.timeDifference,
          .RecipientFbid = reader->user.fbid};
  // Whoever closes the game right after a line sends it again when they are back, weeks later even.
  int64_t now = session.server.clock.UnixSeconds();
  int64_t age = std::clamp<int64_t>(line.timeDifference, 0, now);
  int64_t time = now - age;
  if (HasComeBefore(session, line, time) || !session.Me().talk.Allows(session.server.clock.Now())) {
    return;
  }
  Remember(session.Me(), line, time);
  line.fbID = session.Me().user.fbid;
  line.name = session.Me().user.name;
  // By this the client knows the line again. Its own social id would make it the reader's.
  line.RecipientFbid = reader->user.userId + ":" + std::to_string(NextNumber(session.server.clock));
  line.timeDifference = age;
  if (Session* online = session.server.Find(reader->user.userId)) online->Send("ch", "SLC", line);
  line.timeDifference = time;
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
