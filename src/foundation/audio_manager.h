#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/sound.h"
#include "foundation/singleton.h"

namespace engine {
class AudioSource;
}

namespace game {

// Plays the sounds of assets/sounds by name. Whether the player wants any is not its business:
// sound that is switched off pauses all output.
class AudioManager : public Singleton<AudioManager> {
 public:
  void OnCreated() override;

  // Over what is playing already, which takes the new volume too. A missing sound is silent. The
  // same sound twice at once would only be louder, up to distortion: it starts once.
  void PlayEffect(std::string_view clipName, float volume = 1);
  Sound GetAudioClip(std::string_view clipName);
  // Cuts off every effect.
  void StopEffect();

 private:
  struct Clip {
    Sound sound;
    // In game time.
    double lastStart = -1;
  };
  Clip& Find(std::string_view clipName);

  Ref<AudioSource> audioSource_;
  std::unordered_map<std::string, Clip> clips_;
};

inline void PlaySound(std::string_view clipName, float volume = 1) {
  The<AudioManager>().PlayEffect(clipName, volume);
}
// The sound of a button.
inline void Click() { PlaySound("click"); }

}  // namespace game
