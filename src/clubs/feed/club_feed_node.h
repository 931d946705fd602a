#pragma once

#include "clubs/feed/club_chat_scroll_data.h"
#include "engine/binding.h"

namespace game {

using namespace engine;

// The part of a feed row that draws one kind of line. A row shows one of them at a time.
class ClubFeedNode : public Component {
 public:
  virtual void Show(const ClubChatScrollData& line) = 0;
};

}  // namespace game
