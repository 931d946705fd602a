#include <gtest/gtest.h>

#include "tests/days/stake_payer.h"

namespace game {
namespace {

// The other rooms, which nobody plays or watches, end right after the player's own.
TEST(Tournament, CountsDownToTheFinalBeforeItBegins) {
  Payer life;
  life.AskFor(TournamentOf500());
  life.PassUntil(IsPlaying);
  life.Pass(11.5);
  life.Seat().room->Decide();
  auto counts = [&] { return life.phone->IsShown("countdown"); };
  life.PassUntil(counts);
  life.PassUntil([&] { return !counts(); });
  EXPECT_EQ(The<GameManager>().tournamentState, wire::TournamentState::Qualifier);
}

}  // namespace
}  // namespace game
