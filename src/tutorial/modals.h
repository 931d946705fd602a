#pragma once

namespace game {

// The dialogs of the first lesson.
namespace modals {

void OpenTutorialCompletedModal();

}  // namespace modals

}  // namespace game
