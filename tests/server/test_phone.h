#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/crypto.h"
#include "server/clubs/clubs.h"
#include "server/server.h"
#include "tests/server/hand_clock.h"
#include "tests/support/temporary_data.h"
#include "wire/account/login.h"

namespace server {

// A player at a phone, who keeps what the server says.
struct TestPhone : Session {
  // The player of this device, or a new one.
  TestPhone(Server& server, const std::string& device) : Session(server) {
    server.Add(*this);
    join.deviceId = device;
    joined = true;
    Player* known = server.players.Find("", device);
    server.LogIn(*this, known ? *known : server.players.Add("", device));
  }
  TestPhone(Server& server, const std::string& device, Club& club,
            wire::ClubMemDesignation role = wire::ClubMemDesignation::MEMBER)
      : TestPhone(server, device) {
    Enter(server, club, *player, "");
    player->user.userClubData->designation = role;
  }
  ~TestPhone() override { server.Remove(*this); }

  void SendText(std::string_view json) override {
    wire::YRMessage head;
    wire::FromJson(json, head);
    if (head.RouterHeader != "hb") {
      heard.emplace_back(json);
    } else if (!isDeaf) {
      OnBeatAnswered();
    }
  }
  void Close() override {}

  template <class Payload>
  void Say(const char* router, const char* code, const Payload& payload) {
    heard.clear();
    wire::Message<Payload> message;
    message.RouterHeader = router;
    message.PayloadURI = code;
    message.Payload = payload;
    server.Receive(*this, engine::crypto::ToBase64(wire::ToJson(message)));
  }
  // Asks for something of their own, and gives the answer.
  template <class Answer, class Payload = wire::Text>
  Answer Ask(const char* code, const char* answerCode, const Payload& payload = {}) {
    Say("us", code, payload);
    auto answers = Heard<Answer>(answerCode);
    EXPECT_FALSE(answers.empty()) << code;
    return answers.empty() ? Answer() : answers.back();
  }
  wire::UserPayload Fetch() { return Ask<wire::UserPayload>("UG", "UG", wire::UserGet()); }

  // --- The club ---
  void Read(int offset = 0) {
    Say("ch", "FL", wire::FetchChats{.channelCode = player->Club(), .offset = offset});
  }
  void Write(wire::ClubChatMessage line) {
    Say("ch", "PM", wire::PostChat{.channelCode = player->Club(), .data = line});
  }

  // --- What came since the last message ---
  // The payload codes: "PMA CDMA". Who is online is told at any time.
  std::string Codes() const {
    std::string codes;
    for (const std::string& json : heard) {
      wire::YRMessage head;
      wire::FromJson(json, head);
      if (head.RouterHeader == "st") continue;
      codes += (codes.empty() ? "" : " ") + head.PayloadURI;
    }
    return codes;
  }
  // The payloads with this code.
  template <class Payload>
  std::vector<Payload> Heard(std::string_view code) const {
    std::vector<Payload> payloads;
    for (const std::string& json : heard) {
      wire::YRMessage head;
      wire::Message<Payload> message;
      if (!wire::FromJson(json, head) || head.PayloadURI != code) continue;
      if (!wire::FromJson(json, message)) continue;
      if constexpr (wire::Record<Payload>) {
        payloads.push_back(*message.Payload);
      } else {
        payloads.push_back(message.Payload);
      }
    }
    return payloads;
  }
  // New lines of the feed, with their numbers, and lines of pages.
  std::vector<std::string> Lines() const {
    std::vector<std::string> lines;
    for (const auto& line : Heard<wire::ClubChatMessage>("PMA")) {
      lines.push_back(std::to_string(line.Sequence) + " " + line.Text);
    }
    for (const auto& page : Heard<wire::FetchChatsAck>("FLA")) {
      for (const auto& each : page.list) lines.push_back(each->Text);
      if (page.error == "3") lines.push_back("end");
    }
    return lines;
  }

  std::vector<std::string> heard;
  bool isDeaf = false;  // answers no sign of life: all that it is told counts as lost
};

// A server whose time passes only when the test lets it.
struct TestServer {
  tests::TemporaryData data;
  tests::HandClock clock;
  Server server{clock, data.Folder()};
};

// With a club of players alone.
struct ClubServer : TestServer {
  Club& club = server.clubs.Add({.name = "ROOKS"});
};

}  // namespace server
