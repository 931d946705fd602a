#pragma once

#include <string>

#include "engine/binding.h"
#include "wire/social/club.h"

namespace game {

using namespace engine;

// What a leader or co-leader can do to a member; a small popup beside the member's row.
class ClubMemberOptions : public Component {
 public:
  // `designation` is the player's own role.
  void Initialize(const std::string& userID, wire::ClubMemDesignation designation,
                  wire::ClubMemDesignation targetDesignation, int clubPoints);
  void OnClick_Kick();
  void OnClick_Promote();
  void OnClick_Demote();

 private:
  // Plays the click and hides the popup. Whether the player can go on.
  bool Begin();
  void ChangeRole(bool isPromoted);

  Ref<Object> leaderContainer, coLeaderContainer, memberContainer;
  std::string userID_;
  wire::ClubMemDesignation designation_{}, targetDesignation_{};
  int clubPoints_ = 0;

 public:
  static constexpr auto scene = Scene(
      Needs<&ClubMemberOptions::leaderContainer>, Needs<&ClubMemberOptions::coLeaderContainer>,
      Optional<&ClubMemberOptions::memberContainer>, Tap<&ClubMemberOptions::OnClick_Kick>,
      Tap<&ClubMemberOptions::OnClick_Promote>, Tap<&ClubMemberOptions::OnClick_Demote>);
};

}  // namespace game
