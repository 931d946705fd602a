#pragma once

#include "engine/ref.h"
#include "engine/sound.h"

namespace engine {

// Plays sounds, any number at once. Components use an AudioSource.
class Audio : public Target {
 public:
  // One running sound; 0 is none.
  using Voice = int;

  ~Audio() override = default;
  // None when there is nothing to hear: no sound, no device, or all output is paused and the sound
  // would not go on for ever.
  virtual Voice Play(const Sound& sound, float volume, bool loop) = 0;
  virtual void Stop(Voice voice) = 0;
  virtual void SetVolume(Voice voice, float volume) = 0;
  virtual bool IsPlaying(Voice voice) = 0;

  // All output stands still; the player switched sound off.
  virtual void SetPaused(bool paused) = 0;
  // From 0 to 1, on top of each sound's own.
  virtual void SetMasterVolume(float volume) = 0;
};

}  // namespace engine
