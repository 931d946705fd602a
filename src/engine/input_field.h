#pragma once

#include <functional>
#include <string>

#include "engine/input.h"

namespace engine {

// A line that the player types into. Its children: a Label "text" and an optional Label
// "placeholder" that is shown while it is empty.
class InputField : public Touchable {
 public:
  enum class Content { kAny, kNumber, kLettersAndDigits, kPassword, kMail };

  std::function<void(const std::string&)> onChange;
  // The enter key: the player means it. Comes before onEndEdit.
  std::function<void(const std::string&)> onSubmit;
  // Typing ended: by the enter key, the back key, a tap elsewhere, or because the field was hidden.
  std::function<void(const std::string&)> onEndEdit;
  Content content = Content::kAny;
  int limit = 0;  // characters as a reader counts them; 0 is none

  const std::string& GetText() const { return text_; }
  // Without a notice.
  void SetText(std::string_view text);
  void Focus();
  void Unfocus();
  bool IsFocused() const;
  // Inserts what the content type and the limit allow.
  void Insert(std::string_view utf8);
  void Edit(Input::EditKey key);

  void OnCreated() override { Show(); }
  void OnDisabled() override { Unfocus(); }
  bool OnTap(const Touch&) override;

 private:
  void Replace(size_t from, size_t to, std::string_view with);
  void Show();
  void Tell(std::function<void(const std::string&)> notice) const;
  std::string text_;
  size_t caret_ = 0;  // in bytes
};

}  // namespace engine
