#pragma once

#include <vector>

#include "foundation/base_modal.h"

namespace game {

// A help with pages to leaf through.
class PagedHelp : public BaseModal {
 public:
  // A page that is alone has no way to the others.
  void Initialize(int page, bool isAlone = false);
  // Where it was left.
  void Initialize() { ShowPage(currIndex_); }
  void OnNext() { ShowPage(currIndex_ + 1); }
  void OnPrev() { ShowPage(currIndex_ - 1); }

 private:
  void ShowPage(int page);

  std::vector<Ref<Object>> pages;
  Ref<Object> prevBtn, nextBtn;
  int currIndex_ = 0;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&PagedHelp::pages>, Needs<&PagedHelp::prevBtn>,
            Needs<&PagedHelp::nextBtn>, Tap<&PagedHelp::OnNext>, Tap<&PagedHelp::OnPrev>);
};

}  // namespace game
