/*
 * Shows one club with its members, and offers to join, leave or edit it as the player's standing
 * allows. Initialize draws the player's own club at once from ClubManager, while another club
 * waits behind the spinner for SetData. Everything drawn goes by modalData, a copy of the club, so
 * it must be set before the sums, buttons or member rows are made. Later events replace that copy,
 * or a part of it, and redraw what depends on it.
 */
#include "clubs/info/club_info_modal.h"

#include <algorithm>
#include <memory>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "clubs/info/club_texts.h"
#include "clubs/info/join_club.h"
#include "clubs/members/club_member_scroll_item.h"
#include "clubs/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "social/country_flag.h"

namespace game {
namespace {

using wire::ClubMemDesignation;

const Components<ClubInfoModal> components;

constexpr float kOptionsSeconds = 3;

using Members = wire::List<wire::Box<wire::MemberData>>;

// The caller says through hisClub whether the list belongs to the player's own club; the rest is
// copied from the member.
std::shared_ptr<ClubMemberScrollData> RowOf(const wire::MemberData& member, bool hisClub) {
  auto row = std::make_shared<ClubMemberScrollData>();
  row->gameCode = member.gameCode;
  row->userID = member.userID;
  row->name = member.name;
  row->designation = member.Designation;
  row->donations = member.Donations;
  row->clubPoints = member.ClubPoints;
  row->avatarID = member.AvatarID;
  row->hisClub = hisClub;
  return row;
}

// What members left behind when they went; none when nothing is missing.
std::shared_ptr<ClubMemberScrollData> RowOfFormer(const wire::ClubData& club,
                                                  const Members& members) {
  ClubSums sums = SumUp(members);
  // Points alone decide: if only donations are missing, there is no extra row.
  if (club.weeklyClubPoints <= sums.points) return nullptr;
  auto row = std::make_shared<ClubMemberScrollData>();
  row->name = Localized("LEFT_PLAYERS");
  row->clubPoints = club.weeklyClubPoints - sums.points;
  // With 1200 weekly points in the club and 900 among its members the row shows 300. Donations can
  // add up to more than the club's total, and then show as 0 rather than a negative number.
  row->donations = std::max(club.donation - sums.donations, 0);
  row->isOtherCard = true;
  return row;
}

}  // namespace

void ClubInfoModal::OnCreated() {
  ListenWhileShown("send-self-clubmember-list", this, &ClubInfoModal::PopulateSelfMemberList);
  ListenWhileShown("more-options", this, &ClubInfoModal::ShowMoreOptions);
  ListenWhileShown("send-clubupdate", this, &ClubInfoModal::UpdateClub);
  ListenWhileShown("send-club-data", this, &ClubInfoModal::SetData);
  ListenWhileShown("update-self-score", this, &ClubInfoModal::UpdateSelfScore);
}

void ClubInfoModal::Initialize(const std::string& clubCode) {
  // The popup exists only after its first use; it may still be open over a member of the club
  // shown before.
  if (moreOptions_) moreOptions_->Owner().SetActive(false);
  auto& clubs = The<ClubManager>();
  const auto& own = clubs.GetClubData();
  bool isOwn = own && own->clubCode == clubCode;
  // Only the code is known so far, but IsOwnClub already needs it, and the other fields of the
  // former club are cleared.
  modalData = {.clubCode = clubCode};
  content->SetActive(isOwn);
  spinner->SetActive(!isOwn);
  members->SetData(ScrollEntries::Empty());
  // For another club the content stays hidden and the list empty until its data arrive.
  if (!isOwn) return Network::Send("us", "CD", wire::Text(clubCode));
  // Comes before the member list, which reads modalData for the former members' row and for
  // IsOwnClub.
  PopulateClubData(*own);
  PopulateMemberListHelper(own->memberData);
  clubs.RefetchClubPoints();
  // What the others have given since.
  Network::Send("us", "CML", wire::Text(clubCode));
}

// --- What it shows ---

void ClubInfoModal::PopulateClubData(const wire::ClubData& club) {
  modalData = club;
  content->SetActive(true);
  spinner->SetActive(false);
  badge->SetBadgeIconByID(club.badgeID);
  clubName->SetLangText(club.name);
  code->SetText(club.clubCode);
  description->SetLangText(club.description);
  flag->SetSprite(CountryFlag(club.countryCode));
  country->SetText(The<ConfigManager>().GetCountryNameByCode(club.countryCode));
  language->SetText(LanguageName(club.languageCode));
  type->SetTag(club.type == wire::ClubType::CLOSE ? "CLOSE_CLUB" : "OPEN_CLUB");
  minimumLevel->SetText(std::to_string(club.minimumLevel));
  ShowSums();
  // The club's own count serves until PopulateMemberListHelper replaces it with the number of
  // members it has listed.
  memberCount->SetText(std::to_string(club.size) + "/" +
                       std::to_string(CurrentUser().clubMaxMembers));
  joinText->SetTag(JoinTag(club.type));
  ShowButtons();
}

void ClubInfoModal::ShowButtons() {
  const auto& own = The<ClubManager>().GetClubData();
  const auto& membership = CurrentUser().clubData;
  bool isOwn = own && own->clubCode == modalData.clubCode;
  bool isLeader = membership && membership->designation == ClubMemDesignation::LEADER;
  joinBtn->SetActive(!own);
  leaveBtn->SetActive(isOwn);
  editBtn->SetActive(isOwn && isLeader);
  // Three cases: without a club the player sees the join button, in their own club the leave
  // button and, as leader, the edit button; a member of a different club gets no foot at all.
  foot->SetActive(isOwn || !own);
}

// The best come first.
void ClubInfoModal::PopulateMemberListHelper(const Members& list) {
  std::vector<std::shared_ptr<ClubMemberScrollData>> rows;
  for (const auto& member : list) {
    if (!member) continue;
    rows.push_back(RowOf(*member, IsOwnClub()));
  }
  // The sort is stable, so members with equal points keep the order in which they came: 30, 50, 30
  // becomes 50, then the first 30, then the second.
  std::ranges::stable_sort(rows, std::greater(), &ClubMemberScrollData::clubPoints);
  // Counted before the row of former members is added, which is no member.
  memberCount->SetText(std::to_string(rows.size()) + "/" +
                       std::to_string(CurrentUser().clubMaxMembers));
  // Added after the sort, so it stays at the bottom however many points it has.
  if (auto former = RowOfFormer(modalData, list)) rows.push_back(former);
  auto entries = ScrollEntries::Empty();
  for (auto& row : rows) entries.push_back(row);
  members->RenewData(entries);
}

// Goes by the membership in the player's own record, not by ClubManager's club as ShowButtons
// does. True also means that CurrentUser().clubData is there, which OnClickLeave relies on.
bool ClubInfoModal::IsOwnClub() const {
  const auto& membership = CurrentUser().clubData;
  return membership && membership->clubCode == modalData.clubCode;
}

// --- News ---

void ClubInfoModal::SetData(const EventClubData& event) {
  if (!event.data) return;
  PopulateClubData(*event.data);
  PopulateMemberListHelper(event.data->memberData);
}

void ClubInfoModal::UpdateClub() {
  const auto& own = The<ClubManager>().GetClubData();
  if (!own || own->clubCode.empty()) return CloseModal(false);
  PopulateClubData(*own);
}

void ClubInfoModal::PopulateSelfMemberList() {
  const auto& own = The<ClubManager>().GetClubData();
  // It may show another club.
  if (!own || !IsOwnClub()) return;
  // Must come before the sums and the list, as both are worked out from modalData.
  modalData = *own;
  ShowSums();
  ShowButtons();
  // When the members haven't come along, the rows on screen are left as they are.
  if (!own->memberData.IsNull()) PopulateMemberListHelper(own->memberData);
  spinner->SetActive(false);
}

void ClubInfoModal::UpdateSelfScore() {
  const auto& own = The<ClubManager>().GetClubData();
  if (!own || !IsOwnClub()) return;
  // Only the weekly total changes; the member rows keep the points they were drawn with.
  modalData.weeklyClubPoints = own->weeklyClubPoints;
  ShowSums();
}

void ClubInfoModal::ShowSums() {
  donations->SetText(NumberFormatter::WithThousands(modalData.donation));
  weeklyPoints->SetText(NumberFormatter::WithThousands(modalData.weeklyClubPoints));
}

void ClubInfoModal::ShowMoreOptions(const EventSendClubMemberOption& option) {
  const auto& membership = CurrentUser().clubData;
  if (!membership) return;
  // Made on first use and kept, so later calls just move and fill it again.
  if (!moreOptions_) {
    moreOptions_ = Instantiate(optionsPrefab, optionsLayer.get()).Get<ClubMemberOptions>();
  }
  Object& popup = moreOptions_->Owner();
  popup.SetActive(true);
  popup.SetPosition(option.screenPos);
  moreOptions_->Initialize(option.userID, membership->designation,
                           static_cast<ClubMemDesignation>(option.designation), option.cp);
  // Each opening gets its full three seconds. If the popup opened at 0 s and again at 2 s, the
  // first timer would otherwise hide it at 3 s; this way it stays until 5 s.
  CancelAfter(hidingOptions_);
  hidingOptions_ = After(kOptionsSeconds, [this] { moreOptions_->Owner().SetActive(false); });
}

// --- Buttons ---

void ClubInfoModal::OnClickJoin() {
  Click();
  // The player is asked only about a club that isn't theirs, and the modal stays open when
  // AskToJoin returns false.
  if (!IsOwnClub() && AskToJoin(modalData)) CloseModal(false);
}

void ClubInfoModal::OnClick_EditBtn() {
  Click();
  modals::OpenClubEditModal();
}

// A leader can only leave a club that has no other member.
void ClubInfoModal::OnClickLeave() {
  // Also makes sure that clubData can be read below.
  if (!IsOwnClub()) return;
  Click();
  bool isLeader = CurrentUser().clubData->designation == ClubMemDesignation::LEADER;
  // The size is that of the club data last copied, not the number of rows: a leader with size 1
  // gets the leave modal, with size 2 the message.
  if (!isLeader || modalData.size == 1) return modals::OpenClubLeaveModal();
  The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                       .greenBtnName = "OKAY",
                                       .stubborn = true,
                                       .heading = "LEAVE_LEADER_ERROR",
                                       .message = "LEAVE_LEADER_ERROR_MSG"});
}

}  // namespace game
