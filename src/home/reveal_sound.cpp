/*
 * Plays a fixed effect through the audio manager, or the audio source of the parent object.
 */
#include "home/reveal_sound.h"

#include "engine/audio_source.h"
#include "engine/component_type.h"
#include "engine/object.h"
#include "foundation/audio_manager.h"

namespace game {
namespace {

const Components<RevealSound> components;

}  // namespace

void RevealSound::PlayFound() { The<AudioManager>().PlayEffect("card_found"); }

void RevealSound::PlayAbove() {
  Object* above = Owner().Parent();
  // Without a parent, or a source on it, this stays silent.
  if (auto* source = above ? above->Get<AudioSource>() : nullptr) source->Play();
}

}  // namespace game
