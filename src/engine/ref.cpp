/*
 * Gives all who refer to a target one shared pointer to it, which is nulled when the target is
 * forgotten or destroyed.
 */
#include "engine/ref.h"

#include <stdexcept>
#include <string>

namespace engine {

Target::~Target() { Forget(); }

void Target::Forget() {
  if (handle_) *handle_ = nullptr;
  handle_.reset();
  forgotten_ = true;
}

std::shared_ptr<Target*> Target::Handle() {
  // Null once forgotten.
  if (!handle_ && !forgotten_) handle_ = std::make_shared<Target*>(this);
  return handle_;
}

void EndStepWithoutTarget(const char* use) {
  throw std::runtime_error(std::string("used after it was destroyed: ") + use);
}

}  // namespace engine
