/*
 * Runs the list of clubs that a player can browse, search and ask to join. Coming into view either
 * requests the first page of recommended clubs or shows the kept ones again; answers arrive as
 * events, and OnUpdate requests a further page once the bottom is reached. Search results go to
 * the same view but not into clubDataList, so submitting an empty search brings the recommended
 * clubs back. Paging rests on listIndex, deletedClubs and moreRequestSend, which are reset
 * together with the list when the player's club changes.
 */
#include "clubs/page/join_club_sub_page.h"

#include <algorithm>
#include <memory>
#include <string_view>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "clubs/info/join_club.h"
#include "clubs/modals.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "social/country_flag.h"
#include "wire/social/club_directory.h"

namespace game {
namespace {

const Components<JoinClubSubPage, ClubScrollItem> components;

constexpr int kPageSize = 20;
constexpr float kJoinSeconds = 7;

// It need not be one of the game. Phones have two codes for Indonesian.
std::string LanguageOfPhone() {
  // "id" becomes "ID" and then "IN"; a phone that names no language counts as "EN".
  std::string code = characters::Upper(ThePhone().device->Language());
  return code.empty() ? "EN" : code == "ID" ? "IN" : code;
}

ScrollEntries RowsOf(const EventSendClubListData& sent) {
  auto rows = ScrollEntries::Empty();
  // An answer without a list counts as an empty page, so callers need only test for empty rows.
  if (!sent.list) return rows;
  for (const wire::ClubData& club : *sent.list) {
    rows.push_back(std::make_shared<ClubScrollData>(club));
  }
  return rows;
}

// The reference leads into the object that the row shares, so it lasts as long as that object
// does. The cast is unchecked: the row must have been made as ClubScrollData, as RowsOf does.
const wire::ClubData& ClubOf(const ScrollEntry& row) {
  return std::static_pointer_cast<ClubScrollData>(row)->club;
}

// Compares club codes in order. A list A B C D ends with the page C D but not with D C. The size
// is tested first, as a longer page would put the start of the range before the list.
bool EndsWith(const ScrollEntries& clubs, const ScrollEntries& page) {
  auto codeOf = [](const ScrollEntry& row) { return std::string_view(ClubOf(row).clubCode); };
  return clubs.size() >= page.size() &&
         std::ranges::equal(clubs.end() - std::ssize(page), clubs.end(), page.begin(), page.end(),
                            {}, codeOf, codeOf);
}

}  // namespace

// --- A club ---

void ClubScrollItem::SetInfo(const ScrollEntry& data) {
  data_ = std::static_pointer_cast<ClubScrollData>(data);
  const wire::ClubData& club = data_->club;
  clubName->SetLangText(club.name);
  badge->SetBadgeIconByID(club.badgeID);
  flag->SetSprite(CountryFlag(club.countryCode));
  country->SetText(The<ConfigManager>().GetCountryNameByCode(club.countryCode));
  // The count belongs to the club, but the limit is read from the player's own data.
  members->SetText(std::to_string(club.size) + "/" + std::to_string(CurrentUser().clubMaxMembers));
  joinText->SetTag(JoinTag(club.type));
}

void ClubScrollItem::OpenClubInfoModal() {
  Click();
  modals::OpenClubInfoModal(data_->club.clubCode);
}

// A second tap before the answer would only bring a refusal.
void ClubScrollItem::OnClick_Join() {
  if (Owner().GetInParents<JoinClubSubPage>()->IsJoining()) return;
  Click();
  AskToJoin(data_->club);
}

// --- The directory ---

void JoinClubSubPage::OnCreated() {
  ListenWhileShown("send-clubdata-list", this, &JoinClubSubPage::PopulateClubList);
  ListenWhileShown("search-club", this, &JoinClubSubPage::SearchClub);
  ListenWhileShown("joining-state", this, &JoinClubSubPage::EnableJoiningState);
  ListenWhileShown("remove-club", this, &JoinClubSubPage::RemoveClubFromList);
  // The player's club may change while another page is in view, and the kept list has to go then
  // too, hence the plain Listen.
  Listen("send-clubupdate", this, &JoinClubSubPage::UpdateUserClub);
  searchField->onSubmit = [this](const std::string&) { OnClickSearchBtn(); };
}

void JoinClubSubPage::OnEnabled() {
  if (!The<UserManager>().GetUser()) return;
  int needed = CurrentUser().clubMinXPReq;
  bool isLocked = CurrentUser().xp < needed;
  lockContainer->SetActive(isLocked);
  spinner->SetActive(false);
  recommended_.End();  // it may have come meanwhile
  joinSpinner->SetActive(false);
  if (isLocked) {
    int level = The<ConfigManager>().GetLevelForXp(needed);
    return lockInfo->SetTag("CLUB_LOCKED", {{"LEV_NO", std::to_string(level)}});
  }
  // Must be empty before recommended clubs are shown: text in the field makes SearchClub accept
  // late results and keeps WantsNextPage from asking for more.
  searchField->SetText("");
  if (clubDataList.IsNull()) {
    RequestClubList();
  } else {
    Show(clubDataList, "CLUB_RECOMMEND");
  }
  // A page requested before the player left may have come unheard, so asking is allowed again. The
  // first page isn't requested twice by this, since WantsNextPage refuses while listIndex is 0.
  moreRequestSend = false;
}

void JoinClubSubPage::BeginAnew() {
  // OnEnabled empties the field, so the text is taken out first and put back for the repeated
  // search.
  std::string wanted = searchField->GetText();
  OnEnabled();
  if (wanted.empty()) return;
  searchField->SetText(wanted);
  Search();
}

void JoinClubSubPage::Show(const ScrollEntries& rows, const char* heading) {
  info->SetTag(heading);
  clubs->SetData(rows);
}

// --- Recommended clubs ---

void JoinClubSubPage::RequestClubList() {
  spinner->SetActive(true);
  // Lets SearchClub know that the spinner still has something to wait for.
  recommended_.Begin();
  const UserData& user = CurrentUser();
  // listIndex moves on only when a page has been taken in, so a repeated request asks for the same
  // page again.
  Network::Send("us", "CL",
                wire::ClubDataList{.languageCode = LanguageOfPhone(),
                                   .countryCode = user.countryCode,
                                   .xp = user.xp,
                                   .index = listIndex});
}

void JoinClubSubPage::PopulateClubList(const EventSendClubListData& sent) {
  spinner->SetActive(false);
  recommended_.End();
  ScrollEntries rows = RowsOf(sent);
  // moreRequestSend stays set after an empty page, which stops the paging until the page is opened
  // again. The message appears only if there was no first page either; later on the rows already
  // shown remain.
  if (rows.empty()) {
    if (listIndex == 0) info->SetTag("CLUB_NOT_FOUND");
    return;
  }
  // Whoever came back before it was there has asked for it twice.
  if (listIndex > 0 && EndsWith(clubDataList, rows)) return;
  if (listIndex == 0) {
    clubDataList = rows;
    clubs->SetData(rows);
  } else {
    clubDataList.insert(clubDataList.end(), rows.begin(), rows.end());
    clubs->AddDataToList(rows);
  }
  moreRequestSend = false;
  ++listIndex;
  info->SetTag("CLUB_RECOMMEND");
}

bool JoinClubSubPage::WantsNextPage() const {
  if (moreRequestSend || listIndex == 0 || clubDataList.IsNull()) return false;
  // Asks on only if the pages so far were full, adding back what the last removal took out. After
  // two pages, 39 rows and one removed give 40 / 2 = 20, so there may be more; 35 rows give 17, so
  // the last page was short. The test of listIndex above also prevents a division by zero.
  bool hadFullPages = (int(clubDataList.size()) + deletedClubs) / listIndex >= kPageSize;
  return hadFullPages && searchField->GetText().empty() && clubs->HasReachedBottom() &&
         !The<ClubManager>().GetClubData();
}

void JoinClubSubPage::OnUpdate() {
  if (!WantsNextPage()) return;
  // Set before the request, or the next update would send another one while the view is still at
  // its bottom.
  moreRequestSend = true;
  RequestClubList();
}

// --- Search ---

void JoinClubSubPage::OnClickSearchBtn() {
  Click();
  if (!modals::CanShowNetworkError(true)) Search();
}

void JoinClubSubPage::Search() {
  std::string text = characters::Upper(searchField->GetText());
  // An empty field sends nothing and returns to the kept list, if there is one.
  if (!text.empty()) {
    spinner->SetActive(true);
    Network::Send("us", "CSE", wire::Text(text));
  } else if (!clubDataList.IsNull()) {
    Show(clubDataList, "CLUB_RECOMMEND");
  }
}

void JoinClubSubPage::SearchClub(const EventSendClubListData& sent) {
  // Whoever has left the page meanwhile finds the recommended ones there, if need be later.
  bool isWanted = !searchField->GetText().empty();
  // If the field was emptied before the results came, the spinner goes on turning only while
  // recommended clubs are awaited.
  spinner->SetActive(!isWanted && recommended_);
  if (!isWanted) return;
  ScrollEntries found = RowsOf(sent);
  Show(found, found.empty() ? "CLUB_NOT_FOUND" : "CLUB_FOUND");
}

// --- What came of joining ---

void JoinClubSubPage::EnableJoiningState(const std::string& state) {
  // Without this, the timer of an earlier attempt could hide the spinner of the present one too
  // soon.
  CancelAfter(endOfJoining_);
  joinSpinner->SetActive(state != "0");
  if (state == "0") return;
  // IsJoining reads this spinner, so if no answer comes, the player can tap another club after
  // seven seconds.
  endOfJoining_ = After(kJoinSeconds, [this] { joinSpinner->SetActive(false); });
}

// One that came twice vanishes from view, but the kept list loses only its last row.
void JoinClubSubPage::RemoveClubFromList(const std::string& clubCode) {
  deletedClubs = 0;
  auto kept = ScrollEntries::Empty();
  int last = -1;
  for (int i = 0; i < std::ssize(clubDataList); ++i) {
    const ScrollEntry& row = clubDataList[size_t(i)];
    if (ClubOf(row).clubCode == clubCode) {
      ++deletedClubs;
      last = i;
    } else {
      kept.push_back(row);
    }
  }
  // A code that isn't in the list leaves the rows and the view as they are.
  if (last < 0) return;
  clubDataList.erase(clubDataList.begin() + last);
  clubs->SetData(kept);
}

// The next time it begins anew.
void JoinClubSubPage::UpdateUserClub() {
  // Null rather than empty, because OnEnabled takes null as the sign to request the first page.
  clubDataList.SetNull();
  moreRequestSend = false;
  listIndex = deletedClubs = 0;
  joinSpinner->SetActive(false);
}

}  // namespace game
