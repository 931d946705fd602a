#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace tests {

// Blocks of lines between the test and the processes of its people.
void WriteBlock(int socket, const std::string& text);
// None when the other side is gone.
std::optional<std::string> ReadBlock(int socket);

}  // namespace tests

namespace game {

// The whole game for one person, until the socket closes. What comes and goes is a block of lines
// for each step:
//
//   hear {...}  do join {...}  do leave  run 0.1
//   say {...}  turn ...  wrong ...  result ...  now ...
void PlayPersonsGame(int socket, const std::string& name, uint32_t seed);

}  // namespace game
