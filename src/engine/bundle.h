#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/bundle_archive.h"
#include "engine/sound.h"
#include "engine/sprite.h"
#include "engine/template.h"

namespace engine {

// A downloaded archive of layouts, pictures, sounds and texts. It stays loaded while somebody holds
// it; pictures, sounds and templates taken from it may outlive it.
//
// A file is asked for by its whole path ("Assets/CryptoKeys/public.txt") or by its name alone, with
// or without the ending ("KTMLobbyIcon").
class Bundle {
 public:
  // None when the archive is damaged.
  static std::shared_ptr<const Bundle> Open(std::string name, std::string archive);

  const std::string& Name() const { return name_; }
  std::optional<std::string_view> Read(std::string_view file) const;
  Sprite FindSprite(std::string_view file) const;
  Sound FindSound(std::string_view file) const;
  // A broken layout is reported to the world. It can name only the components that the program
  // has.
  Template FindTemplate(std::string_view file) const;

 private:
  Bundle(std::string name, std::string archive)
      : name_(std::move(name)), archive_(std::move(archive)) {}
  BundleFiles::const_iterator Find(std::string_view file) const;

  const std::string name_;
  const std::string archive_;
  BundleFiles files_;
  // What was taken from it, so that all who ask share it.
  mutable std::map<std::string, Sprite, std::less<>> sprites_;
  mutable std::map<std::string, Sound, std::less<>> sounds_;
  mutable std::map<std::string, Template, std::less<>> templates_;
};

}  // namespace engine
