#pragma once

#include "table/audience.h"
#include "table/departures.h"
#include "table/game_manager.h"
#include "table/game_results.h"
#include "table/offline_games.h"
#include "table/room_answers.h"
#include "table/room_requests.h"
#include "table/table_queue.h"
#include "table/table_talk.h"
#include "table/turn_messages.h"

namespace game {

// What the table manager is made of. The parts know each other only through it.
struct GameManager::Parts {
  explicit Parts(GameManager& games)
      : queue(games),
        requests(games),
        answers(games),
        turns(games),
        talk(games),
        audience(games),
        results(games),
        departures(games),
        offline(games) {}

  TableQueue queue;
  RoomRequests requests;
  RoomAnswers answers;
  TurnMessages turns;
  TableTalk talk;
  Audience audience;
  GameResults results;
  Departures departures;
  OfflineGames offline;
};

}  // namespace game
