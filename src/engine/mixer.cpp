#include "engine/mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>

#include "engine/world.h"

namespace engine {
namespace {

constexpr int kChannels = 32;

Mix_Chunk* Decode(const SoundData& sound) {
  if (!sound.decoded) {
    SDL_RWops* stream =
        SDL_RWFromConstMem(sound.bytes.data(), static_cast<int>(sound.bytes.size()));
    sound.decoded = std::shared_ptr<void>(Mix_LoadWAV_RW(stream, 0), [](void* chunk) {
      Mix_FreeChunk(static_cast<Mix_Chunk*>(chunk));
    });
    SDL_RWclose(stream);
  }
  return static_cast<Mix_Chunk*>(sound.decoded.get());
}

}  // namespace

Mixer::Mixer() {
  World::Current()->paused.Listen(*this, [this](bool inBackground) {
    inBackground_ = inBackground;
    ApplyPause();
  });
}

Mixer::~Mixer() {
  if (device_ != Device::kOpen) return;
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Mixer::Open() {
  if (device_ == Device::kUnknown) {
    device_ = Device::kMissing;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
      // The same format on every device, so that decoded sounds stay good.
      if (Mix_OpenAudioDevice(44100, MIX_DEFAULT_FORMAT, 2, 1024, nullptr, 0) == 0) {
        device_ = Device::kOpen;
        channels_.resize(static_cast<size_t>(Mix_AllocateChannels(kChannels)));
      } else {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
      }
    }
  }
  return device_ == Device::kOpen;
}

Audio::Voice Mixer::Play(const Sound& sound, float volume, bool loop) {
  // What is over before anybody can hear it is not kept for later.
  if (!sound || (IsStill() && !loop) || !Open()) return 0;
  Mix_Chunk* chunk = Decode(*sound);
  int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
  if (channel < 0) return 0;
  channels_[static_cast<size_t>(channel)] = {++lastVoice_, volume, sound};
  ApplyVolume(channel);
  if (IsStill()) Mix_Pause(channel);
  return lastVoice_;
}

int Mixer::Find(Voice voice) const {
  if (!voice) return -1;
  for (size_t i = 0; i < channels_.size(); ++i) {
    int channel = static_cast<int>(i);
    if (channels_[i].voice == voice) return Mix_Playing(channel) ? channel : -1;
  }
  return -1;
}

void Mixer::Stop(Voice voice) {
  if (int channel = Find(voice); channel >= 0) Mix_HaltChannel(channel);
}

void Mixer::SetVolume(Voice voice, float volume) {
  int channel = Find(voice);
  if (channel < 0) return;
  channels_[static_cast<size_t>(channel)].volume = volume;
  ApplyVolume(channel);
}

void Mixer::ApplyVolume(int channel) {
  float volume = channels_[static_cast<size_t>(channel)].volume * masterVolume_;
  Mix_Volume(channel, static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)));
}

bool Mixer::IsPlaying(Voice voice) { return Find(voice) >= 0; }

void Mixer::SetPaused(bool paused) {
  paused_ = paused;
  ApplyPause();
}

void Mixer::ApplyPause() {
  if (device_ != Device::kOpen) return;
  if (IsStill()) {
    Mix_Pause(-1);
  } else {
    Mix_Resume(-1);
  }
}

void Mixer::SetMasterVolume(float volume) {
  masterVolume_ = std::clamp(volume, 0.0f, 1.0f);
  for (size_t i = 0; i < channels_.size(); ++i) ApplyVolume(static_cast<int>(i));
}

}  // namespace engine
