/*
 * Loads the palette and the theme's XML and answers lookups by name. Both are read once, at the
 * first lookup that needs them, and stay for the life of the program. The palette has its own
 * store, so FindColor works without touching the XML. Text styles are copied into finished structs
 * while reading, whereas looks stay as nodes of the XML document.
 */
#include "engine/theme.h"

#include <fstream>
#include <map>

#include "engine/look.h"
#include "engine/resources.h"
#include "engine/values.h"
#include "engine/xml_source.h"

namespace engine::theme {
namespace {

using Colors = std::map<std::string, Color, std::less<>>;

// The palette has a colour a line: "gold #FFC83D".
Colors ReadPalette() {
  Colors colors;
  std::ifstream stream(resources::Folder() + "sprites/palette.txt");
  for (std::string name, value; stream >> name >> value;) ReadValue(value, colors[name]);
  return colors;
}

const Colors& Palette() {
  static const Colors colors = ReadPalette();
  return colors;
}

// Gives false for an unknown name as well as for a value that can't be read; ReadText reports both
// as a bad attribute.
bool SetText(TextStyle& style, std::string_view name, std::string_view value) {
  if (name == "font") return ReadValue(value, style.font);
  if (name == "weight") return ReadValue(value, style.weight);
  if (name == "size") return ReadValue(value, style.size);
  if (name == "color") {
    bool read = ReadValue(value, style.color);
    // A plain colour also replaces an inherited gradient. Attributes apply in the order written,
    // so a lowerColor has to come after color to last.
    style.lowerColor = style.color;
    return read;
  }
  if (name == "lowerColor") return ReadValue(value, style.lowerColor);
  if (name == "outline") return ReadValue(value, style.outline);
  if (name == "outlineColor") return ReadValue(value, style.outlineColor);
  if (name == "shadow") return ReadValue(value, style.shadow);
  if (name == "shadowColor") return ReadValue(value, style.shadowColor);
  if (name == "smallest") return ReadValue(value, style.smallest);
  if (name == "align") return ReadValue(value, style.align);
  // These two are handled by ReadText; accepting them here keeps them from counting as bad
  // attributes.
  return name == "name" || name == "like";
}

struct Theme {
  // Owns the document that the nodes in `looks` point into, so it must live as long as they do.
  XmlSource source = XmlSource::FromFile(resources::Folder() + "theme.xml");
  std::map<std::string, TextStyle, std::less<>> texts;
  std::map<std::string, pugi::xml_node, std::less<>> looks;

  Theme() {
    for (pugi::xml_node node : source.Root().children()) {
      std::string_view kind = node.name();
      std::string name = node.attribute("name").value();
      if (kind == "text") {
        // The entry appears only after its style is read, so `like` finds just what stands above.
        // A repeated name replaces the earlier style.
        texts[name] = ReadText(node, name);
      } else if (kind == "look") {
        looks[name] = node;
      } else if (node.type() == pugi::node_element) {
        source.Fail(node, "unknown element " + std::string(kind));
      }
    }
  }

  TextStyle ReadText(pugi::xml_node node, const std::string& name) {
    TextStyle style;
    if (std::string_view like = node.attribute("like").value(); !like.empty()) {
      auto base = texts.find(like);
      if (base == texts.end()) source.Fail(node, "no text style " + std::string(like) + " above");
      // Copies the whole base first; the attributes below then override single fields. With a base
      // of size 40 and weight 700, a style that sets only size 30 keeps 700.
      style = base->second;
    }
    style.name = name;
    for (pugi::xml_attribute attribute : node.attributes()) {
      if (!SetText(style, attribute.name(), attribute.value())) {
        source.Fail(node, std::string("bad attribute ") + attribute.name() + "=\"" +
                              attribute.value() + "\"");
      }
    }
    return style;
  }
};

const Theme& Read() {
  static const Theme theme;
  return theme;
}

}  // namespace

const TextStyle& Text(std::string_view name) {
  // Shared by the lookups that fail, so the reference given back stays valid.
  static const TextStyle plain;
  auto found = Read().texts.find(name);
  return found == Read().texts.end() ? plain : found->second;
}

bool HasText(std::string_view name) { return Read().texts.contains(name); }

bool FindColor(std::string_view name, Color& color) {
  auto found = Palette().find(name);
  if (found == Palette().end()) return false;
  color = found->second;
  return true;
}

const XmlSource& Source() { return Read().source; }

pugi::xml_node Look(std::string_view name) {
  auto found = Read().looks.find(name);
  // An empty node means that there is no such look.
  return found == Read().looks.end() ? pugi::xml_node() : found->second;
}

}  // namespace engine::theme
