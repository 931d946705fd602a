#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/label.h"
#include "engine/toggle.h"
#include "foundation/base_modal.h"
#include "play/gifts/gift_card.h"
#include "play/gifts/gift_receiver.h"

namespace rules {
class PlayerData;
}

namespace game {

// The gifts that can be thrown to another player at the table, or to all of them.
class GiftModal : public BaseModal {
 public:
  // From the player's own seat the gifts are for everybody.
  void Initialize(int targetIndex);
  void OnSendAllToggle(bool sendAll);

  void OnCreated() override;

 private:
  using Players = std::vector<const rules::PlayerData*>;

  // All others who are still there.
  static Players Others();
  // The others, or the one who was chosen; nobody once that one has left.
  Players Receivers() const;
  void ShowReceivers();
  void ShowStocks();
  void FillCards();
  GiftCard& GetGiftCard(const std::string& giftName);
  void OpenGift(const std::string& giftId);
  void SendGift(const std::string& giftId, const Players& receivers);

  Template giftCardPrefab;
  Ref<Object> giftCardHolder, sendAll, pawns;
  Ref<Toggle> sendAllToggle;
  Ref<Label> heading, sendAllText, goldText, gemsText;
  std::vector<Ref<GiftReceiver>> receivers;         // the first in the middle
  std::map<std::string, Ref<GiftCard>> giftCards_;  // by name
  int targetIndex_ = 0;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&GiftModal::giftCardPrefab>, Needs<&GiftModal::giftCardHolder>,
      Needs<&GiftModal::sendAll>, Needs<&GiftModal::pawns>, Needs<&GiftModal::sendAllToggle>,
      Needs<&GiftModal::heading>, Needs<&GiftModal::sendAllText>, Needs<&GiftModal::goldText>,
      Needs<&GiftModal::gemsText>, Needs<&GiftModal::receivers>, Tap<&GiftModal::OnSendAllToggle>);
};

}  // namespace game
