#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

// The content of a sound file (OGG, WAV or MP3) and its name.
struct SoundData {
  std::string name;
  std::string bytes;
  // What an Audio made of it to play it.
  mutable std::shared_ptr<void> decoded;
};

// A sound that can be played. Copies share it; none is silent.
using Sound = std::shared_ptr<const SoundData>;

// The built-in sound "Sound/" + name; none when it is missing.
Sound FindSound(std::string_view name);
bool ReadValue(std::string_view text, Sound& sound);

}  // namespace engine
