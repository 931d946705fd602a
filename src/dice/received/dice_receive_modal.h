/*
 * Declares the list of faces received from friends: the data of a row, the row itself and the
 * dialog around them. The dialog builds DiceReceiveScrollData entries and passes them on as
 * general scroll entries, which SetInfo casts back to their real type.
 */
#pragma once

#include "dice/dice_picture.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_scroll_item.h"
#include "foundation/instant_modal.h"
#include "foundation/simple_scroll_view.h"
#include "social/avatar_picture.h"
#include "social/friends_manager.h"
#include "wire/economy/dice_collection.h"

namespace game {

// A face, and the friend who gave it.
struct DiceReceiveScrollData : BaseScrollData {
  // A copy, so the row doesn't depend on the friends list staying unchanged.
  FriendScrollData giver;
  std::string diceId;
  int faceId = 0;  // from 1
  // A key for the locale, not the text: the row translates it when it is shown.
  std::string diceName;
};

class DiceReceiveScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void OnProfileView();

 private:
  Ref<AvatarPicture> fbAvatar;
  Ref<AnyLangSupport> displayName;
  Ref<DiceFacePicture> dicePoster;
  Ref<Label> diceFaceId;
  // Null until SetInfo has been given an entry of the right type, so OnProfileView checks it.
  std::shared_ptr<DiceReceiveScrollData> diceData_;

 public:
  static constexpr auto scene =
      Scene(Needs<&DiceReceiveScrollItem::fbAvatar>, Needs<&DiceReceiveScrollItem::displayName>,
            Needs<&DiceReceiveScrollItem::dicePoster>, Needs<&DiceReceiveScrollItem::diceFaceId>,
            Tap<&DiceReceiveScrollItem::OnProfileView>);
};

// The faces that friends have sent. Without any it keeps waiting.
class DiceReceiveModal : public InstantModal {
 public:
  void Initialize(const wire::List<wire::DiceReceived>& dices);

  // Ends the wait for the friends when the dialog goes away before they have loaded.
  void OnDisabled() override { CancelRepeat("friends"); }

 private:
  // Needs dicesReceived_ and a loaded friends list.
  void ShowFaces();

  Ref<Object> spinner, scrollViewPort;
  Ref<SimpleScrollView> scrollView;
  wire::List<wire::DiceReceived> dicesReceived_;

 public:
  static constexpr auto scene =
      Scene(Extends<InstantModal>, Needs<&DiceReceiveModal::spinner>,
            Needs<&DiceReceiveModal::scrollViewPort>, Needs<&DiceReceiveModal::scrollView>);
};

}  // namespace game
