#pragma once

#include <string>
#include <vector>

#include "engine/audio.h"
#include "engine/binding.h"
#include "engine/component.h"

namespace engine {

// An object that makes sounds. It falls silent when it is hidden.
class AudioSource : public Component {
 public:
  // Its own sound from its beginning, again and again where the layout says so.
  void Play();
  // Another sound, over those that it plays already.
  void PlayOnce(const Sound& sound);
  // Everything that it plays.
  void Stop();
  bool IsPlaying() const;

  // From 0 to 1, also for what it plays already.
  void SetVolume(float newVolume);

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Keep(Audio::Voice voice);

  Sound sound;
  float volume = 1;
  bool loop = false;
  // Plays when it is shown.
  bool autoplay = false;
  std::vector<Audio::Voice> voices_;
  Audio::Voice own_ = 0;

 public:
  static constexpr auto scene = Scene(Setting<&AudioSource::sound>, Setting<&AudioSource::volume>,
                                      Setting<&AudioSource::loop>, Setting<&AudioSource::autoplay>,
                                      Tap<&AudioSource::Play>, Tap<&AudioSource::Stop>);
};

}  // namespace engine
