#pragma once

#include <string>

#include "engine/phone/answer.h"

namespace engine {

// Turns a link to a public video into something that can be played.
class VideoLinks {
 public:
  virtual ~VideoLinks() = default;
  // The video's id comes first, the address of a stream later or never.
  virtual void Resolve(const std::string& link, Answer<std::string> id,
                       Answer<std::string> stream) = 0;
};

}  // namespace engine
