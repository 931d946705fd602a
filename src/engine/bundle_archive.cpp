/*
 * Packs files into one string and takes them apart again, and writes and reads the list of bundles
 * as text. After the start mark an archive has, for each file, the size of the name, the size of
 * the content, the name and the content. Both readers give up the whole result at the first thing
 * wrong, so a caller never gets a part of it.
 */
#include "engine/bundle_archive.h"

#include <algorithm>
#include <charconv>
#include <vector>

#include "engine/resources.h"

namespace engine {
namespace {

constexpr std::string_view kStart = "pawnhall bundle 1\n";

// A number of 4 bytes, the lowest first.
void Append(std::string& archive, size_t number) {
  // 300 becomes the bytes 44, 1, 0, 0.
  for (int shift = 0; shift < 32; shift += 8) archive += static_cast<char>(number >> shift & 255);
}

// Takes pieces off the front; an archive that is too short becomes damaged.
class Reader {
 public:
  explicit Reader(std::string_view rest) : rest_(rest) {}

  std::string_view Take(size_t size) {
    // Damage stays: after one piece that is too long, all later ones come back empty. So
    // UnpackBundle can take four pieces in a row and check once.
    damaged_ = damaged_ || size > rest_.size();
    if (damaged_) return {};
    std::string_view taken = rest_.substr(0, size);
    rest_.remove_prefix(size);
    return taken;
  }
  size_t TakeNumber() {
    size_t number = 0;
    int shift = 0;
    for (char byte : Take(4)) {
      // Where char is signed, a byte of 128 or more would turn negative and set all the higher
      // bits, hence the step through unsigned char.
      number |= static_cast<size_t>(static_cast<unsigned char>(byte)) << shift;
      shift += 8;
    }
    return number;
  }
  bool IsAtEnd() const { return rest_.empty(); }
  bool IsDamaged() const { return damaged_; }

 private:
  std::string_view rest_;
  bool damaged_ = false;
};

std::string_view TakeWord(std::string_view& line) {
  std::string_view word = line.substr(0, line.find(' '));
  // The last word has no blank after it, so the cut is limited to what is left: "ab cd" leaves
  // "cd", and that leaves nothing.
  line.remove_prefix(std::min(line.size(), word.size() + 1));
  return word;
}

bool IsDigest(std::string_view text) {
  return text.size() == 64 && text.find_first_not_of("0123456789abcdef") == text.npos;
}

}  // namespace

bool IsSafePath(std::string_view path) {
  while (true) {
    size_t slash = path.find('/');
    if (!resources::IsSafeName(path.substr(0, slash))) return false;
    if (slash == path.npos) return true;
    path.remove_prefix(slash + 1);
  }
}

std::string PackBundle(const BundleFiles& files) {
  std::string archive(kStart);
  for (const auto& [name, content] : files) {
    Append(archive, name.size());
    Append(archive, content.size());
    archive.append(name).append(content);
  }
  return archive;
}

std::optional<BundleFiles> UnpackBundle(std::string_view archive) {
  Reader reader(archive);
  if (reader.Take(kStart.size()) != kStart) return std::nullopt;
  BundleFiles files;
  while (!reader.IsAtEnd()) {
    size_t nameSize = reader.TakeNumber();
    size_t size = reader.TakeNumber();
    std::string_view name = reader.Take(nameSize);
    std::string_view content = reader.Take(size);
    if (reader.IsDamaged() || !IsSafePath(name)) return std::nullopt;
    files.emplace(name, content);
  }
  return files;
}

std::string WriteManifest(const BundleManifest& manifest) {
  std::string text;
  for (const auto& [name, entry] : manifest) {
    text += entry.digest + " " + std::to_string(entry.size) + " " + name + "\n";
  }
  return text;
}

std::optional<BundleManifest> ReadManifest(std::string_view text) {
  BundleManifest manifest;
  while (!text.empty()) {
    size_t end = text.find('\n');
    // Every line needs its line end, the last one too, so a list that was cut off within a line is
    // refused. An empty text is a valid list without bundles.
    if (end == text.npos) return std::nullopt;
    std::string_view line = text.substr(0, end);
    text.remove_prefix(end + 1);
    BundleEntry entry{std::string(TakeWord(line)), 0};
    std::string_view size = TakeWord(line);
    auto read = std::from_chars(size.data(), size.data() + size.size(), entry.size);
    // from_chars stops at the first sign that is no digit, so "12x" would pass as 12 without the
    // check of where it stopped.
    bool isSize = read.ec == std::errc() && read.ptr == size.data() + size.size();
    if (!IsDigest(entry.digest) || !isSize || !IsSafePath(line)) return std::nullopt;
    manifest.emplace(line, std::move(entry));
  }
  return manifest;
}

}  // namespace engine
