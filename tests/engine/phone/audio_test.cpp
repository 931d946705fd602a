/*
 * Sounds are tested at two levels: the engine's own audio, with SDL's dummy driver or with no
 * device, and AudioSource components over a fake phone that records what it is asked to play. The
 * driver comes from an environment variable, which has to be set before the Harness is built.
 * Unpacking goes on beside the frames, so tests that depend on it run the game until a condition
 * holds.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/audio_source.h"
#include "engine/mixer.h"
#include "engine/phone.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace tests {
namespace {

using engine::AudioSource;

// Runs frames while another thread works.
template <class Condition>
void WaitUntil(Harness& game, Condition holds) {
  game.RunUntil([&] {
    // The sleep is part of the condition, so real time passes between checks and the other thread
    // gets its turn.
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    return holds();
  });
}

class AudioTest : public testing::TestWithParam<const char*> {
 protected:
  void SetUp() override { setenv("SDL_AUDIODRIVER", GetParam(), 1); }
  void TearDown() override { unsetenv("SDL_AUDIODRIVER"); }
  bool HasDevice() const { return std::string(GetParam()) == "dummy"; }
};

TEST_P(AudioTest, SoundsOverlapStopAndPause) {
  Harness game;
  engine::Audio& audio = *game.world.phone->audio;
  engine::Sound click = engine::FindSound("click");
  ASSERT_TRUE(click);
  EXPECT_FALSE(engine::FindSound("no such sound"));
  // 0 is the handle of no sound. Without a device Play gives it too, and IsPlaying(0) is false.
  EXPECT_EQ(audio.Play(nullptr, 1, false), 0);

  auto first = audio.Play(click, 1, true);
  auto second = audio.Play(click, 0.5f, true);
  EXPECT_EQ(audio.IsPlaying(first) && audio.IsPlaying(second), HasDevice());
  // Two plays of one sound have separate handles, so stopping the first leaves the second alone.
  audio.Stop(first);
  EXPECT_FALSE(audio.IsPlaying(first));
  EXPECT_EQ(audio.IsPlaying(second), HasDevice());

  audio.SetPaused(true);
  // A sound asked for during a pause is refused, not put off until later.
  EXPECT_EQ(audio.Play(click, 1, false), 0);
  audio.SetPaused(false);
  EXPECT_EQ(audio.Play(click, 1, false) != 0, HasDevice());
  audio.SetVolume(second, 2);
  audio.SetMasterVolume(0.5f);

  // More than can be heard at once.
  for (int i = 0; i < 100; ++i) audio.Play(click, 1, true);
  auto damaged = std::make_shared<engine::SoundData>(engine::SoundData{"bad", "not a sound", {}});
  // Data that cannot be unpacked must not leave a handle that seems to play for ever. Without a
  // device the wait ends at its first check.
  auto silent = audio.Play(damaged, 1, false);
  WaitUntil(game, [&] { return !audio.IsPlaying(silent); });
}

TEST(Mixers, UnpackASoundWhileFramesGoOn) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Harness game;
  engine::Audio& audio = *game.world.phone->audio;
  engine::Sound victory = engine::FindSound("victory");
  auto first = audio.Play(victory, 1, true), stopped = audio.Play(victory, 1, true);
  // Play returns before the sound is unpacked, yet its handle already counts as playing. The
  // handle stopped in between must not come back to life once the data is there.
  EXPECT_FALSE(victory->decoded);
  EXPECT_TRUE(audio.IsPlaying(first));
  audio.Stop(stopped);
  WaitUntil(game, [&] { return victory->decoded != nullptr; });
  EXPECT_TRUE(audio.IsPlaying(first));
  EXPECT_FALSE(audio.IsPlaying(stopped));
}

INSTANTIATE_TEST_SUITE_P(Devices, AudioTest, testing::Values("dummy", "missing"));

TEST(AudioSources, PlayTheirOwnAndOtherSounds) {
  Harness game;
  FakePhone phone(game.world);
  auto& object = game.OpenXml(
      "<Box><add:AudioSource sound='click' volume='0.25' loop='true' autoplay='true'/></Box>");
  AudioSource& source = *object.Get<AudioSource>();
  source.PlayOnce(engine::FindSound("online"));
  source.PlayOnce(engine::FindSound("no such sound"));
  // The unknown sound leaves no entry, so click has handle 1 and online has 2. A sound played once
  // takes the source's volume, here 0.25.
  EXPECT_EQ(phone.audio.played, (std::vector<std::string>{"click", "online"}));
  EXPECT_EQ(phone.audio.playing[2], 0.25f);
  source.SetVolume(1);
  EXPECT_EQ(phone.audio.playing[1], 1);
  // Its own sound begins anew, the other goes on.
  source.Play();
  EXPECT_EQ(phone.audio.playing.size(), 2u);
  // Switching the object off also ends the sound played once, and Play has no effect until it is
  // active again.
  object.SetActive(false);
  EXPECT_TRUE(phone.audio.playing.empty());
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
}

}  // namespace
}  // namespace tests
