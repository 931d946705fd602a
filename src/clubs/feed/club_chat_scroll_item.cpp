/*
 * Fills a row of the feed, which is reused for one line after another. SetInfo takes over the new
 * entry, completes its names, lets NodeFor pick the node that draws this kind of line and switches
 * the other nodes off. ShowWaiting comes last there, but also works alone when only the waiting
 * state has changed.
 */
#include "clubs/feed/club_chat_scroll_item.h"

#include <vector>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/image.h"
#include "engine/world.h"
#include "social/club_manager.h"

namespace game {
namespace {

const Components<ClubChatScrollItem> components;

}  // namespace

void SetGrey(Object& object, bool isGrey) {
  std::vector<Image*> images;
  object.CollectInChildren(images, true);
  for (Image* image : images) image->SetGrey(isGrey);
}

// Null leaves the row blank: for a result whose player list is null, and for a type that has no
// case here.
ClubFeedNode* ClubChatScrollItem::NodeFor(const ClubChatScrollData& line, bool isOwn) const {
  using enum wire::ChatMessageType;
  switch (line.type) {
    case Text:
    case Emoji:
      return isOwn ? right.get() : left.get();
    case Info:
      return centre.get();
    case RequestCoin:
    case RequestGem:
    case RequestDice:
      return request.get();
    case GameInvite:
      return invite.get();
    case GameResult:
      return line.players.IsNull() ? nullptr : result.get();
    case ClubOffer:
      return gift.get();
  }
  return nullptr;
}

void ClubChatScrollItem::SetInfo(const ScrollEntry& data) {
  auto before =
      std::exchange(clubChatScrollData, std::static_pointer_cast<ClubChatScrollData>(data));
  ClubChatScrollData& line = *clubChatScrollData;
  // Whoever has just given to one player does not give to the next one, too.
  bool isOther = before && (before->gameCode != line.gameCode || before->type != line.type);
  // The same sender and type count as the same line, so a request whose count has merely gone up
  // keeps its input.
  if (isOther) World::Current()->input->Outdate(Owner());
  // Must come before Show: the request node greys its own donate button there, and clearing the
  // whole row afterwards would undo that.
  if (std::exchange(isGrey_, false)) SetGrey(Owner(), false);
  const UserData& user = CurrentUser();
  bool isOwn = line.gameCode == user.gameCode;
  // An offer keeps the picture of its buyer there.
  if (isOwn && line.type != wire::ChatMessageType::ClubOffer) line.name = user.name;
  // Written into the shared entry itself, not into a copy.
  line.userID = The<ClubManager>().GetUserId(line.gameCode);
  ClubFeedNode* shown = NodeFor(line, isOwn);
  for (auto& node : {left, right, centre, request, invite, result, gift}) {
    node->Owner().SetActive(node.get() == shown);
  }
  if (shown) shown->Show(line);
  ShowWaiting();
}

// Acts only when the line and isGrey_ differ, so repeated calls cost nothing, and a row without
// data is left alone.
void ClubChatScrollItem::ShowWaiting() {
  if (!clubChatScrollData || clubChatScrollData->isWaiting == isGrey_) return;
  isGrey_ = !isGrey_;
  SetGrey(Owner(), isGrey_);
}

}  // namespace game
