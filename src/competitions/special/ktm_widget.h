#pragma once

#include "competitions/special_event_tiles.h"
#include "engine/label.h"
#include "engine/particles.h"

namespace game {

// A special event in the lobby: its name, how long it lasts, and the player's ammunition. A tap
// leads to the event.
class KTMWidget : public SpecialEventTile {
 public:
  void SetInfo(const std::string& id) override;
  void OnClickActionBtn();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  void Translate();

  std::string title = "EVENT_TITLE";  // a text of the event
  bool isSmall = false;               // with room for the time only
  bool isTitled_ = false;
  Ref<Label> heading, subheading, primaryAmmoCount, secondaryAmmoCount, timer;

 public:
  static constexpr auto scene =
      Scene(Setting<&KTMWidget::title>, Setting<&KTMWidget::isSmall>, Needs<&KTMWidget::heading>,
            Optional<&KTMWidget::subheading>, Needs<&KTMWidget::primaryAmmoCount>,
            Needs<&KTMWidget::secondaryAmmoCount>, Needs<&KTMWidget::timer>,
            Tap<&KTMWidget::OnClickActionBtn>);
};

// Leads to the sale of ammunition, and celebrates a bought pack.
class KTMAmmoSaleIcon : public SpecialEventTile {
 public:
  void SetInfo(const std::string& id) override;
  void OnClickActionBtn();

  void OnCreated() override;

 private:
  Ref<Particles> confettiParticles;

 public:
  static constexpr auto scene =
      Scene(Needs<&KTMAmmoSaleIcon::confettiParticles>, Tap<&KTMAmmoSaleIcon::OnClickActionBtn>);
};

}  // namespace game
