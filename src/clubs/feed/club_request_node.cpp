/*
 * Draws a member's request for coins, gems or a dice face and lets the player give. Show keeps a
 * copy of the line and lays out the card, the wish and the meter. A tap goes through the network,
 * the reasons not to give and the club membership, in that order, and then sends the request to
 * the server. Neither the player's own funds nor the meter change here; the spinner blocks further
 * taps until Show runs again.
 */
#include "clubs/feed/club_request_node.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "clubs/feed/club_chat_scroll_item.h"
#include "clubs/feed/in_order.h"
#include "economy/chests/reward_card.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_helper.h"
#include "net/modals.h"
#include "net/network.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_value.h"

namespace game {
namespace {

using enum wire::ChatMessageType;

const Components<ClubRequestNode> components;

constexpr float kOwnX = 66;
constexpr float kOtherX = -150;
constexpr int kFewestCoins = 100;

// Whatever is neither dice nor gem gets the coin, which holds because the feed row sends only the
// three kinds of request to this node.
Sprite PictureOf(const ClubChatScrollData& request) {
  if (request.type == RequestDice) return DiceFace(request.diceID);
  return FindSprite(request.type == RequestGem ? "Sprites/currency/gem" : "Sprites/currency/coin");
}

std::string WishOf(const ClubChatScrollData& request) {
  if (request.type == RequestCoin) return characters::Lower(Localized("COINS"));
  if (request.type == RequestGem) return characters::Lower(Localized("GEMS"));
  // The entry can be missing or null. The wish then names just the face, such as "face 3", without
  // the dice before it.
  const auto* dice = The<ConfigManager>().GetDiceCollectionConfig().basicDices.Get(request.diceID);
  std::string name = dice && *dice ? Localized((*dice)->diceName) + " · " : "";
  return name + characters::Lower(Localized("FACE")) + " " + std::to_string(request.faceID);
}

}  // namespace

// The first reason found is the one the player reads, so having given already comes before a lack
// of means. The player's own request is not refused here; Show hides the button for it.
const char* ReasonNotToGive(const ClubChatScrollData& request) {
  const UserData& user = CurrentUser();
  if (request.HasDonor(user.gameCode)) return "ALREADY_DONATED";
  if (request.type == RequestDice) {
    // Null if the player doesn't own this dice at all; otherwise one number from which DiceValue
    // reads the copies of each face.
    const int64_t* dice = user.myDices.Get(request.diceID);
    if (!dice) return "NO_DICE_AVAILABLE";
    // The last copy of a face is never given away.
    if (wire::DiceValue(*dice).Copies(request.faceID) < 2) return "FACE_NOT_ENOUGH";
  }
  // One gem is enough to give, but coins need 100: a player with 99 is refused.
  if (request.type == RequestGem && user.gems <= 0) return "NO_GEMS";
  if (request.type == RequestCoin && user.gold < kFewestCoins) return "NO_COINS";
  return nullptr;
}

void ClubRequestNode::Show(const ClubChatScrollData& line) {
  line_ = line;
  const UserData& user = CurrentUser();
  bool isOwn = line.gameCode == user.gameCode;
  card->SetActive(!isOwn);
  ownCard->SetActive(isOwn);
  donateBtn->SetActive(!isOwn);
  // Ends the wait of an earlier tap, also when the row now shows another request.
  donateSpinner->SetActive(false);
  YrHelper::UpdateLocalPosX(Owner(), isOwn ? kOwnX : kOtherX);
  icon->SetSprite(PictureOf(line));
  icon->Owner().SetActive(bool(icon->GetSprite()));
  // The name comes last, so that nothing in it is replaced.
  auto& locale = The<LocaleManager>();
  text->SetText(InOrder(locale.GetLocaleReplace("CLUB_NEEDS", "WISH", WishOf(line), "NAME",
                                                characters::Isolated(line.name))));
  meter->UpdateBar(line.count, line.maxAmt);
  // Grey is only a look: the button still takes taps, which ReasonNotToGive then answers with
  // ALREADY_DONATED. Passing false clears the grey of an earlier line.
  SetGrey(*donateBtn, line.HasDonor(user.gameCode));
}

void ClubRequestNode::OnClick_Donate() {
  Click();
  if (donateSpinner->IsActive() || modals::CanShowNetworkError(true)) return;
  // Asked again at each tap, because gold, gems and dice can change while the request is on show.
  if (const char* reason = ReasonNotToGive(line_)) return FloatMessage(reason);
  const auto& membership = CurrentUser().clubData;
  if (!membership) return;
  // The game code is that of the member who asks, and count and donors go out as they were shown,
  // without this gift. The initializers must keep the order in which the wire types declare their
  // fields.
  Network::Send("us", "CDM",
                wire::PostChat{.channelCode = membership->clubCode,
                               .data = wire::ClubChatMessage{.type = line_.type,
                                                             .name = line_.name,
                                                             .gameCode = line_.gameCode,
                                                             .count = line_.count,
                                                             .maxAmt = line_.maxAmt,
                                                             .diceID = line_.diceID,
                                                             .faceID = line_.faceID,
                                                             .donors = line_.donors,
                                                             .expiry = line_.expiry}});
  // Comes after all the early returns, so a refused tap doesn't lock the button.
  donateSpinner->SetActive(true);
}

}  // namespace game
