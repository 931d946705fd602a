#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/main_thread.h"
#include "engine/object.h"
#include "engine/random.h"
#include "engine/routines.h"
#include "engine/signal.h"
#include "engine/timers.h"

namespace engine {

class Input;
class Tweens;
class Phone;

// Ends a step that needs something that the closing application has given up already.
struct Closing {};

// A scene being loaded in the background.
struct SceneLoad {
  std::string name;
  // While false, the scene is ready but does not replace the running one.
  bool allowActivation = true;
  bool done = false;
  std::function<void()> onDone;
};

// Everything that lives: the running scene, the objects that survive scenes, and the frame that
// moves them. One world at a time; tests make their own and drive it by hand.
//
// A frame: input → updates → fixed updates → timers → routines → tweens → late updates → queue of
// the main thread → end-of-frame waits → destruction → scene change and its starts → layout → draw.
class World : public Target {
 public:
  struct Settings {
    // The size of the screen in pixels.
    Vec2 screen = kDesignSize;
    uint64_t seed = 1;
  };
  explicit World(const Settings& settings);
  World() : World(Settings()) {}
  // Everything gets its destroyed steps.
  ~World() override;

  static World* Current();
  // Differs for every world of the process.
  int Id() const { return id_; }
  bool IsQuitting() const { return quitting_; }
  // Ends the frame loop after this frame.
  void Quit() { quitAsked_ = true; }
  bool QuitAsked() const { return quitAsked_; }

  void Frame(float seconds);
  // Game time in seconds since the start, and since the frame before.
  double Now() const { return now_; }
  float Delta() const { return delta_; }
  int TargetFps() const { return targetFps_; }
  void SetTargetFps(int fps) { targetFps_ = fps; }

  // Milliseconds since 1970 in UTC; tests put their own clock here.
  std::function<int64_t()> utcMilliseconds;
  Random random;

  // --- Screen. Scenes are laid out in units: at least kDesignSize, more where the screen is
  // longer or wider. The world's origin is the screen's centre. ---
  Vec2 ScreenPixels() const { return screen_; }
  void SetScreenPixels(Vec2 size);
  Vec2 ScreenUnits() const { return screen_ / PixelsPerUnit(); }
  float PixelsPerUnit() const;
  // What a notch or the system's own bars cover at the screen's edges, in units. The element
  // <SafeArea> of a layout keeps clear of it.
  Edges Covered() const { return covered_; }
  void SetCovered(const Edges& units);
  // Pixels are counted from the lower left corner.
  Vec2 PixelsToWorld(Vec2 pixels) const;
  Vec2 WorldToPixels(Vec2 point) const;

  // --- Objects ---
  Object& AddRoot(std::string name);
  // An object outside the tree, where nothing runs, so that it can be built whole.
  std::unique_ptr<Object> Make(std::string name);
  // Puts it in as the last child of the parent, or as a root; its steps run inside this call.
  Object& Place(std::unique_ptr<Object> object, Object* parent = nullptr);
  // Roots of the running scene and survivors, hidden ones included.
  std::vector<Object*> Roots() const;
  Object* FindByTag(std::string_view tag) const;
  // By name anywhere, hidden ones included.
  Object* FindByName(std::string_view name) const;
  // The one active component of a class.
  template <class T>
  T* Find() const {
    for (Object* root : Roots()) {
      if (T* found = root->GetInChildren<T>()) return found;
    }
    return nullptr;
  }

  // --- Scenes ---
  const std::string& ActiveScene() const { return activeScene_; }
  // Takes effect after the current frame.
  void LoadScene(std::string name);
  std::shared_ptr<SceneLoad> LoadSceneInBackground(std::string name);
  // Raised when all objects of the new scene are created, before they start.
  Signal<> activeSceneChanged;
  // Scenes that a program builds itself; all others come from their layout.
  void DefineScene(std::string name, std::function<void(World&)> build);

  // The application went to the background (true) or came back.
  Signal<bool> paused;

  // Runs the action on the main thread, after the late updates. Any thread may call this.
  void Post(std::function<void()> action) { mainThread->Post(std::move(action)); }
  // For threads that may outlive the world.
  const std::shared_ptr<MainThread> mainThread;

  // Work that failed with an exception. The frame goes on; the text is kept and printed.
  void ReportError(std::string_view where, std::string_view what);
  const std::vector<std::string>& Errors() const { return errors_; }
  // Runs a step and reports its exception, if any. A Closing ends it without a word.
  template <class Step>
  void Guard(std::string_view where, Step&& step) {
    try {
      step();
    } catch (const Closing&) {
    } catch (const std::exception& error) {
      ReportError(where, error.what());
    }
  }

  // Changes whenever something that is drawn changed.
  uint64_t DrawVersion() const { return drawVersion_; }
  void Layout();

  Timers timers;
  Routines routines;
  // Set up by the constructor; defined in their own headers.
  const std::unique_ptr<Tweens> tweens;
  const std::unique_ptr<Input> input;
  const std::unique_ptr<Phone> phone;

 private:
  friend class Object;
  friend class Component;

  // The lists of running components by step; none stands where one stopped running.
  enum StepList { kStarts, kUpdates, kFixedUpdates, kLateUpdates, kStepLists };
  void Visit(StepList list, void (Component::*step)());
  void RunStarts();
  void RunFixed(float seconds);
  void RunPosted();
  void RunSceneLoads();
  void SwapScene(const std::string& name);
  void Admit(Component& component);
  void Dismiss(Component& component);
  void Compact(StepList list);
  void FreeBuried();

  int id_;
  Vec2 screen_;
  Edges covered_;
  double now_ = 0;
  float delta_ = 0;
  float fixedDue_ = 0;
  int targetFps_ = 30;
  bool quitting_ = false;
  bool quitAsked_ = false;
  uint64_t drawVersion_ = 1;

  std::unique_ptr<Object> sceneRoot_;
  std::unique_ptr<Object> survivors_;
  std::string activeScene_;
  std::vector<std::shared_ptr<SceneLoad>> loads_;
  std::unordered_map<std::string, std::function<void(World&)>> definedScenes_;

  std::vector<Component*> steps_[kStepLists];
  std::vector<std::unique_ptr<Object>> buried_;
  std::vector<Ref<Object>> layouts_;

  std::vector<std::string> errors_;
};

}  // namespace engine
