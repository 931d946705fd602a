/*
 * Parses XML with pugixml and reports mistakes as a LayoutError with file and line, which it finds
 * by counting line breaks in the kept text.
 */
#include "engine/xml_source.h"

#include <algorithm>

#include "engine/files.h"
#include "engine/layout.h"

namespace engine {

XmlSource::XmlSource(std::string file, std::string text)
    : file_(std::move(file)), text_(std::move(text)) {
  auto result = document_.load_buffer(text_.data(), text_.size());
  if (!result) throw LayoutError(file_, LineAt(result.offset), result.description());
}

XmlSource XmlSource::FromFile(const std::string& file) {
  auto text = files::Read(file);
  if (!text) throw LayoutError(file, 0, "can't be read");
  return XmlSource(file, std::move(*text));
}

void XmlSource::Fail(pugi::xml_node node, const std::string& what) const {
  throw LayoutError(file_, LineOf(node), what);
}

int XmlSource::LineAt(ptrdiff_t offset) const {
  auto end = text_.begin() + std::clamp<ptrdiff_t>(offset, 0, std::ssize(text_));
  return 1 + int(std::count(text_.begin(), end, '\n'));
}

}  // namespace engine
