#pragma once

#include <string>

#include "engine/image.h"
#include "engine/input_field.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "foundation/awaited.h"
#include "foundation/base_scroll_item.h"
#include "foundation/dynamic_scroll_view.h"
#include "foundation/event_payloads.h"
#include "foundation/follows_player.h"
#include "foundation/screen.h"
#include "social/set_badge.h"
#include "wire/social/club.h"

namespace game {

using namespace engine;

// What a row of the directory shows.
struct ClubScrollData : BaseScrollData {
  explicit ClubScrollData(const wire::ClubData& club) : club(club) {}
  wire::ClubData club;
};

// A club of the directory.
class ClubScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void OpenClubInfoModal();
  void OnClick_Join();

 private:
  Ref<AnyLangSupport> clubName;
  Ref<SetBadge> badge;
  Ref<Image> flag;
  Ref<Label> country, members, joinText;
  std::shared_ptr<ClubScrollData> data_;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubScrollItem::clubName>, Needs<&ClubScrollItem::badge>,
            Needs<&ClubScrollItem::flag>, Needs<&ClubScrollItem::country>,
            Needs<&ClubScrollItem::members>, Needs<&ClubScrollItem::joinText>,
            Tap<&ClubScrollItem::OpenClubInfoModal>, Tap<&ClubScrollItem::OnClick_Join>);
};

// The directory: clubs for the player's country and language, page by page, and a search.
class JoinClubSubPage : public Component, public Screen, public FollowsPlayer {
 public:
  void OnClickSearchBtn();
  // A club has still to say whether it takes the player.
  bool IsJoining() const { return joinSpinner->IsActiveSelf(); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;
  // A search goes on.
  void BeginAnew() override;
  // Whoever has come far enough gets in.
  bool MayBeginAnew() const override { return lockContainer->IsActiveSelf(); }

 private:
  void Search();
  void RequestClubList();
  void PopulateClubList(const EventSendClubListData& sent);
  void SearchClub(const EventSendClubListData& sent);
  void RemoveClubFromList(const std::string& clubCode);
  void EnableJoiningState(const std::string& state);
  void UpdateUserClub();
  bool WantsNextPage() const;
  void Show(const ScrollEntries& clubs, const char* heading);

  Ref<DynamicScrollView> clubs;
  Ref<Object> spinner, joinSpinner, lockContainer;
  Ref<InputField> searchField;
  Ref<Label> info, lockInfo;

  ScrollEntries clubDataList;  // the recommended ones so far; null before the first page
  int listIndex = 0;           // the next page
  int deletedClubs = 0;        // by the last removal
  bool moreRequestSend = false;
  Awaited recommended_;  // the page that was asked for last
  int endOfJoining_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&JoinClubSubPage::clubs>, Needs<&JoinClubSubPage::spinner>,
            Needs<&JoinClubSubPage::joinSpinner>, Needs<&JoinClubSubPage::lockContainer>,
            Needs<&JoinClubSubPage::searchField>, Needs<&JoinClubSubPage::info>,
            Needs<&JoinClubSubPage::lockInfo>, Tap<&JoinClubSubPage::OnClickSearchBtn>);
};

}  // namespace game
