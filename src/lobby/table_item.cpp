/*
 * Slides a lobby page in, by its animator if it has one and otherwise by a tween of its container
 * from below.
 */
#include "lobby/table_item.h"

#include "engine/component_type.h"
#include "engine/world.h"
#include "lobby/table_manager.h"

namespace game {
namespace {

const Components<TableItem> components;

}  // namespace

void TableItem::OnCreated() {
  animator = Owner().Get<Animator>();
  if (!container) container = Owner();
  // Taken before any slide moves the container, as Show returns to it.
  restY_ = container->AnchoredPosition().y;
}

void TableItem::Show() {
  Owner().SetActive(true);
  if (animator) {
    animator->SetBool("Enter", true);
    animator->SetBool("ExitReady", false);
    return;
  }
  // Half a screen lower: at rest 0 and height 1920 it starts at -960.
  float below = restY_ - World::Current()->ScreenUnits().y / 2;
  container->SetAnchoredPosition({container->AnchoredPosition().x, below});
  MoveAnchoredY(*container, restY_, 0.25f);
}

void TableItem::BeginAnew() {
  Owner().SetActive(false);
  Owner().SetActive(true);
  Initialize();
}

void TableItem::OnBackBtn() {
  if (auto* lobby = TableManager::InScene()) lobby->OpenHome();
}

}  // namespace game
