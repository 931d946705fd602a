#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/phone/answer.h"
#include "engine/phone/service.h"

namespace engine {

// What a link carries: "PY" is the game's payload, "~id" the link's own id.
using LinkData = std::map<std::string, std::string>;

// A link that opened the application.
struct OpenedLink {
  std::string error;
  std::optional<LinkData> data;
};

struct ShortUrl {
  std::string url;
  // Set, even to an empty text, when there is no link.
  std::optional<std::string> error;
};

// Links that carry data to the phone that opens them.
class DeepLinks : public Service {
 public:
  Signal<const OpenedLink&> opened;

  // From here on links are reported, first the one that started the application.
  virtual void Initialize() = 0;
  virtual void MakeShortUrl(const LinkData& data, Answer<ShortUrl> made) = 0;
};

}  // namespace engine
