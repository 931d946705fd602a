/*
 * Declares the popup for requests to the club, whose taps on coins and gems share one path while
 * dice take a detour through a modal. Each time it is enabled it sets itself up anew from the
 * club's data.
 */
#pragma once

#include <vector>

#include "engine/binding.h"
#include "engine/label.h"
#include "foundation/event_payloads.h"
#include "wire/social/club_chat.h"

namespace game {

using namespace engine;

// What the player can ask the club for, or how long it takes until they can ask again. It closes by
// itself after a few seconds.
class AskPopup : public Component {
 public:
  void OnClickAskCoins() { Ask(wire::ChatMessageType::RequestCoin); }
  void OnClickAskGems() { Ask(wire::ChatMessageType::RequestGem); }
  void OnClickAskDice();
  // Only deactivates the object. The component lives on and can still take the die chosen in the
  // modal.
  void ClosePopup() { Owner().SetActive(false); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  void Ask(wire::ChatMessageType type);
  void RequestDice(const EventDataRequestDice& wanted);
  void ShowChoices();

  // OnEnabled shows just one of these two, depending on whether the player's wait is over.
  Ref<Object> requestContainer, waitContainer;
  Ref<Object> askCoins, askGems, askDices;
  Ref<Label> maxCoinReq, maxGemReq, maxDiceReq, timer;
  Ref<Object> askContainerBase, askContainerLayoutBase, container;
  // Seconds until the popup closes, set anew by OnEnabled.
  float showTimer = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&AskPopup::requestContainer>, Needs<&AskPopup::waitContainer>,
            Needs<&AskPopup::askCoins>, Needs<&AskPopup::askGems>, Needs<&AskPopup::askDices>,
            Needs<&AskPopup::maxCoinReq>, Needs<&AskPopup::maxGemReq>, Needs<&AskPopup::maxDiceReq>,
            Needs<&AskPopup::timer>, Needs<&AskPopup::askContainerBase>,
            Needs<&AskPopup::askContainerLayoutBase>, Needs<&AskPopup::container>,
            Tap<&AskPopup::OnClickAskCoins>, Tap<&AskPopup::OnClickAskGems>,
            Tap<&AskPopup::OnClickAskDice>, Tap<&AskPopup::ClosePopup>);
};

}  // namespace game
