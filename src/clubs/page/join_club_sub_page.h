#pragma once

#include <string>
#include <vector>

#include "clubs/set_badge.h"
#include "engine/image.h"
#include "engine/input_field.h"
#include "engine/label.h"
#include "engine/scroll_view.h"
#include "foundation/any_lang_support.h"
#include "foundation/event_payloads.h"
#include "wire/social/club.h"

namespace game {

using namespace engine;

// A club of the directory.
class ClubScrollItem : public Component {
 public:
  void SetInfo(const wire::ClubData& club);
  void OnClick_Join();

 private:
  Ref<AnyLangSupport> clubName;
  Ref<SetBadge> badge;
  Ref<Image> flag;
  Ref<Label> country, members, joinText;
  std::string clubCode_;
  int size_ = 0;

 public:
  static constexpr auto scene = Scene(
      Needs<&ClubScrollItem::clubName>, Needs<&ClubScrollItem::badge>, Needs<&ClubScrollItem::flag>,
      Needs<&ClubScrollItem::country>, Needs<&ClubScrollItem::members>,
      Needs<&ClubScrollItem::joinText>, Tap<&ClubScrollItem::OnClick_Join>);
};

// The directory: clubs for the player's country and language, page by page, and a search.
class JoinClubSubPage : public Component {
 public:
  void OnClickSearchBtn();

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  void RequestClubList();
  void PopulateClubList(const EventSendClubListData& sent);
  void SearchClub(const EventSendClubListData& sent);
  void RemoveClubFromList(const std::string& clubCode);
  void EnableJoiningState(const std::string& state);
  void UpdateUserClub();
  void ShowClubs(const std::vector<wire::ClubData>& clubs, const char* heading);

  Ref<ScrollView> scroll;
  Ref<Object> clubHolder, spinner, lockContainer;
  Template clubPrefab;
  Ref<InputField> searchField;
  Ref<Label> info, lockInfo;

  std::vector<Ref<ClubScrollItem>> rows_;
  std::vector<wire::ClubData> clubDataList_;  // the recommended ones so far
  int listIndex_ = 0;
  bool mayHaveMore_ = false;

 public:
  static constexpr auto scene =
      Scene(Needs<&JoinClubSubPage::scroll>, Needs<&JoinClubSubPage::clubHolder>,
            Needs<&JoinClubSubPage::spinner>, Needs<&JoinClubSubPage::lockContainer>,
            Needs<&JoinClubSubPage::clubPrefab>, Needs<&JoinClubSubPage::searchField>,
            Needs<&JoinClubSubPage::info>, Needs<&JoinClubSubPage::lockInfo>,
            Tap<&JoinClubSubPage::OnClickSearchBtn>);
};

}  // namespace game
