#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

// Remembers what the server was asked that changes what the player owns. When the connection is
// lost before the answer, nobody here knows whether the server has done it; the player must then be
// fetched anew.
class LostAnswers {
 public:
  void OnSent(std::string_view request);
  void OnReceived(std::string_view answer);
  // Whether any was lost. They are forgotten.
  bool TakeAll();

 private:
  std::vector<std::string_view> awaited_;  // answer codes
};

}  // namespace game
