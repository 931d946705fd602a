/*
 * Keeps the container hidden until an event brings a tag, then shows it, sets the text and plays
 * the animation. Nothing here hides the container again.
 */
#include "foundation/widgets/floating_message.h"

#include "engine/component_type.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<FloatingMessage> components;

}  // namespace

void FloatingMessage::OnCreated() {
  container->SetActive(false);
  ListenWhileShown("float-message", this, &FloatingMessage::PlayMessage);
}

void FloatingMessage::PlayMessage(const std::string& tag) {
  container->SetActive(true);
  message->SetLocaleText(tag);
  anim->Play("Play");
}

}  // namespace game
