/*
 * Declares the modal that lists donations, the row that draws one of them, and the entry that
 * carries it between the two. The modal fills the entries, and the row gets them back through
 * SetInfo as the general ScrollEntry. The scene tables name the objects that each component needs
 * and the method that a tap on a row calls.
 */
#pragma once

#include <string>

#include "dice/dice_picture.h"
#include "engine/image.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "foundation/base_scroll_item.h"
#include "foundation/simple_scroll_view.h"
#include "social/avatar_picture.h"
#include "wire/social/club_donation.h"

namespace game {

struct DonationReceiveScrollData : BaseScrollData {
  // A copy, so the entry doesn't depend on the list that was passed to Initialize.
  wire::DonationsReceived donation;
};

// What one member has given.
class DonationReceiveScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void OnProfileView();

 private:
  Ref<AnyLangSupport> donorName;
  Ref<AvatarPicture> avatar;
  Ref<Object> gift;
  Ref<Image> icon;
  // Takes the place of icon when the donation names a face; one of the two is active at a time.
  Ref<DiceFacePicture> face;
  Ref<Label> amount;
  // Empty until SetInfo has run; OnProfileView relies on it.
  std::string userID_;

 public:
  static constexpr auto scene =
      Scene(Needs<&DonationReceiveScrollItem::donorName>, Needs<&DonationReceiveScrollItem::avatar>,
            Needs<&DonationReceiveScrollItem::gift>, Needs<&DonationReceiveScrollItem::icon>,
            Needs<&DonationReceiveScrollItem::face>, Needs<&DonationReceiveScrollItem::amount>,
            Tap<&DonationReceiveScrollItem::OnProfileView>);
};

// What the club has given while the player was away.
class DonationReceiveModal : public BaseModal {
 public:
  void Initialize(const wire::List<wire::DonationsReceived>& donations);
  void Hide() override { HideDone(); }

 private:
  Ref<SimpleScrollView> list;

 public:
  static constexpr auto scene = Scene(Extends<BaseModal>, Needs<&DonationReceiveModal::list>);
};

}  // namespace game
