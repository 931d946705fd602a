/*
 * Describes versioned documents, such as levels, quests and dice, as plain structs. A document
 * pairs its version with one list, whose entries are structs of their own or, for the avatars,
 * bare texts. The wire member names the fields for the formatter, with a string where the name on
 * the wire is set by hand. A new struct must also join DocumentRecords, since the formatters are
 * instantiated from that list.
 */
#pragma once

#include "wire/record.h"

namespace wire {

// One level.
struct Level {
  int32_t max = 0;  // experience that the level spans
  Text sign;        // title: a locale tag, perhaps followed by " - " and plain text

  // A template, so that the members are looked up through T only on use, when the struct is
  // complete.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::max>(),
      Field<&T::sign>());
};

// The levels, the first one first.
struct LevelConfig {
  int32_t version = 0;
  List<Level> levels;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::levels>());
};

// The avatars to choose from.
struct AvatarsList {
  int32_t version = 0;
  // Travels as "options", so renaming the member leaves the format alone.
  List<Text> avatars;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::avatars>("options"));
};

// A text in every language.
struct LocaleTag {
  Text key;
  Text english;
  Text urdu;
  Text arabic;
  Text dutch;
  Text spanish;
  // The member's spelling stays in the code; the wire says "pt".
  Text portguese;
  // Sent as "in", the older language code for Indonesian, not as "id".
  Text indonesian;
  Text bengali;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::key>("k"),
      Field<&T::english>("en"),
      Field<&T::urdu>("ur"),
      Field<&T::arabic>("ar"),
      Field<&T::dutch>("nl"),
      Field<&T::spanish>("es"),
      Field<&T::portguese>("pt"),
      Field<&T::indonesian>("in"),
      Field<&T::bengali>("bn"));
};

// A table of texts.
struct LocaleConfig {
  int32_t version = 0;
  List<LocaleTag> localeTags;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::localeTags>("tags"));
};

struct Country {
  Text name;
  Text code;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::name>(),
      Field<&T::code>());
};

struct CountryConfig {
  int32_t version = 0;
  // Travels as "all", like the list in LanguageConfig.
  List<Country> countries;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::countries>("all"));
};

// One quest.
struct Quest {
  Text id;
  Text name;
  int32_t reqCpunt = 0;  // progress that completes it
  int32_t chestRewardId = 0;
  // The English text is "ed" here but "d" in DiceInfo, while the Arabic one is "ard" in both.
  Text enDescription;
  Text arDescription;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>(),
      Field<&T::name>("n"),
      Field<&T::reqCpunt>("req"),
      Field<&T::chestRewardId>("cr"),
      Field<&T::enDescription>("ed"),
      Field<&T::arDescription>("ard"));
};

struct QuestConfig {
  int32_t version = 0;
  List<Quest> quests;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::quests>());
};

// One kind of dice.
struct DiceInfo {
  Text id;
  Text name;
  Text description;
  Text arDescription;
  Text location;  // skill text
  Text arLocation;
  // These three are plain numbers, not enums, and stay 0 unless something sets them.
  int32_t roomType = 0;
  int32_t gameMode = 0;
  int32_t teamUp = 0;
  // Empty until filled, so check its size before picking a factor by level.
  List<float> undoCosts;  // factors by dice level

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::id>(),
      Field<&T::name>("n"),
      Field<&T::description>("d"),
      Field<&T::arDescription>("ard"),
      Field<&T::location>("l"),
      Field<&T::arLocation>("arl"),
      Field<&T::roomType>("rt"),
      Field<&T::gameMode>("gm"),
      Field<&T::teamUp>("tu"),
      Field<&T::undoCosts>("uc"));
};

struct DiceConfig {
  int32_t version = 0;
  List<DiceInfo> dices;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::dices>());
};

// A language that a club can speak.
struct Language {
  Text name;
  Text code;
  Text nativeName;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::name>(),
      Field<&T::code>(),
      Field<&T::nativeName>());
};

struct LanguageConfig {
  int32_t version = 0;
  List<Language> languages;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::languages>("all"));
};

using DocumentRecords = Records<
    Level,
    LevelConfig,
    AvatarsList,
    LocaleTag,
    LocaleConfig,
    Country,
    CountryConfig,
    Quest,
    QuestConfig,
    DiceInfo,
    DiceConfig,
    Language,
    LanguageConfig>;

}  // namespace wire
