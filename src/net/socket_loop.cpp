/*
 * Runs socket callbacks on the thread that polls, and does slow name look-ups on threads of their
 * own, which post their results back. Both sides share a Door, whose context is null once the loop
 * is gone. A result that comes after that is dropped, and done is not called.
 */
#include "net/socket_loop.h"

#include <boost/asio/post.hpp>
#include <chrono>
#include <mutex>
#include <thread>

namespace game {

namespace asio = boost::asio;

struct SocketLoop::Door {
  std::mutex lock;
  asio::io_context* context = nullptr;
};

SocketLoop::SocketLoop() : context_(1), door_(std::make_shared<Door>()) {
  door_->context = &context_;
}

SocketLoop::~SocketLoop() {
  // Waits for a look-up that is just posting; later ones find null.
  std::lock_guard lock(door_->lock);
  door_->context = nullptr;
}

void SocketLoop::Poll() {
  using Clock = std::chrono::steady_clock;
  auto end = Clock::now() + std::chrono::milliseconds(8);
  // A context that has run out of work stops, and would run nothing more without this.
  if (context_.stopped()) context_.restart();
  while (context_.poll_one() > 0 && Clock::now() < end) {
  }
}

void SocketLoop::LookUp(const std::string& host, int port,
                        std::function<void(const Addresses&)> done) {
  // Small systems have no list of names that would say so.
  std::string known = host == "localhost" ? "127.0.0.1" : host;
  std::thread([door = door_, host = std::move(known), port, done = std::move(done)]() mutable {
    // A context of its own keeps the blocking resolve away from the loop. On an error the list
    // stays empty, and is still handed to done.
    asio::io_context context;
    boost::system::error_code error;
    Addresses addresses;
    for (const auto& found : asio::ip::tcp::resolver(context).resolve(
             host, std::to_string(port), asio::ip::resolver_base::numeric_service, error)) {
      addresses.push_back(found.endpoint());
    }
    std::lock_guard lock(door->lock);
    if (!door->context) return;
    asio::post(*door->context,
               [done = std::move(done), addresses = std::move(addresses)] { done(addresses); });
  }).detach();
}

}  // namespace game
