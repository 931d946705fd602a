#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <thread>

namespace tests {

// A web server on this machine, for one request after the other.
class HttpServer {
 public:
  // From the path to the whole answer, its head included. An empty answer closes the connection.
  using Handler = std::function<std::string(const std::string& path)>;

  explicit HttpServer(Handler handler);
  ~HttpServer();

  // "http://127.0.0.1:1234"
  const std::string& Address() const { return address_; }

  static std::string Page(const std::string& body, const std::string& status = "200 OK",
                          const std::string& headers = "");

 private:
  void Run();

  const Handler handler_;
  std::string address_;
  int socket_ = -1;
  std::atomic<bool> ending_ = false;
  std::thread thread_;
};

}  // namespace tests
