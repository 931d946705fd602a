#include "social/profile/profile_modal.h"

#include <cstdio>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/network.h"
#include "rules/game_data.h"
#include "rules/player_data.h"
#include "social/friends_manager.h"
#include "social/profile_manager.h"
#include "table/game_manager.h"
#include "table/player_card.h"
#include "wire/social/buddy.h"

namespace game {
namespace {

const Components<ProfileModal> components;

constexpr size_t kMostBuddies = 20;

bool IsTableRunning() { return The<GameManager>().gameState == rules::GameState::Active; }

}  // namespace

ProfileModalData CardOf(const wire::Profile& profile) {
  ProfileModalData card;
  card.profileName = profile.name;
  card.xp = profile.xp;
  card.twoPlayerWins = profile.twoGamesWon;
  card.fourPlayerWins = profile.fourGamesWon;
  card.teamWins = profile.teamGamesWon;
  card.privateGameWins = profile.privateGamesWon;
  card.gamesWon = card.twoPlayerWins + card.fourPlayerWins + card.teamWins + card.privateGameWins;
  card.gamesPlayed = profile.gamesPlayed;
  if (card.gamesPlayed > 0) card.winRate = float(card.gamesWon) / float(card.gamesPlayed) * 100;
  card.winStreak = profile.winStreak;
  card.currentGold = profile.coins;
  card.avatarId = profile.avatarId;
  card.profilePicURL = profile.profilePicURL;
  card.countryCode = profile.countryCode;
  card.killCount = profile.killCount;
  card.titanBadge = profile.titanBadge;
  card.tournamentWon = profile.tournamentsWon;
  card.gameCode = profile.gameCode;
  card.fbid = profile.fbid;
  card.userId = profile.userId;
  card.clubName = profile.clubName;
  card.badgeID = profile.BadgeID;
  card.designation = int(profile.Designation);
  card.canRemoveBuddy = The<FriendsManager>().IsGameBuddy(card.fbid);
  return card;
}

void ProfileModal::OnCreated() {
  BaseModal::OnCreated();
  ListenWhileShown("profile", this, &ProfileModal::ProfileFetched);
  ListenWhileShown("player-stats", this, &ProfileModal::PlayerStatFetched);
  ListenWhileShown("update-selfavatar", this, &ProfileModal::SelfAvatarUpdated);
  ListenWhileShown("name-changed", this, &ProfileModal::OnNameUpdated);
  ListenWhileShown("locale-change", this, &ProfileModal::LocChange);
}

void ProfileModal::Initialize(const ProfileModalData* data) {
  isFilled_ = data;
  content->SetActive(isFilled_);
  spinner->SetActive(!isFilled_);
  editBtn->SetActive(isFilled_ && data->canEdit);
  addBuddyBtn->SetActive(isFilled_ && data->canAddBuddy &&
                         data->gameCode != CurrentUser().gameCode);
  removeBuddyBtn->SetActive(isFilled_ && data->canRemoveBuddy);
  if (!data) {
    profileName->SetText("");
    return avatar->SetDefaultAvatar();
  }
  profileData_ = *data;
  ShowFacts();
  ShowClub();
}

void ProfileModal::ShowFacts() {
  const ProfileModalData& data = profileData_;
  auto& config = The<ConfigManager>();
  int reached = config.GetLevelForXp(data.xp);
  profileName->SetLangText(data.profileName);
  avatar->SetAvatarId(data.avatarId, data.profilePicURL);
  levelNumber->SetText(std::to_string(reached));
  level->SetText(The<LocaleManager>().GetLocaleString("LEVEL", "NUM", std::to_string(reached)) +
                 " (" + config.GetSignForLevel(reached) + ")");
  titanHolder->SetActive(data.titanBadge > 0);
  titanCount->SetText(std::to_string(data.titanBadge));
  country->SetText(config.GetCountryNameByCode(data.countryCode));
  flag->SetSprite("Sprites/Flags/flag_" + data.countryCode);
  gold->SetText(NumberFormatter::ToSimpleK(double(data.currentGold)));
  char rate[32];
  std::snprintf(rate, sizeof rate, "%.2f%%", double(data.winRate));
  winRate->SetText(rate);
  winRing->SetFillAmount(data.winRate / 100);
  games->SetText(std::to_string(data.gamesWon) + " of " + std::to_string(data.gamesPlayed));
  streak->SetText(std::to_string(data.winStreak));
  const int counts[] = {data.twoPlayerWins,   data.fourPlayerWins, data.teamWins,
                        data.privateGameWins, data.tournamentWon,  data.killCount};
  for (size_t i = 0; i < std::min(stats.size(), std::size(counts)); ++i) {
    stats[i]->SetText(std::to_string(counts[i]));
  }
}

void ProfileModal::ShowClub() {
  const ProfileModalData& data = profileData_;
  bool hasClub = !data.clubName.empty();
  clubBadge->Owner().SetActive(hasClub);
  clubBadge->SetBadgeIconByID(data.badgeID);
  hasClub ? club->SetLangText(data.clubName) : club->SetTag("NO_CLUB");
  constexpr const char* kRoles[] = {"LEADER", "COLEADER", "MEMBER"};
  bool hasRole = hasClub && data.designation >= 0 && data.designation < int(std::size(kRoles));
  hasRole ? role->SetTag(kRoles[data.designation]) : role->SetText("");
}

// --- News ---

void ProfileModal::ProfileFetched(const std::string& userId) {
  auto profile = The<ProfileManager>().GetProfileByUserId(userId);
  if (!profile) return;
  ProfileModalData card = CardOf(*profile);
  Initialize(&card);
}

void ProfileModal::PlayerStatFetched(int seat) {
  const auto& data = The<GameManager>().gameData;
  const rules::PlayerStat* stat = data ? data->GetPlayerStat(seat) : nullptr;
  const rules::PlayerData* player = data ? data->GetPlayer(seat) : nullptr;
  if (!stat || !player) return;
  ProfileModalData card = CardOf(*stat, *player);
  Initialize(&card);
}

void ProfileModal::SelfAvatarUpdated() {
  if (profileData_.canEdit) avatar->SetAvatarId(CurrentUser().GetAvatarId());
}

void ProfileModal::OnNameUpdated() {
  if (profileData_.canEdit) profileName->SetLangText(CurrentUser().name);
}

void ProfileModal::LocChange() {
  if (!isFilled_) return;
  ProfileModalData card = profileData_;
  Initialize(&card);
}

// --- Buttons ---

void ProfileModal::AddBuddy() {
  auto& modals = The<ModalManager>();
  if (!IsTableRunning()) return modals.OpenFloatMessage("WAIT_GAME_START");
  The<AudioManager>().PlayEffect("click");
  if (profileData_.fbid.empty() || CurrentUser().fbid.empty()) {
    return modals.OpenFloatMessage("ADD_BUDDY_NON_FB");
  }
  if (The<FriendsManager>().gameBuddies.size() >= kMostBuddies) {
    return modals.OpenFloatMessage("GAME_BUDDY_LIMIT");
  }
  addBuddyBtn->SetActive(false);
  The<GameManager>().Send("AB", wire::AddBuddy{.index = profileData_.index});
}

void ProfileModal::RemoveBuddy() {
  The<AudioManager>().PlayEffect("click");
  removeBuddyBtn->SetActive(false);
  The<FriendsManager>().RemoveGameBuddy(profileData_.fbid);
  if (IsTableRunning()) {
    return The<GameManager>().Send("RB", wire::RemoveBuddy{.index = profileData_.index});
  }
  Network::Send("us", "RB",
                wire::RemoveBuddyUserserver{.buddyId = profileData_.userId,
                                            .buddyFbid = profileData_.fbid,
                                            .fbid = CurrentUser().fbid});
  Raise("buddy-update");
}

void ProfileModal::EditAvatar() {
  The<AudioManager>().PlayEffect("click");
  The<ModalManager>().OpenChooseAvatarModal();
}

}  // namespace game
