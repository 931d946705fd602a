/*
 * Declares the modal with one player's card, which gets its data handed over or asks for them and
 * waits. What it shows is kept in profileData_, whose canEdit also decides whether the card may
 * begin anew. The scene constant at the end names the parts that the card needs and ties its four
 * public button methods to taps.
 */
#pragma once

#include <functional>
#include <vector>

#include "engine/image.h"
#include "engine/label.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "foundation/follows_player.h"
#include "social/avatar_picture.h"
#include "social/profile/profile_card.h"
#include "social/set_badge.h"

namespace game {

// The card of one player: who it is, and how the games went.
class ProfileModal : public BaseModal, public FollowsPlayer {
 public:
  void Initialize(const ProfileModalData& data);
  // Asks for the data, and waits for them.
  void Initialize(const std::function<void()>& ask);
  void AddBuddy();
  void RemoveBuddy();
  void EditAvatar();
  void OpenUserData();

  void OnCreated() override;
  void BeginAnew() override;
  // The cards of others come from elsewhere.
  bool MayBeginAnew() const override { return profileData_.canEdit; }

 private:
  void ShowParts(bool isFilled);
  void ShowFacts();
  void ShowClub();
  void ProfileFetched(const std::string& userId);
  void PlayerStatFetched(int seat);
  void SelfAvatarUpdated();
  void OnNameUpdated();
  void LocChange();

  Ref<Object> content, spinner, editBtn, userDataBtn, addBuddyBtn, removeBuddyBtn, titanHolder;
  Ref<AnyLangSupport> profileName, club;
  Ref<AvatarPicture> avatar;
  Ref<SetBadge> clubBadge;
  Ref<Image> flag, winRing;
  Ref<Label> level, levelNumber, role, country, gold, winRate, games, streak, titanCount;
  std::vector<Ref<Label>> stats;  // wins by kind of game, tournaments, captures

  // A fresh ProfileModalData has canEdit false, so MayBeginAnew answers no until the data of the
  // player's own card are stored here.
  ProfileModalData profileData_;
  bool isFilled_ = false;

 public:
  // Stands after the private fields because the initializer of a static member sees only what the
  // class has declared before it. A new part or button method needs an entry of its own here.
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&ProfileModal::content>, Needs<&ProfileModal::spinner>,
      Needs<&ProfileModal::editBtn>, Needs<&ProfileModal::userDataBtn>,
      Needs<&ProfileModal::addBuddyBtn>, Needs<&ProfileModal::removeBuddyBtn>,
      Needs<&ProfileModal::titanHolder>, Needs<&ProfileModal::profileName>,
      Needs<&ProfileModal::club>, Needs<&ProfileModal::avatar>, Needs<&ProfileModal::clubBadge>,
      Needs<&ProfileModal::flag>, Needs<&ProfileModal::winRing>, Needs<&ProfileModal::level>,
      Needs<&ProfileModal::levelNumber>, Needs<&ProfileModal::role>, Needs<&ProfileModal::country>,
      Needs<&ProfileModal::gold>, Needs<&ProfileModal::winRate>, Needs<&ProfileModal::games>,
      Needs<&ProfileModal::streak>, Needs<&ProfileModal::titanCount>, Needs<&ProfileModal::stats>,
      Tap<&ProfileModal::AddBuddy>, Tap<&ProfileModal::RemoveBuddy>, Tap<&ProfileModal::EditAvatar>,
      Tap<&ProfileModal::OpenUserData>);
};

}  // namespace game
