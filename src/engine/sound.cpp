/*
 * Finds sounds by name and keeps each result in a map for the rest of the run, so that later calls
 * share the same data instead of reading the file again.
 */
#include "engine/sound.h"

#include <map>

#include "engine/resources.h"

namespace engine {

Sound FindSound(std::string_view name) {
  // What is missing is remembered too.
  static std::map<std::string, Sound, std::less<>> known;
  auto found = known.find(name);
  if (found != known.end()) return found->second;
  Sound sound;
  if (auto bytes = resources::Read("Sound/" + std::string(name))) {
    sound = std::make_shared<SoundData>(SoundData{std::string(name), std::move(*bytes), nullptr});
  }
  return known.emplace(name, sound).first->second;
}

bool ReadValue(std::string_view text, Sound& sound) {
  // Empty text means silence and skips the map. A missing sound isn't an error to the caller
  // either: the result is true all the same.
  sound = text.empty() ? nullptr : FindSound(text);
  return true;
}

}  // namespace engine
