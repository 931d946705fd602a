#include "foundation/audio_manager.h"

#include "engine/audio_source.h"

namespace game {

void AudioManager::OnCreated() {
  Singleton::OnCreated();
  audioSource_ = Owner().AddChild("AudioSource").Add<AudioSource>();
}

void AudioManager::PlayEffect(std::string_view clipName, float volume) {
  Sound sound = GetAudioClip(clipName);
  if (!audioSource_ || !sound) return;
  audioSource_->SetVolume(volume);
  audioSource_->PlayOnce(sound);
}

Sound AudioManager::GetAudioClip(std::string_view clipName) {
  auto [clip, isNew] = clips_.try_emplace(std::string(clipName));
  if (isNew) clip->second = FindSound(clipName);
  return clip->second;
}

void AudioManager::StopEffect() {
  if (audioSource_) audioSource_->Stop();
}

}  // namespace game
