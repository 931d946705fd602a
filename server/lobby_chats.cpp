#include <algorithm>
#include <ctime>

#include "server/handlers.h"
#include "server/server.h"
#include "wire/economy/magic_roll.h"
#include "wire/social/lobby_chat.h"

// What friends write and give to each other outside games. Lines for somebody who is away are kept
// until their phone has confirmed them.
namespace server {
namespace {

constexpr size_t kMostKept = 500;

// --- Lines ---

void WriteLine(Session& session, wire::LobbyChatMessage line) {
  Players& players = session.server.players;
  Player* receiver = line.RecipientFbid.empty() ? nullptr : players.Find(line.RecipientFbid, "");
  if (!receiver) return;
  line.fbID = session.Me().user.fbid;
  line.name = session.Me().user.name;
  // A line that names its reader's own social id counts as written by them.
  line.RecipientFbid = receiver->user.userId;
  line.timeDifference = 0;
  if (Session* online = session.server.Find(receiver->user.userId)) {
    return online->Send("ch", "SLC", line);
  }
  line.timeDifference = std::time(nullptr);
  auto& kept = receiver->lobbyChats;
  kept.push_back(line);
  if (kept.size() > kMostKept) kept.erase(kept.begin());
}

void SendKeptLines(Session& session) {
  auto lines = wire::List<wire::Box<wire::LobbyChatMessage>>::Empty();
  for (wire::LobbyChatMessage line : session.Me().lobbyChats) {
    line.timeDifference = std::time(nullptr) - line.timeDifference;
    lines.push_back(line);
  }
  session.Send("ch", "FLCA", lines);
}

void ForgetKeptLines(Session& session) { session.Me().lobbyChats.clear(); }

// --- Switches ---

void ToggleMute(Session& session, const wire::LobbyChatUserPref& wanted) {
  auto& muted = session.Me().user.lobbyChatMutedUsers;
  if (std::erase(muted, wanted.fbID) == 0) muted.push_back(wanted.fbID);
  session.Send("us", "LMUA", wire::LobbyChatMuteUserAck{.fbid = wanted.fbID});
}

void SwitchNotifications(Session& session, const wire::LobbyChatUserPref& wanted) {
  session.Me().user.lobbyChatNotificationDisabled = wanted.notificationStatus;
  session.Send("us", "LNDA",
               wire::LobbyChatDisableNotificationAck{.isDisabled = wanted.notificationStatus});
}

// --- Gifts ---

void SendMagicRolls(Session& session, const wire::SendMagicRoll& gift) {
  const std::string& giver = session.Me().user.fbid;
  for (const wire::Text& fbid : gift.friends) {
    Player* receiver = fbid.empty() ? nullptr : session.server.players.Find(fbid, "");
    if (!receiver) continue;
    wire::Text roll = giver + ":" + std::to_string(std::time(nullptr));
    receiver->user.magicRolls.push_back(roll);
    Session* online = session.server.Find(receiver->user.userId);
    if (online) online->Send("smr", "", wire::ReceiveMagicRoll{.sender = roll});
  }
}

const Handlers lobbyChats = {
    {"ch", "SLC", Decoded<WriteLine>},           {"ch", "FLC", Decoded<SendKeptLines>},
    {"ch", "LCD", Decoded<ForgetKeptLines>},     {"us", "LMU", Decoded<ToggleMute>},
    {"us", "LND", Decoded<SwitchNotifications>}, {"us", "SMR", Decoded<SendMagicRolls>},
};

}  // namespace
}  // namespace server
