#pragma once

#include <string>
#include <string_view>

namespace engine {

// What differs between installations: hosts, and the ids and keys of outside services. The program
// has none of them built in; settings.example lists them all.
//
// A value is looked for in the environment (PAWNHALL_SERVER_HOST for "server_host"), then in
// pawnhall.conf in the data folder, then in pawnhall.conf beside the program.
namespace settings {

// Empty, or the default, when nobody set it.
std::string Get(const std::string& name, const std::string& otherwise = {});
// For this run, before all else: what the command line says, or a test.
void Set(const std::string& name, const std::string& value);

}  // namespace settings

}  // namespace engine
