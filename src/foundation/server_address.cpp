/*
 * Builds addresses from the settings. OfTcp starts from the result of OfWebSocket, so both read
 * the same port settings.
 */
#include "foundation/server_address.h"

#include <charconv>

#include "engine/settings.h"
#include "wire/local_server.h"

namespace game {
namespace {

// Text that doesn't begin with a number, or whose number overflows an int, leaves the port at 0.
// That and anything outside 1 to 65535 gives `otherwise`.
int PortOf(const char* setting, int otherwise) {
  std::string text = settings::Get(setting);
  int port = 0;
  std::from_chars(text.data(), text.data() + text.size(), port);
  return port > 0 && port < 65'536 ? port : otherwise;
}

constexpr char kHere[] = "localhost";

std::string Host() {
  std::string host = settings::Get("server_host");
  return host.empty() ? kHere : host;
}

}  // namespace

ServerAddress ServerAddress::OfWebSocket() {
  std::string host = Host();
  bool isHere = host == kHere;
  return {.host = host,
          .port = PortOf("server_port", isHere ? wire::kLocalServerPort : 80),
          .altPort = PortOf("server_alt_port", isHere ? wire::kLocalServerPort : 443)};
}

// For a remote host without port settings this gives 443 first and 80 as the other.
ServerAddress ServerAddress::OfTcp() {
  ServerAddress address = OfWebSocket();
  return {.host = settings::Get("server_tcp_host", address.host),
          .port = address.altPort,
          .altPort = address.port};
}

std::string ServerAddress::LocalBundles() {
  if (Host() != kHere) return {};
  return "http://localhost:" + std::to_string(wire::kLocalBundlesPort) + "/bundles/";
}

}  // namespace game
