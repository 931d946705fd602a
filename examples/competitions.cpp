/*
 * Shows the player's league and the leaderboard events, each as a named example. Standings makes
 * one group of thirty players, which serves the league screens and, cut to twenty and with smaller
 * scores, the events too. Event builds the settings of a single event, and FillEvents hands three
 * of them to the ConfigManager before a lobby or modal needs them. Most event examples go through
 * OpenEvents and then add to the open page by raising events or calling its handlers.
 */
#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/lb_event/lb_event_layer.h"
#include "competitions/league_manager.h"
#include "competitions/modals.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/paged_help.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"

namespace examples {
namespace {

using game::CurrentUser;
using game::ModalManager;
using game::The;
using wire::League;

constexpr float kDay = 86'400;

// Standings goes through these ten in turn, so Ayesha is at places 1, 11 and 21. The ids come from
// the rank and stay distinct.
constexpr struct {
  const char* name;
  const char* avatar;
} kPeople[] = {{"Ayesha", "avatar_4"}, {"Frog Prince", "avatar_22"}, {"Panda", "avatar_16"},
               {"Sofia", "avatar_2"},  {"Foxy", "avatar_15"},        {"Omar", "avatar_12"},
               {"Hannah", "avatar_9"}, {"Rafi", "avatar_7"},         {"Putri", "avatar_10"},
               {"Mateo", "avatar_11"}};

// A group of the Gold league with the player at place 14.
wire::LeagueMember Standings() {
  // Rank and coins repeat what row 14 below is given, and have to change together with it. The
  // time left is 1.34 days, about 115,776 seconds.
  wire::LeagueMember standings{
      .self = wire::LeagueSelf{.coins = 41'600,
                               .rank = 14,
                               .league = League::Gold,
                               .timeLeft = 1.34f * kDay,
                               .milestone = 1},
      .lastResult = wire::LeagueLastResult{.score = 128'400, .rank = 2, .league = League::Silver}};
  int64_t score = 128'000;
  for (int rank = 1; rank <= 30; ++rank) {
    bool isOwn = rank == 14;
    const auto& person = kPeople[(rank - 1) % std::size(kPeople)];
    standings.members.push_back(
        wire::LeagueData{.userId = isOwn ? CurrentUser().id : std::to_string(rank),
                         .name = isOwn ? CurrentUser().name : person.name,
                         .avatarId = isOwn ? CurrentUser().avatarId : person.avatar,
                         .score = isOwn ? 41'600 : score,
                         .rank = rank});
    // Each place has eleven twelfths of the one above, rounded down: 128,000, then 117,333, then
    // 107,555. It also shrinks past the player's row, whose fixed 41,600 fits between about 45,000
    // above and 37,900 below. Another rank for the player would need another score.
    score = score * 11 / 12;
  }
  return standings;
}

// The league is enabled and reloaded before the standings go in, so the modal opens on these
// standings and not on older state.
void OpenLeague(wire::LeagueMember standings) {
  CurrentUser().leagueEnabled = true;
  The<game::LeagueManager>().Reload();
  The<game::LeagueManager>().OnLeagueMember(standings);
  game::modals::OpenLeagueModal();
}

// --- Leaderboard events ---

wire::LbEvent Event(wire::WinType type, float start) {
  // One band of prizes, gold and gems, named by the rank at which it starts.
  auto prize = [](int rank, int64_t coins, int64_t gems) {
    return wire::EventReward{
        .startRank = rank,
        .rewards = {wire::RankReward{.count = coins, .type = wire::GameCurrencyType::Gold},
                    wire::RankReward{.count = gems, .type = wire::GameCurrencyType::Gem}}};
  };
  wire::LbEvent event{.gameMode = wire::GameMode::FourPlayer,
                      .roomType = wire::RoomType::Classic,
                      .winType = type,
                      .roomCost = 5'000,
                      .size = 20,
                      .eventReward = {prize(1, 50'000, 100), prize(2, 30'000, 60),
                                      prize(3, 20'000, 40), prize(10, 10'000, 20)},
                      .streakPoint = {10, 20, 30},
                      .fees = {10, 20, 30}};
  // Derived from the bands above, so it has to be computed after them and again if they change.
  event.rankReward = wire::ExpandBands(event.eventReward);
  // The times are seconds counted from the same moment. A start of 0 gives entry until 760 and
  // play until 5,040; a start of 2,530 moves both by as much.
  event.time = wire::LbTime{.startDuration = start,
                            .playDuration = start + 5'040,
                            .entryDuration = start + 760,
                            .maxDuration = 7'200};
  return event;
}

void FillEvents() {
  CurrentUser().gameStat.lbEvent =
      wire::LbEventStat{.winTypePlayed = 1, .goalTypePlayed = 1, .killTypePlayed = 1};
  // An hour ahead, so the refresh does not fall due while the example is being looked at.
  CurrentUser().lbRefreshTimer = game::YRTime::UtcAfter(3600);
  // One event for each way to win. The first two have a start of 0, the third one of 2,530
  // seconds, a little over 42 minutes. The keys are the event ids that the other examples use.
  The<game::ConfigManager>().UpdateLbEventConfig({{"wins", Event(wire::WinType::Win, 0)},
                                                  {"captures", Event(wire::WinType::Kill, 0)},
                                                  {"goals", Event(wire::WinType::Goal, 2'530)}});
}

// The events are filled in before the scene loads. The first empty frame readies the scene for
// InScene(), the second readies the page for callers that search it or raise events to it.
void OpenEvents() {
  FillEvents();
  engine::World& world = *engine::World::Current();
  world.LoadScene("HomeScene");
  world.Frame(0);
  game::TableManager::InScene()->OpenEventsPage(false);
  world.Frame(0);
}

// The same events as a list.
void OpenEventList() {
  OpenEvents();
  auto* tiles = game::TableManager::InScene()->Owner().GetInChildren<game::LbEventPage>(true);
  // The parent is looked up while the page still exists. Clearing the parent removes the page with
  // it, so tiles must not be used after that.
  engine::Object& place = *tiles->Owner().Parent();
  place.DestroyChildren();
  engine::Instantiate(engine::resources::FindTemplate("Prefabs/Lobby/LbEventLayer"), &place)
      .Get<game::LbEventLayer>()
      ->Initialize(false);
}

// With a streak of two.
void OpenJoinedEvent(bool isLost) {
  OpenEvents();
  game::UserData& player = CurrentUser();
  player.lbEventId = "wins";
  player.lbEventInfo = Event(wire::WinType::Win, 0);
  // Play ends 5,040 seconds from now, 84 minutes, the same as the play duration of an event that
  // starts at 0.
  player.lbEventInfo->time->playTime = game::YRTime::UtcAfter(5'040);
  player.lbEventStreak = 2;
  player.lbEventStreakLost = isLost;
  wire::List<wire::LbEventMember> members;
  for (const auto& row : Standings().members) {
    // The rows are in order of rank, so this keeps the first twenty, which is the size set in
    // Event.
    if (row->rank > 20) break;
    members.push_back({.userID = row->userId,
                       .name = row->name,
                       .avatarID = row->avatarId,
                       .score = static_cast<int32_t>(row->score / 1'000),
                       .rank = row->rank});
  }
  // Points to the local list, which has to outlive the event. The members are sent before the
  // event is expanded, and the id is the same "wins" that was set on the player.
  game::EventDataLbJoin data{.members = &members, .eventId = "wins"};
  game::Raise("lb-event-info", data);
  game::Raise("lb-event-expand", std::string("wins"));
}

void OpenLastEvent(const wire::LbEventHistoryAck& last) {
  OpenEvents();
  // The history has to be in place before the button's handler is called below.
  CurrentUser().lbEventHistory = last;
  game::TableManager::InScene()
      ->Owner()
      .GetInChildren<game::LbEventPage>(true)
      ->OnClickHistoryBtn();
}

// Opens the help at its first page and goes on once for each page asked for: 0 stays there, 2 goes
// on twice. The modal has to be open before its "Layer" can be found.
void OpenEventHelp(int page) {
  FillEvents();
  game::modals::OpenLbEventInfoModal({"wins", Event(wire::WinType::Win, 0)});
  auto* help = engine::World::Current()->FindByName("Layer")->GetInChildren<game::PagedHelp>();
  while (page-- > 0) help->OnNext();
}

const Examples competitions = {
    {"LbEventPage", [] { OpenEvents(); }},
    {"LbEventLayer", OpenEventList},
    {"LbEventItem",
     [] {
       // The page is open and has had its frame before the event asks it to expand an item.
       OpenEvents();
       game::Raise("lb-event-expand", std::string("wins"));
     }},
    {"LbEventMemberBox", [] { OpenJoinedEvent(false); }},
    {"LbEventStreak", [] { OpenJoinedEvent(true); }},
    {"LbEventInfoModal", [] { OpenEventHelp(0); }},
    {"LbEventInfoModalTimes", [] { OpenEventHelp(1); }},
    {"LbEventInfoModalStreak", [] { OpenEventHelp(2); }},
    {"LbEventRewardModal",
     [] {
       // The same prize that Event gives for rank 2: 30,000 gold and 60 gems.
       game::modals::OpenLbEventRewardModal(
           {.rewards = {wire::RankReward{.count = 30'000, .type = wire::GameCurrencyType::Gold},
                        wire::RankReward{.count = 60, .type = wire::GameCurrencyType::Gem}},
            .rank = 2});
     }},
    {"LbEventNoReward", [] { game::modals::OpenLbEventRewardModal({.rewards = {}, .rank = 12}); }},
    {"LbEventOverlay",
     [] {
       // The same twenty rows as in OpenJoinedEvent, here as the result of an event that is over.
       // LbEventNotPlayed passes an error code and no members instead.
       wire::LbEventHistoryAck last;
       for (const auto& row : Standings().members) {
         if (row->rank > 20) break;
         last.lbEventMembers.push_back(
             wire::LbEventMember{.userID = row->userId,
                                 .name = row->name,
                                 .avatarID = row->avatarId,
                                 .score = static_cast<int32_t>(row->score / 1'000),
                                 .rank = row->rank});
       }
       OpenLastEvent(last);
     }},
    {"LbEventNotPlayed", [] { OpenLastEvent({.errorCode = 2}); }},
    {"LeagueModal", [] { OpenLeague(Standings()); }},
    {"LeagueOutcome",
     [] {
       wire::LeagueMember standings = Standings();
       // The player's current league has to agree with the new league in the result below, as the
       // move from Gold to Platinum has already happened.
       standings.self->league = League::Platinum;
       standings.result = wire::LeagueResult{
           .oldLeague = League::Gold, .league = League::Platinum, .rank = 1, .score = 128'000};
       OpenLeague(standings);
     }},
    {"LeagueLayer",
     [] {
       CurrentUser().leagueEnabled = true;
       // OpenLeague takes no data, so the manager must have the standings first.
       The<game::LeagueManager>().OnLeagueMember(Standings());
       game::modals::OpenLeague();
     }},
    {"PageLastLeague",
     [] {
       CurrentUser().leagueEnabled = true;
       // This page shows the lastResult within the standings, rank 2 in Silver, which reaches it
       // only through the manager.
       The<game::LeagueManager>().OnLeagueMember(Standings());
       game::modals::OpenLastLeagueResult();
     }},
    {"LeagueInfoModal", [] { game::modals::OpenLeagueInfoModal(); }},
};

}  // namespace
}  // namespace examples
