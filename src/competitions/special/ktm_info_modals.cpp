/*
 * Fills the teaser and the rules of an event with texts found by event ID and tag. The teaser also
 * keeps a countdown running and leads on to the rewards or the game.
 */
#include "competitions/special/ktm_info_modals.h"

#include "competitions/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"

namespace game {
namespace {

const Components<KTMTeaserModal, KTMRulesModal> components;

}  // namespace

void KTMTeaserModal::Initialize(const std::any&) {
  heading->SetText(EventText(eventID, "EVENT_TITLE"));
  subheading->SetText(EventText(eventID, "SUB_HEADER_TEASER"));
}

void KTMTeaserModal::OnUpdate() {
  // An empty countdown is skipped, so the last text stays.
  if (std::string left = CountdownText(eventID); !left.empty()) timer->SetText(left);
}

// The event may have started meanwhile.
void KTMTeaserModal::OnClickActionBtn() {
  CloseModal();
  // Looked up on the tap, not when the dialog opened; if the event is gone, the dialog just
  // closes.
  const auto* event = FindSpecialEvent(eventID);
  if (!event) return;
  // With 3600 left until the start the rewards open, with 0 the game.
  modals::OpenSpecialEventModal(eventID, event->startTimeDuration > 0
                                             ? SpecialEventPrefabType::KTMRewardModal
                                             : SpecialEventPrefabType::KTMGameModal);
}

void KTMTeaserModal::OnClickInfoBtn() {
  Click();
  modals::OpenSpecialEventModal(eventID, SpecialEventPrefabType::KTMRulesModal);
}

void KTMRulesModal::Initialize(const std::any&) {
  // The plain pointers live only for this loop; the labels stay with their members.
  const std::pair<Label*, const char*> texts[] = {{heading.get(), "EVENT_TITLE"},
                                                  {primaryAmmoText.get(), "PRIMARY_AMMO_TEXT"},
                                                  {secondaryAmmoText.get(), "SECONDARY_AMMO_TEXT"},
                                                  {htpText.get(), "EVENT_HOW_TO_PLAY"},
                                                  {targetText.get(), "RULES_TARGET_TEXT"}};
  for (auto [label, tag] : texts) label->SetText(EventText(eventID, tag));
}

}  // namespace game
