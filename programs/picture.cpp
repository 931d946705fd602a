// Renders templates and scenes to PNG files, without a window.

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <string>
#include <thread>
#include <vector>

#include "engine/image.h"
#include "engine/layout.h"
#include "engine/renderer.h"
#include "engine/resources.h"
#include "engine/world.h"
#include "examples/example.h"
#include "foundation/locale_manager.h"
#include "net/network.h"

namespace {

namespace fs = std::filesystem;

constexpr char kUsage[] =
    "picture [options] NAME FILE.png   renders one template or scene\n"
    "picture [options] --all FOLDER    renders them all\n"
    "NAME is a file below assets/screens, with or without its folder, or an example in examples/.\n"
    "What has an example is shown with its data.\n"
    "  --size WxH       of the screen, 800x1280 by default\n"
    "  --language CODE  en, ar, bn, ...\n"
    "  --frames N       that pass before, 20 by default\n";

struct Options {
  engine::Vec2 size = engine::kDesignSize;
  std::string language;
  int frames = 20;
  bool all = false;
  std::vector<std::string> names;
};

bool Read(int count, char** words, Options& options) {
  // Everything that begins with "--", except --all, takes the next word as its value. The index
  // moves on to it before the option is recognised, so the branches below read words[i] as the
  // value, and an option that ends the line fails.
  for (int i = 1; i < count; ++i) {
    std::string word = words[i];
    if (word == "--all") {
      options.all = true;
    } else if (!word.starts_with("--")) {
      options.names.push_back(word);
    } else if (++i == count) {
      return false;
    } else if (word == "--size") {
      if (std::sscanf(words[i], "%fx%f", &options.size.x, &options.size.y) != 2) return false;
    } else if (word == "--language") {
      options.language = words[i];
    } else if (word == "--frames") {
      options.frames = std::atoi(words[i]);
    } else {
      return false;
    }
  }
  // With --all the one name is the folder to fill; without it there are two, the screen and the
  // PNG file.
  return options.names.size() == (options.all ? 1 : 2);
}

// Keeps the player's own settings out of it.
class TemporaryFolder {
 public:
  // mkdtemp writes the name it has chosen over the X's in path_, which is why that is an array of
  // its own and no literal. The variables must be set before a world is made, so this object comes
  // first.
  TemporaryFolder() {
    if (!mkdtemp(path_)) throw std::runtime_error("can't make a temporary folder");
    setenv("PAWNHALL_DATA", path_, 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
  }
  ~TemporaryFolder() {
    // The overload with an error code reports a failure instead of throwing, which a destructor
    // must not do.
    std::error_code error;
    fs::remove_all(path_, error);
  }

 private:
  char path_[32] = "/tmp/pawnhall-picture-XXXXXX";
};

std::vector<fs::path> AllLayouts() {
  std::vector<fs::path> files;
  for (const auto& entry :
       fs::recursive_directory_iterator(engine::resources::Folder() + "screens")) {
    if (entry.path().extension() == ".xml") files.push_back(entry.path());
  }
  // Directories are listed in no particular order; sorting makes the order of rendering, and the
  // choice in FindByName, the same each time.
  std::sort(files.begin(), files.end());
  return files;
}

// Turns a file into the name that templates are found by: "screens/Dialogs/shop.xml" becomes
// "Prefabs/Dialogs/shop".
std::string ResourceOf(const fs::path& file) {
  fs::path inside = file.lexically_relative(engine::resources::Folder() + "screens");
  return "Prefabs/" + inside.replace_extension().string();
}

// What a dialog usually lies on.
void AddBackground(engine::World& world) {
  engine::Object& background = world.AddRoot("background");
  background.SetSize(world.ScreenUnits());
  background.Add<engine::Image>().SetSprite("Sprites/brand/background_plain");
}

// Draws one resource in a world of its own. An example takes precedence over the bare layout,
// because it brings data and opens the screen itself. False means that there is nothing to draw,
// that the file can't be written, or that the world has noted errors.
bool Render(const std::string& resource, const std::string& file, const Options& options) {
  engine::World world({.screen = options.size});
  if (!options.language.empty()) {
    game::LocaleManager::Instance()->UpdateCurrLang(options.language);
  }
  engine::Template source = engine::resources::FindTemplate(resource);
  // Examples go by the last part of the name alone: "Prefabs/Dialogs/shop" looks for "shop".
  auto* example = examples::Examples::Find(fs::path(resource).filename().string());
  if (!world.Errors().empty()) return false;  // a broken layout, already told
  if (!source && !example) {
    std::fprintf(stderr, "no layout or example %s\n", resource.c_str());
    return false;
  }
  if (example) {
    // The line is good, though nobody answers.
    game::Network::standIn = [](std::string_view) {};
    examples::SetStage(world);
    world.Guard(resource, example->open);
  } else {
    // A scene fills the screen by itself, so the background is for the others, and it is added
    // first to lie beneath them.
    if (!resource.starts_with("Prefabs/Scenes/")) AddBackground(world);
    engine::Instantiate(source);
  }
  // Lets the screen settle before it is drawn: 20 frames of a thirtieth of a second are two thirds
  // of a second.
  for (int i = 0; i < options.frames; ++i) world.Frame(1.0f / 30);
  engine::Renderer renderer;
  renderer.Draw(world);
  bool written = renderer.Screen().Save(file);
  if (!written) std::fprintf(stderr, "can't write %s\n", file.c_str());
  if (!world.Errors().empty()) std::fprintf(stderr, "%s has errors\n", resource.c_str());
  // Errors during the frames count as a failure even though the picture was written, so it can
  // still be looked at.
  return written && world.Errors().empty();
}

bool RenderAlone(const std::string& resource, const std::string& file, const Options& options) {
  // Outlives the world, which is gone when Render returns, so the folder is removed after its last
  // use.
  TemporaryFolder data;
  return Render(resource, file, options);
}

// Each in a process of its own, so that one that crashes leaves the rest alone.
class Renderers {
 public:
  void Start(const std::string& resource, const std::string& file, const Options& options) {
    // Keeps to one child per processor: with 8 of them the ninth call first waits for a child to
    // end. hardware_concurrency() may return 0 when it doesn't know, hence the lower limit of 1.
    if (running_.size() >= std::max(1u, std::thread::hardware_concurrency())) WaitForOne();
    pid_t child = fork();
    // The child must not go on with the parent's loop. _exit also skips the exit handlers and the
    // output buffers it has inherited, which would otherwise be written twice.
    if (child == 0) _exit(RenderAlone(resource, file, options) ? 0 : 1);
    // A failed fork spoils the result but doesn't stop the others.
    child < 0 ? void(good_ = false) : void(running_[child] = resource);
  }
  bool Finish() {
    while (!running_.empty()) WaitForOne();
    return good_;
  }

 private:
  // Takes whichever child ends first, not the oldest. A status of 0 means that it exited with 0; a
  // crash and an exit with 1 both turn good_ false, and nothing turns it back.
  void WaitForOne() {
    int status = 1;
    pid_t child = wait(&status);
    if (WIFSIGNALED(status)) std::fprintf(stderr, "%s crashed\n", running_[child].c_str());
    good_ &= status == 0;
    running_.erase(child);
  }

  // The resource that each running child renders, kept by process so that a crash can be told by
  // name.
  std::map<pid_t, std::string> running_;
  bool good_ = true;
};

// Layouts, and examples that are no layout's own.
std::vector<std::string> AllScreens() {
  std::vector<std::string> screens;
  std::vector<fs::path> files = AllLayouts();
  for (const fs::path& layout : files) screens.push_back(ResourceOf(layout));
  for (const auto& example : examples::Examples::All()) {
    auto isIts = [&](const fs::path& layout) { return layout.stem() == example.name; };
    // An example with a layout of the same name is rendered with that layout. The rest get a
    // folder of their own, which does no harm in Render, as it looks at the last part of the name.
    if (std::ranges::none_of(files, isIts)) {
      screens.push_back("Prefabs/Examples/" + std::string(example.name));
    }
  }
  return screens;
}

bool RenderAll(const Options& options) {
  fs::path folder = options.names[0];
  Renderers renderers;
  for (const std::string& resource : AllScreens()) {
    // Drops "Prefabs" and keeps the folders below it: "Prefabs/Dialogs/shop" goes to
    // "Dialogs/shop.png" in the chosen folder.
    fs::path file = folder / (resource.substr(resource.find('/') + 1) + ".png");
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    renderers.Start(resource, file, options);
  }
  return renderers.Finish();
}

// Accepts a name without its folder by comparing it with each layout's. When several folders have
// that name, the last in sorted order wins. When none has, the name is taken as it is, which
// serves both "Dialogs/shop" and the examples.
std::string FindByName(const std::string& name) {
  std::string found = "Prefabs/" + name;
  for (const fs::path& layout : AllLayouts()) {
    if (layout.stem() == name) found = ResourceOf(layout);
  }
  return found;
}

}  // namespace

int main(int count, char** words) try {
  Options options;
  if (!Read(count, words, options)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  engine::layout::CheckAlways();
  bool good = options.all ? RenderAll(options)
                          : RenderAlone(FindByName(options.names[0]), options.names[1], options);
  return good ? 0 : 1;
} catch (const std::exception& error) {
  std::fprintf(stderr, "picture: %s\n", error.what());
  return 1;
}
