#include "server/clubs/rival_clubs.h"

#include <string_view>
#include <utility>
#include <vector>

namespace server {
namespace {

using enum wire::ClubType;

struct Founding {
  const char* name;
  int badge;
  const char* country;
  const char* language;
  int minimumLevel;
  int size;
  wire::ClubType type = OPEN;
};
constexpr Founding kFoundings[] = {
    {"MIDNIGHT PAWNS", 9, "NL", "EN", 1, 31},
    {"RIVER KINGS", 6, "DE", "EN", 1, 42},
    {"LUCKY SIXES", 101, "IN", "EN", 1, 38, CLOSE},
    {"GREY WOLVES", 8, "NO", "EN", 5, 27},
    {"LATE NIGHT DICE", 5, "GB", "EN", 1, 19},
    {"SUNDAY ROLLERS", 3, "US", "EN", 1, 44},
    {"LOS DADOS LOCOS", 4, "MX", "ES", 1, 36},
    {"REYES DEL TABLERO", 102, "ES", "ES", 5, 23, CLOSE},
    {"PEONES VALIENTES", 2, "AR", "ES", 1, 17},
    {"TURMA DO DADO", 7, "BR", "PT", 1, 40},
    {"REIS DA SORTE", 1, "BR", "PT", 1, 29},
    {"SORTE GRANDE", 10, "PT", "PT", 5, 14, CLOSE},
    {"DE GOUDEN PION", 11, "NL", "NL", 1, 33},
    {"ZES GOOIEN", 12, "BE", "NL", 1, 21},
    {"RAJA DADU", 3, "ID", "IN", 1, 45},
    {"TEMAN LUDO", 5, "ID", "IN", 1, 26},
    {"صقور النرد", 8, "SA", "AR", 1, 39},
    {"ملوك الطاولة", 101, "EG", "AR", 5, 30, CLOSE},
    {"ليالي اللعب", 4, "AE", "AR", 1, 18},
    {"شاہی گوٹیاں", 2, "PK", "UR", 1, 37},
    {"لاہور کے یار", 9, "PK", "UR", 1, 24},
    {"লুডোর রাজা", 6, "BD", "BN", 1, 41},
    {"ছক্কার দল", 7, "BD", "BN", 1, 22},
    {"LUDO DOST", 1, "IN", "EN", 1, 43},
};

// What the clubs say of themselves.
constexpr std::pair<std::string_view, const char*> kDescriptions[] = {
    {"EN", "Late players, good manners. New friends welcome!"},
    {"EN", "We play every evening and never leave a game."},
    {"EN", "Win together, lose together, laugh a lot."},
    {"ES", "Jugamos cada noche. ¡Trae buen humor!"},
    {"ES", "Aquí nadie abandona una partida."},
    {"PT", "Jogo limpo e boa conversa. Vem!"},
    {"PT", "Toda noite tem partida. Chega mais!"},
    {"NL", "Gezellig spelen, elke avond. Welkom!"},
    {"IN", "Main tiap malam, santai tapi menang!"},
    {"AR", "نلعب كل مساء. أهلًا بالأصدقاء الجدد!"},
    {"UR", "روز شام کو کھیل، سب کو خوش آمدید!"},
    {"BN", "প্রতি সন্ধ্যায় খেলা, নতুন বন্ধুরা এসো!"},
};

// In the club's language; several take turns.
const char* AboutUs(const Founding& founding) {
  std::vector<const char*> fitting;
  for (const auto& [language, text] : kDescriptions) {
    if (language == founding.language) fitting.push_back(text);
  }
  return fitting.empty() ? "" : fitting[static_cast<size_t>(founding.size) % fitting.size()];
}

constexpr int kLeaders = 3;  // the leader and two others

}  // namespace

wire::MemberData MemberOf(const Rival& rival) {
  return {.userID = rival.userId,
          .gameCode = rival.userId,
          .name = rival.name,
          .Designation = wire::ClubMemDesignation::MEMBER,
          .AvatarID = rival.avatarId};
}

void FoundRivalClubs(Clubs& clubs) {
  for (const Founding& founding : kFoundings) {
    Club& club = clubs.Add({.name = founding.name,
                            .type = founding.type,
                            .badgeID = founding.badge,
                            .languageCode = founding.language,
                            .countryCode = founding.country,
                            .minimumLevel = founding.minimumLevel,
                            .description = AboutUs(founding)});
    for (const Rival& rival : RivalsOf(founding.name, founding.size)) {
      wire::MemberData member = MemberOf(rival);
      int place = static_cast<int>(club.rivals.size());
      if (place < kLeaders) {
        member.Designation =
            place == 0 ? wire::ClubMemDesignation::LEADER : wire::ClubMemDesignation::COLEADER;
      }
      member.Donations = static_cast<int32_t>(rival.seed % 40);
      club.rivals.push_back(member);
    }
  }
}

}  // namespace server
