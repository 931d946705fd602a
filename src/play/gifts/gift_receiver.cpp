/*
 * Shows one receiver's avatar with the ring and mark of the seat.
 */
#include "play/gifts/gift_receiver.h"

#include "engine/component_type.h"
#include "play/board/seat_look.h"
#include "rules/player_data.h"

namespace game {
namespace {

const Components<GiftReceiver> components;

}  // namespace

void GiftReceiver::Show(const rules::PlayerData& player) {
  picture->SetAvatarId(player.avatarId, player.profilePicURL);
  // The mask keeps the index from 0 to 3: 5 would give 1.
  ring->SetSprite("Sprites/lobby/ring_" + std::string(kSeatColors[player.index & 3]));
  mark->SetSprite(SeatSprite("mark", player.index));
}

}  // namespace game
