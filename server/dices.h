#pragma once

#include <string_view>

#include "wire/account/user_payload.h"
#include "wire/common.h"
#include "wire/table/game_enums.h"

namespace server {

class Session;

// Copies of a face. Each also counts for the dice's card, which has levels.
void GiveFaces(wire::UserPayload& user, const wire::Text& dice, int face, int copies);
// Takes back one that its player seems never to have heard of. False when it is gone: who has
// passed it on had heard of it.
bool TakeFaceBack(wire::UserPayload& user, const wire::Text& dice, int face);

// One face of a dice that is open to the player: the next ones open as others are collected. New
// ones come in the order of the collection.
wire::ChestRewardData AnyDiceFace(const wire::UserPayload& user);

// Completes the first dice of somebody who has never collected one and lacks a single face.
void CompleteFirstDice(Session& session);

// Whether players can collect it.
bool IsDiceFace(const wire::Text& dice, int face);

// What a player rolls with at a table, and how it helps them to take rolls back.
struct TableDice {
  wire::Text id;
  float undoCost = 1;  // a factor
  bool hasExtraUndo = false;
};
// The card that they chose for such games; without one, the dice in use.
TableDice DiceFor(const wire::UserPayload& user, wire::GameMode mode, wire::RoomType room);

}  // namespace server
