/*
 * Declares the part of a form where the type and lowest level of a club are set. The owner calls
 * Show with the starting values and reads Type and MinimumLevel when it needs the result; no event
 * tells of a change.
 */
#pragma once

#include "engine/binding.h"
#include "engine/label.h"
#include "wire/social/club.h"

namespace game {

using namespace engine;

// Who may join a club: its type, and the lowest level.
class ClubEntryRules : public Component {
 public:
  void Show(wire::ClubType type, int minimumLevel);
  wire::ClubType Type() const { return type_; }
  // Between 5 and 50, since Show limits whatever it is given.
  int MinimumLevel() const { return minimumLevel_; }

  // Left and right each stand for a fixed type, so a second tap on the same side changes nothing.
  void OnClickLeftBtn() { ChooseType(wire::ClubType::OPEN); }
  void OnClickRightBtn() { ChooseType(wire::ClubType::CLOSE); }
  void OnClickIncrementBtn();
  void OnClickDecrementBtn();

  void OnCreated() override;

 private:
  void ChooseType(wire::ClubType type);
  void Draw();

  Ref<Label> typeText, levelText;
  wire::ClubType type_ = wire::ClubType::OPEN;
  int minimumLevel_ = 5;

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubEntryRules::typeText>, Needs<&ClubEntryRules::levelText>,
            Tap<&ClubEntryRules::OnClickLeftBtn>, Tap<&ClubEntryRules::OnClickRightBtn>,
            Tap<&ClubEntryRules::OnClickIncrementBtn>, Tap<&ClubEntryRules::OnClickDecrementBtn>);
};

}  // namespace game
