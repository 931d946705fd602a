/*
 * Declares the lobby's main component: event handlers that refresh the header or react to the back
 * key, the tap on settings, and the parts of the layout they write to.
 */
#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "social/avatar_picture.h"

namespace game {

using namespace engine;

struct EventData;

// The lobby, where players are between their games.
class HomeScene : public Component {
 public:
  void OnSettings();

  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override;

 private:
  // Serves several events and a direct call with null from OnEnabled, so it must not read its
  // argument.
  void OnHudUpdate(const EventData*);
  void OnBackBtn(const EventData*);

  Ref<AvatarPicture> avatar;
  Ref<Label> playerName, title, level, coins, gems;
  Ref<Image> levelBar;

 public:
  static constexpr auto scene =
      Scene(Needs<&HomeScene::avatar>, Needs<&HomeScene::playerName>, Needs<&HomeScene::title>,
            Needs<&HomeScene::level>, Needs<&HomeScene::coins>, Needs<&HomeScene::gems>,
            Needs<&HomeScene::levelBar>, Tap<&HomeScene::OnSettings>);
};

}  // namespace game
