#pragma once

#include <gtest/gtest.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <string>
#include <vector>

#include "engine/crypto.h"
#include "wire/account/login.h"
#include "wire/account/user_payload.h"
#include "wire/json.h"

namespace tests {

// Somebody else at the same server, who says what the test wants. Waits for answers without a
// screen.
class OtherWindow {
 public:
  OtherWindow(int port, const std::string& fbid) {
    stream_.next_layer().connect({boost::asio::ip::address_v4::loopback(), uint16_t(port)});
    stream_.handshake("localhost", "/");
    Say("jo", "", wire::RouterJoin{.userId = "", .deviceId = fbid, .fbid = fbid});
    Say("us", "UG", wire::UserGet{.name = fbid, .fbDeviceLogin = true});
    me = Hear<wire::UserPayload>("UG");
  }

  template <class Payload>
  void Say(const char* router, const char* code, const Payload& payload, int sequence = 0) {
    wire::Message<Payload> message;
    message.RouterHeader = router;
    message.PayloadURI = code;
    message.Sequence = sequence;
    message.Payload = payload;
    stream_.write(boost::asio::buffer(engine::crypto::ToBase64(wire::ToJson(message))));
  }
  // The next message with this code; the others before it are lost.
  template <class Payload>
  Payload Hear(std::string_view code) {
    while (true) {
      boost::beast::flat_buffer frame;
      stream_.read(frame);
      auto json = engine::crypto::FromBase64(
          {static_cast<const char*>(frame.cdata().data()), frame.cdata().size()});
      wire::YRMessage head;
      wire::Message<Payload> message;
      if (!json || !wire::FromJson(*json, head) || head.PayloadURI != code) continue;
      EXPECT_TRUE(wire::FromJson(*json, message)) << *json;
      if constexpr (wire::Record<Payload>) {
        return message.Payload ? *message.Payload : Payload();
      } else {
        return message.Payload;
      }
    }
  }

  wire::UserPayload me;

 private:
  boost::asio::io_context context_;
  boost::beast::websocket::stream<boost::asio::ip::tcp::socket> stream_{context_};
};

}  // namespace tests
