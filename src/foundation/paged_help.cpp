/*
 * Shows one page of a help at a time and hides the buttons that would lead past either end.
 */
#include "foundation/paged_help.h"

#include <algorithm>

#include "engine/component_type.h"

namespace game {
namespace {

const Components<PagedHelp> components;

}  // namespace

void PagedHelp::Initialize(int page, bool isAlone) {
  ShowPage(page);
  if (!isAlone) return;
  // After ShowPage, which sets both buttons itself.
  prevBtn->SetActive(false);
  nextBtn->SetActive(false);
}

void PagedHelp::ShowPage(int page) {
  int last = int(pages.size()) - 1;
  // There must be a page, since clamp needs 0 <= last.
  currIndex_ = std::clamp(page, 0, last);
  for (int i = 0; i <= last; ++i) pages[i]->SetActive(i == currIndex_);
  prevBtn->SetActive(currIndex_ > 0);
  nextBtn->SetActive(currIndex_ < last);
}

}  // namespace game
