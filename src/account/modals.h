#pragma once

#include <string>

namespace game {

// The dialogs of the account.
namespace modals {

void OpenRateusModal(const std::string& heading, const std::string& message);
void OpenUserDataModal();
void OpenLevelupModal(int levelReached);

}  // namespace modals

}  // namespace game
