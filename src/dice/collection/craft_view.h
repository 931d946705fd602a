#pragma once

#include <string>
#include <vector>

#include "dice/dice_picture.h"
#include "engine/button.h"
#include "foundation/locale.h"

namespace game {

// A face that a dice is made from, with the copies that can be spared.
class CraftFace : public Component {
 public:
  void Show(const std::string& diceId, int face, int spare, bool isEnough);

 private:
  Ref<DiceFacePicture> picture;
  Ref<Image> circle;
  Ref<Label> count;

 public:
  static constexpr auto scene =
      Scene(Needs<&CraftFace::picture>, Needs<&CraftFace::circle>, Needs<&CraftFace::count>);
};

// What a dice is made from: the basic dice, which turns to its faces when it is tapped.
class CraftView : public Component {
 public:
  // Whether there is enough to make it now.
  bool Show(const std::string& craftDiceId);
  // As it is at first: the dice alone.
  void HideFaces();
  void OnClickDiceTap();

 private:
  void ShowBase(bool isMade, int sets, int required);

  Ref<Button> base_dice;
  Ref<Image> dice_face, filler_bar;
  Ref<Locale> dice_name;
  Ref<Label> sub_title, dice_count;
  Ref<Object> base_face, faceContainer, tapHint;
  std::vector<Ref<CraftFace>> faces;
  bool isBaseInfoShown_ = false;

 public:
  static constexpr auto scene = Scene(
      Needs<&CraftView::base_dice>, Needs<&CraftView::dice_face>, Needs<&CraftView::filler_bar>,
      Needs<&CraftView::dice_name>, Needs<&CraftView::sub_title>, Needs<&CraftView::dice_count>,
      Needs<&CraftView::base_face>, Needs<&CraftView::faceContainer>, Needs<&CraftView::tapHint>,
      Needs<&CraftView::faces>, Tap<&CraftView::OnClickDiceTap>);
};

}  // namespace game
