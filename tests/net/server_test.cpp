// The game against the real server, which is a process of its own.

#include <gtest/gtest.h>
#include <unistd.h>

#include <memory>
#include <string>
#include <thread>

#include "account/user_manager.h"
#include "engine/crypto.h"
#include "engine/files.h"
#include "foundation/asset_manager.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "net/network.h"
#include "net/network_manager_native.h"
#include "net/socket_loop.h"
#include "net/web_socket.h"
#include "tests/support/game/game_fixture.h"
#include "tests/support/game/other_window.h"
#include "tests/support/game_server.h"
#include "tests/support/relay.h"
#include "wire/account/login.h"
#include "wire/account/profile.h"
#include "wire/social/lobby_chat.h"

namespace game {
namespace {

// Joins a game in this process with a server in another. The listeners only count what happens,
// and the tests wait for those counts, since real messages arrive at no fixed frame. Two clocks
// are at work: Wait() lets game and server go on together, while PassSeconds() moves the game's
// clock alone, to reach time limits quickly.
class ServerTest : public testing::Test, public engine::Target {
 protected:
  ServerTest() {
    game.frame = 1.0f / 1024;
    OpenEmptyLobby(game);
    EventManager::Instance()->StartListening("user-get", this, &ServerTest::OnUserGet);
    Network::RouterJoinAckHandler.Add(this, &ServerTest::OnJoined);
    Network::ReconnectHandler.Add(this, &ServerTest::OnReconnect);
  }
  // The server has to end in good order in every test, so a test that kills or pauses it starts or
  // continues it again before it is over.
  ~ServerTest() override { EXPECT_EQ(server.End(), 0); }

  void OnUserGet(const EventData*) { ++userGets; }
  void OnJoined() { ++joins; }
  // The flag tells a connection that went silent from one that failed, and each kind has its own
  // count.
  void OnReconnect(bool hbMissed, int) { ++(hbMissed ? silences : failures); }

  // Game time goes about as fast as the real one.
  template <class Condition>
  void Wait(Condition holds) {
    for (int i = 0; !holds(); ++i) {
      ASSERT_LT(i, 10'000) << "still waiting";
      game.Run();
      usleep(1000);
    }
  }
  void LogIn() {
    // Compared with the count before, so that a second login in the same test waits for its own
    // answer.
    int before = userGets;
    Network::Connect();
    Wait([&] { return userGets > before; });
  }
  // Lets game time pass, while the server has no time to say anything.
  void PassSeconds(float seconds) {
    // Frames of a quarter second without sleeping: 60 seconds of game time are 240 frames and take
    // hardly any real time.
    float frame = std::exchange(game.frame, 0.25f);
    game.Run(seconds);
    game.frame = frame;
  }

  // Made in this order and destroyed in reverse: the game goes first, then the server, and the
  // data after both.
  tests::TemporaryData data;
  tests::GameServer server;
  tests::Harness game;
  int userGets = 0, joins = 0, silences = 0, failures = 0;
};

TEST_F(ServerTest, NewcomerReachesTheLobby) {
  game.LoadScene("LoadingScene");
  PassSeconds(4);
  game.Tap("guest");
  Wait([&] { return game.world.ActiveScene() == "HomeScene"; });
  EXPECT_TRUE(Network::IsConnected());
  EXPECT_EQ(userGets, 1);
}

TEST_F(ServerTest, GuestLogsIn) {
  LogIn();
  EXPECT_TRUE(Network::IsConnected());
  EXPECT_EQ(joins, 1);
  ASSERT_TRUE(UserManager::Instance()->userData);
  const UserData& player = *UserManager::Instance()->userData;
  EXPECT_FALSE(player.id.empty());
  EXPECT_GT(player.gold, 0);
  // Messages that the server does not know change nothing.
  Network::Send("us", "no such message");
  // The first message has a router that the server knows and a code that it doesn't; here the
  // router itself is unknown.
  Network::Send("zz", "LM");
  // Real time for the server to react, for instance by hanging up; the frame after it lets the
  // game notice.
  usleep(100'000);
  game.Run();
  EXPECT_TRUE(Network::IsConnected());
  EXPECT_EQ(failures + silences, 0);
}

TEST_F(ServerTest, HidesTheLogin) {
  AssetManager* assets = AssetManager::Instance();
  assets->Initialize();
  // The login waits until the assets are ready; after it, the player data has to be marked as
  // encrypted.
  Wait([&] { return assets->IsInitialized(); });
  YRPlayerPrefs::SetString(Prefs::Name, "Secret Name");
  LogIn();
  EXPECT_TRUE(UserManager::Instance()->encryptUserData);
  // The server has sent the name back, so it could read what the game had encrypted.
  EXPECT_EQ(UserManager::Instance()->userData->name, "Secret Name");

  // What another key has hidden is refused, and nobody prints it.
  wire::UserGetMessage message;
  message.RouterHeader = "us";
  message.PayloadURI = "UG";
  message.EncryptedPayload = message.EncryptedSessionKey = "U2VjcmV0IE5hbWU=";
  // Catches what the game prints from here on, which covers the refused message.
  testing::internal::CaptureStderr();
  Network::SendMessageToRouter(message);
  Wait([&] { return server.Output().find("encrypted") != std::string::npos; });
  // The outputs of both sides are searched, for the plain word and for the beginning of the
  // encoded text.
  for (const std::string& output : {server.Output(), testing::internal::GetCapturedStderr()}) {
    EXPECT_EQ(output.find("Secret"), std::string::npos);
    EXPECT_EQ(output.find("U2Vj"), std::string::npos);
  }
}

TEST_F(ServerTest, SilentConnectionIsLeftAndTakenUpAgain) {
  LogIn();
  std::string id = UserManager::Instance()->userData->id;
  server.Pause();
  // 14 seconds of silence are still borne. The 7 after them make 21, which is beyond the limit,
  // and the connection is given up once.
  PassSeconds(14);
  EXPECT_TRUE(Network::IsConnected());
  PassSeconds(7);
  EXPECT_FALSE(Network::IsConnected());
  EXPECT_EQ(silences, 1);
  server.Continue();
  Wait([] { return Network::IsConnected(); });
  // Much may have happened meanwhile.
  Wait([&] { return userGets == 2; });
  // The new connection joins again and asks for the player again, so both counts reach 2 while the
  // player stays the same.
  EXPECT_EQ(joins, 2);
  EXPECT_EQ(UserManager::Instance()->userData->id, id);
}

TEST_F(ServerTest, AttemptThatOpensLateIsUsed) {
  server.Pause();
  Network::Connect();
  game.Run();
  usleep(100'000);  // the system takes the connection, nobody answers
  // Long enough for the game to give up the unanswered attempt and count a silence, while the
  // system still holds that connection open for the paused server.
  PassSeconds(17);
  EXPECT_EQ(silences, 1);
  server.Continue();
  Wait([&] { return userGets == 1; });
  // Gives the newer attempt time to answer as well; it must not lead to a second join.
  usleep(100'000);
  game.Run();
  EXPECT_TRUE(Network::IsConnected());
  EXPECT_EQ(joins, 1);
  EXPECT_EQ(failures, 0);
}

TEST_F(ServerTest, KilledServerComesBack) {
  LogIn();
  std::string id = UserManager::Instance()->userData->id;
  // The server saves its players soon, not at once.
  Network::Send("us", "NC", wire::NameChange{.name = "Renamed"});
  // Killing the server before the name is in its file would lose the change, so the test reads the
  // file until it is there.
  Wait([] {
    auto players = engine::files::Read(tests::TemporaryData::Folder() + "/server/players.json");
    return players && players->find("Renamed") != std::string::npos;
  });
  server.Kill();
  // One failure is the broken connection; a second shows that a new attempt has also found nobody.
  Wait([&] { return failures >= 2; });
  EXPECT_FALSE(Network::IsConnected());
  server.Start();
  Wait([] { return Network::IsConnected(); });
  UserManager::Instance()->userGetDone = false;
  // Drops the connection that came back by itself, so that the login below starts afresh and the
  // name comes from the restarted server.
  Network::Reload();
  LogIn();
  EXPECT_EQ(UserManager::Instance()->userData->id, id);
  EXPECT_EQ(UserManager::Instance()->userData->name, "Renamed");
}

TEST_F(ServerTest, WhatWasToldOutlivesAKilledServer) {
  tests::OtherWindow phone(server.Port(), "fb-1");
  constexpr int kMany = 20;  // one asks on while the server still writes
  for (int i = 1; i <= kMany; ++i) {
    // The status is true in the last of the 20 messages alone, so the check at the end fails if
    // the final one was lost.
    phone.Say("us", "LND", wire::LobbyChatUserPref{.notificationStatus = i == kMany});
  }
  // All answers are awaited, but not the file: what the server has confirmed must survive a kill
  // right afterwards.
  for (int i = 1; i <= kMany; ++i) phone.Hear<wire::LobbyChatDisableNotificationAck>("LNDA");
  server.Kill();
  server.Start();
  // A new window for the same player asks the restarted server, so nothing remembered by the first
  // one can help.
  EXPECT_TRUE(tests::OtherWindow(server.Port(), "fb-1").me.lobbyChatNotificationDisabled);
}

TEST_F(ServerTest, SecondLoginEndsTheFirst) {
  LogIn();
  // Another client with the same account.
  struct Client : ServerSocket::Listener {
    // The test just needs to know when it may send; what the server says to this client is
    // ignored.
    void OnSocketOpened(ServerSocket&) override { opened = true; }
    void OnSocketFailed(ServerSocket&) override {}
    void OnSocketText(ServerSocket&, std::string_view) override {}
    bool opened = false;
  } client;
  // This loop is not run by the game, so each wait that needs the second client polls it as well.
  SocketLoop loop;
  auto socket = MakeWebSocket(loop, "localhost:" + std::to_string(server.Port()), client);
  socket->Open();
  Wait([&] {
    loop.Poll();
    return client.opened;
  });
  // Neither nonsense nor a question before the join may keep the server from accepting the proper
  // join that follows.
  socket->Send("nonsense");
  socket->Send(engine::crypto::ToBase64(R"({"RH":"us","PU":"UG"})"));  // too early
  wire::RouterJoinMessage join;
  join.RouterHeader = "jo";
  // The id of the player who is already logged in, which is what makes this a second login.
  join.Payload = wire::RouterJoin{.userId = UserManager::Instance()->userData->id,
                                  .deviceId = DeviceManager::Instance()->GetDeviceId()};
  socket->Send(engine::crypto::ToBase64(wire::ToJson(join)));
  Wait([&] {
    loop.Poll();
    return game.IsShown("CommonModal(Clone)");
  });
  // A minute is far beyond the waiting times between attempts, so a game that meant to reconnect
  // would have shown it in the counts.
  PassSeconds(60);
  EXPECT_FALSE(Network::IsConnected());
  EXPECT_EQ(joins, 1);
  EXPECT_EQ(failures + silences, 0);
  game.Run(1);
  Raise("back-btn-pressed");
  game.Run(1);
  EXPECT_FALSE(game.IsShown("CommonModal(Clone)"));

  // Whoever plays on is told again, not that the network is down.
  EXPECT_TRUE(modals::CanShowNetworkError(true));
  game.Run(1);
  // The button of this dialog ends the game; it does not try to connect again.
  game.Tap("greenBtn");
  EXPECT_TRUE(game.world.QuitAsked());
}

TEST_F(ServerTest, NativeTransportWorksAsWell) {
  // With both flags off, neither the WebSocket nor the plain socket is used, and the native
  // manager carries the messages.
  Network::UseWebSocket = Network::UseSocketTransport = false;
  auto* native = NetworkManagerNative::Instance();
  native->Connect();
  Wait([&] { return userGets == 1; });
  EXPECT_TRUE(Network::IsConnected());
  server.Kill();
  Wait([&] { return failures >= 1; });
  server.Start();
  // The manager reconnects by itself once the server is back; the test does not call Connect()
  // again.
  Wait([&] { return joins == 2; });
  Network::Reload();
  EXPECT_FALSE(Network::IsConnected());
}

TEST_F(ServerTest, FramesArriveWholeFromAnyPieces) {
  tests::Relay relay(server.Port());
  // The game now connects to the relay, which passes everything on to the real server.
  server.SetPort(relay.Port());
  relay.piece = 7;
  LogIn();
  // The player's data has come through in pieces of 7 and was put together correctly, or there
  // would be no gold to read.
  EXPECT_GT(UserManager::Instance()->userData->gold, 0);
  EXPECT_EQ(failures + silences, 0);
}

TEST_F(ServerTest, BearsNonsenseAndFloods) {
  tests::Relay relay(server.Port());
  server.SetPort(relay.Port());
  LogIn();
  // With the server silent, what reaches the game comes from the relay; the short sleep lets
  // messages already under way arrive first.
  server.Pause();
  usleep(50'000);
  for (const char* text : {"", "?", "bm9uc2Vuc2U=", "e30=", "\x01"}) relay.Say(text);
  Wait([&] { return !game.world.Errors().empty(); });
  // Once for each connection.
  EXPECT_EQ(game.TakeErrors().size(), 1u);

  constexpr int kMany = 20'000;
  std::string letIn = engine::crypto::ToBase64(R"({"RH":"ja","PY":null})");
  // The flood has a thread of its own, while this one runs the game that takes it in.
  std::thread flood([&] {
    for (int i = 0; i < kMany; ++i) relay.Say(letIn);
  });
  Wait([&] { return joins > kMany; });
  flood.join();
  server.Continue();
  PassSeconds(1);
  // One join from the login and one for each of the 20'000 messages: none is lost and none is
  // counted twice.
  EXPECT_EQ(joins, kMany + 1);
  EXPECT_EQ(userGets, 1);
  EXPECT_TRUE(Network::IsConnected());
}

}  // namespace
}  // namespace game
