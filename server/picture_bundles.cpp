/*
 * Reads the drawings below the sprites folder and packs them into one archive for each bundle
 * name. PictureBundles packs some folders whole, picks chests and islands by name, and lets
 * AddDice compose the faces of the dice. Drawings travel as SVG text, keyed by file name without
 * extension, until Pack adds the extension. Dice are edited as plain text, so that code depends on
 * how the drawings are written. A picture that can't be read becomes an empty text, not an error.
 */
#include "server/picture_bundles.h"

#include <array>
#include <filesystem>
#include <map>
#include <string>

#include "engine/bundle_archive.h"
#include "engine/files.h"
#include "engine/resources.h"

namespace server {
namespace {

namespace fs = std::filesystem;

using Pictures = std::map<std::string, std::string>;
using Archives = std::map<std::string, std::string>;

fs::path Sprites() { return engine::resources::Folder() + "sprites"; }

std::string Read(const std::string& picture) {
  return engine::files::Read(Sprites() / (picture + ".svg")).value_or("");
}

// Some special dice come with an object that moves.
std::string AnimationOf(const std::string& die) {
  fs::path file = engine::resources::Folder() + "screens/Dice/Special/" + die + "_anim.xml";
  return engine::files::Read(file).value_or("");
}

// The files passed in keep their names; only pictures get ".svg" added.
std::string Pack(const Pictures& pictures, engine::BundleFiles files = {}) {
  for (const auto& [file, content] : pictures) files[file + ".svg"] = content;
  return engine::PackBundle(files);
}

Pictures Folder(const std::string& folder) {
  Pictures pictures;
  std::error_code error;
  // With the error code, a folder that can't be opened yields no pictures instead of an exception.
  for (const auto& file : fs::directory_iterator(Sprites() / folder, error)) {
    std::string name = file.path().stem().string();
    if (file.path().extension() == ".svg") pictures[name] = Read(folder + "/" + name);
  }
  return pictures;
}

// --- Dice ---

// What lies between the outermost tags of a drawing.
std::string Inside(const std::string& svg) {
  // Looks for the tag first, so that a '>' of an XML declaration before it doesn't count. An empty
  // text stays empty: npos + 1 wraps around to 0.
  size_t start = svg.find('>', svg.find("<svg")) + 1;
  return svg.substr(start, svg.rfind("</svg>") - start);
}

void Replace(std::string& text, std::string_view from, std::string_view to) {
  // The search goes on behind the inserted text. Dye needs this, as it replaces the pips' tag with
  // a text that contains the same tag, which would otherwise never end.
  for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) {
    text.replace(at, from.size(), to);
  }
}

// The colours of a die's body, from light to dark, as its drawing names them.
std::array<std::string, 3> ColorsOf(const std::string& body) {
  std::array<std::string, 3> colors;
  size_t at = 0;
  for (std::string& color : colors) {
    at = body.find("color=\"#", at);
    // Without another such colour, the first fill of the drawing stands in, so a body in one plain
    // colour gives it three times. A body must have one or the other, or substr throws.
    if (at == body.npos) at = body.find("fill=\"#");
    at = body.find('#', at);
    // The '#' and six digits; a short form such as #FFF doesn't fit.
    color = body.substr(at, 7);
  }
  return colors;
}

// The emblem on a die's body, for a side that is 100 wide.
std::string EmblemOf(const std::string& body) {
  size_t start = body.find("<g id=\"emblem\"");
  if (start == body.npos) return {};
  // The end is the last closing group tag of the whole body, so the emblem must be the last group
  // in the drawing.
  start = body.find('>', start) + 1;
  // Transforms apply from right to left: the point (64, 60) of the emblem moves to the origin, is
  // scaled there and lands on (50, 50), the middle of the side.
  return "<g opacity=\".45\" transform=\"translate(50 50) scale(1.1) translate(-64 -60)\">" +
         body.substr(start, body.rfind("</g>") - start) + "</g>";
}

// The white die's picture as another looks: its emblem under the pips, and its colours.
std::string Dye(std::string rolling, const std::string& body) {
  const auto colors = ColorsOf(body);
  std::string pips = "<g fill=\"#4A2C7F\">";
  // This must come before the pips are recoloured, since it finds them by their old fill. They
  // then become "white" by word, which the replacement of #FFF below leaves alone.
  Replace(rolling, pips, EmblemOf(body) + pips);
  Replace(rolling, "fill=\"#4A2C7F\"", "fill=\"white\" stroke=\"#2B1B4E\" stroke-width=\"3\"");
  Replace(rolling, "#FFF", colors[0]);
  Replace(rolling, "#E6DAF7", colors[1]);
  Replace(rolling, "#C4B1E4", colors[2]);
  return rolling;
}

// For die 71 the names are "dice71_0" for its plain face, "dice71_1" to "dice71_6" for the sides,
// and "dice71_roll1" to "dice71_roll6" for rolling.
Pictures DrawDie(const std::string& id) {
  std::string body = Read("dice/body_" + id);
  std::string name = "dice" + id + "_";
  Pictures pictures{{name + "0", Read("NewDices/" + name + "face")}};
  for (int i = 1; i <= 6; ++i) {
    std::string number = std::to_string(i);
    std::string face = body;
    // SVG paints later elements over earlier ones, so the pips go in last, just before the closing
    // tag.
    face.insert(face.rfind("</svg>"), Inside(Read("dice/pips_" + number)));
    pictures[name + number] = face;
    pictures[name + "roll" + number] = Dye(Read("dice/roll_" + number), body);
  }
  return pictures;
}

void AddDice(Archives& bundles) {
  constexpr std::string_view kBody = "body_";
  for (const auto& [name, drawing] : Folder("dice")) {
    // The folder holds pips and rolling dice too; only a body makes a die. "body_71" leads to the
    // bundle "dice71".
    if (!name.starts_with(kBody)) continue;
    std::string id = name.substr(kBody.size());
    std::string die = "dice" + id, animation = AnimationOf(die);
    engine::BundleFiles files;
    if (!animation.empty()) files[die + "_anim.xml"] = animation;
    bundles[die] = Pack(DrawDie(id), std::move(files));
  }
}

// --- Others ---

// Chests are named after the entry of their tournament, or what they are made of.
Pictures Chests() {
  // On the left is the name in the bundle, on the right the file: "chest_close_500_v2" comes from
  // "chests/bronze.svg".
  constexpr std::pair<const char*, const char*> kChests[] = {
      {"500_v2", "bronze"},  {"2000_v2", "silver"}, {"5000_v2", "chest_2"}, {"10000_v2", "ruby"},
      {"25000_v2", "royal"}, {"metal", "metal"},    {"wood", "wood"}};
  Pictures pictures;
  for (auto [name, drawing] : kChests) {
    pictures[std::string("chest_close_") + name] = Read(std::string("chests/") + drawing);
    pictures[std::string("chest_open_") + name] = Read(std::string("chests/") + drawing + "_open");
  }
  return pictures;
}

Pictures Islands() {
  Pictures pictures;
  for (const char* island : {"Driftwood", "Coral", "Lagoon", "Jade", "Volcano", "Crystal"}) {
    std::string drawing = island;
    // Setting this bit makes an ASCII capital small: 'D' is 0x44, 'd' is 0x64.
    drawing[0] = static_cast<char>(drawing[0] | 0x20);
    pictures[island] = Read("chance/island_" + drawing);
  }
  return pictures;
}

}  // namespace

Archives PictureBundles() {
  Archives bundles{{"dice_faces", Pack(Folder("NewDices"))},
                   {"club_badges", Pack(Folder("ClubBadges"))},
                   {"chests", Pack(Chests())},
                   {"gemislands", Pack(Islands())}};
  AddDice(bundles);
  std::error_code error;
  for (const auto& gift : fs::directory_iterator(Sprites() / "Gifts", error)) {
    std::string name = gift.path().filename().string();
    bundles[name] = Pack(Folder("Gifts/" + name));
  }
  return bundles;
}

}  // namespace server
