/*
 * Runs a background load beside a short logo tween, whose end releases the scene.
 */
#include "start/splash_scene.h"

#include "engine/component_type.h"
#include "engine/tween.h"
#include "engine/world.h"

namespace game {
namespace {

const Components<SplashScene> components;

}  // namespace

void SplashScene::OnStart() {
  auto load = World::Current()->LoadSceneInBackground("LoadingScene");
  // Without this a quick load would replace the logo before its 0.98 seconds are over.
  load->allowActivation = false;
  Sequence()
      .Wait(0.2f)
      .Append(ScaleTo(*companyName, 1, 0.28f).SetEase(Ease::kOutBack))
      .Wait(0.5f)
      .Call([load] { load->allowActivation = true; });
}

}  // namespace game
