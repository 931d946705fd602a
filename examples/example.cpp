/*
 * Keeps the one list of examples and prepares the world they open in. Examples objects add to the
 * list while the program starts, and Find and All read it later. SetStage logs a player in before
 * it loads the scene, so that anything built there finds a user.
 */
#include "examples/example.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "account/user_manager.h"
#include "engine/image.h"

namespace examples {
namespace {

std::vector<Example>& Registered() {
  // Made on first use, so registration works in whatever order the files' static objects are
  // built.
  static std::vector<Example> all;
  return all;
}

void BuildStage(engine::World& world) {
  engine::Object& hall = world.AddRoot("background");
  hall.SetAnchors({0, 0}, {1, 1});
  hall.Add<engine::Image>().SetSprite("Sprites/brand/background_plain");
  engine::Object& layer = world.AddRoot("Layer");
  layer.SetAnchors({0, 0}, {1, 1});
  // Examples find this object both by its name and by this tag.
  layer.tag = "ModalLayer";
}

}  // namespace

Examples::Examples(std::initializer_list<Example> examples) {
  Registered().insert(Registered().end(), examples);
}

const std::vector<Example>& Examples::All() { return Registered(); }

const Example* Examples::Find(std::string_view name) {
  // Takes the first match if a name is registered twice.
  auto found = std::ranges::find(Registered(), name, &Example::name);
  return found == Registered().end() ? nullptr : &*found;
}

game::UserData& SetStage(engine::World& world) {
  auto user = std::make_unique<game::UserData>();
  user->id = "1002417";
  user->name = "Nour";
  user->avatarId = "avatar_3";
  user->countryCode = "AE";
  user->gameCode = "NOUR27";
  user->gold = 48'250;
  user->gems = 320;
  user->xp = 5'400;
  user->xpMul = 1;
  user->ageInSeconds = 40 * 86'400;
  game::The<game::UserManager>().userData = std::move(user);
  world.DefineScene("Stage", BuildStage);
  world.LoadScene("Stage");
  // A frame of no length lets the scene start without time passing.
  world.Frame(0);
  return game::CurrentUser();
}

}  // namespace examples
