/*
 * Fills a club line with the current user's data and hands it to the chat manager under the code
 * of the user's club.
 */
#include "social/chat/club_post.h"

#include "account/user_manager.h"
#include "foundation/device_manager.h"
#include "social/chat_manager.h"

namespace game {

wire::ClubChatMessage NewClubLine(wire::ChatMessageType type, const std::string& text) {
  const UserData& user = CurrentUser();
  return {.type = type,
          .name = user.name,
          .gameCode = user.gameCode,
          .Text = text,
          .expiry = "",
          .gameType = The<DeviceManager>().GetGameType()};
}

bool PostToClub(const wire::ClubChatMessage& line) {
  const auto& membership = CurrentUser().clubData;
  // Membership is tested first, as the club's code is read from it.
  return membership &&
         The<ChatManager>().PostChatMessage(line, wire::ChatType::CLUB, membership->clubCode);
}

}  // namespace game
