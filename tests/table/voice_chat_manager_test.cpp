/*
 * Drives the voice chat manager against a fake voice client that records logins, attempts and
 * channels and lets a test answer them when it likes. The fixture sets up all that a login needs
 * and plays the listener that joins a channel once logged in. From there the tests follow a login
 * through its answer, its state changes, the channel and the people in it. Answers and states are
 * separate news that may come in either order, late or twice, and many tests turn on that. The
 * managers are shared instances, so the fixture opens a table before each test and drops the game
 * data after it.
 */
#include "table/voice_chat_manager.h"

#include "rules/game_data.h"
#include "table/game_manager.h"
#include "tests/rules/test_table.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

using State = engine::VoiceState;

class VoiceChatManagerTest : public LoggedIn {
 protected:
  // Meets each condition that NoLoginWhereThereIsNoVoiceChat later takes away: the setting, the
  // microphone and, through OpenTable, a table with tokens.
  VoiceChatManagerTest() {
    Me().isVoiceChatOn = true;
    phone.permissions.granted.insert(Permission::kMicrophone);
    // Values are appended, not replaced, so the text shows how often the spinner was told
    // something: two calls with 1 would read "11".
    Listen("voice-chat-spinner",
           [this](const EventData* data) { spinner += PayloadOf<EventDataStr>(data)->value; });
    Hear({"login-attempt", "init-voice-chat"});
    // The manager does not join by itself in these tests; this listener does it, so a channel
    // appears only after the login event.
    voice.OnUserLoggedInEvent.Listen(voice, [this] {
      ++logins;
      voice.JoinChannel(VoiceChannelKind::kNonPositional,
                        VoiceChatManager::ChatCapability::AudioOnly);
    });
    OpenTable(wire::GameMode::Teamup, 3);
  }
  // The game data was built from the member table, and members die after this body, so it is
  // dropped while the table still exists.
  ~VoiceChatManagerTest() override { games.gameData = nullptr; }

  // Replaces configuration and game data together. The seat counts both as the player's own index
  // and as the place of AMINA1 in the map; BRAM1 stays at 1. The mode goes into the configuration
  // alone, and table remains a Teamup one.
  void OpenTable(wire::GameMode mode, int seat) {
    games.gameConfiguration = std::make_shared<rules::GameConfiguration>(
        rules::GameConfiguration{.gameMode = mode,
                                 .voiceChannelId = "room",
                                 .vxLoginToken = "login",
                                 .vxChannelToken = "join"});
    games.gameData = std::make_unique<rules::GameData>(table);
    games.gameData->selfIndex = seat;
    games.gameData->gameCodeIndexMap = {{"AMINA1", seat}, {"BRAM1", 1}};
  }
  // The newest client, because a reconnect adds another and empties the old entry. References
  // taken earlier belong to the old one.
  tests::FakeVoiceClient& Client() { return *phone.voice.clients.back(); }
  tests::FakeVoiceLogin& Session() { return *Client().logins.at(0); }
  // The answer to an attempt to log in, counted from 0.
  void Answer(size_t attempt, const std::string& error) {
    // The answer comes in on another thread, and its effects are looked at after game.Run has
    // given the game a turn.
    tests::FromAnotherThread([&] { Session().attempts.at(attempt).answer(error); });
    game.Run();
  }
  // Leads to a joined channel: the attempt is answered without an error, then the state LoggedIn
  // sets off the login event and with it the listener's JoinChannel.
  void EnterChannel() {
    voice.Login("AMINA1");
    Answer(0, "");
    Session().Become(State::kLoggedIn);
  }

  VoiceChatManager& voice = *VoiceChatManager::Instance();
  GameManager& games = *GameManager::Instance();
  rules::TestTable table{{.gameMode = wire::GameMode::Teamup, .gameType = wire::GameType::Ludo}, 1};
  std::string spinner;
  int logins = 0;
};

TEST_F(VoiceChatManagerTest, PartnersShareAChannel) {
  struct Case {
    wire::GameMode mode;
    int seat;
    std::string channel;
  };
  // In Teamup seat 3 gets "room1" and seat 2 gets "room0", while a private game uses the plain id.
  // Without a seat (-1), or with one opponent, no channel is made.
  for (const auto& [mode, seat, channel] :
       {Case{wire::GameMode::Teamup, 3, "room1"}, Case{wire::GameMode::Teamup, 2, "room0"},
        Case{wire::GameMode::Private, 2, "room"}, Case{wire::GameMode::Teamup, -1, ""},
        Case{wire::GameMode::OneVsOne, 0, ""}}) {
    OpenTable(mode, seat);
    voice.Login("AMINA1");
    // The attempt is left unanswered here; the state alone is enough for the login event.
    Session().Become(State::kLoggedIn);
    auto& channels = Session().channels;
    ASSERT_EQ(channels.size(), channel.empty() ? 0u : 1u) << seat;
    if (!channels.empty()) {
      EXPECT_EQ(channels[0]->id.name, channel);
      EXPECT_EQ(channels[0]->connects.at(0).request.token, "join");
      EXPECT_TRUE(channels[0]->connects[0].request.audio);
      EXPECT_FALSE(channels[0]->connects[0].request.text);
    }
    // Ends the session so that the next case starts without a channel. The reference above still
    // points at the list of the first login, which must be empty by now.
    voice.DisconnectAllChannels();
    voice.Logout();
    EXPECT_TRUE(channels.empty());
  }
}

TEST_F(VoiceChatManagerTest, NoLoginWhereThereIsNoVoiceChat) {
  // Each case takes one condition away and puts it back before the next. The token and the table
  // come last and stay gone.
  auto expectNone = [&](const char* why) {
    voice.Login("AMINA1");
    EXPECT_TRUE(Client().logins.empty()) << why;
  };
  Me().isVoiceChatOn = false;
  expectNone("switched off");
  Me().isVoiceChatOn = true;
  phone.permissions.granted.clear();
  expectNone("no microphone");
  phone.permissions.granted.insert(Permission::kMicrophone);
  games.gameConfiguration->vxLoginToken = "";
  expectNone("no token");
  games.gameConfiguration.reset();
  expectNone("no table");
  // With no table and no login there is nothing to join or leave, and these calls must simply come
  // back.
  voice.JoinChannel(VoiceChannelKind::kNonPositional, VoiceChatManager::ChatCapability::AudioOnly);
  voice.DisconnectAllChannels();
  voice.Logout();
  EXPECT_EQ(voice.GetParticipant(1), nullptr);
}

TEST_F(VoiceChatManagerTest, OneLoginAtATimeAndOneRetry) {
  phone.social.initialized = true;
  voice.Login("AMINA1");
  voice.Login("AMINA1");
  // Neither a second Login nor the check may add an attempt while the first one is open.
  voice.CheckLoginAfterRCA();
  ASSERT_EQ(Session().attempts.size(), 1u);
  // A long word stands where a token could be, and the reported event must carry "..." in its
  // place.
  std::string token(300, 'k');
  Answer(0, "refused: " + token);
  // The second answer to the same attempt must be ignored, or there would be two events and a
  // longer spinner text.
  Answer(0, "refused again");
  EXPECT_EQ(Raised(), "login-attempt, voice-chat-spinner");
  EXPECT_EQ(spinner, "2");
  ASSERT_EQ(phone.social.events.size(), 1u);
  EXPECT_EQ(std::get<std::string>(phone.social.events[0].parameters.at(0).value), "refused: ...");

  // The table asks in the meantime; the pause of that attempt counts, not the first one's.
  game.Run(5);
  voice.CheckLoginAfterRCA();
  Answer(1, "refused");
  // Now 14 have passed since the first refusal but 9 since the second, and no third attempt may
  // exist. With 1.5 more it is 10.5 since the second, and the retry must have come.
  game.Run(9);
  EXPECT_EQ(Session().attempts.size(), 2u);
  game.Run(1.5f);
  ASSERT_EQ(Session().attempts.size(), 3u);
  Answer(2, "refused");
  voice.Logout();
  // Well beyond the pause, so a retry that Logout had left waiting would show up as a fourth
  // attempt.
  game.Run(30);
  EXPECT_EQ(Session().attempts.size(), 3u);
}

TEST_F(VoiceChatManagerTest, NewsThatComeLateOrTwice) {
  // The state before the answer, and twice.
  voice.Login("AMINA1");
  Session().Become(State::kLoggingIn);
  Session().Become(State::kLoggedIn);
  Session().Become(State::kLoggedIn);
  Answer(0, "");
  EXPECT_EQ(logins, 1);
  EXPECT_EQ(spinner, "0");

  // The answer to a login that was given up changes nothing.
  voice.Logout();
  voice.Login("AMINA1");
  voice.Logout();
  EXPECT_EQ(Session().logouts, 2);
  // Attempt 1 was given up by the second Logout; if its error counted, the spinner text would grow
  // beyond "0".
  Answer(1, "too late");
  EXPECT_EQ(spinner, "0");
  // Nor does news of the session before.
  voice.Login("AMINA1");
  Session().Become(State::kLoggedOut);
  Session().Become(State::kLoggedIn);
  EXPECT_TRUE(voice.IsLoggedIn());
  EXPECT_EQ(logins, 2);
}

TEST_F(VoiceChatManagerTest, ParticipantsTakeTheirSeats) {
  std::string heard;
  voice.OnSpeechDetectedEvent.Listen(
      voice, [&](const std::string& who, const VoiceChannelId&, bool speaks) {
        heard += who + (speaks ? "+ " : "- ");
      });
  EnterChannel();
  auto& channel = *Session().channels.at(0);
  // Throws away what was heard while entering, so that the next check sees only what the stranger
  // causes.
  Raised();
  // This name is not in gameCodeIndexMap, so there is no seat to give and no event to raise.
  channel.Join("STRANGER");
  EXPECT_EQ(Raised(), "");
  auto& bram = channel.Join("BRAM1");
  EXPECT_EQ(Raised(), "init-voice-chat");
  EXPECT_EQ(voice.GetParticipant(1), &bram);
  EXPECT_EQ(voice.GetParticipant(0), nullptr);
  channel.Speak(bram, true);
  channel.Speak(bram, false);
  EXPECT_EQ(heard, "BRAM1+ BRAM1- ");
  // The player's own leaving ends the channel, and with it everyone in it.
  channel.Leave(channel.Join("AMINA1", true));
  EXPECT_TRUE(Session().channels.empty());
  EXPECT_EQ(voice.GetParticipant(1), nullptr);
}

TEST_F(VoiceChatManagerTest, AChannelThatFailsMakesRoomForTheNext) {
  EnterChannel();
  // A refusal has to take the channel out of the session again. Its text also becomes the end of
  // the event's name.
  Session().channels.at(0)->connects.at(0).answer("full");
  game.Run();
  EXPECT_EQ(phone.social.events.back().name, "voice_error_join_channel_full");
  EXPECT_TRUE(Session().channels.empty());
}

TEST_F(VoiceChatManagerTest, AReconnectStartsAnew) {
  EnterChannel();
  Session().channels.at(0)->Join("BRAM1");
  // Copied, because the reconnect does away with the first client and the attempt that holds this
  // answer.
  auto old = Session().attempts.at(0).answer;
  spinner.clear();
  Network::OnReconnect(false, 1);
  EXPECT_EQ(phone.voice.clients.size(), 2u);
  EXPECT_FALSE(phone.voice.clients[0]);
  EXPECT_EQ(spinner, "1");
  EXPECT_FALSE(voice.IsLoggedIn());
  EXPECT_EQ(voice.GetParticipant(1), nullptr);
  // The old session answers after its end; neither this nor the calls below may disturb the new
  // session.
  old("lost");
  voice.DisconnectAllChannels();
  voice.Logout();
  voice.CheckLoginAfterRCA();
  EXPECT_EQ(Session().attempts.size(), 1u);
  EXPECT_EQ(Client().speakers.volumeStep, 5);

  // Without a table a reconnect must leave the spinner alone; another 1 would make the text "11".
  games.gameConfiguration.reset();
  Network::OnReconnect(false, 2);
  EXPECT_EQ(spinner, "1");
}

TEST_F(VoiceChatManagerTest, SilenceDuringCallsAndInTheBackground) {
  // Compares both mutes at once; true means silent.
  auto expect = [&](bool microphone, bool speakers, const char* when) {
    EXPECT_EQ(Client().microphones.muted, microphone) << when;
    EXPECT_EQ(Client().speakers.muted, speakers) << when;
  };
  // The state is given a little over 1 to settle here and around calls, whereas the checks after a
  // pause expect it at once.
  game.Run(1.1f);
  expect(false, false, "at first");
  tests::FromAnotherThread([&] { phone.calls.Raise(phone.calls.onCall, true); });
  game.Run(1.1f);
  expect(true, true, "on a call");
  game.world.paused.Raise(true);
  // Coming back from the background must not lift the silence that the call still needs.
  game.world.paused.Raise(false);
  expect(true, true, "back from the background, still on the call");
  // Set during the call, so its end may bring back the speakers but not the microphone.
  voice.isOnMute = true;
  phone.calls.Raise(phone.calls.onCall, false);
  game.Run(1.1f);
  expect(true, false, "muted by the player");
  game.world.paused.Raise(true);
  expect(true, true, "in the background");
}

}  // namespace
}  // namespace game
