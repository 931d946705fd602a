#include "tests/robot/robot.h"

#include <unistd.h>

#include <algorithm>
#include <chrono>

#include "account/user_data.h"
#include "account/user_manager.h"
#include "engine/button.h"
#include "engine/label.h"
#include "start/start_game.h"

namespace tests {
namespace {

using engine::Object;
using engine::Vec2;

// How much faster than real time everything goes.
constexpr double kSpeed = 10;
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

}  // namespace

Robot::Robot(unsigned seed) : random_(seed), server_(kSpeed) { Start(); }

Robot::~Robot() = default;

void Robot::Start() {
  game_ = std::make_unique<Harness>();
  game_->frame = 1.0f / 30;
  game_->utc = static_cast<int64_t>(time(nullptr)) * 1000;
  game::StartGame(game_->world);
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
  }
}

void Robot::Act() {
  switch (int chance = Chance(1000)) {
    case 0:
      return Restart();
    case 1:
    case 2:
      return BreakConnection();
    case 3:
    case 4:
      return LeavePhone();
    default:
      if (chance < 60) return TapAnywhere();
      if (chance < 130) return Drag();
      if (chance < 220) return TypeOrGoBack();
      TapSomething();
  }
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

void Robot::BreakConnection() {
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
  game_->RunUntil([&] { return game_->IsShown("guest"); });
  Run(1);
  game_->Tap("guest");
  player = nullptr;
  for (int i = 0; i < 100 && !player; ++i) {
    Run(1);
    player = game::The<game::UserManager>().GetUser();
  }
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
