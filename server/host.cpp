/*
 * Runs the server on a single event loop: it accepts clients on a loopback port, offers the
 * bundles on another, and supplies the time and the timers. Normally these come from the machine.
 * With a driver on standard input, time moves only when the driver says so, and the steps wait in
 * `due_` instead. When the loop stops, `Run` saves players, clubs and clock.
 */
#include "server/host.h"

#include <boost/asio/local/stream_protocol.hpp>
#include <boost/asio/read.hpp>
#include <boost/asio/signal_set.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>
#include <chrono>
#include <csignal>
#include <optional>
#include <set>

#include "engine/bundle_archive.h"
#include "server/bundle_server.h"
#include "server/connection.h"
#include "server/picture_bundles.h"

namespace server {

namespace asio = boost::asio;
using boost::system::error_code;

namespace {

double MachineTime() {
  std::chrono::duration<double> now = std::chrono::system_clock::now().time_since_epoch();
  return now.count();
}

}  // namespace

struct Host::Sockets {
  explicit Sockets(const Options& options)
      : acceptor(context, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(options.port)}),
        bundles(context, options.bundlesPort) {
    if (options.isDriven) driver.emplace(context, asio::local::stream_protocol(), STDIN_FILENO);
  }

  // Declared before all that is built on it, so it is made first and destroyed last.
  asio::io_context context{1};
  asio::ip::tcp::acceptor acceptor;
  BundleServer bundles;
  // After the ports: who still waits for those ends as any other program does.
  asio::signal_set signals{context, SIGINT, SIGTERM};
  std::set<std::shared_ptr<Connection>> connections;
  std::optional<asio::local::stream_protocol::socket> driver;
};

Host::Host(const Options& options)
    : heartbeatSeconds_(options.heartbeatSeconds),
      staysForClients_(options.staysForClients),
      sockets_(std::make_unique<Sockets>(options)),
      lock_(options.folder),
      wallClock_(options.folder + "/clock.txt", options.time > 0 ? options.time : MachineTime(),
                 options.isDriven ? [this] { return driven_; } : std::function(SteadyTime)),
      server_(*this, options.folder) {
  server_.hasOffers = options.offers;
  for (auto& [name, archive] : PictureBundles()) sockets_->bundles.Add(name, archive);
  sockets_->bundles.AddFolders(options.bundles);
  // Clients get the key of this very server, so the bundle is packed here.
  sockets_->bundles.Add(
      "crypto_keys", engine::PackBundle({{"Assets/CryptoKeys/public.txt", server_.key.Public()}}));
}

Host::~Host() = default;

int Host::Port() const { return sockets_->acceptor.local_endpoint().port(); }
int Host::BundlesPort() const { return sockets_->bundles.Port(); }

void Host::Run() {
  EndWhenAsked();
  sockets_->bundles.Start();
  Accept();
  Beat();
  if (sockets_->driver) FollowDriver();
  sockets_->context.run();
  // Reached only once the loop has stopped, so no handler changes the data while it is saved.
  server_.players.Save();
  server_.clubs.Save();
  wallClock_.Keep();
}

// At once when asked a second time.
void Host::EndWhenAsked() {
  sockets_->signals.async_wait([this](error_code error, int) {
    if (error) return;
    bool isFirst = !std::exchange(isEnding_, true);
    // With clients to wait for, the first signal only sets `isEnding_`; the last connection to
    // close then stops the loop.
    if (!isFirst || !staysForClients_ || sockets_->connections.empty()) {
      return sockets_->context.stop();
    }
    // A wait ends with one signal, so the second one needs a new wait.
    EndWhenAsked();
  });
}

void Host::Accept() {
  sockets_->acceptor.async_accept([this](error_code error, asio::ip::tcp::socket socket) {
    // As many are there as this machine allows: some have to leave first.
    if (error) return After(1, [this] { Accept(); });
    Accept();
    auto connection = Connection::Make(server_, std::move(socket), [this](Connection& closed) {
      // The server forgets the connection first, because the set may hold the last pointer to it.
      server_.Remove(closed);
      sockets_->connections.erase(closed.shared_from_this());
      if (isEnding_ && sockets_->connections.empty()) sockets_->context.stop();
    });
    sockets_->connections.insert(connection);
    server_.Add(*connection);
    // Opened last, so that a connection that closes at once is already known to the set and the
    // server.
    connection->Open();
  });
}

void Host::Beat() {
  server_.Beat();
  After(heartbeatSeconds_, [this] { Beat(); });
}

void Host::FollowDriver() {
  // Shared with the callback, because the buffer must outlive this call.
  auto now = std::make_shared<double>(0);
  asio::async_read(*sockets_->driver, asio::buffer(now.get(), sizeof *now),
                   [this, now](error_code error, size_t) {
                     if (error) return sockets_->context.stop();
                     // Steps run in order of time, each at its own moment. If a beat every 5
                     // seconds is due at 5 and the driver says 12, it runs at 5, adds itself for
                     // 10, runs again, and the one for 15 waits.
                     while (!due_.empty() && due_.begin()->first <= *now) {
                       // Taken out before it runs, since a step may add others to `due_`.
                       auto next = due_.extract(due_.begin());
                       driven_ = next.key();
                       next.mapped()();
                     }
                     driven_ = *now;
                     // One byte tells the driver that everything due by then is done.
                     asio::write(*sockets_->driver, asio::buffer("", 1), error);
                     FollowDriver();
                   });
}

double Host::Now() const {
  if (sockets_->driver) return driven_;
  // Unlike the wall clock, this one does not jump when the machine's time is set.
  std::chrono::duration<double> now = std::chrono::steady_clock::now().time_since_epoch();
  return now.count();
}

double Host::UnixTime() const { return wallClock_.Now(); }

void Host::After(double seconds, std::function<void()> step) {
  if (sockets_->driver) {
    due_.emplace(driven_ + seconds, std::move(step));
    return;
  }
  auto timer = std::make_shared<asio::steady_timer>(
      sockets_->context, std::chrono::microseconds(static_cast<int64_t>(seconds * 1e6)));
  // The callback holds the timer; otherwise it would be destroyed on return, which cancels the
  // wait.
  timer->async_wait([timer, step = std::move(step)](error_code error) {
    if (!error) step();
  });
}

}  // namespace server
