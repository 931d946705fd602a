#pragma once

#include <string>
#include <vector>

#include "engine/crypto.h"
#include "server/clubs.h"
#include "server/server.h"
#include "tests/server/hand_clock.h"
#include "tests/support/temporary_data.h"

namespace server {

// A player at a phone, who keeps what the server says.
struct ClubMember : Session {
  ClubMember(Server& server, const std::string& device) : Session(server) {
    server.Add(*this);
    joined = true;
    server.LogIn(*this, server.players.Add("", device));
  }
  ClubMember(Server& server, const std::string& device, Club& club,
             wire::ClubMemDesignation role = wire::ClubMemDesignation::MEMBER)
      : ClubMember(server, device) {
    Enter(server, club, *player, "");
    player->user.userClubData->designation = role;
  }
  ~ClubMember() override { server.Remove(*this); }

  void SendText(std::string_view json) override { heard.emplace_back(json); }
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
  void Read(int offset = 0) {
    Say("ch", "FL", wire::FetchChats{.channelCode = player->Club(), .offset = offset});
  }
  void Write(wire::ClubChatMessage line) {
    Say("ch", "PM", wire::PostChat{.channelCode = player->Club(), .data = line});
  }

  // The payload codes of what came since the last message: "PMA CDMA". Who is online is told at any
  // time.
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
};

// A server with a club of players alone.
struct ClubServer {
  tests::TemporaryData data;
  tests::HandClock clock;
  Server server{clock, data.Folder()};
  Club& club = server.clubs.Add({.name = "ROOKS"});
};

}  // namespace server
