/*
 * Makes a fresh folder under the system's temporary directory and names it in PAWNHALL_DATA;
 * objects created while it exists share it, and the one that made it removes it.
 */
#include "tests/support/temporary_data.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace tests {
namespace {

std::string folder;

}  // namespace

TemporaryData::TemporaryData() : outermost_(folder.empty()) {
  if (!outermost_) return;
  std::string made = (std::filesystem::temp_directory_path() / "pawnhall-XXXXXX").string();
  if (!mkdtemp(made.data())) throw std::runtime_error("can't make " + made);
  folder = made;
  setenv("PAWNHALL_DATA", folder.c_str(), 1);
}

TemporaryData::~TemporaryData() {
  if (!outermost_) return;
  std::error_code error;
  // With an error code a failed removal doesn't throw out of the destructor.
  std::filesystem::remove_all(folder, error);
  folder.clear();
  unsetenv("PAWNHALL_DATA");
}

const std::string& TemporaryData::Folder() { return folder; }

}  // namespace tests
