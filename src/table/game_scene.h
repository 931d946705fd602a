#pragma once

#include "engine/binding.h"
#include "table/screens.h"
#include "table/table.h"

namespace game {

// The scene in which games are played: a place for the board, and the screens around it. The seats
// and the undo button of all boards stand beside that place.
class GameScene : public TableScene {
 public:
  void OnCreated() override;
  Table& GetTable() override { return *table_; }

  Ref<Object> board;        // the board is placed below it
  Ref<Object> chatWrapper;  // chat and emoji; only players have them
  Ref<MatchingScreen> match;
  Ref<BracketScreen> tournamentMatch;
  Ref<WatchingScreen> spectatorScreen;
  Ref<HudScreen> gamehud;

  static constexpr auto scene =
      Scene(Needs<&GameScene::board>, Optional<&GameScene::chatWrapper>,
            Optional<&GameScene::match>, Optional<&GameScene::tournamentMatch>,
            Optional<&GameScene::spectatorScreen>, Optional<&GameScene::gamehud>);

 private:
  // Outlives the scene, also while the application quits and no longer hands out managers.
  Table* table_ = nullptr;
};

}  // namespace game
