/*
 * Handles the buttons that invite friends or send them gifts, and the sharing of a screenshot.
 * Init sets the kind of link and the list of friends; a tap then makes an invitation and passes it
 * to the phone's sharing apps or to the social network. For gifts to everybody, DueFriends gathers
 * who can get one, OnSendAll sends to them, and UpdateSendAllButton works out afterwards whether
 * the button stays active. Other parts of the screen learn of the result through events.
 */
#include "social/share_btn.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/files.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/sharing_apps.h"
#include "engine/phone/social_network.h"
#include "engine/renderer.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "social/friends_manager.h"
#include "social/gift_due.h"
#include "social/send_spins.h"
#include "social/sharing.h"
#include "table/game_manager.h"
#include "wire/economy/spin.h"
#include "wire/social/game_invite.h"

namespace game {
namespace {

const Components<ShareBtn, NativeShare> components;

constexpr float kSpinnerSeconds = 4;
// The most friends that one tap on the button for all sends to. With 120 due, the first 50 are
// taken and the others are not touched.
constexpr size_t kMostRecipients = 50;

}  // namespace

void ShareBtn::OnCreated() {
  // Has to come first, because UpdateSendAllButton below already uses it.
  button_ = Owner().Get<Button>();
  if (spinner) spinner->SetActive(false);
  if (!sendAll) return;
  ListenWhileShown("fb-friends-fetched", this, &ShareBtn::UpdateSendAllButton);
  UpdateSendAllButton();
}

// --- Links ---

void ShareBtn::Init(wire::DeepLinkType type, FriendListType list) {
  linkType = type;
  friendListType = list;
  // Who is due depends on the list, so the state worked out for the earlier list no longer holds.
  if (sendAll) UpdateSendAllButton();
}

void ShareBtn::OnClicked() {
  if (spinner) ShowSpinner();
  auto invitation = sharing::MakeInvitation(linkType);
  if (!invitation) return;
  // Without a social request the link is made first, and ShareMessage runs when its text and
  // address are there.
  if (!socialRequest) {
    return sharing::MakeLink(*this, *invitation, [this](const auto& message, const auto& url) {
      ShareMessage(message, url);
    });
  }
  if (The<UserManager>().ShouldBypassFbAuth()) return FloatMessage("FB_DISABLED_MSG");
  ThePhone().social->SendAppRequest({.message = invitation->message,
                                     .title = "Select friends",
                                     .data = wire::WriteShareText(invitation->payload),
                                     .filters = {"app_non_users"}},
                                    {});
}

// Sharing does not report back to the spinner, so time alone ends it. The button stays locked
// meanwhile, which keeps a second tap from starting another invitation.
void ShareBtn::ShowSpinner() {
  spinner->SetActive(true);
  button_->SetInteractable(false);
  After(kSpinnerSeconds, [this] {
    spinner->SetActive(false);
    button_->SetInteractable(true);
  });
}

void ShareBtn::ShareMessage(const std::string& message, const std::string& url) {
  std::string text = message + "\n" + url;
  SharingApps& apps = *ThePhone().sharing;
  // The two flags are independent, so a button with both set shares twice, in this order.
  if (general) {
    bool isTaken = apps.ShareText(ThePhone().device->AppName(), text);
    if (!isTaken) FloatMessage("ERROR_GENERIC");
    // Where sharing merely copies the text, the player is told so and can paste it.
    if (isTaken && apps.OnlyCopies()) FloatMessage("INVITE_COPIED");
  }
  if (whatsapp) apps.ShareTextWith("com.whatsapp", text);
}

void ShareBtn::OnClickedClubInvite() {
  const auto& club = CurrentUser().clubData;
  // Without a club or its code nothing is sent, and no message claims that it was.
  if (!club || club->clubCode.empty()) return;
  The<GameManager>().Send(
      "GI", wire::GameInvite{.type = "club-game-invite", .clubCode = club->clubCode, .fbid = ""});
  FloatMessage("CLUB_GAME_INVITE_SENT");
}

// --- Requests of the social network ---

void ShareBtn::AskNewcomers(const char* message, const char* title) {
  // The filter limits the choice to friends who do not have the game yet. The result is not looked
  // at, so nobody is marked as having got a gift.
  if (The<UserManager>().ShouldBypassFbAuth()) return FloatMessage("FB_DISABLED_MSG");
  ThePhone().social->SendAppRequest(
      {.message = message, .title = title, .filters = {"app_non_users"}}, {});
}

void ShareBtn::OnFbMoreClick() {
  if (friendListType == FriendListType::MagicRoll) {
    AskNewcomers("sent you a magic roll!", "Send magic roll!");
  } else if (friendListType == FriendListType::SendSpin) {
    AskNewcomers("sent you a spin!", "Send spin!");
  }
}

void ShareBtn::OnFbDiceRequest() { AskNewcomers("sent you a Dice!", "Send Dice!"); }

// Worked out anew at every call and not kept, as both the friends and what is due to them can
// change.
std::vector<std::string> ShareBtn::DueFriends() const {
  std::vector<std::string> due;
  for (const auto& [fbid, friendData] : The<FriendsManager>().GiftFriends()) {
    if (IsGiftDue(friendListType, fbid)) due.push_back(fbid);
  }
  return due;
}

void ShareBtn::UpdateSendAllButton() {
  bool isLoaded = The<FriendsManager>().IsLoaded(), isAnybodyDue = !DueFriends().empty();
  button_->SetInteractable(isLoaded && isAnybodyDue);
  // Before the friends are loaded, an empty list does not mean that everybody has been served. The
  // button is off then, but the event waits.
  if (isLoaded && !isAnybodyDue) Raise("sent-all");
}

void ShareBtn::OnSendAll() {
  // Gathered again at the tap, since somebody may have stopped being due after the button was last
  // updated.
  std::vector<std::string> friends = DueFriends();
  if (friends.empty()) return button_->SetInteractable(false);
  if (friends.size() > kMostRecipients) friends.resize(kMostRecipients);
  bool isMagicRoll = friendListType == FriendListType::MagicRoll;
  if (!isMagicRoll && friendListType != FriendListType::SendSpin) return;
  auto& users = The<UserManager>();
  // Magic rolls go straight to the server if either bypass is on. Spins do so only for the general
  // one, a few lines below; otherwise the social network asks the player first.
  if (isMagicRoll && (users.ShouldBypassFbAuth() || users.ShouldBypassFBMagicRoll())) {
    SendMagicRolls(friends);
    return Raise("sent-all");
  }
  if (users.ShouldBypassFbAuth()) return OnSpinsSent(friends);
  ThePhone().social->SendAppRequest(
      {.message = isMagicRoll ? "sent you magic roll!" : "sent you a spin!",
       .title = isMagicRoll ? "Send Magic Roll!" : "Send spin!",
       .recipients = friends},
      {*this, [this, isMagicRoll](const AppRequestResult& result) {
         // Only the friends named in the result get the gift, not all who were proposed. A
         // cancelled or failed request changes nothing, so the same friends can be tried again.
         if (result.cancelled || !result.error.empty() || result.recipients.empty()) return;
         if (!isMagicRoll) return OnSpinsSent(result.recipients);
         SendMagicRolls(result.recipients);
         Raise("update-friend-scroll-item");
       }});
}

void ShareBtn::SendMagicRolls(const std::vector<std::string>& friends) {
  The<UserManager>().SendMagicRoll(std::vector<wire::Text>(friends.begin(), friends.end()));
  UpdateSendAllButton();
}

void ShareBtn::OnSpinsSent(const std::vector<std::string>& friends) {
  // Sends before the button is updated, so that the update sees the times that SendSpins has
  // noted.
  SendSpins(friends);
  UpdateSendAllButton();
  Raise("update-friend-scroll-item");
}

// --- The screen ---

void NativeShare::Share() { Run(Capture()); }

Routine NativeShare::Capture() {
  // Waits for the end of the frame, then draws the world into a renderer of its own.
  co_await EndOfFrame();
  Renderer renderer;
  renderer.Draw(*World::Current());
  // The name is fixed, so each screenshot replaces the one before.
  std::string file = files::DataFolder() + "/screenshot.png";
  // If saving fails, sharing is not tried; either failure leads to the same message.
  bool isTaken =
      renderer.Screen().Save(file) && ThePhone().sharing->SharePicture("Choose App", file);
  if (!isTaken) FloatMessage("ERROR_GENERIC");
}

}  // namespace game
