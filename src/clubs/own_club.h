#pragma once

#include "foundation/any_lang_support.h"
#include "social/set_badge.h"

namespace game {

using namespace engine;

// The badge and the name of the player's club. Nothing changes while there is none.
class OwnClub : public Component {
 public:
  void OnEnabled() override;

 private:
  Ref<SetBadge> badge;
  Ref<AnyLangSupport> clubName;

 public:
  static constexpr auto scene = Scene(Needs<&OwnClub::badge>, Needs<&OwnClub::clubName>);
};

}  // namespace game
