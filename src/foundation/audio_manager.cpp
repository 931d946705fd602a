/*
 * Plays short sounds by name through one audio source on a child object, and keeps for each name
 * the sound that was found and the time it last started.
 */
#include "foundation/audio_manager.h"

#include "engine/audio_source.h"
#include "engine/world.h"
#include "foundation/singleton_steps.h"

namespace game {

template class Singleton<AudioManager>;

namespace {

constexpr double kSecondsBetweenStarts = 0.05;

}  // namespace

void AudioManager::OnCreated() {
  Singleton::OnCreated();
  audioSource_ = Owner().AddChild("AudioSource").Add<AudioSource>();
}

void AudioManager::PlayEffect(std::string_view clipName, float volume) {
  Clip& clip = Find(clipName);
  if (!audioSource_ || !clip.sound) return;
  audioSource_->SetVolume(volume);
  double now = World::Current()->Now();
  // After a start at 10.00 a request at 10.03 is dropped and one at 10.06 plays. A dropped request
  // doesn't move lastStart, so a steady stream of them can't silence the sound.
  if (clip.lastStart >= 0 && now - clip.lastStart < kSecondsBetweenStarts) return;
  clip.lastStart = now;
  audioSource_->PlayOnce(clip.sound);
}

Sound AudioManager::GetAudioClip(std::string_view clipName) { return Find(clipName).sound; }

AudioManager::Clip& AudioManager::Find(std::string_view clipName) {
  auto [clip, isNew] = clips_.try_emplace(std::string(clipName));
  // A name without a sound is kept as well, so it isn't searched for again.
  if (isNew) clip->second.sound = FindSound(clipName);
  return clip->second;
}

void AudioManager::StopEffect() {
  if (audioSource_) audioSource_->Stop();
}

}  // namespace game
