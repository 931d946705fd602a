#pragma once

#include "wire/record.h"

namespace wire {

// One level.
struct Level {
  int32_t max = 0;  // experience that the level spans
  Text sign;        // title: a locale tag, perhaps followed by " - " and plain text

  static constexpr auto wire = Fields(
      Field<&Level::max>(),
      Field<&Level::sign>());
};

// The levels, the first one first.
struct LevelConfig {
  int32_t version = 0;
  List<Level> levels;

  static constexpr auto wire = Fields(
      Field<&LevelConfig::version>(),
      Field<&LevelConfig::levels>());
};

// The avatars to choose from.
struct AvatarsList {
  int32_t version = 0;
  List<Text> avatars;

  static constexpr auto wire = Fields(
      Field<&AvatarsList::version>(),
      Field<&AvatarsList::avatars>("options"));
};

// A text in every language.
struct LocaleTag {
  Text key;
  Text english;
  Text urdu;
  Text arabic;
  Text dutch;
  Text spanish;
  Text portguese;
  Text indonesian;
  Text bengali;

  static constexpr auto wire = Fields(
      Field<&LocaleTag::key>("k"),
      Field<&LocaleTag::english>("en"),
      Field<&LocaleTag::urdu>("ur"),
      Field<&LocaleTag::arabic>("ar"),
      Field<&LocaleTag::dutch>("nl"),
      Field<&LocaleTag::spanish>("es"),
      Field<&LocaleTag::portguese>("pt"),
      Field<&LocaleTag::indonesian>("in"),
      Field<&LocaleTag::bengali>("bn"));
};

// A table of texts.
struct LocaleConfig {
  int32_t version = 0;
  List<LocaleTag> localeTags;

  static constexpr auto wire = Fields(
      Field<&LocaleConfig::version>(),
      Field<&LocaleConfig::localeTags>("tags"));
};

struct Country {
  Text name;
  Text code;

  static constexpr auto wire = Fields(
      Field<&Country::name>(),
      Field<&Country::code>());
};

struct CountryConfig {
  int32_t version = 0;
  List<Country> countries;

  static constexpr auto wire = Fields(
      Field<&CountryConfig::version>(),
      Field<&CountryConfig::countries>("all"));
};

// One quest.
struct Quest {
  Text id;
  Text name;
  int32_t reqCpunt = 0;  // progress that completes it
  int32_t chestRewardId = 0;
  Text enDescription;
  Text arDescription;

  static constexpr auto wire = Fields(
      Field<&Quest::id>(),
      Field<&Quest::name>("n"),
      Field<&Quest::reqCpunt>("req"),
      Field<&Quest::chestRewardId>("cr"),
      Field<&Quest::enDescription>("ed"),
      Field<&Quest::arDescription>("ard"));
};

struct QuestConfig {
  int32_t version = 0;
  List<Quest> quests;

  static constexpr auto wire = Fields(
      Field<&QuestConfig::version>(),
      Field<&QuestConfig::quests>());
};

// One kind of dice.
struct DiceInfo {
  Text id;
  Text name;
  Text description;
  Text arDescription;
  Text location;  // skill text
  Text arLocation;
  int32_t roomType = 0;
  int32_t gameMode = 0;
  int32_t teamUp = 0;
  List<float> undoCosts;  // factors by dice level

  static constexpr auto wire = Fields(
      Field<&DiceInfo::id>(),
      Field<&DiceInfo::name>("n"),
      Field<&DiceInfo::description>("d"),
      Field<&DiceInfo::arDescription>("ard"),
      Field<&DiceInfo::location>("l"),
      Field<&DiceInfo::arLocation>("arl"),
      Field<&DiceInfo::roomType>("rt"),
      Field<&DiceInfo::gameMode>("gm"),
      Field<&DiceInfo::teamUp>("tu"),
      Field<&DiceInfo::undoCosts>("uc"));
};

struct DiceConfig {
  int32_t version = 0;
  List<DiceInfo> dices;

  static constexpr auto wire = Fields(
      Field<&DiceConfig::version>(),
      Field<&DiceConfig::dices>());
};

// A language that a club can speak.
struct Language {
  Text name;
  Text code;
  Text nativeName;

  static constexpr auto wire = Fields(
      Field<&Language::name>(),
      Field<&Language::code>(),
      Field<&Language::nativeName>());
};

struct LanguageConfig {
  int32_t version = 0;
  List<Language> languages;

  static constexpr auto wire = Fields(
      Field<&LanguageConfig::version>(),
      Field<&LanguageConfig::languages>("all"));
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
