/*
 * Runs two kinds of start in one modal, one for each tab. VariationSelected records the kind and
 * initializes the base again, and GetBets then answers for that kind; opening the modal is the
 * same as choosing tab 1.
 */
#include "play/start/snake_ladder_game_start_modal.h"

#include "engine/component_type.h"
#include "net/modals.h"
#include "play/modals.h"
#include "social/input_modal_type.h"
#include "social/modals.h"

namespace game {
namespace {

const Components<SnakeLadderGameStartModal> components;

}  // namespace

void SnakeLadderGameStartModal::Initialize() { VariationSelected(1); }

void SnakeLadderGameStartModal::VariationSelected(int index) {
  // Set before the base is initialized, since GetBets depends on it and would otherwise answer for
  // the previous tab.
  isPrivate = index != 1;
  auto mode = isPrivate ? wire::GameMode::Private : wire::GameMode::OneVsOne;
  BaseStartModal::Initialize(mode, "", false, {});
  variationSet->SetVariationSelected(index);
}

bool SnakeLadderGameStartModal::CanStart() { return !modals::CanShowNetworkError(true); }

void SnakeLadderGameStartModal::Complete(rules::GameConfiguration& game) const {
  // Only the game type is added; the mode was given to the base in VariationSelected.
  game.gameType = wire::GameType::SnakeAndLadder;
}

std::vector<int64_t> SnakeLadderGameStartModal::GetBets() const {
  const UserData& player = CurrentUser();
  const wire::List<int32_t>& bets = isPrivate ? player.privateBets : player.availableBets;
  // Copies the 32-bit bets into the wider type.
  return {bets.begin(), bets.end()};
}

void SnakeLadderGameStartModal::OnJoinBtnClicked() {
  modals::OpenInputModal("ENTER_CODE", "JOIN_GAME", InputModalType::PrivateGameJoinSnakeLadder);
}

void SnakeLadderGameStartModal::OpenRules() { modals::OpenSnakeLadderRulesModal(); }

}  // namespace game
