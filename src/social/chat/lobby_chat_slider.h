#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/tween.h"
#include "foundation/any_lang_support.h"
#include "foundation/event_payloads.h"
#include "social/avatar_picture.h"
#include "social/friends/id_map.h"

namespace game {

using namespace engine;

// Drops in from the upper edge when friends have written. One sender is shown at a time; the others
// wait for their turn.
class LobbyChatSlider : public Component {
 public:
  void OnClick();
  bool IsOut() const { return isShowing_; }

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void Initialize(const EventLobbyChatSliderData& data);
  void ProfileFetched(const std::string& userId);
  void ShowInfoToast(const EventLobbyChatSliderData& data);
  void ShowAvatar();
  void ShowTexts();
  void ShowPendingInfo();
  void OpenAnimation();
  void CloseAnimation();

  Ref<Object> panel, group;
  Ref<AnyLangSupport> mainText, infoText;
  Ref<AvatarPicture> avatar;
  float openPosY = 0;
  float closePosY = 150;

  bool isShowing_ = false;
  std::shared_ptr<void> pause_;        // of all popups
  EventLobbyChatSliderData infoData_;  // whose turn it is
  std::vector<EventLobbyChatSliderData> pendingInfoData_;
  IdMap<int> localCount_;  // lines by sender since their turn ended
  Tween slide_;
  int closing_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&LobbyChatSlider::panel>, Needs<&LobbyChatSlider::group>,
            Needs<&LobbyChatSlider::mainText>, Needs<&LobbyChatSlider::infoText>,
            Needs<&LobbyChatSlider::avatar>, Setting<&LobbyChatSlider::openPosY>,
            Setting<&LobbyChatSlider::closePosY>, Tap<&LobbyChatSlider::OnClick>);
};

}  // namespace game
