/*
 * Plays out the end of a tournament room, according to the stage and to whether the player sat in
 * it, watched it or only sees it on the bracket. A qualifier of others is just marked there. For
 * the player's own or the watched room the board runs an animation, and its callback brings the
 * bracket forward afterwards. In a qualifier readQueue is off during that animation, and the
 * callback turns it on again. These callbacks can run after the handler has returned, and
 * therefore hold copies of what they need from the message.
 */
#include <algorithm>

#include "account/user_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "table/game_stats.h"
#include "table/table_parts.h"

// The end of a room of a tournament: this player's, a watched one, or any other.
namespace game {

using rules::GameState;
using rules::PlayerData;
using rules::TournamentState;
using rules::TournamentStatus;

namespace {

// In a final, everybody but the winner has this rank.
constexpr int kLostFinal = 4;

// Takes the first gold entry alone: gold of 500 and then of 100 gives 500. Null entries are passed
// over.
int64_t CoinsIn(const wire::List<wire::Box<wire::ChestRewardData>>& rewards) {
  auto coins = std::ranges::find_if(rewards, [](const auto& reward) {
    return reward && reward->type == wire::GameCurrencyType::Gold;
  });
  return coins == rewards.end() ? 0 : (*coins)->count;
}

}  // namespace

// A rank of 0 leaves the seat unmarked. With ranks 0, 1, 3, 0 and exceptSeat 2, only seat 1 is
// marked, as winner; an exceptSeat of -1 leaves nobody out.
void GameResults::MarkRoom(const rules::GameEnd& end, bool animate, bool showDelay,
                           int exceptSeat) {
  for (int seat = 0; seat < std::ssize(end.ranks); ++seat) {
    if (seat == exceptSeat || end.ranks[seat] == 0) continue;
    if (end.ranks[seat] == 1) {
      games_.Bracket().PlayerWon(seat, end.roomIndex, animate, false, showDelay);
    } else {
      games_.Bracket().PlayerLost(seat, end.roomIndex, animate);
    }
  }
}

void GameResults::ShowBracketAlone() {
  games_.Show(&GameScene::tournamentMatch, true);
  games_.Show(&GameScene::gamehud, false);
}

// --- Watched ---

void GameResults::EndWatched(const rules::GameEnd& end) {
  games_.StoreRoom("");
  if (!games_.IsTournament()) return games_.MoveToLobby();
  if (games_.tournamentState == TournamentState::Finals) EndWatchedFinal(end);
  if (games_.tournamentState == TournamentState::Qualifier) EndWatchedQualifier(end);
}

void GameResults::EndWatchedFinal(const rules::GameEnd& end) {
  games_.tournamentState = TournamentState::Over;
  games_.Bracket().ToggleFinalSpectatorIcon(false);
  int winner = WinnerOf(end.ranks);
  // With the winner in seat 2, seats 0 to 2 end their turn; without a winner all of them do.
  for (int seat = 0; seat < rules::GameData::Seats; ++seat) {
    if (winner == -1 || seat <= winner) games_.Board().EndTurn(seat);
  }
  if (winner == -1) return;
  // From here the player only goes to the lobby, and invites wait for that.
  games_.gameState = GameState::Over;
  games_.Board().ShowGameendAnimation(winner, false, end.ranks, [this] {
    games_.Show(&GameScene::spectatorScreen, false);
    ShowBracketAlone();
  });
  // The bracket gets its winner and reward without waiting for the animation; only the change of
  // screens waits.
  games_.Bracket().SetWinner(false, end.ranks, true);
  games_.Bracket().ShowReward(end.tournWinReward, false, false);
}

void GameResults::EndWatchedQualifier(const rules::GameEnd& end) {
  games_.Bracket().ToggleSpectatorIcon(end.roomIndex, false);
  const PlayerData* watched = games_.gameData->GetPlayer(games_.gameData->GetSelfIndex());
  // The end of another room is marked without animation, and the watching goes on.
  if (!watched || watched->roomIndex != end.roomIndex) return MarkRoom(end, false, true, -1);

  games_.gameState = GameState::InActive;
  games_.Watching().ToggleCloseBtn(false);
  // Must be off before back is called: without a winner back runs at once, and the queue would
  // otherwise stay stopped.
  games_.readQueue = false;
  int winner = WinnerOf(end.ranks);
  auto back = [this, winner, room = end.roomIndex] {
    games_.Show(&GameScene::spectatorScreen, false);
    games_.Show(&GameScene::chatWrapper, true);
    games_.Show(&GameScene::tournamentMatch, true);
    if (winner != -1) games_.Bracket().PlayerWon(winner, room, true, false, false);
    games_.readQueue = true;
  };
  for (int seat = 0; seat < rules::GameData::Seats; ++seat) games_.Board().EndTurn(seat);
  if (winner == -1) {
    back();
  } else {
    games_.Board().ShowGameendAnimation(winner, true, end.ranks, back);
  }
  // Later ends in this round then go from GameEnd to EndQualifier rather than to EndWatched.
  games_.gameConfiguration->isSpectator = false;  // the bracket shows how the other rooms end
  // The losers are marked now; the winner follows in back.
  for (int seat = 0; seat < std::ssize(end.ranks); ++seat) {
    if (seat != winner && end.ranks[seat] != 0)
      games_.Bracket().PlayerLost(seat, end.roomIndex, true);
  }
}

// --- The final ---

void GameResults::EndFinal(const rules::GameEnd& end) {
  games_.gameState = GameState::Over;
  games_.tournamentState = TournamentState::Over;
  games_.Bracket().ToggleFinalSpectatorIcon(false);
  The<ModalManager>().CloseTopModal();
  // The tournament is kept until the player goes: its result is shown again after a restart.
  games_.StoreRoom("");

  int self = games_.gameData->GetSelfIndex();
  const PlayerData* own = games_.gameData->GetPlayer(self);
  // Without a seat in the ranks the player counts as having lost, the same as with rank 4.
  bool isLost = self < 0 || self >= std::ssize(end.ranks) || end.ranks[self] == kLostFinal;
  // A player whose status is not Final goes on below: they get the winner and the reward on the
  // bracket, but no animation on the board and no update of the statistics.
  if (own && games_.gameData->IsSameRoom(end.roomIndex) &&
      own->tournamentStatus == TournamentStatus::Final)
    return EndOwnFinal(end, isLost);
  if (WinnerOf(end.ranks) != -1) games_.Bracket().SetWinner(isLost, end.ranks, false);
  AfterAd([this, end] { games_.Bracket().ShowReward(end.tournWinReward, false, false); });
}

void GameResults::EndOwnFinal(const rules::GameEnd& end, bool isLost) {
  int self = games_.gameData->GetSelfIndex();
  PlayerData& own = *games_.gameData->GetPlayer(self);
  games_.Board().EndTurn(self);
  bool won = WinnerOf(end.ranks) == self;
  own.rank = won ? 1 : kLostFinal;
  games_.Board().ShowGameendAnimation(won ? 0 : 1, false, end.ranks, [this, end, isLost, won] {
    ShowBracketAlone();
    games_.Bracket().SetWinner(isLost, end.ranks, false);
    // The player is looked up afresh, since the table may have been emptied while the animation
    // ran.
    if (won || !games_.gameData) return;
    if (PlayerData* own = games_.gameData->GetPlayer(games_.gameData->GetSelfIndex()))
      own->tournamentStatus = TournamentStatus::Out;
  });
  // Done at once, so it does not depend on the animation or the ad.
  CurrentUser().UpdateChestRewards(end.tournWinReward);
  AfterAd(
      [this, end, isLost, won] { games_.Bracket().ShowReward(end.tournWinReward, isLost, won); });
  UpdateGameStats(games_, Gains::Of(end), CoinsIn(end.tournWinReward));
}

// --- A qualifier ---

void GameResults::EndQualifier(const rules::GameEnd& end) {
  games_.Bracket().ToggleSpectatorIcon(end.roomIndex, false);
  games_.Bracket().RemoveStatForRoom(end.roomIndex);
  rules::GameData& data = *games_.gameData;
  int self = data.GetSelfIndex();
  PlayerData* own = data.GetPlayer(self);
  // The mark is animated for a player who has won a qualifier or has no seat.
  if (!own || !data.IsSameRoom(end.roomIndex))
    return MarkRoom(end, games_.selfWon || self == -1, true, -1);

  The<ModalManager>().CloseTopModal();
  own->rank = BySeat(end.ranks, self);
  EndOwnQualifier(own->rank == 1, true, end.ranks, end.roomIndToId,
                  [this, self, won = own->rank == 1, room = end.roomIndex] {
                    games_.Show(&GameScene::tournamentMatch, true);
                    if (won) {
                      games_.Bracket().PlayerWon(self, room, true, false, false);
                    } else {
                      games_.Bracket().PlayerLost(self, room, true);
                    }
                  });
  UpdateGameStats(games_, Gains::Of(end));
  for (const auto& player : data.GetPlayers()) games_.Board().EndTurn(player->index);
  // The player's own seat is left out: the callback above marks it after the animation.
  MarkRoom(end, true, false, self);
  // Comes last because own and data refer to the old table, which is destroyed here.
  games_.gameData = std::make_unique<rules::GameData>(games_);
}

void GameResults::EndOwnQualifier(bool won, bool showBanner, const wire::List<int32_t>& ranks,
                                  const wire::List<wire::Text>& roomIds,
                                  std::function<void()> onShown) {
  games_.gameState = GameState::InActive;
  games_.readQueue = false;
  games_.StoreRoom("");
  YRPlayerPrefs::SetBool(Prefs::TournamentPlayed, true);
  for (size_t room = 0; room < roomIds.size(); ++room)
    games_.Bracket().UpdateRoom(static_cast<int>(room), roomIds[room]);
  // GameEnd and EndQualifier read this when other rooms end later.
  games_.selfWon = won;
  games_.Board().ShowGameendAnimation(won ? 0 : 1, showBanner, ranks,
                                      [this, onShown = std::move(onShown)] {
                                        // The bracket is brought up to date before the queue is
                                        // read again.
                                        onShown();
                                        games_.readQueue = true;
                                      });
  games_.Bracket().ToggleCloseBtn(!won);
}

}  // namespace game
