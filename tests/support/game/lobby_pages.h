/*
 * Opens a TableManager over empty boxes and a dock, and returns the component so that a test can
 * drive it directly.
 */
#pragma once

#include "lobby/table_manager.h"
#include "tests/support/harness.h"

namespace game {

// The lobby's pages with nothing on them, for tests of what opens one.
inline TableManager& AddLobbyPages(tests::Harness& game) {
  // The six buttons share one id and one style, so nothing but their order tells them apart.
  Object& layer = game.OpenXml(R"(
    <TableManager tag="TabularLayer">
      <Box id="storePage"/> <Box id="main"/> <Box id="club"/> <Box id="diceCollectionLayer"/>
      <Box id="rewardsPage"/> <Box id="eventsPage"/> <Box id="headUpLayer"/>
      <Dock id="dock">
        <Box id="highlight"/>
        <Button id="buttons" style="dockButton"/> <Button id="buttons" style="dockButton"/>
        <Button id="buttons" style="dockButton"/> <Button id="buttons" style="dockButton"/>
        <Button id="buttons" style="dockButton"/> <Button id="buttons" style="dockButton"/>
      </Dock>
    </TableManager>)");
  return *layer.Get<TableManager>();
}

}  // namespace game
