#pragma once

#include <vector>

#include "economy/store/buy_button.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "foundation/awaited.h"
#include "foundation/base_modal.h"
#include "foundation/claim.h"
#include "foundation/event_payloads.h"
#include "services/ad_request.h"

namespace wire {
struct CardBonus;
struct CardSelectResponse;
enum class GameCurrencyType : int32_t;
}  // namespace wire

namespace game {

// A card that lies face down until it is turned.
class PickCard : public Component {
 public:
  void SetCardInfo(int quantity, wire::GameCurrencyType type);
  wire::GameCurrencyType Type() const { return type_; }
  // Face down, and lying at its place again.
  void Deal(float delay, bool isPaid);
  void Turn(bool isPicked);
  // Leaves the light to another card.
  void StepBack();
  // Each lies where the other lay.
  void ChangePlaces(PickCard& other);
  bool IsOpen() const { return isOpen_; }
  void OnClick();

  void OnCreated() override;

 private:
  struct Place {
    Vec2 position;
    float turn = 0;
  };

  Ref<Object> face, back, glow;
  Ref<Image> backPicture, picture;
  Ref<Label> rewardType, amount;
  wire::GameCurrencyType type_{};
  Place home_, place_;
  bool isOpen_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&PickCard::face>, Needs<&PickCard::back>, Needs<&PickCard::glow>,
            Needs<&PickCard::backPicture>, Needs<&PickCard::picture>, Needs<&PickCard::rewardType>,
            Needs<&PickCard::amount>, Tap<&PickCard::OnClick>);
};

// The magic pick: one of three cards, free now and then, and ten times as good for a magic pick. An
// advertisement may allow a second card.
class PickCardLayer : public BaseModal {
 public:
  void Initialize();
  void OnCard(const PickCard& card);
  void OnCollect();
  void OnClickPickAgain();

  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override { ad_.Forget(); }
  void OnBackBtn(const EventData* data) override;

 private:
  enum class State { kDealing, kReady, kPicked, kOpen, kReadyAgain };

  void GetCardSet();
  void OnUserFetched();
  void DealOthers();
  void LetLeaveLater();
  void Deal();
  void ShowPrompt();
  void GetSelectedCard(const wire::CardSelectResponse& won);
  // Writes a prize on a card; the card that showed it so far takes over that card's own.
  void PutPrize(size_t card, int quantity, wire::GameCurrencyType type);
  // To the middle and in front of all others, which may lie in the shade.
  void BringForward(size_t card);
  void Reveal(bool mayPickAgain);
  int Multiplier() const { return isFree_ ? 1 : 10; }
  void CardSelectAgainAck(const EventDataCSAAck& answer);

  std::vector<Ref<PickCard>> cards;
  Ref<Label> pick, hint, nextCardTimeVal, pickCount;
  Ref<Object> shade, timesTen, nextCardTime, collectButton, pickAgainBtn, spinner, closeBtn;
  Ref<BuyButton> buyBtn;
  Ref<Particles> effect;

  State state_ = State::kDealing;
  bool isFree_ = true;
  bool newCardSetAssigned_ = false;  // the stored set is for the free card that waits
  size_t selectedCardIndex_ = 0;
  size_t middle_ = 1;  // the card that lies there
  Awaited answer_;
  AdRequest ad_;  // for a second card
  Claim claim_;   // of that
  int againQuantity_ = 0;
  wire::GameCurrencyType againType_{};

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&PickCardLayer::cards>, Needs<&PickCardLayer::pick>,
            Needs<&PickCardLayer::hint>, Needs<&PickCardLayer::nextCardTimeVal>,
            Needs<&PickCardLayer::pickCount>, Needs<&PickCardLayer::shade>,
            Needs<&PickCardLayer::timesTen>, Needs<&PickCardLayer::nextCardTime>,
            Needs<&PickCardLayer::collectButton>, Needs<&PickCardLayer::pickAgainBtn>,
            Needs<&PickCardLayer::spinner>, Needs<&PickCardLayer::closeBtn>,
            Needs<&PickCardLayer::buyBtn>, Needs<&PickCardLayer::effect>,
            Tap<&PickCardLayer::OnCollect>, Tap<&PickCardLayer::OnClickPickAgain>);
};

}  // namespace game
