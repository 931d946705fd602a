/*
 * Turns a feed line from the wire into the entry that the list keeps, and looks up donors in it.
 */
#include "clubs/feed/club_chat_scroll_data.h"

#include <algorithm>

namespace game {

// Copies field by field, so a new wire field gets here only if it is added by hand. isWaiting
// keeps its default of false.
std::shared_ptr<ClubChatScrollData> ClubChatScrollData::Of(const wire::ClubChatMessage& line) {
  auto data = std::make_shared<ClubChatScrollData>();
  data->type = line.type;
  data->message = line.Text;
  data->name = line.name;
  data->Text = line.Text;
  data->gameCode = line.gameCode;
  data->userID = line.userID;
  data->count = line.count;
  data->maxAmt = line.maxAmt;
  data->expiry = line.expiry;
  data->diceID = line.diceID;
  data->faceID = line.faceID;
  data->roomID = line.roomID;
  data->gameMode = line.gameMode;
  data->gameType = line.gameType;
  data->roomType = line.roomType;
  data->roomCost = line.roomCost;
  data->donors = line.donors;
  data->players = line.result;
  return data;
}

// Compares whole game codes; a line without donors gives false.
bool ClubChatScrollData::HasDonor(std::string_view code) const {
  return std::ranges::any_of(donors, [&](const wire::Text& donor) { return donor == code; });
}

}  // namespace game
