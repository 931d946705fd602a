/*
 * Answers the messages by which players change their own profile, look at somebody else's or open
 * the free chest. The table at the end ties the messages to their handlers, which work on
 * session.Me() and write straight into its user data. A change that isn't allowed leaves the data
 * as it was and gets no answer, while a request for a profile or a chest is answered in any case.
 * Profiles come from real players first, then from the server's rivals, and both are brought into
 * the same form.
 */
#include <algorithm>

#include "engine/characters.h"
#include "server/built_in.h"
#include "server/chance.h"
#include "server/clubs/clubs.h"
#include "server/handlers.h"
#include "server/rivals.h"
#include "server/server.h"
#include "server/table/people.h"
#include "wire/account/documents.h"
#include "wire/account/profile.h"
#include "wire/economy/chest.h"

// What players say about themselves, what they see of each other, and the free chest.
namespace server {
namespace {

constexpr size_t kLongestName = 12;
// Four hours in seconds, 14400, as bonusTime is compared with UnixSeconds().
constexpr int kBonusPause = 4 * 60 * 60;
constexpr int kBonusCoins[] = {250, 500, 1000, 2500};

// --- The player's own profile ---

// A name can be changed once: to words of letters.
void ChangeName(Session& session, const wire::NameChange& change) {
  using namespace engine::characters;
  wire::UserPayload& user = session.Me().user;
  // Spaces are no letters, so they are taken out of a copy for the check. The name itself keeps
  // them, and they count towards the longest length. A name of nothing but spaces leaves the copy
  // empty and is refused.
  std::string letters = change.name;
  std::erase(letters, ' ');
  if (user.nameUpdated || letters.empty() || Count(change.name) > kLongestName) return;
  if (!IsWritten(letters, Signs::kLetters)) return;
  user.name = change.name;
  user.nameUpdated = true;
}

void ChangeAvatar(Session& session, const wire::AvatarChange& change) {
  // Static, because BuiltIn reads and parses the file at each call. A changed file is therefore
  // noticed only after a restart.
  static const auto avatars = BuiltIn<wire::AvatarsList>("Config/avatars").avatars;
  wire::UserPayload& user = session.Me().user;
  // Without the check for an empty fbid, a player who has none could set an empty avatar, since
  // the two would be equal.
  bool isOwnPhoto = !user.fbid.empty() && change.avatarId == user.fbid;
  if (isOwnPhoto || std::ranges::find(avatars, change.avatarId) != avatars.end()) {
    user.avatarId = change.avatarId;
  }
}

void ChangeCountry(Session& session, const wire::CountryChange& change) {
  static const auto countries = BuiltIn<wire::CountryConfig>("Config/country").countries;
  if (std::ranges::find(countries, change.countryCode, &wire::Country::code) != countries.end()) {
    session.Me().user.countrCode = change.countryCode;
  }
}

void CountReviewPrompt(Session& session, const wire::AppReviewFreqUpdate& update) {
  session.Me().user.appReviewFreqIndex = update.appReviewFreqIndex;
}

// --- Other players ---

wire::Profile ProfileOf(const wire::UserPayload& user) {
  // Without a club the club's fields keep their defaults.
  wire::Profile profile{.userId = user.userId,
                        .fbid = user.fbid,
                        .name = user.name,
                        .avatarId = user.avatarId,
                        .gameCode = user.gameCode,
                        .countryCode = user.countrCode};
  ShowGames(user, profile);
  if (const auto& club = user.userClubData) {
    profile.clubName = club->ClubName;
    profile.BadgeID = club->BadgeID;
    profile.Designation = static_cast<int32_t>(club->designation);
  }
  return profile;
}

// Rivals have no account, so what a profile shows is derived from their experience and games. With
// 100 xp and 15 games won, coins are 100 / 3 * 10 = 330, as the division drops its remainder
// first. The won games split into 7 and 8, so the odd one goes to the games of four and the sum
// stays right.
wire::Profile ProfileOf(const Rival& rival, const Clubs& clubs) {
  int half = rival.gamesWon / 2;
  wire::Profile profile{.userId = rival.userId,
                        .name = rival.name,
                        .avatarId = rival.avatarId,
                        .coins = rival.xp / 3 * 10,
                        .xp = rival.xp,
                        .gameCode = rival.userId,
                        .countryCode = rival.countryCode,
                        .killCount = rival.gamesPlayed * 3,
                        .gamesPlayed = rival.gamesPlayed,
                        .twoGamesWon = half,
                        .fourGamesWon = rival.gamesWon - half,
                        .gamesWon = rival.gamesWon};
  // A rival's club isn't noted with the rival, so the members of all clubs are searched.
  for (const auto& club : clubs.All()) {
    auto member = std::ranges::find_if(
        club->rivals, [&](const auto& each) { return each->userID == rival.userId; });
    if (member == club->rivals.end()) continue;
    profile.clubName = club->data.name;
    profile.BadgeID = club->data.badgeID;
    profile.Designation = static_cast<int32_t>((*member)->Designation);
  }
  return profile;
}

void ShowProfile(Session& session, const wire::GetProfile& wanted) {
  Players& players = session.server.players;
  Player* player = players.FindById(wanted.userId);
  // The ways to find a player are tried in turn: user id, social network's id, game code. An empty
  // fbid is left out.
  if (!player && !wanted.fbid.empty()) player = players.Find(wanted.fbid, "");
  if (!player) player = players.FindByGameCode(wanted.gameCode);
  if (player) return session.Send("us", "GP", ProfileOf(player->user));
  // A rival's game code is its user id, as ProfileOf fills it in, so either of the two finds one.
  auto rival = FindRival(wanted.userId.empty() ? wanted.gameCode : wanted.userId);
  if (rival) return session.Send("us", "GP", ProfileOf(*rival, session.server.clubs));
  // Nobody any more.
  session.Send("us", "GP",
               wire::Profile{.userId = wanted.userId,
                             .fbid = wanted.fbid,
                             .avatarId = "avatar_1",
                             .gameCode = wanted.gameCode});
}

// --- The free chest ---

void OpenMagicChest(Session& session) {
  Player& me = session.Me();
  int64_t now = session.server.clock.UnixSeconds();
  // Drawn before it is known whether a chest may be opened; the last branch below sets it back to
  // 0.
  int coins = kBonusCoins[Chance().Int(0, std::size(kBonusCoins))];
  // bonusTime is the moment from which the timed chest is free again. It goes first, so a player's
  // magic chests are used up only while the timed one is still closed.
  if (me.bonusTime <= now) {
    me.bonusTime = now + kBonusPause;
  } else if (me.user.magicChest > 0) {
    --me.user.magicChest;
  } else {
    coins = 0;
  }
  me.user.coins += coins;
  // Sent even when nothing was won, so that the client learns the time left. That can't be
  // negative: it is 14400 just after the timed chest, and otherwise bonusTime lies ahead of now.
  session.Send("us", "DB",
               wire::DailyBonus{.coins = coins,
                                .magicChest = me.user.magicChest,
                                .dbTimeLeft = static_cast<int32_t>(me.bonusTime - now)});
}

const Handlers account = {
    {"us", "NC", Decoded<ChangeName>},    {"us", "AC", Decoded<ChangeAvatar>},
    {"us", "CC", Decoded<ChangeCountry>}, {"us", "APRF", Decoded<CountReviewPrompt>},
    {"us", "GP", Decoded<ShowProfile>},   {"us", "DB", Decoded<OpenMagicChest>},
};

}  // namespace
}  // namespace server
