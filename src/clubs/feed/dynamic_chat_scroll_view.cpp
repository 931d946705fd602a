/*
 * Keeps the entries of the feed, newest at index 0, in step with the rows that show them. Changes
 * either set the whole list afresh or touch just the rows concerned. Row k shows entry
 * firstDataIndex + k, so whatever shifts the entries under the window has to shift firstDataIndex
 * and lastDataIndex as well. Removing takes two steps: a shown row shrinks first, and a delayed
 * callback then takes the entry out.
 */
#include "clubs/feed/dynamic_chat_scroll_view.h"

#include <set>
#include <utility>

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

using Kind = wire::ChatMessageType;

const Components<DynamicChatScrollView> components;

constexpr float kShrinkSeconds = 0.3f;
constexpr float kPopSeconds = 0.2f;
constexpr float kPopScale = 0.5f;
constexpr float kAtNewest = 0.01f;
constexpr float kNearTop = 0.9f;

bool IsDonationRequest(Kind type) {
  return type == Kind::RequestCoin || type == Kind::RequestGem || type == Kind::RequestDice;
}
bool IsRemovable(Kind type) { return IsDonationRequest(type) || type == Kind::GameInvite; }
bool IsUpdatable(Kind type) { return IsRemovable(type) || type == Kind::ClubOffer; }

const wire::Text& KeyOf(const ClubChatScrollData& entry) {
  return entry.type == Kind::ClubOffer ? entry.message : entry.gameCode;
}

bool Matches(const ClubChatScrollData& entry, const std::string& key, Kind type) {
  // Kind() stands for no particular type: it takes in requests and invites of that key, but not
  // offers.
  bool isOfType = type == Kind() ? IsRemovable(entry.type) : entry.type == type;
  return isOfType && KeyOf(entry) == key;
}

// What is no number never expires.
bool HasExpired(const ClubChatScrollData& entry) {
  int64_t time = 0;
  return ReadValue(entry.expiry, time) && time <= YRTime::UnixTimeNow();
}

bool IsOwn(const ClubChatScrollData& entry) {
  auto& users = The<UserManager>();
  return users.GetUser() && users.GetUser()->gameCode == entry.gameCode;
}

void StandStill(Object& row) {
  KillTweens(row);
  row.SetScale(1);
}

}  // namespace

void DynamicChatScrollView::AddData(const ScrollEntries& data) {
  scrollData.insert(scrollData.end(), data.begin(), data.end());
  SetData(std::move(scrollData));
}

void DynamicChatScrollView::AddElementInFront(std::shared_ptr<ClubChatScrollData> data) {
  if (!HasInitialized()) {
    scrollData.insert(scrollData.begin(), data);
    return;
  }
  // These are read before the entry goes in, so they describe what the player is looking at now.
  bool fillsView = EntriesHeight() >= ViewHeight();
  bool own = IsOwn(*data);
  bool atNewest = scrollArea && scrollArea->NormalisedPosition().y <= kAtNewest;
  scrollData.insert(scrollData.begin(), data);
  // Only a reader who has scrolled away from the newest end keeps their place; their own line sets
  // the list afresh wherever they are.
  if (fillsView && !own && !atNewest) return KeepPlace(1);
  SetData(std::move(scrollData));
  // A request that somebody has given to was confirmed before.
  bool isPosted = own && data->type != Kind::Info && data->type != Kind::ClubOffer;
  if (fillsView && isPosted && data->count == 0) Raise("chat-spinner", 0);
}

void DynamicChatScrollView::KeepPlace(int entries) {
  // With rows 100 high, entry 5 has its middle at 550. After one insertion in front it is entry 6
  // at 650, so the content moves down by 100 and the entry stays where it was on screen. A removal
  // passes -1 and does the reverse.
  firstDataIndex += entries;
  lastDataIndex += entries;
  Arrange();
  Vec2 moved{0, itemHeight * float(entries)};
  scrollContent->SetLocalPosition(scrollContent->LocalPosition() - moved);
  FillSlots();
  FollowScroll();
}

void DynamicChatScrollView::UpdateIfExits(std::shared_ptr<ClubChatScrollData> data) {
  if (scrollData.IsNull()) {
    SetData({data});
    return Pop();
  }
  if (!IsUpdatable(data->type)) return;
  if (Replace(data)) {
    // The new data is already in place here, so the row shows the full count, such as 5 of 5,
    // while it shrinks. An invite goes as soon as a second message about it arrives.
    bool complete = data->count == data->maxAmt && data->type != Kind::ClubOffer;
    if (complete || data->type == Kind::GameInvite) {
      RemoveRequestMessage(data->gameCode, data->type);
    }
    return;
  }
  if (HasExpired(*data)) return;
  // This has to be asked before the new entry is added, or that entry could count as the earlier
  // request.
  bool askedBefore = ShowsRequestOf(data->gameCode);
  AddElementInFront(data);
  if (askedBefore) Pop();
}

bool DynamicChatScrollView::Replace(const std::shared_ptr<ClubChatScrollData>& data) {
  bool replaced = false;
  for (int i = 0; i < EntryCount(); ++i) {
    const ClubChatScrollData& entry = Entry(i);
    if (entry.gameCode != data->gameCode || entry.type != data->type) continue;
    // A member can have several offers, told apart by Text. Data without a Text updates all offers
    // of that member.
    bool otherOffer =
        data->type == Kind::ClubOffer && !data->Text.IsNull() && entry.Text != data->Text;
    if (otherOffer) continue;
    replaced = true;
    data->SetScrollPoint(entry.GetScrollPoint());
    scrollData[i] = data;
    int row = i - firstDataIndex;
    if (row >= 0 && row < RowCount()) activeScrollItems[row]->SetInfo(data);
  }
  return replaced;
}

bool DynamicChatScrollView::ShowsRequestOf(const wire::Text& gameCode) const {
  for (int k = 0; k < RowCount(); ++k) {
    const ClubChatScrollData& entry = Entry(firstDataIndex + k);
    if (entry.gameCode == gameCode && IsDonationRequest(entry.type)) return true;
  }
  return false;
}

void DynamicChatScrollView::Pop() {
  if (firstDataIndex > 0 || activeScrollItems.empty()) return;
  Object& newest = activeScrollItems.front()->Owner();
  newest.SetScale(kPopScale);
  ScaleTo(newest, 1, kPopSeconds);
}

void DynamicChatScrollView::RemoveRequestMessage(const std::string& key, Kind typeToRemove) {
  bool shown = false;
  for (int k = 0; k < RowCount(); ++k) {
    const ClubChatScrollData& entry = Entry(firstDataIndex + k);
    if (!Matches(entry, key, typeToRemove)) continue;
    shown = true;
    Ref<Object> row = activeScrollItems[k]->Owner();
    // The entry stays in the list until the row has shrunk. The callback looks it up again by key
    // and type, because its index may have changed by then.
    ScaleTo(*row, 0, kShrinkSeconds);
    // Meanwhile the row may come to show something else.
    After(kShrinkSeconds, [this, row, key, type = entry.type] {
      // The row is used for other entries later, so it must not stay at scale 0.
      if (row) StandStill(*row);
      RemoveRequestMessageCallback(key, type);
    });
  }
  if (!shown) RemoveRequestMessageCallback(key, typeToRemove);
}

void DynamicChatScrollView::RemoveRequestMessageCallback(const std::string& key,
                                                         Kind typeToRemove) {
  int removed = EntryCount() - 1;
  while (removed >= 0 && !Matches(Entry(removed), key, typeToRemove)) --removed;
  if (removed < 0) return;
  scrollData.erase(scrollData.begin() + removed);
  // Past this check there are at least as many entries as rows, so the window can be shifted
  // without running out of entries.
  if (!HasInitialized() || EntriesHeight() < ViewHeight() || EntryCount() < RowCount()) {
    return SetData(std::move(scrollData));
  }
  if (removed < firstDataIndex) return KeepPlace(-1);
  // At the oldest end no entry is left for the last row.
  bool stepsBack = firstDataIndex + RowCount() > EntryCount();
  // With 10 entries and 6 rows, a window from 4 shows 4 to 9. Once one is removed, 4 + 6 exceeds
  // 9, so the window starts at 3 and every row is filled again. Otherwise only the rows from the
  // removed entry on change.
  if (stepsBack) --firstDataIndex, --lastDataIndex;
  Arrange();
  for (int k = stepsBack ? 0 : removed - firstDataIndex; k < RowCount(); ++k) {
    activeScrollItems[k]->SetInfo(scrollData[firstDataIndex + k]);
  }
}

void DynamicChatScrollView::CleanRequestMessages() {
  // Removing changes the list.
  std::set<std::pair<std::string, Kind>> expired;
  for (int i = 0; i < EntryCount(); ++i) {
    const ClubChatScrollData& entry = Entry(i);
    if (IsUpdatable(entry.type) && HasExpired(entry)) expired.emplace(KeyOf(entry), entry.type);
  }
  for (const auto& [key, type] : expired) RemoveRequestMessage(key, type);
}

void DynamicChatScrollView::ClearAll() {
  ResetItems();
  scrollData.SetNull();
}

void DynamicChatScrollView::ResetItems() {
  for (auto& row : activeScrollItems) {
    // Rows are reused, so a shrink that is still running must not carry over to their next entry.
    if (row) StandStill(row->Owner());
  }
  PooledScrollView::ResetItems();
}

bool DynamicChatScrollView::HasReachedTop() const {
  return !scrollData.empty() && scrollArea && EntriesHeight() >= ViewHeight() &&
         scrollArea->NormalisedPosition().y >= kNearTop;
}

bool DynamicChatScrollView::IsContentHeightLessThanScrollHeight() const {
  // One entry is left out of the height: with rows of 100 and a view of 550, six entries still
  // count as less (500), seven do not (600).
  return scrollData.empty() || EntriesHeight() - itemHeight < ViewHeight();
}

}  // namespace game
