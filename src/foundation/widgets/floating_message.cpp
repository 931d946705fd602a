#include "foundation/widgets/floating_message.h"

#include "engine/component_type.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<FloatingMessage> components;

}  // namespace

void FloatingMessage::OnCreated() { container->SetActive(false); }

void FloatingMessage::OnEnabled() { Listen("float-message", this, &FloatingMessage::PlayMessage); }

void FloatingMessage::OnDisabled() {
  StopListening("float-message", this, &FloatingMessage::PlayMessage);
}

void FloatingMessage::PlayMessage(const EventData* data) {
  auto* tag = PayloadOf<EventDataStr>(data);
  if (!tag) return;
  container->SetActive(true);
  message->SetLocaleText(tag->value);
  anim->Play("Play");
}

}  // namespace game
