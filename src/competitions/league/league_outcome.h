#pragma once

#include <functional>
#include <string>
#include <vector>

#include "competitions/won_currencies.h"
#include "engine/binding.h"
#include "engine/particles.h"
#include "social/avatar_picture.h"
#include "wire/competitions/league.h"

namespace game {

// A league with its badge and name.
class LeagueEmblem : public Component {
 public:
  void Show(wire::League league);

 private:
  Ref<Image> icon;
  Ref<Label> text;

 public:
  static constexpr auto scene = Scene(Needs<&LeagueEmblem::icon>, Needs<&LeagueEmblem::text>);
};

// How a season ended: the one that is just over, or the one before.
class LeagueOutcome : public Component {
 public:
  std::function<void()> onCollect;  // a tap on the button

  void Show(const wire::LeagueResult& result);
  void Show(const wire::LeagueLastResult& result);
  // `done` runs when all that was won has landed.
  void Collect(std::function<void()> done) { prizes->Collect(std::move(done)); }
  void OnClickCollect() { onCollect(); }

 private:
  void ShowRank(int place);
  void ShowLeagues(wire::League middle, bool isBright);
  // `change` is 1 up, -1 down or 0.
  void ShowMessage(const std::string& text, int change);
  void ShowPrizes(wire::League playedIn, int place, bool areNew);

  Ref<Label> heading, rank, info, collectText;
  Ref<AvatarPicture> avatar;
  Ref<LeagueEmblem> relegate, current, promote;
  Ref<Object> glow;
  Ref<Image> arrow;
  Ref<WonCurrencies> prizes;
  Ref<Particles> effect;
  std::vector<Color> changeColors;  // of the message: down, the same, up

 public:
  static constexpr auto scene = Scene(
      Needs<&LeagueOutcome::heading>, Needs<&LeagueOutcome::rank>, Needs<&LeagueOutcome::info>,
      Needs<&LeagueOutcome::collectText>, Needs<&LeagueOutcome::avatar>,
      Needs<&LeagueOutcome::relegate>, Needs<&LeagueOutcome::current>,
      Needs<&LeagueOutcome::promote>, Needs<&LeagueOutcome::glow>, Needs<&LeagueOutcome::arrow>,
      Needs<&LeagueOutcome::prizes>, Needs<&LeagueOutcome::effect>,
      Setting<&LeagueOutcome::changeColors>, Calls<&LeagueOutcome::onCollect>,
      Tap<&LeagueOutcome::OnClickCollect>);
};

}  // namespace game
