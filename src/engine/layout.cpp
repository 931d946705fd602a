/*
 * Turns layout XML into templates, each named after its file. Load keeps what it has read, while
 * Parse and Check read anew at each call.
 */
#include "engine/layout.h"

#include <map>

#include "engine/layout_reader.h"

namespace engine::layout {

namespace {

bool checksAlways = false;

Template Read(const XmlSource& source, bool wantResources) {
  const std::string& file = source.File();
  // "Rows/FriendRow.xml" gives "FriendRow". Without a slash, npos + 1 wraps to 0 and the name
  // starts at the front.
  size_t start = file.rfind('/') + 1;
  std::string name = file.substr(start, file.rfind('.') - start);
  return Template(std::move(name), LayoutReader(wantResources || checksAlways).Read(source));
}

}  // namespace

Template Load(const std::string& file) {
  static std::map<std::string, Template> known;
  auto found = known.find(file);
  if (found == known.end()) {
    found = known.emplace(file, Read(XmlSource::FromFile(file), false)).first;
  }
  return found->second;
}

Template Parse(std::string_view xml, const std::string& file) {
  return Read(XmlSource(file, std::string(xml)), false);
}

void Check(const std::string& file) { Read(XmlSource::FromFile(file), true); }

// Templates that Load already keeps are not read again, so this has to come before them.
void CheckAlways() { checksAlways = true; }

}  // namespace engine::layout
