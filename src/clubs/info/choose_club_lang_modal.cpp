/*
 * Lists the club languages with the current one on top and lets the player tick another.
 * Initialize works out the current code and fills the rows; a tap raises "clublang-toggle", and
 * LanguageToggled moves the tick and decides whether saving is possible. SaveLangChange announces
 * the ticked code, stores it and closes.
 */
#include "clubs/info/choose_club_lang_modal.h"

#include "account/config_manager.h"
#include "clubs/info/club_texts.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "wire/account/documents.h"

namespace game {
namespace {

const Components<LanguageScrollItem, ChooseClubLangModal> components;

}  // namespace

void LanguageScrollItem::SetInfo(const std::string& code, const std::string& name) {
  code_ = code;
  languageName->SetText(name);
}

void LanguageScrollItem::OnPressed() { Raise("clublang-toggle", code_); }

void ChooseClubLangModal::OnCreated() {
  ListenWhileShown("clublang-toggle", this, &ChooseClubLangModal::LanguageToggled);
}

// The current one comes first.
void ChooseClubLangModal::Initialize() {
  std::string chosen = YRPlayerPrefs::GetString(Prefs::ClubLang);
  // Without a stored choice the game's own language is used, in upper case.
  selected_ =
      chosen.empty() ? characters::Upper(The<LocaleManager>().GetCurrLangStr()) : std::move(chosen);
  AddRow(0, selected_, LanguageName(selected_));
  size_t rows = 1;
  for (const auto& language : The<ConfigManager>().GetLanguageConfig().languages) {
    // The current language already has row 0 and is skipped here. With A, B and C in the config
    // and B current, the rows read B, A, C.
    if (language.code != selected_) AddRow(rows++, language.code, language.nativeName);
  }
  // Comes last because it sets the tick on rows that must exist by then; it also turns the save
  // button off, as nothing has changed yet.
  LanguageToggled(selected_);
}

void ChooseClubLangModal::AddRow(size_t index, const std::string& code, const std::string& name) {
  // Rows from an earlier call are filled again, and a new one is made only at the end. The index
  // may therefore never skip past rows_.size().
  if (index == rows_.size()) {
    Object& row = Instantiate(languagePrefab, languageHolder.get());
    rows_.push_back(row.Get<LanguageScrollItem>());
  }
  rows_[index]->SetInfo(code, name);
}

void ChooseClubLangModal::LanguageToggled(const std::string& code) {
  tentative_ = code;
  saveBtn->SetInteractable(tentative_ != selected_);
  for (auto& row : rows_) row->UpdateToggle(tentative_);
}

void ChooseClubLangModal::SaveLangChange() {
  Click();
  Raise("clublang-updated", tentative_);
  YRPlayerPrefs::SetString(Prefs::ClubLang, tentative_);
  CloseModal(false);
}

}  // namespace game
