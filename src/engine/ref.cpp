#include "engine/ref.h"

#include <stdexcept>
#include <string>

namespace engine {

void EndStepWithoutTarget(const char* use) {
  throw std::runtime_error(std::string("used after it was destroyed: ") + use);
}

}  // namespace engine
