#pragma once

#include <string>
#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/tween.h"

namespace game {

using namespace engine;

// An island where gems are mined: grey and locked until it is bought, then with two miners.
class Island : public Component {
 public:
  // Its picture may come later.
  void Load(const std::string& name);
  void SetIslandImage(const Sprite& picture);
  void SetGemRateText();
  void UpdateState(bool isPurchased);
  bool IsLocked() const { return lockIcon->IsActiveSelf(); }
  // The lock opens, and the miners come.
  void BuyAnim();
  // They rest while the tub is full or emptied.
  void StopMiners();

 private:
  Ref<Image> islandImage;
  Ref<Label> nameText, gemRateText;
  Ref<Object> lockIcon, glow, spinner;
  std::vector<Ref<Object>> miners;

  std::string name_;
  std::vector<Tween> work_;

 public:
  static constexpr auto scene =
      Scene(Needs<&Island::islandImage>, Needs<&Island::nameText>, Needs<&Island::gemRateText>,
            Needs<&Island::lockIcon>, Needs<&Island::glow>, Needs<&Island::spinner>,
            Needs<&Island::miners>);
};

}  // namespace game
