/*
 * Declares a modal whose scene objects stay while Initialize changes what they show. Show and Hide
 * override the base modal's to move the content, and a tap closes the toast before it runs the
 * action that came with the parameters.
 */
#pragma once

#include "engine/button.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "social/avatar_picture.h"
#include "social/game_toast_params.h"
#include "social/set_badge.h"

namespace game {

// The small panel that slides in to announce something from another player, and goes away by
// itself. ToastManager decides what it shows and when.
class GameToast : public BaseModal {
 public:
  void Initialize(const GameToastParams& data);
  void OnAccept();
  void OnReject();
  void PlayEntrySound();

  void OnCreated() override;
  void Show() override;
  void Hide() override;
  // Reached at the end of the slide out, so that the panel is put away only when it is out of
  // sight.
  void HideDone() override;

 private:
  void ShowMessage();
  void PlaceButtons();

  // Kept after Initialize for a change of language and for the taps.
  GameToastParams currParams_;
  Ref<Button> greenBtn, redBtn;
  Ref<AnyLangSupport> name;
  Ref<Label> message;
  Ref<Object> betObject;
  Ref<Label> betAmount;
  Ref<Label> redBtnName, greenBtnName;
  Ref<AvatarPicture> avatar;
  Ref<Object> content;
  Ref<Object> buttons;
  Ref<Object> onlineImage;
  Ref<SetBadge> badgeObject;
  Tween slide_;
  // Stands for the pending close, so that the next Initialize can cancel it.
  int autoHide_ = 0;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&GameToast::greenBtn>, Needs<&GameToast::redBtn>,
            Needs<&GameToast::name>, Needs<&GameToast::message>, Needs<&GameToast::betObject>,
            Needs<&GameToast::betAmount>, Needs<&GameToast::redBtnName>,
            Needs<&GameToast::greenBtnName>, Needs<&GameToast::avatar>, Needs<&GameToast::content>,
            Needs<&GameToast::buttons>, Needs<&GameToast::onlineImage>,
            Needs<&GameToast::badgeObject>, Tap<&GameToast::OnAccept>, Tap<&GameToast::OnReject>);
};

}  // namespace game
