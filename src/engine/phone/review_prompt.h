#pragma once

#include "engine/phone/answer.h"

namespace engine {

// The store's own question for a rating.
class ReviewPrompt {
 public:
  virtual ~ReviewPrompt() = default;
  // Prepares it; the answer is whether it can be shown.
  virtual void Prepare(Answer<bool> ready) = 0;
  // Shows what was prepared. The store does not tell what the player did.
  virtual void Show(Answer<> done) = 0;
};

}  // namespace engine
