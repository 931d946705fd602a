/*
 * Holds what rivals say in the feed, by language, and draws one text at random. A language code
 * picks an entry of the table, and one of its two lists gives the text: talk for what rivals say
 * unasked, answers for what they reply to a player. Nothing is remembered between calls, so the
 * same text can come twice in a row.
 */
#include "server/clubs/club_phrases.h"

#include <algorithm>
#include <iterator>

#include "server/chance.h"

namespace server {
namespace {

// The sizes are fixed, so a new language has to fill both lists: places left open would be null,
// and making a std::string of null is undefined.
struct Phrases {
  std::string_view language;
  // There must be more of these than the eight recent lines that ClubLife::Talk avoids, or its
  // search for a fresh phrase might not end. Ten leave at least two to choose from.
  const char* talk[10];
  const char* answers[5];
};
// The first entry stands in for languages that are not listed, so English has to stay in front.
constexpr Phrases kPhrases[] = {
    {"EN",
     {"Who is up for a round?", "Three wins in a row!", "So close to the last face…",
      "Good luck today, everyone!", "That six came just in time", "Great game! One more?",
      "We climb the league this week", "My pawn was captured twice", "Thanks for the gems!",
      "Anyone awake?"},
     {"Hey there!", "Ha, same here", "Good one!", "Count me in", "Well said"}},
    {"UR",
     {"کون کھیلے گا؟", "لگاتار تین جیت!", "بس ایک رخ رہ گیا", "سب کو نیک تمنائیں!",
      "چھکا وقت پر آیا", "مزہ آ گیا! ایک اور؟", "اس ہفتے ہم اوپر جائیں گے",
      "میری گوٹی دو بار ماری گئی", "جواہرات کا شکریہ!", "کوئی جاگ رہا ہے؟"},
     {"السلام علیکم!", "میرا بھی یہی حال", "کیا بات ہے!", "میں بھی تیار ہوں", "بالکل ٹھیک"}},
    {"AR",
     {"من يلعب معي؟", "ثلاثة انتصارات متتالية!", "بقي وجه واحد فقط", "حظاً موفقاً للجميع!",
      "جاءت الستة في وقتها", "لعبة رائعة! واحدة أخرى؟", "سنصعد في الدوري هذا الأسبوع",
      "أُسرت قطعتي مرتين", "شكراً على الجواهر!", "هل من أحد مستيقظ؟"},
     {"أهلاً وسهلاً!", "وأنا كذلك", "أحسنت!", "أنا معكم", "كلام جميل"}},
    {"NL",
     {"Wie heeft zin in een potje?", "Drie keer achter elkaar gewonnen!", "Nog maar één vlak!",
      "Succes vandaag, allemaal!", "Die zes kwam precies op tijd", "Mooi spel! Nog een?",
      "Deze week gaan we omhoog", "Mijn pion is twee keer geslagen", "Bedankt voor de gems!",
      "Nog iemand wakker?"},
     {"Hoi!", "Ha, ik ook", "Goed zo!", "Ik doe mee", "Zo is het"}},
    {"ES",
     {"¿Quién se apunta?", "¡Tres victorias seguidas!", "Solo me falta una cara",
      "¡Suerte a todos hoy!", "Ese seis llegó justo a tiempo", "¡Gran partida! ¿Otra?",
      "Esta semana subimos en la liga", "Me capturaron la ficha dos veces",
      "¡Gracias por las gemas!", "¿Alguien despierto?"},
     {"¡Hola!", "Ja, yo igual", "¡Muy bien!", "Me apunto", "Bien dicho"}},
    {"PT",
     {"Quem topa uma partida?", "Três vitórias seguidas!", "Só falta uma face",
      "Boa sorte a todos hoje!", "Esse seis veio na hora certa", "Que jogo! Mais um?",
      "Esta semana subimos na liga", "Capturaram meu peão duas vezes", "Valeu pelas gemas!",
      "Alguém acordado?"},
     {"Oi!", "Ha, eu também", "Boa!", "Tô dentro", "Falou bem"}},
    {"IN",
     {"Siapa mau main?", "Menang tiga kali berturut-turut!", "Tinggal satu sisi lagi",
      "Semoga beruntung hari ini!", "Angka enam datang tepat waktu", "Seru! Sekali lagi?",
      "Minggu ini kita naik liga", "Bidakku ditangkap dua kali", "Makasih permatanya!",
      "Ada yang masih bangun?"},
     {"Halo!", "Haha, sama", "Mantap!", "Aku ikut", "Setuju"}},
    {"BN",
     {"কে খেলবে?", "টানা তিনটা জয়!", "আর একটা পিঠ বাকি", "সবার জন্য শুভকামনা!", "ছক্কাটা ঠিক সময়ে এল",
      "দারুণ খেলা! আরেকটা?", "এই সপ্তাহে আমরা উপরে উঠব", "আমার গুটি দুবার কাটা পড়ল",
      "রত্নের জন্য ধন্যবাদ!", "কেউ জেগে আছে?"},
     {"কেমন আছ?", "আমারও তাই", "দারুণ!", "আমিও আছি", "ঠিক বলেছ"}},
};

// Codes are compared exactly: "NL" finds Dutch, while "nl" falls back to English. The result
// refers to the table and does not depend on how long the argument lives.
const Phrases& In(std::string_view language) {
  auto found = std::ranges::find(kPhrases, language, &Phrases::language);
  return found == std::end(kPhrases) ? kPhrases[0] : *found;
}

template <class List>
std::string Any(const List& list) {
  return list[size_t(Chance().Int(0, int(std::size(list))))];
}

}  // namespace

std::string AnyPhrase(std::string_view languageCode) { return Any(In(languageCode).talk); }
// ClubLife posts these without a look at recent lines, so having fewer than eight does no harm
// here.
std::string AnyAnswer(std::string_view languageCode) { return Any(In(languageCode).answers); }

}  // namespace server
