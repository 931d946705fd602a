#pragma once

#include <cstdint>
#include <vector>

#include "engine/binding.h"
#include "engine/page_scroller.h"
#include "engine/template.h"
#include "foundation/widgets/page_indicator.h"
#include "lobby/lobby_tile.h"

namespace game {

using namespace engine;

class UserData;

enum class ScrollLayoutTile : int32_t { ClubLeague = 0, League = 1, Vault = 2 };

// The carousel of the home page, with a tile for each competition in the order that the server
// wants.
class ScrollLayoutLobby : public Component {
 public:
  void ScrollToPage(ScrollLayoutTile tile);
  // Whether the player has come far enough for it.
  static bool CanShow(ScrollLayoutTile tile, const UserData& player);
  void OnPage(int page);

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void AddTile(ScrollLayoutTile tile);

  Ref<PageScroller> scrollSnap;
  Ref<Object> scrollContent, navContainer;
  Template pageIndicator;
  struct Tile {
    ScrollLayoutTile kind;
    Ref<LobbyTile> tile;
    Ref<PageIndicator> dot;
  };
  std::vector<Tile> tiles_;

 public:
  static constexpr auto scene =
      Scene(Needs<&ScrollLayoutLobby::scrollSnap>, Needs<&ScrollLayoutLobby::scrollContent>,
            Needs<&ScrollLayoutLobby::navContainer>, Needs<&ScrollLayoutLobby::pageIndicator>,
            Tap<&ScrollLayoutLobby::OnPage>);
};

}  // namespace game
