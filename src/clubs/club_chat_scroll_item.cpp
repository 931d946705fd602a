/*
 * Shows the text of a feed line in its row and keeps the line, which must be ClubChatScrollData.
 */
#include "clubs/club_chat_scroll_item.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<ClubChatScrollItem> components;

}  // namespace

void ClubChatScrollItem::SetInfo(const ScrollEntry& data) {
  clubChatScrollData = std::static_pointer_cast<ClubChatScrollData>(data);
  message->SetText(clubChatScrollData->message);
}

}  // namespace game
