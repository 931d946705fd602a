/*
 * Keeps the amount on display apart from the amount owned, so that a flight can raise the first
 * step by step towards the second. Set brings both level at once, while each landing icon adds its
 * share and stops at what is owned.
 */
#include "lobby/currency_counter.h"

#include <algorithm>

#include "engine/component_type.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/currency_flight.h"

namespace game {
namespace {

const Components<CurrencyCounter> components;

}  // namespace

CurrencyCounter* CurrencyCounter::InTopBar(wire::GameCurrencyType type) {
  std::vector<CurrencyCounter*> counters;
  if (Object* bar = World::Current()->FindByTag("Headup")) bar->CollectInChildren(counters, true);
  auto found = std::ranges::find(counters, type, &CurrencyCounter::type);
  return found == counters.end() ? nullptr : *found;
}

void CurrencyCounter::Set(int64_t value) {
  owned_ = value;
  Show(value);
}

void CurrencyCounter::FlyUpTo(int64_t owned) {
  // An amount that is not above the shown one starts no flight and changes nothing; going down
  // takes Set.
  if (owned <= shown_) return;
  // Icons that are on their way already bring what came before.
  int64_t brings = std::max<int64_t>(owned - owned_, 0) / OBJ_COUNT;
  // Must follow the division above, which needs the old value. From 100 to 125 each of ten icons
  // brings 2, so the flight ends at 120.
  owned_ = owned;
  // A refresh during the flight may show all of it already.
  auto arrive = [this, brings](int) { Show(std::max(shown_, std::min(shown_ + brings, owned_))); };
  CurrencyFlight{.type = type,
                 .from = origin,
                 .to = icon,
                 .layer = Owner(),
                 .icons = OBJ_COUNT,
                 .way = CurrencyFlight::Way::kRing,
                 .clinkEvery = 2,
                 .landed = arrive}
      .Start();
}

void CurrencyCounter::Show(int64_t value) {
  shown_ = value;
  amount->SetText(NumberFormatter::ToSimpleK(double(value)));
}

}  // namespace game
