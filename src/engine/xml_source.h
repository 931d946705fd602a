#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace engine {

// An XML text that stays in memory, so that mistakes in it can be told with their line.
class XmlSource {
 public:
  // Throws LayoutError.
  XmlSource(std::string file, std::string text);
  static XmlSource FromFile(const std::string& file);

  pugi::xml_node Root() const { return document_.document_element(); }
  const std::string& File() const { return file_; }
  int LineOf(pugi::xml_node node) const { return LineAt(node.offset_debug()); }
  [[noreturn]] void Fail(pugi::xml_node node, const std::string& what) const;

 private:
  int LineAt(ptrdiff_t offset) const;
  std::string file_;
  std::string text_;
  pugi::xml_document document_;
};

}  // namespace engine
