#pragma once

#include "clubs/feed/club_feed_node.h"
#include "foundation/base_scroll_item.h"

namespace game {

// A row of the club feed. Each kind of line has a node that draws it.
class ClubChatScrollItem : public BaseScrollItem {
 public:
  // What it shows at the moment.
  std::shared_ptr<ClubChatScrollData> clubChatScrollData;

  void SetInfo(const ScrollEntry& data) override;
  // Grey until the server has confirmed the line.
  void ShowWaiting();

 private:
  ClubFeedNode* NodeFor(const ClubChatScrollData& line, bool isOwn) const;

  Ref<ClubFeedNode> left, right, centre, request, invite, result, gift;
  bool isGrey_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubChatScrollItem::left>, Needs<&ClubChatScrollItem::right>,
            Needs<&ClubChatScrollItem::centre>, Needs<&ClubChatScrollItem::request>,
            Needs<&ClubChatScrollItem::invite>, Needs<&ClubChatScrollItem::result>,
            Needs<&ClubChatScrollItem::gift>);
};

// All pictures of an object and of what is below it.
void SetGrey(Object& object, bool isGrey);

}  // namespace game
