/*
 * Talks to a game server over a blocking websocket, with no game around it. Messages go both ways
 * as JSON in Base64. The constructor joins, asks for the user and keeps the answer in me.
 */
#include "tests/support/game/other_window.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>

#include "engine/crypto.h"
#include "wire/account/login.h"

namespace tests {

struct OtherWindow::Line {
  // The stream is built on the context, so the context has to be declared first and is destroyed
  // last.
  boost::asio::io_context context;
  boost::beast::websocket::stream<boost::asio::ip::tcp::socket, false> stream{context};
};

OtherWindow::OtherWindow(int port, const std::string& fbid) : line_(std::make_unique<Line>()) {
  line_->stream.next_layer().connect({boost::asio::ip::address_v4::loopback(), uint16_t(port)});
  line_->stream.handshake("localhost", "/");
  Say("jo", "", wire::RouterJoin{.userId = "", .deviceId = fbid, .fbid = fbid});
  Say("us", "UG", wire::UserGet{.name = fbid, .fbDeviceLogin = true});
  me = Hear<wire::UserPayload>("UG");
}

// Defined here because the unique_ptr needs the complete Line to delete it.
OtherWindow::~OtherWindow() = default;

void OtherWindow::Write(std::string_view json) {
  line_->stream.write(boost::asio::buffer(engine::crypto::ToBase64(json)));
}

std::string OtherWindow::Read() {
  boost::beast::flat_buffer frame;
  line_->stream.read(frame);
  std::string json = engine::crypto::FromBase64(
                         {static_cast<const char*>(frame.cdata().data()), frame.cdata().size()})
                         .value_or("");
  wire::YRMessage head;
  // Heartbeats are answered only while somebody reads, that is, during a call of Hear.
  if (wire::FromJson(json, head) && head.RouterHeader == "hb") {
    head.RouterHeader = "ha";
    Write(wire::ToJson(head));
  }
  return json;
}

}  // namespace tests
