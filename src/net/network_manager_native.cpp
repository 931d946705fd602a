/*
 * Bridges the callbacks of websockets, which come on that library's own thread, to Transport,
 * which runs on the thread of OnUpdate. The callbacks only put events into networkQueue under
 * queueLock; OnUpdate takes them out and tells Transport. sockets_ leads from a handle back to the
 * Socket that Transport holds, without keeping it alive.
 */
#include "net/network_manager_native.h"

#include <functional>
#include <mutex>
#include <utility>
#include <vector>

#include "foundation/prefs.h"
#include "foundation/server_address.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"

namespace game {

template class Singleton<NetworkManagerNative>;

namespace {

using websockets::SocketHandle;

// What the library has told since the last frame.
struct Event {
  enum Kind { kOpened, kFailed, kText } kind;
  SocketHandle handle;
  std::string text;
};
std::mutex queueLock;
std::vector<Event> networkQueue;

void Queue(Event event) {
  std::lock_guard lock(queueLock);
  networkQueue.push_back(std::move(event));
}

Transport::Rules MakeRules() {
  ServerAddress server = ServerAddress::OfTcp();
  return {
      .host = server.host, .port = server.port, .altPort = server.altPort, .adoptsSpeaking = true};
}

}  // namespace

class NetworkManagerNative::Socket final : public ServerSocket {
 public:
  explicit Socket(SocketHandle handle) : handle_(handle) {}

  void SetOpen(bool open) { open_ = open; }

  // The library has begun with it already.
  void Open() override {}
  bool IsOpen() const override { return open_; }
  void Send(std::string_view text) override {
    websockets::Send(handle_, text.data(), static_cast<int>(text.size()));
  }
  void Close() override {
    open_ = false;
    websockets::Close(handle_);
  }

 private:
  const SocketHandle handle_;
  bool open_ = false;
};

NetworkManagerNative::NetworkManagerNative() : Transport(*this, MakeRules()) {}

std::shared_ptr<ServerSocket> NetworkManagerNative::MakeSocket(int port) {
  std::string address = GetHost() + ":" + std::to_string(port);
  // An event can come before sockets_ knows the handle, but it waits in the queue until the next
  // OnUpdate. The closed notice is ignored, since the library gives it only in answer to Close.
  SocketHandle handle = websockets::Connect(
      address.c_str(),
      [](SocketHandle handle) {
        Queue({Event::kOpened, handle, {}});
      },
      [](SocketHandle) {},
      [](SocketHandle handle) {
        Queue({Event::kFailed, handle, {}});
      },
      [](SocketHandle handle, const char* bytes, int length) {
        Queue({Event::kText, handle, std::string(bytes, static_cast<size_t>(length))});
      });
  auto socket = std::make_shared<Socket>(handle);
  // Expired entries are cleared only here, among them the empty ones that OnUpdate makes for
  // unknown handles.
  std::erase_if(sockets_, [](const auto& each) { return each.second.expired(); });
  sockets_[handle] = socket;
  return socket;
}

void NetworkManagerNative::OnUpdate() {
  std::unique_lock lock(queueLock);
  // Takes the whole batch, so that handlers run without the lock and do not hold up the network
  // thread.
  auto events = std::exchange(networkQueue, {});
  lock.unlock();
  // Transport overrides these methods as private; through Listener they can be called.
  Listener& listener = *this;
  for (const Event& event : events) {
    auto socket = sockets_[event.handle].lock();
    if (!socket) {
      // Transport has let go of this socket. The library ignores a handle that is closed already.
      websockets::Close(event.handle);
    } else if (event.kind == Event::kText) {
      listener.OnSocketText(*socket, event.text);
    } else {
      socket->SetOpen(event.kind == Event::kOpened);
      event.kind == Event::kOpened ? listener.OnSocketOpened(*socket)
                                   : listener.OnSocketFailed(*socket);
    }
  }
}

void NetworkManagerNative::OnDestroyed() {
  Singleton::OnDestroyed();
  Reload();
}

int NetworkManagerNative::StoredPort() { return YRPlayerPrefs::GetInt(Prefs::CurrentPort); }

void NetworkManagerNative::StorePort(int port) { YRPlayerPrefs::SetInt(Prefs::CurrentPort, port); }

}  // namespace game
