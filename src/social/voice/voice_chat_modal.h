#pragma once

#include <vector>

#include "engine/page_scroller.h"
#include "foundation/base_modal.h"
#include "foundation/widgets/page_indicator.h"

namespace game {

// Explains voice chat on pages that turn by themselves, and asks for the microphone.
class VoiceChatModal : public BaseModal {
 public:
  void Initialize() {}
  void OnSwipeLeft() { pages->GoTo(pages->Page() + 1); }
  void OnSwipeRight() { pages->GoTo(pages->Page() - 1); }
  void OnPage(int page);
  void OnClickOkay();
  void OnClickLater() { CloseModal(); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void AutoScroll();
  // Once the microphone is allowed: talks at the running table, if it is one for that.
  void Join();

  Ref<PageScroller> pages;
  std::vector<Ref<PageIndicator>> dots;
  Ref<Object> prevBtn, nextBtn;
  int shownPage_ = 0;
  bool goesBack_ = false;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&VoiceChatModal::pages>, Needs<&VoiceChatModal::dots>,
            Needs<&VoiceChatModal::prevBtn>, Needs<&VoiceChatModal::nextBtn>,
            Tap<&VoiceChatModal::OnSwipeLeft>, Tap<&VoiceChatModal::OnSwipeRight>,
            Tap<&VoiceChatModal::OnPage>, Tap<&VoiceChatModal::OnClickOkay>,
            Tap<&VoiceChatModal::OnClickLater>);
};

}  // namespace game
