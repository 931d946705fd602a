#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "engine/template.h"
#include "engine/tween.h"
#include "wire/common.h"

namespace game {

using namespace engine;

class Chest;

// Where the cards lie in the end: in one row, or in two from five on.
struct CardLayout {
  float scale;
  std::vector<Vec2> places;
  static CardLayout For(int count);
};

// What is seen around a chest while it is opened: the stage, the cards on their way, and the dices
// that they complete.
class ChestStage : public Component {
 public:
  void Begin();
  void Clear();
  // Everybody leans forward while the chest swells.
  void LeanForward(float seconds);
  // The next of `all` cards comes out of the chest, and everybody leans back.
  void Reveal(const wire::ChestRewardData& reward, size_t all, const Chest& chest,
              std::function<void()> shown);
  void Hurry() { way_.Complete(); }
  // The last card goes to the others; that of an advertisement is done with.
  void PutAside();
  // A dice that is complete now, or has become available, takes the place of chest and cards.
  void ShowDice(const std::string& id, bool isComplete, bool hasClubPoints);
  // Returns how long it takes.
  float LayOutCards();
  void Cheer();

 private:
  Tween FlyOut(Object& card, bool isDice, bool isFast);
  void ZoomTo(float size, float seconds, Ease ease);

  Ref<Object> rays, floor, cheer, cardLight, cardPlace, youGot, allCardCollected;
  Ref<Image> shade;
  Ref<Particles> cardStars, confetti;
  Template chestCardPrefab;
  Ref<Object> poster, posterRewards;
  Ref<Image> posterIcon;
  Ref<Label> posterTitle, posterName, goldCount, gemCount, cpCount;

  Ref<Object> lastCard_;  // until it is put aside
  Tween way_;             // of that card
  float lean_ = 0;        // to the other side each time
  bool isAd_ = false;
  size_t all_ = 0;

 public:
  static constexpr auto scene = Scene(
      Needs<&ChestStage::rays>, Needs<&ChestStage::floor>, Needs<&ChestStage::cheer>,
      Needs<&ChestStage::cardLight>, Needs<&ChestStage::cardPlace>, Needs<&ChestStage::youGot>,
      Needs<&ChestStage::allCardCollected>, Needs<&ChestStage::shade>,
      Needs<&ChestStage::cardStars>, Needs<&ChestStage::confetti>,
      Needs<&ChestStage::chestCardPrefab>, Needs<&ChestStage::poster>,
      Needs<&ChestStage::posterRewards>, Needs<&ChestStage::posterIcon>,
      Needs<&ChestStage::posterTitle>, Needs<&ChestStage::posterName>,
      Needs<&ChestStage::goldCount>, Needs<&ChestStage::gemCount>, Needs<&ChestStage::cpCount>);
};

}  // namespace game
