#include "server/server.h"

#include <boost/asio/signal_set.hpp>
#include <boost/asio/steady_timer.hpp>
#include <csignal>
#include <cstdio>
#include <set>

#include "engine/bundle_archive.h"
#include "engine/crypto.h"
#include "server/bundle_server.h"
#include "server/connection.h"
#include "server/handlers.h"

namespace server {

namespace asio = boost::asio;
using boost::system::error_code;

struct Server::Sockets {
  explicit Sockets(const Options& options)
      : acceptor(context, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(options.port)}),
        bundles(context, options.bundlesPort) {}

  asio::io_context context{1};
  asio::signal_set signals{context, SIGINT, SIGTERM};
  asio::ip::tcp::acceptor acceptor;
  BundleServer bundles;
  std::set<std::shared_ptr<Connection>> connections;
};

Server::Server(const Options& options)
    : key(options.folder + "/key.pem"),
      players(options.folder + "/players.json"),
      heartbeatSeconds_(options.heartbeatSeconds),
      sockets_(std::make_unique<Sockets>(options)) {
  sockets_->bundles.AddFolders(options.bundles);
  sockets_->bundles.Add("crypto_keys",
                        engine::PackBundle({{"Assets/CryptoKeys/public.txt", key.Public()}}));
}

Server::~Server() = default;

int Server::Port() const { return sockets_->acceptor.local_endpoint().port(); }
int Server::BundlesPort() const { return sockets_->bundles.Port(); }

void Server::Run() {
  sockets_->signals.async_wait([this](error_code, int) { sockets_->context.stop(); });
  sockets_->bundles.Start();
  Accept();
  Beat();
  sockets_->context.run();
  players.Save();
}

void Server::Accept() {
  sockets_->acceptor.async_accept([this](error_code error, asio::ip::tcp::socket socket) {
    Accept();
    if (error) return;
    auto connection = std::make_shared<Connection>(
        *this, std::move(socket),
        Connection::Events{
            [this](Connection& from, std::string_view frame) { Receive(from, frame); },
            [this](Connection& from) { sockets_->connections.erase(from.shared_from_this()); }});
    sockets_->connections.insert(connection);
    connection->Open();
  });
}

void Server::Beat() {
  wire::YRMessage beat;
  beat.RouterHeader = "hb";
  std::string text = wire::ToJson(beat);
  for (const auto& each : sockets_->connections) each->SendText(text);
  After(heartbeatSeconds_, [this] { Beat(); });
}

void Server::After(double seconds, std::function<void()> step) {
  auto timer = std::make_shared<asio::steady_timer>(
      sockets_->context, std::chrono::microseconds(static_cast<int64_t>(seconds * 1e6)));
  timer->async_wait([timer, step = std::move(step)](error_code error) {
    if (!error) step();
  });
}

// --- Players ---

Session* Server::Find(std::string_view userId) const {
  for (const auto& each : sockets_->connections) {
    if (each->player && each->player->user.userId == userId) return each.get();
  }
  return nullptr;
}

void Server::LogIn(Session& session, Player& player) {
  for (const auto& other : sockets_->connections) {
    if (other.get() == &session || other->player != &player) continue;
    other->player = nullptr;
    other->SendMessage("cr", "", wire::YRMessage());
    other->Close();
  }
  session.player = &player;
}

// Often enough for a killed server, and seldom enough for a busy one.
void Server::SaveSoon() {
  if (std::exchange(savingSoon_, true)) return;
  After(0.1, [this] {
    savingSoon_ = false;
    players.Save();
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
  try {
    if (!json) throw std::runtime_error("it was not encrypted for this server");
    handler->handle(session, *json);
  } catch (const std::exception& error) {
    // What the message holds is nobody's business.
    std::fprintf(stderr, "server: %s %s: %s\n", handler->router.data(), handler->code.data(),
                 error.what());
  }
  SaveSoon();
}

}  // namespace server
