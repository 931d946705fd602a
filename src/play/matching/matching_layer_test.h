#pragma once

#include "engine/binding.h"
#include "play/matching/matching_layer.h"

namespace game {

// Fills the matching screen with made-up players, so that its seats, sounds and flights can be
// watched without a server.
class MatchingLayerTest : public Component {
 public:
  void OnStart() override;

 private:
  wire::GameMode GetGameMode() const;
  void InitScreen(int selfIndex);
  void AddPlayer(int index, const char* name);

  Routine TestTeamup();
  Routine TestTwoPlayer();
  Routine TestThreePlayer();
  Routine TestFourPlayer();

  Ref<MatchingLayer> testLayer;
  bool isTeamup = false;
  int population = 0;  // 2, 3 or 4, where it is not a team-up

 public:
  static constexpr auto scene =
      Scene(Needs<&MatchingLayerTest::testLayer>, Setting<&MatchingLayerTest::isTeamup>,
            Setting<&MatchingLayerTest::population>);
};

}  // namespace game
