#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "wire/economy/reward_config.h"

namespace game {

using namespace engine;

// A gift with its price. It can be had as soon as its picture is there.
class GiftCard : public Component {
 public:
  std::function<void()> onOpen;

  void SetGiftInfo(const wire::Gift& gift);
  // The price for so many players.
  void UpdateCost(int players);
  void OpenGift();

 private:
  Ref<Image> giftImage;
  Ref<Object> spinner, goldPrice, gemPrice;
  std::vector<Ref<Label>> giftCost;  // on either price
  int32_t cost_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&GiftCard::giftImage>, Needs<&GiftCard::spinner>, Needs<&GiftCard::goldPrice>,
            Needs<&GiftCard::gemPrice>, Needs<&GiftCard::giftCost>, Tap<&GiftCard::OpenGift>);
};

}  // namespace game
