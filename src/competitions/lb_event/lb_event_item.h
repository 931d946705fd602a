#pragma once

#include "competitions/lb_event/lb_event_member_box.h"
#include "engine/binding.h"

namespace game {

// An event opened over the lobby: its kind and time, and the box with the members.
class LbEventItem : public Component {
 public:
  void SetInfo(const LbEventScrollData& eventData);
  void SetMemberInfo(const ScrollEntries& members, int myCardPos) {
    memberBox->SetMemberInfo(members, myCardPos);
  }
  // Slides in or out; `done` runs when it is gone.
  void Open(bool animate);
  void Close(std::function<void()> done);
  // Called by the page, before its tiles notice that the joined event has ended.
  void UpdateTime();
  void OnClickCloseBtn();
  void OnClickInfoBtn();

 private:
  void ShowTime(const wire::LbTime& time);

  Ref<Image> icon, fill;
  Ref<Label> winTypeText, roomTypeText, playersText, timer;
  Ref<RankPrize> prize;
  Ref<LbEventMemberBox> memberBox;
  LbEventScrollData eventData_;
  bool isRemoved_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&LbEventItem::icon>, Needs<&LbEventItem::fill>, Needs<&LbEventItem::winTypeText>,
            Needs<&LbEventItem::roomTypeText>, Needs<&LbEventItem::playersText>,
            Needs<&LbEventItem::timer>, Needs<&LbEventItem::prize>, Needs<&LbEventItem::memberBox>,
            Tap<&LbEventItem::OnClickCloseBtn>, Tap<&LbEventItem::OnClickInfoBtn>);
};

}  // namespace game
