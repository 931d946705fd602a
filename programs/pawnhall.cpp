// The game in a window.

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <optional>
#include <random>
#include <string>
#include <string_view>

#include "engine/files.h"
#include "engine/phone.h"
#include "engine/window.h"
#include "engine/world.h"
#include "start/start_game.h"

namespace {

// ./run --help shows these lines from here, without building.
constexpr char kUsage[] =
    "pawnhall [--player NAME] [--size WxH] [--seed N] [--link URL] [--scene NAME]\n"
    "  --player  plays as somebody else: open a second window with it to play against yourself\n"
    "  --size    the window's size; by default it fits the desktop\n"
    "  --seed    makes chance repeatable\n"
    "  --link    the link that opened the game\n"
    "  --scene   starts in this scene\n";

struct Options {
  engine::Vec2 size;
  std::optional<uint64_t> seed;
  std::string link;
  std::string scene;
};

// Everything that belongs to this player lies in a folder of their own.
bool ChoosePlayer(const std::string& name) {
  // The name becomes a single path component, so an empty one, one that begins with a dot such as
  // "..", and one with a slash are refused. Otherwise the folder could lie outside "players" or be
  // "players" itself.
  if (name.empty() || name.starts_with('.') || name.find('/') != name.npos) return false;
  std::string folder = engine::files::DataFolder() + "/players/" + name;
  return setenv("PAWNHALL_DATA", folder.c_str(), 1) == 0;
}

// Words go in pairs of name and value, so the loop steps by two and a name without a value at the
// end fails. What was read before a failure stays set, in the options and in the environment, so
// the caller has to stop on false.
bool Read(int count, char** words, Options& options) {
  for (int i = 1; i < count; i += 2) {
    std::string name = words[i];
    if (i + 1 == count) return false;
    char* value = words[i + 1];
    if (name == "--player") {
      if (!ChoosePlayer(value)) return false;
    } else if (name == "--size") {
      // Both numbers must be there: "800x600" gives 2, while "800" gives 1 and fails.
      if (std::sscanf(value, "%fx%f", &options.size.x, &options.size.y) != 2) return false;
      if (options.size.x < 1 || options.size.y < 1) return false;
    } else if (name == "--seed") {
      char* end = nullptr;
      options.seed = std::strtoull(value, &end, 10);
      // No digits at all leave end at value, and leftovers leave it before the end of the word, so
      // "abc" and "12a" both fail.
      if (end == value || *end) return false;
    } else if (name == "--link") {
      options.link = value;
    } else if (name == "--scene") {
      options.scene = value;
    } else {
      return false;
    }
  }
  return true;
}

}  // namespace

int main(int count, char** words) try {
  if (count == 2 && std::string_view(words[1]) == "--help") {
    std::fputs(kUsage, stdout);
    return 0;
  }
  Options options;
  if (!Read(count, words, options)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  // Comes after Read, which may have chosen another player's folder, and is held until main ends,
  // so for the whole of Run().
  engine::files::FolderLock alone(engine::files::DataFolder());
  // An optional tells a given seed of 0 from none, so --seed 0 is repeatable too.
  uint64_t seed = options.seed ? *options.seed : std::random_device()();
  engine::World world({.seed = seed});
  // Set before StartGame, so that the link is already there when the game starts.
  world.phone->startLink = options.link;
  engine::Window window(world, "Pawnhall", options.size);
  game::StartGame(world);
  if (!options.scene.empty()) world.LoadScene(options.scene);
  window.Run();
  return 0;
} catch (const engine::files::FolderInUse&) {
  std::fputs("pawnhall: it runs already; --player NAME opens a window for somebody else\n", stderr);
  return 1;
} catch (const std::exception& error) {
  std::fprintf(stderr, "pawnhall: %s\n", error.what());
  return 1;
}
