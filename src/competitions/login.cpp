/*
 * Connects the league to the moments of the account and the table. Fetching the player hands the
 * league part of the payload to LeagueManager and deals with an event reward; a won league game
 * asks for fresh standings, and a logout clears them. The hearers are constants at namespace
 * scope, so they are set up when the program starts.
 */
#include "account/moments.h"
#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "competitions/modals.h"
#include "lobby/popups.h"
#include "net/network.h"
#include "table/moments.h"
#include "wire/account/user_payload.h"

// The leagues and events of a player who logs in or out. Special events are in special/.
namespace game {
namespace {

void TakeEventReward(UserData& player, const wire::Box<wire::LbEventRewardAck>& reward) {
  if (!reward || reward->errorCode != 0) return;
  // The player's rewards are updated even if the news was noted before; only the modal depends on
  // NoteNews.
  player.UpdateRankRewards(reward->rewards);
  if (!NoteNews(*reward)) return;
  // Captures a copy of the reward, because the lobby may open the modal after the payload is gone.
  ShowInLobby(WaitlistType::LbEventShowReward,
              [reward = *reward] { modals::OpenLbEventRewardModal(reward); });
}

const Hearer takeLeague(playerFetched, [](const wire::UserPayload& payload) {
  bool isNews = payload.leagueResult && NoteNews(*payload.leagueResult);
  // A result that is no news is passed as null. SetSelfData then updates the standing but neither
  // stores the result nor shows it again.
  The<LeagueManager>().SetSelfData(payload.league, payload.leagueTimeLeft, payload.leagueMilestone,
                                   payload.leagueRank, isNews ? payload.leagueResult : nullptr);
  UserData& player = CurrentUser();
  TakeEventReward(player, payload.lbRankReward);
  if (Network::IsConnected() && player.xp >= player.lbEventMinXp) Network::Send("us", "LE");
});

const Hearer askAnew(leagueGameWon, [] { The<LeagueManager>().FetchData(); });

const Hearer forgetLeague(loggedOut, [] { The<LeagueManager>().Reload(); });

}  // namespace
}  // namespace game
