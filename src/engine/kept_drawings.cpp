/*
 * Keeps bitmaps on disk, packed with LZ4 behind a small header, one file for each name in a single
 * folder. Add hands packing and writing to the store's worker, while Find reads, checks and
 * unpacks on the caller's thread. The store's lock guards the folder's name alone, so file work
 * does not hold it. Open must come first: while the folder is empty, Has and Find report nothing
 * and Add drops the drawing.
 */
#include "engine/kept_drawings.h"

#include <lz4.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <memory>
#include <mutex>
#include <string_view>
#include <vector>

#include "engine/files.h"
#include "engine/worker.h"

namespace engine::kept_drawings {
namespace {

namespace fs = std::filesystem;

constexpr uintmax_t kMostBytes = 64u << 20;
constexpr int kLargestSide = 8192;

// Stands before the packed pixels.
struct Header {
  // Find takes only files with this number, so a new one makes it pass over whatever was written
  // before.
  uint32_t version = 3;
  int32_t width = 0, height = 0;
  uint32_t sum = 0;
};

struct Store {
  std::mutex lock;
  std::string folder;
  Worker writer;
};

Store& Kept() {
  static Store store;
  return store;
}

std::string FileOf(const std::string& name) {
  Store& store = Kept();
  std::lock_guard lock(store.lock);
  return store.folder.empty() ? "" : store.folder + "/" + name;
}

// Works on eight bytes at a time and fills up the last step with zeros: 10 bytes take two steps,
// the second with 2 bytes and 6 zeros. Starting from the size tells real zeros at the end from
// these.
uint32_t SumOf(std::string_view packed) {
  uint64_t sum = packed.size();
  for (size_t at = 0; at < packed.size(); at += sizeof sum) {
    uint64_t next = 0;
    std::memcpy(&next, packed.data() + at, std::min(sizeof next, packed.size() - at));
    sum = (sum ^ next) * 0x9E3779B97F4A7C15;
    sum ^= sum >> 32;
  }
  return uint32_t(sum);
}

// Packs straight behind the room left for the header, so that one write takes both. The pixels
// must lie in one block from row 0 on.
void Write(const std::string& path, const Bitmap& drawing) {
  int bytes = int(drawing.Bytes()), most = LZ4_compressBound(bytes);
  // Only what it fills of this takes memory.
  auto file = std::make_unique_for_overwrite<char[]>(sizeof(Header) + size_t(most));
  char* packed = file.get() + sizeof(Header);
  auto size = size_t(
      LZ4_compress_default(reinterpret_cast<const char*>(drawing.Row(0)), packed, bytes, most));
  Header header{.width = drawing.Width(), .height = drawing.Height(), .sum = SumOf({packed, size})};
  std::memcpy(file.get(), &header, sizeof header);
  files::Write(path, {file.get(), sizeof header + size});
}

// LZ4 writes no more than the given bytes and answers with a negative number for broken data.
// Asking for the exact count also refuses data that fills only a part of the drawing.
bool Unpack(std::string_view packed, Bitmap& drawing) {
  auto* pixels = reinterpret_cast<char*>(drawing.Row(0));
  int bytes = int(drawing.Bytes());
  return LZ4_decompress_safe(packed.data(), pixels, int(packed.size()), bytes) == bytes;
}

void DeleteOldest(const std::string& folder) {
  struct File {
    fs::path path;
    fs::file_time_type time;
    uintmax_t size;
  };
  std::vector<File> files;
  uintmax_t bytes = 0;
  std::error_code error;
  for (const auto& entry : fs::directory_iterator(folder, error)) {
    files.push_back({entry.path(), entry.last_write_time(error), entry.file_size(error)});
    bytes += files.back().size;
  }
  // Goes down to half once the limit is passed: 70 MiB shrink to 32 or less, which leaves room for
  // new drawings before the next deletion.
  if (bytes <= kMostBytes) return;
  std::ranges::sort(files, {}, &File::time);
  for (const File& file : files) {
    if (bytes <= kMostBytes / 2) return;
    fs::remove(file.path, error);
    bytes -= file.size;
  }
}

}  // namespace

void Open(const std::string& folder) {
  Store& store = Kept();
  {
    std::lock_guard lock(store.lock);
    store.folder = folder;
  }
  if (!folder.empty()) store.writer.Run([folder] { DeleteOldest(folder); });
}

bool Has(const std::string& name) {
  std::string path = FileOf(name);
  std::error_code error;
  return !path.empty() && fs::exists(path, error);
}

std::shared_ptr<Bitmap> Find(const std::string& name) {
  std::string path = FileOf(name);
  auto content = path.empty() ? std::nullopt : files::Read(path);
  Header header;
  if (!content || content->size() < sizeof header) return nullptr;
  std::memcpy(&header, content->data(), sizeof header);
  std::string_view packed = std::string_view(*content).substr(sizeof header);
  auto isSide = [](int side) { return side > 0 && side <= kLargestSide; };
  // The sides are checked before a bitmap of that size is made, and the sum comes last because it
  // has to read all of the content.
  if (header.version != Header().version || !isSide(header.width) || !isSide(header.height) ||
      header.sum != SumOf(packed)) {
    return nullptr;
  }
  auto drawing = std::make_shared<Bitmap>(header.width, header.height);
  if (!Unpack(packed, *drawing)) return nullptr;
  // What is in use is young.
  std::error_code error;
  // DeleteOldest sorts by this time, so it goes by last use and not by when a drawing was made.
  // Has does not renew it.
  fs::last_write_time(path, fs::file_time_type::clock::now(), error);
  return drawing;
}

void Add(const std::string& name, std::shared_ptr<const Bitmap> drawing) {
  std::string path = FileOf(name);
  if (path.empty()) return;
  // The path is settled now, so a later Open does not redirect this drawing, and the shared
  // pointer keeps the pixels alive until they are written.
  Kept().writer.Run([path, drawing = std::move(drawing)] { Write(path, *drawing); });
}

void Finish() { Kept().writer.Wait(); }

}  // namespace engine::kept_drawings
