/*
 * Serves pages on the local machine from a thread of its own, one connection after another. Run
 * accepts, ReadPath takes the path from the request, the handler makes the complete answer, and
 * Send writes it before the connection is closed. The handler runs on that thread, so whatever it
 * shares with the test needs protection.
 */
#include "tests/support/http_server.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

namespace tests {
namespace {

// The path of the request's first line. The rest is read as well, so that closing is clean.
std::string ReadPath(int connection) {
  std::string request;
  char part[2048];
  // The blank line ends the headers. A client that leaves earlier gives an empty path and gets no
  // answer.
  while (request.find("\r\n\r\n") == request.npos) {
    ssize_t size = recv(connection, part, sizeof part, 0);
    if (size <= 0) return {};
    request.append(part, static_cast<size_t>(size));
  }
  // "GET /a HTTP/1.1" gives "/a", the part between the first two spaces.
  size_t start = request.find(' ') + 1;
  return request.substr(start, request.find(' ', start) - start);
}

void Send(int connection, std::string_view answer) {
  while (!answer.empty()) {
    // May send only a part, hence the loop. MSG_NOSIGNAL turns a vanished client into an error
    // instead of a signal that ends the test.
    ssize_t sent = send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
    if (sent <= 0) return;
    answer.remove_prefix(static_cast<size_t>(sent));
  }
}

}  // namespace

HttpServer::HttpServer(Handler handler) : handler_(std::move(handler)) {
  socket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof place;
  auto* address = reinterpret_cast<sockaddr*>(&place);
  // The port is still zero here, so the system picks a free one, and getsockname reads it back.
  if (bind(socket_, address, size) != 0 || listen(socket_, 16) != 0 ||
      getsockname(socket_, address, &size) != 0) {
    throw std::runtime_error("no place for a server");
  }
  address_ = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port));
  thread_ = std::thread([this] { Run(); });
}

HttpServer::~HttpServer() {
  // The order matters: shutdown wakes the waiting accept, and Run must then find ending_ set.
  // Closing waits for the thread, which still uses the socket.
  ending_ = true;
  shutdown(socket_, SHUT_RDWR);
  thread_.join();
  close(socket_);
}

void HttpServer::Run() {
  while (!ending_) {
    int connection = accept(socket_, nullptr, nullptr);
    if (connection < 0) continue;
    std::string path = ReadPath(connection);
    if (!path.empty()) Send(connection, handler_(path));
    close(connection);
  }
}

std::string HttpServer::Page(const std::string& body, const std::string& status,
                             const std::string& headers) {
  // Each line in headers must bring its own line end; the blank line after them is added here.
  return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
         "\r\nConnection: close\r\n" + headers + "\r\n" + body;
}

}  // namespace tests
