/*
 * Fills a form with the player's club, checks what was typed and sends the changes. OnEnabled
 * copies the club into the fields, and the badge comes back from the badge modal through
 * "update-selfbadge". OnClickSave runs FindFault first and sends the "CE" request only when it
 * finds nothing.
 */
#include "clubs/info/club_edit_modal.h"

#include "clubs/info/club_texts.h"
#include "clubs/modals.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "wire/social/club_directory.h"

namespace game {
namespace {

const Components<ClubEditModal> components;

// In the units of CountUnits: 60 pass, 61 are refused.
constexpr size_t kLongestDescription = 60;

bool CheckAlphaNumeric(std::string text) {
  // Spaces are taken out of this copy so that a name of several words can pass.
  std::erase(text, ' ');
  return characters::IsWritten(text, characters::Signs::kLettersAndDigits);
}

}  // namespace

void ClubEditModal::OnCreated() {
  ListenWhileShown("update-selfbadge", this, &ClubEditModal::BadgeUpdate);
}

void ClubEditModal::OnEnabled() {
  const auto& club = The<ClubManager>().GetClubData();
  if (!club) return;
  nameField->SetText(club->name);
  descriptionField->SetText(club->description);
  rules->Show(club->type, club->minimumLevel);
  BadgeUpdate(club->badgeID);
  // The badge modal reads its first choice from this setting, so it must hold the club's badge
  // before that modal opens.
  YRPlayerPrefs::SetString(Prefs::ClubBadge, std::to_string(badgeID));
}

void ClubEditModal::BadgeUpdate(int badgeId) {
  badgeID = badgeId;
  badge->SetBadgeIconByID(badgeId);
}

void ClubEditModal::OnClickChangeBadge() {
  Click();
  modals::OpenChooseClubBadgeModal();
}

// Returns the first fault only, those of the name before those of the description; nullptr means
// that the form can go out.
const char* ClubEditModal::FindFault() const {
  if (const char* fault = FindNameFault(nameField->GetText())) return fault;
  if (!CheckAlphaNumeric(nameField->GetText())) return "CODE_ONLY_ALPHA_NUM";
  size_t length = CountUnits(descriptionField->GetText());
  if (length > kLongestDescription) return "CHAR_LIMIT_EXCEDDED_DESCRIPTION";
  return length == 0 ? "EMPTY_DESCRIPTION" : nullptr;
}

// What stays as it is goes out empty.
void ClubEditModal::OnClickSave() {
  Click();
  const auto& club = The<ClubManager>().GetClubData();
  if (!club || modals::CanShowNetworkError(true)) return;
  // The modal stays open, so the player can correct what was typed.
  if (const char* fault = FindFault()) return FloatMessage(fault);
  wire::ClubGet form{
      .type = rules->Type(), .BadgeID = badgeID, .MinimumLevel = rules->MinimumLevel()};
  // Upper case comes before the comparison: "rovers" typed for a club named "ROVERS" counts as
  // unchanged and goes out empty. Type, badge and level are sent in any case.
  std::string name = characters::Upper(nameField->GetText());
  const std::string& description = descriptionField->GetText();
  form.name = name == club->name ? "" : name;
  form.description = description == club->description ? "" : description;
  Network::Send("us", "CE", form);
  CloseModal(false);
}

}  // namespace game
