/*
 * Finds pictures by resource path, decodes them with the borders listed for their folder, and
 * shares the result among all who ask for the same path. Pictures handed over as bytes are decoded
 * without borders and aren't remembered.
 */
#include "engine/sprite.h"

#include <fstream>
#include <map>

#include "engine/picture.h"
#include "engine/resources.h"

namespace engine {
namespace {

// How pictures stretch, one a line: "panel 32 32 32 32" is left, top, right and bottom. The file
// stands beside the pictures.
using BorderTable = std::map<std::string, Picture::Borders, std::less<>>;

BorderTable ReadBorders(const std::string& folder) {
  BorderTable table;
  std::ifstream file(folder + "borders.txt");
  Picture::Borders row;
  // Reading ends at the first row that doesn't parse, so the rows after it are lost too. Of two
  // rows with one name, the later counts.
  for (std::string name; file >> name >> row.left >> row.top >> row.right >> row.bottom;) {
    table[name] = row;
  }
  return table;
}

Picture::Borders FindBorders(const std::string& file) {
  static std::map<std::string, BorderTable> tables;
  // For "a/ui/close.png" the folder is "a/ui/" and the row is "close". Without a slash, rfind
  // gives npos, and adding 1 wraps it to 0: the folder is then empty.
  size_t slash = file.rfind('/') + 1;
  std::string folder = file.substr(0, slash);
  auto [table, isNew] = tables.try_emplace(folder);
  // A folder without a table gets an empty one, so it is looked at once only.
  if (isNew) table->second = ReadBorders(folder);
  auto row = table->second.find(file.substr(slash, file.rfind('.') - slash));
  return row == table->second.end() ? Picture::Borders() : row->second;
}

Sprite LoadSprite(std::string_view path) {
  auto bytes = resources::Read(path);
  if (!bytes) return {};
  return Sprite(DecodePicture(*bytes, FindBorders(resources::FindFile(path))));
}

}  // namespace

Vec2 Sprite::Size() const { return picture_ ? picture_->Size() : Vec2(); }

Sprite FindSprite(std::string_view path) {
  // What is missing is remembered too.
  static std::map<std::string, Sprite, std::less<>> known;
  auto found = known.find(path);
  if (found == known.end()) found = known.emplace(path, LoadSprite(path)).first;
  return found->second;
}

bool ReadValue(std::string_view text, Sprite& sprite) {
  sprite = text.empty() ? Sprite() : FindSprite("Sprites/" + std::string(text));
  return true;
}

Sprite DecodeSprite(std::string_view bytes) { return Sprite(DecodePicture(bytes, {})); }

Sprite DecodePhoto(std::string_view bytes) {
  // The content is checked before any decoding, since DecodeSprite would also take SVG.
  return IsPhoto(bytes) ? DecodeSprite(bytes) : Sprite();
}

}  // namespace engine
