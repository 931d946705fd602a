#pragma once

#include <string>

#include "engine/image.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "foundation/awaited.h"
#include "foundation/base_modal.h"
#include "foundation/base_scroll_item.h"
#include "foundation/dynamic_scroll_view.h"
#include "foundation/event_payloads.h"
#include "social/avatar_picture.h"
#include "wire/social/club.h"
#include "wire/social/club_join.h"

namespace game {

struct ClubRequestsScrollData : BaseScrollData {
  std::string name;
  std::string minimumLevel;  // the level of whoever asks
  std::string avatarID;
  std::string country;  // code
  int index = 0;        // in the list of requests
};

// Somebody who wants to join the club.
class ClubRequestItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void OnItemClick() { Tell("open-requested-user-profile"); }
  void OnClickAccept() { Tell("accept-join-requests"); }
  void OnClickReject() { Tell("reject-join-requests"); }

 private:
  void Tell(const char* event);

  Ref<AnyLangSupport> playerName;
  Ref<AvatarPicture> avatar;
  Ref<Image> flag;
  Ref<Label> country, level;
  int index_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubRequestItem::playerName>, Needs<&ClubRequestItem::avatar>,
            Needs<&ClubRequestItem::flag>, Needs<&ClubRequestItem::country>,
            Needs<&ClubRequestItem::level>, Tap<&ClubRequestItem::OnItemClick>,
            Tap<&ClubRequestItem::OnClickAccept>, Tap<&ClubRequestItem::OnClickReject>);
};

// Who wants to join a closed club. The opener then raises "send-requests-list" with the requests;
// those who ask later join them. The last decision closes the modal.
class ClubRequestsModal : public BaseModal {
 public:
  void Initialize(const wire::ClubData& club);
  void OnClickClose() { CloseModal(); }

  void OnCreated() override;

 private:
  int CountMembers() const;
  void ShowSize();
  void PopulateList(const EventClubRequestsData& requests);
  void TakeRequests();
  void PopulateScrollList();
  void RemoveRequest(const std::string& gameCode);
  void AcceptRequest(int index);
  void RejectRequest(int index) { Decide("CJRR", index); }
  void Decide(const char* code, int index);
  void OnItemClick(int index);
  void ProfileFetched() { spinner->SetActive(false); }

  Ref<DynamicScrollView> list;
  Ref<Label> size;
  Ref<Object> spinner;
  wire::ClubData clubInfoData;
  wire::List<wire::ClubJoinRequests> joinRequestsList;
  Awaited answer_;      // to the last decision
  double movedAt_ = 0;  // when the rows came to stand where they are

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubRequestsModal::list>, Needs<&ClubRequestsModal::size>,
            Needs<&ClubRequestsModal::spinner>, Tap<&ClubRequestsModal::OnClickClose>);
};

}  // namespace game
