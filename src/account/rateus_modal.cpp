/*
 * Fills the rating dialog and records that the player has answered. Both buttons pass through
 * AskNoMore, so closing the dialog sets Prefs::RateDone just as rating does.
 */
#include "account/rateus_modal.h"

#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"

namespace game {
namespace {

const Components<RateusModal> components;

void AskNoMore() {
  YRPlayerPrefs::SetBool(Prefs::RateDone, true);
  Click();
}

}  // namespace

void RateusModal::Initialize(const std::string& headingText, const std::string& messageText) {
  // SetTag and not SetText, since the caller may pass a tag to be translated.
  message->SetTag(messageText);
  heading->SetTag(headingText);
}

void RateusModal::OnRate5StarClicked() {
  The<DeviceManager>().OpenStorePage();
  AskNoMore();
}

void RateusModal::Close() {
  AskNoMore();
  CloseModal();
}

}  // namespace game
