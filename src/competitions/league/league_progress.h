#pragma once

#include <functional>
#include <vector>

#include "competitions/league/league_rules.h"
#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/template.h"

namespace game {

using namespace engine;

// The picture of a gift of the track: the first and the last one look different.
std::string LeagueGiftSprite(int index, bool isLast, bool isOpen);

// A gift on the track. A tap claims the first one that is ready, and tells about the others that
// are still closed.
class LeagueGift : public Component {
 public:
  void SetInfo(GiftState state, bool isNext, int index, bool isLast);
  void OnClick();

 private:
  Ref<Image> icon;
  Ref<Object> glow;
  bool isActive_ = false;
  bool isOpened_ = false;  // or about to be
  int giftNo_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&LeagueGift::icon>, Needs<&LeagueGift::glow>, Tap<&LeagueGift::OnClick>);
};

// The player's score of the season on its way along the gifts.
class LeagueProgress : public Component {
 public:
  void SetInfo(int64_t score, int claimed);
  void Animate(int64_t score, std::function<void()> done);

 private:
  void Setup(const wire::LeagueMilestone& track);

  Ref<Label> counter;  // of the claimed gifts
  Ref<Image> fill;
  Ref<Object> iconContainer;  // as wide as the bar
  Template gift;
  bool isLobby = false;  // gifts can only be claimed in the league itself
  wire::List<int64_t> points_;
  std::vector<Ref<LeagueGift>> gifts_;

 public:
  static constexpr auto scene =
      Scene(Optional<&LeagueProgress::counter>, Needs<&LeagueProgress::fill>,
            Needs<&LeagueProgress::iconContainer>, Needs<&LeagueProgress::gift>,
            Setting<&LeagueProgress::isLobby>);
};

}  // namespace game
