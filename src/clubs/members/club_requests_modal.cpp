/*
 * Lists the requests to join a club and sends the player's decision on each. A ClubRequestItem
 * knows only its index and raises it with an event; the modal looks the request up in
 * joinRequestsList. Decide sends the answer and starts waiting, and "remove-user-item" ends the
 * wait and takes the request out. Each change of the list rebuilds all rows, which keeps the
 * indexes in step with it.
 */
#include "clubs/members/club_requests_modal.h"

#include <algorithm>
#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "social/country_flag.h"
#include "social/profile/open_profile.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

const Components<ClubRequestsModal, ClubRequestItem> components;

}  // namespace

// --- Who asks ---

void ClubRequestItem::SetInfo(const ScrollEntry& data) {
  const auto& request = static_cast<const ClubRequestsScrollData&>(*data);
  index_ = request.index;
  playerName->SetLangText(request.name);
  avatar->SetAvatarId(request.avatarID);
  flag->SetSprite(CountryFlag(request.country));
  country->SetText(The<ConfigManager>().GetCountryNameByCode(request.country));
  level->SetText(request.minimumLevel);
}

void ClubRequestItem::Tell(const char* event) {
  Click();
  // With a network error on show nothing is raised, so the modal never hears of the tap.
  if (!modals::CanShowNetworkError(true)) Raise(event, index_);
}

// --- All of them ---

void ClubRequestsModal::OnCreated() {
  ListenWhileShown("send-requests-list", this, &ClubRequestsModal::PopulateList);
  ListenWhileShown("show-requests", this, &ClubRequestsModal::TakeRequests);
  ListenWhileShown("accept-join-requests", this, &ClubRequestsModal::AcceptRequest);
  ListenWhileShown("reject-join-requests", this, &ClubRequestsModal::RejectRequest);
  ListenWhileShown("remove-user-item", this, &ClubRequestsModal::RemoveRequest);
  ListenWhileShown("open-requested-user-profile", this, &ClubRequestsModal::OnItemClick);
  ListenWhileShown("profile", this, &ClubRequestsModal::ProfileFetched);
  ListenWhileShown("send-club-status-update", this, &ClubRequestsModal::ShowSize);
}

void ClubRequestsModal::Initialize(const wire::ClubData& club) {
  clubInfoData = club;
  // Ends a wait left from an earlier use, which would otherwise block Decide.
  answer_.End();
  spinner->SetActive(false);
  ShowSize();
}

// Members may have come since it was opened.
int ClubRequestsModal::CountMembers() const {
  const auto& club = The<ClubManager>().clubData;
  // The manager's size counts only if it holds this very club; otherwise the size given to
  // Initialize is used.
  return club && club->clubCode == clubInfoData.clubCode ? club->size : clubInfoData.size;
}

void ClubRequestsModal::ShowSize() {
  size->SetText(std::to_string(CountMembers()) + "/" +
                std::to_string(CurrentUser().clubMaxMembers));
}

void ClubRequestsModal::PopulateList(const EventClubRequestsData& requests) {
  // A null list is taken as an empty one, which closes the modal in PopulateScrollList.
  joinRequestsList = requests.list ? *requests.list : wire::List<wire::ClubJoinRequests>();
  PopulateScrollList();
}

void ClubRequestsModal::TakeRequests() {
  joinRequestsList = Filled(The<UserManager>().joinRequests);
  PopulateScrollList();
}

void ClubRequestsModal::RemoveRequest(const std::string& gameCode) {
  // Requests are matched by game code. An unknown code removes nothing, but the wait still ends
  // below.
  auto gone = std::ranges::find(joinRequestsList, gameCode, &wire::ClubJoinRequests::GameCode);
  if (gone != joinRequestsList.end()) joinRequestsList.erase(gone);
  answer_.End();
  spinner->SetActive(false);
  PopulateScrollList();
}

void ClubRequestsModal::PopulateScrollList() {
  // Restarts the short pause during which Decide ignores taps.
  movedAt_ = World::Current()->Now();
  auto rows = ScrollEntries::Empty();
  for (const wire::ClubJoinRequests& request : joinRequestsList) {
    auto row = std::make_shared<ClubRequestsScrollData>();
    row->name = request.PersonName;
    row->minimumLevel = request.MinimumLevel > 0 ? std::to_string(request.MinimumLevel) : "";
    row->avatarID = request.AvatarID;
    row->country = request.Country;
    // Taken before the push, so the first row gets 0 and each index equals the request's place in
    // joinRequestsList.
    row->index = int(rows.size());
    rows.push_back(row);
  }
  // Has to be read before the rows are moved into the list view.
  bool isEmpty = rows.empty();
  list->RenewData(std::move(rows));
  if (isEmpty) CloseModal();
}

void ClubRequestsModal::AcceptRequest(int index) {
  // Only accepting needs a free place: at 50 of 50 it is refused, while rejecting goes straight to
  // Decide.
  if (CountMembers() >= CurrentUser().clubMaxMembers) return FloatMessage("CLUB_FULL");
  Decide("CJRAC", index);
}

void ClubRequestsModal::Decide(const char* code, int index) {
  // The index comes in through an event, so it is checked against the list as it is now.
  if (index < 0 || index >= int(joinRequestsList.size())) return;
  // Whoever has just moved up under the finger was not seen yet.
  constexpr double kTimeToSee = 0.4;
  // Drops a tap while an earlier answer is awaited or too soon after a rebuild: with rows placed
  // at 10.0, a tap at 10.3 is ignored and one at 10.5 counts.
  if (answer_ || World::Current()->Now() < movedAt_ + kTimeToSee) return;
  const wire::ClubJoinRequests& request = joinRequestsList[index];
  answer_.Begin();
  spinner->SetActive(true);
  Network::Send("us", code,
                wire::ClubAcceptRejectRequest{.userId = request.UserID,
                                              .userGameCode = request.GameCode,
                                              .clubCode = clubInfoData.clubCode,
                                              .leaderName = CurrentUser().name});
}

void ClubRequestsModal::OnItemClick(int index) {
  if (index < 0 || index >= int(joinRequestsList.size())) return;
  const auto& request = joinRequestsList[index];
  OpenProfileOf({.userId = request.UserID, .gameCode = request.GameCode});
}

}  // namespace game
