#pragma once

#include <string>

namespace engine {

// Opens addresses outside the game.
class Browser {
 public:
  virtual ~Browser() = default;
  // "https:", "http:", "mailto:" and the store's "market:"; false for any other, and when nothing
  // could be opened.
  virtual bool Open(const std::string& address) = 0;
};

}  // namespace engine
