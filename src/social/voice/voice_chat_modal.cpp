/*
 * Runs the pages that explain voice chat and waits for the microphone. A timer turns the pages
 * through the same methods as a swipe, and OnPage brings dots, arrows and direction in line with
 * the page reached. OnClickOkay asks the phone for the permission but doesn't wait for the answer;
 * that is looked up when the game resumes, and Join then goes on.
 */
#include "social/voice/voice_chat_modal.h"

#include "account/user_data.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/permissions.h"
#include "engine/phone/social_network.h"
#include "foundation/event_manager.h"
#include "table/game_manager.h"
#include "table/voice_chat_manager.h"

namespace game {
namespace {

const Components<VoiceChatModal> components;

constexpr float kSecondsForPage = 5;

Permissions& ThePermissions() { return *ThePhone().permissions; }

bool MayTalk() { return ThePermissions().IsGranted(Permission::kMicrophone); }

}  // namespace

// The phone asks outside the game, so the answer is there when the player comes back.
void VoiceChatModal::OnCreated() {
  World::Current()->paused.Listen(*this, [this](bool isPaused) {
    if (!isPaused && Owner().IsActive() && MayTalk()) Join();
  });
}

void VoiceChatModal::OnEnabled() {
  // The scroller may stand on some page already, so dots and arrows are set before the first turn.
  OnPage(pages->Page());
  Repeat("AutoScroll", kSecondsForPage, kSecondsForPage, [this] { AutoScroll(); });
}

void VoiceChatModal::OnDisabled() { CancelRepeat("AutoScroll"); }

// To the last page and back again, on in the direction of the last turn.
void VoiceChatModal::AutoScroll() { goesBack_ ? OnSwipeRight() : OnSwipeLeft(); }

void VoiceChatModal::OnPage(int page) {
  int last = int(dots.size()) - 1;
  // With three pages, reaching page 2 sets the direction back, page 1 after it keeps it, and page
  // 0 sets it forward again. A repeated call for the same page leaves it as it is.
  if (page != shownPage_) goesBack_ = page == last || (page != 0 && page < shownPage_);
  shownPage_ = page;
  prevBtn->SetActive(page > 0);
  nextBtn->SetActive(page < last);
  for (int i = 0; i <= last; ++i) {
    i == page ? dots[size_t(i)]->ActiveTransition() : dots[size_t(i)]->InactiveTransition();
  }
}

void VoiceChatModal::OnClickOkay() {
  if (MayTalk()) return CloseModal();
  ThePermissions().Request(Permission::kMicrophone);
}

// The login to voice needs a running table that has it. The event is logged and the dialog closed
// in either case.
void VoiceChatModal::Join() {
  if (HasVoice(The<GameManager>().gameConfiguration.get())) {
    Raise("voice-chat-spinner", "1");
    The<VoiceChatManager>().Login(CurrentUser().gameCode);
  }
  ThePhone().social->LogEvent("mic_permission_given");
  CloseModal(false);
}

}  // namespace game
