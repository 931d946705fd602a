#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

// The player's settings and small state: a table from key to value that lives in memory and in one
// encrypted file. The keys stand in "foundation/prefs.h".
//
//   YRPlayerPrefs::SetBool(Prefs::Sound, false);
//
// What has changed is written within a frame, or at once while the game is away. Call Flush only
// where a setting must be safe before something outside happens, such as a message to the server
// that costs the player coins: the game can be killed in between.
//
// A getter returns the default for a missing key and for a value of another kind. GetString turns
// every value into text.
class YRPlayerPrefs {
 public:
  using Key = std::string_view;

  static bool HasKey(Key key);

  static std::string GetString(Key key, std::string_view defaultValue = {});
  static int32_t GetInt(Key key, int32_t defaultValue = 0);
  static int64_t GetLong(Key key, int64_t defaultValue = 0);
  static float GetFloat(Key key, float defaultValue = 0);
  static bool GetBool(Key key, bool defaultValue = false);
  // When something was done last, as a Unix time; 0 for never. What lies ahead was written while
  // the phone's clock was wrong, and would hold up what is done every day.
  static int64_t GetPastTime(Key key);

  static void SetString(Key key, std::string_view value);
  static void SetInt(Key key, int32_t value);
  static void SetLong(Key key, int64_t value);
  static void SetFloat(Key key, float value);
  static void SetBool(Key key, bool value);

  static void DeleteKey(Key key);

  // Writes the file if anything changed. What can't be written is tried again with the next change,
  // and when the game goes away or comes back.
  static void Flush();

  // Whether the settings came from the encrypted file.
  static bool WasReadPlayerPrefsFileEncrypted();
};

}  // namespace game
