/*
 * Sorts the feed's lines into four parts and joins them into a new list, leaving the given one as
 * it is. Only offers are sorted by time; within the other parts the lines keep the order they came
 * in.
 */
#include "clubs/feed/feed_order.h"

#include <algorithm>
#include <vector>

#include "clubs/feed/club_chat_scroll_data.h"
#include "engine/values.h"

namespace game {
namespace {

// The order of these values is the order in the feed from the bottom up, and kParts is their
// number, used as the array size.
enum Part { kClaimable, kOpen, kClaimed, kConversation, kParts };

Part PartOf(const ClubChatScrollData& line, std::string_view ownGameCode) {
  using Kind = wire::ChatMessageType;
  switch (line.type) {
    case Kind::ClubOffer:
      return line.gameCode == ownGameCode || line.HasDonor(ownGameCode) ? kClaimed : kClaimable;
    case Kind::RequestCoin:
    case Kind::RequestGem:
    case Kind::RequestDice:
    case Kind::GameInvite:
      return kOpen;
    default:
      return kConversation;
  }
}

int64_t TimeOf(const ScrollEntry& offer) {
  int64_t time = 0;
  ReadValue(static_cast<const ClubChatScrollData&>(*offer).message, time);
  return time;
}

}  // namespace

ScrollEntries InFeedOrder(const ScrollEntries& lines, std::string_view ownGameCode) {
  std::vector<ScrollEntry> parts[kParts];
  for (const ScrollEntry& line : lines) {
    parts[PartOf(static_cast<const ClubChatScrollData&>(*line), ownGameCode)].push_back(line);
  }
  for (Part offers : {kClaimable, kClaimed}) {
    // An offer carries its time in its message; offers of equal time keep their order.
    std::ranges::stable_sort(parts[offers], std::greater(), &TimeOf);
  }
  auto ordered = ScrollEntries::Empty();
  for (const auto& part : parts) ordered.insert(ordered.end(), part.begin(), part.end());
  return ordered;
}

}  // namespace game
