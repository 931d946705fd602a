#pragma once

#include <gtest/gtest.h>

#include <string>
#include <string_view>
#include <vector>

#include "engine/input.h"
#include "engine/layout.h"
#include "engine/object.h"
#include "engine/world.h"
#include "tests/support/temporary_data.h"

namespace tests {

// A world that a test drives by hand: it makes frames, touches the screen like a player, and reads
// what the player sees. A failed step or routine that the world reports fails the test.
//
// Things are named by object name, by path ("row/btn"), or by the text that is shown on them.
class Harness {
 public:
  explicit Harness(const engine::World::Settings& settings = {});
  ~Harness();

  TemporaryData data;
  engine::World world;
  // The game's UTC clock. It goes on with the frames.
  int64_t utc = 1'767'225'600'000;
  float frame = 1.0f / 60;

  // An object made from a layout below assets/screens ("Modals/CommonModal"), or from XML.
  engine::Object& Open(std::string_view path, engine::Object* parent = nullptr);
  engine::Object& OpenXml(std::string_view xml, engine::Object* parent = nullptr);
  // A scene with its first frame.
  void LoadScene(const std::string& name);

  // At least one frame.
  void Run(float seconds = 0);
  // Runs until it holds; a failure after too long.
  template <class Condition>
  void RunUntil(Condition holds, float atMost = 10) {
    for (float run = 0; !holds(); run += frame) {
      if (run > atMost) return Fail("still waiting");
      Run();
    }
  }

  // Active objects only. A missing one fails the test at once.
  engine::Object& Find(std::string_view what);
  bool IsShown(std::string_view what) { return Search(what) != nullptr; }
  template <class T>
  T& Get(std::string_view what) {
    T* found = Find(what).template Get<T>();
    if (!found) Stop(std::string(what) + " has no such component");
    return *found;
  }
  // The texts on the screen, from the back to the front.
  std::vector<std::string> Texts();
  bool Shows(std::string_view text);
  // What the player sees, as a PNG to look at while a screen is being made.
  void SavePicture(const std::string& file);

  // A tap on the middle of a thing, with its frames. Fails when something else would take it.
  // A dialog takes taps once it has slid in: Run(1).
  void Tap(std::string_view what);
  void TapAt(engine::Vec2 point);
  void Drag(engine::Vec2 from, engine::Vec2 to, float seconds = 0.2f);
  // Holds a finger down until Release.
  void Press(std::string_view what);
  void Release();
  void Type(std::string_view fieldName, std::string_view text);
  void Back();

  // Errors that a test provokes; reading them forgives them.
  std::vector<std::string> TakeErrors();

 private:
  engine::Object* Search(std::string_view what);
  void Touch(engine::Touch::Phase phase, engine::Vec2 point);
  void Fail(std::string_view what);
  [[noreturn]] void Stop(const std::string& what);

  size_t errorsTaken_ = 0;
  engine::Vec2 finger_;
};

// Every layout below assets/screens/<folder>, for a parameterised test that checks them all.
std::vector<std::string> LayoutFiles(const std::string& folder = "");

}  // namespace tests
