#pragma once

#include "clubs/feed/club_feed_node.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/widgets/fillbar.h"

namespace game {

// Why the player can't give what a member asks for: the tag of a text, or none.
const char* ReasonNotToGive(const ClubChatScrollData& request);

// What a member asks the club for, how much has come, and the button to give.
class ClubRequestNode : public ClubFeedNode {
 public:
  void Show(const ClubChatScrollData& line) override;
  void OnClick_Donate();

 private:
  Ref<Object> card, ownCard, donateBtn, donateSpinner;
  Ref<Image> icon;
  Ref<Label> text;
  Ref<Fillbar> meter;
  ClubChatScrollData line_;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubRequestNode::card>, Needs<&ClubRequestNode::ownCard>,
            Needs<&ClubRequestNode::donateBtn>, Needs<&ClubRequestNode::donateSpinner>,
            Needs<&ClubRequestNode::icon>, Needs<&ClubRequestNode::text>,
            Needs<&ClubRequestNode::meter>, Tap<&ClubRequestNode::OnClick_Donate>);
};

}  // namespace game
