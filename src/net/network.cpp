#include "net/network.h"

namespace game {

void Network::Connect() {}

bool Network::IsConnected() { return static_cast<bool>(standIn); }

void Network::Reload() {}

void Network::Send(std::string_view router, std::string_view code) {
  wire::YRMessage message;
  message.RouterHeader = router;
  message.PayloadURI = code;
  SendMessageToRouter(message);
}

void Network::SendText(std::string_view json, bool) {
  if (standIn) standIn(json);
}

}  // namespace game
