/*
 * Plays the game with random steps until the time is over or something has failed. Each round of
 * Play picks one step in Act, lets game and server pass the same time in Run, and then inspects
 * the screen, the memory and the collected errors. All random choices come from one seeded
 * generator, so an added draw shifts those that follow. Steps go through Note, and CheckErrors
 * lists the latest ones after a failure. A restart replaces the harness behind game_, so no
 * pointer into the game may be kept across it.
 */
#include "tests/robot/robot.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "account/user_data.h"
#include "account/user_manager.h"
#include "engine/button.h"
#include "engine/files.h"
#include "engine/label.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/waiting.h"
#include "lobby/currency_counter.h"
#include "net/network.h"
#include "start/start_game.h"
#include "table/game_manager.h"
#include "tests/robot/rich_phone.h"
#include "tests/support/game/table_taps.h"

namespace tests {
namespace {

using engine::Object;
using engine::Vec2;

constexpr size_t kStepsToldOf = 40;

std::string TextOn(const Object& object) {
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    const Object& child = object.Child(i);
    if (!child.IsActive()) continue;
    auto* label = child.Get<engine::Label>();
    if (label && !label->GetText().empty()) return label->GetText();
    if (std::string text = TextOn(child); !text.empty()) return text;
  }
  return "";
}

// What is written down about a player, by its key; 0 when there is no such player.
int64_t Kept(const std::string& playerId, const std::string& key) {
  std::string file = engine::files::Read(GameServer::Folder() + "/players.json").value_or("");
  size_t player = file.find("\"UI\":\"" + playerId + "\",");
  size_t value = player == file.npos ? file.npos : file.find("\"" + key + "\":", player);
  // The 3 skips the two quotes and the colon: for CO the number begins 5 characters after the
  // match. The first such key after the id is taken, so a record must hold its id ahead of its
  // amounts.
  return value == file.npos ? 0 : std::atoll(file.c_str() + value + key.size() + 3);
}

// Whether the top bar says so. While it is hidden, it may say anything.
bool Sees(wire::GameCurrencyType type, int64_t amount) {
  // Compares formatted texts, not numbers, so amounts that are formatted alike count as equal.
  auto* counter = game::CurrencyCounter::InTopBar(type);
  if (!counter || !counter->Owner().IsActive()) return true;
  std::string shown = game::NumberFormatter::ToSimpleK(static_cast<double>(amount));
  return counter->Owner().GetInChildren<engine::Label>()->GetText() == shown;
}

// Things on the screen that tell the player to wait.
std::string WhatWaits(const Object& object) {
  if (!object.IsActive()) return "";
  std::string found;
  if (object.Get<game::Waiting>()) {
    found = " " + (object.Parent() ? object.Parent()->name + "/" : "") + object.name;
  }
  for (size_t i = 0; i < object.ChildCount(); ++i) found += WhatWaits(object.Child(i));
  return found;
}

}  // namespace

Robot::Robot(unsigned seed, GameServer& server, bool breaksLines)
    : random_(seed), server_(server), breaksLines_(breaksLines) {
  Start();
}

Robot::~Robot() = default;

// Ads and store are in place before StartGame runs. The clock is taken from the server, in
// milliseconds, so a shift made by MoveClock ends with the game that had it.
void Robot::Start() {
  game_ = std::make_unique<Harness>();
  game_->frame = 1.0f / 30;
  game_->utc = static_cast<int64_t>(server_.UnixTime() * 1000);
  game_->world.phone->ads = std::make_unique<Cinema>();
  game_->world.phone->store = std::make_unique<RichStore>();
  watcher_.Excuse();
  game::StartGame(game_->world);
}

// Waits up to 20 s of game time (100 times 0.2) for the guest button or a player, taps the button
// if nobody is in yet, then waits up to 100 s for the login. It does not report a login that fails
// to come; Restart looks for the player afterwards.
void Robot::Enter() {
  auto isIn = [] {
    auto* users = game::UserManager::Instance();
    return users && users->GetUser();
  };
  // A guest whose game still runs is led back to it.
  for (int i = 0; i < 100 && !game_->IsShown("guest") && !isIn(); ++i) Run(0.2);
  Run(1);
  if (!isIn()) game_->Tap("guest");
  for (int i = 0; i < 100 && !isIn(); ++i) Run(1);
}

// Game and server advance in turn by the same thirtieth of a second. played_ grows by the time
// asked for, though the whole frames may go slightly beyond it.
void Robot::Run(double seconds) {
  for (double run = 0; run < seconds; run += game_->frame) {
    game_->Run();
    server_.Pass(game_->frame);
  }
  played_ += seconds;
}

void Robot::Play(double seconds) {
  for (double end = played_ + seconds; played_ < end && !testing::Test::HasFailure();) {
    Act();
    Run(0.1 + 0.1 * Chance(10));
    if (game_->world.QuitAsked()) {
      Note("quits");
      Restart();
    }
    // Drawing takes longer than all the rest.
    if (played_ >= nextDrawing_) {
      renderer_.Draw(game_->world);
      // The gap is a sixtieth of the time played, at most 10 s: 1 s after a minute, 10 s from ten
      // minutes on.
      nextDrawing_ = played_ + std::min(played_ / 60, 10.0);
    }
    CheckScreen();
    CheckMemory();
    // Comes after the screen and memory checks, because it also lists the steps for failures that
    // they have added.
    CheckErrors();
    if (Chance(100) == 0) CheckBalance();
  }
}

void Robot::Act() {
  // In a thousand steps.
  static constexpr struct {
    // The weights add up to 262, so the other 738 in a thousand end in TapSomething. A new row
    // takes its share from those.
    int chance;
    void (Robot::*act)();
  } kActs[] = {{1, &Robot::Restart},        {2, &Robot::BreakConnection}, {5, &Robot::CutAtTap},
               {3, &Robot::LeavePhone},     {5, &Robot::TurnPhone},       {3, &Robot::MoveClock},
               {3, &Robot::ChangeLanguage}, {60, &Robot::TapAnywhere},    {120, &Robot::Drag},
               {60, &Robot::GoBack}};
  // Whether to play on is drawn once per change of scene, with yes three times out of four, and
  // holds until the next change.
  if (game_->world.ActiveScene() != scene_) {
    scene_ = game_->world.ActiveScene();
    bool isGame = scene_ == "GameScene" || scene_ == "TutorialScene";
    playsOn_ = isGame && Chance(4) != 0;
  }
  if (playsOn_ && Chance(100) != 0) return PlayOn();
  if (game_->world.input->Focus() && Chance(4) != 0) return Type();
  int chance = Chance(1000);
  // Each row takes its slice off the number: 6 becomes 5 after the first row and 3 after the
  // second, which is below 5, so CutAtTap runs.
  for (const auto& [most, act] : kActs) {
    if (chance < most) return (this->*act)();
    chance -= most;
  }
  TapSomething();
}

// --- What a player does ---

Vec2 Robot::AnyPoint() {
  Vec2 size = game_->world.ScreenUnits();
  return {size.x * (static_cast<float>(Chance(1000)) / 1000 - 0.5f),
          size.y * (static_cast<float>(Chance(1000)) / 1000 - 0.5f)};
}

std::vector<Object*> Robot::Touchables() {
  constexpr int kTouches = 150;
  std::vector<Object*> found;
  for (int i = 0; i < kTouches; ++i) {
    // Climbs from whatever lies at a random point to the nearest Touchable. Big things are hit
    // often but listed once; a small one may be missed in this call and found in the next.
    Object* object = game_->world.input->At(AnyPoint());
    while (object && !object->Get<engine::Touchable>()) object = object->Parent();
    if (object && std::ranges::find(found, object) == found.end()) found.push_back(object);
  }
  return found;
}

void Robot::PlayOn() {
  const auto& modals = game::The<game::ModalManager>();
  bool isClosable = modals.IsModalOpen() && !modals.IsTopModalStubborn();
  if (isClosable && Chance(20) != 0) return GoBack();
  // Who taps only at random has left the table long before the end.
  auto state = game::The<game::GameManager>().gameState;
  // One step in 60, or in 20 while matching, taps something else. In other states Chance(1) can
  // give nothing but 0, so the step goes to TapSomething.
  int moves = state == wire::GameState::Active ? 60 : state == wire::GameState::Matching ? 20 : 1;
  // A tournament can be over for everybody who looks on.
  bool isStill = unchanged_ > 50;
  // A screen unchanged for more than 50 steps gets ordinary taps, well before CheckScreen gives up
  // at 150.
  if (scene_ != "GameScene" || modals.IsModalOpen() || isStill || Chance(moves) == 0) {
    return TapSomething();
  }
  Note("plays");
  TapTable(*game_);
}

void Robot::TapSomething() {
  std::vector<Object*> things = Touchables();
  if (things.empty()) return TapAnywhere();
  // These pointers stay valid while more keys are added, since a std::map does not move its
  // entries.
  std::vector<int*> times;
  std::vector<double> draws;
  for (const Object* thing : things) {
    const std::string& place = thing->Parent() ? thing->Parent()->name : scene_;
    std::string number = std::to_string(thing->SiblingIndex());
    times.push_back(&tapped_[place + "/" + thing->name + " " + number]);
    // A thing tapped three times before weighs 0.25 against 1 for a new one. In a game that is
    // played on, all weigh the same.
    draws.push_back(playsOn_ ? 1 : 1 / (1.0 + *times.back()));
  }
  size_t chosen = std::discrete_distribution<size_t>(draws.begin(), draws.end())(random_);
  ++*times[chosen];
  Object& thing = *things[chosen];
  Note("taps " + thing.name + " \"" + TextOn(thing) + "\"");
  game_->TapAt(thing.ToWorld() * thing.LocalRect().Centre());
}

void Robot::TapAnywhere() {
  Note("taps anywhere");
  game_->TapAt(AnyPoint());
}

// Mostly along an edge of the screen, as one turns pages and moves lists.
void Robot::Drag() {
  Note("drags");
  Vec2 from = AnyPoint(), to = AnyPoint();
  // Of five ways, two go straight up or down, two straight to the side, and one joins any two
  // points.
  int way = Chance(5);
  if (way < 2) to.x = from.x;
  if (way > 2) to.y = from.y;
  game_->Drag(from, to, 0.1f * static_cast<float>(1 + Chance(5)));
}

void Robot::Type() {
  static constexpr const char* kTexts[] = {
      "Hello",
      "0",
      "-1",
      "999999999999",
      "سلام دوست",
      "<b>bold</b>",
      "👩‍👩‍👧‍👦🎲",
      "a b\nc",
      "%s%n{}",
      "PAWN0001",
      "wwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwww"};
  const char* text = kTexts[Chance(std::size(kTexts))];
  Note(std::string("types ") + text);
  game_->world.input->Type(text);
  if (Chance(2) == 0) game_->world.input->Edit(engine::Input::EditKey::kEnter);
}

void Robot::GoBack() {
  Note("presses back");
  game_->Back();
}

// --- What happens to a phone ---

void Robot::LeavePhone() {
  Note("leaves the phone for a while");
  watcher_.Excuse();
  game_->world.paused.Raise(true);
  server_.Pass(Chance(6));
  game_->world.paused.Raise(false);
}

// Plays on until no game runs, then calls meanwhile with the game paused. The caller has to move
// the server's clock by the same days in there, or the two clocks disagree afterwards.
void Robot::StayAway(int days, const std::function<void()>& meanwhile) {
  while (game_->world.ActiveScene() == "GameScene" && !testing::Test::HasFailure()) Play(10);
  Note("is back after " + std::to_string(days) + " days, with other belongings");
  CheckErrors();
  watcher_.Excuse();
  game_->world.paused.Raise(true);
  meanwhile();
  if (Chance(2) == 0) {
    // The old harness goes first, since assigning a new one would keep both alive for a moment. No
    // days are added on this path, because Start asks the server for the time.
    game_.reset();
    return Start();
  }
  // The 64-bit factor matters: 30 days are 2,592,000,000 ms, more than a 32-bit int holds.
  game_->utc += days * int64_t{86'400'000};
  game_->world.paused.Raise(false);
}

void Robot::TurnPhone() {
  static constexpr Vec2 kScreens[] = {{800, 1280}, {1080, 2340}, {1200, 1600},
                                      {1280, 800}, {480, 800},   {2340, 1080}};
  Vec2 pixels = kScreens[Chance(std::size(kScreens))];
  Note("has a screen of " + std::to_string(int(pixels.x)) + " x " + std::to_string(int(pixels.y)));
  game_->world.SetScreenPixels(pixels);
}

void Robot::ChangeLanguage() {
  static constexpr const char* kLanguages[] = {"en", "ur", "ar", "nl", "es", "pt", "in", "bn"};
  const char* language = kLanguages[Chance(std::size(kLanguages))];
  Note(std::string("reads ") + language);
  game::The<game::LocaleManager>().UpdateCurrLang(language);
}

void Robot::MoveClock() {
  // Negative hours set the clock back. The server's clock stays as it is, so the two differ until
  // the next Start.
  static constexpr int kHours[] = {1, 3, 24, 7 * 24, 30 * 24, -2, -24};
  int hours = kHours[Chance(std::size(kHours))];
  Note("sleeps, and the clock has moved by " + std::to_string(hours) + " h");
  game_->world.paused.Raise(true);
  game_->utc += hours * int64_t{3'600'000};
  watcher_.Excuse();
  game_->world.paused.Raise(false);
}

void Robot::CutAtTap() {
  auto waiting = [this] {
    std::string found;
    for (Object* root : game_->world.Roots()) found += WhatWaits(*root);
    return found;
  };
  if (!breaksLines_ || game_->world.ActiveScene() != "HomeScene" || !waiting().empty()) return;
  Note("loses the connection with the next tap");
  // With the server held, the tap's request can go out during the next second but gets no answer,
  // and the kill sees to it that none follows. After 2 s without a server, the game has 40 s to
  // reconnect and take its waiting signs away.
  server_.Pause();
  TapSomething();
  Run(1);
  server_.Kill();
  Run(2);
  server_.Start();
  Run(40);
  // Outside the lobby or without a connection, waiting may be right, so nothing is judged.
  if (game_->world.ActiveScene() != "HomeScene" || !game::Network::IsConnected()) return;
  EXPECT_EQ(waiting(), "") << "still waits after a lost answer";
}

void Robot::BreakConnection() {
  if (!breaksLines_) return;
  watcher_.Excuse();
  Note("loses the connection");
  bool isLong = Chance(3) == 0;
  if (Chance(2) == 0) {
    server_.Kill();
    if (isLong) Run(30);
    server_.Start();
  } else {
    server_.Pause();
    Run(isLong ? 30 : 3);
    server_.Continue();
  }
}

void Robot::Restart() {
  Note("kills the game and starts it again");
  bool isCalm = game_->world.ActiveScene() == "HomeScene";
  if (isCalm) Run(5);
  CheckErrors();
  const game::UserData* player = game::The<game::UserManager>().GetUser();
  // The amounts are copied, since the player's record goes away with the game in the reset below.
  int64_t gold = player ? player->gold : 0, gems = player ? player->gems : 0;
  game_.reset();
  Start();
  if (!isCalm || !player) return;
  Enter();
  player = game::The<game::UserManager>().GetUser();
  ASSERT_TRUE(player);
  // A login can bring prizes.
  EXPECT_GE(player->gold, gold);
  EXPECT_GE(player->gems, gems);
}

// --- What must never be ---

void Robot::Note(std::string step) {
  // The scene is part of the text, so the same step in another scene starts a new entry. It is
  // asked of game_, hence a note must be written before the game is reset.
  step = game_->world.ActiveScene() + ": " + step;
  if (!steps_.empty() && steps_.back().what == step) {
    ++steps_.back().times;
    return;
  }
  steps_.push_back({std::move(step)});
  if (steps_.size() > kStepsToldOf) steps_.pop_front();
}

// Passes as soon as game, file and top bar agree, and fails after 12 rounds of 3 s without that.
// Leaving the calm lobby in between ends the check without a verdict.
void Robot::CheckBalance() {
  int64_t gold = 0, gems = 0;
  // Prizes may be on their way, and the server writes a little later.
  for (int i = 0; i < 12; ++i) {
    Run(3);
    const game::UserData* player = game::The<game::UserManager>().GetUser();
    // What was bought is not in the balance before the player has accepted it in a dialog.
    bool isCalm = game_->world.ActiveScene() == "HomeScene" && game::Network::IsConnected() &&
                  !game::The<game::ModalManager>().IsModalOpen();
    if (!isCalm || !player) return;
    // With 1500 in the game and 1000 in the file this is 500; it becomes 0 once the server has
    // written the rest.
    gold = player->gold - Kept(player->id, "CO");
    gems = player->gems - Kept(player->id, "GM");
    bool isSeen = Sees(wire::GameCurrencyType::Gold, player->gold) &&
                  Sees(wire::GameCurrencyType::Gem, player->gems);
    if (gold == 0 && gems == 0 && isSeen) return;
  }
  ADD_FAILURE() << "has " << gold << " coins and " << gems
                << " gems more than the server knows, or sees another amount";
}

void Robot::CheckErrors() {
  for (const std::string& error : game_->TakeErrors()) ADD_FAILURE() << error;
  if (!testing::Test::HasFailure()) return;
  std::string steps;
  for (const auto& [what, times] : steps_) {
    steps += "\n  " + what + (times > 1 ? ", " + std::to_string(times) + " times" : "");
  }
  ADD_FAILURE() << "after " << played_ << " s:" << steps;
  steps_.clear();
}

void Robot::CheckMemory() {
  constexpr double kFirstHalfHour = 1800;
  int64_t all = 0, used = 0;
  // The second number is the resident memory in pages; the first is read just to get past it.
  std::ifstream("/proc/self/statm") >> all >> used;
  if (played_ < kFirstHalfHour) {
    usualMemory_ = std::max(usualMemory_, used);
  } else {
    // The peak of the first half hour is the measure: after 50,000 pages then, 100,000 later are a
    // failure.
    EXPECT_LT(used, 2 * usualMemory_) << "needs more and more memory, counted in pages";
  }
}

void Robot::CheckScreen() {
  if (!game::Network::IsConnected()) watcher_.Excuse();
  for (const std::string& what : watcher_.Look(game_->world, played_)) ADD_FAILURE() << what;
  // A screen that nothing changes has no way out.
  constexpr int kPatience = 150;
  // Counts steps, not seconds, and starts again at 0 when any text changes.
  unchanged_ = watcher_.Texts() == screen_ ? unchanged_ + 1 : 0;
  screen_ = watcher_.Texts();
  EXPECT_LT(unchanged_, kPatience) << "nothing changes any more:\n" << screen_;
  if (!testing::Test::HasFailure()) return;
  game_->SavePicture((std::filesystem::temp_directory_path() / "robot.png").string());
}

}  // namespace tests
