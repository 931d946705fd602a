#pragma once

#include <string>

#include "engine/label.h"
#include "foundation/base_modal.h"

namespace game {

// Asks the player to rate the game in the application store. Any answer is the last one.
class RateusModal : public BaseModal {
 public:
  // Tags, or texts as they stand.
  void Initialize(const std::string& headingText, const std::string& messageText);
  // Leaves it open.
  void OnRate5StarClicked();
  void Close();

 private:
  Ref<Label> heading, message;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&RateusModal::heading>, Needs<&RateusModal::message>,
            Tap<&RateusModal::OnRate5StarClicked>, Tap<&RateusModal::Close>);
};

}  // namespace game
