#pragma once

#include <string>

#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"

namespace game {

// Asks whether a line of another player is to be reported. Whoever is reported is muted as well.
class ChatReportConfirmModal : public BaseModal {
 public:
  void Initialize(const std::string& gameCode, const std::string& message);
  void Confirm();

 private:
  Ref<AnyLangSupport> line;
  std::string gameCode_, message_;

 public:
  static constexpr auto scene = Scene(Extends<BaseModal>, Needs<&ChatReportConfirmModal::line>,
                                      Tap<&ChatReportConfirmModal::Confirm>);
};

}  // namespace game
