#pragma once

#include <string>
#include <vector>

#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "social/set_badge.h"

namespace wire {
struct ClubLeagueData;
}

namespace game {

using namespace engine;

// A place of the club league: a row of the table, or one of the three on the podium.
class ClubLeagueScrollItem : public Component {
 public:
  // Without a club the place is free. It counts from 0.
  void SetInfo(const wire::ClubLeagueData* club, int place);
  void OpenProfile();
  bool IsOwn() const { return own->IsActive(); }

 private:
  Ref<AnyLangSupport> clubName;
  Ref<SetBadge> badge;
  Ref<Label> points, rank;
  Ref<Object> own;                   // marks the player's club
  std::vector<Ref<Object>> content;  // hidden while the place is free
  std::vector<Ref<Object>> zones;    // by wire::ClubZone, like the colours of the rank
  std::vector<Color> zoneColors;
  std::string clubCode_;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubLeagueScrollItem::clubName>, Needs<&ClubLeagueScrollItem::badge>,
            Needs<&ClubLeagueScrollItem::points>, Optional<&ClubLeagueScrollItem::rank>,
            Needs<&ClubLeagueScrollItem::own>, Needs<&ClubLeagueScrollItem::content>,
            Optional<&ClubLeagueScrollItem::zones>, Setting<&ClubLeagueScrollItem::zoneColors>,
            Tap<&ClubLeagueScrollItem::OpenProfile>);
};

}  // namespace game
