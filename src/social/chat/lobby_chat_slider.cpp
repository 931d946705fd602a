/*
 * Tells of new chat lines in a panel that slides in for five seconds. Initialize shows a line at
 * once or keeps it in pendingInfoData_ while another sender has the panel; localCount_ counts a
 * sender's lines until their turn ends. Once the panel is out, the next one waiting goes through
 * the waitlist, to take turns with other popups. isShowing_ stays true during the slide out, so a
 * new sender waits for its end.
 */
#include "social/chat/lobby_chat_slider.h"

#include <algorithm>

#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/waitlist_manager.h"
#include "net/network.h"
#include "social/chat/chat_text.h"
#include "social/chat/open_chat.h"
#include "social/friends_manager.h"
#include "social/profile_manager.h"

namespace game {
namespace {

const Components<LobbyChatSlider> components;

constexpr float kShownSeconds = 5;
constexpr int kEmoji = int(wire::LobbyChatType::Emoji);
constexpr const char* kLobbyEvent = "lobby-chat-coming-from-notif";

}  // namespace

void LobbyChatSlider::OnCreated() {
  ListenWhileShown("open-lobby-chat-slider", this, &LobbyChatSlider::Initialize);
  ListenWhileShown("profile", this, &LobbyChatSlider::ProfileFetched);
}

// Whoever was about to be shown is forgotten, and other popups go on.
void LobbyChatSlider::OnDisabled() {
  // The slide and the timer go first, as their callbacks would change the state that is reset
  // here.
  slide_.Kill();
  CancelAfter(closing_);
  panel->SetLocalPosition({0, closePosY});
  // Must come before infoData_ is emptied, which holds the key.
  localCount_.erase(infoData_.fbid);
  infoData_ = {};
  isShowing_ = false;
  pause_ = nullptr;
}

void LobbyChatSlider::Initialize(const EventLobbyChatSliderData& data) {
  // Counted before anything is shown, as ShowTexts reads the count.
  ++localCount_[data.fbid];
  // A further line of the same sender changes the texts in place. The panel doesn't slide again,
  // and its five seconds are not extended.
  if (!isShowing_ || data.fbid == infoData_.fbid) return ShowInfoToast(data);
  auto waiting = std::ranges::find(pendingInfoData_, data.fbid, &EventLobbyChatSliderData::fbid);
  // A sender has one entry in the queue, and newer lines don't cost them their place.
  if (waiting == pendingInfoData_.end()) return pendingInfoData_.push_back(data);
  *waiting = data;  // The latest line is the one that is told.
}

void LobbyChatSlider::ShowInfoToast(const EventLobbyChatSliderData& data) {
  infoData_ = data;
  if (data.isBeforePopups) pause_ = The<WaitlistManager>().Pause();
  // The sender is being shown now, so an entry of theirs must not bring them up a second time.
  std::erase_if(pendingInfoData_, [&](const auto& each) { return each.fbid == infoData_.fbid; });
  ShowAvatar();
  ShowTexts();
  if (!isShowing_) OpenAnimation();
}

void LobbyChatSlider::ShowAvatar() {
  if (auto profile = The<ProfileManager>().GetProfileByFbid(infoData_.fbid)) {
    return avatar->SetAvatarId(profile->avatarId, profile->profilePicURL);
  }
  const FriendScrollData* person = The<FriendsManager>().Find(infoData_.fbid);
  avatar->SetAvatarId(person ? person->avatarId : "");
  // Until the profile comes, the friends' list gives the picture, or the default shows.
  Network::Send("us", "GP", wire::GetProfile{.fbid = infoData_.fbid});
}

void LobbyChatSlider::ProfileFetched(const std::string& userId) {
  auto profile = The<ProfileManager>().GetProfileByUserId(userId);
  // By the time of the answer the panel may show somebody else, or nobody.
  if (profile && profile->fbid == infoData_.fbid) {
    avatar->SetAvatarId(profile->avatarId, profile->profilePicURL);
  }
}

void LobbyChatSlider::ShowTexts() {
  auto newLines = [&](int count) {
    return Localized("YOU_GOT_X_NEW_MSGS", "NUMBER", std::to_string(count));
  };
  bool areSeveral = infoData_.uniqueUsersCount > 1;
  group->SetActive(areSeveral);
  // When several people wrote, the number comes from the event and not from the count of one
  // sender.
  if (areSeveral) {
    mainText->SetLangText(newLines(infoData_.intInfo));
    return infoText->SetLangText("");
  }
  // A first line shows its own words or the note about an emoji; from the second on the number is
  // told instead.
  int count = localCount_[infoData_.fbid];
  mainText->SetLangText(ShownLine(infoData_.name));
  if (count > 1) {
    infoText->SetLangText(newLines(count));
  } else if (infoData_.type == kEmoji) {
    infoText->SetLangText(Localized("SENT_YOU_EMOJI"));
  } else {
    infoText->SetLangText(ShownLine(infoData_.message));
  }
}

// --- In and out ---

void LobbyChatSlider::OpenAnimation() {
  isShowing_ = true;
  slide_.Kill();
  slide_ = MoveLocalY(*panel, openPosY, 0.4f);
  closing_ = After(kShownSeconds, [this] { CloseAnimation(); });
}

// Whoever writes from now on has another turn.
void LobbyChatSlider::CloseAnimation() {
  // A tap can close the panel early, and the timer would then close the next sender's.
  CancelAfter(closing_);
  localCount_.erase(infoData_.fbid);
  // Emptied before the slide, so that a tap on the leaving panel does nothing.
  infoData_ = {};
  slide_.Kill();
  slide_ = MoveLocalY(*panel, closePosY, 0.3f).OnComplete([this] {
    isShowing_ = false;
    pause_ = nullptr;
    if (!pendingInfoData_.empty()) ShowPendingInfo();
  });
}

void LobbyChatSlider::ShowPendingInfo() {
  auto show = [self = Ref<LobbyChatSlider>(this)] {
    // The waitlist may call this later, when the slider is gone, busy again, or has nobody left to
    // show.
    if (!self || self->isShowing_ || self->pendingInfoData_.empty()) return;
    // A copy, because ShowInfoToast takes a reference and erases this very entry.
    self->ShowInfoToast(EventLobbyChatSliderData(self->pendingInfoData_.front()));
  };
  The<WaitlistManager>().AddNewWaitlist(show, WaitlistType::LobbyChatToast);
}

// In the lobby the way leads through the list of chats.
void LobbyChatSlider::OnClick() {
  if (infoData_.fbid.empty()) return;
  bool isOne = infoData_.uniqueUsersCount <= 1;
  if (The<EventManager>().IsHeard(kLobbyEvent)) {
    // An empty id stands for several senders, so no single chat is named.
    Raise(kLobbyEvent, isOne ? infoData_.fbid : std::string());
  } else {
    OpenChatWith(infoData_.fbid);
  }
  CloseAnimation();
}

}  // namespace game
