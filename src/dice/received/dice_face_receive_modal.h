#pragma once

#include "dice/dice_picture.h"
#include "foundation/base_modal.h"
#include "foundation/locale.h"

namespace wire {
struct DiceFaceData;
}

namespace game {

// A face that the game itself has given.
class DiceFaceReceiveModal : public BaseModal {
 public:
  void Initialize(const wire::DiceFaceData& diceFace);

  // The lesson about the first dice goes on, whichever way it is closed.
  void Hide() override;

 private:
  Ref<Label> displayName, faceName;
  Ref<DiceFacePicture> dicePoster;
  Ref<Locale> diceName;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&DiceFaceReceiveModal::displayName>,
            Needs<&DiceFaceReceiveModal::faceName>, Needs<&DiceFaceReceiveModal::dicePoster>,
            Needs<&DiceFaceReceiveModal::diceName>);
};

}  // namespace game
