/*
 * Turns received donations into rows of a scroll list and draws each row. Initialize wraps every
 * donation in an entry of its own and hands the entries to the list. SetInfo takes one entry,
 * shows the donor, and lets GiftOf choose picture and text by the donation's type. A tap on the
 * row opens the profile of the donor whose id SetInfo stored last.
 */
#include "clubs/gifts/donation_receive_modal.h"

#include "account/config_manager.h"
#include "economy/chests/reward_card.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "social/profile/open_profile.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DonationReceiveModal, DonationReceiveScrollItem> components;

struct Gift {
  Sprite picture;
  std::string text;
};

// Without a picture there is nothing to show.
Gift GiftOf(const wire::DonationsReceived& donation) {
  // Coins and gems show their amount, so 250 coins read "+250"; the two dice types share one case
  // and show the die's name instead.
  switch (donation.type) {
    case 6:
      return {FindSprite("Sprites/currency/coin"), "+" + std::to_string(donation.coins)};
    case 7:
      return {FindSprite("Sprites/currency/gem"), "+" + std::to_string(donation.gems)};
    case 5:
    case 8: {
      const wire::NewDice& dice = The<ConfigManager>().GetDiceCollectionInfo(donation.DiceId);
      return {DiceFace(donation.DiceId), Localized(dice.diceName)};
    }
    default:
      return {};
  }
}

}  // namespace

void DonationReceiveScrollItem::SetInfo(const ScrollEntry& data) {
  // The cast is unchecked, so the list must hold DonationReceiveScrollData and nothing else, as
  // Initialize sees to.
  const auto& donation = static_cast<const DonationReceiveScrollData&>(*data).donation;
  userID_ = donation.userID;
  donorName->SetLangText(donation.donorName);
  avatar->SetAvatarId(donation.donorAvatarID);
  Gift given = GiftOf(donation);
  // A type that GiftOf doesn't know has no picture; the gift is then hidden while the donor stays
  // visible.
  gift->SetActive(bool(given.picture));
  icon->SetSprite(given.picture);
  // The very face that came.
  bool isFace = donation.FaceId > 0;
  // Both are set on each call, so a row filled again doesn't keep the picture of its former
  // donation.
  icon->Owner().SetActive(!isFace);
  face->Owner().SetActive(isFace);
  if (isFace) face->Show(donation.DiceId, donation.FaceId);
  amount->SetText(given.text);
}

void DonationReceiveScrollItem::OnProfileView() {
  Click();
  OpenProfileOf({.userId = userID_});
}

void DonationReceiveModal::Initialize(const wire::List<wire::DonationsReceived>& donations) {
  auto rows = ScrollEntries::Empty();
  for (const wire::DonationsReceived& donation : donations) {
    auto row = std::make_shared<DonationReceiveScrollData>();
    row->donation = donation;
    rows.push_back(row);
  }
  // With no donations the list isn't touched at all.
  if (!rows.empty()) list->SetData(std::move(rows));
}

}  // namespace game
