#include "clubs/page/create_club_sub_page.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/button.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/network.h"
#include "wire/social/club_config.h"
#include "wire/social/club_directory.h"

namespace game {
namespace {

const Components<CreateClubSubPage> components;

constexpr int kLowestLevel = 5;
constexpr int kHighestLevel = 50;
constexpr int kLongestName = 20;
constexpr float kAnswerSeconds = 7;

}  // namespace

void CreateClubSubPage::OnEnabled() {
  if (!The<UserManager>().GetUser()) return;
  if (badgeIds_.empty()) {
    const auto& config = The<ConfigManager>().GetClubBadgeConfig();
    for (const auto* badges : {&config.flagBadges, &config.iconBadges}) {
      for (const auto& known : *badges) {
        if (known && known->badgeID != 0) badgeIds_.push_back(known->badgeID);
      }
    }
  }
  spinner->SetActive(false);
  createBtn->Get<Button>()->SetInteractable(true);
  nameField->SetText("");
  costText->SetText(std::to_string(CurrentUser().clubCreationCost));
  isClosed_ = false;
  typeText->SetTag("OPEN_CLUB");
  SetLevel(minimumLevel_);
  ShowBadge(0);
}

void CreateClubSubPage::SetLevel(int level) {
  minimumLevel_ = std::clamp(level, kLowestLevel, kHighestLevel);
  levelText->SetText(The<LocaleManager>().GetLocaleString("LVL") + " " +
                     std::to_string(minimumLevel_));
}

void CreateClubSubPage::ShowBadge(int index) {
  if (badgeIds_.empty()) return;
  int count = int(badgeIds_.size());
  badge_ = (index + count) % count;
  badge->SetBadgeIconByID(badgeIds_[size_t(badge_)]);
}

void CreateClubSubPage::OnChangeType() {
  The<AudioManager>().PlayEffect("click");
  isClosed_ = !isClosed_;
  typeText->SetTag(isClosed_ ? "CLOSE_CLUB" : "OPEN_CLUB");
}

void CreateClubSubPage::OnClickCreateClub() {
  The<AudioManager>().PlayEffect("click");
  auto& modals = The<ModalManager>();
  const UserData& user = CurrentUser();
  const std::string& name = nameField->GetText();
  if (name.empty()) return modals.OpenFloatMessage("NAME_EMPTY");
  if (characters::First(name, kLongestName) != name) {
    return modals.OpenFloatMessage("CHAR_LIMIT_EXECEDDED_CLUB_NAME");
  }
  if (user.gems < user.clubCreationCost) return modals.OpenFloatMessage("NOT_ENOUGH_GEMS");
  if (modals.CanShowNetworkError(true)) return;
  createBtn->Get<Button>()->SetInteractable(false);
  spinner->SetActive(true);
  // A refusal leaves the form for another try.
  After(kAnswerSeconds, [this] {
    spinner->SetActive(false);
    createBtn->Get<Button>()->SetInteractable(true);
  });
  Network::Send(
      "us", "CG",
      wire::ClubGet{.name = characters::Upper(name),
                    .type = isClosed_ ? wire::ClubType::CLOSE : wire::ClubType::OPEN,
                    .BadgeID = badgeIds_.empty() ? 1 : badgeIds_[size_t(badge_)],
                    .LanguageCode = characters::Upper(The<LocaleManager>().GetCurrLangStr()),
                    .CountryCode = characters::Upper(user.countryCode),
                    .MinimumLevel = minimumLevel_});
}

}  // namespace game
