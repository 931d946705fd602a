/*
 * Fills the bar around the board with the game's name, bet, prizes, event clock and spectators.
 * UpdateInfo does the main work: it derives everything from the configuration and the table, so it
 * can run again after a change of language. OnUpdate then keeps the event clock going, but only
 * while UpdateInfo has left the timer visible. The three hints share one slot and one delayed
 * hiding, both managed by Hint.
 */
#include "play/board/game_hud.h"

#include <algorithm>

#include "account/user_manager.h"
#include "economy/modals.h"
#include "economy/store_type.h"
#include "engine/tween.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "play/modals.h"
#include "social/modals.h"
#include "table/table.h"
#include "wire/table/game_name.h"

namespace game {
namespace {

const Components<GameHud> components;

constexpr float kLastMinute = 60;

const UserData* Player() { return The<UserManager>().GetUser(); }

// Of the running leaderboard event; none without one.
const wire::LbTime* EventTime() {
  const UserData* player = Player();
  // Points into the user's own data, so callers fetch it anew instead of keeping it.
  return player && player->lbEventInfo && player->lbEventInfo->time ? &*player->lbEventInfo->time
                                                                    : nullptr;
}

}  // namespace

void GameHud::OnCreated() {
  ListenWhileShown("gems-update", this, &GameHud::ShowGems);
  ListenWhileShown("hud-update", this, &GameHud::ShowGems);
  ListenWhileShown("locale-change", this, &GameHud::LocChange);
  ListenWhileShown("exit-enable", this, &GameHud::ExitEnable);
  spectatorHud->Owner().SetActive(false);
  // The configuration may not be there yet when the bar is created; UpdateInfo is then left to a
  // later call.
  if (Table& table = TableOf(*this); table.gameConfiguration) UpdateInfo(*table.gameConfiguration);
}

void GameHud::OnEnabled() {
  const auto& game = TableOf(*this).gameConfiguration;
  // Without a configuration the game counts as local, and gems, settings and info stay hidden.
  bool remote = game && game->isRemoteGame;
  for (auto& object : {gemContainer, settingsBtn, infoBtn}) object->SetActive(remote);
}

void GameHud::LocChange() {
  if (const auto& game = TableOf(*this).gameConfiguration) UpdateInfo(*game);
}

// --- What is played for ---

void GameHud::UpdateInfo(const rules::GameConfiguration& game) {
  std::string name = Localized(wire::GameNameTag(game.gameType, game.roomType));
  std::string bet = NumberFormatter::ToSimpleK(game.roomCost);
  bool free = game.roomCost == 0;
  SetWinAmount(1, game.WinAmount(1));
  SetWinAmount(2, game.WinAmount(2));
  // After SetWinAmount, which would show the wrapper again for any amount other than zero.
  if (free) rank1Wrapper->SetActive(false);
  variationName->SetText(name);
  betAmount->SetText(free ? Localized("FREE") : bet);
  std::string price = Localized("BET") + " " + bet;
  // Asks for the wrappers' own flags, which were set just above, so a hidden parent does not
  // change the answer.
  bool hasPrizes = rank1Wrapper->IsActiveSelf() || rank2Wrapper->IsActiveSelf();
  // The name of a game is longer than that of a room, and leaves the bet its place by the prize.
  bool isBetBelow = hasPrizes && game.gameType == wire::GameType::SnakeAndLadder;
  betLine->Owner().SetActive(isBetBelow);
  betLine->SetText(price);
  // Some rooms have no name.
  std::string line = free || isBetBelow ? name : name.empty() ? price : name + "  ·  " + price;
  gameLine->SetText(hasPrizes ? line : "");
  plainLine->SetText(hasPrizes ? "" : line);
  prizes->SetActive(!line.empty() || !game.lbEventId.empty());
  variation->SetActive(!name.empty());
  isTeamup->SetTag(game.IsTeamup() ? "YES" : "NO");
  // Back to the plain state first, because an earlier call may have left these on; the branches
  // below turn on what this game needs.
  row4->SetActive(false);
  timer->SetActive(false);
  SetExitDisabled(false);
  if (game.matchType == wire::MatchType::Tournament) {
    Table& table = TableOf(*this);
    bool finals = table.tournamentState == wire::TournamentState::Finals;
    // The game's data may not exist yet. Then `self` is null and the exit stays open.
    const rules::PlayerData* self =
        table.gameData ? table.gameData->GetPlayer(table.gameData->selfIndex) : nullptr;
    ShowRound("ROUND", finals ? "FINAL" : "QUALIFIER");
    // Read from the player's current state, so a change of language does not lock out someone who
    // has already completed the final.
    SetExitDisabled(finals && self && self->playerState != wire::PlayerState::Completed);
  }
  if (!game.lbEventId.empty()) {
    constexpr std::string_view kWins[] = {"WIN", "KILL", "GOAL"};
    size_t win = size_t(game.winType);
    // Indexed by the number of the win type, so the list must keep the order of that enum. A value
    // beyond it shows as WIN. This also replaces a tournament's label, as both use the same row.
    ShowRound("TYPE", kWins[win < std::size(kWins) ? win : 0]);
    timer->SetActive(true);
  }
  for (Object* hint :
       {tooltip.get(), spectatorTooltip->Owner().Parent(), timerTooltip->Owner().Parent()}) {
    hint->SetActive(false);
  }
  // Makes OnUpdate announce the last minute again if it is still running.
  timerShown_ = false;
  ShowGems();
}

// An amount of zero hides the whole entry of that rank.
void GameHud::SetWinAmount(int rank, int64_t amount) {
  (rank == 1 ? rank1Wrapper : rank2Wrapper)->SetActive(amount != 0);
  (rank == 1 ? winnerAmount : runnerupAmount)->SetText(NumberFormatter::ToSimpleK(double(amount)));
}

void GameHud::ShowRound(std::string_view label, std::string_view value) {
  row4->SetActive(true);
  roundLabel->SetTag(label);
  round->SetTag(value);
}

void GameHud::ShowGems() {
  if (const UserData* player = Player()) {
    gemCount->SetText(NumberFormatter::ToSimpleK(double(player->gems)));
  }
}

// --- The clock of a leaderboard event ---

void GameHud::OnUpdate() {
  const wire::LbTime* time = timer->IsActive() ? EventTime() : nullptr;
  if (!time) return;
  Table& table = TableOf(*this);
  bool ending = time->playDuration < kLastMinute;
  // Toggles only on a change, not on each frame. Going from 61 to 59 in an active game turns the
  // event timer on once; at exactly 60 nothing changes. Before the game is active the warning
  // waits, but turning it off does not.
  if (ending != timerShown_ && time->playDuration != kLastMinute &&
      (!ending || table.gameState == wire::GameState::Active)) {
    timerShown_ = ending;
    table.ToggleEventTimer(ending);
  }
  // A missing maximum gives an empty ring instead of a division by zero.
  timerFill->SetFillAmount(time->maxDuration > 0 ? time->playDuration / time->maxDuration : 0);
  timerText->SetText(LocaleManager::GetLocaleReplace(
      Localized("TIME_LEFT"), "X", YRTime::FormatTime(int(time->playDuration), 2, false)));
}

// --- Buttons ---

void GameHud::OnExitGame() {
  // The button still takes taps while it is grey, so that the player is told why nothing happens.
  if (!exitDisabled_) return TableOf(*this).GameQuit();
  FloatMessage("NO_QUIT");
}

void GameHud::SetExitDisabled(bool disabled) {
  exitDisabled_ = disabled;
  back->SetGrey(disabled);
}

void GameHud::OnOpenProfileSettings() { modals::OpenProfileSettingsModal(); }

void GameHud::OpenGemStore() { modals::OpenStoreModal(StoreType::Gem, -1, false); }

void GameHud::OpenInfoTooltip() {
  // Needs a configuration; OnEnabled hides the info button without one.
  if (TableOf(*this).gameConfiguration->gameType != wire::GameType::SnakeAndLadder) {
    return Hint(*tooltip, 4);
  }
  modals::OpenSnakeLadderRulesModal();
}

void GameHud::OnClickLiveBtn() {
  int count = spectatorHud->GetSpectatorCount();
  spectatorTooltip->SetText(
      count == 1 ? Localized("GAME_WATCHING_SINGLE")
                 : LocaleManager::GetLocaleReplace(Localized("GAME_WATCHING_MULTIPLE"), "COUNT",
                                                   std::to_string(count)));
  Hint(*spectatorTooltip->Owner().Parent(), 3);
}

void GameHud::OnClickTimer() {
  const wire::LbTime* time = EventTime();
  // If the event has gone in the meantime, the text shows a time of zero.
  timerTooltip->SetText(Localized("EVENT_ABOUT_END") + " " +
                        YRTime::FormatTime(time ? int(time->playDuration) : 0, 2, false));
  Hint(*timerTooltip->Owner().Parent(), 3);
}

// Shows one hint and hides the other two, then hides it after the given seconds.
void GameHud::Hint(Object& hint, float seconds) {
  // Otherwise the hiding planned for an earlier tap would cut this one short: tapped at 0 and 2
  // seconds, a hint of 3 seconds would vanish at 3 instead of 5.
  CancelAfter(hint_);
  for (Object* other :
       {tooltip.get(), spectatorTooltip->Owner().Parent(), timerTooltip->Owner().Parent()}) {
    // This is also what shows the hint, so an object that is not in the list would never appear.
    other->SetActive(other == &hint);
  }
  hint_ = After(seconds, [&hint] { hint.SetActive(false); });
}

// --- Who watches ---

void GameHud::UpdateSpectators(const Spectators& spectators) {
  spectatorHud->Owner().SetActive(!spectators.empty());
  spectatorHud->Init(spectators);
}

void GameHud::AddSpectator(const wire::Spectator& spectator) {
  // The display may still be hidden, as it is from the start and after an empty list.
  spectatorHud->Owner().SetActive(true);
  spectatorHud->AddSpectator(spectator);
}

void GameHud::RemoveSpectator(const wire::Spectator& spectator) {
  spectatorHud->RemoveSpectator(spectator.userId);
}

}  // namespace game
