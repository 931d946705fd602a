#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "foundation/any_lang_support.h"
#include "foundation/widgets/text_int_hold.h"
#include "social/avatar_picture.h"

namespace game {

using namespace engine;

// One of the seats that fill up before a game: the player, or the search for one, and the bet.
class MatchingSeat : public Component {
 public:
  // Nobody sits here yet. Without a bet nothing is shown of it.
  void Search(int bet, bool showBet);
  void SetPlayerInfo(int index, const std::string& playerName, const std::string& avatarId,
                     const std::string& profilePicURL);

  // The bet, from where its coins fly off.
  Ref<TextIntHold> value;
  Ref<Object> goldIcon;

 private:
  Ref<AnyLangSupport> playerName;
  Ref<AvatarPicture> photo;
  Ref<Image> ring;
  Ref<Object> roller;  // turns while somebody is searched for
  Ref<Object> contri;

 public:
  static constexpr auto scene =
      Scene(Needs<&MatchingSeat::value>, Needs<&MatchingSeat::goldIcon>,
            Needs<&MatchingSeat::playerName>, Needs<&MatchingSeat::photo>,
            Needs<&MatchingSeat::ring>, Needs<&MatchingSeat::roller>, Needs<&MatchingSeat::contri>);
};

}  // namespace game
