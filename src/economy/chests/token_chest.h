#pragma once

#include <memory>
#include <string>
#include <vector>

#include "economy/chests/chest_meter.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "engine/tween.h"
#include "foundation/widgets/count_handler.h"
#include "wire/economy/chest.h"

namespace wire {
struct ChestData;
}

namespace game {

class UserData;
struct EventChestData;

// How many chests a meter has filled, and how far the one on show is. A chest that is just full is
// on show until the next token comes.
struct ChestProgress {
  int full = 0;
  int shown = 0;
  static ChestProgress Of(int meter, int cap);
};
// How many chests of kills, or of goals, the player has filled.
int FullChests(wire::ChestType type);

// A chest of the lobby that fills with the tokens of the player's games. New ones fly in, those of
// a booster last.
class TokenChest : public Component {
 public:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  // Where the player's figures stand.
  struct Stock {
    int32_t wire::ChestData::*meter;
    int32_t wire::ChestData::*cap;
    int32_t UserData::*fresh;  // tokens that have not flown in yet
    int32_t UserData::*multiplier;
    int32_t UserData::*boostsBefore;
    int32_t UserData::*boostsLeft;
    wire::ChestType type;
    const char* neededTag;  // says how many are missing, in place of `neededWord`
    const char* neededWord;
  };
  explicit TokenChest(const Stock& stock) : stock_(stock) {}

  int Total() const;
  int Cap() const;
  bool IsFull() const { return ChestProgress::Of(Total(), Cap()).full > 0; }
  bool HasFresh() const;
  void ForgetFresh();
  // All but the tokens that are still to fly in.
  void ShowStock();
  void FlyTokens();
  // Opens the box of a full chest, or says what is missing.
  void OpenOrExplain();
  // Shows how many full chests wait behind the one that is open, or comes next.
  void CountWaiting();
  virtual void OnTokensLanded() {}
  // What a tap on a chest says that is not full.
  virtual std::string TextForMissing(const std::string& count) const;

  std::shared_ptr<void> pause_;  // of all popups, while there is something to see

 private:
  void ShowCount(int shown);
  void ShowBoosts(int left);
  void ShowBoostPanel(bool isShown);
  void CountBoost(int left);
  void Throw(bool isBoosted);
  void Catch(int count);
  void StopTokens();
  void Wobble(bool on);
  void OnUserFetched();
  void OnStockChanged();
  virtual void OnOpenChest(const EventChestData& answer) = 0;

  const Stock stock_;
  Ref<Object> glow, openView, boostTag, boostPanel;
  Ref<Image> chest;
  Ref<ChestMeter> meter;
  Ref<Label> countText, boostCount, boostText;
  Ref<CountHandler> badge;
  Ref<Particles> burst, sparks;
  Sprite token;
  std::string countTag;  // of the text around the count, if there is one

  std::vector<Ref<Object>> tokens_;
  Tween flight_, wobble_;

 public:
  static constexpr auto scene = Scene(
      Needs<&TokenChest::glow>, Needs<&TokenChest::openView>, Needs<&TokenChest::boostTag>,
      Needs<&TokenChest::boostPanel>, Needs<&TokenChest::chest>, Needs<&TokenChest::meter>,
      Needs<&TokenChest::countText>, Needs<&TokenChest::boostCount>, Needs<&TokenChest::boostText>,
      Needs<&TokenChest::badge>, Needs<&TokenChest::burst>, Needs<&TokenChest::sparks>,
      Setting<&TokenChest::token>, Setting<&TokenChest::countTag>);
};

}  // namespace game
