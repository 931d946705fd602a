#include "net/network.h"

namespace game {

void Network::Connect() {}

bool Network::IsConnected() { return false; }

}  // namespace game
