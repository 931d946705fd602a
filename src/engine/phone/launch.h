#pragma once

#include <string>
#include <vector>

namespace engine {

// Starts another program, without a shell and without waiting for it. False when it isn't there.
bool Launch(const std::vector<std::string>& command);

}  // namespace engine
