/*
 * Declares the feed node for game invitations, which shows the price or a free entry and starts
 * the game on a tap.
 */
#pragma once

#include "clubs/feed/club_feed_node.h"
#include "engine/image.h"
#include "engine/label.h"

namespace game {

// A member's game that has room for others.
class ClubInviteNode : public ClubFeedNode {
 public:
  void Show(const ClubChatScrollData& line) override;
  void OnClick_Join();

 private:
  void ShowCost();

  Ref<Image> modeIcon;
  Ref<Label> message, code, joinText;
  Ref<Object> coinIcon, hint, spinner;
  // Show's own copy of the line, since the tap comes later and has no line passed to it.
  ClubChatScrollData line_;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubInviteNode::modeIcon>, Needs<&ClubInviteNode::message>,
            Needs<&ClubInviteNode::code>, Needs<&ClubInviteNode::joinText>,
            Needs<&ClubInviteNode::coinIcon>, Needs<&ClubInviteNode::hint>,
            Needs<&ClubInviteNode::spinner>, Tap<&ClubInviteNode::OnClick_Join>);
};

}  // namespace game
