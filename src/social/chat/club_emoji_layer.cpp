/*
 * Shows the emoji to choose from and passes on the one tapped: as an event for the chat with a
 * friend, or as a line posted to the club.
 */
#include "social/chat/club_emoji_layer.h"

#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"
#include "net/modals.h"
#include "social/chat/club_post.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"

namespace game {
namespace {

const Components<ClubEmojiLayer> components;

}  // namespace

void ClubEmojiLayer::ShowLayer() {
  bool isBusy = The<ChatManager>().requestSend || !The<ClubManager>().clubData;
  // The friend's chat needs neither club data nor an idle chat manager.
  if (!isLobbyChat && isBusy) return;
  Owner().SetActive(true);
  emojiContainer->SetScale(0.6f);
  ScaleTo(*emojiContainer, 1, 0.2f);
}

void ClubEmojiLayer::OnClick_Emoji(int id) {
  if (modals::CanShowNetworkError(true)) return;
  if (isLobbyChat) {
    Raise("lobby-chat-post-emoji", std::to_string(id));
  } else if (!PostToClub(NewClubLine(wire::ChatMessageType::Emoji, std::to_string(id)))) {
    // The layer stays open when the club's line was refused.
    return;
  }
  CloseLayer();
}

}  // namespace game
