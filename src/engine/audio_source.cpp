/*
 * Plays sounds through the phone's audio output and remembers the voices it started, so that
 * stopping and volume reach all of them. Nothing starts unless the component is running.
 */
#include "engine/audio_source.h"

#include <algorithm>

#include "engine/phone.h"
#include "engine/world.h"

namespace engine {
namespace {

Audio& Output() { return *ThePhone().audio; }

}  // namespace

void AudioSource::Play() {
  if (!IsRunning()) return;
  // Only the last run of its own sound ends; those from PlayOnce go on.
  Output().Stop(own_);
  own_ = Output().Play(sound, volume, loop);
  Keep(own_);
}

void AudioSource::PlayOnce(const Sound& other) {
  if (IsRunning()) Keep(Output().Play(other, volume, false));
}

void AudioSource::Keep(Audio::Voice voice) {
  // Finished voices are dropped whenever a sound is started, which keeps the list short.
  std::erase_if(voices_, [](Audio::Voice old) { return !Output().IsPlaying(old); });
  if (voice) voices_.push_back(voice);
  SetVolume(volume);
}

void AudioSource::Stop() {
  for (Audio::Voice voice : voices_) Output().Stop(voice);
  voices_.clear();
}

bool AudioSource::IsPlaying() const {
  return std::ranges::any_of(voices_, [](Audio::Voice voice) { return Output().IsPlaying(voice); });
}

void AudioSource::SetVolume(float newVolume) {
  volume = std::clamp(newVolume, 0.0f, 1.0f);
  for (Audio::Voice voice : voices_) Output().SetVolume(voice, volume);
}

void AudioSource::OnEnabled() {
  if (autoplay) Play();
}

void AudioSource::OnDisabled() { Stop(); }

}  // namespace engine
