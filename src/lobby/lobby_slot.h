#pragma once

#include "engine/binding.h"

namespace game {

using namespace engine;

// A place of the lobby that another folder of the game fills. An object named "VaultLobbyTile" with
// this component gets the layout assets/screens/Lobby/VaultLobbyTile.xml, or stays empty while
// there is none. That layout is made when the place is first shown.
class LobbySlot : public Component {
 public:
  // Makes the content now, if it is still missing.
  void Fill();

  // Whether something is shown here.
  bool HasContent() const;

  void OnCreated() override { Fill(); }
  void OnLayout() override;

 private:
  bool filled_ = false;
};

}  // namespace game
