#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/waitlist_manager.h"
#include "net/network.h"
#include "tests/support/game/game_fixture.h"
#include "wire/account/user_payload.h"
#include "wire/json.h"

namespace game {

// What the server tells about a player who has something of everything.
wire::UserPayload RichPayload();

// A lobby with a player who is logged in, and a server that this test plays.
//
//   player.gems = 5;
//   Answer("USA", wire::UseSpinAck{.gems = 20});
//   EXPECT_EQ(player.gems, 20);
//   EXPECT_EQ(Raised(), "hud-update, spin-count-update");   // those that Hear named before
//   EXPECT_EQ(Sent<wire::CollectMultipleDiceReward>("CMDR").Type, 1);
class LoggedIn : public GameFixture {
 protected:
  LoggedIn();
  explicit LoggedIn(const wire::UserPayload& payload);
  ~LoggedIn() override;

  void LogIn(const wire::UserPayload& payload);
  UserData& Me() { return *users.userData; }

  // --- The server ---
  template <class Payload>
  void Answer(std::string_view code, const Payload& payload) {
    if constexpr (requires { payload.Payload; }) {
      users.OnMessage(code, wire::ToJson(payload));
    } else {
      wire::Message<Payload> message;
      message.RouterHeader = "us";
      message.PayloadURI = code;
      message.Payload = payload;
      users.OnMessage(code, wire::ToJson(message));
    }
  }
  // The payload codes of all messages that the game has sent, in order: "CPR, CMDR".
  std::string SentCodes();
  // The payload of the last message with this code.
  template <class Payload>
  Payload Sent(std::string_view code) {
    for (size_t i = sent.size(); i-- > 0;) {
      wire::Message<Payload> message;
      if (!wire::FromJson(sent[i], message) || message.PayloadURI != code) continue;
      if constexpr (wire::Record<Payload>) {
        return message.Payload ? *message.Payload : Payload();
      } else {
        return message.Payload;
      }
    }
    ADD_FAILURE() << "no " << code << " was sent";
    return {};
  }

  // --- The bus ---
  using Listener = std::function<void(const EventData*)>;
  // From here on Raised tells about these events. A listener reads what they carry.
  void Hear(std::initializer_list<const char*> events);
  void Listen(const char* event, Listener listener) { listeners_[event] = std::move(listener); }
  // The events since the last call, in order, separated by ", ".
  std::string Raised() { return std::exchange(raised_, {}); }
  // Any event.
  virtual void OnEvent(std::string_view event, const EventData* data);

  // --- Popups ---
  int Waiting(WaitlistType type) { return WaitlistManager::Instance()->GetCountByType(type); }

  UserManager& users = *UserManager::Instance();
  std::vector<std::string> sent;

 private:
  std::map<std::string, Listener, std::less<>> listeners_;
  std::string raised_;
};

}  // namespace game
