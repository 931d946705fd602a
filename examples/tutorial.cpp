/*
 * Registers two tutorial examples: one loads a whole scene, the other opens a modal.
 */
#include "examples/example.h"
#include "tutorial/modals.h"

namespace examples {
namespace {

const Examples tutorial = {
    {"TutorialScene", [] { engine::World::Current()->LoadScene("TutorialScene"); }},
    {"TutorialCompletedModal", [] { game::modals::OpenTutorialCompletedModal(); }},
};

}  // namespace
}  // namespace examples
