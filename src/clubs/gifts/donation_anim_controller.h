#pragma once

#include <array>
#include <vector>

#include "engine/label.h"
#include "foundation/event_payloads.h"

namespace game {

// Lies over the lobby and shows what the club gives the player: who gave it, and how it flies to
// the player's stock.
class DonationAnimController : public Component {
 public:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void ShowCoins(const EventClubDonationReceive& donation);
  void ShowGems(const EventClubDonationReceive& donation);
  void ShowClubGiftAnim(int gems);
  // The label of a donation rises in a free place; -1 when there is none.
  int ShowInfo(const EventClubDonationReceive& donation);
  // At what the top bar shows of the player's stock.
  void AimAt(wire::GameCurrencyType type);
  void Launch(Object& from, const char* sprite, Vec2 to, float grow);

  std::vector<Ref<Object>> donationInfos;
  std::vector<Ref<Label>> amounts, donors;
  Ref<Object> animEnd;
  std::vector<bool> pendingIndex;  // the places in use

 public:
  static constexpr auto scene =
      Scene(Needs<&DonationAnimController::donationInfos>, Needs<&DonationAnimController::amounts>,
            Needs<&DonationAnimController::donors>, Needs<&DonationAnimController::animEnd>);
};

}  // namespace game
