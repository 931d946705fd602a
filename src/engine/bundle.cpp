/*
 * Opens an archive and hands out its files as text, pictures, sounds or templates. The unpacked
 * files are views into the bundle's own archive string. Lookups go through Find, and the typed
 * ones then through Shared, which makes a thing on the first request and keeps it under the full
 * path, so asking by path or by bare name gives the same one.
 */
#include "engine/bundle.h"

#include "engine/layout.h"
#include "engine/world.h"

namespace engine {
namespace {

// Finds the thing in the map, or makes it there.
template <class Thing, class Make>
Thing Shared(std::map<std::string, Thing, std::less<>>& known, const std::string& path, Make make) {
  auto [place, isNew] = known.try_emplace(path);
  if (isNew) place->second = make();
  return place->second;
}

}  // namespace

std::shared_ptr<const Bundle> Bundle::Open(std::string name, std::string archive) {
  // The archive moves into the bundle before it is unpacked, because the views in files_ must
  // point into archive_ and not into the parameter.
  std::shared_ptr<Bundle> bundle(new Bundle(std::move(name), std::move(archive)));
  auto files = UnpackBundle(bundle->archive_);
  if (!files) return nullptr;
  bundle->files_ = std::move(*files);
  return bundle;
}

BundleFiles::const_iterator Bundle::Find(std::string_view file) const {
  if (auto exact = files_.find(file); exact != files_.end()) return exact;
  for (auto at = files_.begin(); at != files_.end(); ++at) {
    std::string_view name = at->first;
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole name stays. When
    // several folders have the name, the first path in map order wins.
    name.remove_prefix(name.rfind('/') + 1);
    if (name == file || name.substr(0, name.rfind('.')) == file) return at;
  }
  return files_.end();
}

std::optional<std::string_view> Bundle::Read(std::string_view file) const {
  auto found = Find(file);
  if (found == files_.end()) return std::nullopt;
  return found->second;
}

Sprite Bundle::FindSprite(std::string_view file) const {
  auto found = Find(file);
  if (found == files_.end()) return {};
  return Shared(sprites_, found->first, [&] { return DecodeSprite(found->second); });
}

Sound Bundle::FindSound(std::string_view file) const {
  auto found = Find(file);
  if (found == files_.end()) return {};
  return Shared(sounds_, found->first, [&]() -> Sound {
    return std::make_shared<SoundData>(
        SoundData{found->first, std::string(found->second), nullptr});
  });
}

Template Bundle::FindTemplate(std::string_view file) const {
  auto found = Find(file);
  if (found == files_.end()) return {};
  return Shared(templates_, found->first, [&]() -> Template {
    try {
      return layout::Parse(found->second, name_ + "/" + found->first);
    } catch (const LayoutError& error) {
      World::Current()->ReportError("bundle", error.what());
      // The empty template stays in the map, so a broken layout is parsed and reported once per
      // bundle.
      return {};
    }
  });
}

}  // namespace engine
