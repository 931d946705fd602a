/*
 * Builds a scene with a table picture and a Ludo board, starts a classic game for four on it, and
 * saves a picture one second later. The seed and the screen size are fixed, and the result is for
 * the eye, as no expectation follows.
 */
#include <gtest/gtest.h>

#include "tests/table/played_table.h"

namespace {

using tests::PlayedScene;

const engine::Components<PlayedScene> components;

TEST(BoardPlay, Scratch) {
  tests::Harness game({.screen = {800, 1280}, .seed = 5});
  auto& scene = *game.OpenXml(
      "<PlayedScene fill='true'><Image sprite='table/table_ludo' fill='true'/>"
      "<Include src='Ludo/LudoBoard'/></PlayedScene>").Get<PlayedScene>();
  game.Run();
  rules::GameConfiguration config;
  config.gameMode = rules::GameMode::FourPlayer;
  config.gameType = rules::GameType::Ludo;
  config.roomType = rules::RoomType::Classic;
  config.playerCount = 4;
  scene.table.Create(config);
  scene.table.Start(rules::PlayerType::Self, rules::PlayerType::Bot);
  game.Run(1);
  game.SavePicture("/tmp/v/a.png");
}

}  // namespace
