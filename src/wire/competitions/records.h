#pragma once

#include "wire/competitions/big_bet.h"
#include "wire/competitions/club_league.h"
#include "wire/competitions/lb_event.h"
#include "wire/competitions/lb_event_play.h"
#include "wire/competitions/league.h"
#include "wire/competitions/rank_reward.h"
#include "wire/competitions/season_results.h"
#include "wire/competitions/special_event.h"
#include "wire/competitions/tournament.h"

namespace wire {

using CompetitionRecords = AllRecords<
    LeagueRecords,
    RankRewardRecords,
    LbEventRecords,
    LbEventPlayRecords,
    TournamentRecords,
    BigBetRecords,
    SpecialEventRecords,
    ClubLeagueRecords,
    SeasonResultRecords>;

}  // namespace wire
