/*
 * Runs the panel on which a player waits for a partner. Initialize puts it in place with the team
 * code and readies the share buttons, and OnExit slides it away and then switches it off. The
 * club's part is refreshed when the panel is enabled and on each club status event while it is
 * shown.
 */
#include "play/matching/teamup.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"
#include "social/club_manager.h"
#include "social/modals.h"
#include "table/game_manager.h"

namespace game {
namespace {

const Components<Teamup> components;

constexpr float kRest = 235;
constexpr float kAway = -500;

}  // namespace

void Teamup::OnCreated() {
  ListenWhileShown("send-club-status-update", this, &Teamup::UpdateOnlineCount);
}

void Teamup::OnEnabled() { UpdateOnlineCount(); }

void Teamup::Initialize(const std::string& teamCode) {
  teamCodeLabel->SetText(teamCode);
  for (auto& button : shareBtns) button->Init(wire::DeepLinkType::GameInvite);
  KillTweens(Owner());  // a partner who goes at once finds it still sliding out
  Owner().SetLocalPosition({0, kRest});
  Owner().SetActive(true);
}

void Teamup::OnExit() {
  // The panel is switched off only when the slide ends, which is why Initialize stops a running
  // slide before showing it again.
  MoveLocalY(Owner(), kAway, 0.15f).SetEase(Ease::kInQuint).OnComplete([this] {
    Owner().SetActive(false);
  });
}

void Teamup::OnBackBtn() { The<GameManager>().GameQuit(); }

void Teamup::ShareClicked() { modals::OpenInviteToGame(); }

void Teamup::UpdateOnlineCount() {
  const auto& club = CurrentUser().clubData;
  // The player is one of them.
  int others = The<ClubManager>().GetOnlineCount() - 1;
  bool hasClub = club && !club->clubCode.empty();
  clubShareBtn->SetActive(hasClub);
  clubOnline->SetActive(hasClub && others > 0);
  // With nobody else online this number is 0 or less, but clubOnline is hidden then.
  clubOnlineCount->SetText(std::to_string(others));
}

}  // namespace game
