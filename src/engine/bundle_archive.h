#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The format of bundles and of the list of them. Both come from outside and are read with care.

// File names, with folders, and what the files hold.
using BundleFiles = std::map<std::string, std::string_view, std::less<>>;

std::string PackBundle(const BundleFiles& files);
// The files point into the archive. None when it is damaged or has an unsafe name.
std::optional<BundleFiles> UnpackBundle(std::string_view archive);

// Parts of safe names with "/" between them.
bool IsSafePath(std::string_view path);

// All bundles of a server by name. As text, a line for each: "digest size name".
struct BundleEntry {
  // SHA-256 of the archive.
  std::string digest;
  uint64_t size = 0;
  bool operator==(const BundleEntry&) const = default;
};
using BundleManifest = std::map<std::string, BundleEntry, std::less<>>;

std::string WriteManifest(const BundleManifest& manifest);
// None when a line can't be read.
std::optional<BundleManifest> ReadManifest(std::string_view text);

}  // namespace engine
