/*
 * Looks a picture up in memory, then on disk, and returns none when it has to be downloaded. Fetch
 * gathers the faces that wait for one key behind a single request, and OnFetched writes the file
 * and tells them. Only Find fills the memory, so a downloaded picture gets there at its next
 * lookup.
 */
#include "social/picture_store.h"

#include <filesystem>

#include "engine/crypto.h"
#include "engine/files.h"
#include "engine/phone.h"
#include "engine/phone/http.h"
#include "foundation/singleton_steps.h"
#include "social/avatar_picture.h"

namespace game {

template class Singleton<PictureStore>;

namespace {

const Components<PictureStore> components;

constexpr size_t kMostDownloads = 20;
constexpr size_t kMostKept = 200;
constexpr Http::Limits kLimits{.bytes = 5 << 20};

// A key may be an address, whose slashes can't stand in a file name; its hash can.
std::string FileOf(const std::string& key) {
  return files::DataFolder() + "/download/pics/" + crypto::Md5(key);
}

}  // namespace

Sprite PictureStore::Find(const std::string& key) {
  auto found = kept_.find(key);
  if (found != kept_.end()) return found->second;
  auto bytes = files::Read(FileOf(key));
  if (!bytes) return {};
  Sprite picture = DecodePhoto(*bytes);
  if (!picture) {
    // A broken file has to go, or each later lookup would read it again in vain.
    Forget(key);
    return {};
  }
  // At the limit the memory is emptied as a whole; the files stay.
  if (kept_.size() >= kMostKept) kept_.clear();
  return kept_[key] = picture;
}

void PictureStore::Fetch(const std::string& key, const std::string& address, AvatarPicture& face) {
  auto running = waiting_.find(key);
  if (running != waiting_.end()) return running->second.push_back(face);
  if (waiting_.size() >= kMostDownloads) return;
  waiting_[key].push_back(face);
  ThePhone().http->Get(address, kLimits, {*this, [this, key](const HttpResponse& answer) {
                                            OnFetched(key, answer);
                                          }});
}

void PictureStore::OnFetched(const std::string& key, const HttpResponse& answer) {
  Sprite picture = answer.IsOk() ? DecodePhoto(answer.body) : Sprite();
  if (picture) files::Write(FileOf(key), answer.body);
  // Taken out before the faces hear of it, so that a face which calls Fetch again starts a new
  // request instead of joining the finished one.
  auto faces = std::move(waiting_[key]);
  waiting_.erase(key);
  for (auto& face : faces) {
    if (face) face->OnFetched(key, picture);
  }
}

void PictureStore::Forget(const std::string& key) {
  kept_.erase(key);
  std::error_code ignored;
  std::filesystem::remove(FileOf(key), ignored);
}

}  // namespace game
