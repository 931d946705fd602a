/*
 * Builds the records by which a table knows its players, both people and bots. People are copied
 * from their account, while a bot is first invented as a PlayerStat by MakeBot and then turned
 * into a seat by the second SeatOf, so that name, portrait and code agree in both. Names and codes
 * come from lists that live on between calls and are shared by all tables, which keeps recent ones
 * from returning soon.
 */
#include "server/table/people.h"

#include <algorithm>
#include <deque>
#include <iterator>
#include <string>
#include <vector>

#include "server/chance.h"
#include "server/portraits.h"

namespace server {
namespace {

constexpr const char* kWomen[] = {"Noor",  "Aisha", "Putri", "Sofia", "Emma", "Clara", "Dewi",
                                  "Farah", "Ines",  "Lina",  "Nadia", "Rosa", "Vera",  "Yara"};
constexpr const char* kMen[] = {"Mateo", "Lucas", "Omar",  "Rafi",  "Bilal", "Hugo",
                                "Jonas", "Karim", "Marco", "Pablo", "Qamar", "Samir",
                                "Tiago", "Usman", "Wira",  "Zain"};
constexpr const char* kCountries[] = {"IN", "PK", "SA", "ID", "BR", "NL", "EG", "BD"};
constexpr int kDices = 28;  // the basic ones

template <class T, size_t N>
const T& Any(const T (&values)[N]) {
  // Relies on Int leaving out its upper bound, since N would be one past the end.
  return values[Chance().Int(0, static_cast<int>(N))];
}

// Whoever was chosen goes to the end of the line, so that nobody sits at a table twice.
const char* NextName() {
  static std::vector<const char*> line = [] {
    std::vector<const char*> all(std::begin(kWomen), std::end(kWomen));
    all.insert(all.end(), std::begin(kMen), std::end(kMen));
    return all;
  }();
  // Only the front half is drawn from. Of 30 names that is index 0 to 14; the chosen one lands at
  // 29 and moves up one place with each later draw, so at least 15 others come before it returns.
  auto chosen = line.begin() + Chance().Int(0, static_cast<int>(line.size() / 2));
  std::rotate(chosen, chosen + 1, line.end());
  return line.back();
}

// A table knows its players by their codes, so none comes back soon.
std::string NextCode() {
  constexpr size_t kRemembered = 1000;
  static std::deque<int> last;
  // A number that is still remembered moves up to the next free one, so a draw near the top can
  // end above the range.
  int code = Chance().Int(10'000, 100'000);
  while (std::ranges::find(last, code) != last.end()) ++code;
  last.push_back(code);
  if (last.size() > kRemembered) last.pop_front();
  return "BOT" + std::to_string(code);
}

wire::List<wire::Box<wire::TokenInfo>> TokensAtHome() {
  wire::List<wire::Box<wire::TokenInfo>> tokens;
  for (int id = 0; id < 4; ++id) tokens.push_back(wire::TokenInfo{.id = id});
  return tokens;
}

}  // namespace

wire::PlayerInfo SeatOf(const wire::UserPayload& user) {
  return {.id = user.userId,
          .name = user.name,
          .avatarId = user.avatarId,
          .fbid = user.fbid,
          .tokens = TokensAtHome(),
          .diceId = user.activeDice,
          .gameCode = user.gameCode};
}

wire::PlayerStat StatOf(const wire::UserPayload& user) {
  wire::PlayerStat stat{.name = user.name,
                        .avatarId = user.avatarId,
                        .gameCode = user.gameCode,
                        .countryCode = user.countrCode};
  ShowGames(user, stat);
  if (const auto& club = user.userClubData) {
    stat.clubName = club->ClubName;
    stat.badgeID = club->BadgeID;
    stat.designation = static_cast<int32_t>(club->designation);
  }
  return stat;
}

// When the overload for a whole table rejects a bot for its portrait, the name and code of that
// bot are used up all the same.
wire::PlayerStat MakeBot() {
  auto& chance = Chance();
  int played = chance.Int(20, 900);
  const char* name = NextName();
  // This compares pointers, not text. It works because NextName hands out the very pointers that
  // stand in kWomen and kMen.
  bool isWoman = std::ranges::find(kWomen, name) != std::end(kWomen);
  wire::PlayerStat bot{.name = name,
                       .avatarId = AnyPortrait(chance, isWoman),
                       .xp = played * chance.Int(12, 30),
                       .coins = chance.Int(10, 2'000) * 100,
                       .gameCode = NextCode(),
                       .countryCode = Any(kCountries),
                       .killCount = played * 3,
                       .gamesPlayed = played,
                       .twoGamesWon = played / 4,
                       .fourGamesWon = played / 8,
                       .teamGamesWon = played / 16};
  // Summed from the parts so that the totals agree: 100 games played give 25 + 12 + 6 = 43 won.
  bot.gamesWon = bot.twoGamesWon + bot.fourGamesWon + bot.teamGamesWon;
  return bot;
}

wire::PlayerInfo SeatOf(const wire::PlayerStat& bot) {
  // A bot has no account, so its code serves as its id too. The dice are drawn anew on each call,
  // so make the seat once and keep it.
  return {.id = bot.gameCode,
          .name = bot.name,
          .avatarId = bot.avatarId,
          .tokens = TokensAtHome(),
          .diceId = std::to_string(Chance().Int(1, kDices + 1)),
          .gameCode = bot.gameCode};
}

}  // namespace server
