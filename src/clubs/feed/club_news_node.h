#pragma once

#include <string>
#include <string_view>

#include "clubs/feed/club_feed_node.h"
#include "engine/label.h"

namespace game {

// What a line of news says. It travels as a mark such as "JO", perhaps with who brought it about.
struct ClubNews {
  std::string text;
  std::string addition;  // who accepted or invited a new member
  const char* color = "ink";
};
ClubNews ReadNews(std::string_view message, std::string_view name);

// News of the club, in its middle: who came, left, or got another role.
class ClubNewsNode : public ClubFeedNode {
 public:
  void Show(const ClubChatScrollData& line) override;

 private:
  Ref<Object> chip, subTextContainer;
  Ref<Label> text, mainText, subText;

 public:
  static constexpr auto scene = Scene(
      Needs<&ClubNewsNode::chip>, Needs<&ClubNewsNode::subTextContainer>,
      Needs<&ClubNewsNode::text>, Needs<&ClubNewsNode::mainText>, Needs<&ClubNewsNode::subText>);
};

}  // namespace game
