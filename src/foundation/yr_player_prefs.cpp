#include "foundation/yr_player_prefs.h"

#include <cstdio>
#include <memory>
#include <optional>
#include <utility>

#include "engine/files.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/world.h"
#include "foundation/local_cipher.h"
#include "foundation/prefs_text.h"
#include "foundation/yr_time.h"

namespace game {

using namespace engine;

namespace {

// The settings of one run.
class Store : public Target {
 public:
  Store() {
    // A crash between the two steps of a write leaves only the older file, and a damaged file is
    // as good as none.
    bool encrypted = ReadEncrypted(secureFile_) || ReadEncrypted(olderFile_);
    wasEncrypted = encrypted || files::Read(secureFile_);
    if (!wasEncrypted) table = prefs_text::Read(files::Read(plainFile_).value_or(""));
    World::Current()->paused.Listen(*this, [this](bool isAway) {
      isAway_ = isAway;
      Flush();
    });
  }

  void Flush() {
    if (!changed_) return;
    std::string text = prefs_text::Write(table);
    changed_ = !WriteEncrypted(text);
    // The next start may know neither these nor a new player.
    World* world = World::Current();
    if (changed_ && world && !std::exchange(hasToldOfLoss_, true)) {
      world->ReportError("settings", secureFile_ + " can't be written: this run may be forgotten");
    }
  }

  template <class T>
  T Get(std::string_view key, T otherwise) const {
    auto found = table.find(key);
    const T* value = found == table.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
  }

  template <class T>
  void Set(std::string_view key, T value) {
    auto [entry, isNew] = table.try_emplace(std::string(key), value);
    if (!isNew && entry->second == prefs_text::Value(value)) return;
    entry->second = std::move(value);
    OnChange();
  }

  void Delete(std::string_view key) {
    auto found = table.find(key);
    if (found != table.end()) table.erase(found);
    OnChange();
  }

  prefs_text::Table table;
  bool wasEncrypted = false;

 private:
  void OnChange() {
    changed_ = true;
    // No frame follows, and others may still hear that the game goes.
    if (isAway_) return Flush();
    if (std::exchange(isWriteDue_, true)) return;
    World::Current()->Post([this] {
      isWriteDue_ = false;
      Flush();
    });
  }

  bool ReadEncrypted(const std::string& file) {
    std::optional<std::string> sealed = files::Read(file);
    std::optional<std::string> text = sealed ? cipher_.Decrypt(*sealed) : std::nullopt;
    if (text) table = prefs_text::Read(*text);
    // The wrong key can look right by chance, but then no entry does. An empty file is one that was
    // cut off, as long as there is an older one.
    bool sound = text && !table.empty();
    if (sealed && !sealed->empty() && !sound) {
      World::Current()->ReportError("settings", file + " can't be read");
    }
    if (file == secureFile_) secureFileIsSound_ = sound;
    return sound;
  }

  bool WriteEncrypted(const std::string& text) {
    // The key is made of the identifier.
    World* world = World::Current();
    if (world && !world->phone->device->KeepsIdentifier()) return false;
    std::optional<std::string> sealed = cipher_.Encrypt(text);
    if (!sealed) return false;
    // A damaged file never takes the place of a sound one.
    if (secureFileIsSound_) std::rename(secureFile_.c_str(), olderFile_.c_str());
    secureFileIsSound_ = files::Write(secureFile_, *sealed);
    if (secureFileIsSound_ && text.empty()) std::remove(olderFile_.c_str());
    return secureFileIsSound_;
  }

  const std::string plainFile_ = files::DataFolder() + "/YRPlayerPrefs.txt";
  const std::string secureFile_ = files::DataFolder() + "/AdvancedYRPlayerPrefs.txt";
  const std::string olderFile_ = secureFile_ + ".old";
  const LocalCipher cipher_{"settings"};
  bool secureFileIsSound_ = false;
  bool changed_ = false;
  bool isWriteDue_ = false;
  bool isAway_ = false;
  bool hasToldOfLoss_ = false;
};

// Read at the first use in each run.
Store& Current() {
  static std::unique_ptr<Store> store;
  static int run = 0;
  World* world = World::Current();
  if (!store || (world && world->Id() != run)) {
    store = std::make_unique<Store>();
    run = world->Id();
  }
  return *store;
}

}  // namespace

bool YRPlayerPrefs::HasKey(Key key) { return Current().table.contains(key); }

std::string YRPlayerPrefs::GetString(Key key, std::string_view defaultValue) {
  auto found = Current().table.find(key);
  return found == Current().table.end() ? std::string(defaultValue)
                                        : prefs_text::ToText(found->second);
}
int32_t YRPlayerPrefs::GetInt(Key key, int32_t defaultValue) {
  return Current().Get(key, defaultValue);
}
int64_t YRPlayerPrefs::GetLong(Key key, int64_t defaultValue) {
  return Current().Get(key, defaultValue);
}
float YRPlayerPrefs::GetFloat(Key key, float defaultValue) {
  return Current().Get(key, defaultValue);
}
bool YRPlayerPrefs::GetBool(Key key, bool defaultValue) { return Current().Get(key, defaultValue); }
int64_t YRPlayerPrefs::GetPastTime(Key key) {
  int64_t time = GetLong(key);
  return time <= YRTime::UnixTimeNow() ? time : 0;
}

void YRPlayerPrefs::SetString(Key key, std::string_view value) {
  if (HasKey(key) && GetString(key) == value) return;
  Current().Set(key, std::string(value));
}
void YRPlayerPrefs::SetInt(Key key, int32_t value) { Current().Set(key, value); }
void YRPlayerPrefs::SetLong(Key key, int64_t value) { Current().Set(key, value); }
void YRPlayerPrefs::SetFloat(Key key, float value) { Current().Set(key, value); }
void YRPlayerPrefs::SetBool(Key key, bool value) { Current().Set(key, value); }

void YRPlayerPrefs::DeleteKey(Key key) { Current().Delete(key); }

void YRPlayerPrefs::Flush() { Current().Flush(); }

bool YRPlayerPrefs::WasReadPlayerPrefsFileEncrypted() { return Current().wasEncrypted; }

}  // namespace game
