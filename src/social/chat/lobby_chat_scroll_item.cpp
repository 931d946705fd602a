/*
 * Fills a row of the chat from its data. The kind picks the left bubble for the friend, the right
 * one for the player, or the centre for a notice; SetInfo switches all three on or off, so nothing
 * of an earlier row stays in view. A bubble measures its text first and then decides between the
 * short and the long layout.
 */
#include "social/chat/lobby_chat_scroll_item.h"

#include <algorithm>

#include "engine/component_type.h"
#include "engine/resources.h"
#include "social/chat/chat_text.h"

namespace game {
namespace {

using Kind = LobbyChatMessageData::Kind;

const Components<ChatBubble, LobbyChatScrollItem> components;

constexpr float MAX_CHATBUBBLE_WIDTH = 500;
constexpr float MIN_CHATBUBBLE_WIDTH = 150;
constexpr float kAroundText = 85;
constexpr float kEmojiWidth = 92;
constexpr float kGap = 14;
constexpr Color kNotice{0.45f, 0.42f, 0.55f}, kAlert{0.66f, 0.16f, 0.21f};

// The friend's application decides what number it sends.
std::string EmojiPicture(const std::string& number) {
  std::string picture = "Sprites/Emoji/e_" + number;
  // The number becomes part of a path, so it must be a plain name and its picture must exist.
  // Otherwise the first emoji shows.
  bool isKnown = resources::IsSafeName(number) && !resources::FindFile(picture).empty();
  return isKnown ? picture : "Sprites/Emoji/e_1";
}

}  // namespace

void ChatBubble::Show(const LobbyChatMessageData& line) {
  bool isEmoji = line.msgType == wire::LobbyChatType::Emoji;
  bubble->SetActive(!isEmoji);
  emoji->Owner().SetActive(isEmoji);
  float width = kEmojiWidth;
  bool isLong = false;
  if (isEmoji) {
    emoji->SetSprite(EmojiPicture(line.message));
  } else {
    // Both layouts are filled, because the width that decides between them is known only once the
    // text is set.
    for (auto& name : {sender, longSender}) name->SetLangText(ShownLine(line.name));
    for (auto& words : {text, longText}) words->SetLangText(ShownLine(line.message));
    width = text->PreferredWidth() + kAroundText;
    // Tested before the clamp, which hides the excess. A text of 300 makes a bubble of 385; one of
    // 30 is raised from 115 to 150; one of 450 would need 535, so it gets 500 and the long layout.
    isLong = width > MAX_CHATBUBBLE_WIDTH;
    width = std::clamp(width, MIN_CHATBUBBLE_WIDTH, MAX_CHATBUBBLE_WIDTH);
    bubble->SetSize({width, bubble->Size().y});
  }
  // Two lines need the whole bubble; the name then stands above the time.
  for (auto& part : {sender, text}) part->Owner().SetActive(!isLong);
  for (auto& part : {longSender, longText}) part->Owner().SetActive(isLong);
  if (avatar) avatar->SetAvatarId(line.avatarId);
  time->SetText(line.datetimeString);
  // With side 1 a bubble of 300 puts the time 314 to the right of the bubble's position, with -1
  // as far to the left.
  beside->SetAnchoredPosition(
      {bubble->AnchoredPosition().x + side * (width + kGap), beside->AnchoredPosition().y});
}

void LobbyChatScrollItem::SetInfo(const ScrollEntry& data) {
  // The cast is not checked: this list must hold rows of this type, as MakeChatRows makes them.
  const auto& row = static_cast<const LobbyChatMessageData&>(*data);
  bool isLine = row.align == Kind::Friend || row.align == Kind::Own;
  left->Owner().SetActive(row.align == Kind::Friend);
  right->Owner().SetActive(row.align == Kind::Own);
  centre->SetActive(!isLine);
  if (isLine) return (row.align == Kind::Own ? right : left)->Show(row);
  bool isUnread = row.align == Kind::Unread;
  chip->SetActive(!isUnread);
  unreadLines->SetActive(isUnread);
  centreText->SetLangText(row.datetimeString);
  centreText->SetColor(isUnread || row.align == Kind::Muted ? kAlert : kNotice);
}

}  // namespace game
