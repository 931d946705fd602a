#pragma once

#include <functional>
#include <string>

#include "engine/image.h"
#include "foundation/any_lang_support.h"
#include "social/avatar_picture.h"

namespace game {

// What the bracket shows of a player.
struct TournamentPlayerProfileInfo {
  std::string name;
  std::string avatarID;
  std::string profilePicURL;
};

// A player's place on the bracket: in a qualifier, or in the final.
class TournamentSeat : public Component {
 public:
  std::function<void()> onClick;

  // Nobody is here yet. In a qualifier somebody is being looked for.
  void Clear(bool isSearching);
  void Show(const TournamentPlayerProfileInfo& player);
  bool IsFilled() const { return isFilled_; }
  // Dark for the loser, with a crown for the winner. It takes so many seconds to be seen.
  void MarkLost(float seconds);
  void MarkWon(float seconds);
  // Grows in, as a player who has just come to the final.
  void PopIn(float seconds);
  // By the colour of its seat at the table.
  void SetColor(int seat);
  void OnClick();

 private:
  Ref<AnyLangSupport> playerName;
  Ref<Image> picture, rim, overlay, crown, mark;
  Ref<AvatarPicture> photo;
  Ref<Object> roller, holder, nameBase;
  bool isFilled_ = false;

 public:
  static constexpr auto scene = Scene(
      Needs<&TournamentSeat::playerName>, Needs<&TournamentSeat::picture>,
      Needs<&TournamentSeat::photo>, Needs<&TournamentSeat::rim>, Needs<&TournamentSeat::overlay>,
      Needs<&TournamentSeat::crown>, Needs<&TournamentSeat::mark>, Needs<&TournamentSeat::roller>,
      Needs<&TournamentSeat::holder>, Needs<&TournamentSeat::nameBase>,
      Tap<&TournamentSeat::OnClick>);
};

}  // namespace game
