#include "engine/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace engine::files {
namespace {

std::string Environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// Like mkdir -p, for this user alone.
bool MakeFolder(const std::filesystem::path& folder) {
  std::error_code error;
  if (folder.empty() || std::filesystem::is_directory(folder, error)) return true;
  return MakeFolder(folder.parent_path()) &&
         (mkdir(folder.c_str(), 0700) == 0 || std::filesystem::is_directory(folder, error));
}

bool WriteAll(int file, std::string_view content) {
  while (!content.empty()) {
    ssize_t written = write(file, content.data(), content.size());
    if (written < 0) {
      if (errno == EINTR) continue;
      return false;
    }
    content.remove_prefix(static_cast<size_t>(written));
  }
  return fsync(file) == 0;
}

// Opens the file that becomes the new one. Whoever has it locked is its only writer; one that a
// killed run left behind is used again. Below 0 when it can't be had.
int OpenDraft(const std::string& path) {
  while (true) {
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600);
    if (file < 0) return file;
    while (flock(file, LOCK_EX) != 0 && errno == EINTR) {
    }
    // Meanwhile its writer may have put it in its place.
    struct stat ours, there;
    if (fstat(file, &ours) == 0 && stat(path.c_str(), &there) == 0 && ours.st_ino == there.st_ino) {
      return file;
    }
    close(file);
  }
}

}  // namespace

std::string DataFolder() {
  if (std::string given = Environment("PAWNHALL_DATA"); !given.empty()) return given;
  std::string data = Environment("XDG_DATA_HOME");
  if (data.empty()) data = Environment("HOME") + "/.local/share";
  return data + "/pawnhall";
}

std::optional<std::string> Read(const std::string& path) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(path, error)) return std::nullopt;
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  std::string content(size_t(std::max<std::streamoff>(0, file.tellg())), '\0');
  file.seekg(0);
  if (!file.read(content.data(), std::streamsize(content.size()))) return std::nullopt;
  return content;
}

bool Write(const std::string& path, std::string_view content) {
  if (!MakeFolder(std::filesystem::path(path).parent_path())) return false;
  std::string draft = path + ".new";
  int file = OpenDraft(draft);
  if (file < 0) return false;
  bool written = ftruncate(file, 0) == 0 && WriteAll(file, content) &&
                 std::rename(draft.c_str(), path.c_str()) == 0;
  if (!written) unlink(draft.c_str());
  close(file);
  return written;
}

FolderLock::FolderLock(const std::string& folder)
    : file_(MakeFolder(folder)
                ? open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600)
                : -1) {
  // Where nothing can be written, nobody is in the way.
  if (file_ < 0 || flock(file_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  close(file_);
  throw FolderInUse(folder + " is in use");
}

FolderLock::~FolderLock() {
  if (file_ >= 0) close(file_);
}

}  // namespace engine::files
