/*
 * Turns the end of a game into a result on screen and into updated records. GameEnd sorts by role
 * first, watcher or player, then by kind of game, and the branches take seats, ranks and state
 * from the table shared through games_. An ordinary remote game has its result prepared on the
 * hidden match screen and revealed through AfterAd, while the statistics are updated without
 * waiting for that. A game that is not remote hands its result to offlineGameEnded, with no ad in
 * between.
 */
#include "table/game_results.h"

#include "account/config_manager.h"
#include "account/moments.h"
#include "account/user_manager.h"
#include "engine/phone/ads.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "services/ads_manager.h"
#include "table/game_stats.h"
#include "table/moments.h"
#include "table/offline_game_end.h"
#include "table/table_parts.h"
#include "wire/competitions/special_event.h"

namespace game {

using rules::GameState;
using rules::TournamentState;

namespace {

// The bundle that shows what this event's ammunition looks like.
std::string EventBundle(const std::string& eventId) {
  // An empty id skips the lookup; an id that is unknown, or whose entry is null, also gives an
  // empty bundle name.
  const auto* config = eventId.empty() ? nullptr : The<ConfigManager>().GetSpecialEventConfig();
  const auto* event = config ? config->events.Get(eventId) : nullptr;
  return event && *event ? std::string((*event)->bundleID) : std::string();
}

}  // namespace

// The position in the list is the seat: ranks 3, 1, 2 give seat 1. Of two firsts the lower seat is
// returned.
int GameResults::WinnerOf(const wire::List<int32_t>& ranks) {
  auto winner = std::ranges::find(ranks, 1);
  return winner == ranks.end() ? -1 : static_cast<int>(winner - ranks.begin());
}

void GameResults::GameEnd(const rules::GameEnd& end) {
  clubPointsChanged();
  games_.CloseLoader();
  if (!games_.IsTournament()) {
    // Whoever was just asked whether to leave for an invite follows it from the result.
    The<ModalManager>().CloseTopModal();
  } else if (!games_.selfWon) {
    // selfWon still speaks of an earlier qualifier here; EndOwnQualifier sets it for this one only
    // later.
    games_.With().departures.ClearTable();
  }
  // This test comes before the others because a watched game may be a tournament too.
  if (games_.gameConfiguration->isSpectator) return EndWatched(end);
  if (!games_.IsTournament()) return EndOrdinary(end);
  if (games_.tournamentState == TournamentState::Qualifier) return EndQualifier(end);
  if (games_.tournamentState == TournamentState::Finals ||
      games_.tournamentState == TournamentState::Over)
    EndFinal(end);
}

void GameResults::EndOrdinary(const rules::GameEnd& end) {
  rules::GameData& data = *games_.gameData;
  const rules::GameConfiguration& game = *games_.gameConfiguration;
  games_.gameState = GameState::Over;
  if (!game.isRemoteGame) return EndOffline(end);

  games_.StoreRoom("");
  games_.Show(&GameScene::match, false);  // until the result comes
  games_.Match().InitScreen(game, data.GetSelfIndex(), false);
  std::array<int, rules::GameData::Seats> ammo{};
  std::string eventId;
  for (const auto& player : data.GetPlayers()) {
    player->rank = BySeat(end.ranks, player->index);
    games_.Match().AddPlayer(player->index, player->name, player->avatarId, player->profilePicURL,
                             false);
    ammo[player->index] = player->GetTotalAmmoCount();
    if (std::string id = player->GetEventID(); !id.empty()) eventId = id;
  }
  // Taken before the ad, so it does not depend on the player staying at the table until the result
  // shows.
  if (!game.lbEventId.empty()) TakeEventResult(end);
  // The result is captured by copy, since end is only a reference and the ad may outlast this
  // call.
  AfterAd([this, end, ammo, bundle = EventBundle(eventId)] {
    games_.Show(&GameScene::match, true);
    games_.Match().ShowGameEnd(end, ammo, bundle);
  });
  UpdateGameStats(games_, Gains::Of(end));
}

void GameResults::TakeEventResult(const rules::GameEnd& end) {
  UserData& player = CurrentUser();
  int self = games_.gameData->GetSelfIndex();
  player.UpdateNewLbEventPts(BySeat(end.lbPoints, self));
  // A win raises the streak. Anything else, a draw included, only sets the flag: a streak of 3
  // stays 3 here.
  if (BySeat(end.ranks, self) == 1 && !end.draw) {
    ++player.lbEventStreak;
  } else if (player.lbEventStreak > 0) {
    player.lbEventStreakLost = true;
  }
}

void GameResults::EndOffline(const rules::GameEnd& end) {
  YRPlayerPrefs::SetString(Prefs::SaveOfflineGame, "");
  auto ranks = games_.gameData->GetRanks();
  OfflineGameEnd result{.playerCount = games_.gameConfiguration->PlayerCount(),
                        .ranks = ranks,
                        .teamup = games_.gameConfiguration->teamup,
                        .heading = end.gameEndMessage};
  const auto& players = games_.gameData->GetPlayers();
  // With two players completed, whoever is not yet out of the game gets rank 3 below.
  auto finished = std::ranges::count(players, rules::PlayerState::Completed,
                                     [](const auto& player) { return player->playerState; });
  for (const auto& player : players) {
    result.playerNames[player->index] = player->name;
    // Whoever is left over at the end comes before those who went.
    if (!result.teamup && !player->IsGameOver())
      result.ranks[player->index] = static_cast<int32_t>(finished) + 1;
  }
  offlineGameEnded(result);
}

void GameResults::AfterAd(std::function<void()> show) {
  const UserData* player = The<UserManager>().GetUser();
  bool seesAd = player && player->CanSeeGameEndInterstitialAds(games_.gameConfiguration->gameMode);
  if (!seesAd) return show();
  // Whatever becomes of the ad, and however late: once, and only at this table.
  constexpr float kPatience = 5;
  // All copies of the callbacks share this flag, so whichever comes first, ad, timer or failure,
  // is the only one to show the result.
  auto shown = std::make_shared<bool>(false);
  auto once = [this, game = games_.gameSerial, show = std::move(show), shown] {
    if (game == games_.gameSerial && !std::exchange(*shown, true)) show();
  };
  // An ad that loads after the result has appeared is not shown over it.
  auto loaded = [this, game = games_.gameSerial, shown](Ad& ad) {
    if (game == games_.gameSerial && !*shown) ad.Show();
  };
  try {
    The<AdsManager>().CreateInterstitialAd(
        loaded, once, [] {}, once);
    games_.After(kPatience, once);
  } catch (const std::exception&) {
    once();
  }
}

}  // namespace game
