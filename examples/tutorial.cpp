#include "examples/example.h"
#include "foundation/modal_manager.h"

namespace examples {
namespace {

const Examples tutorial = {
    {"TutorialScene", [] { engine::World::Current()->LoadScene("TutorialScene"); }},
    {"TutorialCompletedModal",
     [] { game::The<game::ModalManager>().OpenTutorialCompletedModal(); }},
};

}  // namespace
}  // namespace examples
