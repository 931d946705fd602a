/*
 * Carries bytes between clients and a server port on the loopback address. The accept thread dials
 * the server for a new client and starts two threads, one for either direction. When one of them
 * stops it shuts its receiver down, which ends the other as well. The mutex writing_ keeps relayed
 * pieces and frames from Say apart, while lock_ guards the lists of sockets and threads.
 */
#include "tests/support/relay.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <stdexcept>
#include <string>
#include <utility>

namespace tests {
namespace {

sockaddr_in Here(int port) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<uint16_t>(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  return address;
}

int MakeSocket() {
  int made = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  int on = 1;
  setsockopt(made, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
  return made;
}

bool SendAll(int to, const char* bytes, size_t size) {
  while (size > 0) {
    ssize_t sent = send(to, bytes, size, MSG_NOSIGNAL);
    if (sent <= 0) return false;
    bytes += sent;
    size -= static_cast<size_t>(sent);
  }
  return true;
}

}  // namespace

Relay::Relay(int port) : leadsTo_(port), socket_(MakeSocket()) {
  // Port 0 lets the system pick a free port, which getsockname then reads back for Port().
  sockaddr_in address = Here(0);
  socklen_t size = sizeof address;
  auto* place = reinterpret_cast<sockaddr*>(&address);
  if (bind(socket_, place, size) || listen(socket_, 16) || getsockname(socket_, place, &size)) {
    throw std::runtime_error("no place for a relay");
  }
  port_ = ntohs(address.sin_port);
  thread_ = std::thread([this] { Run(); });
}

Relay::~Relay() {
  // Wakes accept4 with an error so that Run returns. Joining it before CloseAll means no
  // connection can be added after the lists are emptied.
  shutdown(socket_, SHUT_RDWR);
  thread_.join();
  CloseAll();
  close(socket_);
}

void Relay::CloseAll() {
  std::unique_lock lock(lock_);
  auto open = std::exchange(open_, {});
  auto handing = std::exchange(handing_, {});
  client_ = -1;
  // Shutting down wakes threads stuck in recv or send. Closing waits until they are joined and Say
  // is done, or a reused descriptor number could receive their bytes.
  for (int each : open) shutdown(each, SHUT_RDWR);
  lock.unlock();
  for (auto& each : handing) each.join();
  std::lock_guard writes(writing_);
  for (int each : open) close(each);
}

void Relay::Run() {
  for (;;) {
    int client = accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
    if (client < 0) return;
    int on = 1;
    setsockopt(client, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    int server = MakeSocket();
    sockaddr_in address = Here(leadsTo_);
    bool isReached = !connect(server, reinterpret_cast<sockaddr*>(&address), sizeof address);
    std::lock_guard lock(lock_);
    open_.insert(open_.end(), {client, server});
    if (!isReached) {
      shutdown(client, SHUT_RDWR);
      continue;
    }
    client_ = client;
    handing_.emplace_back([=, this] { HandOn(client, server); });
    handing_.emplace_back([=, this] { HandOn(server, client); });
  }
}

void Relay::HandOn(int from, int to) {
  char bytes[1 << 16];
  ssize_t got;
  while ((got = recv(from, bytes, std::min(piece.load(), sizeof bytes), 0)) > 0) {
    // Reading goes on, so the sender sees a working line.
    if (swallows_) continue;
    std::this_thread::sleep_for(std::chrono::milliseconds(delay));
    std::lock_guard lock(writing_);
    if (!SendAll(to, bytes, static_cast<size_t>(got))) break;
  }
  shutdown(to, SHUT_RDWR);
}

void Relay::Break() {
  CloseAll();
  swallows_ = false;
}

void Relay::Say(std::string_view text) {
  std::string frame = "\x81";  // text, and all of it
  if (text.size() < 126) {
    frame += static_cast<char>(text.size());
  } else {
    // The length follows with its high byte first: 300 becomes 126, 1, 44.
    frame += {126, static_cast<char>(text.size() >> 8), static_cast<char>(text.size())};
  }
  frame += text;
  std::lock_guard lock(writing_);
  SendAll(client_, frame.data(), frame.size());
}

}  // namespace tests
