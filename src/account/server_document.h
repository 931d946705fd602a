#pragma once

#include <string>

#include "account/config_cache.h"
#include "account/config_manager.h"
#include "account/whole_document.h"
#include "engine/resources.h"
#include "foundation/yr_player_prefs.h"
#include "wire/json.h"

namespace game {

enum class DocumentWriting { kLater, kAtOnce };

// A document that the server replaces: the copy in memory, then the one on the phone, then the one
// that the game brings along.
template <class T>
class ServerDocument {
 public:
  // `file` is its name in the cache. `builtIn` is none when the game brings no copy along.
  ServerDocument(ConfigCache& cache, wire::ConfigType type, const char* file, const char* builtIn,
                 DocumentWriting writing = DocumentWriting::kLater)
      : cache_(cache),
        versionKey_(ConfigManager::GetConfVersionKey(type)),
        file_(file),
        builtIn_(builtIn),
        writing_(writing) {}

  // Null when there is no copy anywhere.
  T* Find() {
    if (held_ || sought_) return held_.get();
    sought_ = true;
    held_ = Parse(cache_.Read(file_));
    CorrectVersion();
    if (!held_ && builtIn_) held_ = Parse(resources::Read("Config/" + std::string(builtIn_)));
    return held_.get();
  }
  // An empty one when there is no copy anywhere.
  T& Get() {
    Find();
    return held_.Make();
  }
  bool IsInMemory() const { return !held_.IsNull(); }

  // False when there is nothing to keep: the next look finds what the phone has.
  bool Update(wire::Box<T> document) {
    Forget();
    if (!IsWhole(document)) return false;
    held_ = std::move(document);
    YRPlayerPrefs::SetInt(versionKey_, held_->version);
    if (writing_ == DocumentWriting::kLater) {
      cache_.WriteLater(file_, wire::ToJson(*held_));
    } else {
      cache_.Write(file_, wire::ToJson(*held_));
    }
    return true;
  }
  void Forget() {
    held_ = nullptr;
    sought_ = false;
  }

 private:
  static wire::Box<T> Parse(const std::optional<std::string>& json) {
    wire::Box<T> document = T();
    if (!json || !wire::FromJson(*json, *document) || !IsWhole(document)) return nullptr;
    return document;
  }
  static bool IsWhole(wire::Box<T>& document) {
    if (!document) return false;
    FillGaps(*document);
    return HasContent(*document);
  }

  // The copy on the phone can be damaged, or older than its version says, which may be written
  // first. The next login then has to ask for the document again.
  void CorrectVersion() const {
    int32_t version = held_ ? held_->version : 0;
    if (YRPlayerPrefs::GetInt(versionKey_) > version) YRPlayerPrefs::SetInt(versionKey_, version);
  }

  ConfigCache& cache_;
  const char* const versionKey_;
  const char* const file_;
  const char* const builtIn_;
  const DocumentWriting writing_;
  wire::Box<T> held_;
  bool sought_ = false;  // there is no more than what is held
};

}  // namespace game
