/*
 * Builds the row of lobby tiles in the order the user data gives, with one page dot for each tile.
 * OnCreated makes them once, and OnEnabled then tells each tile whether the player's xp is enough
 * for it. A tile's place in tiles_ is also its page number, which OnPage and ScrollToPage rely on.
 */
#include "home/scroll_layout_lobby.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/resources.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<ScrollLayoutLobby> components;

struct TileKind {
  ScrollLayoutTile tile;
  const char* layout;
  // A pointer to the field, not its value, because the limit belongs to the user data and is read
  // at each check.
  int32_t UserData::*minXp;
};
constexpr TileKind kKinds[] = {
    {ScrollLayoutTile::ClubLeague, "ClubLeagueLobbyTile", &UserData::clubMinXPReq},
    {ScrollLayoutTile::League, "LeagueLobbyTile", &UserData::leagueMinXp},
    {ScrollLayoutTile::Vault, "VaultLobbyTile", &UserData::vaultMinXp},
};

const TileKind* Find(ScrollLayoutTile tile) {
  auto* found = std::ranges::find(kKinds, tile, &TileKind::tile);
  return found == std::end(kKinds) ? nullptr : found;
}

}  // namespace

bool ScrollLayoutLobby::CanShow(ScrollLayoutTile tile, const UserData& player) {
  const TileKind* kind = Find(tile);
  return kind && player.xp >= player.*kind->minXp;
}

void ScrollLayoutLobby::OnCreated() {
  ListenWhileShown("user-get", this, &ScrollLayoutLobby::OnEnabled);
  auto& order = CurrentUser().lobbyTileLayout;
  // The order is a reference, so this default is written into the user data as well.
  if (order.empty()) order = {0, 1, 2};
  for (int32_t tile : order) AddTile(static_cast<ScrollLayoutTile>(tile));
  if (tiles_.empty()) return;
  // The second one is in the middle of three.
  int first = std::min<int>(1, static_cast<int>(tiles_.size()) - 1);
  scrollSnap->GoTo(first, false);
  OnPage(first);
}

void ScrollLayoutLobby::AddTile(ScrollLayoutTile tile) {
  const TileKind* kind = Find(tile);
  Template source =
      kind ? resources::FindTemplate(std::string("Prefabs/Lobby/") + kind->layout) : Template();
  // An unknown tile or missing template adds neither tile nor dot, so pages and dots still match.
  if (!source) return;
  auto* made = Instantiate(source, scrollContent.get()).GetInChildren<LobbyTile>(true);
  auto* dot = Instantiate(pageIndicator, navContainer.get()).Get<PageIndicator>();
  tiles_.push_back({tile, made, dot});
}

void ScrollLayoutLobby::OnEnabled() {
  for (const Tile& tile : tiles_) {
    // The flag is true when the tile is still out of reach. A prefab without a LobbyTile keeps its
    // page but is passed over here.
    if (tile.tile) tile.tile->Initialize(!CanShow(tile.kind, CurrentUser()));
  }
}

void ScrollLayoutLobby::OnPage(int page) {
  for (int i = 0; i < static_cast<int>(tiles_.size()); ++i) {
    PageIndicator& dot = *tiles_[i].dot;
    i == page ? dot.ActiveTransition() : dot.InactiveTransition();
  }
}

void ScrollLayoutLobby::ScrollToPage(ScrollLayoutTile tile) {
  auto found = std::ranges::find(tiles_, tile, &Tile::kind);
  // A tile that was not built leads to the first page.
  scrollSnap->GoTo(found == tiles_.end() ? 0 : static_cast<int>(found - tiles_.begin()));
}

}  // namespace game
