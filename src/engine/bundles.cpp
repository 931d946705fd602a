/*
 * Gets the server's list of bundles, then single bundles, and keeps both on disk. Initialize has
 * to succeed first, since Get finds nothing in an empty list. A request goes from Get to Load,
 * which tries the disk, and from there to Download and Open if the disk has nothing that fits;
 * Deliver ends it and answers all who wait. Reading, hashing and unpacking of archives run on
 * worker_, with copies of the list entry and the folder.
 */
#include "engine/bundles.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <utility>

#include "engine/crypto.h"
#include "engine/files.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/world.h"

namespace engine {
namespace {

constexpr int kTries = 3;
constexpr float kSecondsToNextList = 5;
// 64 MiB. Get answers with none for a larger entry, before it asks the disk or the server.
constexpr size_t kLargestBundle = 64 << 20;
constexpr size_t kLargestManifest = 1 << 20;

std::string PlatformFolder() {
  switch (ThePhone().device->GetPlatform()) {
    case DeviceFacts::Platform::kAndroid:
      return "Android";
    case DeviceFacts::Platform::kIPhone:
      return "iOS";
    case DeviceFacts::Platform::kOther:
      break;
  }
  return "Desktop";
}

// The list of bundles has no other proof than the server's certificate.
bool IsTrusted(std::string_view address) {
  return address.starts_with("https://") || address.starts_with("http://localhost:") ||
         address.starts_with("http://127.0.0.1:");
}

// The size is compared first, so that an archive of the wrong length needs no hashing.
bool Fits(const std::string& archive, const BundleEntry& entry) {
  return archive.size() == entry.size && crypto::Sha256(archive) == entry.digest;
}

}  // namespace

Bundles::Bundles(Component& owner, const std::string& address) : owner_(owner) {
  std::string platform = PlatformFolder();
  address_ = address + (address.ends_with('/') ? "" : "/") + platform + "/";
  // The folder depends on the address with the platform in it, so two servers don't delete each
  // other's files in DeleteOld.
  folder_ = files::DataFolder() + "/download/bundles/" + crypto::Sha256(address_).substr(0, 16);
}

Bundles::~Bundles() { Forget(); }

void Bundles::Initialize(Answer<bool> done) {
  if (!IsTrusted(address_)) return done(false);
  // The list is the bundle that is named after the platform.
  std::string platform = PlatformFolder();
  ThePhone().http->Get(
      address_ + platform, {.bytes = kLargestManifest, .seconds = 15},
      {*this, [this, done](const HttpResponse& response) { UseManifest(response, done); }});
}

void Bundles::UseManifest(const HttpResponse& response, const Answer<bool>& done) {
  std::string file = folder_ + "/manifest";
  auto manifest = response.IsOk() ? ReadManifest(response.body) : std::nullopt;
  if (manifest) {
    // Only a list that could be read replaces the one on disk, so a bad answer can't spoil the
    // fallback.
    files::Write(file, response.body);
  } else {
    // "?" has no line end, so ReadManifest refuses it. An empty text would pass as a list without
    // bundles, and DeleteOld would then remove everything kept.
    manifest = ReadManifest(files::Read(file).value_or("?"));
  }
  if (manifest) {
    manifest_ = std::move(*manifest);
    DeleteOld();
    done(true);
  } else if (owner_) {
    // The first start may come before the network.
    owner_->After(kSecondsToNextList, [self = Ref<Bundles>(*this), done] {
      // The timer belongs to the owner and may fire after this object is gone.
      if (self) self->Initialize(done);
    });
  }
}

// Files are named by digest, so the old archive of a changed bundle is no longer in the list and
// goes. A folder that doesn't exist yet gives no files, as the error goes into the code instead of
// being thrown.
void Bundles::DeleteOld() {
  std::set<std::string> keep{"manifest"};
  for (const auto& [name, entry] : manifest_) keep.insert(entry.digest);
  worker_.Run([folder = folder_, keep] {
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(folder, error)) {
      if (!keep.contains(file.path().filename())) std::filesystem::remove(file.path(), error);
    }
  });
}

void Bundles::Get(const std::string& name, Got got) {
  auto entry = manifest_.find(name);
  if (entry == manifest_.end() || entry->second.size > kLargestBundle) return got(nullptr);
  if (auto loaded = loaded_[name].lock()) return got(loaded);
  auto [wanted, isNew] = wanted_.try_emplace(name);
  // The request is noted before Load starts, because Deliver looks for it there. Later requests
  // for the same name join it and start no second load.
  wanted->second.waiting.push_back(std::move(got));
  if (isNew) Load(name);
}

void Bundles::Load(const std::string& name) {
  Answer<std::shared_ptr<const Bundle>> done(
      *this, [this, name](const auto& bundle) { bundle ? Deliver(name, bundle) : Download(name); });
  worker_.Run([name, done, folder = folder_, entry = manifest_.at(name)] {
    auto archive = files::Read(folder + "/" + entry.digest);
    // A file that is missing, doesn't fit the list or can't be unpacked gives none here, and that
    // leads to Download.
    done(archive && Fits(*archive, entry) ? Bundle::Open(name, std::move(*archive)) : nullptr);
  });
}

void Bundles::Download(const std::string& name) {
  // A list that came meanwhile may no longer have it.
  auto entry = manifest_.find(name);
  if (entry == manifest_.end()) return Deliver(name, nullptr);
  ++wanted_[name].tries;
  ThePhone().http->Get(address_ + name, {.bytes = entry->second.size, .seconds = 120},
                       {*this, [this, name](const HttpResponse& response) {
                          if (response.IsOk()) return Open(name, response.body);
                          int tries = wanted_[name].tries;
                          // What the server refuses now it refuses later too.
                          bool refused = response.status >= 400 && response.status < 500;
                          // The first failure is followed by a wait of 1 second, the second by 2,
                          // and the third ends the request.
                          if (refused || tries >= kTries || !owner_) return Deliver(name, nullptr);
                          owner_->After(static_cast<float>(tries),
                                        [self = Ref<Bundles>(*this), name] {
                                          if (self) self->Download(name);
                                        });
                        }});
}

void Bundles::Open(const std::string& name, const std::string& archive) {
  auto found = manifest_.find(name);
  if (found == manifest_.end()) return Deliver(name, nullptr);
  Answer<std::shared_ptr<const Bundle>> done(
      *this, [this, name](const auto& bundle) { Deliver(name, bundle); });
  worker_.Run([name, done, archive, folder = folder_, entry = found->second] {
    if (!Fits(archive, entry)) return done(nullptr);
    // Written only after the check, under the name by which Load looks for it.
    files::Write(folder + "/" + entry.digest, archive);
    done(Bundle::Open(name, archive));
  });
}

void Bundles::Deliver(const std::string& name, std::shared_ptr<const Bundle> bundle) {
  loaded_[name] = bundle;
  // Taken out before the answers run: one of them may call Get for the same name, which would
  // otherwise add to the list being walked. After a failure the weak pointer is empty, so the next
  // Get starts anew with no tries counted. The name must be in wanted_.
  auto wanted = wanted_.extract(name);
  for (const Got& got : wanted.mapped().waiting) got(bundle);
}

}  // namespace engine
