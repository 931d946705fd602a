#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/store/buy_button.h"
#include "engine/button.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "server/chance.h"
#include "server/levels.h"
#include "server/table/people.h"
#include "table/game_manager.h"
#include "tests/days/life.h"
#include "tests/support/game/table_taps.h"
#include "tutorial/modals.h"

// However a game, a chest or a lesson ends: a player who simply goes on is in the next game after
// three taps.
//
// GAMES=500 SEED=2 build/days_test --gtest_filter=PlayOn.* plays so many, of every kind.
namespace game {
namespace {

using wire::GameMode;
using wire::GameState;
using wire::GameType;
using wire::RoomType;

constexpr int kMostTaps = 3;

// The button that the screen offers: what leads on is green or gold, and what closes is red. Of
// several the largest is meant.
struct Way {
  Object* button = nullptr;
  bool closes = false;
  float size = 0;

  Vec2 Place() const { return button ? button->ToWorld() * button->LocalRect().Centre() : Vec2(); }
};

// How a game ends for the player.
enum class End { kWon, kLost, kLeft };

class PlayOn : public testing::Test, public Life {
 protected:
  PlayOn() { server::Chance().Seed(static_cast<uint64_t>(seed)); }

  // Somebody who has seen the lobby before.
  void Begin() {
    OpenGame();
    Change([](wire::UserPayload& user) {
      user.coins = 1'000'000;
      user.xp = server::LevelStart(8);
      user.gameStat.Make().gamesPlayed = 40;
    });
    CloseDialogs();
  }
  // On another phone.
  void Change(const std::function<void(wire::UserPayload&)>& change) {
    change(Account().user);
    Sleep(10);
    Pass(5);
  }

  // --- Going on ---

  static bool Sells(Object& dialog) {
    std::vector<BuyButton*> buttons;
    dialog.CollectInChildren(buttons);
    return !buttons.empty();
  }

  // The button that a touch in the middle of the picture reaches.
  Button* ButtonAt(Object& picture) {
    Object* touched = phone->world.input->At(picture.ToWorld() * picture.LocalRect().Centre());
    while (touched && !touched->Get<Button>()) touched = touched->Parent();
    bool isOwn = touched && (touched == &picture || picture.IsBelow(*touched));
    return isOwn ? touched->Get<Button>() : nullptr;
  }

  Way FindWay() {
    static const std::pair<const char*, bool> kPictures[] = {{"ui/button_green", false},
                                                             {"ui/button_gold", false},
                                                             {"lobby/tile_green", false},
                                                             {"lobby/tile_gold", false},
                                                             {"ui/button_red", true}};
    std::vector<Image*> images;
    Object* dialog = TopDialog();
    if (!dialog && IsOnOtherPage() && ButtonAt(phone->Find("Home")))
      return {.button = &phone->Find("Home")};
    for (Object* root : dialog ? std::vector{dialog} : phone->world.Roots())
      root->CollectInChildren(images);
    Way best;
    for (Image* image : images) {
      auto picture = std::ranges::find_if(kPictures, [&](const auto& each) {
        return image->GetSprite() == FindSprite(std::string("Sprites/") + each.first);
      });
      if (picture == std::end(kPictures) || !image->Owner().IsActive() || image->IsGrey()) continue;
      Button* button = ButtonAt(image->Owner());
      if (!button || !button->IsInteractable()) continue;
      // Who simply goes on buys nothing.
      if (button->Owner().GetInParents<BuyButton>()) continue;
      Vec2 size = image->Owner().LocalRect().size;
      Way way{&image->Owner(), picture->second, size.x * size.y};
      if (!best.button || std::pair(best.closes, -best.size) > std::pair(way.closes, -way.size))
        best = way;
    }
    return best;
  }

  // The table that is on the screen, also of the first lesson; 0 in the lobby.
  int TableNow() {
    if (phone->world.ActiveScene() == "TutorialScene") return -1;
    auto& games = The<GameManager>();
    return games.gameEngine ? games.gameSerial : 0;
  }
  bool HasLeft(int table) { return TableNow() != 0 && TableNow() != table; }

  // Competitions end on theirs.
  bool IsOnOtherPage() {
    auto* lobby = TableManager::InScene();
    return lobby && lobby->activePage != TableManager::PageType::HomePage;
  }

  // Once it stands still. Where nothing leads on, a tap anywhere does.
  Way AwaitWay(int table) {
    Way way;
    Vec2 before;
    for (int i = 0; i < 100 && !HasLeft(table); ++i) {
      way = FindWay();
      Vec2 now = way.Place();
      if (std::exchange(before, now) == now && i > 0 && (way.button || TopDialog())) break;
      Pass(0.1);
    }
    return way;
  }

  // From here to the next game. Whatever the game shows by itself, such as a new level or
  // another page, begins the count anew, and so does each card of a chest; what only wants to sell
  // something does not.
  void ExpectNextGame(const std::string& after, float pace) {
    auto& world = phone->world;
    const int table = TableNow();
    Object* known = nullptr;
    std::string steps;
    for (int taps = 0, all = 0; taps <= kMostTaps && all < 60; ++all) {
      Pass(pace);
      Way way = AwaitWay(table);
      if (HasLeft(table)) return;
      Object* dialog = TopDialog();
      if (dialog ? dialog != known && !Sells(*dialog) : IsOnOtherPage()) taps = 0;
      taps = dialog && !way.button ? 0 : taps + 1;
      steps += "\n  " + (dialog ? dialog->name : world.ActiveScene()) + ": " +
               (way.button ? way.button->name : "anywhere");
      std::string scene = world.ActiveScene();
      phone->TapAt(way.Place());
      // Not what awaits the player in the lobby.
      known = world.ActiveScene() == scene ? TopDialog() : nullptr;
    }
    ADD_FAILURE() << "too far from the next game, after " << after << ":" << steps;
    KeepPicture("after " + after);
  }

  // --- Games ---

  // To its result.
  void Finish(End end = End::kWon) {
    auto& games = The<GameManager>();
    auto& guest = server.tables.GuestOf(Account());
    auto is = [&](GameState state) { return games.gameState == state; };
    PassUntil([&] { return is(GameState::Matching) || is(GameState::Active); });
    if (guest.room && games.gameConfiguration->gameMode == GameMode::Private) {
      wire::PlayerStat friendly = server::MakeBot();
      guest.room->Place(2, {.player = server::SeatOf(friendly), .stat = friendly});
      guest.room->Start(0);
    }
    // A partner comes after five minutes. A tournament runs before its games do.
    auto isRunning = [&] { return guest.room && guest.room->State() == GameState::Active; };
    bool isOnline = games.gameConfiguration->isRemoteGame;
    PassUntil([&] { return is(GameState::Active) && (isRunning() || !isOnline); }, 400);
    if (end == End::kLeft) Quit();
    phone->frame = 0.1f;
    while (end == End::kLost && is(GameState::Active) && !IsBehind()) Pass(1);
    for (double last = clock.Now() + kHour; clock.Now() < last && !IsOver(end); Pass(1)) {
      if (!isOnline) tests::TapTable(*phone);
      if (isRunning()) guest.room->Decide();
    }
    EXPECT_TRUE(IsOver(end));
    phone->frame = 0.05f;
    // Who is out of a tournament leaves it while it still runs, and is asked.
    if (games.IsTournament() && !IsInLobby() && games.gameState == GameState::InActive) Quit();
  }
  void Quit() {
    The<GameManager>().GameQuit();
    Pass(1);
    phone->Tap("redBtn");
    Pass(3);
  }
  bool IsOver(End end) {
    auto& games = The<GameManager>();
    if (!games.IsTournament()) return games.gameState == GameState::Over || IsInLobby();
    return games.tournamentState == wire::TournamentState::Over ||
           (end != End::kWon && games.gameState == GameState::InActive && !games.selfWon);
  }
  bool IsBehind() {
    const rules::GameData& data = *The<GameManager>().gameData;
    auto score = [](const rules::PlayerData& player) {
      return std::pair(player.goalCount, player.killCount);
    };
    const rules::PlayerData& own = *data.GetPlayer(data.GetSelfIndex());
    return std::ranges::any_of(data.GetPlayers(),
                               [&](const auto& other) { return score(*other) > score(own); });
  }
  void Leave() {
    The<GameManager>().MoveToLobby();
    PassUntil([&] { return IsInLobby(); });
    Pass(2);
    CloseDialogs();
  }

  const int seed = Given("SEED", 1);
};

struct Kind {
  const char* name;
  rules::GameConfiguration game;
  End end = End::kWon;
};

std::vector<Kind> Kinds() {
  using rules::GameConfiguration;
  GameConfiguration team = GameFor(GameMode::FourPlayer, RoomType::Quick);
  team.teamup = true;
  GameConfiguration tournament = GameFor(GameMode::OneVsOne, RoomType::Classic);
  tournament.matchType = wire::MatchType::Tournament;
  GameConfiguration onePhone{.gameMode = GameMode::FourPlayer,
                             .gameType = GameType::Ludo,
                             .roomType = RoomType::Quick,
                             .playerCount = 4,
                             .playerNames = {"Amina", "Bram", "Sofia", "Leo"}};
  return {{"a game for two", GameFor(GameMode::OneVsOne, RoomType::Classic)},
          {"a lost game", GameFor(GameMode::OneVsOne, RoomType::Quick), End::kLost},
          {"a game that was left", GameFor(GameMode::FourPlayer, RoomType::Classic), End::kLeft},
          {"a game for four", GameFor(GameMode::FourPlayer, RoomType::Master)},
          {"a game in teams", team},
          {"a game with a partner", GameFor(GameMode::Teamup, RoomType::Classic)},
          {"a game among friends", GameFor(GameMode::Private, RoomType::Arrow)},
          {"Snakes and Ladders",
           GameFor(GameMode::OneVsOne, RoomType::Classic, GameType::SnakeAndLadder)},
          {"a tournament", tournament},
          {"a lost tournament", tournament, End::kLost},
          {"a tournament that was left", tournament, End::kLeft},
          {"a game on one phone", onePhone},
          {"a game on one phone that was left", onePhone, End::kLeft}};
}

// What a result can bring along.
struct Gain {
  const char* name;
  void (*prepare)(wire::UserPayload& user);
};
constexpr Gain kGains[] = {
    {"", [](wire::UserPayload&) {}},
    {" with a new level",
     [](wire::UserPayload& user) {
       user.xp = server::LevelStart(server::LevelAt(user.xp) + 1) - 1;
     }},
    {" with a full chest",
     [](wire::UserPayload& user) { user.chestData->ChestKillMeter = 3 * 10; }},
    {" with quests",
     [](wire::UserPayload& user) {
       user.questData->quest1->progress = user.questData->quest2->progress = 100'000;
     }},
};

// Those of competitions that run now.
void AddCompetitions(std::vector<Kind>& kinds) {
  constexpr float kLongest = 20 * 60;
  const UserData& me = CurrentUser();
  if (me.lbEventInfo && me.lbEventInfo->time->playDuration > kLongest) {
    kinds.push_back({"a game in an event", GameOfEvent()});
  }
  for (const auto& bet : The<ConfigManager>().GetBigBetConfig()) {
    if (bet->time->startDuration > 0 || bet->time->playDuration < kLongest) continue;
    kinds.push_back({"a big bet",
                     {.gameMode = bet->gameMode,
                      .gameType = GameType::Ludo,
                      .roomType = bet->roomType,
                      .roomCost = bet->roomCost,
                      .isRemoteGame = true,
                      .bigBetId = bet->id}});
  }
}

TEST_F(PlayOn, LeadsFromEachGameToTheNext) {
  Begin();
  std::mt19937 chance(static_cast<unsigned>(seed));
  for (size_t i = 0; i < size_t(Given("GAMES", 16)) && !HasFailure(); ++i) {
    const auto& events = The<ConfigManager>().GetSortedLbEvent();
    if (!events.empty()) Network::Send("us", "LJ", wire::Text(events[0].first));
    Pass(1);
    std::vector<Kind> kinds = Kinds();
    AddCompetitions(kinds);
    const Kind& kind = kinds[i % kinds.size()];
    const Gain& gain = kGains[(i + i / kinds.size()) % std::size(kGains)];
    Change(gain.prepare);
    The<GameManager>().Init(kind.game);
    Finish(kind.end);
    ExpectNextGame(std::string(kind.name) + gain.name, chance() % 2 ? 0.4f : 2);
    Leave();
  }
}

TEST_F(PlayOn, LeadsThroughTheFirstEvening) {
  OpenGame();
  ExpectNextGame("the start", 1);
  modals::OpenTutorialCompletedModal();
  ExpectNextGame("the lesson", 1);
  for (int game = 1; game <= 12 && !HasFailure(); ++game) {
    Finish();
    ExpectNextGame("game " + std::to_string(game), 1);
  }
}

// Back in the game that still runs, after it, and after the end of the league's week.
TEST_F(PlayOn, LeadsOnWhenThePlayerWasAway) {
  Begin();
  for (double away : {20.0, 2 * kHour, 8 * 24 * kHour}) {
    The<GameManager>().Init(Kinds()[0].game);
    PassUntil([] { return The<GameManager>().gameState == GameState::Active; });
    CloseGame();
    clock.Pass(away);
    OpenGame();
    // The start itself leads back to a game that still runs.
    if (TableNow() == 0) ExpectNextGame(std::to_string(int(away)) + " s", 1);
    Leave();
  }
}

}  // namespace
}  // namespace game
