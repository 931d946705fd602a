/*
 * Switches one seat between two looks: Search shows the roller and hides photo and ring, and
 * SetPlayerInfo turns that round once a player is known.
 */
#include "play/matching/matching_seat.h"

#include "engine/component_type.h"
#include "play/board/seat_look.h"

namespace game {
namespace {

const Components<MatchingSeat> components;

}  // namespace

void MatchingSeat::Search(int bet, bool showBet) {
  playerName->SetTag("SEARCHING");
  value->SetNum(bet);
  contri->SetActive(showBet);
  photo->Owner().SetActive(false);
  ring->Owner().SetActive(false);
  roller->SetActive(true);
}

void MatchingSeat::SetPlayerInfo(int index, const std::string& name, const std::string& avatarId,
                                 const std::string& profilePicURL) {
  playerName->SetLangText(name);
  photo->Owner().SetActive(true);
  photo->SetAvatarId(avatarId, profilePicURL);
  // The mask keeps the index within 0 to 3, so an index of 5 gets the ring colour of 1.
  ring->SetSprite("Sprites/lobby/ring_" + std::string(kSeatColors[index & 3]));
  ring->Owner().SetActive(true);
  roller->SetActive(false);
}

}  // namespace game
