#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <string_view>

#include "wire/account/user_payload.h"
#include "wire/json.h"

namespace tests {

// Somebody else at the same server, who says what the test wants. Waits for answers without a
// screen.
class OtherWindow {
 public:
  OtherWindow(int port, const std::string& fbid);
  ~OtherWindow();

  template <class Payload>
  void Say(const char* router, const char* code, const Payload& payload, int sequence = 0) {
    wire::Message<Payload> message;
    message.RouterHeader = router;
    message.PayloadURI = code;
    message.Sequence = sequence;
    message.Payload = payload;
    Write(wire::ToJson(message));
  }
  // The next message with this code; the others before it are lost.
  template <class Payload>
  Payload Hear(std::string_view code) {
    while (true) {
      std::string json = Read();
      wire::YRMessage head;
      wire::Message<Payload> message;
      if (!wire::FromJson(json, head) || head.PayloadURI != code) continue;
      EXPECT_TRUE(wire::FromJson(json, message)) << json;
      if constexpr (wire::Record<Payload>) {
        return message.Payload ? *message.Payload : Payload();
      } else {
        return message.Payload;
      }
    }
  }

  wire::UserPayload me;

 private:
  void Write(std::string_view json);
  std::string Read();

  struct Line;
  std::unique_ptr<Line> line_;
};

}  // namespace tests
