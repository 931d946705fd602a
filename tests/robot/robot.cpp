#include "tests/robot/robot.h"

#include <unistd.h>

#include <algorithm>
#include <chrono>

#include "account/user_data.h"
#include "account/user_manager.h"
#include "engine/button.h"
#include "engine/files.h"
#include "engine/label.h"
#include "foundation/locale_manager.h"
#include "foundation/widgets/waiting.h"
#include "net/network.h"
#include "start/start_game.h"

namespace tests {
namespace {

using engine::Object;
using engine::Vec2;

constexpr size_t kStepsToldOf = 40;

double RealTime() {
  std::chrono::duration<double> now = std::chrono::steady_clock::now().time_since_epoch();
  return now.count();
}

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
  return value == file.npos ? 0 : std::atoll(file.c_str() + value + key.size() + 3);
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

void Robot::Start() {
  game_ = std::make_unique<Harness>();
  game_->frame = 1.0f / 30;
  game_->utc = static_cast<int64_t>(time(nullptr)) * 1000;
  game::StartGame(game_->world);
}

void Robot::Enter() {
  game_->RunUntil([&] { return game_->IsShown("guest"); });
  Run(1);
  game_->Tap("guest");
  auto isIn = [] { return game::The<game::UserManager>().GetUser() != nullptr; };
  for (int i = 0; i < 100 && !isIn(); ++i) Run(1);
}

void Robot::Run(double seconds) {
  double start = RealTime();
  for (double run = 0; run < seconds; run += game_->frame) {
    game_->Run();
    double early = run / kSpeed - (RealTime() - start);
    if (early > 0.001) usleep(static_cast<useconds_t>(early * 1e6));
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
    renderer_.Draw(game_->world);
    CheckErrors();
    CheckThatItGoesOn();
    if (Chance(100) == 0) CheckBalance();
  }
}

void Robot::Act() {
  // In a thousand steps.
  static constexpr struct {
    int chance;
    void (Robot::*act)();
  } kActs[] = {{1, &Robot::Restart},        {2, &Robot::BreakConnection}, {15, &Robot::CutAtTap},
               {3, &Robot::LeavePhone},     {5, &Robot::TurnPhone},       {3, &Robot::MoveClock},
               {3, &Robot::ChangeLanguage}, {60, &Robot::TapAnywhere},    {70, &Robot::Drag},
               {90, &Robot::TypeOrGoBack}};
  int chance = Chance(1000);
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
    Object* object = game_->world.input->At(AnyPoint());
    while (object && !object->Get<engine::Button>()) object = object->Parent();
    if (object && std::ranges::find(found, object) == found.end()) found.push_back(object);
  }
  return found;
}

void Robot::TapSomething() {
  std::vector<Object*> things = Touchables();
  if (things.empty()) return TapAnywhere();
  Object& thing = *things[static_cast<size_t>(Chance(static_cast<int>(things.size())))];
  std::string name = thing.name + " \"" + TextOn(thing) + "\"";
  if (std::ranges::find(seen_, name) == seen_.end()) seen_.push_back(name);
  Note("taps " + name);
  game_->TapAt(thing.ToWorld() * thing.LocalRect().Centre());
}

void Robot::TapAnywhere() {
  Note("taps anywhere");
  game_->TapAt(AnyPoint());
}

void Robot::Drag() {
  Note("drags");
  game_->Drag(AnyPoint(), AnyPoint(), 0.1f * static_cast<float>(1 + Chance(5)));
}

void Robot::TypeOrGoBack() {
  static constexpr const char* kTexts[] = {
      "Hello",
      "0",
      "-1",
      "999999999999",
      "سلام دوست",
      "<b>bold</b>",
      "👩‍👩‍👧‍👦🎲",
      "a b\nc",
      "%s%n{0}",
      "wwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwww"};
  if (game_->world.input->Focus() && Chance(4) != 0) {
    const char* text = kTexts[Chance(std::size(kTexts))];
    Note(std::string("types ") + text);
    game_->world.input->Type(text);
    if (Chance(2) == 0) game_->world.input->Edit(engine::Input::EditKey::kEnter);
    return;
  }
  Note("presses back");
  game_->Back();
}

// --- What happens to a phone ---

void Robot::LeavePhone() {
  Note("leaves the phone for a while");
  game_->world.paused.Raise(true);
  usleep(static_cast<useconds_t>(Chance(500'000)));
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
  static constexpr const char* kLanguages[] = {"en", "ur", "ar", "nl", "es", "pt", "id", "bn"};
  const char* language = kLanguages[Chance(std::size(kLanguages))];
  Note(std::string("reads ") + language);
  game::The<game::LocaleManager>().UpdateCurrLang(language);
}

void Robot::MoveClock() {
  static constexpr int kHours[] = {1, 3, 24, 7 * 24, 30 * 24, -2, -24};
  int hours = kHours[Chance(std::size(kHours))];
  Note("sleeps, and the clock has moved by " + std::to_string(hours) + " h");
  game_->world.paused.Raise(true);
  game_->utc += hours * int64_t{3'600'000};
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
  server_.Pause();
  TapSomething();
  Run(1);
  server_.Kill();
  Run(2);
  server_.Start();
  Run(40);
  if (game_->world.ActiveScene() != "HomeScene" || !game::Network::IsConnected()) return;
  EXPECT_EQ(waiting(), "") << "still waits after a lost answer";
}

void Robot::BreakConnection() {
  if (!breaksLines_) return;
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
  steps_.push_back(game_->world.ActiveScene() + ": " + std::move(step));
  if (steps_.size() > kStepsToldOf) steps_.pop_front();
}

void Robot::CheckBalance() {
  int64_t gold = 0, gems = 0;
  // Prizes may be on their way, and the server writes a little later.
  for (int i = 0; i < 12; ++i) {
    Run(3);
    const game::UserData* player = game::The<game::UserManager>().GetUser();
    bool isCalm = game_->world.ActiveScene() == "HomeScene" && game::Network::IsConnected();
    if (!isCalm || !player) return;
    gold = player->gold - Kept(player->id, "CO");
    gems = player->gems - Kept(player->id, "GM");
    if (gold == 0 && gems == 0) return;
  }
  ADD_FAILURE() << "has " << gold << " coins and " << gems << " gems more than the server knows";
}

void Robot::CheckErrors() {
  for (const std::string& error : game_->TakeErrors()) ADD_FAILURE() << error;
  if (!testing::Test::HasFailure()) return;
  std::string steps;
  for (const std::string& step : steps_) steps += "\n  " + step;
  ADD_FAILURE() << "after " << played_ << " s:" << steps;
  steps_.clear();
}

// A screen that nothing changes has no way out.
void Robot::CheckThatItGoesOn() {
  constexpr int kPatience = 150;
  std::string texts;
  for (const std::string& text : game_->Texts()) texts += text + "\n";
  unchanged_ = texts == screen_ ? unchanged_ + 1 : 0;
  screen_ = texts;
  if (unchanged_ < kPatience) return;
  game_->SavePicture("/tmp/robot.png");
  ADD_FAILURE() << "nothing changes any more:\n" << texts;
  CheckErrors();
}

}  // namespace tests
