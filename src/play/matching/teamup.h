#pragma once

#include <string>
#include <vector>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/label.h"
#include "social/share_btn.h"

namespace game {

using namespace engine;

// Shown while the player waits for a partner: the team's code, and the ways to give it to somebody.
class Teamup : public Component {
 public:
  void Initialize(const std::string& teamCode);
  // The partner is there.
  void OnExit();
  void OnBackBtn();
  void ShareClicked();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void UpdateOnlineCount();

  Ref<Label> teamCodeLabel;
  Ref<Label> clubOnlineCount;
  Ref<Object> clubOnline;  // members of the player's club who are there now
  Ref<Object> clubShareBtn;
  std::vector<Ref<ShareBtn>> shareBtns;

 public:
  static constexpr auto scene =
      Scene(Needs<&Teamup::teamCodeLabel>, Needs<&Teamup::clubOnlineCount>,
            Needs<&Teamup::clubOnline>, Needs<&Teamup::clubShareBtn>, Needs<&Teamup::shareBtns>,
            Tap<&Teamup::OnBackBtn>, Tap<&Teamup::ShareClicked>);
};

}  // namespace game
