#include "rules/table_context.h"

#include "rules/game_ai.h"

namespace rules {

TableContext::TableContext() = default;
TableContext::~TableContext() = default;

}  // namespace rules
