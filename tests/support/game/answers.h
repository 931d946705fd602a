#pragma once

#include <gmock/gmock.h>

#include <map>
#include <ostream>
#include <string>
#include <string_view>

#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "tests/support/game/player.h"

namespace game {

// All that an answer of the server brings about, as text.
struct Outcome {
  std::string player;  // every field of the player that has changed: "gold 12000>100, gems 340>20"
  std::string events;  // in order, with what they carry: "hud-update, profile(user-9)"
  std::string sent;    // payload codes: "CPR, CMDR"
  std::string queued;  // types of popups that wait for the lobby: "9"

  bool operator==(const Outcome&) const = default;
  friend std::ostream& operator<<(std::ostream& out, const Outcome& o) {
    return out << "\n  player: " << o.player << "\n  events: " << o.events
               << "\n  sent:   " << o.sent << "\n  queued: " << o.queued << "\n";
  }
};

// Tells the game an answer, and says what came of it. What is not named has not changed.
//
//   EXPECT_EQ(After("USA", wire::UseSpinAck{.coins = 100, .gems = 20}),
//             (Outcome{.player = "gold 12000>100, gems 340>20, spins 2>1", .events =
//             "hud-update"}));
class AnswersTest : public LoggedIn {
 protected:
  template <class Payload>
  Outcome After(std::string_view code, const Payload& payload) {
    Begin();
    Answer(code, payload);
    return Finish();
  }
  // The message as text.
  Outcome AfterText(std::string_view code, std::string_view json) {
    Begin();
    users.OnMessage(code, json);
    return Finish();
  }
  // Whether the last answer has told the player this.
  bool Says(std::string_view tag) {
    return game.Shows(LocaleManager::Instance()->GetLocaleString(tag));
  }
  // Everything that it has told them.
  std::vector<std::string> Messages() { return game.Texts(); }
  // The last answer ended early, because something was missing.
  bool gaveUp = false;

 private:
  using Fields = std::map<std::string, std::string>;
  Fields Describe();
  void OnEvent(std::string_view event, const EventData* data) override;
  void Begin();
  Outcome Finish();

  Fields before_;
  std::string events_;
};

}  // namespace game
