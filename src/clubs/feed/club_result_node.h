#pragma once

#include <vector>

#include "clubs/feed/club_feed_node.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "social/set_badge.h"

namespace game {

// A player of a game that has ended.
class SetClubPlayerInfo : public Component {
 public:
  // Two players have more room than four.
  void SetInfo(const wire::ClubPlayerInfo& player, bool isDuel);

 private:
  Ref<Label> rank;
  Ref<AnyLangSupport> clubName, playerName;
  Ref<SetBadge> badge;
  Ref<Object> crown, disc;

 public:
  static constexpr auto scene =
      Scene(Needs<&SetClubPlayerInfo::rank>, Needs<&SetClubPlayerInfo::clubName>,
            Needs<&SetClubPlayerInfo::playerName>, Needs<&SetClubPlayerInfo::badge>,
            Needs<&SetClubPlayerInfo::crown>, Needs<&SetClubPlayerInfo::disc>);
};

// How a game ended in which members of the club played.
class ClubResultNode : public ClubFeedNode {
 public:
  void Show(const ClubChatScrollData& line) override;
  // Shows for a moment what the game was played for.
  void Onclick_More();

 private:
  void ShowGame(const ClubChatScrollData& line, bool isTeam);

  Ref<Object> duel, table, details;
  // From rank 1 on.
  std::vector<Ref<SetClubPlayerInfo>> duelists, players;
  Ref<Image> modeIcon;
  Ref<Label> roomType, bet;
  bool isSliding_ = false;

 public:
  static constexpr auto scene = Scene(
      Needs<&ClubResultNode::duel>, Needs<&ClubResultNode::table>, Needs<&ClubResultNode::details>,
      Needs<&ClubResultNode::duelists>, Needs<&ClubResultNode::players>,
      Needs<&ClubResultNode::modeIcon>, Needs<&ClubResultNode::roomType>,
      Needs<&ClubResultNode::bet>, Tap<&ClubResultNode::Onclick_More>);
};

}  // namespace game
