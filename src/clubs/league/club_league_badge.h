#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "wire/competitions/leagues.h"

namespace game {

using namespace engine;

// The badge of a tier of the club league, and its name.
class ClubLeagueBadge : public Component {
 public:
  void Show(wire::ClubLeague league);
  void SetGrey(bool grey) { picture->SetGrey(grey); }

 private:
  Ref<Image> picture;
  Ref<Label> tier;
  bool isColored = false;  // writes the name in the colours of the tier

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubLeagueBadge::picture>, Optional<&ClubLeagueBadge::tier>,
            Setting<&ClubLeagueBadge::isColored>);
};

}  // namespace game
