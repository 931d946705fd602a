#pragma once

#include "engine/image.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_scroll_item.h"
#include "social/avatar_picture.h"
#include "social/chat/chat_rows.h"

namespace game {

// One side of a chat's row: a bubble with a line, or an emoji, and the time beside it.
class ChatBubble : public Component {
 public:
  void Show(const LobbyChatMessageData& line);

 private:
  Ref<Object> bubble, beside;
  Ref<AnyLangSupport> sender, text, longSender, longText;
  Ref<Image> emoji;
  Ref<Label> time;
  Ref<AvatarPicture> avatar;
  float side = 1;  // -1 grows from the right

 public:
  static constexpr auto scene =
      Scene(Needs<&ChatBubble::bubble>, Needs<&ChatBubble::beside>, Needs<&ChatBubble::sender>,
            Needs<&ChatBubble::text>, Needs<&ChatBubble::longSender>, Needs<&ChatBubble::longText>,
            Needs<&ChatBubble::emoji>, Needs<&ChatBubble::time>, Optional<&ChatBubble::avatar>,
            Setting<&ChatBubble::side>);
};

// A row of a chat: a line of the friend or of the player, or a notice between them.
class LobbyChatScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;

 private:
  Ref<ChatBubble> left, right;
  Ref<Object> centre, chip, unreadLines;
  Ref<AnyLangSupport> centreText;

 public:
  static constexpr auto scene =
      Scene(Needs<&LobbyChatScrollItem::left>, Needs<&LobbyChatScrollItem::right>,
            Needs<&LobbyChatScrollItem::centre>, Needs<&LobbyChatScrollItem::chip>,
            Needs<&LobbyChatScrollItem::unreadLines>, Needs<&LobbyChatScrollItem::centreText>);
};

}  // namespace game
