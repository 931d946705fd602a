#include "net/routers.h"

#include <algorithm>
#include <vector>

namespace game {
namespace {

// Made when first asked for, because the files register in no known order.
std::vector<Router>& AllRouters() {
  static std::vector<Router> routers;
  return routers;
}

}  // namespace

Routers::Routers(std::initializer_list<Router> routers) {
  AllRouters().insert(AllRouters().end(), routers);
}

void Routers::Receive(const wire::YRMessage& message, std::string_view data) {
  auto router =
      std::ranges::find(AllRouters(), std::string_view(message.RouterHeader), &Router::header);
  if (router != AllRouters().end()) router->receive(message, data);
}

}  // namespace game
