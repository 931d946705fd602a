/*
 * Plays voices on SDL_mixer's channels and keeps one record for each channel number. Play opens
 * the device on first use; it decodes WAV data at once and sends packed data to a worker, with the
 * voice in a waiting list until the answer comes. A voice may thus be in either place, so
 * stopping, volume and queries look in both. The game's own pause and the background state are
 * kept apart, and either one silences everything.
 */
#include "engine/mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>

#include "engine/phone/answer.h"
#include "engine/world.h"

namespace engine {
namespace {

constexpr int kChannels = 32;

std::shared_ptr<void> Decode(const SoundData& sound) {
  SDL_RWops* stream = SDL_RWFromConstMem(sound.bytes.data(), static_cast<int>(sound.bytes.size()));
  // The zero leaves the stream open, so it is closed below. The deleter travels with the pointer,
  // which lets sounds hold the chunk as plain void.
  std::shared_ptr<void> decoded(Mix_LoadWAV_RW(stream, 0),
                                [](void* chunk) { Mix_FreeChunk(static_cast<Mix_Chunk*>(chunk)); });
  SDL_RWclose(stream);
  return decoded;
}

bool IsPacked(const SoundData& sound) { return !sound.bytes.starts_with("RIFF"); }

}  // namespace

Mixer::Mixer() {
  World::Current()->paused.Listen(*this, [this](bool inBackground) {
    inBackground_ = inBackground;
    ApplyPause();
  });
}

Mixer::~Mixer() {
  // Decoding converts to the format of the open device, so the worker has to finish before that is
  // closed.
  unpacker_.Wait();
  if (device_ != Device::kOpen) return;
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Mixer::Open() {
  if (device_ == Device::kUnknown) {
    // Set before trying, so a failure is final and later sounds do not try the device again.
    device_ = Device::kMissing;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
      // The same format on every device, so that decoded sounds stay good.
      if (Mix_OpenAudioDevice(44100, MIX_DEFAULT_FORMAT, 2, 1024, nullptr, 0) == 0) {
        device_ = Device::kOpen;
        // SDL_mixer says how many channels it really has; with that size every channel number it
        // returns is a valid index.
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
  // Voices count from 1, because 0 tells the caller that nothing plays.
  Channel wanted{++lastVoice_, volume, sound, loop};
  if (sound->decoded || !IsPacked(*sound)) {
    if (!sound->decoded) sound->decoded = Decode(*sound);
    return Start(wanted) ? wanted.voice : 0;
  }
  waiting_.push_back(wanted);
  Answer<std::shared_ptr<void>> ready(*this, [this, wanted](const std::shared_ptr<void>& decoded) {
    // Another voice may play it by now.
    if (!wanted.sound->decoded) wanted.sound->decoded = decoded;
    StartWaiting(wanted.voice);
  });
  unpacker_.Run([sound, ready] {
    ready(Decode(*sound));
    SDL_TLSCleanup();  // it keeps errors for each thread
  });
  // Returned before it is known whether the data can be decoded. If it cannot, the voice leaves
  // the waiting list without a channel and counts as over.
  return wanted.voice;
}

// Unless it was stopped meanwhile.
void Mixer::StartWaiting(Voice voice) {
  auto waiting = std::ranges::find(waiting_, voice, &Channel::voice);
  if (waiting == waiting_.end()) return;
  Channel wanted = *waiting;
  waiting_.erase(waiting);
  // The pause may have begun during the unpacking; a sound that plays once is then dropped, just
  // as in Play.
  if (!IsStill() || wanted.loop) Start(wanted);
}

bool Mixer::Start(Channel wanted) {
  auto* chunk = static_cast<Mix_Chunk*>(wanted.sound->decoded.get());
  // The first -1 asks for any free channel; the last argument is -1 for an endless loop and 0 for
  // a single run.
  int channel = chunk ? Mix_PlayChannel(-1, chunk, wanted.loop ? -1 : 0) : -1;
  if (channel < 0) return false;
  // Replaces the record of the channel's last voice, whose sound was held until now.
  channels_[static_cast<size_t>(channel)] = std::move(wanted);
  ApplyVolume(channel);
  // Pausing all channels reaches only those that play at that moment, so a loop started later
  // needs its own pause.
  if (IsStill()) Mix_Pause(channel);
  return true;
}

int Mixer::Find(Voice voice) const {
  if (!voice) return -1;
  for (size_t i = 0; i < channels_.size(); ++i) {
    int channel = static_cast<int>(i);
    // Records stay after their sound has ended, so the mixer has the last word. A paused channel
    // still counts as playing.
    if (channels_[i].voice == voice) return Mix_Playing(channel) ? channel : -1;
  }
  return -1;
}

void Mixer::Stop(Voice voice) {
  std::erase_if(waiting_, [voice](const Channel& waiting) { return waiting.voice == voice; });
  if (int channel = Find(voice); channel >= 0) Mix_HaltChannel(channel);
}

void Mixer::SetVolume(Voice voice, float volume) {
  for (Channel& waiting : waiting_) {
    if (waiting.voice == voice) waiting.volume = volume;
  }
  int channel = Find(voice);
  if (channel < 0) return;
  channels_[static_cast<size_t>(channel)].volume = volume;
  ApplyVolume(channel);
}

void Mixer::ApplyVolume(int channel) {
  float volume = channels_[static_cast<size_t>(channel)].volume * masterVolume_;
  // SDL_mixer's full volume is 128: a voice at 0.5 under a master volume of 0.5 gets 32.
  Mix_Volume(channel, static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)));
}

bool Mixer::IsPlaying(Voice voice) {
  return Find(voice) >= 0 || std::ranges::find(waiting_, voice, &Channel::voice) != waiting_.end();
}

void Mixer::SetPaused(bool paused) {
  paused_ = paused;
  ApplyPause();
}

void Mixer::ApplyPause() {
  // Before the device is open there is nothing to pause; Start looks at the state itself.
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
