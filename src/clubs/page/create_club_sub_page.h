#pragma once

#include <vector>

#include "clubs/set_badge.h"
#include "engine/binding.h"
#include "engine/input_field.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// The form for a club of one's own.
class CreateClubSubPage : public Component {
 public:
  void OnClickCreateClub();
  void OnChangeType();
  void OnClickIncrementBtn() { SetLevel(minimumLevel_ + 5); }
  void OnClickDecrementBtn() { SetLevel(minimumLevel_ - 5); }
  void OnNextBadge() { ShowBadge(badge_ + 1); }
  void OnPrevBadge() { ShowBadge(badge_ - 1); }

  void OnEnabled() override;

 private:
  void SetLevel(int level);
  void ShowBadge(int index);

  Ref<InputField> nameField;
  Ref<SetBadge> badge;
  Ref<Label> typeText, levelText, costText;
  Ref<Object> createBtn, spinner;

  std::vector<int> badgeIds_;
  int badge_ = 0;  // an index of badgeIds_
  int minimumLevel_ = 5;
  bool isClosed_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&CreateClubSubPage::nameField>, Needs<&CreateClubSubPage::badge>,
            Needs<&CreateClubSubPage::typeText>, Needs<&CreateClubSubPage::levelText>,
            Needs<&CreateClubSubPage::costText>, Needs<&CreateClubSubPage::createBtn>,
            Needs<&CreateClubSubPage::spinner>, Tap<&CreateClubSubPage::OnClickCreateClub>,
            Tap<&CreateClubSubPage::OnChangeType>, Tap<&CreateClubSubPage::OnClickIncrementBtn>,
            Tap<&CreateClubSubPage::OnClickDecrementBtn>, Tap<&CreateClubSubPage::OnNextBadge>,
            Tap<&CreateClubSubPage::OnPrevBadge>);
};

}  // namespace game
