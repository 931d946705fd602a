#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/label.h"
#include "engine/tween.h"
#include "play/board/auto.h"
#include "play/board/dice.h"
#include "play/board/seat_layout.h"
#include "play/board/seat_talk.h"
#include "play/board/team_handler.h"
#include "play/board/timer.h"
#include "social/avatar_picture.h"

namespace rules {
class PlayerData;
}

namespace game {

class Table;

// A seat: the player, the dice and the clock of the turn. The board places it and tells it what
// happens; it tells the rules when the player rolls, when the dice lie still and when time is up.
class PlayerHandler : public Component {
 public:
  // Seat `index`, empty. A seat that is turned faces the far side of the device.
  void Initialize(int index, bool mirrored, bool turned);
  int Index() const { return index_; }
  void AddPlayer(const rules::PlayerData& player);

  void ToggleInvite(bool show);
  void ToggleLeft(bool show);
  void ShowPartner();
  void ShowRank(int rank);

  void StartTurn(float timeLeft, float totalTime, bool enableDice);
  void EndTurn();
  void DeActivateDice();
  void PauseTimer() { timer->PauseTimer(); }
  void ResumeTimer() { timer->ResumeTimer(); }
  bool IsLit() const { return form_.lit; }

  // Rolls the dice; without values they follow by DiceResult.
  void RollDice(std::span<const int> diceResult, int numDices);
  // The values of the player's own roll.
  void DiceResult(std::span<const int> diceResult, int numDices);
  void UndoRoll(int numDices);
  void GrayOutDice(int num);
  void TurnAutoOffAck();
  Vec2 DicePosition() const { return dices_[0]->Owner().Position(); }
  // The last gift that the player got stays beside the player's picture.
  void ShowGift(const Sprite& gift);
  Vec2 GiftPosition() const { return lastGift->Owner().Position(); }
  bool IsTalking() const { return talk->IsTalking(); }

  void DiceClicked();
  void TurnAutoOff();
  void OpenProfile();
  void OpenGiftsModal();

  // How much room the seat has, from the board.
  void SetSize(Vec2 size);
  void OnCreated() override;

 private:
  Table& GetTable() const;
  rules::PlayerData* Player() const;
  bool IsOwnSeat() const;
  void SetLit(bool lit);
  // Little time is left.
  void ShowHurry(bool hurries);
  void ColourRing();
  std::vector<Object*> ShownButtons() const;
  void Arrange();
  void ToggleDiceButton(bool enabled);
  void ShowNameOrAuto();
  void ShowPlayed(bool played);
  bool TakesGifts() const;
  void UpdateDiceHolder();
  void ArrangeHeldDice();
  void ShowHeldDice(size_t slot, int value, int count);
  void OnDiceResult();
  void OnTimeUp();
  void UndoDie(Dice& die, std::function<void()> blank);

  Ref<Image> plate, playerColor, tray, glow, ring, rankImage, namePlate, lastGift;
  Ref<Object> activeMode, inviteMode, playerLeft, pointer, spinner, giftWrap, diceHolder, photo;
  Ref<Label> playerName;
  Ref<AvatarPicture> fbAvatar;
  Ref<Dice> dice1, dice2;
  Ref<Button> diceButton;
  std::vector<Ref<Image>> heldDice;
  Ref<Timer> timer;
  Ref<TeamHandler> teamHandler;
  Ref<Auto> autoPlay;
  Ref<SeatTalk> talk;
  Ref<Group> buttons;  // gift, chat and voice; there is no room for them on the lit seat

  int index_ = 0;
  std::string playerId_;  // who sits here, or did last
  SeatForm form_;
  std::array<Ref<Dice>, 2> dices_;
  bool limitExceeded_ = false;  // the held dice are counted by value until the turn ends
  Sequence rollAnimation_;
  Tween nod_;    // of the arrow that shows the dice
  Tween hurry_;  // of the picture, while little time is left

 public:
  static constexpr auto scene = Scene(
      Needs<&PlayerHandler::plate>, Needs<&PlayerHandler::playerColor>, Needs<&PlayerHandler::tray>,
      Needs<&PlayerHandler::glow>, Needs<&PlayerHandler::ring>, Needs<&PlayerHandler::rankImage>,
      Needs<&PlayerHandler::namePlate>, Needs<&PlayerHandler::lastGift>,
      Needs<&PlayerHandler::activeMode>, Needs<&PlayerHandler::inviteMode>,
      Needs<&PlayerHandler::playerLeft>, Needs<&PlayerHandler::pointer>,
      Needs<&PlayerHandler::spinner>, Needs<&PlayerHandler::giftWrap>,
      Needs<&PlayerHandler::diceHolder>, Needs<&PlayerHandler::photo>,
      Needs<&PlayerHandler::playerName>, Needs<&PlayerHandler::fbAvatar>,
      Needs<&PlayerHandler::dice1>, Needs<&PlayerHandler::dice2>, Needs<&PlayerHandler::diceButton>,
      Needs<&PlayerHandler::heldDice>, Needs<&PlayerHandler::timer>,
      Needs<&PlayerHandler::teamHandler>, Needs<&PlayerHandler::autoPlay>,
      Needs<&PlayerHandler::talk>, Needs<&PlayerHandler::buttons>, Tap<&PlayerHandler::DiceClicked>,
      Tap<&PlayerHandler::TurnAutoOff>, Tap<&PlayerHandler::OpenProfile>,
      Tap<&PlayerHandler::OpenGiftsModal>);
};

}  // namespace game
