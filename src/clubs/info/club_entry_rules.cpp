/*
 * Holds a club's type and lowest level while the player changes them with buttons. Each button
 * goes through Show, which limits the level, keeps both values and redraws the labels.
 */
#include "clubs/info/club_entry_rules.h"

#include <algorithm>

#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"

namespace game {
namespace {

const Components<ClubEntryRules> components;

constexpr int kLowestLevel = 5;
constexpr int kHighestLevel = 50;
constexpr int kStep = 5;

}  // namespace

// The level text is put together from a translated word, so it has to be built anew when the
// language changes.
void ClubEntryRules::OnCreated() { ListenWhileShown("locale-change", this, &ClubEntryRules::Draw); }

void ClubEntryRules::Show(wire::ClubType type, int minimumLevel) {
  type_ = type;
  // Limits what the buttons ask for as well as what the caller passes: 50 + 5 stays 50, and a club
  // that comes with 3 shows 5.
  minimumLevel_ = std::clamp(minimumLevel, kLowestLevel, kHighestLevel);
  Draw();
}

void ClubEntryRules::Draw() {
  typeText->SetTag(type_ == wire::ClubType::CLOSE ? "CLOSE_CLUB" : "OPEN_CLUB");
  levelText->SetText(Localized("LVL") + " " + std::to_string(minimumLevel_));
}

void ClubEntryRules::ChooseType(wire::ClubType type) {
  Click();
  Show(type, minimumLevel_);
}

void ClubEntryRules::OnClickIncrementBtn() {
  Click();
  Show(type_, minimumLevel_ + kStep);
}

void ClubEntryRules::OnClickDecrementBtn() {
  Click();
  Show(type_, minimumLevel_ - kStep);
}

}  // namespace game
