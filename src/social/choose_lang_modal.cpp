/*
 * Tracks the language at opening and the one tapped last, and hands the latter to the locale
 * manager only on saving, which also closes the modal.
 */
#include "social/choose_lang_modal.h"

#include "engine/component_type.h"
#include "foundation/locale_manager.h"

namespace game {
namespace {

const Components<ChooseLangModal> components;

}  // namespace

void ChooseLangModal::Initialize() {
  startLang_ = tempLang_ = The<LocaleManager>().GetCurrLangStr();
  SelectLang(startLang_);
  saveBtn->SetInteractable(false);
}

void ChooseLangModal::SelectLang(const std::string& btnName) {
  for (const Ref<Button>& button : langBtns) {
    bool selected = button->Owner().name == btnName;
    button->SetInteractable(!selected);
    if (Object* mark = button->Owner().Find("selected")) mark->SetActive(selected);
  }
}

void ChooseLangModal::OnLangSelected(const std::string& lang) {
  // Returning to the starting language disables saving again: after "en", "fr", "en" there is
  // nothing to save.
  saveBtn->SetInteractable(lang != startLang_);
  SelectLang(lang);
  tempLang_ = lang;
}

void ChooseLangModal::OnSave() {
  if (tempLang_ == startLang_) return;
  The<LocaleManager>().UpdateCurrLang(tempLang_);
  CloseModal();
}

}  // namespace game
