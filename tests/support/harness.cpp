/*
 * Plays the part of a player: it looks things up among the active objects, sends touches and keys
 * to world.input, and runs a frame after each so that the world can react. Search serves the
 * lookups by name, path or text, and Touch serves the taps and drags. Fail notes a failure and
 * lets the test go on, while Stop throws and so ends it. Errors of the world that nobody has taken
 * fail the test in the destructor.
 */
#include "tests/support/harness.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "engine/graphic.h"
#include "engine/label.h"
#include "engine/renderer.h"
#include "engine/resources.h"

namespace tests {

using engine::Object;
using engine::Touch;
using engine::Vec2;

namespace {

// The comma runs the call for its effect while globals are set up; the bool only gives it a place
// to stand.
const bool areAssetsFound = (engine::resources::AlsoLookIn("tests/assets/"), true);

// Parents come before their children, and an inactive object hides everything below it.
template <class Action>
void ForEachActive(Object& object, Action action) {
  if (!object.IsActive()) return;
  action(object);
  for (size_t i = 0; i < object.ChildCount(); ++i) ForEachActive(object.Child(i), action);
}

bool HasText(const Object& object, std::string_view text) {
  auto* label = object.Get<engine::Label>();
  return label && label->GetText() == text;
}

}  // namespace

Harness::Harness(const engine::World::Settings& settings) : world(settings) {
  // Reads utc at each call, so a test may change it at any time. After 2.5 s of the world, the
  // clock is 2500 ms past it.
  world.utcMilliseconds = [this] { return utc + static_cast<int64_t>(world.Now() * 1000); };
}

Harness::~Harness() {
  for (const std::string& error : TakeErrors()) ADD_FAILURE() << error;
}

std::vector<std::string> Harness::TakeErrors() {
  // Takes only what is new: with two of three errors already taken, this gives the third.
  std::vector<std::string> errors(world.Errors().begin() + errorsTaken_, world.Errors().end());
  errorsTaken_ = world.Errors().size();
  return errors;
}

void Harness::Fail(std::string_view what) { ADD_FAILURE() << what; }

void Harness::Stop(const std::string& what) {
  std::string shown;
  for (const std::string& text : Texts()) shown += "\n  " + text;
  throw std::runtime_error(what + "; on the screen:" + shown);
}

Object& Harness::Open(std::string_view path, Object* parent) {
  std::string file = engine::resources::FindFile("Prefabs/" + std::string(path));
  if (file.empty()) Stop("no layout " + std::string(path));
  Object& object = engine::Instantiate(engine::layout::Load(file), parent);
  Run();
  return object;
}

Object& Harness::OpenXml(std::string_view xml, Object* parent) {
  Object& object = engine::Instantiate(engine::layout::Parse(xml, "test.xml"), parent);
  Run();
  return object;
}

void Harness::LoadScene(const std::string& name) {
  world.LoadScene(name);
  Run();
  Run();
}

void Harness::Run(float seconds) {
  do {
    world.Frame(frame);
    // Half a frame of tolerance absorbs rounding: 0.05 s at 60 frames a second makes three frames,
    // not four. Zero still makes one, as the test comes last.
    seconds -= frame;
  } while (seconds > frame / 2);
}

Object* Harness::Search(std::string_view what) {
  Object* found = nullptr;
  for (Object* root : world.Roots()) {
    ForEachActive(*root, [&](Object& object) {
      // The first match in drawing order wins; the walk can't be broken off, so the rest is passed
      // over.
      if (found) return;
      size_t slash = what.find('/');
      // Anything with a slash is a path, so a shown text like "3/4" can't be found this way. If a
      // "row" has no active "btn", the search goes on to the next "row".
      if (slash != what.npos) {
        Object* below =
            object.name == what.substr(0, slash) ? object.Find(what.substr(slash + 1)) : nullptr;
        if (below && below->IsActive()) found = below;
      } else if (object.name == what || HasText(object, what)) {
        found = &object;
      }
    });
  }
  return found;
}

Object& Harness::Find(std::string_view what) {
  Object* found = Search(what);
  if (!found) Stop("no " + std::string(what));
  return *found;
}

std::vector<std::string> Harness::Texts() {
  std::vector<std::string> texts;
  for (Object* root : world.Roots()) {
    ForEachActive(*root, [&](Object& object) {
      auto* label = object.Get<engine::Label>();
      if (label && !label->GetText().empty()) texts.push_back(label->GetText());
    });
  }
  return texts;
}

void Harness::SavePicture(const std::string& file) {
  engine::Renderer renderer;
  renderer.Draw(world);
  if (!renderer.Screen().Save(file)) Fail("can't write " + file);
}

bool Harness::Shows(std::string_view text) {
  std::vector<std::string> texts = Texts();
  // Compares whole texts; a part of one is not enough.
  return std::ranges::find(texts, text) != texts.end();
}

void Harness::Touch(Touch::Phase phase, Vec2 point) {
  // Kept for Release, which lifts the finger where it last was.
  finger_ = point;
  world.input->Finger(0, phase, world.WorldToPixels(point));
  Run();
}

void Harness::Press(std::string_view what) {
  Object& object = Find(what);
  Vec2 middle = object.ToWorld() * object.LocalRect().Centre();
  Object* front = world.input->At(middle);
  // A parent in front is fine as well as a child: a label found by its text often lies in the
  // button that takes the touch.
  if (!front || !(front == &object || front->IsBelow(object) || object.IsBelow(*front))) {
    Stop(std::string(what) + " is covered by " +
         (front ? front->name : "nothing that takes touches"));
  }
  Touch(Touch::kBegan, middle);
}

void Harness::Release() { Touch(Touch::kEnded, finger_); }

void Harness::Tap(std::string_view what) {
  Press(what);
  Release();
}

// Unlike Tap, does not ask what lies at the point.
void Harness::TapAt(Vec2 point) {
  Touch(Touch::kBegan, point);
  Release();
}

void Harness::Drag(Vec2 from, Vec2 to, float seconds) {
  Touch(Touch::kBegan, from);
  // At least two moves: 0.01 s would give none at 60 frames a second, but makes one to the middle
  // and one to the end.
  int steps = std::max(2, static_cast<int>(seconds / frame));
  for (int i = 1; i <= steps; ++i) {
    Touch(Touch::kMoved, engine::Lerp(from, to, static_cast<float>(i) / steps));
  }
  Release();
}

void Harness::Type(std::string_view fieldName, std::string_view text) {
  // The tap has to come first, since the input is given the text but no field.
  Tap(fieldName);
  world.input->Type(text);
  Run();
}

void Harness::Back() {
  world.input->Back();
  Run();
}

std::vector<std::string> LayoutFiles(const std::string& folder) {
  std::vector<std::string> files;
  std::error_code error;
  std::string start = engine::resources::Folder() + "screens/" + folder;
  // With the error code, a missing folder gives an empty list instead of an exception.
  for (const auto& entry : std::filesystem::recursive_directory_iterator(start, error)) {
    if (entry.path().extension() == ".xml") files.push_back(entry.path().string());
  }
  // Directories are read in no fixed order; sorting keeps the list the same from run to run.
  std::ranges::sort(files);
  return files;
}

}  // namespace tests
