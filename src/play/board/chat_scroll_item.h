#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "rules/game_data.h"
#include "social/avatar_picture.h"

namespace game {

using namespace engine;

// A line of the table's chat: the player's own stand on the left, those of others on the right, and
// the notice of the house across both.
class ChatScrollItem : public Component {
 public:
  void SetInfo(const rules::ChatRow& row);
  void OpenReportModal();

 private:
  Ref<Object> leftNode, rightNode, yrNode, reportButton;
  Ref<Label> leftName, leftMessage, rightName, rightMessage;
  Ref<Image> leftBubble, rightBubble, leftColor, rightColor;
  Ref<AvatarPicture> leftFace, rightFace;
  std::string gameCode_, message_;

 public:
  static constexpr auto scene =
      Scene(Needs<&ChatScrollItem::leftNode>, Needs<&ChatScrollItem::rightNode>,
            Needs<&ChatScrollItem::yrNode>, Needs<&ChatScrollItem::reportButton>,
            Needs<&ChatScrollItem::leftName>, Needs<&ChatScrollItem::leftMessage>,
            Needs<&ChatScrollItem::rightName>, Needs<&ChatScrollItem::rightMessage>,
            Needs<&ChatScrollItem::leftBubble>, Needs<&ChatScrollItem::rightBubble>,
            Needs<&ChatScrollItem::leftColor>, Needs<&ChatScrollItem::rightColor>,
            Needs<&ChatScrollItem::leftFace>, Needs<&ChatScrollItem::rightFace>,
            Tap<&ChatScrollItem::OpenReportModal>);
};

}  // namespace game
