/*
 * Keeps a connection to the server going. Connect starts the first attempt; an opened socket asks
 * to join, and the "ja" answer lets other messages pass. A failure or a silent heartbeat leads to
 * Reconnect, which schedules the next TryConnect. currSocket_ is the one in use, and lastSocket_
 * one given up for silence that Adopt may take back, so each socket event first compares its
 * sender with them.
 */
#include "net/transport.h"

#include <algorithm>
#include <utility>

#include "engine/crypto.h"
#include "engine/world.h"
#include "net/network.h"
#include "wire/json.h"
#include "wire/message.h"

namespace game {

namespace {

constexpr int kMostMissed = 3;
constexpr float kHeartbeatSeconds = 5;
constexpr int kTriesForPort = 3;

}  // namespace

Transport::Transport(Component& self, const Rules& rules)
    : self_(self),
      host_(rules.host),
      port_(rules.port),
      altPort_(rules.altPort),
      adoptsLate_(rules.adoptsLate),
      adoptsSpeaking_(rules.adoptsSpeaking) {}

Transport::~Transport() = default;

// --- For the front ---

void Transport::Connect() {
  Reload();
  destroyed_ = false;
  int stored = StoredPort();
  // Any other value, such as that of a first run, starts with the main port.
  currentPort_ = stored == altPort_ ? altPort_ : port_;
  state_ = State::Connect;
  TryConnect();
}

bool Transport::IsConnected() const {
  return state_ == State::Acked && currSocket_ && currSocket_->IsOpen();
}

void Transport::SendMessageToRouter(std::string_view json, bool joinPacket) {
  if (currSocket_ && (joinPacket || IsConnected())) SendFrame(crypto::ToBase64(json));
}

void Transport::Reload() {
  destroyed_ = true;
  state_ = State::None;
  hbMissed_ = 0;
  reconnect_ = 0;
  Close(currSocket_);
  Close(lastSocket_);
  self_.StopRoutine(heartbeat_);
  self_.CancelAfter(nextTry_);
}

// --- Attempts ---

void Transport::TryConnect() {
  // This is also reached after a delay, so what may have changed meanwhile is checked again.
  if (kicked_ || destroyed_ || state_ != State::Connect || !CanTry()) return;
  Close(currSocket_);
  state_ = State::Connecting;
  reported_ = false;
  // Set before Open, since events are matched against currSocket_.
  currSocket_ = MakeSocket(currentPort_);
  currSocket_->port = currentPort_;
  currSocket_->Open();
  StartHeartbeatCheck();
}

void Transport::Reconnect(bool hbMissed) {
  self_.StopRoutine(heartbeat_);
  if (destroyed_ || kicked_) return;
  state_ = State::Connect;
  int before = reconnect_++;
  Network::OnReconnect(hbMissed, reconnect_);
  // The third failure in a row changes the port, and so does each third one after it.
  if (reconnect_ % kTriesForPort == 0) currentPort_ = currentPort_ == port_ ? altPort_ : port_;
  self_.CancelAfter(nextTry_);
  // The first retry waits 0 seconds, the next 0.5, then 1, up to 3 from the seventh failure on.
  nextTry_ = self_.After(std::min(0.5f * before, 3.0f), [this] { TryConnect(); });
}

void Transport::StartHeartbeatCheck() {
  self_.StopRoutine(heartbeat_);
  hbMissed_ = 0;
  heartbeat_ = self_.Run(CheckHeartbeat());
}

Routine Transport::CheckHeartbeat() {
  // A new attempt that stays silent is given up after three waits of 5 seconds, 15 in all. A
  // heartbeat sets the count to 0 in the middle of a wait, so the silence after it lasts about 15
  // to 20 seconds.
  while (hbMissed_ < kMostMissed) {
    ++hbMissed_;
    co_await Seconds(kHeartbeatSeconds);
  }
  Close(lastSocket_);
  // Kept open, because it may only be slow and Adopt can take it back.
  lastSocket_ = std::exchange(currSocket_, nullptr);
  Reconnect(true);
}

// --- Sockets ---

void Transport::Close(Socket& socket) {
  if (Socket closing = std::exchange(socket, nullptr)) closing->Close();
}

void Transport::Dismiss(ServerSocket& socket) {
  if (&socket == lastSocket_.get()) return Close(lastSocket_);
  socket.Close();
}

// Puts the given-up socket in the place of the attempt under way. A TryConnect that is still
// waiting then does nothing, because both callers move state_ on from Connect.
void Transport::Adopt() {
  // The attempt under way is closed when it comes to something.
  Socket pending = std::exchange(currSocket_, std::exchange(lastSocket_, nullptr));
  if (adoptsSpeaking_) lastSocket_ = pending;
  currentPort_ = currSocket_->port;
  StartHeartbeatCheck();
}

void Transport::OnSocketOpened(ServerSocket& socket) {
  if (&socket != currSocket_.get()) {
    if (&socket != lastSocket_.get() || !adoptsLate_ || !IsTrying()) return Dismiss(socket);
    Adopt();
  }
  Opened();
}

void Transport::Opened() {
  reconnect_ = 0;
  state_ = State::Connected;
  hbMissed_ = 0;
  StorePort(currentPort_);
  Network::JoinRouter();
}

void Transport::OnSocketFailed(ServerSocket& socket) {
  bool isCurrent = &socket == currSocket_.get();
  // This may free the socket that is used below, so the caller must hold it until the call
  // returns.
  if (isCurrent) currSocket_ = nullptr;
  Dismiss(socket);
  if (isCurrent) Reconnect(false);
}

void Transport::OnSocketText(ServerSocket& socket, std::string_view text) {
  if (&socket != currSocket_.get()) {
    if (&socket != lastSocket_.get() || !adoptsSpeaking_ || !IsTrying()) return Dismiss(socket);
    Adopt();
    // Opened and its join request are passed over here, so the acknowledgement is handled as if
    // "ja" had come.
    reconnect_ = 0;
    state_ = State::Acked;
    Network::RouterJoinAckHandler();
  }
  Receive(text);
}

// --- Messages ---

void Transport::Receive(std::string_view text) {
  auto json = crypto::FromBase64(text);
  wire::YRMessage message;
  if (json && wire::FromJson(*json, message)) {
    // A handler that fails ends its own message only.
    World::Current()->Guard("message", [&] { Data(message, *json); });
  } else if (!std::exchange(reported_, true)) {
    World::Current()->ReportError("connection", "the server sent something that is no message");
  }
}

void Transport::Data(const wire::YRMessage& message, std::string_view json) {
  if (message.RouterHeader == "hb") {
    hbMissed_ = 0;
    wire::YRMessage answer;
    answer.RouterHeader = "ha";
    answer.PayloadURI = "";
    return SendMessageToRouter(wire::ToJson(answer), false);
  }
  if (message.RouterHeader == "cr") kicked_ = true;
  if (message.RouterHeader == "ja") {
    // Set first, so that OnJoined and the handlers behind Network can already send.
    state_ = State::Acked;
    OnJoined();
  }
  Network::Data(message, json);
}

}  // namespace game
