#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/template.h"

namespace engine {

// The built-in resources, by path and without extension: "Prefabs/Modals/CommonModal" is
// assets/screens/Modals/CommonModal.xml, "Config/levelling" is assets/config/levelling.json,
// "Sound/click" is in assets/sounds, "Sprites/ui/close" in assets/sprites.
namespace resources {

// Where assets/ lies: beside the program, in the working folder, or as PAWNHALL_ASSETS says.
const std::string& Folder();
// A second folder like assets/, for what is not in the first: tests have some of their own.
void AlsoLookIn(std::string folder);
// The content of the resource; none when it is absent.
std::optional<std::string> Read(std::string_view path);
// The file of the resource, or an empty text.
std::string FindFile(std::string_view path);
// None when it is absent. A broken layout is reported once, with file and line.
Template FindTemplate(std::string_view path);

// Whether a name that came from outside may become part of a path or an address: letters, digits,
// "_", "-" and ".", not empty and without "..".
bool IsSafeName(std::string_view name);

}  // namespace resources

}  // namespace engine
