/*
 * Fills a feed row with a member's text or emoji and opens the popups beside it. Show keeps the
 * sender's ids and the message in the row, and the tap handlers read them later, so a tap concerns
 * the line that was shown last. Filling the row anew also hides popups left open by the line
 * before.
 */
#include "clubs/feed/club_talk_node.h"

#include <algorithm>

#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/preferences.h"
#include "engine/resources.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "social/club_manager.h"
#include "social/modals.h"
#include "social/profile/open_profile.h"
#include "wire/social/club.h"

namespace game {
namespace {

const Components<ClubTalkNode> components;

constexpr float kNarrowest = 150;
constexpr float kWidest = 500;
constexpr float kHeight = 90;
constexpr float kAroundText = 80;
constexpr float kBesideBubble = 90;

std::string AvatarOf(std::string_view gameCode) {
  if (const auto* member = The<ClubManager>().FindMember(gameCode)) return member->AvatarID;
  return {};
}

bool IsReported(const std::string& gameCode) {
  return ThePhone().preferences->GetInt(Prefs::ReportBlock + gameCode) != 0;
}

}  // namespace

void ClubTalkNode::Show(const ClubChatScrollData& line) {
  gameCode_ = line.gameCode;
  userID_ = line.userID;
  message_ = line.message;
  sender->SetLangText(line.name);
  if (avatar) avatar->SetAvatarId(AvatarOf(gameCode_));
  HideBubbles();
  bool isEmoji = line.type == wire::ChatMessageType::Emoji;
  bubble->SetActive(!isEmoji);
  emoji->Owner().SetActive(isEmoji);
  if (isEmoji) return ShowEmoji(message_);
  text->SetLangText(message_);
  FitBubble();
}

void ClubTalkNode::ShowEmoji(const std::string& id) {
  emoji->SetSprite(resources::IsSafeName(id) ? FindSprite("Sprites/Emoji/e_" + id) : Sprite());
  // Without a picture it would be a white square.
  emoji->Owner().SetActive(bool(emoji->GetSprite()));
}

void ClubTalkNode::FitBubble() {
  // A text 200 wide gives a bubble of 280 and puts the popups at x = 370. A text of 30 would give
  // 110 and is raised to 150; one of 600 would give 680 and is cut to 500.
  float width = std::clamp(text->PreferredWidth() + kAroundText, kNarrowest, kWidest);
  bubble->SetSize({width, kHeight});
  for (auto& popup : {reportBubble, profileBubble}) {
    if (popup) popup->SetAnchoredPosition({width + kBesideBubble, popup->AnchoredPosition().y});
  }
}

void ClubTalkNode::HideBubbles() {
  for (auto& popup : {reportBubble, profileBubble}) {
    if (!popup) continue;
    KillTweens(*popup);
    popup->SetActive(false);
  }
}

void ClubTalkNode::OpenReportBubble() {
  if (!reportBubble || !profileBubble) return;
  Click();
  HideBubbles();
  // A sender marked as reported in the preferences gets the profile popup instead of the report
  // popup.
  Ref<Object> popup = IsReported(gameCode_) ? profileBubble : reportBubble;
  popup->SetActive(true);
  popup->SetScale(0.2f);
  // The popup grows within 0.1 seconds, begins to shrink at 1.58 and is hidden at 1.6.
  Sequence()
      .Append(ScaleTo(*popup, 1, 0.1f))
      .Insert(1.58f, ScaleTo(*popup, 0.2f, 0.1f))
      .CallAt(1.6f, [popup] { popup->SetActive(false); });
}

void ClubTalkNode::OpenReportModal() {
  HideBubbles();
  Click();
  modals::OpenChatReportConfirmModal(gameCode_, message_);
}

void ClubTalkNode::OpenProfile() {
  HideBubbles();
  Click();
  // Without a user id there is no profile to open, so the player gets a message instead.
  if (userID_.empty()) return FloatMessage("USER_REMOVED_CLUB");
  OpenProfileOf({.userId = userID_, .gameCode = gameCode_});
}

}  // namespace game
