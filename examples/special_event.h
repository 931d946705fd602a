#pragma once

#include <any>
#include <string>

namespace examples {

// The special event whose bundles the game server offers: its texts, and its screens by name.
void LoadEventTexts();
void OpenEventScreen(const std::string& name, const std::string& eventID,
                     const std::any& extra = {});

}  // namespace examples
