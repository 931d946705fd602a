/*
 * Fills the panel shown while a private game waits for its players. SetGameCode stores the mode
 * and the name tag, and ShowGame builds the text from them, so a change of locale can redraw it
 * without a new code. The club parts are set up each time the panel is enabled, and the online
 * count then follows the club events while it is shown.
 */
#include "play/start/game_code_panel.h"

#include <string>

#include "account/user_data.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/analytics.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/yr_helper.h"
#include "play/modals.h"
#include "social/club_manager.h"
#include "social/modals.h"
#include "table/game_manager.h"
#include "wire/table/game_name.h"

namespace game {
namespace {

const Components<GameCodePanel> components;

constexpr Vec2 kShadeWithClub{450, 130};
constexpr Vec2 kShade{350, 130};

}  // namespace

void GameCodePanel::OnCreated() {
  ListenWhileShown("send-club-status-update", this, &GameCodePanel::UpdateOnlineCount);
  ListenWhileShown("locale-change", this, &GameCodePanel::ShowGame);
}

void GameCodePanel::OnEnabled() {
  const auto& club = CurrentUser().clubData;
  bool hasClub = club && !club->clubCode.empty();
  clubShareBtn->SetActive(hasClub);
  shade->SetSize(hasClub ? kShadeWithClub : kShade);
  // Hidden first, so a player without a club never sees a count left from before.
  clubOnlineCount->Owner().Parent()->SetActive(false);
  if (hasClub) UpdateOnlineCount();
}

void GameCodePanel::UpdateOnlineCount() {
  // The player is one of them.
  int others = The<ClubManager>().GetOnlineCount() - 1;
  // A count of 1 leaves 0 others, and a count of 0 gives -1; both hide the label's parent.
  clubOnlineCount->SetText(std::to_string(others));
  clubOnlineCount->Owner().Parent()->SetActive(others > 0);
}

void GameCodePanel::SetGameCode(const std::string& code, wire::GameMode mode,
                                wire::GameType gameType, wire::RoomType roomType) {
  gameMode = mode;
  // The field is only a view, so the text behind the tag must outlive it.
  gameName_ = wire::GameNameTag(gameType, roomType);
  gameCode->SetText(code);
  ShowGame();
  for (const Ref<ShareBtn>& button : shareBtns) button->Init(wire::DeepLinkType::GameInvite);
  if (threeBtnView) YrHelper::ShowCorrectThreeBtnView(*threeBtnView);
}

void GameCodePanel::ShowGame() {
  // The scene may leave this label out.
  if (!gameModeText) return;
  std::string game = Localized(gameName_);
  if (gameMode == wire::GameMode::Teamup) game += "(" + Localized("TEAM_UP") + ")";
  gameModeText->SetText(Localized("MODE") + ": " + game);
}

void GameCodePanel::StartClicked() {
  auto& games = The<GameManager>();
  if (!games.gameConfiguration) return;
  // Disabled before the game starts, so a second tap can't start it twice. Only
  // ToggleStartBtn(true) brings the button back.
  ToggleStartBtn(false);
  games.StartGame();
  ThePhone().analytics->LogEvent("private_start",
                                 {{"players", games.gameConfiguration->playerCount}});
}

void GameCodePanel::ShareClicked() { modals::OpenInviteToGame(); }

void GameCodePanel::OnInfoCliced() { modals::OpenHowToPrivateGameModal(gameMode, true, "", false); }

}  // namespace game
