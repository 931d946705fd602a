#pragma once

#include <string>
#include <vector>

#include "engine/button.h"
#include "foundation/base_modal.h"

namespace game {

// Picks the language of the game. Nothing changes before it is saved.
class ChooseLangModal : public BaseModal {
 public:
  void Initialize();
  // A language's two-letter code.
  void OnLangSelected(const std::string& lang);
  void OnSave();

 private:
  void SelectLang(const std::string& btnName);

  // Named by the codes, each with a mark "selected".
  std::vector<Ref<Button>> langBtns;
  Ref<Button> saveBtn;
  std::string startLang_, tempLang_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ChooseLangModal::langBtns>, Needs<&ChooseLangModal::saveBtn>,
            Tap<&ChooseLangModal::OnLangSelected>, Tap<&ChooseLangModal::OnSave>);
};

}  // namespace game
