#pragma once

#include <string>

namespace tests {

// An empty data folder for as long as this lives; Harness has one. Put one around several of them
// to start the game again on the same files.
class TemporaryData {
 public:
  TemporaryData();
  ~TemporaryData();
  TemporaryData(const TemporaryData&) = delete;
  TemporaryData& operator=(const TemporaryData&) = delete;

  static const std::string& Folder();

 private:
  const bool outermost_;
};

}  // namespace tests
