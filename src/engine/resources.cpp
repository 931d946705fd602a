/*
 * Finds resources by a path without its ending. The prefix picks a subfolder and the endings to
 * try, first in the main assets folder and then in a second one, if that is set. Reading a
 * resource and loading a layout both go through this search, and a file that is not found is an
 * ordinary empty result.
 */
#include "engine/resources.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <filesystem>

#include "engine/files.h"
#include "engine/layout.h"
#include "engine/world.h"

namespace engine::resources {
namespace {

struct Kind {
  std::string_view prefix;
  std::string_view folder;
  std::array<std::string_view, 4> endings;
};
// Endings are tried in this order, so an .svg hides a .png of the same name.
constexpr Kind kKinds[] = {
    {"Prefabs/", "screens/", {".xml"}},
    {"Config/", "config/", {".json"}},
    {"Sprites/", "sprites/", {".svg", ".png", ".jpg"}},
    {"Sound/", "sounds/", {".ogg", ".wav", ".mp3"}},
    {"Animations/", "animations/", {".xml", ".json"}},
};

// Tests set it before main, when a plain variable may not live yet.
std::string& OtherFolder() {
  static std::string folder;
  return folder;
}

bool IsFile(const std::string& path) {
  std::error_code error;
  return std::filesystem::is_regular_file(path, error);
}

std::string FindFolder() {
  // Taken as it is, even if there is no such folder.
  if (const char* given = std::getenv("PAWNHALL_ASSETS")) return std::string(given) + "/";
  std::string besideProgram;
  if (char* base = SDL_GetBasePath()) {
    besideProgram = base;
    SDL_free(base);
  }
  for (const std::string& folder :
       {besideProgram + "assets/", besideProgram + "../assets/", std::string("assets/")}) {
    std::error_code error;
    if (std::filesystem::is_directory(folder, error)) return folder;
  }
  return "assets/";
}

std::string FindIn(const std::string& folder, std::string_view path) {
  for (const Kind& kind : kKinds) {
    if (!path.starts_with(kind.prefix)) continue;
    std::string file = folder;
    file.append(kind.folder).append(path.substr(kind.prefix.size()));
    for (std::string_view ending : kind.endings) {
      if (!ending.empty() && IsFile(file + std::string(ending))) return file + std::string(ending);
    }
  }
  return {};
}

}  // namespace

const std::string& Folder() {
  // Searched for once; a later change of the variable has no effect.
  static const std::string folder = FindFolder();
  return folder;
}

// The folder has to end with "/", since FindIn appends "screens/" and the like directly.
void AlsoLookIn(std::string folder) { OtherFolder() = std::move(folder); }

std::string FindFile(std::string_view path) {
  // Two dots anywhere in the path find nothing, as they could lead out of the folder.
  if (path.find("..") != path.npos) return {};
  std::string file = FindIn(Folder(), path);
  return file.empty() && !OtherFolder().empty() ? FindIn(OtherFolder(), path) : file;
}

std::optional<std::string> Read(std::string_view path) {
  std::string file = FindFile(path);
  return file.empty() ? std::nullopt : files::Read(file);
}

Template FindTemplate(std::string_view path) {
  std::string file = FindFile(path);
  if (file.empty()) return {};
  try {
    return layout::Load(file);
  } catch (const LayoutError& error) {
    World& world = *World::Current();
    std::string report = std::string("layout: ") + error.what();
    // This finds the earlier report only if ReportError keeps it as "layout: " and the text.
    // Loading the same broken layout again then adds none.
    if (std::ranges::find(world.Errors(), report) == world.Errors().end()) {
      world.ReportError("layout", error.what());
    }
    return {};
  }
}

bool IsSafeName(std::string_view name) {
  // Plain ranges do not depend on the locale, as std::isalnum does. "a.b" passes, "a..b" does not.
  auto isSafe = [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
           c == '-' || c == '.';
  };
  return !name.empty() && name.find("..") == name.npos &&
         std::all_of(name.begin(), name.end(), isSafe);
}

}  // namespace engine::resources
