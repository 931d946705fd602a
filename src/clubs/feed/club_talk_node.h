#pragma once

#include <string>

#include "clubs/feed/club_feed_node.h"
#include "engine/image.h"
#include "foundation/any_lang_support.h"
#include "social/avatar_picture.h"

namespace game {

// What a member wrote, or the emoji they sent. Others can be looked up and reported: a tap on their
// bubble shows the ways to that for a moment.
class ClubTalkNode : public ClubFeedNode {
 public:
  void Show(const ClubChatScrollData& line) override;
  void OpenReportBubble();
  void OpenReportModal();
  void OpenProfile();

 private:
  void ShowEmoji(const std::string& id);
  void FitBubble();
  void HideBubbles();

  Ref<Object> bubble;
  Ref<AnyLangSupport> text, sender;
  Ref<Image> emoji;
  Ref<AvatarPicture> avatar;
  Ref<Object> reportBubble, profileBubble;
  std::string gameCode_, userID_, message_;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubTalkNode::bubble>, Needs<&ClubTalkNode::text>, Needs<&ClubTalkNode::sender>,
            Needs<&ClubTalkNode::emoji>, Optional<&ClubTalkNode::avatar>,
            Optional<&ClubTalkNode::reportBubble>, Optional<&ClubTalkNode::profileBubble>,
            Tap<&ClubTalkNode::OpenReportBubble>, Tap<&ClubTalkNode::OpenReportModal>,
            Tap<&ClubTalkNode::OpenProfile>);
};

}  // namespace game
