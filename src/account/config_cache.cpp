/*
 * Keeps encrypted copies of named documents in one folder of the phone, written at once or by a
 * background worker. Names handed to the worker stay in writing_, which makes Read wait before it
 * opens such a file.
 */
#include "account/config_cache.h"

#include "engine/files.h"
#include "engine/phone.h"
#include "engine/worker.h"
#include "engine/world.h"

namespace game {
namespace {

Worker& FileWorker() { return *ThePhone().fileWorker; }

}  // namespace

ConfigCache::ConfigCache()
    : folder_(files::DataFolder() + "/download/config/"), cipher_("config") {}

std::optional<std::string> ConfigCache::Read(const std::string& name) {
  if (writing_.contains(name)) {
    FileWorker().Wait();
    // The whole set goes, which relies on Wait finishing the other writes as well.
    writing_.clear();
  }
  std::optional<std::string> sealed = files::Read(folder_ + name);
  return sealed ? cipher_.Decrypt(*sealed) : std::nullopt;
}

void ConfigCache::Write(const std::string& name, std::string json) const {
  FileWrite(cipher_, {folder_ + name, std::move(json)});
}

void ConfigCache::WriteLater(const std::string& name, std::string json) {
  writing_.insert(name);
  // The work may outlive the cache, so it takes all that it needs along.
  FileWorker().Run([cipher = cipher_, file = ConfigFileInfo{folder_ + name, std::move(json)}] {
    FileWrite(cipher, file);
  });
}

void ConfigCache::FileWrite(const LocalCipher& cipher, const ConfigFileInfo& file) {
  // If the encryption fails, nothing is written and an older file stays.
  if (auto sealed = cipher.Encrypt(file.config)) files::Write(file.path, *sealed);
}

}  // namespace game
