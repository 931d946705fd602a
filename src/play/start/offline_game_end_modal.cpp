/*
 * Shows the result of an offline game on a podium. Initialize fits the fixed parts to the player
 * count and to teams, then uses ArrangePlaces to turn ranks by seat into seats by place, which
 * select the name and pawn for each place.
 */
#include "play/start/offline_game_end_modal.h"

#include <algorithm>
#include <string>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "play/board/seat_look.h"
#include "table/game_manager.h"
#include "table/offline_game_end.h"

namespace game {
namespace {

const Components<OfflineGameEndModal> components;

constexpr int kPlaces = 4;

}  // namespace

std::array<int, 4> OfflineGameEndModal::ArrangePlaces(const std::array<int32_t, 4>& ranks) {
  std::array<int, 4> places;
  places.fill(-1);
  // Ranks {2, 4, 2, 4} give {2, 0, 3, 1}: seat 2 finds place 1 taken and moves up to 0, and seat 3
  // moves from 3 to 2.
  for (int seat = 0; seat < kPlaces; ++seat) {
    int place = ranks[seat] - 1;
    // A rank outside 1 to 4 keeps its seat off the podium.
    if (place < 0 || place >= kPlaces) continue;
    while (place > 0 && places[place] != -1) --place;
    if (places[place] == -1) places[place] = seat;
  }
  return places;
}

void OfflineGameEndModal::Initialize(const OfflineGameEnd& end) {
  PlaySound("cheer");
  Heading->SetTag(end.heading);
  Player3->SetActive(end.playerCount > 2);
  Player4->SetActive(end.playerCount == kPlaces);
  Crown2->SetActive(end.teamup);
  // The winners' place is shared, and so is the other one.
  constexpr int kTeamRanks[] = {1, 1, 2};
  // kTeamRanks has three entries, so the scene must bind no more than three medals; the last place
  // has a label instead.
  for (int i = 0; i < std::ssize(medals); ++i) {
    int rank = end.teamup ? kTeamRanks[i] : i + 1;
    medals[i]->SetSprite("Sprites/look/medal_" + std::to_string(rank));
  }
  lastRank->SetText(end.teamup ? "2" : "4");

  std::array<int, 4> places = ArrangePlaces(end.ranks);
  for (int i = 0; i < kPlaces; ++i) {
    int seat = places[i];
    if (seat == -1) continue;
    PlayerNames[i]->SetText(end.playerNames[seat]);
    borders[i]->SetSprite("Sprites/lobby/pawn_" + std::string(kSeatColors[seat]) + "_laugh");
  }
}

void OfflineGameEndModal::OnHomeBtnClicked() {
  Click();
  auto& games = The<GameManager>();
  // A game can be played before the first login.
  The<UserManager>().userData ? games.MoveToLobby() : games.MoveToLogin();
}

}  // namespace game
