#pragma once

#include <vector>

#include "engine/audio.h"
#include "engine/worker.h"

struct Mix_Chunk;

namespace engine {

// Plays sounds on the device's speakers. It opens them with the first sound; without any, the game
// is silent. One that is packed begins a moment later when it is played for the first time: a frame
// has no time to unpack it.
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
  // What one of the mixer's channels plays.
  struct Channel {
    Voice voice = 0;
    float volume = 1;
    // Must not be freed while it is heard.
    Sound sound;
    bool loop = false;
  };

  bool Open();
  bool Start(Channel wanted);
  void StartWaiting(Voice voice);
  bool IsStill() const { return paused_ || inBackground_; }
  void ApplyPause();
  // -1 when the voice is over.
  int Find(Voice voice) const;
  void ApplyVolume(int channel);

  enum class Device { kUnknown, kOpen, kMissing };
  Device device_ = Device::kUnknown;
  std::vector<Channel> channels_;
  std::vector<Channel> waiting_;  // for their sounds to be unpacked
  Worker unpacker_;
  Voice lastVoice_ = 0;
  float masterVolume_ = 1;
  bool paused_ = false;
  bool inBackground_ = false;
};

}  // namespace engine
