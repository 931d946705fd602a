#include "clubs/page/join_club_sub_page.h"

#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/network.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_join.h"

namespace game {
namespace {

const Components<JoinClubSubPage, ClubScrollItem> components;

constexpr size_t kPageSize = 20;
constexpr float kJoinSeconds = 7;

}  // namespace

// --- A club ---

void ClubScrollItem::SetInfo(const wire::ClubData& club) {
  clubCode_ = club.clubCode;
  size_ = club.size;
  clubName->SetLangText(club.name);
  badge->SetBadgeIconByID(club.badgeID);
  flag->SetSprite("Sprites/Flags/flag_" + club.countryCode);
  country->SetText(The<ConfigManager>().GetCountryNameByCode(club.countryCode));
  members->SetText(std::to_string(club.size) + "/" + std::to_string(CurrentUser().clubMaxMembers));
  joinText->SetTag(club.type == wire::ClubType::CLOSE ? "REQUEST" : "JOIN");
}

void ClubScrollItem::OnClick_Join() {
  The<AudioManager>().PlayEffect("click");
  auto& modals = The<ModalManager>();
  if (modals.CanShowNetworkError(true)) return;
  if (size_ >= CurrentUser().clubMaxMembers) return modals.OpenFloatMessage("CLUB_FULL");
  Network::Send("us", "CJR", wire::ClubInviteAccept{.clubCode = clubCode_});
  Raise("joining-state", "1");
}

// --- The directory ---

void JoinClubSubPage::OnCreated() {
  ListenWhileShown("send-clubdata-list", this, &JoinClubSubPage::PopulateClubList);
  ListenWhileShown("search-club", this, &JoinClubSubPage::SearchClub);
  ListenWhileShown("joining-state", this, &JoinClubSubPage::EnableJoiningState);
  ListenWhileShown("remove-club", this, &JoinClubSubPage::RemoveClubFromList);
  ListenWhileShown("send-clubupdate", this, &JoinClubSubPage::UpdateUserClub);
}

void JoinClubSubPage::OnEnabled() {
  if (!The<UserManager>().GetUser()) return;
  int needed = CurrentUser().clubMinXPReq;
  bool isLocked = CurrentUser().xp < needed;
  lockContainer->SetActive(isLocked);
  spinner->SetActive(false);
  if (isLocked) {
    int level = The<ConfigManager>().GetLevelForXp(needed);
    return lockInfo->SetTag("CLUB_LOCKED", {{"LEV_NO", std::to_string(level)}});
  }
  searchField->SetText("");
  mayHaveMore_ = false;
  if (clubDataList_.empty()) return RequestClubList();
  mayHaveMore_ = clubDataList_.size() % kPageSize == 0;
  ShowClubs(clubDataList_, "CLUB_RECOMMEND");
}

void JoinClubSubPage::RequestClubList() {
  spinner->SetActive(true);
  mayHaveMore_ = false;
  const UserData& user = CurrentUser();
  Network::Send(
      "us", "CL",
      wire::ClubDataList{.languageCode = characters::Upper(The<LocaleManager>().GetCurrLangStr()),
                         .countryCode = user.countryCode,
                         .xp = int32_t(user.xp),
                         .index = listIndex_});
}

void JoinClubSubPage::PopulateClubList(const EventSendClubListData& sent) {
  spinner->SetActive(false);
  if (!sent.list || sent.list->empty()) {
    if (listIndex_ == 0) ShowClubs({}, "CLUB_NOT_FOUND");
    return;
  }
  if (listIndex_++ == 0) clubDataList_.clear();
  clubDataList_.insert(clubDataList_.end(), sent.list->begin(), sent.list->end());
  mayHaveMore_ = sent.list->size() >= kPageSize;
  ShowClubs(clubDataList_, "CLUB_RECOMMEND");
}

void JoinClubSubPage::OnUpdate() {
  bool isAtEnd = scroll->NormalisedPosition().y <= 0.01f;
  if (mayHaveMore_ && isAtEnd && searchField->GetText().empty()) RequestClubList();
}

void JoinClubSubPage::OnClickSearchBtn() {
  The<AudioManager>().PlayEffect("click");
  if (The<ModalManager>().CanShowNetworkError(true)) return;
  std::string text = characters::Upper(searchField->GetText());
  if (text.empty()) return ShowClubs(clubDataList_, "CLUB_RECOMMEND");
  spinner->SetActive(true);
  Network::Send("us", "CSE", wire::Text(text));
}

void JoinClubSubPage::SearchClub(const EventSendClubListData& sent) {
  spinner->SetActive(false);
  std::vector<wire::ClubData> found;
  if (sent.list) found.assign(sent.list->begin(), sent.list->end());
  ShowClubs(found, found.empty() ? "CLUB_NOT_FOUND" : "CLUB_FOUND");
}

void JoinClubSubPage::ShowClubs(const std::vector<wire::ClubData>& clubs, const char* heading) {
  info->SetTag(heading);
  while (rows_.size() < clubs.size()) {
    rows_.push_back(Instantiate(clubPrefab, clubHolder.get()).Get<ClubScrollItem>());
  }
  for (size_t i = 0; i < rows_.size(); ++i) {
    rows_[i]->Owner().SetActive(i < clubs.size());
    if (i < clubs.size()) rows_[i]->SetInfo(clubs[i]);
  }
}

void JoinClubSubPage::EnableJoiningState(const std::string& state) {
  spinner->SetActive(state != "0");
  if (state == "0") return;
  After(kJoinSeconds, [this] { spinner->SetActive(false); });
}

void JoinClubSubPage::RemoveClubFromList(const std::string& clubCode) {
  std::erase_if(clubDataList_, [&](const auto& club) { return club.clubCode == clubCode; });
  ShowClubs(clubDataList_, "CLUB_RECOMMEND");
}

void JoinClubSubPage::UpdateUserClub() {
  clubDataList_.clear();
  listIndex_ = 0;
  mayHaveMore_ = false;
  spinner->SetActive(false);
}

}  // namespace game
