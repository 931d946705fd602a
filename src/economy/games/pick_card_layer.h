#pragma once

#include <vector>

#include "economy/games/pick_card.h"
#include "economy/store/buy_button.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "foundation/awaited.h"
#include "foundation/base_modal.h"
#include "foundation/claim.h"
#include "foundation/event_payloads.h"
#include "services/ad_request.h"

namespace wire {
struct CardSelectResponse;
}

namespace game {

// The magic pick: one of three cards, free now and then, and ten times as good for a magic pick. An
// advertisement may allow a second card.
class PickCardLayer : public BaseModal {
 public:
  void Initialize();
  // A tap on a card: it comes forward, and turns as soon as the server has told its prize. That of
  // a second card is known before.
  void OnCard(size_t card);
  void OnCollect();
  void OnClickPickAgain();

  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override { ad_.Forget(); }
  void OnBackBtn(const EventData* data) override;

 private:
  enum class State { kDealing, kReady, kPicked, kOpen, kReadyAgain };

  void GetSelectedCard(const wire::CardSelectResponse& won);
  void Reveal(int quantity, wire::GameCurrencyType type, bool mayPickAgain);
  void PutPrize(int quantity, wire::GameCurrencyType type);
  void ShowPrizes();
  void GetCardSet();
  void Deal();
  bool MustBuy() const;
  void ShowPrompt();
  void CardSelectAgainAck(const EventDataCSAAck& answer);
  void LetLeaveLater();
  void OnUserFetched();
  void DealOthers();
  int Multiplier() const { return isFree_ ? 1 : 10; }

  std::vector<Ref<PickCard>> cards;
  Ref<Label> pick, hint, nextCardTimeVal, pickCount;
  Ref<Object> shade, timesTen, nextCardTime, collectButton, pickAgainBtn, spinner, closeBtn;
  Ref<BuyButton> buyBtn;
  Ref<Particles> effect;

  State state_ = State::kDealing;
  bool isFree_ = true;
  bool newCardSetAssigned_ = false;  // the stored set is for the free card that waits
  size_t middle_ = 1;                // the card that lies there; the picked one comes there
  Awaited answer_;
  AdRequest ad_;            // for a second card
  Claim claim_;             // of that
  EventDataCSAAck second_;  // its prize

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&PickCardLayer::cards>, Needs<&PickCardLayer::pick>,
      Needs<&PickCardLayer::hint>, Needs<&PickCardLayer::nextCardTimeVal>,
      Needs<&PickCardLayer::pickCount>, Needs<&PickCardLayer::shade>,
      Needs<&PickCardLayer::timesTen>, Needs<&PickCardLayer::nextCardTime>,
      Needs<&PickCardLayer::collectButton>, Needs<&PickCardLayer::pickAgainBtn>,
      Needs<&PickCardLayer::spinner>, Needs<&PickCardLayer::closeBtn>,
      Needs<&PickCardLayer::buyBtn>, Needs<&PickCardLayer::effect>, Tap<&PickCardLayer::OnCard>,
      Tap<&PickCardLayer::OnCollect>, Tap<&PickCardLayer::OnClickPickAgain>);
};

// The free card, or one that costs a magic pick.
void AskForCard(bool isMagicPick);

}  // namespace game
