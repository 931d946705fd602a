/*
 * Makes up players from 32-bit seeds, so that nothing about them has to be stored. MakeRival draws
 * a person from a generator that starts with the seed, RivalsOf gets its seeds from a name and an
 * index, and FindRival reads the seed back out of an id. The order of the draws must stay as it
 * is: another one would turn known rivals into other people.
 */
#include "server/rivals.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "engine/random.h"
#include "server/levels.h"
#include "server/portraits.h"

namespace server {
namespace {

constexpr int kHighestLevel = 60;

struct Country {
  const char* code;
  int men;  // the first ones
  const char* names[8];
};
constexpr Country kCountries[] = {
    {"IN", 5, {"Aarav", "Rohan", "Kabir", "Vikram", "रवि", "Diya", "Priya", "Ananya"}},
    {"PK", 4, {"Bilal", "Hamza", "Usman", "Faizan", "Ayesha", "Zainab", "Mahnoor", "سارہ"}},
    {"BD", 4, {"Rafi", "Tanvir", "Sakib", "Arif", "Nusrat", "Farhana", "Mim", "রিয়া"}},
    {"SA", 5, {"Omar", "Faisal", "Khalid", "Sultan", "محمد", "Noura", "Reem", "Lama"}},
    {"EG", 4, {"Karim", "Youssef", "Tarek", "Amr", "Salma", "Mariam", "Habiba", "ليلى"}},
    {"BR", 5, {"Lucas", "Thiago", "Rafael", "Caio", "João", "Beatriz", "Camila", "Luana"}},
    {"MX", 4, {"Mateo", "Diego", "Emilio", "Iker", "Ximena", "Valeria", "Regina", "Sofía"}},
    {"ES", 4, {"Pablo", "Hugo", "Álvaro", "Marcos", "Lucía", "Carmen", "Inés", "Nerea"}},
    {"NL", 4, {"Daan", "Sem", "Bram", "Jesse", "Emma", "Sanne", "Fleur", "Lotte"}},
    {"ID", 4, {"Budi", "Agus", "Wira", "Rizky", "Putri", "Dewi", "Siti", "Ayu"}},
};

template <class T, size_t N>
const T& Any(engine::Random& chance, const T (&values)[N]) {
  return values[chance.Int(0, static_cast<int>(N))];
}

// FNV-1a over the name, with a start that depends on the number; the last steps mix high bits into
// low ones.
uint32_t Seed(std::string_view name, int number) {
  uint32_t hash = 2166136261u + static_cast<uint32_t>(number) * 0x9E3779B9u;
  for (unsigned char sign : name) hash = (hash ^ sign) * 16777619u;
  hash = (hash ^ hash >> 16) * 0x85EBCA6Bu;
  return hash ^ hash >> 13;
}

// Somewhere within the level.
int32_t ExperienceAt(int level, engine::Random& chance) {
  return chance.Int(LevelStart(level), LevelStart(level + 1));
}

// --- The id: "R", then the seed in digits that can't be mixed up ---

constexpr std::string_view kDigits = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
constexpr int kBits = 5;
constexpr int kLength = 7;

wire::Text IdOf(uint32_t seed) {
  std::string id = "R";
  for (int i = kLength - 1; i >= 0; --i) {
    // Seven digits have room for 35 bits, so the first one carries just the top two of the seed.
    // Seed 33 is 1 * 32 + 1 and becomes R2222233.
    id += kDigits[uint64_t{seed} >> i * kBits & (kDigits.size() - 1)];
  }
  return id;
}

}  // namespace

std::optional<Rival> FindRival(std::string_view userId) {
  if (userId.size() != kLength + 1) return {};
  uint64_t seed = 0;
  // A sign that is no digit counts as 31 here. Comparing the ids below rejects it, as it does a
  // wrong first letter or a number beyond 32 bits.
  for (char sign : userId.substr(1)) seed = seed << kBits | (kDigits.find(sign) & 31);
  Rival found = MakeRival(static_cast<uint32_t>(seed));
  if (found.userId != userId) return {};
  return found;
}

Rival MakeRival(uint32_t seed) {
  engine::Random chance(seed);
  const Country& country = Any(chance, kCountries);
  int person = chance.Int(0, 8);
  std::string name = country.names[person];
  // Some names were taken.
  if (chance.Int(0, 4) == 0) name += std::to_string(chance.Int(1, 100));
  Rival rival{.seed = seed,
              .userId = IdOf(seed),
              .name = name,
              .avatarId = AnyPortrait(chance, person >= country.men),
              .countryCode = country.code,
              .level = chance.Int(5, kHighestLevel)};
  rival.xp = ExperienceAt(rival.level, chance);
  rival.gamesPlayed = rival.xp / chance.Int(60, 90);
  // With 6000 xp, draws of 75 and 45 give 80 games, of which 36 are won.
  rival.gamesWon = rival.gamesPlayed * chance.Int(20, 60) / 100;
  return rival;
}

std::vector<Rival> RivalsOf(std::string_view name, int count) {
  std::vector<Rival> rivals;
  for (int i = 0; i < count; ++i) rivals.push_back(MakeRival(Seed(name, i)));
  return rivals;
}

int64_t Rival::Score(const Season& season, int64_t best) const {
  // The season's number goes above the 32 bits of the seed. Within a season the draws repeat, so
  // for the same best the score moves with progress alone.
  engine::Random chance(seed ^ static_cast<uint64_t>(season.number) << 32);
  float luck = chance.Unit();
  int games = chance.Int(12, 60);
  double played = std::clamp(season.Progress(), 0.0, 1.0) * games;
  double won = 0;
  double all = 0;
  for (int i = 0; i < games; ++i) {
    double prize = chance.Float(0, 1);
    // Prizes still to come count here too, as the score depends on the part of the total that is
    // won so far.
    all += prize;
    if (i + 1 <= played) won += prize;
  }
  // Squaring pulls the shares down: luck of 0.5 gives 0.2875. With a best of 1000 and half of the
  // prizes won, the score is 143.
  double share = 0.05 + 0.95 * luck * luck;
  return static_cast<int64_t>(static_cast<double>(best) * share * won / all);
}

}  // namespace server
