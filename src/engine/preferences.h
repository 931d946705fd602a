#pragma once

#include <map>
#include <string>
#include <string_view>

namespace engine {

// A few small values that the engine keeps for the game from one run to the next. Every change is
// saved at once.
class Preferences {
 public:
  // Reads the file at the first use.
  explicit Preferences(std::string file) : file_(std::move(file)) {}

  // The default also where the value is of another kind.
  int GetInt(const std::string& key, int otherwise = 0);
  std::string GetString(const std::string& key, const std::string& otherwise = {});
  void SetInt(const std::string& key, int value);
  void SetString(const std::string& key, const std::string& value);
  void Delete(const std::string& key);

 private:
  void Load();
  void Set(const std::string& key, std::string value);
  void Save();

  const std::string file_;
  bool loaded_ = false;
  // A value begins with its kind, "i" or "s".
  std::map<std::string, std::string> values_;
};

}  // namespace engine
