#pragma once

#include "tests/days/countdowns.h"
#include "tests/days/life.h"

namespace game {

// A life that looks at every screen with a time on it.
class LifeOnScreens : public Life {
 public:
  struct Screen {
    const char* name;
    std::function<void()> open;
    // The times that make it change.
    std::function<std::vector<double>()> truth;

    // Seconds until the first of them; 0 when nothing runs.
    double Next() const;
  };

  LifeOnScreens();

  // Closes what is open and goes back to the lobby's first page.
  void GoHome();
  // What is shown now must agree with the server.
  void CheckTimes(const std::string& when);
  // Every offer has its button in the lobby, and no other has.
  void CheckOffers(const std::string& when);
  // The same on all screens, one after the other.
  void LookAround(const std::string& when);

  std::vector<Screen> screens;

 private:
  double Left(int64_t unixTime) { return double(clock.SecondsUntil(unixTime)); }
  std::vector<double> Week();
  std::vector<double> Vault();
  std::vector<double> Tournament();
  std::vector<double> BigBets();
  std::vector<double> LbEvents();
  std::vector<double> SpecialEvent();
  std::vector<double> Welcome();
  std::vector<double> Sale();
  std::vector<double> FestiveSale();

  std::vector<Clockwork> clockworks_;
};

}  // namespace game
