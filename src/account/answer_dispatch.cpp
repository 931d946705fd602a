/*
 * Keeps one table from payload code to handler, which AnswerHandlers objects fill as they are
 * constructed and Dispatch reads.
 */
#include "account/answer_dispatch.h"

#include <unordered_map>

#include "account/user_manager.h"
#include "net/routers.h"

namespace game {
namespace {

using Table = std::unordered_map<std::string_view, AnswerHandler>;

// Made when first asked for, because the files register in no known order.
Table& AllHandlers() {
  static Table table;
  return table;
}

void OnAnswer(const wire::YRMessage& message, std::string_view data) {
  The<UserManager>().OnMessage(message.PayloadURI, data);
}

const Routers userRouters = {{"us", OnAnswer}, {"st", OnAnswer}};

}  // namespace

AnswerHandlers::AnswerHandlers(std::initializer_list<AnswerHandler> handlers) {
  for (const AnswerHandler& handler : handlers) {
    // The keys are views, so the text of a code must live as long as the table, as string literals
    // do. An emplace on a taken code changes nothing and returns false.
    if (!AllHandlers().emplace(handler.code, handler).second) {
      throw std::logic_error("two handlers for " + std::string(handler.code));
    }
  }
}

void AnswerHandlers::Dispatch(std::string_view code, std::string_view data) {
  auto found = AllHandlers().find(code);
  if (found == AllHandlers().end()) return;
  // The guard takes in the decoding too, since `handle` is where the text is parsed and
  // MissingData thrown.
  World::Current()->Guard("answer " + std::string(code), [&] { found->second.handle(data); });
}

}  // namespace game
