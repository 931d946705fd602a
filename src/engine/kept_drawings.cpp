#include "engine/kept_drawings.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <vector>

#include "engine/files.h"
#include "engine/worker.h"

namespace engine::kept_drawings {
namespace {

namespace fs = std::filesystem;

constexpr uintmax_t kMostBytes = 256u << 20;
constexpr int kLargestSide = 8192;

// Stands before the pixels.
struct Header {
  uint32_t version = 1;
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

uint32_t SumOf(const Bitmap& bitmap) {
  uint32_t sum = 0;
  const uint32_t* pixels = bitmap.Row(0);
  for (size_t i = 0, count = bitmap.Bytes() / 4; i < count; ++i) sum += pixels[i] ^ uint32_t(i);
  return sum;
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

std::shared_ptr<Bitmap> Find(const std::string& name) {
  std::string path = FileOf(name);
  std::FILE* file = path.empty() ? nullptr : std::fopen(path.c_str(), "rb");
  if (!file) return nullptr;
  std::shared_ptr<Bitmap> drawing;
  Header header;
  auto isSide = [](int side) { return side > 0 && side <= kLargestSide; };
  if (std::fread(&header, sizeof header, 1, file) == 1 && header.version == Header().version &&
      isSide(header.width) && isSide(header.height)) {
    drawing = std::make_shared<Bitmap>(header.width, header.height);
    size_t read = std::fread(drawing->Row(0), 1, drawing->Bytes(), file);
    if (read != drawing->Bytes() || SumOf(*drawing) != header.sum) drawing = nullptr;
  }
  std::fclose(file);
  // What is in use is young.
  std::error_code error;
  fs::last_write_time(path, fs::file_time_type::clock::now(), error);
  return drawing;
}

void Add(const std::string& name, std::shared_ptr<const Bitmap> drawing) {
  std::string path = FileOf(name);
  if (path.empty()) return;
  Kept().writer.Run([path, drawing = std::move(drawing)] {
    Header header{.width = drawing->Width(), .height = drawing->Height(), .sum = SumOf(*drawing)};
    std::string content(reinterpret_cast<const char*>(&header), sizeof header);
    content.append(reinterpret_cast<const char*>(drawing->Row(0)), drawing->Bytes());
    files::Write(path, content);
  });
}

void Finish() { Kept().writer.Wait(); }

}  // namespace engine::kept_drawings
