/*
 * Declares a language row and the modal that holds the rows. The modal keeps two codes, the one it
 * started with and the one ticked now, and their difference is what makes saving possible. Rows
 * learn of a change through UpdateToggle, which compares the active code with their own.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/button.h"
#include "engine/label.h"
#include "foundation/base_modal.h"

namespace game {

// A language to choose from.
class LanguageScrollItem : public Component {
 public:
  void SetInfo(const std::string& code, const std::string& name);
  // The match is exact, so codes must agree in case as well.
  void UpdateToggle(const std::string& activeCode) { tick->SetActive(activeCode == code_); }
  void OnPressed();

 private:
  Ref<Label> languageName;
  Ref<Object> tick;
  std::string code_;

 public:
  static constexpr auto scene =
      Scene(Needs<&LanguageScrollItem::languageName>, Needs<&LanguageScrollItem::tick>,
            Tap<&LanguageScrollItem::OnPressed>);
};

// Lets the player choose the language that a club speaks. It raises "clublang-updated" with its
// code.
class ChooseClubLangModal : public BaseModal {
 public:
  // Fills the rows and resets both codes; until it runs there is nothing to choose from.
  void Initialize();
  void SaveLangChange();

  void OnCreated() override;

 private:
  void AddRow(size_t index, const std::string& code, const std::string& name);
  void LanguageToggled(const std::string& code);

  Ref<Object> languageHolder;
  Template languagePrefab;
  Ref<Button> saveBtn;
  // Kept between calls of Initialize, so that rows are reused.
  std::vector<Ref<LanguageScrollItem>> rows_;
  std::string selected_;  // when it opened
  // The code ticked now; it becomes the stored choice only in SaveLangChange.
  std::string tentative_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ChooseClubLangModal::languageHolder>,
            Needs<&ChooseClubLangModal::languagePrefab>, Needs<&ChooseClubLangModal::saveBtn>,
            Tap<&ChooseClubLangModal::SaveLangChange>);
};

}  // namespace game
