#pragma once

#include <optional>
#include <set>
#include <string>

#include "foundation/local_cipher.h"

namespace game {

// The copy of one document that is to be written.
struct ConfigFileInfo {
  std::string path;
  std::string config;  // JSON
};

// The phone's copies of the documents that the server replaces: one encrypted file for each.
class ConfigCache {
 public:
  ConfigCache();

  // The JSON of the copy that was written last; none when there is none that can be read.
  std::optional<std::string> Read(const std::string& name);
  void Write(const std::string& name, std::string json) const;
  // In the background, in the order of the calls.
  void WriteLater(const std::string& name, std::string json);

 private:
  static void FileWrite(const LocalCipher& cipher, const ConfigFileInfo& file);

  const std::string folder_;
  const LocalCipher cipher_;
  // What may still wait to be written.
  std::set<std::string> writing_;
};

}  // namespace game
