#pragma once

#include <atomic>
#include <mutex>
#include <string_view>
#include <thread>
#include <vector>

namespace tests {

// Stands between a client and a server, and hands their bytes on in small pieces.
class Relay {
 public:
  // Leads to this port.
  explicit Relay(int port);
  ~Relay();

  int Port() const { return port_; }
  // The most bytes at a time.
  std::atomic<size_t> piece = 1 << 16;
  // Milliseconds that each piece takes.
  std::atomic<int> delay = 0;
  // What is sent from now on never arrives, until the line breaks.
  void Swallow() { swallows_ = true; }
  // Ends all connections. New ones are as good as ever.
  void Break();
  // Sends the client a frame of text that the server never wrote. The server must be quiet.
  void Say(std::string_view text);

 private:
  void Run();
  void HandOn(int from, int to);
  void CloseAll();

  const int leadsTo_;
  int port_ = 0;
  int socket_ = -1;
  std::atomic<int> client_ = -1;
  std::atomic<bool> swallows_ = false;
  // Held while bytes are sent, which can last until the receiver reads or the line breaks.
  std::mutex writing_;
  std::mutex lock_;  // of the lists
  std::vector<int> open_;
  std::vector<std::thread> handing_;
  std::thread thread_;
};

}  // namespace tests
