/*
 * Keeps the profiles that came from the server under up to three keys, and repeats the player's
 * own changes that may have been lost. A change runs at once and waits in unsure_ until a later
 * check finds the connection and the account in order; ChangeOwnAgain runs those still waiting.
 */
#include "social/profile_manager.h"

#include <utility>

#include "account/user_manager.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_time.h"
#include "net/network.h"

namespace game {

template class Singleton<ProfileManager>;

namespace {

ProfileManager::ProfilePointer Find(const auto& profiles, const std::string& id) {
  auto found = profiles.find(id);
  return found == profiles.end() ? nullptr : found->second;
}

}  // namespace

void ProfileManager::AddProfile(const wire::Profile& profile) {
  // All maps share one object. A newer profile replaces it and never alters it, so a pointer
  // handed out earlier keeps the old data.
  auto shared = std::make_shared<const Known>(Known{profile, YRTime::UnixTimeNow()});
  profileByUserId_[profile.userId] = shared;
  profileByGameCode_[profile.gameCode] = shared;
  // Otherwise all players without an fbid would overwrite each other under one key.
  if (!profile.fbid.empty()) profileByFbid_[profile.fbid] = shared;
}

ProfileManager::ProfilePointer ProfileManager::GetProfileByUserId(const std::string& userId) const {
  return Find(profileByUserId_, userId);
}

ProfileManager::ProfilePointer ProfileManager::GetProfileByGameCode(
    const std::string& gameCode) const {
  return Find(profileByGameCode_, gameCode);
}

ProfileManager::ProfilePointer ProfileManager::GetProfileByFbid(const std::string& fbid) const {
  return Find(profileByFbid_, fbid);
}

void ProfileManager::ChangeOwn(const std::function<void()>& change) {
  // A dead connection is noticed earlier.
  constexpr float kSureAfter = 25;
  change();
  unsure_[++changes_] = change;
  // If the check fails, the change stays for ChangeOwnAgain or Reload.
  After(kSureAfter, [this, number = changes_] {
    if (Network::IsConnected() && The<UserManager>().userGetDone) unsure_.erase(number);
  });
}

void ProfileManager::ChangeOwn(std::string UserData::*text, const std::string& value,
                               const std::function<void(const std::string&)>& tell) {
  // The old text is copied now. After a change from A to B, a repeat acts only if the fetched
  // player has A again; B or C is left alone.
  ChangeOwn([=, before = CurrentUser().*text] {
    UserData& player = CurrentUser();
    if (player.*text != before) return;
    player.*text = value;
    tell(value);
  });
}

void ProfileManager::ChangeOwnAgain() {
  // The map is emptied first, because ChangeOwn adds each change again under a higher number and
  // the loop would never reach the end.
  for (const auto& [number, change] : std::exchange(unsure_, {})) ChangeOwn(change);
}

// Game codes mean the same to every player.
void ProfileManager::Reload() {
  profileByUserId_.clear();
  profileByFbid_.clear();
  unsure_.clear();
}

}  // namespace game
