#pragma once

#include <map>
#include <string>

namespace server {

// The bundles that consist of the game's own pictures, by name: every die with its faces, club
// badges, chests, islands and gifts.
std::map<std::string, std::string> PictureBundles();

}  // namespace server
