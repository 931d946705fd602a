#pragma once

#include <pugixml.hpp>
#include <string_view>

namespace engine {

class XmlSource;

namespace theme {

// Where the looks stand, for the messages about mistakes in them.
const XmlSource& Source();
// The <look> of that name; an empty node when there is none.
pugi::xml_node Look(std::string_view name);

}  // namespace theme

}  // namespace engine
