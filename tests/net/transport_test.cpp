/*
 * Drives the WebSocket manager without a network. The fixture replaces the manager's socket
 * factory, so each connection attempt becomes a FakeSocket in a list, and the test plays the
 * server on it: it opens the socket, lets it fail or makes it say JSON. Time is the game's own
 * clock, which lets the waits and limits be checked to the frame. ReconnectHandler writes each
 * lost attempt into one string, with its kind and number, and the tests compare that string as a
 * whole.
 */
#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/crypto.h"
#include "engine/phone.h"
#include "engine/preferences.h"
#include "engine/settings.h"
#include "net/network.h"
#include "net/network_manager_web_socket.h"
#include "tests/support/harness.h"
#include "wire/account/login.h"

namespace game {
namespace {

// A socket whose other end is the test.
struct FakeSocket : ServerSocket {
  FakeSocket(std::string address, Listener& listener)
      : address(std::move(address)), listener(listener) {}

  // Nothing happens until the test calls Accept() or Fail(), so an attempt can stay undecided for
  // as long as a test wants.
  void Open() override {}
  bool IsOpen() const override { return isOpen; }
  void Send(std::string_view text) override {
    // Kept decoded, so that tests compare plain JSON; a text that is not Base64 throws here.
    sent.push_back(engine::crypto::FromBase64(text).value());
  }
  void Close() override {
    // Remembered apart from isOpen, which is also false for a socket that never opened.
    isClosed = true;
    isOpen = false;
  }

  void Accept() {
    // Set before the listener hears of it, since the manager sends its join from within that call.
    isOpen = true;
    listener.OnSocketOpened(*this);
  }
  void Fail() { listener.OnSocketFailed(*this); }
  void Say(const std::string& json) {
    listener.OnSocketText(*this, engine::crypto::ToBase64(json));
  }

  const std::string address;
  Listener& listener;
  std::vector<std::string> sent;
  bool isOpen = false;
  bool isClosed = false;
};

constexpr char kHeartbeat[] = R"({"RH":"hb"})";
constexpr char kLetIn[] = R"({"RH":"ja","PY":null})";
constexpr char kKicked[] = R"({"RH":"cr"})";

class TransportTest : public testing::Test, public engine::Target {
 protected:
  TransportTest() {
    // Sums of it are exact.
    game.frame = 1.0f / 16;
    Network::ReconnectHandler.Set(this, &TransportTest::OnReconnect);
    manager.makeSocket = [this](const std::string& address, ServerSocket::Listener& listener) {
      // The list shares ownership, so a test can still let an old socket speak after the manager
      // has given it up.
      made.push_back(std::make_shared<FakeSocket>(address, listener));
      return made.back();
    };
    game.Run();
  }
  static tests::Harness& Start(tests::Harness& game) {
    // A host with empty ports, from which the manager falls back on 80 and 443, as the addresses
    // in the tests show.
    settings::Set("server_host", "example.org");
    settings::Set("server_port", "");
    settings::Set("server_alt_port", "");
    return game;
  }
  ~TransportTest() override { settings::Set("server_host", ""); }

  void OnReconnect(bool hbMissed, int attempt) {
    reconnects += (hbMissed ? "silent " : "failed ") + std::to_string(attempt) + ", ";
  }
  FakeSocket& Last() { return *made.back(); }
  // Lets the last socket in.
  void Join() {
    Last().Accept();
    Last().Say(kLetIn);
  }
  // The time until the next socket is made.
  double UntilNext() {
    size_t before = made.size();
    double start = game.world.Now();
    // Stops after 60 seconds if no socket is made, so a missing attempt shows up as a wrong time
    // and not as a hang.
    game.RunUntil([&] { return made.size() > before; }, 60);
    return game.world.Now() - start;
  }

  tests::Harness game;
  // The comma puts Start() before Instance(), so the settings are in place when the manager is
  // first asked for. It needs the game, which is declared above.
  NetworkManagerWebSocket& manager = (Start(game), *NetworkManagerWebSocket::Instance());
  std::vector<std::shared_ptr<FakeSocket>> made;
  std::string reconnects;
};

TEST_F(TransportTest, TriesAgainLaterAndOnTheOtherPort) {
  Network::Connect();
  EXPECT_EQ(Last().address, "ws://example.org:80/ws");
  // The wait grows by half a second with each failure and stays at 3 from the seventh on. Each
  // port gets three attempts in a row: with the first one above, port 80 has had three when the
  // third failure moves on to 443.
  struct {
    double wait;
    const char* port;
  } const attempts[] = {{0, "80"},   {0.5, "80"}, {1, "443"}, {1.5, "443"}, {2, "443"},
                        {2.5, "80"}, {3, "80"},   {3, "80"},  {3, "443"}};
  int number = 0;
  for (const auto& attempt : attempts) {
    SCOPED_TRACE(++number);
    reconnects.clear();
    Last().Fail();
    EXPECT_EQ(reconnects, "failed " + std::to_string(number) + ", ");
    // What is due at once comes with the next frame.
    EXPECT_DOUBLE_EQ(UntilNext(), std::max<double>(attempt.wait, game.frame));
    EXPECT_EQ(Last().address, "ws://example.org:" + std::string(attempt.port) + "/ws");
  }
  // A port that opens is kept, and the waiting begins anew.
  Join();
  Last().Fail();
  // The next failure counts as the first again, so the wait is 0 and the socket comes with the
  // next frame.
  EXPECT_DOUBLE_EQ(UntilNext(), game.frame);
  EXPECT_EQ(Last().address, "ws://example.org:443/ws");
  EXPECT_EQ(game.world.phone->preferences->GetInt("cp"), 443);
}

TEST_F(TransportTest, BeginsWithThePortThatOpenedLast) {
  for (auto [stored, address] :
       {std::pair(443, "ws://example.org:443/ws"), std::pair(8080, "ws://example.org:80/ws")}) {
    // A stored port that is neither of the two, such as 8080, is passed over and 80 is used.
    game.world.phone->preferences->SetInt("cp", stored);
    Network::Connect();
    EXPECT_EQ(Last().address, address);
  }
}

TEST_F(TransportTest, GivesUpASilentConnection) {
  Network::Connect();
  game.Run(14);  // until it opens
  Join();
  // Heartbeats keep it, and each is answered.
  for (int i = 0; i < 10; ++i) {
    // 14 seconds is just inside the limit of 15, so ten heartbeats hold the connection for 140
    // seconds.
    game.Run(14);
    Last().Say(kHeartbeat);
  }
  ASSERT_EQ(made.size(), 1u);
  EXPECT_EQ(Last().sent.size(), 2u + 10u);  // after the join and the question for the player
  EXPECT_EQ(Last().sent.back(), R"({"RH":"ha","PU":"","SQ":0,"EPY":null,"ESK":null})");

  double silent = UntilNext();
  EXPECT_GT(silent, 15);
  // The limit lies above 15 seconds and the silence is noticed by 20, with two frames to spare for
  // the clock's steps.
  EXPECT_LE(silent, 20 + 2 * game.frame);
  EXPECT_EQ(reconnects, "silent 1, ");
  EXPECT_FALSE(Network::IsConnected());
  // It speaks again, but the next one is already on its way.
  made[0]->Say(kHeartbeat);
  EXPECT_TRUE(made[0]->isClosed);
  // The manager has already counted this connection as silent, so its failure must not be reported
  // again.
  made[0]->Fail();
  EXPECT_EQ(reconnects, "silent 1, ");
}

TEST_F(TransportTest, TakesUpAnAttemptThatOpensLate) {
  Network::Connect();
  EXPECT_DOUBLE_EQ(UntilNext(), 15 + game.frame);
  made[0]->Accept();
  // The older socket is still welcome although a newer one has been made, and it sends its join at
  // once.
  EXPECT_EQ(made[0]->sent.size(), 1u);
  made[0]->Say(kLetIn);
  EXPECT_TRUE(Network::IsConnected());
  // The newer one comes too late.
  made[1]->Accept();
  EXPECT_TRUE(made[1]->isClosed);
  EXPECT_TRUE(made[1]->sent.empty());
  game.Run(14);
  EXPECT_EQ(made.size(), 2u);
  EXPECT_TRUE(Network::IsConnected());
}

TEST_F(TransportTest, AnAttemptThatOpensLateKeepsItsPortAndIsWatched) {
  Network::Connect();
  for (int i = 0; i < 2; ++i) {
    Last().Fail();
    UntilNext();
  }
  // Given up, but the next one, on the other port, is not made yet.
  game.RunUntil([&] { return reconnects.ends_with("silent 3, "); }, 20);
  Join();
  // The port stored is the one the socket really opened on, not the one already planned next.
  EXPECT_EQ(game.world.phone->preferences->GetInt("cp"), 80);
  EXPECT_GT(UntilNext(), 15);
  // The join has cancelled the planned attempt and started the numbers anew, so the later silence
  // is "silent 1" and not "silent 4".
  EXPECT_EQ(reconnects, "failed 1, failed 2, silent 3, silent 1, ");
}

TEST_F(TransportTest, LetsOnlyTheJoinPassBeforeTheServerAgrees) {
  Network::Connect();
  Network::Send("us", "LM");
  Last().Accept();
  Last().Say(kHeartbeat);
  Network::Send("us", "LM");
  // Both questions were dropped and the early heartbeat went unanswered: the join alone was sent.
  ASSERT_EQ(Last().sent.size(), 1u);
  wire::RouterJoinMessage join;
  ASSERT_TRUE(wire::FromJson(Last().sent[0], join));
  EXPECT_EQ(join.RouterHeader, "jo");
  EXPECT_TRUE(join.PayloadURI.IsNull());
  EXPECT_EQ(join.Payload->clientVersion, 33);
  EXPECT_FALSE(join.Payload->deviceId.empty());
  EXPECT_EQ(join.Payload->fbid, wire::Text(""));
  EXPECT_FALSE(Network::IsConnected());

  Last().Say(kLetIn);
  EXPECT_TRUE(Network::IsConnected());
  Network::Send("us", "LM");
  EXPECT_EQ(Last().sent.back(), R"({"RH":"us","PU":"LM","SQ":0,"EPY":null,"ESK":null})");
  // Closed without a word: the silence is noticed only later.
  Last().isOpen = false;
  EXPECT_FALSE(Network::IsConnected());
}

TEST_F(TransportTest, NeverReturnsAfterASecondLogin) {
  Network::Connect();
  Join();
  Last().Say(kKicked);
  // The failure after being sent away must not start new attempts, and neither does the explicit
  // Connect() below.
  Last().Fail();
  game.Run(30);
  Network::Connect();
  game.Run(30);
  EXPECT_EQ(made.size(), 1u);
  EXPECT_EQ(reconnects, "");
}

TEST_F(TransportTest, ReloadEndsEverything) {
  Network::Connect();
  Last().Fail();
  UntilNext();
  Last().Fail();  // the next attempt is planned
  Network::Reload();
  game.Run(30);
  // The attempt planned after the second failure was never made. The old socket is still known
  // well enough to be closed if it opens after all.
  EXPECT_EQ(made.size(), 2u);
  made[1]->Accept();
  EXPECT_TRUE(made[1]->isClosed);
  EXPECT_TRUE(made[1]->sent.empty());

  // A connection that is still up goes when a new one is wanted.
  Network::Connect();
  Join();
  Network::Connect();
  EXPECT_TRUE(made[2]->isClosed);
  EXPECT_FALSE(made[3]->isClosed);
  Join();
  EXPECT_TRUE(Network::IsConnected());
}

// A listener that counts its calls and can throw, to see whether one failure disturbs the others.
struct Waiting : engine::Target {
  void OnJoined() {
    ++told;
    if (fails) throw std::runtime_error("no");
  }
  int told = 0;
  bool fails = false;
};

TEST_F(TransportTest, FailuresEndWithTheirMessage) {
  Waiting fails, hears;
  // Added first, so its exception comes before the other listener has had its turn.
  fails.fails = true;
  Network::RouterJoinAckHandler.Add(&fails, &Waiting::OnJoined);
  Network::RouterJoinAckHandler.Add(&hears, &Waiting::OnJoined);
  {
    // Ends before the join does, so the handler has to forget a listener that no longer exists.
    Waiting gone;
    Network::RouterJoinAckHandler.Add(&gone, &Waiting::OnJoined);
  }
  Network::Connect();
  Join();
  EXPECT_EQ(hears.told, 1);
  EXPECT_EQ(game.TakeErrors().size(), 1u);

  for (const char* text : {"", "nonsense", "{", "[]", R"({"RH":5})", "null"}) Last().Say(text);
  // Say() would turn the text into Base64, so the listener is called directly. With the six above,
  // seven bad messages give one error.
  Last().listener.OnSocketText(Last(), "not Base64!");
  EXPECT_EQ(game.TakeErrors().size(), 1u);
  Network::RouterJoinAckHandler.Remove(&fails, &Waiting::OnJoined);
  Last().Say(kLetIn);
  // The bad messages have neither broken the connection nor the handler: the next proper one is
  // heard.
  EXPECT_EQ(hears.told, 2);
  EXPECT_TRUE(Network::IsConnected());
}

}  // namespace
}  // namespace game
