/*
 * Lists the dice faces that friends have sent. Initialize keeps the faces, sizes the panel and
 * shows a spinner while it looks repeatedly for the friends list. Once that is loaded, ShowFaces
 * pairs faces with their senders and hands the rows to the scroll view, which shows them through
 * DiceReceiveScrollItem.
 */
#include "dice/received/dice_receive_modal.h"

#include <algorithm>

#include "account/config_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "social/profile/open_profile.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DiceReceiveScrollItem, DiceReceiveModal> components;

// Seconds before the first look for the friends, and between looks.
constexpr float kLook = 0.2f;

}  // namespace

// --- A row ---

void DiceReceiveScrollItem::SetInfo(const ScrollEntry& data) {
  // An entry of another type gives null; the row then keeps its old content and ignores taps on
  // the profile.
  diceData_ = std::dynamic_pointer_cast<DiceReceiveScrollData>(data);
  if (!diceData_) return;
  displayName->SetLangText(diceData_->giver.name);
  fbAvatar->SetAvatarId(diceData_->giver.avatarId);
  dicePoster->Show(diceData_->diceId, diceData_->faceId);
  diceFaceId->SetText(Localized(diceData_->diceName) + " · " + Localized("FACE") + " " +
                      std::to_string(diceData_->faceId));
}

void DiceReceiveScrollItem::OnProfileView() {
  if (!diceData_) return;
  Click();
  const FriendScrollData& giver = diceData_->giver;
  OpenProfileOf({.userId = giver.userId, .fbid = giver.fbid});
}

// --- The list ---

void DiceReceiveModal::Initialize(const wire::List<wire::DiceReceived>& dices) {
  // Kept for ShowFaces, which runs after this call has returned.
  dicesReceived_ = dices;
  // As high as it needs, and not much less than a page.
  constexpr float kAround = 130, kRow = 170, kLowest = 470, kHighest = 860;
  // Two faces need 130 + 2 * 170 = 470, the lowest height; five would need 980 and are held at
  // 860, where the list scrolls.
  float height = kAround + kRow * float(dices.size());
  Panel().SetSize({Panel().Size().x, std::clamp(height, kLowest, kHighest)});
  spinner->SetActive(true);
  scrollViewPort->SetActive(false);
  // The friends may still be on their way.
  Repeat("friends", kLook, kLook, [this] {
    if (The<FriendsManager>().IsLoaded()) ShowFaces();
  });
}

void DiceReceiveModal::ShowFaces() {
  // The friends are loaded, so looking again would only build the same rows.
  CancelRepeat("friends");
  auto rows = ScrollEntries::Empty();
  // Rows are grouped by friend, in the order of the friends list and not of the faces.
  for (const auto& [fbid, giver] : The<FriendsManager>().GiftFriends()) {
    for (const wire::DiceReceived& face : dicesReceived_) {
      // A friend who sent several faces gets a row for each. A face whose sender is not among
      // these friends gets none.
      if (face.senderFbId != fbid) continue;
      auto row = std::make_shared<DiceReceiveScrollData>();
      row->giver = giver;
      row->diceId = face.DiceId;
      row->faceId = face.FaceId;
      row->diceName = The<ConfigManager>().GetDiceCollectionInfo(face.DiceId).diceName;
      rows.push_back(row);
    }
  }
  // Leaves the spinner on.
  if (rows.empty()) return;
  spinner->SetActive(false);
  scrollViewPort->SetActive(true);
  scrollView->SetData(rows);
}

}  // namespace game
