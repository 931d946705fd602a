#pragma once

#include <map>
#include <string>

#include "server/clock.h"
#include "server/clubs/clubs.h"

namespace server {

// What rivals do in the clubs of players, as long as somebody reads the feed: they talk, play, ask
// the club for things, give to others, share gifts, and come to young clubs.
class ClubLife {
 public:
  explicit ClubLife(Server& server);

  // A player opens the feed. One that nobody has read before gets a past.
  void Wake(Club& club);
  // A player has written this line: somebody reacts to it.
  void Answer(const Club& club, const wire::ClubChatMessage& line);
  // A player asks a club of rivals to take them in.
  void Consider(const Club& club, const wire::Text& gameCode);

 private:
  using Act = void (ClubLife::*)(Club&);
  struct Habit {
    int weight;
    Act act;
  };
  static const Habit kActs[];

  bool IsRead(const Club& club) const;
  void MakePast(Club& club);
  void GoOn(const wire::Text& code);
  void DoSomething(Club& club);
  // After a while, if the club is still there.
  template <class Step>
  void Later(const Club& club, float from, float to, Step step);

  void Talk(Club& club);
  void SendEmoji(Club& club);
  void Play(Club& club);
  void Ask(Club& club);
  void Give(Club& club);
  void BuyGifts(Club& club);
  void ClaimGift(Club& club);
  void Welcome(Club& club);

  Server& server_;
  Timers timers_;
  // Of clubs whose next act is planned, how many members were there at the last one.
  std::map<std::string, int> there_;
};

}  // namespace server
