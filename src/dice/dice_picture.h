#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// One side of a dice, as it lies on the table.
class DiceFacePicture : public Component {
 public:
  // Faces count from 1.
  void Show(const std::string& diceId, int face);
  void SetGrey(bool grey) { body->SetGrey(grey); }

 private:
  Ref<Image> body, pips;
  std::string side_;  // which is shown, by the name of its picture

 public:
  static constexpr auto scene = Scene(Needs<&DiceFacePicture::body>, Needs<&DiceFacePicture::pips>);
};

// Shows a whole dice, or the plain one in place of one that is not known. The rarest are drawn
// larger, by this factor.
void ShowDice(Image& picture, const std::string& diceId, float premiumScale);

}  // namespace game
