#pragma once

#include "foundation/awaited.h"
#include "foundation/widgets/spinner.h"

namespace game {

// Turns a picture while an answer of the server is awaited. Show it when the question is sent:
//
//   <Image id="spinner" sprite="ui/spinner" size="90 90"><add:Waiting/></Image>
//
// If the connection breaks before the answer, its screen begins anew as soon as the player has been
// fetched (renew_screens.h), and so asks again. The object is switched off then: it must be the one
// that the screen switches on for each question. Whoever waits for something else takes a Spinner.
class Waiting : public Spinner {
 public:
  Waiting() { speed = 360; }

  void OnEnabled() override;
  void OnUpdate() override;

  // The answer will never come.
  bool IsLost() const { return answer_.IsLost(); }

 private:
  Awaited answer_;
  float patience = 0;  // seconds until it is seen
  float waited_ = 0;

 public:
  static constexpr auto scene = Scene(Extends<Spinner>, Setting<&Waiting::patience>);
};

}  // namespace game
