#pragma once

#include <vector>

#include "engine/audio.h"

struct Mix_Chunk;

namespace engine {

// Plays sounds on the device's speakers. It opens them with the first sound; without any, the game
// is silent.
class Mixer final : public Audio {
 public:
  Mixer();
  ~Mixer() override;

  Voice Play(const Sound& sound, float volume, bool loop) override;
  void Stop(Voice voice) override;
  void SetVolume(Voice voice, float volume) override;
  bool IsPlaying(Voice voice) override;
  void SetPaused(bool paused) override;
  void SetMasterVolume(float volume) override;

 private:
  // One of the mixer's channels.
  struct Channel {
    Voice voice = 0;
    float volume = 1;
    // Must not be freed while it is heard.
    Sound sound;
  };

  bool Open();
  bool IsStill() const { return paused_ || inBackground_; }
  void ApplyPause();
  // -1 when the voice is over.
  int Find(Voice voice) const;
  void ApplyVolume(int channel);

  enum class Device { kUnknown, kOpen, kMissing };
  Device device_ = Device::kUnknown;
  std::vector<Channel> channels_;
  Voice lastVoice_ = 0;
  float masterVolume_ = 1;
  bool paused_ = false;
  bool inBackground_ = false;
};

}  // namespace engine
