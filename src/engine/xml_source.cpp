#include "engine/xml_source.h"

#include <algorithm>

#include "engine/files.h"
#include "engine/layout.h"

namespace engine {

XmlSource::XmlSource(std::string file, std::string text)
    : file_(std::move(file)), text_(std::move(text)) {
  auto result = document_.load_buffer(text_.data(), text_.size());
  if (!result) FailAt(result.offset, result.description());
}

XmlSource XmlSource::FromFile(const std::string& file) {
  auto text = files::Read(file);
  if (!text) throw LayoutError(file, 0, "can't be read");
  return XmlSource(file, std::move(*text));
}

void XmlSource::Fail(pugi::xml_node node, const std::string& what) const {
  FailAt(node.offset_debug(), what);
}

void XmlSource::FailAt(ptrdiff_t offset, const std::string& what) const {
  size_t length = std::min(static_cast<size_t>(std::max<ptrdiff_t>(offset, 0)), text_.size());
  auto line = 1 + std::count(text_.begin(), text_.begin() + length, '\n');
  throw LayoutError(file_, static_cast<int>(line), what);
}

}  // namespace engine
