/*
 * Puts an invisible direction mark before a sentence: right-to-left for Arabic and Urdu,
 * left-to-right otherwise.
 */
#include "clubs/feed/in_order.h"

#include "foundation/locale_manager.h"

namespace game {

std::string InOrder(const std::string& sentence) {
  Lang lang = The<LocaleManager>().GetCurrLang();
  bool isRightToLeft = lang == Lang::Arabic || lang == Lang::Urdu;
  return (isRightToLeft ? "\u200F" : "\u200E") + sentence;
}

}  // namespace game
