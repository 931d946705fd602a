#include "server/club_chat.h"

#include <gmock/gmock.h>

#include "engine/crypto.h"
#include "server/server.h"
#include "tests/server/hand_clock.h"
#include "tests/support/temporary_data.h"

namespace server {
namespace {

using testing::ElementsAre;

// A member at a phone.
struct Member : Session {
  Member(Server& server, const std::string& device, const wire::Text& club) : Session(server) {
    Player& me = server.players.Add("", device);
    me.user.userClubData = wire::UserClubData{.clubCode = club};
    server.Add(*this);
    joined = true;
    server.LogIn(*this, me);
  }
  void SendText(std::string_view json) override {
    wire::PostChatMessageAck line;
    wire::FetchChatsMessageAck page;
    wire::YRMessage head;
    wire::FromJson(json, head);
    if (head.PayloadURI == "PMA" && wire::FromJson(json, line)) {
      lines.push_back(std::to_string(line.Payload->Sequence) + " " + line.Payload->Text);
    } else if (head.PayloadURI == "FLA" && wire::FromJson(json, page)) {
      for (const auto& each : page.Payload->list) lines.push_back(each->Text);
      if (page.Payload->error == "3") lines.push_back("end");
    }
  }
  void Close() override {}

  template <class Payload>
  std::vector<std::string> Say(const char* router, const char* code, const Payload& payload) {
    lines.clear();
    wire::Message<Payload> message;
    message.RouterHeader = router;
    message.PayloadURI = code;
    message.Payload = payload;
    server.Receive(*this, engine::crypto::ToBase64(wire::ToJson(message)));
    return lines;
  }
  auto Read(int offset) {
    return Say("ch", "FL", wire::FetchChats{.channelCode = player->Club(), .offset = offset});
  }
  auto Write(const char* text, wire::ChatMessageType type = wire::ChatMessageType::Text) {
    wire::ClubChatMessage line{.type = type, .Text = text, .expiry = "9999999999"};
    return Say("ch", "PM", wire::PostChat{.channelCode = player->Club(), .data = line});
  }
  std::vector<std::string> lines;
};

TEST(ClubChat, ReachesTheClubInOrder) {
  tests::TemporaryData data;
  tests::HandClock clock;
  Server server(clock, data.Folder());
  Member leader(server, "one", "club"), other(server, "two", "club"), stranger(server, "3", "x");
  leader.player->club = wire::ClubData{.clubCode = "club"};

  EXPECT_THAT(leader.Read(0), ElementsAre("end"));
  EXPECT_THAT(leader.Write("first"), ElementsAre("1 first")) << "which confirms it";
  EXPECT_THAT(other.lines, ElementsAre()) << "the feed was not opened";
  EXPECT_THAT(other.Read(0), ElementsAre("first", "end"));
  EXPECT_THAT(other.Write("second"), ElementsAre("1 second"));
  EXPECT_THAT(leader.lines, ElementsAre("1 first", "2 second"));
  other.Write("a wish", wire::ChatMessageType::RequestGem);
  EXPECT_THAT(other.Write("false news", wire::ChatMessageType::Info), ElementsAre());
  EXPECT_THAT(stranger.Write("hello"), ElementsAre());
  EXPECT_THAT(leader.Read(0), ElementsAre("a wish", "second", "first", "end"));
  EXPECT_THAT(leader.Read(1), ElementsAre("first", "end")) << "what the client has not got yet";

  CountDonation(server, *leader.player, *other.player, wire::ChatMessageType::RequestGem, 1);
  EXPECT_EQ(leader.player->clubLines[2].count, 1);
  for (int i = 0; i < 400; ++i) other.Write("more");
  EXPECT_EQ(leader.Read(0).size(), 30u);
  EXPECT_EQ(leader.player->clubLines.size(), 300u);
}

}  // namespace
}  // namespace server
