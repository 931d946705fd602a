/*
 * On creation, a scene takes the single GameManager instance as its table.
 */
#include "table/game_scene.h"

#include "engine/component_type.h"
#include "table/game_manager.h"

namespace game {
namespace {

const Components<GameScene> components;

}  // namespace

void GameScene::OnCreated() { table_ = GameManager::Instance(); }

}  // namespace game
