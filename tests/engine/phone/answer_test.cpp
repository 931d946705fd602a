/*
 * Calls to an Answer from whichever thread wait until the harness runs the game, then reach the
 * callback on the main thread. If the owner or the world has gone by then, they are dropped. The
 * tests make the calls, check that nothing was heard too early, run the game and compare what the
 * owner wrote down.
 */
#include "engine/phone/answer.h"

#include <gtest/gtest.h>

#include <thread>

#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace tests {
namespace {

using engine::Answer;

struct Owner : engine::Target {
  ~Owner() override = default;
  std::vector<int> heard;
};

TEST(Answers, ComeToTheMainThreadWhileTheirOwnerLives) {
  Harness game;
  auto owner = std::make_unique<Owner>();
  std::thread::id thread;
  Answer<int> answer(*owner, [&, self = owner.get()](int value) {
    thread = std::this_thread::get_id();
    self->heard.push_back(value);
  });
  FromAnotherThread([answer] {
    answer(1);
    answer(2);
  });
  // A call on the main thread waits as well, so it keeps its place behind 1 and 2.
  answer(3);
  EXPECT_TRUE(owner->heard.empty());
  game.Run();
  EXPECT_EQ(owner->heard, (std::vector<int>{1, 2, 3}));
  EXPECT_EQ(thread, std::this_thread::get_id());

  // This call is already waiting when the owner dies. If it were delivered, the callback would
  // write through a dangling self.
  answer(4);
  owner.reset();
  EXPECT_FALSE(answer.IsWanted());
  game.Run();
  // An Answer without a callback may be called and does nothing.
  Answer<int>()(5);
}

TEST(Answers, AreDroppedOnceTheWorldIsGone) {
  Owner owner;
  Answer<int> answer;
  {
    Harness game;
    answer = Answer<int>(owner, [&](int value) { owner.heard.push_back(value); });
    answer(1);
  }
  FromAnotherThread([&] { answer(2); });
  EXPECT_TRUE(owner.heard.empty());
}

TEST(Services, AListenerMayDestroyWhatItHears) {
  Harness game;
  FakePhone phone(game.world);
  Owner owner;
  std::unique_ptr<engine::Ad> ad = game.world.phone->ads->MakeRewarded("unit");
  auto note = [&](int value) { return [&owner, value] { owner.heard.push_back(value); }; };
  ad->closed.Listen(owner, [&] {
    owner.heard.push_back(1);
    // This destroys the ad whose closed event is being heard. The loaded event that waits behind
    // it then finds no listener, so neither 2 nor 3 is heard.
    ad = game.world.phone->ads->MakeRewarded("unit");
    ad->loaded.Listen(owner, note(3));
  });
  ad->loaded.Listen(owner, note(2));
  FakeAd& first = *phone.ads.made[0];
  FromAnotherThread([&] {
    first.Raise(first.closed);
    // Nobody is left to say this.
    first.Raise(first.loaded);
  });
  game.Run();
  EXPECT_EQ(owner.heard, (std::vector<int>{1}));
  EXPECT_FALSE(phone.ads.made[0]);
}

}  // namespace
}  // namespace tests
