/*
 * Turns tags into text in the player's language. Tags of the game come from a table that is read
 * at the first request, those of events from one table per bundle, which AddLocaleJSON fills. Both
 * go through Text, which picks the column of currLang when it is asked, so a change of language
 * needs no reload. Labels reach the same lookup through Translate, and "locale-change" tells other
 * listeners that texts may differ.
 */
#include "foundation/locale_manager.h"

#include <array>

#include "engine/filled_text.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/resources.h"
#include "foundation/any_lang_support.h"
#include "foundation/event_manager.h"
#include "foundation/locale.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "wire/account/documents.h"
#include "wire/json.h"
#include "wire/table/room_name.h"

namespace game {

template class Singleton<LocaleManager>;

namespace {

const Components<Locale, AnyLangSupport> components;

std::string Translate(std::string_view tag) { return Localized(tag); }
// Labels ask from the first scene on.
const bool labelsTranslate = (Label::translate = &Translate) != nullptr;

// One row per language; column points to the member of LocaleTag that holds its texts.
struct Language {
  Lang lang;
  std::string_view code;
  wire::Text wire::LocaleTag::*column;
  // Whether a phone in this language begins with it; all others begin with English.
  bool phoneChooses = false;
  bool rightToLeft = false;
};
// English must stay first, because both lookups fall back to row 0. Hindi and Null have no row and
// so become English. The size must match the rows: a spare one would have a null column.
constexpr std::array<Language, 8> kLanguages = {{
    {Lang::English, "en", &wire::LocaleTag::english},
    {Lang::Urdu, "ur", &wire::LocaleTag::urdu, false, true},
    {Lang::Arabic, "ar", &wire::LocaleTag::arabic, true, true},
    {Lang::Dutch, "nl", &wire::LocaleTag::dutch, true},
    {Lang::Portguese, "pt", &wire::LocaleTag::portguese, true},
    {Lang::Spanish, "es", &wire::LocaleTag::spanish, true},
    {Lang::Bengali, "bn", &wire::LocaleTag::bengali},
    {Lang::Indonesian, "in", &wire::LocaleTag::indonesian, true},
}};

const Language& LanguageOf(Lang lang) {
  for (const Language& language : kLanguages) {
    if (language.lang == lang) return language;
  }
  return kLanguages[0];
}

const Language& LanguageOf(std::string_view code) {
  for (const Language& language : kLanguages) {
    if (language.code == code) return language;
  }
  return kLanguages[0];
}

// A phone set to "pt" begins with Portguese, while "ur" is found but not chosen by the phone, and
// "fr" is not found: both begin with English.
Lang LanguageOfPhone() {
  std::string code = ThePhone().device->Language();
  // Indonesian has an old and a new code.
  const Language& language = LanguageOf(code == "id" ? "in" : code);
  return language.phoneChooses ? language.lang : Lang::English;
}

// The bytes of Arabic letters in UTF-8 lie outside both ranges, so they never count as Latin.
bool IsLatinLetter(char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); }

}  // namespace

void LocaleManager::OnCreated() {
  Singleton::OnCreated();
  constexpr auto kNone = int32_t(Lang::Null);
  int32_t stored = YRPlayerPrefs::GetInt(Prefs::CurrLang, kNone);
  if (stored != kNone) {
    // Goes through the table so that currLang has a row: a stored 7, Hindi, becomes English here,
    // though the stored number stays.
    currLang = LanguageOf(static_cast<Lang>(stored)).lang;
    return;
  }
  currLang = LanguageOfPhone();
  // Stored at once, so a later change of the phone's language does not change the game's.
  YRPlayerPrefs::SetInt(Prefs::CurrLang, int32_t(currLang));
}

std::string LocaleManager::GetLocaleString(std::string_view tag) {
  // The flag is set before reading, so a missing or damaged file is tried only once; after that
  // the tags themselves are shown.
  if (!std::exchange(tagsRead_, true)) {
    if (auto json = resources::Read("Config/locale")) Load(*json, allTags_);
  }
  return Text(allTags_, tag);
}

std::string LocaleManager::GetLocaleString(std::string_view tag, std::string_view search,
                                           std::string_view replace) {
  return GetLocaleReplace(GetLocaleString(tag), search, replace);
}

std::string LocaleManager::GetLocaleReplace(std::string_view tag, std::string_view search1,
                                            std::string_view replace1, std::string_view search2,
                                            std::string_view replace2) {
  // The second search runs over the text that already holds replace1, so it can also match inside
  // that.
  return GetLocaleReplace(GetLocaleString(tag, search1, replace1), search2, replace2);
}

std::string LocaleManager::GetLocaleReplace(std::string_view text, std::string_view search,
                                            std::string_view replace) {
  return FillIn(text, search, replace);
}

std::string LocaleManager::GetLocaleRoomType(wire::RoomType type) {
  return GetLocaleString(wire::RoomNameTag(type));
}

std::string LocaleManager::GetStringBasedOnLang(const wire::LocaleTag& row) const {
  const Language& language = LanguageOf(currLang);
  const std::string& text = row.*language.column;
  // The mark keeps the order of words where the text begins with a Latin name.
  bool needsMark = language.rightToLeft && !text.empty() && IsLatinLetter(text[0]);
  return needsMark ? "\u200F" + text : text;
}

void LocaleManager::SetLocaleString(Label& label, std::string_view tag, std::string_view search,
                                    std::string_view replace) {
  // Passes on the tag and the pair instead of finished text, since UpdateCurrLang has labels
  // translate again.
  label.SetTag(tag, {{std::string(search), std::string(replace)}});
}

std::string LocaleManager::GetEventLocaleString(const std::string& bundleID,
                                                std::string_view tag) const {
  auto table = eventTags_.find(bundleID);
  return table == eventTags_.end() ? std::string(tag) : Text(table->second, tag);
}

void LocaleManager::AddLocaleJSON(const std::string& bundleID, std::string_view json) {
  // Adding to a known bundle replaces rows with the same key and keeps the others. If loading
  // fails for a new one, its table stays empty and lookups give the tag, as for an unknown bundle.
  if (Load(json, eventTags_[bundleID])) Raise("locale-change");
}

void LocaleManager::UpdateCurrLang(std::string_view code) {
  // Must be set before the labels translate, as their lookup reads it. An unknown code selects and
  // stores English.
  currLang = ConvertStrToLang(code);
  YRPlayerPrefs::SetInt(Prefs::CurrLang, int32_t(currLang));
  for (Object* root : World::Current()->Roots()) {
    std::vector<Label*> labels;
    root->CollectInChildren(labels, true);
    for (Label* label : labels) label->Translate();
  }
  Raise("locale-change");
}

Lang LocaleManager::ConvertStrToLang(std::string_view code) { return LanguageOf(code).lang; }

std::string LocaleManager::ConvertLangToStr(Lang lang) {
  return std::string(LanguageOf(lang).code);
}

bool LocaleManager::Load(std::string_view json, Table& table) {
  wire::LocaleConfig config;
  std::string error;
  // Parsed into a local config first, so a failure leaves the table as it was.
  if (!wire::FromJson(json, config, &error)) {
    World::Current()->ReportError("table of texts", error);
    return false;
  }
  for (wire::LocaleTag& row : config.localeTags) {
    // Copied because the row is moved away in the next statement. Of two rows with the same key
    // the later one wins.
    std::string key = row.key;
    table[key] = std::make_shared<const wire::LocaleTag>(std::move(row));
  }
  return true;
}

std::string LocaleManager::Text(const Table& table, std::string_view tag) const {
  auto row = table.find(std::string(tag));
  // A missing row shows as its tag, but a row whose column is empty gives an empty text.
  return row == table.end() ? std::string(tag) : GetStringBasedOnLang(*row->second);
}

}  // namespace game
