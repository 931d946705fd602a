#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "foundation/any_lang_support.h"
#include "foundation/widgets/text_int_hold.h"
#include "social/avatar_picture.h"

namespace game {

using namespace engine;

// A player whose game is over.
struct ResultPlayer {
  int index = 0;  // at the table
  std::string name, avatarId, profilePicURL;
  int ammo = 0;  // won for a special event
  int rank = 0;  // 0 for none
  bool hasWon = false;
  int clubPoints = 0;
  int eventPoints = 0;
};

// How one player has ended: rank, and what was won.
class ResultSeat : public Component {
 public:
  void Show(const ResultPlayer& player);
  // In events points tell more than ranks.
  void ShowPoints(int eventPoints);
  // In place of nothing when there is neither.
  void ShowExtras(int clubPoints, bool showClub, int ammo, bool showAmmo);

  // What was won: coins that fly in, gems after an ad, or an event's points.
  Ref<Object> contri;
  Ref<Image> icon;
  Ref<TextIntHold> value;
  Ref<Label> valueText;
  Ref<Image> ammoIcon;

 private:
  Ref<AnyLangSupport> playerName;
  Ref<AvatarPicture> photo;
  Ref<Image> border, mark;
  Ref<Object> rank;
  Ref<Label> rankText;
  Ref<Object> crown;
  Ref<Object> cpContainer, ammoContainer;
  Ref<Label> clubPoints, ammo;

 public:
  static constexpr auto scene = Scene(
      Needs<&ResultSeat::contri>, Needs<&ResultSeat::icon>, Needs<&ResultSeat::value>,
      Needs<&ResultSeat::valueText>, Needs<&ResultSeat::ammoIcon>, Needs<&ResultSeat::playerName>,
      Needs<&ResultSeat::photo>, Needs<&ResultSeat::border>, Needs<&ResultSeat::mark>,
      Needs<&ResultSeat::rank>, Needs<&ResultSeat::rankText>, Needs<&ResultSeat::crown>,
      Needs<&ResultSeat::cpContainer>, Needs<&ResultSeat::ammoContainer>,
      Needs<&ResultSeat::clubPoints>, Needs<&ResultSeat::ammo>);
};

}  // namespace game
