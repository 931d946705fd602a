/*
 * Ties connections to players, passes messages to their handlers and decides when players and
 * clubs are written. Receive decodes a frame, finds the handler, decrypts the payload if need be
 * and asks for a save afterwards. LogIn and LogOut see to it that a player has one session at a
 * time, and undo what the old one may not have received. Keep writes at once while there is little
 * data, and otherwise leaves it to the timer of SaveSoon.
 */
#include "server/server.h"

#include <algorithm>
#include <cstdio>
#include <optional>

#include "engine/crypto.h"
#include "server/handlers.h"
#include "server/presence.h"

namespace server {

Server::Server(Clock& clock, const std::string& folder)
    : folder(folder),
      clock(clock),
      key(folder + "/key.pem"),
      players(folder + "/players.json"),
      clubs(folder + "/clubs.json"),
      tables(*this, clock),
      clubLife(*this),
      clubLeague(*this),
      timers_(clock) {
  for (const auto& player : players.All()) {
    ReturnStake(*player);
    // Saved club data goes when ClubOf finds no club for the player.
    if (!ClubOf(*this, *player)) player->user.userClubData = nullptr;
  }
}

void Server::Beat() {
  for (Session* each : sessions_) {
    if (each->joined) each->Beat();
  }
}

// --- Players ---

void Server::Add(Session& session) {
  session.number = ++opened_;
  sessions_.insert(&session);
}

void Server::Remove(Session& session) {
  // Erased first, so that Find no longer returns this session while its end is handled. What OnEnd
  // takes back is then saved.
  sessions_.erase(&session);
  LogOut(session);
  SaveSoon();
}

Session* Server::Find(std::string_view userId) const {
  for (Session* each : sessions_) {
    if (each->player && each->player->user.userId == userId) return each;
  }
  return nullptr;
}

void Server::LogIn(Session& session, Player& player) {
  if (session.player == &player) return;
  for (Session* other : sessions_) {
    if (other == &session || other->player != &player) continue;
    bool isGivenUp =
        session.number < other->number && session.join.deviceId == other->join.deviceId;
    // If a device opens connection 7 and then 8, and the login of 7 comes last, 7 closes and 8
    // keeps the player.
    if (isGivenUp) return session.Close();
    other->OnEnd();
    // Without a player, the later Remove of this session can't report the new client as gone.
    other->player = nullptr;
    tables.GuestOf(player).OnClientGone();
    other->SendMessage("cr", "", wire::YRMessage());
    other->Close();
  }
  LogOut(session);
  tables.GuestOf(player).OnNewClient();
  session.player = &player;
  ShowPresence(*this, player);
  if (const Club* club = ClubOf(*this, player)) ShowThere(*this, *club);
}

void Server::LogOut(Session& session) {
  session.OnEnd();
  Player* left = std::exchange(session.player, nullptr);
  if (!left) return;
  tables.GuestOf(*left).OnClientGone();
  ShowPresence(*this, *left);
  if (const Club* club = ClubOf(*this, *left)) ShowThere(*this, *club);
}

void Server::Keep(int64_t told) {
  if (told <= kept_) return;
  // A save covers whatever was told up to now. After news 5, 6 and 7, Keep(5) sets this to 7, and
  // the calls for 6 and 7 return at once.
  kept_ = told_;
  constexpr size_t kQuick = 1 << 20;
  players.Size() + clubs.Size() <= kQuick ? Save() : SaveSoon();
}

void Server::Save() {
  players.Save();
  clubs.Save();
}

void Server::SaveSoon() {
  if (std::exchange(savingSoon_, true)) return;
  // All who ever had an account are written each time, and nobody gets an answer meanwhile.
  constexpr double kBytesASecond = 5e6;
  double size = static_cast<double>(players.Size() + clubs.Size());
  // 10 MB wait two seconds, and anything below 500 KB a tenth of one. Requests that come meanwhile
  // share this save.
  timers_.After(std::max(0.1, size / kBytesASecond), [this] {
    savingSoon_ = false;
    Save();
  });
}

// --- Messages ---

namespace {

// The message with its payload in the clear; none when it can't be read.
std::optional<std::string> Decrypt(const ServerKey& key, const wire::YRMessage& message) {
  auto payload = key.Decrypt(message.EncryptedPayload, message.EncryptedSessionKey);
  if (!payload) return {};
  wire::YRMessage open = message;
  open.EncryptedPayload.SetNull();
  open.EncryptedSessionKey.SetNull();
  // Puts the payload in front of the other members: {"a":1} and {"b":2} become
  // {"PY":{"a":1},"b":2}.
  return "{\"PY\":" + *payload + "," + wire::ToJson(open).substr(1);
}

}  // namespace

void Server::Receive(Session& session, std::string_view frame) {
  auto json = engine::crypto::FromBase64(frame);
  wire::YRMessage message;
  if (!json || !wire::FromJson(*json, message)) return;
  const Handler* handler = Handlers::Find(message.RouterHeader, message.PayloadURI);
  if (!handler || (!session.joined && message.RouterHeader != "jo")) return;
  if (!message.EncryptedPayload.IsNull()) json = Decrypt(key, message);
  // The client knows another key, and would wait for ever: it begins again without one, also with
  // its last lines.
  if (!json) {
    session.nextRepeat = 0;
    session.Send("ja", "", wire::RouterJoinAck());
  }
  try {
    if (!json) throw std::runtime_error("it was not encrypted for this server");
    // Whatever a handler throws, such as Me() without a login, ends this message and not the
    // server.
    handler->handle(session, *json);
  } catch (const std::exception& error) {
    // What the message holds is nobody's business.
    std::fprintf(stderr, "server: %s %s: %s\n", handler->router.data(), handler->code.data(),
                 error.what());
  }
  // Also after an error, since the handler may have changed something before it threw.
  SaveSoon();
}

}  // namespace server
