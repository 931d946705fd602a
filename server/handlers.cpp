/*
 * Keeps one table of handlers by router and payload code, which each `Handlers` object fills as it
 * is constructed and `Find` searches for the one that answers a message.
 */
#include "server/handlers.h"

#include <map>

namespace server {
namespace {

using Table = std::map<std::pair<std::string_view, std::string_view>, Handler>;

// Made when first asked for, because the files register in no known order.
Table& AllHandlers() {
  static Table table;
  return table;
}

}  // namespace

Handlers::Handlers(std::initializer_list<Handler> handlers) {
  for (const Handler& each : handlers) {
    // `emplace` leaves an existing entry alone, so without this test a second handler would be
    // ignored silently.
    if (!AllHandlers().emplace(std::pair(each.router, each.code), each).second) {
      throw std::logic_error("two handlers for " + std::string(each.code));
    }
  }
}

const Handler* Handlers::Find(std::string_view router, std::string_view code) {
  auto found = AllHandlers().find({router, code});
  return found == AllHandlers().end() ? nullptr : &found->second;
}

std::vector<Handler> Handlers::All() {
  std::vector<Handler> all;
  for (const auto& [name, handler] : AllHandlers()) all.push_back(handler);
  return all;
}

}  // namespace server
