// Makes bundles, and the list of them, from folders:
//
//   pack_bundles FOLDER OUT [PLATFORM...]
//
// Every folder below FOLDER whose name ends in ".bundle" becomes the bundle of that name without
// the ending; "special_event_7/special_event_prefabs.bundle" keeps its folder. They go to
// OUT/PLATFORM, for "Desktop" where no other is named. Any web server can offer OUT.
#include <cstdio>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/bundle_archive.h"
#include "engine/crypto.h"
#include "engine/files.h"

namespace {

namespace fs = std::filesystem;

std::string PackFolder(const fs::path& folder) {
  std::map<std::string, std::string> contents;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    contents[entry.path().lexically_relative(folder).generic_string()] =
        engine::files::Read(entry.path()).value();
  }
  std::string archive = engine::PackBundle({contents.begin(), contents.end()});
  if (!engine::UnpackBundle(archive)) {
    throw std::runtime_error(folder.string() +
                             ": names can have letters, digits, \"_\", \"-\" and \".\" only");
  }
  return archive;
}

void Write(const fs::path& file, const std::string& content) {
  fs::create_directories(file.parent_path());
  if (!engine::files::Write(file, content))
    throw std::runtime_error("can't write " + file.string());
  // For the web server.
  fs::permissions(file, fs::perms::owner_write | fs::perms::owner_read | fs::perms::group_read |
                            fs::perms::others_read);
}

void Pack(const fs::path& from, const fs::path& to, const std::vector<std::string>& platforms) {
  engine::BundleManifest manifest;
  for (const auto& entry : fs::recursive_directory_iterator(from)) {
    if (!entry.is_directory() || entry.path().extension() != ".bundle") continue;
    std::string name = entry.path().lexically_relative(from).replace_extension().generic_string();
    std::string archive = PackFolder(entry.path());
    manifest[name] = {engine::crypto::Sha256(archive), archive.size()};
    for (const std::string& platform : platforms) Write(to / platform / name, archive);
    std::printf("%s: %zu bytes\n", name.c_str(), archive.size());
  }
  for (const std::string& platform : platforms) {
    Write(to / platform / platform, engine::WriteManifest(manifest));
  }
}

}  // namespace

int main(int count, char** arguments) {
  std::vector<std::string> given(arguments + 1, arguments + count);
  if (given.size() < 2) {
    std::fprintf(stderr, "pack_bundles FOLDER OUT [PLATFORM...]\n");
    return 2;
  }
  std::vector<std::string> platforms(given.begin() + 2, given.end());
  if (platforms.empty()) platforms.push_back("Desktop");
  try {
    Pack(given[0], given[1], platforms);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
