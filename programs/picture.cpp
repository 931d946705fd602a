// Renders templates and scenes to PNG files, without a window.

#include <cairo.h>

#include <charconv>
#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/layout.h"
#include "engine/renderer.h"
#include "engine/resources.h"
#include "engine/world.h"

namespace {

namespace fs = std::filesystem;

constexpr char kUsage[] =
    "picture [--size WxH] [--frames N] NAME FILE.png   renders one template or scene\n"
    "picture [--size WxH] [--frames N] --all FOLDER    renders them all\n"
    "NAME is a file below assets/screens, with or without its folder.\n";

struct Options {
  engine::Vec2 size{700, 1280};
  int frames = 30;
  bool all = false;
  std::vector<std::string> names;
};

bool Read(int count, char** words, Options& options) {
  for (int i = 1; i < count; ++i) {
    std::string word = words[i];
    if (word == "--all") {
      options.all = true;
    } else if (word == "--size" && i + 1 < count) {
      if (std::sscanf(words[++i], "%fx%f", &options.size.x, &options.size.y) != 2) return false;
    } else if (word == "--frames" && i + 1 < count) {
      options.frames = std::atoi(words[++i]);
    } else if (word.starts_with("--")) {
      return false;
    } else {
      options.names.push_back(word);
    }
  }
  return options.names.size() == (options.all ? 1 : 2);
}

std::vector<fs::path> AllLayouts() {
  std::vector<fs::path> files;
  for (const auto& entry : fs::recursive_directory_iterator(engine::resources::Folder() + "screens")) {
    if (entry.path().extension() == ".xml") files.push_back(entry.path());
  }
  std::sort(files.begin(), files.end());
  return files;
}

std::string ResourceOf(const fs::path& file) {
  fs::path inside = file.lexically_relative(engine::resources::Folder() + "screens");
  return "Prefabs/" + inside.replace_extension().string();
}

bool Write(const engine::Bitmap& screen, const std::string& file) {
  auto* pixels = reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(screen.Row(0)));
  cairo_surface_t* surface = cairo_image_surface_create_for_data(
      pixels, CAIRO_FORMAT_RGB24, screen.Width(), screen.Height(), screen.Width() * 4);
  bool written = cairo_surface_write_to_png(surface, file.c_str()) == CAIRO_STATUS_SUCCESS;
  cairo_surface_destroy(surface);
  if (!written) std::fprintf(stderr, "can't write %s\n", file.c_str());
  return written;
}

bool Render(const std::string& resource, const std::string& file, const Options& options) {
  engine::World world({.screen = options.size});
  engine::Template source = engine::resources::FindTemplate(resource);
  if (!source) {
    if (world.Errors().empty()) std::fprintf(stderr, "no template %s\n", resource.c_str());
    return false;
  }
  engine::Instantiate(source);
  for (int i = 0; i < options.frames; ++i) world.Frame(1.0f / 30);
  engine::Renderer renderer;
  renderer.Draw(world);
  bool written = Write(renderer.Screen(), file);
  if (!world.Errors().empty()) std::fprintf(stderr, "%s has errors\n", resource.c_str());
  return written && world.Errors().empty();
}

bool RenderAll(const Options& options) {
  fs::path folder = options.names[0];
  bool good = true;
  for (const fs::path& layout : AllLayouts()) {
    std::string resource = ResourceOf(layout);
    fs::path file = folder / (resource.substr(resource.find('/') + 1) + ".png");
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    good &= Render(resource, file, options);
  }
  return good;
}

std::string FindByName(const std::string& name) {
  std::string found = "Prefabs/" + name;
  for (const fs::path& layout : AllLayouts()) {
    if (layout.stem() == name) found = ResourceOf(layout);
  }
  return found;
}

}  // namespace

int main(int count, char** words) {
  Options options;
  if (!Read(count, words, options)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  bool good = options.all ? RenderAll(options)
                          : Render(FindByName(options.names[0]), options.names[1], options);
  return good ? 0 : 1;
}
