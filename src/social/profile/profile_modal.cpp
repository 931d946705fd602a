/*
 * Shows one profile card and keeps it up to date while it is open. A card comes in through
 * Initialize, either filled or as a question to send; then a spinner shows until "profile" or
 * "player-stats" announces the answer and the card is initialized with it. ShowParts decides what
 * can be seen, ShowFacts and ShowClub fill it in, and all three read profileData_, which must be
 * set first. Buddies are added through the table's game; they are removed through it while it
 * runs, else through ProfileManager.
 */
#include "social/profile/profile_modal.h"

#include <cstdio>

#include "account/config_manager.h"
#include "account/modals.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/modals.h"
#include "net/network.h"
#include "rules/game_data.h"
#include "rules/player_data.h"
#include "social/country_flag.h"
#include "social/friends_manager.h"
#include "social/modals.h"
#include "social/profile_manager.h"
#include "table/game_manager.h"
#include "wire/social/buddy.h"

namespace game {
namespace {

const Components<ProfileModal> components;

constexpr size_t kMostBuddies = 20;

bool IsTableRunning() { return The<GameManager>().gameState == rules::GameState::Active; }

bool IsAtTable() { return World::Current()->ActiveScene() == "GameScene"; }

// Who sits where in a tournament changes until the player's table runs.
bool CanMakeBuddies() {
  const auto& game = The<GameManager>().gameConfiguration;
  bool isTournament = game && game->matchType == wire::MatchType::Tournament;
  // Only a tournament gets as far as game->isSpectator, and isTournament implies that game is set.
  // Without a configuration buddies are allowed.
  return !isTournament || (IsTableRunning() && !game->isSpectator);
}

// The row of a friend shows the club too.
void UpdateFriendRow(const wire::Profile& profile) {
  auto& friends = The<FriendsManager>();
  // Only friends and buddies have a row to update.
  if (!friends.IsFbFriend(profile.fbid) && !friends.IsGameBuddy(profile.fbid)) return;
  EventSendFriendClubStatusData club;
  club.fbid = profile.fbid;
  club.clubName = profile.clubName;
  club.badgeID = profile.BadgeID;
  club.designation = int(profile.Designation);
  club.level = The<ConfigManager>().GetLevelForXp(profile.xp);
  Raise("update-friend-scroll-item", club);
}

}  // namespace

void ProfileModal::OnCreated() {
  ListenWhileShown("profile", this, &ProfileModal::ProfileFetched);
  ListenWhileShown("player-stats", this, &ProfileModal::PlayerStatFetched);
  ListenWhileShown("update-selfavatar", this, &ProfileModal::SelfAvatarUpdated);
  ListenWhileShown("name-changed", this, &ProfileModal::OnNameUpdated);
  ListenWhileShown("locale-change", this, &ProfileModal::LocChange);
}

void ProfileModal::Initialize(const ProfileModalData& data) {
  profileData_ = data;
  ShowParts(true);
  ShowFacts();
  ShowClub();
}

void ProfileModal::Initialize(const std::function<void()>& ask) {
  // Emptied before ShowParts, which would otherwise show the buttons that the last card allowed.
  profileData_ = {};
  ShowParts(false);
  profileName->SetText("");
  avatar->SetDefaultAvatar();
  // Comes last, so that an answer can't be overwritten by the empty state set above.
  ask();
}

void ProfileModal::BeginAnew() {
  // The player's own card is built afresh from the account, as name, picture or gold may have
  // changed since. Other cards are left to the base class.
  if (!profileData_.canEdit) return BaseModal::BeginAnew();
  Initialize(CardOf(CurrentUser()));
}

void ProfileModal::ShowParts(bool isFilled) {
  isFilled_ = isFilled;
  const ProfileModalData& data = profileData_;
  content->SetActive(isFilled);
  spinner->SetActive(!isFilled);
  editBtn->SetActive(data.canEdit);
  userDataBtn->SetActive(data.canEdit);
  // The game codes are compared because the player's own seat at the table can be opened too, and
  // its card comes without canEdit.
  addBuddyBtn->SetActive(data.canAddBuddy && IsAtTable() && CanMakeBuddies() &&
                         data.gameCode != CurrentUser().gameCode);
  removeBuddyBtn->SetActive(data.canRemoveBuddy && CanMakeBuddies());
}

void ProfileModal::ShowFacts() {
  const ProfileModalData& data = profileData_;
  auto& config = The<ConfigManager>();
  int reached = config.GetLevelForXp(data.xp);
  profileName->SetLangText(data.profileName);
  avatar->SetAvatarId(data.avatarId, data.profilePicURL);
  levelNumber->SetText(std::to_string(reached));
  level->SetText(Localized("LEVEL", "NUM", std::to_string(reached)) + " (" +
                 config.GetSignForLevel(reached) + ")");
  titanHolder->SetActive(data.titanBadge > 0);
  titanCount->SetText(std::to_string(data.titanBadge));
  country->SetText(config.GetCountryNameByCode(data.countryCode));
  flag->SetSprite(CountryFlag(data.countryCode));
  gold->SetText(NumberFormatter::ToSimpleK(double(data.currentGold)));
  char rate[32];
  // Two decimals: 12.5 becomes "12.50%".
  std::snprintf(rate, sizeof rate, "%.2f%%", double(data.winRate));
  winRate->SetText(rate);
  // The rate is in percent and the ring takes a share: 25 becomes 0.25.
  winRing->SetFillAmount(data.winRate / 100);
  games->SetTag("WON_OF_PLAYED", {{"WON", std::to_string(data.gamesWon)},
                                  {"PLAYED", std::to_string(data.gamesPlayed)}});
  streak->SetText(std::to_string(data.winStreak));
  // The labels in stats are told apart by their place alone, so this order must match theirs. The
  // loop stops at the shorter of the two.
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
  // Designations 0, 1 and 2 are leader, co-leader and member. Any other number, or no club, hides
  // the role and keeps the index within the table.
  bool hasRole = hasClub && data.designation >= 0 && data.designation < int(std::size(kRoles));
  role->Owner().SetActive(hasRole);
  if (hasRole) role->SetTag(kRoles[data.designation]);
}

// --- News ---

void ProfileModal::ProfileFetched(const std::string& userId) {
  auto profile = The<ProfileManager>().GetProfileByUserId(userId);
  if (!profile) return;
  Initialize(CardOf(*profile));
  UpdateFriendRow(*profile);
}

void ProfileModal::PlayerStatFetched(int seat) {
  GameManager& games = The<GameManager>();
  const auto& data = games.gameData;
  if (!data || !games.gameConfiguration) return;
  // In a running or private game the seat is looked up in the game's data, otherwise in the
  // bracket.
  bool isSeated = IsTableRunning() || games.gameConfiguration->gameMode == wire::GameMode::Private;
  const auto* stat = isSeated ? data->GetPlayerStat(seat) : games.Bracket().GetPlayerStat(seat);
  if (!stat) return;
  // Only a running table has a player to go with the statistics. Without one the card has no fbid,
  // and AddBuddy refuses it.
  Initialize(CardOf(*stat, IsTableRunning() ? data->GetPlayer(seat) : nullptr));
}

void ProfileModal::SelfAvatarUpdated() {
  // Another player's card must not take on the own picture.
  if (profileData_.canEdit) avatar->SetAvatarId(CurrentUser().GetAvatarId());
}

void ProfileModal::OnNameUpdated() {
  if (profileData_.canEdit) profileName->SetLangText(CurrentUser().name);
}

void ProfileModal::LocChange() {
  // An unfilled card is left alone, or its spinner would give way to empty facts. The copy keeps
  // Initialize from reading the very member it assigns to.
  if (isFilled_) Initialize(ProfileModalData(profileData_));
}

// --- Buttons ---

void ProfileModal::AddBuddy() {
  const auto& game = The<GameManager>().gameConfiguration;
  bool isMatch = game && game->matchType != wire::MatchType::None;
  // A match of some type lets the request pass before the table runs; without one the table must
  // be running.
  if (!isMatch && !IsTableRunning()) return FloatMessage("WAIT_GAME_START");
  Click();
  // Both sides need a social-network id, as buddies are kept by it.
  if (profileData_.fbid.empty() || CurrentUser().fbid.empty()) {
    return FloatMessage("ADD_BUDDY_NON_FB");
  }
  // With 20 buddies the next request is turned away here, before anything is sent.
  if (The<FriendsManager>().gameBuddies.size() >= kMostBuddies) {
    return FloatMessage("GAME_BUDDY_LIMIT");
  }
  if (modals::CanShowNetworkError(true)) return;
  // Hidden at once, so that a second tap can't send the request again.
  addBuddyBtn->SetActive(false);
  The<GameManager>().Send("AB", wire::AddBuddy{.index = profileData_.index});
  FloatMessage("REQUEST_SENT");
}

void ProfileModal::RemoveBuddy() {
  // At a table that isn't running yet, removing has to wait; away from the table it goes on below.
  if (IsAtTable() && !IsTableRunning()) {
    return FloatMessage("WAIT_GAME_START");
  }
  Click();
  removeBuddyBtn->SetActive(false);
  if (IsTableRunning()) {
    // The list is changed here right away, and the table hears of it by seat index rather than by
    // id.
    The<FriendsManager>().RemoveGameBuddy(profileData_.fbid);
    return The<GameManager>().Send("RB", wire::RemoveBuddy{.index = profileData_.index});
  }
  // The ids are copied, as profileData_ may hold another card by the time this runs. If the person
  // is no longer a buddy then, nothing is sent.
  The<ProfileManager>().ChangeOwn([userId = profileData_.userId, fbid = profileData_.fbid] {
    auto& friends = The<FriendsManager>();
    if (!friends.IsGameBuddy(fbid)) return;  // the server knows
    friends.RemoveGameBuddy(fbid);
    Network::Send("us", "RB",
                  wire::RemoveBuddyUserserver{
                      .buddyId = userId, .buddyFbid = fbid, .fbid = CurrentUser().fbid});
  });
  Raise("buddy-update");
}

void ProfileModal::EditAvatar() {
  Click();
  modals::OpenChooseAvatarModal();
}

void ProfileModal::OpenUserData() { modals::OpenUserDataModal(); }

}  // namespace game
