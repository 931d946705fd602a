#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/geometry.h"

namespace engine {

class Picture;

// A picture that graphics can show. Copies share it; none shows nothing.
class Sprite {
 public:
  Sprite() = default;
  explicit Sprite(std::shared_ptr<const Picture> picture) : picture_(std::move(picture)) {}

  explicit operator bool() const { return picture_ != nullptr; }
  bool operator==(const Sprite&) const = default;
  const Picture* Get() const { return picture_.get(); }
  Vec2 Size() const;  // in units

 private:
  std::shared_ptr<const Picture> picture_;
};

// A built-in picture by its resource path, "Sprites/ui/close"; none when it is missing or damaged.
Sprite FindSprite(std::string_view path);
// As layouts write it, without "Sprites/".
bool ReadValue(std::string_view text, Sprite& sprite);
// A picture file's content (SVG, PNG or JPEG); none when it can't be read.
Sprite DecodeSprite(std::string_view bytes);
// The same for what comes from other players and from servers: PNG or JPEG only.
Sprite DecodePhoto(std::string_view bytes);

}  // namespace engine
