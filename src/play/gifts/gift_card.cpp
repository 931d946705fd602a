/*
 * Fills a gift's card with its price and picture, and lets it be opened once the picture has
 * replaced the spinner.
 */
#include "play/gifts/gift_card.h"

#include "engine/component_type.h"
#include "foundation/number_formatter.h"
#include "play/gifts/gift_picture.h"

namespace game {
namespace {

const Components<GiftCard> components;

constexpr int kCoins = 1;

}  // namespace

void GiftCard::SetGiftInfo(const wire::Gift& gift) {
  cost_ = gift.cost;
  goldPrice->SetActive(gift.costType == kCoins);
  gemPrice->SetActive(gift.costType != kCoins);
  UpdateCost(1);
  giftImage->Owner().SetActive(false);
  spinner->SetActive(true);
  // The picture may arrive before this call returns, so the spinner is switched on beforehand. If
  // none arrives, it stays and OpenGift does nothing.
  FindGiftPicture(gift, *this, [this](const Sprite& picture) {
    giftImage->SetSprite(picture);
    giftImage->Owner().SetActive(true);
    spinner->SetActive(false);
  });
}

void GiftCard::UpdateCost(int players) {
  // Multiplied as double, so a high cost times several players cannot overflow an int.
  std::string price = NumberFormatter::ToSimpleK(double(cost_) * players);
  for (auto& label : giftCost) label->SetText(price);
}

void GiftCard::OpenGift() {
  if (!spinner->IsActiveSelf()) onOpen();
}

}  // namespace game
