#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/binding.h"
#include "play/board/board_geometry.h"
#include "play/board/player_handler.h"
#include "play/board/speech_bubble.h"
#include "play/board/table_effects.h"
#include "play/start/game_code_panel.h"
#include "rules/board_view.h"

namespace game {

class Table;
class UndoHandler;

// What the boards of all games share: the seats around them, turns, dice, the undo window, gifts
// and what players say. `View` is what the rules know of the board.
//
// The seats stand at the board's corners, in this order: the viewing seat at the lower left, then
// clockwise.
template <class View>
class SeatedBoard : public Component, public View {
 public:
  void OnStart() override;
  void OnDestroyed() override;
  void OnLayout() override;

  void AddPlayer(int index, bool canStart) override;
  void RemovePlayer(int index, bool canStart) override;
  void PlayerQuit(int index) override;

  void StartGame(int index) override;
  void SwitchTurn(int index, int lastIndex) override;
  void ReStartTurn(int index) override;
  void EnableDiceRoll(int index) override { StartTurn(index, true); }
  void EndTurn(int index) override;
  void RollDice(int index, int numDices, std::span<const int> values) override;
  void DeActivateDice(int index) override;
  void TurnAutoOffAck(int index) override;

  bool IsUndoActive() override;
  void EnableUndo(int gemCost, float timeLeft, float totalTime) override;
  void StopUndo() override;
  void UndoDice(int index, int numDices) override;
  void UpdateUndoLeft(int count) override;

  void NewEmoji(int id, int index) override;
  void NewMessage(std::string_view message, int index) override;
  void NewGift(std::string_view giftId, int index, int targetIndex) override;
  void ResetGifts() override;
  void ShowGameendAnimation(int index, bool showWinLossToast, std::span<const int32_t> ranks,
                            std::function<void()> done) override;

 protected:
  Table& GetTable() const { return *table_; }
  int ViewingSeat() const;
  virtual int CornerOf(int seat) const { return (seat - ViewingSeat() + 4) % 4; }
  // None for a seat that the table does not have.
  PlayerHandler* Seat(int index) const;
  // Fills all seats from the model.
  void ShowSeats();
  void StartTurn(int index, bool extraTurn);
  // Flies to the seat. `from` is a place in the world.
  void ShowXp(int xp, Vec2 from, int seat);
  // Of one of the effects' templates.
  template <class Effect>
  Effect& Add(const Template& source) {
    return *Instantiate(source, effects.get()).template Get<Effect>();
  }
  Vec2 InEffects(Vec2 world) const { return effects->ToLocal(world); }
  // Whose turn it is, beside the lit seat; -1 between turns.
  virtual void ShowTurn(int /*seat*/) {}
  // Shows the pawns of a seat, or hides them.
  virtual void ShowTokens(int seat, bool show) = 0;

  std::vector<Ref<PlayerHandler>> seats;  // by corner
  std::vector<Ref<SpeechBubble>> bubbles;
  // The board and its seats; it is as high as they need.
  Ref<Object> group, board;
  // The table top below them, where there is room for its rim.
  Ref<Object> backing;
  // The code of a private game, while friends are on their way.
  Ref<GameCodePanel> codePanel;
  Ref<Object> effects;  // what flies above all
  Ref<GameEndBanner> banner;
  Template gameXp, giftFlight;

 private:
  void ShowCode();
  void SeatPlayer(const rules::PlayerData& player);
  void ShowUndo();
  void Vibrate(int index);
  void ThrowGift(const Sprite& gift, int index, int targetIndex);
  void ArrangeSeats();
  void ArrangeRow(int leftCorner, int rightCorner, float middle, float height);

  Table* table_ = nullptr;
  Ref<UndoHandler> undo_;
  int ending_ = 0;  // what follows the end of a game

 public:
  static constexpr auto scene =
      Scene(Needs<&SeatedBoard::seats>, Needs<&SeatedBoard::bubbles>, Needs<&SeatedBoard::group>,
            Needs<&SeatedBoard::board>, Needs<&SeatedBoard::backing>, Needs<&SeatedBoard::effects>,
            Needs<&SeatedBoard::codePanel>, Needs<&SeatedBoard::banner>,
            Needs<&SeatedBoard::gameXp>, Needs<&SeatedBoard::giftFlight>);
};

}  // namespace game
