#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

// The application's own files. Only this user can read what is written here.
namespace files {

// The folder for everything that the application keeps, without a slash at its end: PAWNHALL_DATA,
// or pawnhall below XDG_DATA_HOME or ~/.local/share.
std::string DataFolder();

// None when there is no such file or it can't be read.
std::optional<std::string> Read(const std::string& path);
// Replaces the file as a whole: after a crash there is the old one or the new one. Makes missing
// folders. False when it could not be written; the old file then stays.
bool Write(const std::string& path, std::string_view content);

struct FolderInUse : std::runtime_error {
  using runtime_error::runtime_error;
};

// Keeps others out of a folder as long as this lives; makes it if need be. Throws FolderInUse when
// somebody else has it.
class FolderLock {
 public:
  explicit FolderLock(const std::string& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  const int file_;
};

}  // namespace files

}  // namespace engine
