#pragma once

#include "clubs/club_chat_scroll_data.h"
#include "engine/label.h"
#include "foundation/base_scroll_item.h"

namespace game {

// A row of the club feed.
class ClubChatScrollItem : public BaseScrollItem {
 public:
  // What it shows at the moment.
  std::shared_ptr<ClubChatScrollData> clubChatScrollData;

  void SetInfo(const ScrollEntry& data) override;

 private:
  Ref<Label> message;

 public:
  static constexpr auto scene = Scene(Needs<&ClubChatScrollItem::message>);
};

}  // namespace game
