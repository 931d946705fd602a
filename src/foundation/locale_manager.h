#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "foundation/lang.h"
#include "foundation/singleton.h"

namespace wire {
struct LocaleTag;
enum class RoomType : int32_t;
}  // namespace wire

namespace engine {
class Label;
}

namespace game {

using namespace engine;

// The texts of the game. Code and layouts write every text as a tag, and assets/config/locale.json
// has a row for each tag with its text in all languages.
//
// - A layout writes text="CLASSIC", and code label.SetTag("CLASSIC"). Such labels follow the
//   language by themselves.
// - A text that code puts together comes from Localized. Its screen listens to
//   "locale-change" and puts it together anew.
// - A text with a number in it says in Arabic how the word behind it is counted: see
//   "engine/filled_text.h".
class LocaleManager : public Singleton<LocaleManager> {
 public:
  Lang currLang = Lang::English;

  void OnCreated() override;

  // The tag's text in the current language; a tag without a row is its own text.
  std::string GetLocaleString(std::string_view tag);
  // The same with every `search` replaced.
  std::string GetLocaleString(std::string_view tag, std::string_view search,
                              std::string_view replace);
  std::string GetLocaleReplace(std::string_view tag, std::string_view search1,
                               std::string_view replace1, std::string_view search2,
                               std::string_view replace2);
  // Replaces in any text, without a look at the table.
  static std::string GetLocaleReplace(std::string_view text, std::string_view search,
                                      std::string_view replace);
  std::string GetLocaleRoomType(wire::RoomType type);
  std::string GetStringBasedOnLang(const wire::LocaleTag& row) const;
  // Puts a tag's text into a label.
  void SetLocaleString(Label& label, std::string_view tag, std::string_view search = {},
                       std::string_view replace = {});

  // The texts that a special event brings along.
  std::string GetEventLocaleString(const std::string& bundleID, std::string_view tag) const;
  bool HasEventTexts(const std::string& bundleID) const { return eventTags_.contains(bundleID); }
  // Takes rows from a table of the same form as the built-in one. Raises "locale-change".
  void AddLocaleJSON(const std::string& bundleID, std::string_view json);

  Lang GetCurrLang() const { return currLang; }
  std::string GetCurrLangStr() const { return ConvertLangToStr(currLang); }
  // Takes a two-letter code and remembers the language. Raises "locale-change".
  void UpdateCurrLang(std::string_view code);
  // English for an unknown code.
  static Lang ConvertStrToLang(std::string_view code);
  static std::string ConvertLangToStr(Lang lang);

 private:
  using Table = std::unordered_map<std::string, std::shared_ptr<const wire::LocaleTag>>;
  static bool Load(std::string_view json, Table& table);
  std::string Text(const Table& table, std::string_view tag) const;

  bool tagsRead_ = false;
  Table allTags_;
  std::unordered_map<std::string, Table> eventTags_;
};

// The tag's text in the player's language; with more arguments, with every `search` replaced.
template <class... Replaced>
std::string Localized(std::string_view tag, const Replaced&... replaced) {
  return The<LocaleManager>().GetLocaleString(tag, replaced...);
}

}  // namespace game
