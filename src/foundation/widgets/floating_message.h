#pragma once

#include "engine/animator.h"
#include "engine/binding.h"
#include "foundation/event_data.h"
#include "foundation/locale.h"

namespace game {

using namespace engine;

// A short message over a scene. It comes with the event "float-message", whose text is a tag.
class FloatingMessage : public Component {
 public:
  void PlayMessage(const std::string& tag);

  void OnCreated() override;

 private:
  Ref<Locale> message;
  // Its state "Play" brings the message in and out.
  Ref<Animator> anim;
  Ref<Object> container;

 public:
  static constexpr auto scene =
      Scene(Needs<&FloatingMessage::message>, Needs<&FloatingMessage::anim>,
            Needs<&FloatingMessage::container>);
};

}  // namespace game
